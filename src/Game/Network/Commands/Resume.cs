namespace Quill.Network;

/// <summary>A placeholder on both sides; nothing sends it.</summary>
partial class Resume(string hoge) : CommandBase("resume")
{
    partial class Answer { public string fuga; }
}
