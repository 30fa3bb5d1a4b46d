using BRIO.Menu.Story;
using BRIO.Sound;
using Quill.AssetBundle;

namespace BRIO.Menu.Scenario;

/// <summary>Brings all that the story needs.</summary>
partial class ScenarioModel
{
    private const int FirstPart = 1;

    private ResourceCommand<ScenarioAsset>? command;

    /// <summary>None before a story has been loaded, and after it has been closed.</summary>
    public ScenarioAsset ScenarioAsset { get; set; } = null!;

    /// <summary>The heroines who appear in the story.</summary>
    public ScenarioHeroineModel? HeroineModel { get; set; }

    public ResourceCommand<ScenarioAsset> GetResourceCommand() => Address.GetResourceCommand();
    public CueSheetCommand? GetCueSheetCommand() => Address.GetCueSheetCommand();
    public string GetCueName(int id, string cueName) => Address.GetCueName(id, cueName);

    public IEnumerable<string> GetAssetBundleNames() =>
    [
        .. ScenarioAsset.Backgrounds.Select(static place => new ResourceCommand<BG.Background>(ResourceType.Background, place.id, place.subId).AssetPath),
        .. Type == ScenarioType.Card && MasterModelManager.Instance.GetCardStory(ChapterId, StoryId) is { } story
            ? CardStills(story.CardMasterId).Select(static still => still.AssetPath) : [],
        .. ScenarioAsset.Heroines.Select(static who => new ResourceCommand<Live2DChara>(ResourceType.Live2D, who.heroineId, who.costumeId).AssetPath),
    ];

    public IEnumerable<string> GetSoundAssetNames() =>
    [
        .. ScenarioAsset.BgmIds.Select(static id => new CueSheetCommand(CueSheetType.Bgm, id).CueSheetName),
        .. IsVoice && GetCueSheetCommand() is { } voices ? [voices.CueSheetName] : Array.Empty<string>(),
        new CueSheetCommand(CueSheetType.ScenarioSe).CueSheetName,
        new CueSheetCommand(CueSheetType.GachaSe).CueSheetName,
    ];

    /// <summary>The pictures that a card's story can show, the plain one and the bloomed one.</summary>
    internal static ResourceCommand<Sprite>[] CardStills(int cardMasterId) =>
        [new(ResourceType.CardB, cardMasterId, 1), new(ResourceType.CardB, cardMasterId, 2)];

    /// <summary>Asks whether to fetch the voices, if they are not here yet.</summary>
    public void VoiceDownloadPopup(Action? completed)
    {
        if (!IsVoice || GetCueSheetCommand() is not { } voices || CriSoundManager.Instance.IsAlreadyDownloaded(voices.CueSheetName))
        {
            completed?.Invoke();
            return;
        }
        StoryVoiceDownloadConfirmPopup.Show(new DownloadModel(cueSheetNameList: [voices.CueSheetName]), isWanted =>
        {
            IsVoice = isWanted;
            completed?.Invoke();
        });
    }

    public void LoadAsset(Action? completed) => LoadAsset(displayImage: true, completed);

    /// <param name="displayImage">Whether a download shows how far it is.</param>
    /// <param name="completed">Does not come if the story can't be had; the player has been told then.</param>
    /// <param name="failed">Comes in its place for those who can do without the story; then the player hears nothing of it.</param>
    public void LoadAsset(bool displayImage, Action? completed, Action? failed = null)
    {
        command?.Release();
        command = GetResourceCommand();
        if (!AssetManager.Instance.IsListed(command.AssetPath))
        {
            // The story's title is known before it has been written.
            (failed ?? ComingSoon.Show)();
            return;
        }
        var touches = UIManager.Instance.Block(GameManager.Instance);
        var sign = LoadingManager.Wait();
        SetAdjustStoryStart();
        command.Load(asset =>
        {
            if (!asset.IsCorrect)
            {
                Fail("シナリオ情報が正しく読み込めません");
                return;
            }
            ScenarioAsset = asset;
            DownloadManager.Instance.Download(
                new DownloadModel(GetAssetBundleNames(), GetSoundAssetNames(), asset.MovieNames, displayImage: displayImage),
                completedEvent: () =>
                {
                    HeroineModel?.Release();
                    HeroineModel = new ScenarioHeroineModel();
                    HeroineModel.Load(asset.Heroines, () =>
                    {
                        Lower();
                        completed?.Invoke();
                    });
                },
                notEnoughSpaceEvent: () =>
                {
                    Lower();
                    failed?.Invoke();
                });
        }, error => Fail(error.Message));

        void Lower()
        {
            touches.Dispose();
            sign.Dispose();
        }

        void Fail(string message)
        {
            Lower();
            if (failed is null)
                PopupManager.Instance.Error(message);
            else
            {
                Run.Log.Warning(message);
                failed();
            }
        }
    }

    /// <summary>Gives back what the story needed.</summary>
    public void Unload()
    {
        HeroineModel?.Release();
        command?.Release();
        (command, ScenarioAsset, HeroineModel) = (null, null!, null);
    }

    // Milestones of the first part, told once

    public void SetAdjustStoryStart() => TellMilestone(AdjustEventName.MAIN_SCENARIO_1_START);
    public void SetAdjustStoryEnd() => TellMilestone(AdjustEventName.MAIN_SCENARIO_1_END);

    /// <summary>Each chapter has a start and an end.</summary>
    private void TellMilestone(AdjustEventName first)
    {
        if (Type == ScenarioType.Main && IsUnread && PartId == FirstPart && StoryId == 1 && ChapterId is >= 1 and <= 5)
            AdjustManager.Instance.TrackEvent(AdjustEventParam.GetEvent(first + 2 * (ChapterId - 1)));
    }
}
