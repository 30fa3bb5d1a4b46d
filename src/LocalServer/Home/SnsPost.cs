/*
 * Answers "sns/post" with null, and neither reads nor changes the account.
 */
namespace LocalServer;

/// <summary>Nobody here counts posts.</summary>
internal sealed class SnsPost() : Handler("sns/post")
{
    public override bool OnlyLooks => true;

    public override CommandBase.ResponseDataBase? Answer(Call call) => null;
}
