/*
 * Plays back one cut from a turn that is already worked out, so it only shows who acts and what
 * points they get. Init must run first, as it copies one figure for each member of the main cast.
 * ShowTurn then resets points and supporter slots, and Play runs the actions in sequence. From
 * there the path leads through Act and Support to ShowSkill, Draw and RaisePoints, and ends in
 * AddPoint. The index in MainCastList picks a heroine's figure, icon and both places alike, while
 * the supporters share one running total in subPoint.
 */
using System.Numerics;
using static BRIO.Menu.Recording.RecordingActionSceneModel;

namespace BRIO.Menu.Recording;

/// <summary>
/// A cut: one after another they step to the microphone, speak, and use their skills; then those who support them. Their points
/// grow as they do so.
/// </summary>
public sealed class PhaseTurnMain : RecordingPhaseBase
{
    private const int Reading = 25;
    /// <summary>
    /// Odd, so that the last blink, number 4, is an even one and leaves the drawn supporters lit.
    /// </summary>
    private const int Blinks = 5;
    private const float RouletteTick = 1 / 15f;
    private const float PanelDelay = 0.1f;

    /// <summary>A heroine's greeting to the others.</summary>
    public sealed class HeroineInfo
    {
        /// <summary>
        /// Compared with HeroineMaster.Id in Greet. A heroine without an entry here still moves and
        /// speaks, but gets no bubble.
        /// </summary>
        public int Id { get; set; }
        public string StartMessage { get; set; } = "";
    }

    /// <summary>The studio, which comes nearer when somebody shows what she alone can.</summary>
    [Authored] private SceneObject heroineArea;
    [Authored] private float recordingPositionScale = 2;
    [Authored] private Vector2 recordingPositionScaleOffset;
    [Authored] private HeroineInfo[] heroineInfoList = [];

    [Authored] private PhaseTurnMainHeroine heroineTemplate;
    [Authored] private SceneObject heroineRoot;

    /// <summary>The places where heroines wait, and those where they speak.</summary>
    [Authored] private SceneObject[] heroineDefaultPositionList = [];
    [Authored] private SceneObject[] heroineRecordingPositionList = [];

    [Authored] private RecordingActionScreen screen;
    [Authored] private RecordingActionCutInfo cutInfo;
    [Authored] private PhaseTurnMainMainCastIcon[] mainCasts = [];
    [Authored] private PhaseTurnMainSubCastIcon[] subCasts = [];
    [Authored] private Label subCastPoint;
    [Authored] private PhaseTurnMainSkill mainSkill;
    [Authored] private SceneObject mainSkillRoot;
    [Authored] private PhaseTurnMainSkill subSkill;
    [Authored] private SceneObject subSkillRoot;
    [Authored] private PhaseTurnMainHeroineSkill heroineSkill;

    // Seconds
    [Authored] private float startTime = 0.3f;
    [Authored] private float helloTime = 0.35f;
    /// <summary>
    /// Follows once after the last greeting, on top of helloTime: 0.35 + 1.4 = 1.75 seconds with
    /// these defaults.
    /// </summary>
    [Authored] private float firstHelloTime = 1.4f;
    [Authored] private float heroineScaleTime = 0.25f;
    [Authored] private float readingTime = 1.2f;
    [Authored] private float skillTime = 0.8f;
    [Authored] private float paramUpTime = 0.6f;
    [Authored] private float endTime = 0.5f;

    private PhaseTurnMainHeroine[] heroines = [];
    private int subPoint;

    private TurnModel Turn => Model.CurrentTurn;

    public override void Init(RecordingActionSceneModel model, RecordingActionResource resource)
    {
        base.Init(model, resource);
        // The spread runs the lazy Select here and only once, so each heroine is copied a single
        // time. Each one needs a place of the same index in heroineDefaultPositionList.
        heroines = [.. model.MainCastList.Select((cast, i) =>
        {
            var heroine = heroineTemplate.Copy(heroineRoot);
            heroine.Init(resource.FigureOf(cast), heroineDefaultPositionList[i]);
            return heroine;
        })];
        for (var i = 0; i < mainCasts.Length; i++)
            mainCasts[i].Init(model.MainCastList[i]);
        // There may be fewer supporters than slots: past the end ElementAtOrDefault gives null,
        // and such a slot hides itself.
        for (var i = 0; i < subCasts.Length; i++)
            subCasts[i].Init(model.SubCastList.ElementAtOrDefault(i));
        cutInfo.Init(model);
        screen.Init(model, resource);
    }

    /// <summary>Sets the stage for the next cut.</summary>
    public void ShowTurn()
    {
        screen.Show(Turn);
        if (Turn.Turn == 1)
            screen.Roll();
        cutInfo.SetCutInfo(Turn);
        foreach (var action in Turn.MainCastList)
            mainCasts[Model.GetMainCastIndex(action.Cast)].SetPoint(action.TurnSkillAddedCutPoint);
        ShowSubPoint(Turn.SubCastPoint);
        // Dims the slots again, because Draw lets its light run only over those that are not
        // enabled.
        foreach (var slot in subCasts)
            slot.SetEnable(false);
    }

    /// <summary>
    /// Needs ShowTurn for the same cut before it, which RecordingAction calls ahead of the turn
    /// label; without it the points would go on from those of the previous cut.
    /// </summary>
    public override async Task Play()
    {
        await this.Seconds(startTime);
        if (Turn.Turn == 1)
            await Greet();
        foreach (var action in Turn.MainCastList)
            await Act(Model.GetMainCastIndex(action.Cast), action);
        foreach (var action in Turn.SubCastList)
            await Support(action);
        await this.Seconds(endTime);
    }

    /// <summary>The heroines greet one after the other, so that each can be heard.</summary>
    private async Task Greet()
    {
        for (var i = 0; i < heroines.Length; i++)
        {
            var id = Model.MainCastList[i].CardModel.HeroineMaster.Id;
            heroines[i].PlayOnce(SpineMotionType.Agree);
            if (Array.Find(heroineInfoList, info => info.Id == id) is { } greeting)
                heroines[i].PlayMessage(greeting.StartMessage, i % 3);
            Sound.PlayVoice(id, RecordingVoice.voice_recording_001);
            await this.Seconds(helloTime);
        }
        await this.Seconds(firstHelloTime);
    }

    /// <summary>Plays a heroine's moment at the microphone.</summary>
    private async Task Act(int index, CastActionModel action)
    {
        var (heroine, icon) = (heroines[index], mainCasts[index]);
        icon.SetHighlight(true);
        Sound.PlaySe(RecordingSe.recording_010);
        await heroine.MoveTo(heroineRecordingPositionList[index], isLeft: true);
        heroine.PlayLoop(SpineMotionType.VoiceOver);
        screen.Speak(action.Cast);
        if (!action.HasSkillList)
        {
            Sound.PlayPartVoice(action.Cast.CardModel.HeroineMaster.Id, Reading);
            await this.Seconds(readingTime);
        }
        List<PhaseTurnMainSkill> panels = [];
        foreach (var skill in action.SkillList)
        {
            if (action.IsHeroineSkill(skill))
                await PlayHeroineSkill(index, action, skill);
            else
            {
                // Only the newest panel steps back, since the older ones have done so in their
                // turn. They all stay until her last skill is over.
                if (panels.Count > 0)
                    panels[^1].StepBack();
                panels.Add(await ShowSkill(mainSkill, mainSkillRoot, action, skill));
            }
            // Supporters called by this skill come in and play their own skills before its points
            // are given.
            if (skill.SubDrawCardList.ToArray() is { Length: > 0 } drawn)
                await Draw(drawn);
            await RaisePoints(skill);
        }
        // The oldest leaves first. Nobody waits for the way out to end, as each panel destroys
        // itself afterwards.
        foreach (var panel in panels)
        {
            panel.PlayOut();
            await this.Seconds(PanelDelay);
        }
        screen.Listen();
        await heroine.MoveTo(heroineDefaultPositionList[index], isLeft: false);
        icon.SetHighlight(false);
    }

    private async Task PlayHeroineSkill(int index, CastActionModel action, SkillModel skill)
    {
        // Scaling carries the spot away from the origin, so the studio has to shift back by as
        // much. With scale 2 and no extra offset, a spot at (100, 50) lands at (200, 100), and the
        // shift is (-200, -100). The zoom back to 1 at the end lets the next call start from the
        // same state.
        var spot = heroineArea.Place.FromWorld(heroineRecordingPositionList[index].Place.ToWorld(Vector2.Zero));
        await Zoom(recordingPositionScale, -(spot + recordingPositionScaleOffset) * recordingPositionScale);
        heroines[index].ShowHeroineSkillEffect(true);
        await heroineSkill.Play(action, skill, Resource.HeroineOf(action.Cast));
        heroines[index].ShowHeroineSkillEffect(false);
        await Zoom(1, Vector2.Zero);
    }

    private Task Zoom(float scale, Vector2 offset)
    {
        heroineArea.MoveTo(offset, heroineScaleTime);
        heroineArea.ScaleTo(scale, heroineScaleTime);
        return this.Seconds(heroineScaleTime);
    }

    /// <summary>The skills of one who supports the cast.</summary>
    private async Task Support(CastActionModel action)
    {
        var slot = subCasts[Model.GetSubCastIndex(action.Cast)];
        slot.SetEnable(true);
        foreach (var skill in action.SkillList)
        {
            slot.SetHighlight(true);
            var panel = await ShowSkill(subSkill, subSkillRoot, action, skill);
            await RaisePoints(skill);
            panel.PlayOut();
            slot.SetHighlight(false);
        }
    }

    /// <summary>
    /// The panel belongs to the caller, who has to end it with PlayOut. It is handed over only
    /// after skillTime, so points rise once it has been seen.
    /// </summary>
    private async Task<PhaseTurnMainSkill> ShowSkill(PhaseTurnMainSkill template, SceneObject root, CastActionModel action, SkillModel skill)
    {
        var panel = template.Copy(root);
        panel.Init(action.Cast, skill);
        await this.Seconds(skillTime);
        return panel;
    }

    /// <summary>A light runs over those who could come, and stays with those who do.</summary>
    private async Task Draw(CastModel[] drawn)
    {
        PhaseTurnMainSubCastIcon[] waiting = [.. subCasts.Where(static slot => slot.Object.Active && !slot.IsEnable)];
        var roll = Sound.PlaySe(RecordingSe.recording_013, isLoop: true);
        // Two full rounds and one more step: with 3 slots waiting, ticks 0 to 6, ending on the
        // first slot. With none waiting it runs once, but the inner loop is then empty, so the
        // remainder by zero is never computed.
        for (var tick = 0; tick <= 2 * waiting.Length; tick++)
        {
            for (var i = 0; i < waiting.Length; i++)
                waiting[i].SetEnable(i == tick % waiting.Length);
            await this.Seconds(RouletteTick);
        }
        roll.Stop();
        Sound.PlaySe(RecordingSe.recording_014);
        foreach (var slot in waiting)
            slot.SetEnable(false);
        for (var blink = 0; blink < Blinks; blink++)
        {
            foreach (var cast in drawn)
                subCasts[Model.GetSubCastIndex(cast)].SetEnable(blink % 2 == 0);
            await this.Seconds(2 * RouletteTick);
        }
        // Their actions come from AddSubCastList, not from the SubCastList that Play goes through
        // later. One without an action there just stays lit.
        foreach (var cast in drawn)
            if (Array.Find(Turn.AddSubCastList, action => action.Cast == cast) is { } action)
                await Support(action);
    }

    /// <summary>Every heroine whom a skill reached gets her points, effect by effect.</summary>
    private async Task RaisePoints(SkillModel skill)
    {
        // The cards of one effect get their points together under one sound; the wait then keeps
        // the effects apart.
        foreach (var effect in skill.EffectList.Where(static effect => effect.HasParamUpEffect))
        {
            Sound.PlaySe(RecordingSe.recording_016);
            foreach (var card in effect.CardList.Where(static card => card.IsParamUp))
                AddPoint(card, effect.PointAttribute);
            await this.Seconds(paramUpTime);
        }
    }

    /// <summary>
    /// A supporter has no figure, so her points go into the shared total. For the main cast
    /// TurnPoint, where there is one, replaces only the text over the figure; the icon counts up by
    /// AddPoint in either case. Without it, 50 points read "+50".
    /// </summary>
    private void AddPoint(CardInfo card, AttributeType attribute)
    {
        if (card.Cast.Type == CastType.Sub)
        {
            ShowSubPoint(subPoint + card.AddPoint);
            return;
        }
        var index = Model.GetMainCastIndex(card.Cast);
        heroines[index].ShowPoint(card.TurnPoint ?? $"+{card.AddPoint:#,0}", attribute);
        mainCasts[index].AddPoint(card.AddPoint);
    }

    private void ShowSubPoint(int point) => subCastPoint.Text = $"{subPoint = point:#,0}";
}
