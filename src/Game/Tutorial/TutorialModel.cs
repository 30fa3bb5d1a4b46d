using BRIO.Menu.Recording;
using BRIO.Sound;
using Quill.Network;

namespace BRIO;

/// <summary>The steps of a player's first hour, in their order. The server knows them by their numbers.</summary>
public enum TutorialProgress
{
    Invalid, Entry, Prologue1, Prologue2, Prologue3, Gacha, GachaResult, Prologue4_1, Lesson, Prologue4_2,
    Prologue5_1, Enhance, Recording, Prologue5_2, Prologue6, Prologue7, Prologue8, NameEdit, End,
}

/// <summary>
/// Where the player stands in the tutorial, and all that its server is asked. It books each step, so that who closes the program
/// goes on there.
/// </summary>
public sealed class TutorialModel : SingletonClass<TutorialModel>
{
    /// <summary>The furthest step that the server has booked.</summary>
    public TutorialProgress Progress { get; private set; }

    /// <summary>The step that is played.</summary>
    public TutorialProgress NextProgress { get; private set; }

    /// <summary>The part of the step.</summary>
    public int SubProgress { get; private set; }

    /// <summary>The card that it is about. Lists show it first.</summary>
    public long TargetCardId { get; private set; }

    public ManualModel[] ManualLlist { get; private set; } = [];
    public RecordingGuestModel[] GuestList { get; set; } = [];
    internal CommonRecording.GuestData[] GuestDataList { get; private set; } = [];

    /// <summary>The scouted card, until the player goes to meet her.</summary>
    public Common.CardData[] TempGachaCardList { get; private set; } = [];

    // Going on

    public void Next() => (SubProgress, NextProgress) = (0, NextProgress + 1);
    public void NextSub() => SubProgress++;

    /// <summary>Passes over a part of the prologue, and over what is learned in it.</summary>
    public void SkipProgress() => (SubProgress, NextProgress) = (0, NextProgress switch
    {
        TutorialProgress.Prologue1 or TutorialProgress.Prologue2 => TutorialProgress.Gacha,
        TutorialProgress.Prologue4_1 => TutorialProgress.Enhance,
        TutorialProgress.Prologue5_2 => TutorialProgress.NameEdit,
        _ => NextProgress + 1,
    });

    /// <summary>Asks once where the player stands.</summary>
    public async Task RequestIndex()
    {
        if (Progress != TutorialProgress.Invalid)
            return;
        var data = await new Api.Tutorial().Send();
        UserModelManager.Instance.SetTutorialData(data);
        Progress = NextProgress = (TutorialProgress)data.progress;
        TargetCardId = data.target_card_id;
        ManualLlist = Array.ConvertAll(data.manual_list, static manual => new ManualModel(manual, isForceReading: false));
    }

    /// <summary>Books a step that has no command of its own. One that was played before is booked already.</summary>
    public async Task Book()
    {
        if (Progress < NextProgress)
            await Book(new TutorialUpdate(Step));
    }

    /// <summary>The player has a name, and is a player like any other.</summary>
    public async Task RequestTutorialEnd(string name)
    {
        var answer = await new TutorialEnd(name).Send();
        GameModel.IsTutorialEnd = true;
        AppNotificationModel.AddTemprary(answer.app_notification);
    }

    /// <summary>The download for the whole first hour: the player's cards, and the heroines' voices.</summary>
    public static DownloadModel CreateDownloadModel(TutorialAsset asset)
    {
        var (user, master) = (UserModelManager.Instance, MasterModelManager.Instance);
        var inLessons = user.LessonDeckList.SelectMany(static deck => deck.CardList).OfType<CardModel>().ToHashSet();
        var pictures = user.CardList.SelectMany(card => (IEnumerable<string>)
        [
            .. inLessons.Contains(card) ? [card.CardAResourceCmd.AssetPath, card.CardBResourceCmd.AssetPath, Model(card).AssetPath] : (string[])[],
            card.CardCResourceCmd.AssetPath, card.CardDResourceCmd.AssetPath, card.CardEResourceCmd.AssetPath,
            card.LessonSkill.IconResourceCmd.AssetPath, .. card.RecordingSkillList.Select(static skill => skill.IconResourceCmd.AssetPath),
        ]);
        var voices =
            from heroine in master.HeroineMasterList
            where !heroine.IsNpc
            from type in (CueSheetType[])[CueSheetType.RecordingVoice, CueSheetType.GachaVoice]
            select new CueSheetCommand(type, heroine.Id).CueSheetName;
        return new([.. asset.AssetBundles.Concat(pictures).Distinct()], [.. asset.CueSheets, .. voices],
            displayImage: true, displayNowLoading: false, downloadViewMode: DownloadViewMode.Sub);

        static ResourceCommand<Live2DChara> Model(CardModel card) => new(ResourceType.Live2D, card.HeroineMaster.Id, card.CostumeId);
    }

    // Steps in the place of what the screens ask otherwise

    public async Task<TutorialGacha.Answer> RequestGacha() => (await Book(new TutorialGacha(Step))).ResponseData;

    public async Task<TutorialGachaPlay.Answer> RequestGachaPlay()
    {
        var answer = (await Book(new TutorialGachaPlay(Step))).ResponseData;
        (TargetCardId, TempGachaCardList) = (answer.target_card_id, answer.add_card_list);
        return answer;
    }

    public async Task<TutorialGachaResult.Answer> RequestGachaResult()
    {
        var answer = (await Book(new TutorialGachaResult(Step))).ResponseData;
        (TargetCardId, TempGachaCardList) = (answer.target_card_id, answer.add_card_list);
        return answer;
    }

    public void SetTempGachaCardListToUser() => UserModelManager.Instance.AddCard(TempGachaCardList);

    public async Task<TutorialLesson.Answer> RequestLesson() => (await Book(new TutorialLesson(Step))).ResponseData;
    public async Task<TutorialLessonStart.Answer> RequestLessonStart() => (await Book(new TutorialLessonStart(Step))).ResponseData;
    public async Task<TutorialLessonResult.Answer> RequestLessonResult() => (await Book(new TutorialLessonResult(Step))).ResponseData;
    public async Task<TutorialEnhanceInfo.Answer> RequestEnhanceInfo() => (await Book(new TutorialEnhanceInfo(Step))).ResponseData;
    public async Task<TutorialTraining.Answer> RequestTraining() => (await Book(new TutorialTraining(Step))).ResponseData;

    public async Task<TutorialRecording.Answer> RequestRecording()
    {
        var answer = (await Book(new TutorialRecording(Step))).ResponseData;
        // Later the deck is as the player has changed it.
        if (SubProgress == 0)
            UserModelManager.Instance.SetTutorialData(answer);
        GuestDataList = answer.guest_list;
        GuestList = Array.ConvertAll(GuestDataList, static guest => new RecordingGuestModel(guest));
        return answer;
    }

    public async Task<TutorialRecordingStart.Answer> RequestRecordingStart() => (await Send(new TutorialRecordingStart(Step))).ResponseData;

    private int Step => (int)NextProgress;

    private async Task<T> Book<T>(T command) where T : CommandBase
    {
        var step = NextProgress;
        await Send(command);
        Progress = step;
        return command;
    }

    /// <summary>Ends when the command has gone through, or with a restart.</summary>
    private static async Task<T> Send<T>(T command) where T : CommandBase
    {
        while (await command.PlayAsync() is { } error)
            await AskToRetry(error);
        return command;
    }

    /// <summary>
    /// A command that was refused is not sent again by itself: the player decides, or goes back to the title. Of trouble on the way they have read
    /// already, and have pressed a button for each try.
    /// </summary>
    private static Task AskToRetry(NetworkException error)
    {
        if (error.ErrorLevel != ErrorLevel.Others)
            return Task.CompletedTask;
        var decision = new TaskCompletionSource();
        PopupManager.Instance.ErrorYesNo($"{error.Message}\n\nもう一度、ためしますか？\n<size=22>「いいえ」で、タイトルにもどります。</size>", decision.SetResult, () =>
        {
            decision.SetCanceled();
            GameManager.Instance.Restart();
        });
        return decision.Task;
    }
}
