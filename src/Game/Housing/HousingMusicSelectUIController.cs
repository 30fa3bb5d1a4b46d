using System.Numerics;
using BRIO.Menu.Home;

namespace BRIO.Menu.Housing;

/// <summary>A wheel of records. It is dragged or turned step by step, and comes to rest on one of them, which takes more room.</summary>
[Needs(typeof(TouchArea))]
public sealed class HousingMusicSelectUIController : PointerTarget
{
    private readonly SerialDisposable settling = new();
    private HousingMusicSelectListItem[] musicItemList = [];
    private int offset;
    private int tempSelectedIndex;
    private float lastMove;
    private Vector2 finger;
    private bool isScrolling;

    [Authored] private Button goUpButton;
    [Authored] private Button goDownButton;
    [Authored] private SceneObject musicItemHolderTr;
    [Authored] private HousingMusicSelectListItem musicItemPrefab;
    [Authored] private int elementHeight = 100;
    [Authored] private int focusedElementHeight = 200;

    /// <summary>Shorter moves of a finger don't count.</summary>
    [Authored] private float slideThreshold = 10;
    [Authored] private float slidePower = 0.15f;

    /// <summary>How much of their way the rows go in a frame.</summary>
    [Authored] private float lerpRate = 0.2f;

    /// <summary>How far from the middle a row still counts as in it, in rows.</summary>
    [Authored] private float focusAreaRate = 0.5f;

    /// <summary>After a faster move upwards the wheel comes to rest later.</summary>
    [Authored] private float slipDiff = 30;
    [Authored] private float buttonClickDelay = 0.25f;
    [Authored] private float dragEndDelay = 0.5f;

    /// <summary>-1 while the wheel turns.</summary>
    public int CurrentSelectedIndex { get; private set; } = -1;

    public void Init(HomeMusicModel[] records)
    {
        musicItemList = [.. records.Select((record, i) =>
        {
            var row = musicItemPrefab.Copy(musicItemHolderTr);
            row.Init(record, lerpRate, () =>
            {
                if (CurrentSelectedIndex != i && !isScrolling)
                    ChangeSelectedIndex(i);
            });
            return row;
        })];
        this.Watch(() => (offset, isScrolling), _ => Arrange());
        this.Watch(() => CurrentSelectedIndex, selected =>
        {
            for (var i = 0; i < musicItemList.Length; i++)
                musicItemList[i].IsFocused = i == selected;
        });
        this.Watch(() => isScrolling, isMoving => goUpButton.Interactable = goDownButton.Interactable = !isMoving);
        this.OnTap(goUpButton, () => Step(-1));
        this.OnTap(goDownButton, () => Step(1));
    }

    protected override void Activated()
    {
        if (musicItemList.Length > 0)
            SetDefaultFocus();
    }

    /// <summary>Goes to the record that is in the slot.</summary>
    private void SetDefaultFocus()
    {
        var model = HousingMusicSceneModel.Instance;
        ChangeSelectedIndex(Math.Max(0, Array.FindIndex(model.OwnedMusicList, record => record.Id == model.SelectedSlotMusic.Id)));
    }

    private void ChangeSelectedIndex(int index)
    {
        (CurrentSelectedIndex, tempSelectedIndex, offset, isScrolling) = (-1, index, -index * elementHeight, true);
        SettleAfter(buttonClickDelay);
    }

    private void Step(int way)
    {
        var index = CurrentSelectedIndex + way;
        if (index >= 0 && index < musicItemList.Length)
            ChangeSelectedIndex(index);
    }

    private void SettleAfter(float seconds) => settling.Disposable = this.After(seconds, Settle);

    private void Settle() => (isScrolling, CurrentSelectedIndex) = (false, tempSelectedIndex);

    private void Arrange()
    {
        var room = (focusedElementHeight - elementHeight) / 2;
        for (var i = 0; i < musicItemList.Length; i++)
        {
            var (row, y) = (musicItemList[i], -i * elementHeight - offset);
            if (!isScrolling)
            {
                // The chosen one has half of its room above it and half below.
                row.SetFollowPos(new(0, y + Math.Sign(CurrentSelectedIndex - i) * room));
                continue;
            }
            row.SetFollowPos(new(0, y));
            if (Math.Abs(y) > focusAreaRate * elementHeight)
            {
                row.PlayTempUnfocusAnimation();
                continue;
            }
            tempSelectedIndex = i;
            row.PlayTempFocusAnimation();
        }
    }

    // A finger, or the wheel of a mouse

    protected override void DragBegan(PointerEvent e)
    {
        settling.Disposable = null;
        (finger, lastMove) = (musicItemHolderTr.Place.FromWorld(e.World), 0);
    }

    protected override void Dragged(PointerEvent e)
    {
        var now = musicItemHolderTr.Place.FromWorld(e.World);
        var move = now.Y - finger.Y;
        if (Math.Abs(move) <= slideThreshold)
            return;
        (isScrolling, CurrentSelectedIndex) = (true, -1);
        offset -= (int)(move * slidePower);
        (finger, lastMove) = (now, move);
    }

    protected override void DragEnded(PointerEvent e)
    {
        if (!isScrolling)
            return;
        offset = Math.Clamp(-elementHeight * tempSelectedIndex, -(musicItemList.Length - 1) * elementHeight, 0);
        if (lastMove > slipDiff)
            SettleAfter(dragEndDelay);
        else
            Settle();
    }

    protected override void WheelTurned(PointerEvent e)
    {
        if (!isScrolling)
            Step(-Math.Sign(e.Notches));
    }
}
