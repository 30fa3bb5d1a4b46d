/*
 * Draws samples of the text engine onto one surface of 1334 × 750 and returns it as PNG bytes.
 * `Draw` places the samples at fixed coordinates through its local functions: `Put` sets, fits and
 * draws one text and returns its width, and `Button` paints a background and leaves the label to
 * `Put`. Both draw on the canvas that `Draw` holds open, so the snapshot has to come after the
 * last of them. A test runs `Draw` on several threads and compares the bytes, so it may depend on
 * nothing that changes between calls; the static styles are just read.
 */
using SkiaSharp;

namespace Engine.Tests.Text;

/// <summary>One picture with everything that the text engine can do, for people to look at.</summary>
internal static class TextSheet
{
    /// <summary>
    /// Static fields are set from top to bottom, so the colours have to stand above the styles that
    /// take `Slate`.
    /// </summary>
    private static readonly Color Slate = Read("#3B4A57"), Quiet = Read("#5E6E7A"), Accent = Read("#0E8F92");

    private static readonly TextStyle Body = new() { Size = 18, Color = Slate, Weight = FontWeight.Regular };
    private static readonly TextStyle Heading = new() { Size = 40, Color = Slate, Weight = FontWeight.Bold };

    public static byte[] Draw()
    {
        using var surface = SKSurface.Create(new SKImageInfo(1334, 750));
        var canvas = surface.Canvas;
        canvas.Clear(Read("#EEF5F6").ToSkia());

        Put(24, 16, 640, "きょうの収録スケジュール", Heading);
        Put(24, 70, 640, "LV.45 / LV.<size=20>45</size>　AVATAR Type To Wave 1,284,500Pt", Body with { Size = 22, Weight = FontWeight.Medium });
        Put(24, 108, 400, "マネージャー、おかえりなさい！今日のレッスンも楽しみです♪　新人の声優さんが「はじめまして。」とあいさつに来ました。"
            + "Next stageのrehearsalは16:30から、スタジオBで行います（持ち物：台本・水筒）。", Body, frame: true);
        // The second pair of tags overlaps: the size ends while the colour inside it is still
        // open. `\\n` reaches the layout as a backslash and an n, not as a newline, and the last
        // tag has a name that is made up.
        Put(24, 250, 400, "<color=#13A0A1>色の<size=28>大きな</size></color><size=14>小さな<color=red>文字</size>も</color>自由に\\n重ねられます <b>そのまま</b> <unknown>", Body);
        // Each reading follows its letters: S2P4 puts the four letters of `さくらい` over the two of
        // `桜井`.
        Put(24, 320, 600, "桜井<style=S2P4>さくらい</style>美月<style=S2P3>みつき</style>　小鳥遊<style=S3P4>たかなし</style>凛<style=S1P2>りん</style>　承<style=S1P5>うけたまわ</style>る",
            Heading with { Size = 30 });
        // `か` with the combining mark has a single composed character in Unicode; `あ` with it and
        // `x` with the accent have none, so these marks must be placed on their letters.
        Put(24, 400, 400, "記号 ★☆♪♥♡●○◎→①②③【特別】《限定》〔注〕※ 100％＋５０％ ＡＢＣ ￥3,000 か\u3099き\u3099 あ\u3099 😀 é x\u0301", Body with { Size = 20 }, frame: true);

        // Despite its name this holds the left edge of the next sample, as `size` does in the loop
        // after it.
        var weight = 24f;
        foreach (var value in Enum.GetValues<FontWeight>())
        {
            Put(weight, 492, 70, "声Ag", Body with { Size = 22, Weight = value });
            weight += 66;
        }
        var size = 24f;
        foreach (var pixels in new[] { 10, 12, 14, 16, 20, 24, 32 })
        {
            // `Put` returns the width of the text and not that of the box, so the next sample
            // starts 12 after the end of this one. The common box of 50 with bottom alignment sets
            // all sizes on one lower edge.
            var width = Put(size, 532, 400, $"台本{pixels}", Body with { Size = pixels, Weight = FontWeight.Medium, VerticalAlign = VerticalAlign.Bottom }, 50);
            size += width + 12;
        }

        var gradient = new TextGradient(Read("#FFB36B"), Read("#FF8F6B"), Read("#F2445E"), Read("#7B6BD6"));
        Put(24, 600, 500, "SSR 星空のステージ", Heading with
        {
            Size = 52, Weight = FontWeight.Black, Gradient = gradient, OutlineWidth = 4, ShadowColor = Read("#3B4A5766"), ShadowY = 4, ShadowSoftness = 6,
        });
        // The coloured words show how a colour tag looks inside a text that has a gradient.
        Put(24, 680, 500, "グラデーション <color=#3F8FD9>青いまま</color>", Heading with { Size = 34, Gradient = gradient });

        // A width of 90 is five letters of `Body` at size 18, so brackets, dots, long words and
        // wide spaces soon meet the end of a line.
        var columns = new (float Width, string Text)[]
        {
            (90, "「今日は、いい天気ですね。」「はい、とても！」"),
            (90, "ちょっとだけ、キャラクターのセリフを練習…………ふぅっ。"),
            (90, "Supercalifragilistic words（長い単語）"),
            (90, "あい\u200Bうえお\u200Bかきく\u200Bけこさし\u200Bすせそ"),
            (90, "価格は￥12,800（税込み）です。100%の力で！？"),
            (90, "　字下げの段落です。　全角　空白もあります。"),
        };
        var x = 690f;
        foreach (var (width, text) in columns)
        {
            Put(x, 24, width, text, Body, frame: true);
            // Six columns with a step of 104 end at 690 + 5 × 104 + 90 = 1300, inside the
            // picture's 1334.
            x += width + 14;
        }

        Put(690, 270, 190, "中央にそろえた\n二行の文章", Body with { Align = HorizontalAlign.Center, VerticalAlign = VerticalAlign.Middle }, 90, true);
        Put(900, 270, 190, "右下に\nそろえた文章", Body with { Align = HorizontalAlign.Right, VerticalAlign = VerticalAlign.Bottom }, 90, true);
        Put(1110, 270, 190, "長すぎる文章は最後に点々を付けて、箱の中に収まるように切られます。", Body with { Overflow = TextOverflow.Ellipsis }, 90, true);
        // The same name stands in two equal boxes without wrapping, cut in this one and made
        // smaller in the next, to compare both ways.
        Put(690, 375, 190, "とても長い名前のキャラクター", Body with { Overflow = TextOverflow.Ellipsis, Wrap = false }, 30, true);
        Put(900, 375, 190, "とても長い名前のキャラクター", Body with { Overflow = TextOverflow.Shrink, Wrap = false, VerticalAlign = VerticalAlign.Middle }, 30, true);
        Put(1110, 375, 190, "小さくして箱に収める文章です。三行くらいになるはずです。ここまで読めます。", Body with { Overflow = TextOverflow.Shrink }, 60, true);

        Button(690, 460, "はじめる", "#22B8B8", "#0E8F92");
        Button(1000, 460, "データ引き継ぎ", "#FF8F6B", "#F2665E");
        Put(690, 570, 280, "字間を広げた見出し", Body with { LetterSpacing = 6, Weight = FontWeight.Bold, Color = Accent });
        // Letters, outline and shadow overlap, so half transparency would show if they were
        // blended one by one.
        Put(1000, 570, 300, "半透明の<color=#13A0A1>文字</color>", Heading with { Size = 30, OutlineWidth = 3, ShadowColor = Read("#3B4A5780") }, alpha: 0.5f);
        Put(690, 610, 610, "利用規約に同意のうえ、ゲームをはじめてください。お問い合わせの際は、プレイヤーIDをお知らせください。Terms of service apply; see the web page for details.",
            Body with { Size = 14, Color = Quiet, LineHeight = 1.6f });
        Put(690, 664, 610, "<size=20>LV.</size>45<size=20>/60</size>　<size=56>1,284</size> 位　<size=22>あと<size=34>3</size>日</size>",
            Heading with { Size = 34 });

        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        // `ToArray` copies the bytes into managed memory, so they outlive the image and the data
        // that are disposed here.
        return data.ToArray();

        // Each text gets its own layout, so no sample depends on the one before. The result is the
        // width after fitting, which can be less than `width`.
        float Put(float left, float top, float width, string text, TextStyle style, float height = float.PositiveInfinity, bool frame = false, float alpha = 1)
        {
            using var layout = new TextLayout();
            layout.Set(text, style);
            layout.Fit(width, height);
            if (frame)
            {
                using var line = new SKPaint { Color = Read("#CFE6E6").ToSkia() };
                // Without a height, the frame takes the height that the text turned out to need,
                // so it can be drawn no earlier than after `Fit`.
                canvas.DrawRect(left, top, width, float.IsFinite(height) ? height : layout.Height, line);
            }
            canvas.Save();
            // The layout draws from its own origin, so the canvas is moved to the place of the box
            // and put back afterwards.
            canvas.Translate(left, top);
            layout.Draw(canvas, alpha);
            canvas.Restore();
            return layout.Width;
        }

        void Button(float left, float top, string text, string from, string to)
        {
            using var paint = new SKPaint { IsAntialias = true };
            // The gradient is given in coordinates of the canvas, so it has to start at the
            // button's own top and end 88 lower, where the button ends.
            paint.Shader = SKShader.CreateLinearGradient(new(left, top), new(left, top + 88), [Read(from).ToSkia(), Read(to).ToSkia()], SKShaderTileMode.Clamp);
            canvas.DrawRoundRect(left, top, 280, 88, 20, 20, paint);
            Put(left, top, 280, text, Heading with
            {
                Size = 32, Color = Color.White, Align = HorizontalAlign.Center, VerticalAlign = VerticalAlign.Middle,
                ShadowColor = Read("#3B4A5740"),
            }, 88);
        }
    }

    /// <summary>
    /// A colour that cannot be read throws, so a typing error stops the drawing instead of giving a
    /// wrong picture.
    /// </summary>
    private static Color Read(string text) => Color.TryParse(text, out var color) ? color : throw new FormatException(text);
}
