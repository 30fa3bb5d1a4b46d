/*
 * Plays the result as a chain in which each phase starts the next: counting up, the rank view,
 * stamps for orders, presents, then popups. GoOn holds the chain together by waiting for a time or
 * for isSkipped, whichever comes first. Skip only sets that flag and finishes the presents; the
 * counts and waits notice it themselves, so the later phases still run, but without their pauses.
 */
using BRIO.Sound;

namespace BRIO.Menu.Lesson.LessonAction;

// The phases of the result, one after another. A tap hurries all of it along.
partial class LessonActionResult
{
    private const float CountTime = 0.5f;
    private const float StampTime = 1;

    public enum ResultState { Upper, Center, Lower, Popup, Other }

    public void PlayAnimation(ResultState state)
    {
        switch (state)
        {
            case ResultState.Upper: PlayUpperAnimation(); break;
            case ResultState.Center: PlayCenterAnimation(); break;
            case ResultState.Lower: PlayLowerAnimation(); break;
            case ResultState.Popup:
                // Skipping first brings whatever still moves to its end and hides the skip button
                // before popups cover the screen.
                Skip();
                OpenPopup();
                break;
            case ResultState.Other: AppNotificationModel.Present(); break;
        }
    }

    /// <summary>Everything that still moves jumps to its end.</summary>
    private void Skip()
    {
        isSkipped = true;
        skipButton.Object.Active = false;
        obtainItem.CompleteObtainItemAnimation();
    }

    /// <summary>The player's rank, the chapter and the pieces count up.</summary>
    public void PlayUpperAnimation()
    {
        CriSoundManager.CommonSeManager?.Play(CommonSeType.Countup);
        Count(resultModel.BeforeExpRate, resultModel.ExpRate, UpdateExpBar);
        Count(BeforeProgressRate, ProgressRate, UpdateProgress);
        var (pieces, gains) = (Pieces, PieceGains);
        // The pieces share one count from 0 to 1, as each has its own gain. The cast drops
        // fractions: 10 pieces with a gain of 3 show 11 halfway and 13 at the end.
        Count(0, 1, part => UpdateObtainPieceCount([.. pieces.Zip(gains, (before, gain) => before + (int)(gain * part))]));
        GoOn(CountTime, () =>
        {
            CriSoundManager.CommonSeManager?.Stop();
            // View calls back at once when the rank is unchanged, so the next phase then follows
            // without a pause.
            rankUpView.View(resultModel, resultModel.RankUpRewardList, () =>
            {
                rankUpView.Object.Active = false;
                PlayAnimation(ResultState.Center);
            }, Session.IsRepeat);
        });
    }

    /// <summary>Orders that have just been met get their stamps.</summary>
    public void PlayCenterAnimation()
    {
        // Rows and orders are paired by position, and Zip stops at the shorter list, so both must
        // be in the same order.
        var met = missionObjectList.Zip(resultModel.MissionList).Where(static pair => pair.Second.IsJustComplete).Select(static pair => pair.First).ToArray();
        for (var i = 0; i < met.Length; i++)
        {
            // The stamps fall one StampTime apart: for three rows at 0, 1 and 2 seconds, and the
            // next phase begins at 3. The locals give each callback its own row and time; the loop
            // variable i would have moved on by then.
            var (row, due) = (met[i], Run.Clock.Time + i * StampTime);
            this.Once(() => isSkipped || Run.Clock.Time >= due, () =>
            {
                if (isSkipped)
                    row.StampAtOnce();
                else
                    row.Stamp();
            });
        }
        GoOn(met.Length * StampTime, () => PlayAnimation(ResultState.Lower));
    }

    /// <summary>The presents open.</summary>
    public void PlayLowerAnimation() => GoOn(obtainItem.PlayObtainItemAnimation(), () => PlayAnimation(ResultState.Popup));

    /// <summary>
    /// A skip makes TakeWhile complete the sequence, and completion shows the target itself. A
    /// skipped count and a full one therefore both end on the exact value.
    /// </summary>
    private void Count(float from, float to, Action<float> show) => this.CountupAsObservable(CountTime)
        .TakeWhile(_ => !isSkipped)
        .Subscribe(part => show(from + (to - from) * part), _ => show(to))
        .AddTo(this);

    private void GoOn(float seconds, Action next)
    {
        // The moment is fixed when the phase begins. After a skip the condition already holds,
        // whatever the time.
        var due = Run.Clock.Time + seconds;
        this.Once(() => isSkipped || Run.Clock.Time >= due, next);
    }
}
