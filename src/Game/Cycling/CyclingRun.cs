using System.Numerics;

namespace BRIO.AprilFool;

public enum EGamePhase { Entry, InGame, Result }

/// <summary>
/// A ride from the first push to the fall, in equal steps. The same hills and the same presses give the same run, whatever
/// the screen does.
/// </summary>
public sealed class CyclingRun
{
    public const float StepTime = 0.02f;

    private readonly GameConfig config;
    private readonly PlayerController controller;
    private readonly float startX;
    private int entrySteps;

    /// <param name="config">The numbers of the game.</param>
    /// <param name="comboRatePercent">The percentage to which so many lines in a row raise their points.</param>
    /// <param name="draw">A number below this one, for each hill after the first.</param>
    /// <param name="aspect">Of the screen: its width by its height.</param>
    public CyclingRun(GameConfig config, Func<int, int> comboRatePercent, Func<int, int> draw, float aspect)
    {
        this.config = config;
        Ground = new(config, draw);
        Model = new(config.ScoreConfig, Ground.MountainMaxY);
        var start = Ground.FirstMountain.PlayerStartLocalPosition;
        startX = Ground.FirstMountain.X + start.X;
        Character.Position = new(startX, start.Y + PlayerCharacter.Radius);
        EndOfEntry = start.X;
        controller = new(config, Ground, Character, Model, comboRatePercent);
        Camera = new(config.CameraConfig, aspect, EndOfEntry);
        controller.Crashed += () => Phase = EGamePhase.Result;
    }

    public GameConfig Config => config;
    public PlayerController Controller => controller;
    public EGamePhase Phase { get; private set; }
    public GroundBuilder Ground { get; }
    public PlayerCharacter Character { get; } = new();
    public PlayerModel Model { get; }
    public CameraData Camera { get; }

    /// <summary>The place at which the player takes over.</summary>
    public float EndOfEntry { get; }

    public event Action? Jumped { add => controller.Jumped += value; remove => controller.Jumped -= value; }
    public event Action? Crashed { add => controller.Crashed += value; remove => controller.Crashed -= value; }
    public event Action<Vector2>? Landed { add => controller.Landed += value; remove => controller.Landed -= value; }
    public event Action<ScoreGetInfo>? Scored { add => controller.Scored += value; remove => controller.Scored -= value; }

    /// <param name="isHeld">Whether the one button is held.</param>
    public void Step(bool isHeld)
    {
        if (Phase == EGamePhase.Entry)
        {
            Enter();
            return;
        }
        if (Phase == EGamePhase.InGame)
            controller.Step(isHeld);
        Camera.Follow(Character.Position);
        Ground.RecycleGround(Camera.LeftX);
    }

    /// <summary>She rides in by herself.</summary>
    private void Enter()
    {
        var entry = config.PlayerEntryConfig;
        var share = Math.Clamp((++entrySteps * StepTime - entry.PlayerEntryWaitTime) / entry.PlayerEntryMoveTime, 0, 1);
        Character.Position = Character.Position with { X = float.Lerp(startX, EndOfEntry, entry.PlayerEntryEase.At(share)) };
        if (share >= 1)
            Phase = EGamePhase.InGame;
    }
}

/// <summary>The part of the world that the player sees. The view widens when she flies high.</summary>
public sealed class CameraData
{
    private readonly GameCameraConfig config;
    private readonly float aspect, bandAspect, initialBand;
    private float band;

    public CameraData(GameCameraConfig config, float aspect, float playerX)
    {
        (this.config, this.aspect, bandAspect) = (config, aspect, Math.Max(aspect, GameModel.IdealAspectRate));
        // A screen higher than usual shows more above and below; what counts is the band between.
        band = initialBand = config.OrthographicSize * 2 * aspect / bandAspect;
        Position = new(CentreX(playerX), band / 2 - band * config.PlayerScreenY);
    }

    public Vector2 Position { get; private set; }

    /// <summary>All that the screen shows.</summary>
    public Vector2 Size => new(band * bandAspect, band * bandAspect / aspect);
    public float LeftX => Position.X - Size.X / 2;

    /// <summary>The factor by which the view is wider than on the ground.</summary>
    public float Zoom => band / initialBand;

    public void Follow(Vector2 player)
    {
        var (y, bottom) = (Position.Y, Position.Y - band / 2);
        var widening = y + band / 2 - band * config.CameraZoomStartMargin;
        var share = (player.Y - bottom) / (widening - bottom);
        band = Math.Max(initialBand, bottom + (band - bottom) * share);
        Position = new(CentreX(player.X), Math.Max(band / 2 - band * config.PlayerScreenY, bottom + (y - bottom) * share));
    }

    private float CentreX(float playerX) => playerX + band * bandAspect * (0.5f - config.PlayerScreenX);
}
