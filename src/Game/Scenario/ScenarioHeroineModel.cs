using System.Numerics;

namespace BRIO.Menu.Scenario;

/// <summary>The heroines of a story, each drawn into a picture of her own. All are loaded before it begins.</summary>
public class ScenarioHeroineModel
{
    /// <summary>The size of each picture.</summary>
    public Vector2 Size { get; set; } = new(950, 750);

    /// <summary>The nearness of their cameras: their faces act, not their skirts.</summary>
    public float Nearness { get; init; } = 1.3f;

    /// <summary>The heroines, by the numbers that commands use.</summary>
    public Dictionary<int, HeroineModel> LoadedHeroineList { get; set; } = [];

    public virtual void Load(ScenarioAsset.Heroine[] heroines, Action completedEvent)
    {
        var left = heroines.Length;
        if (left == 0)
            completedEvent();
        foreach (var info in heroines)
            Live2DManager.Instance.LoadTexture(info.heroineId, info.costumeId, Size, controller =>
            {
                controller.Approach(Nearness);
                LoadedHeroineList[info.dataId] = new HeroineModel(info, controller);
                if (--left < 1)
                    completedEvent();
            }, isActive: false);
    }

    public void Release()
    {
        foreach (var heroine in LoadedHeroineList.Values)
            heroine.Controller.Release();
        LoadedHeroineList.Clear();
    }

    public sealed class HeroineModel(ScenarioAsset.Heroine info, Live2DCharaController controller)
    {
        public int Index { get; set; } = info.dataId;
        public int HeroineId { get; set; } = info.heroineId;
        public int CostumeId { get; set; } = info.costumeId;
        public Live2DCharaController Controller { get; set; } = controller;
        public HeroineMasterModel? Master { get; set; } = MasterModelManager.Instance.GetHeroine(info.heroineId);

        /// <summary>As she was told last.</summary>
        public DirectionType DirectionType { get; set; } = DirectionType.Center;

        /// <summary>Whether she looks at the others again after each motion.</summary>
        public bool IsAutoEye { get; set; } = true;

        /// <summary>Where she looks, in degrees clockwise from above; below 1 at the others.</summary>
        public int EyeAngle { get; set; }

        public void Show(DirectionType directionType, int motionId, int facialId, Action? completedEvent)
        {
            DirectionType = directionType;
            Controller.Show(directionType, motionId, facialId, completedEvent);
        }

        public void Hide()
        {
            RemoveLookTarget();
            Controller.Hide();
        }

        public void PlayMotion(DirectionType directionType, int motionId, int facialId)
        {
            DirectionType = directionType;
            Controller.PlayMotion(directionType, motionId, facialId);
        }

        public void Pose(DirectionType directionType, int motionId, int facialId)
        {
            Controller.Pose(directionType, motionId, facialId);
            DirectionType = directionType;
        }

        /// <summary>For her next pose.</summary>
        public void PrePose(DirectionType directionType, int motionId, int facialId)
        {
            Controller.PrePose(directionType, motionId, facialId);
            DirectionType = directionType;
        }

        public void SetScale(float scale, bool isRevisionHeight) => Controller.SetScale(scale, isRevisionHeight, false);
        public void RemoveLookTarget() => Controller.RemoveLookTarget();
        public void ChangeAutoEyeControl(bool isAutoEye) => IsAutoEye = isAutoEye;
        public void EyeClose(bool isClose) => Controller.IsEyeClose = isClose;

        public void SetCustomAngle(int eyeAngle)
        {
            EyeAngle = eyeAngle;
            if (eyeAngle > 0)
                Controller.SetLookAngle(eyeAngle, 1);
        }

        /// <param name="isFollow">Whether there is somebody to look at, on the side to which she turns.</param>
        /// <param name="heightRevision">How far up, in degrees.</param>
        public void UpdateAutoEyeControl(bool isFollow, float heightRevision)
        {
            if (EyeAngle >= 1)
                return;
            if (!isFollow || DirectionType == DirectionType.Center)
                Controller.SetDefaultLookTarget();
            else if (DirectionType == DirectionType.Left)
                Controller.SetLookAngle(90 - heightRevision, 1);
            else if (DirectionType == DirectionType.Right)
                Controller.SetLookAngle(270 + heightRevision, 1);
        }
    }
}
