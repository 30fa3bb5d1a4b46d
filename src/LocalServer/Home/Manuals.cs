using BRIO;

namespace LocalServer;

/// <summary>The short guides, whose pages are pictures.</summary>
internal static class Manuals
{
    private static readonly (ManualId Id, int Pages)[] All =
    [
        (ManualId.Lesson, 3), (ManualId.Recording, 2), (ManualId.Showing, 2), (ManualId.Edit, 2), (ManualId.Enhance, 2), (ManualId.Portal, 2),
        (ManualId.Housing, 2), (ManualId.GradeFes, 2), (ManualId.BusinessCard, 2), (ManualId.TutorialEnd, 2),
        (ManualId.PanelGacha, 1), (ManualId.PlatinumMetalGacha, 1),
    ];

    public static Common.ManualData[] For(Call call)
    {
        // The one about the home screen opens there by itself.
        var read = call.Account.Get<Standing>().manuals_read.AsEnumerable();
        if (!call.World.Welcome.HasFlag(Welcome.Guide))
            read = read.Append((int)ManualId.TutorialEnd);
        return Array.ConvertAll(All, manual =>
        {
            var told = Of(call.World, manual.Id, manual.Pages);
            told.is_reading = read.Contains((int)manual.Id);
            return told;
        });
    }

    public static Common.ManualData Of(World world, ManualId id, int pages) => Of(world, id, pages, $"{(int)id}");

    /// <param name="world">The world in which the manual is read.</param>
    /// <param name="id">The number by which the game knows the manual.</param>
    /// <param name="pages">The number of its pages.</param>
    /// <param name="pictures">The name of its pictures.</param>
    public static Common.ManualData Of(World world, ManualId id, int pages, string pictures) => new()
    {
        id = (int)id,
        image_list = [.. Enumerable.Range(1, pages).Select(page =>
        {
            var picture = Pictures.Banner(world, $"manual_{pictures}_{page}");
            return new Common.ManualData.ImageData { image_id = picture.image_id, image_hash = picture.image_hash };
        })],
    };
}
