namespace Quill;

/// <summary>Describes a set of the framework's sources that other projects can take over. The running game does not read it.</summary>
public sealed class ExportPackageSettings : DataAsset
{
    [Authored] private string packageName = "";
    [Authored] private string packageVersion = "";
    [Authored] private string[] inputPaths = [];
    [Authored] private ExportPackageSettings[] dependenciesPackages = [];
    [Authored] private string readme = "";
    [Authored] private string license = "";

    public string PackageName => packageName;
    public string PackageVersion => packageVersion;
    public string[] InputPaths => inputPaths;
    public ExportPackageSettings[] DependenciesPackages => dependenciesPackages;
    public string Readme => readme;
    public string License => license;
}
