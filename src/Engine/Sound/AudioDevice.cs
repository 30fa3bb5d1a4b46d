/*
 * Feeds a mixer's stereo float samples to the default playback device through an SDL audio stream.
 * Open starts the audio subsystem on the caller's thread, then opens and resumes the stream in a
 * task. From then on SDL calls Pull, which finds the device through a GCHandle, stamps the time
 * that IsPulling checks, and copies samples from the mixer.
 */
using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The system's default sound device, which pulls a mixer's sound on a thread of its own.</summary>
internal sealed unsafe class AudioDevice : IDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(0.5);

    private readonly Mixer mixer;
    private readonly float[] buffer = new float[4096];
    private GCHandle self;
    private SDL_AudioStream* stream;
    /// <summary>
    /// Starts at construction, so a new device counts as pulling for its first half second, before
    /// any callback.
    /// </summary>
    private long lastPull = Stopwatch.GetTimestamp();

    private AudioDevice(Mixer mixer)
    {
        this.mixer = mixer;
        self = GCHandle.Alloc(this);
    }

    /// <summary>False when the device has stopped asking for sound.</summary>
    public bool IsPulling => Stopwatch.GetElapsedTime(Volatile.Read(ref lastPull)) < Patience;

    /// <summary>Opens the device beside the frame loop; fails with the reason when there is none.</summary>
    public static Task<AudioDevice> Open(Mixer mixer)
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            return Task.FromException<AudioDevice>(new IOException(SDL_GetError()));
        return Task.Run(() =>
        {
            var device = new AudioDevice(mixer);
            var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
            device.stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Pull, GCHandle.ToIntPtr(device.self));
            if (device.stream is not null && SDL_ResumeAudioStreamDevice(device.stream))
                return device;
            // Read before Dispose, whose own SDL calls could replace the message.
            var reason = SDL_GetError();
            device.Dispose();
            throw new IOException(reason);
        });
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Pull(nint user, SDL_AudioStream* stream, int wanted, int total)
    {
        var device = (AudioDevice)GCHandle.FromIntPtr(user).Target!;
        Volatile.Write(ref device.lastPull, Stopwatch.GetTimestamp());
        // SDL asks in bytes: 40000 are 10000 floats, sent as 4096, 4096 and 1808. A request for 0
        // only renews the time stamp.
        for (var left = wanted / sizeof(float); left > 0; left -= device.buffer.Length)
        {
            var part = device.buffer.AsSpan(0, Math.Min(left, device.buffer.Length));
            device.mixer.Pull(part);
            fixed (float* samples = part)
                SDL_PutAudioStreamData(stream, (nint)samples, part.Length * sizeof(float));
        }
    }

    public void Dispose()
    {
        // The stream goes before the handle, since a callback still running would look up a freed
        // one.
        if (stream is not null)
            SDL_DestroyAudioStream(stream);
        stream = null;
        if (self.IsAllocated)
            self.Free();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }
}
