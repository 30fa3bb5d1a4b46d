using Engine;

namespace LocalServer;

/// <summary>The costumes that a player owns, by their numbers among all, and who wears which.</summary>
[SavedAs("Wardrobe")]
public sealed class Wardrobe
{
    private const int Uniform = 1;

    public List<int> owned = [];
    public List<int> unseen = [];
    public List<Choice> worn = [];

    public sealed class Choice { public int heroine_id, costume_id; }

    /// <summary>The number of the costume that a heroine wears, among hers. Everyone has the uniform of the agency.</summary>
    public int WornBy(int heroine) => worn.Find(choice => choice.heroine_id == heroine)?.costume_id ?? Uniform;

    public void Wear(int heroine, int costume)
    {
        worn.RemoveAll(choice => choice.heroine_id == heroine);
        worn.Add(new Choice { heroine_id = heroine, costume_id = costume });
    }

    /// <summary>Takes a costume in, unless it hangs there already.</summary>
    public void Hang(int costume)
    {
        if (owned.Contains(costume))
            return;
        owned.Add(costume);
        unseen.Add(costume);
    }

    public static bool IsUniform(BRIO.HeroineCostumeMasterModel costume) => costume.CostumeId == Uniform;

    /// <summary>The heroines who have something new to wear.</summary>
    public int[] NewFor(World world)
    {
        var costumes = world.Master.HeroineCostumeMasterAsset.ModelList.Where(costume => unseen.Contains(costume.Id));
        return [.. costumes.Select(static costume => costume.HeroineId).Distinct()];
    }

    public IEnumerable<BRIO.HeroineCostumeMasterModel> Of(int heroine, World world) =>
        world.Master.HeroineCostumeMasterAsset.ModelList.Where(costume => costume.HeroineId == heroine && owned.Contains(costume.Id));
}

/// <summary>Lists a heroine's costumes. Those that were new have been seen then.</summary>
internal sealed class PortalCostumeList() : Handler<Api.PortalCostumeList.RequestBody>("portal/costume_list")
{
    protected override Api.PortalCostumeList.Answer Answer(Call call, Api.PortalCostumeList.RequestBody asked)
    {
        var wardrobe = call.Account.Get<Wardrobe>();
        var answer = new Api.PortalCostumeList.Answer
        {
            costume_list = [.. wardrobe.Of(asked.heroine_id, call.World).Select(costume => new Api.PortalCostumeList.Answer.CostumeData
            {
                id = costume.Id, costume_id = costume.CostumeId, is_new = wardrobe.unseen.Contains(costume.Id),
            })],
        };
        wardrobe.unseen.RemoveAll(id => Array.Exists(answer.costume_list, costume => costume.id == id));
        return answer;
    }
}

internal sealed class PortalCostumeUpdate() : Handler<Api.PortalCostumeUpdate.RequestBody>("portal/costume_update")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.PortalCostumeUpdate.RequestBody asked)
    {
        var (wardrobe, heroine, costume) = (call.Account.Get<Wardrobe>(), asked.heroine_id, asked.costume_id);
        if (!wardrobe.Of(heroine, call.World).Any(own => own.CostumeId == costume))
            throw new Refusal(NetworkResultCode.PortalNotCostume, "この衣装はまだ持っていません");
        wardrobe.Wear(heroine, costume);
        return null;
    }
}
