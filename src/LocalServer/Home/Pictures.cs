/*
 * Builds a banner from a picture's name, taking the content version of its PNG as the hash.
 */
using BRIO;

namespace LocalServer;

/// <summary>The pictures that announce something.</summary>
internal static class Pictures
{
    public static Common.BannerData Banner(World world, string name, LinkType link = LinkType.Invalid, string location = "") => new()
    {
        image_id = name, image_hash = Content.VersionOf(world, $"image/banner/{name}.png"), link_type = (int)link, link_location = location,
    };
}
