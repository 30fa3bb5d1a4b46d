namespace LocalServer;

/// <summary>Where banners lead, as the client numbers it.</summary>
internal enum Link { Nowhere, News = 17, Event = 18 }

/// <summary>The pictures that announce something.</summary>
internal static class Pictures
{
    public static Common.BannerData Banner(World world, string name, Link link = Link.Nowhere, string location = "") => new()
    {
        image_id = name, image_hash = Content.VersionOf(world, $"image/banner/{name}.png"), link_type = (int)link, link_location = location,
    };
}
