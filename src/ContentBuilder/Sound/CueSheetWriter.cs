using System.Text;
using Engine;
using OggVorbisEncoder;

namespace ContentBuilder.Sound;

/// <summary>One encoded sound, ready for a cue sheet.</summary>
/// <param name="Turn">The frame at which a loop begins anew; what follows it rings out.</param>
internal sealed record EncodedCue(string Name, int Frames, int Turn, byte[] Data)
{
    /// <summary>Frames that the codec swallows at the front, and needs at the end to finish the last frames.</summary>
    private const int Padding = 1024;

    private const int Serial = 1;

    /// <summary>About 160 kbit/s in stereo. Below this the encoder's streams with one channel cannot be decoded.</summary>
    private const float Quality = 0.5f;

    /// <param name="channels">One or two channels of equal length at 48 kHz.</param>
    public static EncodedCue Encode(string name, float[][] channels, int turn)
    {
        var frames = channels[0].Length;
        var info = VorbisInfo.InitVariableBitRate(channels.Length, 48000, Quality);
        var stream = new OggStream(Serial);
        using var data = new MemoryStream();
        stream.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        stream.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(new Comments()));
        stream.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));
        WritePages(force: true);

        var state = ProcessingState.Create(info);
        var block = Array.ConvertAll(channels, static _ => new float[Padding]);
        for (var start = -Padding; start < frames + 2 * Padding; start += Padding)
        {
            for (var i = 0; i < channels.Length; i++)
            {
                Array.Clear(block[i]);
                if (start >= 0 && start < frames)
                    channels[i].AsSpan(start, Math.Min(Padding, frames - start)).CopyTo(block[i]);
            }
            state.WriteData(block, Math.Min(Padding, frames + 2 * Padding - start));
            WritePackets();
        }
        state.WriteEndOfStream();
        WritePackets();
        WritePages(force: true);
        return new EncodedCue(name, frames, turn, data.ToArray());

        void WritePackets()
        {
            while (state.PacketOut(out var packet))
            {
                stream.PacketIn(packet);
                WritePages(force: false);
            }
        }

        void WritePages(bool force)
        {
            while (stream.PageOut(out var page, force))
            {
                data.Write(page.Header);
                data.Write(page.Body);
            }
        }
    }
}

/// <summary>Writes encoded sounds as the cue sheet that the engine reads.</summary>
internal static class CueSheetWriter
{
    public static string Index(IEnumerable<EncodedCue> cues)
    {
        var text = new StringBuilder(CueSheet.Signature).Append('\n');
        var offset = 0;
        foreach (var cue in cues)
        {
            text.Append($"{cue.Name} {cue.Frames} {cue.Turn} {offset} {cue.Data.Length}\n");
            offset += cue.Data.Length;
        }
        return text.Append('\n').ToString();
    }

    public static byte[] Sheet(IReadOnlyList<EncodedCue> cues) =>
        [.. System.Text.Encoding.UTF8.GetBytes(Index(cues)), .. cues.SelectMany(static cue => cue.Data)];

    /// <summary>Takes a sheet apart again.</summary>
    public static List<EncodedCue> Read(byte[] sheet)
    {
        var start = sheet.AsSpan().IndexOf("\n\n"u8) + 2;
        var cues = new List<EncodedCue>();
        foreach (var line in System.Text.Encoding.UTF8.GetString(sheet, 0, start).Split('\n', StringSplitOptions.RemoveEmptyEntries)[1..])
        {
            var parts = line.Split(' ');
            var offset = start + int.Parse(parts[3]);
            cues.Add(new EncodedCue(parts[0], int.Parse(parts[1]), int.Parse(parts[2]), sheet[offset..(offset + int.Parse(parts[4]))]));
        }
        return cues;
    }
}
