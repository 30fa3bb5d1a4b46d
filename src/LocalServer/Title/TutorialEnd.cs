namespace LocalServer;

/// <summary>The player is on their own from here, under the name that they gave.</summary>
internal sealed class TutorialEnd() : Handler("tutorial/end")
{
    public override Api.TutorialEnd.Answer Answer(Call call)
    {
        var standing = call.Account.Get<Standing>();
        (standing.name, standing.is_tutorial_end) = (call["player_name"].GetString()!, true);
        return new();
    }
}
