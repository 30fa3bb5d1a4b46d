/*
 * Checks that the menu's download of voices fetches what is missing and leaves nothing to fetch
 * afterwards. It starts a run of its own with a network resource configuration, alters the sound
 * manifest so that a known amount is missing, and then taps through the menu. The size to download
 * is compared before and after.
 */
using BRIO;
using BRIO.Menu;
using BRIO.Sound;
using Engine;
using Looks;
using Xunit;

namespace Game.Tests.Title;

public sealed class VoiceDownloadTests
{
    [Fact]
    public void The_voices_of_all_stories_are_fetched_at_once_and_once()
    {
        using var run = new Run(new RunOptions { ContentFolder = Path.Combine(AppContext.BaseDirectory, "../../../../..", Look.Content) });
        Run.Log.Printer = static _ => { };
        // The configuration has to be added before the game starts, since the start is what
        // follows from it.
        Run.Assets.Add("Config/ResourcesConfig", Markup.Read("""<asset class="BRIO.ResourcesConfig" loadType="Network"/>""", "Config"));
        Playing.Start(run, SceneType.Title);
        Playing.Enter(run);
        // The first story gets a voice that nobody has heard yet.
        var sheets = (CriSoundModel[])CriSoundManager.Instance.Manifest.ModelList;
        // A sheet that is not on disk yet lends its files to the name of the first story's sheet.
        // The size to download must then equal the sum of just these files, which shows that
        // nothing else is missing. The array of the manifest itself is changed, so this has to
        // come before the size is asked for.
        var spare = Array.FindIndex(sheets, static sheet => !CriSoundManager.Instance.IsAlreadyDownloaded(sheet.Name));
        sheets[spare] = new CriSoundModel(VoiceDownloadPopup.GetCueSheetNameList()[0], [.. sheets[spare].Files]);
        var size = VoiceDownloadPopup.GetDownloadSize();
        Assert.Equal(sheets[spare].Files.Sum(static file => file.FileSize), size);

        var hand = new Hand(run);
        foreach (var button in (string[])["メニュー", "その他", "ボイスをダウンロード", "OK"])
        {
            // A screen that is still moving in blocks touches, so each tap waits until they are
            // enabled again.
            run.Frames(20);
            run.Until(static () => UIManager.Instance.IsTouchEnabled);
            hand.Tap(button);
        }
        run.Until(static () => !PopupManager.Instance.IsOpenPopup);
        Assert.Equal((0, false), (VoiceDownloadPopup.GetDownloadSize(), LoadingManager.Instance.IsLoading));
    }
}
