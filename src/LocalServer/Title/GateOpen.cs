/*
 * Tells a client where to go next; the paths are appended directly, so the world's address must
 * end in a slash.
 */
namespace LocalServer;

internal sealed class GateOpen() : Handler("gate/open")
{
    public override bool IsForPlayers => false;

    public override Api.GateOpen.Answer Answer(Call call) => new()
    {
        ep_api = call.World.Address + "api/",
        ep_res = call.World.Address + "res/",
        ep_webview = call.World.Address + "web/",
        res_ver = call.World.ResourceVersion,
    };
}
