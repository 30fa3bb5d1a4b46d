using R3;

namespace Engine;

public enum LogKind { Info, Warning, Error, Exception }

public readonly record struct LogLine(LogKind Kind, string Text, string Trace);

/// <summary>The program's log, for whoever runs it. Never hand it a password or a key.</summary>
public sealed class Log
{
    private readonly Subject<LogLine> lines = new();
    private bool isTelling;

    /// <summary>Let only errors and exceptions through.</summary>
    public bool OnlyErrors { get; set; }

    public Observable<LogLine> Lines => lines;

    /// <summary>Where lines are printed besides; the console unless a test listens.</summary>
    public Action<LogLine> Printer { get; set; } = static line =>
        Print(line.Trace.Length == 0 ? $"{line.Kind}: {line.Text}" : $"{line.Kind}: {line.Text}\n{line.Trace}");

    /// <summary>Says something on the console. If that is closed, or a file on a full disk, nobody hears it.</summary>
    public static void Print(string text)
    {
        try
        {
            System.Console.Error.WriteLine(text);
        }
        catch (IOException)
        {
        }
    }

    public void Info(string text) => Write(new LogLine(LogKind.Info, text, ""));
    public void Warning(string text) => Write(new LogLine(LogKind.Warning, text, ""));
    public void Error(string text) => Write(new LogLine(LogKind.Error, text, ""));

    public void Exception(Exception e)
    {
        // Where it happened stands with each fault, and not with the parcel.
        foreach (var fault in e is AggregateException parcel ? [.. parcel.Flatten().InnerExceptions] : (Exception[])[e])
            Write(new LogLine(LogKind.Exception, $"{fault.GetType().Name}: {fault.Message}", fault.StackTrace ?? ""));
    }

    private void Write(LogLine line)
    {
        if (OnlyErrors && line.Kind < LogKind.Error)
            return;
        Printer(line);
        // Lines that a listener writes meanwhile, its own faults above all, are printed only.
        if (isTelling)
            return;
        isTelling = true;
        lines.OnNext(line);
        isTelling = false;
    }
}
