namespace LocalServer;

internal sealed class SnsPost() : Handler("sns/post")
{
    public override bool OnlyLooks => true;

    public override CommandBase.ResponseDataBase? Answer(Call call) => null;
}
