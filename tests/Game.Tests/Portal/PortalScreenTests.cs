/*
 * Walks a player through a heroine's room by taps and compares what the screen says with the
 * models behind it. Visit enters the game, opens the door of one heroine and goes on with the
 * given buttons; tests of the door itself take those steps alone. Level, Worn and Count read the
 * live models anew at every use, so a value from before a step has to be copied first.
 */
using BRIO;
using BRIO.Menu.Portal;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Portal;

/// <summary>A player who has been here for some weeks visits a heroine.</summary>
public sealed class PortalScreenTests() : ScreenTest(SampleAccount.Weeks, downloads: false)
{
    private static readonly ItemTypeId Daifuku = ItemModel.CreateTypeId(ItemType.PortalGift, 1);

    private static int Level => UserModelManager.Instance.GetHeroine(1)!.BondsLevel;
    private int Worn => Account.Get<Wardrobe>().WornBy(1);
    private static int Count => UserModelManager.Instance.GetItem(Daifuku).Quantity;

    private void Visit(params ReadOnlySpan<Aim> buttons)
    {
        Playing.Enter(Run);
        Tap("絆ルーム", "灯坂ひより");
        Tap(buttons);
    }

    [Fact]
    public void A_gift_that_raises_the_bonds_is_celebrated_and_rewarded()
    {
        Visit("差し入れ", "ScrollItem0");
        var (level, count) = (Level, Count);
        // The amount starts at one, so three taps make four gifts, which is why count - 4 is
        // expected below.
        for (var i = 0; i < 3; i++)
            Hand.Tap("plusButton");
        Hand.Tap("わたす");
        Run.Until(static () => UI.IsHideHeader);
        Run.Until(static () => Popups.IsOpenPopup, seconds: 20);
        Assert.Equal((level + 1, count - 4, false), (Level, Count, UI.IsHideHeader));
        Hand.See("累計絆レベル達成報酬を獲得しました。\nプレゼントボックスを確認してください。");
        Tap("OK");
        Hand.See($"{level + 1}");
        Assert.Equal(0, UI.BlockCount);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_gift_that_does_not_arrive_stays_in_the_hand()
    {
        Visit("差し入れ", "ScrollItem0");
        var count = Count;
        // Queued after the visit, so that nothing on the way in uses it up. It serves for one
        // attempt: the second tap goes through and costs one gift.
        World.Refusals.Enqueue(new Refusal(Refusal.BadInput, "いまはわたせません"));
        Tap("わたす");
        Hand.See("いまはわたせません");
        Assert.Equal(count, Count);
        Tap("OK", "わたす");
        Assert.Equal(count - 1, Count);
    }

    [Fact]
    public void She_wears_what_is_chosen_in_her_room_and_in_the_studio()
    {
        Visit("きがえ", "えらぶ");
        Tap("backButton", "撮影");
        Assert.Equal(1, Worn);
        Tap("きがえ", "ScrollItem1", "とじる", "screenShotButton", "保存する", "OK", "とじる", "もどる");
        // Room and studio write to the same wardrobe: it held 1 after the room and holds 2 now.
        Assert.Equal(2, Worn);
        Hand.See("差し入れ");
        Assert.Empty(Complaints);
    }

    [Fact]
    public void She_is_in_the_studio_each_time()
    {
        Visit("撮影", "もどる", "撮影");
        Run.Frames(30);
        var studio = Run.Scenes.Find("Portal")!.Roots[0].GetBelow<PortalCostumePreviewView>()!;
        Assert.Equal(1, Part<Group>(studio, "her").Alpha);
    }

    [Fact]
    public void A_picture_that_could_not_be_saved_is_not_let_go_without_a_question()
    {
        Visit("撮影", "screenShotButton");
        // A plain file now stands where the folder of pictures belongs, so writing into it must
        // fail.
        File.WriteAllText(Run.Files.Pictures.Path, "in the way");
        Tap("保存する");
        Hand.See("空き容量が不足しているため\n画像の保存に失敗しました。");
        Tap("OK", "とじる");
        Hand.See("画像を保存せずに戻りますがよろしいですか？");
    }

    [Fact]
    public void A_room_that_can_not_be_entered_leaves_the_player_at_the_door()
    {
        Playing.Enter(Run);
        Tap("絆ルーム");
        World.Refusals.Enqueue(new Refusal(Refusal.BadInput, "るすのようです"));
        Hand.Tap("灯坂ひより");
        Hand.See("るすのようです");
        Tap("OK", "宵月組", "汐月澪");
        Hand.See("差し入れ");
        // A block left over from the refused entry would still be counted here, although the
        // second visit went well.
        Assert.Equal(0, UI.BlockCount);
    }

    /// <summary>The doors come without any motion, while the room still slides away.</summary>
    [Fact]
    public void Who_turns_round_at_the_door_finds_the_room_as_it_was()
    {
        Visit();
        Hand.Press(Key.Back);
        // Waiting longer, until the room is gone, would miss the overlap that is tested here.
        Run.Until(static () => UI.IsTouchEnabled);
        Tap("灯坂ひより");
        Run.Frames(30);
        Hand.See("差し入れ");
    }
}
