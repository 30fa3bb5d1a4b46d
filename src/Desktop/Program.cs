using Engine;

var home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
var pictures = Environment.GetFolderPath(Environment.SpecialFolder.MyPictures);
var options = new RunOptions
{
    Name = "BRIO!",
    Stepped = false,
    Start = DateTime.UtcNow,
    DataFolder = Path.Combine(home, "brio"),
    PictureFolder = pictures.Length > 0 ? Path.Combine(pictures, "BRIO!") : null,
    ContentFolder = "build/content",
};
try
{
    using var window = new Window(options);
    using var run = new Run(options);
    var status = 0;
    Run.Scenes.Load("Gallery", alone: true, static scene => Run.Log.Info($"{scene.Name} is open"), error =>
    {
        Run.Log.Error($"There is nothing to show: {error.Message}");
        status = 1;
        Run.Application.Quit();
    });
    window.Show();
    return status;
}
catch (NoDisplayException e)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
