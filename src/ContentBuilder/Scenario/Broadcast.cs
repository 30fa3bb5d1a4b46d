using BRIO;
using BRIO.Menu.Scenario;
using ContentBuilder.Sound;
using Engine;

namespace ContentBuilder.Scenario;

/// <summary>A part of a broadcast that was read: everything in it has its moment along one long voice.</summary>
internal sealed record Broadcast(string File, ScenarioAddress Address, BroadcastScenarioAsset.Script Script, List<(float Start, SpokenLine Said)> Lines)
{
    public string AssetPath => Address.AssetPath;
    public string Cue => $"{Address.GetCueSheetCommand()!.CueSheetName}/{Address.GetCueName(0, "")}";

    /// <summary>All parts of all evenings that can be read; what is wrong with the others joins the mistakes.</summary>
    public static List<Broadcast> All(string root, List<Mistake> mistakes) => Story.All(root, ["Broadcast"], StoryReader.ReadBroadcast, mistakes);

    public EncodedCue Record()
    {
        var samples = new float[Stereo.At(Script.length)];
        foreach (var (start, said) in Lines)
        {
            var (line, place) = (said.Perform(), Stereo.At(start));
            for (var i = 0; i < line.Length && place + i < samples.Length; i++)
                samples[place + i] += line[i];
        }
        // Two who speak at once may be too much for the microphone.
        var gain = Math.Min(1, 0.95f / samples.Max(MathF.Abs));
        for (var i = 0; i < samples.Length; i++)
            samples[i] *= gain;
        return EncodedCue.Encode(Cue, [samples], samples.Length);
    }
}
