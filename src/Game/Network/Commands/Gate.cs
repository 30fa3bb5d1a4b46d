namespace Quill.Network;

/// <summary>The first command of each start: where to find the servers, and which version the content has.</summary>
partial class GateOpen() : CommandBase("gate/open")
{
    partial class RequestBody
    {
        public sealed class ApiData : ApiBase
        {
            public string uuid = "";

            public override void SetRequired(Sender sender)
            {
                base.SetRequired(sender);
                uuid = sender.Uuid;
            }
        }
    }

    partial class Answer { public string ep_api, ep_res, ep_webview, res_ver; }
}
