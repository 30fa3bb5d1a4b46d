/*
 * Turns milestones of the game into events that AdjustManager can send. A name is looked up among
 * the tokens from ServiceConfig, and the token goes through AdjustEventBuilder. Tutorial steps
 * take one more table first, from step to name, and then the same path. A name without a token
 * gives null instead of an exception, and AdjustManager.TrackEvent skips such nulls.
 */
using System.Collections.Frozen;
using Quill;

namespace BRIO;

/// <summary>Makes the events of milestones.</summary>
public static class AdjustEventParam
{
    /// <summary>
    /// ToDictionary throws if a name is listed twice, so EventTokens may hold one token for each
    /// name.
    /// </summary>
    private static readonly RunLocal<IReadOnlyDictionary<AdjustEventName, string>> Tokens = new(static () =>
        ServiceConfig.Instance.EventTokens.ToDictionary(static entry => entry.name, static entry => entry.token));

    public static IReadOnlyDictionary<AdjustEventName, string> TokenDic => Tokens.Value;

    /// <summary>
    /// A step that is missing here is left out of GetTutorialEvents without a warning.
    /// </summary>
    public static IReadOnlyDictionary<TutorialProgress, AdjustEventName> TutorialEventDic { get; } = new Dictionary<TutorialProgress, AdjustEventName>
    {
        [TutorialProgress.Entry] = AdjustEventName.TUTORIAL_PROGRESS_INDEX,
        [TutorialProgress.Prologue1] = AdjustEventName.TUTORIAL_PROGRESS_PROLOGUE_1,
        [TutorialProgress.Prologue2] = AdjustEventName.TUTORIAL_PROGRESS_PROLOGUE_2,
        [TutorialProgress.Prologue3] = AdjustEventName.TUTORIAL_PROGRESS_PROLOGUE_3,
        [TutorialProgress.Gacha] = AdjustEventName.TUTORIAL_PROGRESS_GACHA,
        [TutorialProgress.GachaResult] = AdjustEventName.TUTORIAL_PROGRESS_GACHA_RESULT,
        [TutorialProgress.Prologue4_1] = AdjustEventName.TUTORIAL_PROGRESS_PROLOGUE_4_1,
        [TutorialProgress.Lesson] = AdjustEventName.TUTORIAL_PROGRESS_LESSON,
        [TutorialProgress.Prologue4_2] = AdjustEventName.TUTORIAL_PROGRESS_PROLOGUE_4_2,
        [TutorialProgress.Prologue5_1] = AdjustEventName.TUTORIAL_PROGRESS_PROLOGUE_5_1,
        [TutorialProgress.Enhance] = AdjustEventName.TUTORIAL_PROGRESS_TRAINING,
        [TutorialProgress.Recording] = AdjustEventName.TUTORIAL_PROGRESS_RECORDING,
        [TutorialProgress.Prologue5_2] = AdjustEventName.TUTORIAL_PROGRESS_PROLOGUE_5_2,
        [TutorialProgress.Prologue6] = AdjustEventName.TUTORIAL_PROGRESS_PROLOGUE_6,
        [TutorialProgress.Prologue7] = AdjustEventName.TUTORIAL_PROGRESS_PROLOGUE_7,
        [TutorialProgress.Prologue8] = AdjustEventName.TUTORIAL_PROGRESS_PROLOGUE_8,
        [TutorialProgress.NameEdit] = AdjustEventName.TUTORIAL_PROGRESS_NAMING,
        [TutorialProgress.End] = AdjustEventName.TUTORIAL_PROGRESS_END,
    }.ToFrozenDictionary();

    /// <summary>The event of a milestone; nothing for one that the service has no word for.</summary>
    public static AdjustEvent? GetEvent(AdjustEventName name)
    {
        if (!TokenDic.TryGetValue(name, out var token))
        {
            QuillDebug.LogWarning($"{name}が存在しません！");
            return null;
        }
        QuillDebug.LogWarning($"{name}Event 取得 {token}");
        // An empty token passes the lookup above, but Build then answers null, so null has two
        // causes.
        return new AdjustEventBuilder(token).Build();
    }

    /// <summary>The events of all steps from the first prologue to this one.</summary>
    public static AdjustEvent?[] GetTutorialEvents(TutorialProgress progress)
    {
        // Compares steps by their numeric enum values, so the order of TutorialProgress matters.
        // Entry itself yields an empty array.
        var steps = TutorialEventDic.Where(step => step.Key > TutorialProgress.Entry && step.Key <= progress);
        // Sorted because a frozen dictionary promises no order. Steps without a token stay in the
        // array as null.
        return [.. steps.OrderBy(static step => step.Key).Select(static step => GetEvent(step.Value))];
    }
}
