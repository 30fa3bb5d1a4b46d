using BRIO.Menu.Recording;

namespace BRIO.Menu.Edit;

/// <summary>The worth of a part of a deck in each turn and in all, coloured where it is more or less than before.</summary>
public sealed class EditRecordingDeckCutInfo : Component
{
    /// <summary>Three turns, and the total.</summary>
    [Authored] private Label[] cutParamList = [];

    public void Init(RecordingCutParameterModel before, RecordingDeckEditType type, CardModel?[] cardList, RecordingParameterModel param) =>
        Init(before, type == RecordingDeckEditType.Sub ? param.GetSubParameterTotal(cardList) : param.GetMainCutParameterTotal(cardList));

    public void Init(RecordingCutParameterModel before, RecordingCutParameterModel after)
    {
        for (var i = 0; i < after.Parameters.Length; i++)
            SetParam(i, before.Parameters[i], after.Parameters[i]);
        SetParam(after.Parameters.Length, before.Total, after.Total);
    }

    public void SetParam(int index, int before, int after)
    {
        cutParamList[index].Text = $"{after}";
        cutParamList[index].Gradient = UIManager.Instance.ColorPresetList.GetDiff(after - before, ColorPresetType.Main);
    }
}
