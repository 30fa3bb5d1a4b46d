using BRIO.Menu.Home;
using BRIO.Menu.Portal;

namespace BRIO;

/// <summary>A heroine on the home screen: what she wears and what she has to say.</summary>
public sealed class HomeHeroineModel
{
    public HomeHeroineModel(Api.Common.HomeHeroineDeckData.HeroineData data) => SetData(data);

    public HomeHeroineModel(Api.Common.HomeDeckData.HeroineData data) => SetData(data.id, 0, data.voice_list);

    /// <summary>As she is before the server has told about her.</summary>
    public HomeHeroineModel(int heroineId) =>
        (Id, CostumeId, VoiceList, Master) = (heroineId, 1, [new VoiceModel(heroineId)], MasterModelManager.Instance.GetHeroine(heroineId));

    public int Id { get; private set; }
    public int CostumeId { get; private set; }
    public VoiceModel[] VoiceList { get; private set; } = [];

    /// <summary>The costumes that she owns; empty until <see cref="RequestCostumeList"/> has been answered.</summary>
    public PortalCostumeModel[] CostumeList { get; private set; } = [];
    public HeroineMasterModel? Master { get; private set; }

    public bool HasVoice => VoiceList.Length > 0;

    /// <summary>The player has yet to look at one of her costumes.</summary>
    public bool HasNewCostume => HomeModel.Instance.NewCostumeHeroineIdList.Contains(Id);

    public void SetData(Api.Common.HomeHeroineDeckData.HeroineData data) => SetData(data.id, data.costume_id, data.voice_list);

    private void SetData(int id, int costumeId, Api.Common.VoiceData[] voices)
    {
        (Id, CostumeId, Master) = (id, costumeId, MasterModelManager.Instance.GetHeroine(id));
        VoiceList = Array.ConvertAll(voices, voice => new VoiceModel(id, voice));
    }

    public VoiceModel? GetVoice(SituationType situation) => Array.Find(VoiceList, voice => voice.SituationType == situation);

    /// <summary>Whether two show the same heroine in the same costume.</summary>
    public bool IsMatchLive2d(HomeHeroineModel target) => (Id, CostumeId) == (target.Id, target.CostumeId);

    public void UpdateCostume(int costumeId) => CostumeId = costumeId;

    public async Task RequestCostumeList() =>
        CostumeList = Array.ConvertAll((await new Api.PortalCostumeList(Id).Send()).costume_list, static costume => new PortalCostumeModel(costume));

    /// <summary>Changes the costume of the heroine in every group in which she stands.</summary>
    public async Task RequestCostumeUpdate(int costumeId)
    {
        if (costumeId == CostumeId)
            return;
        await new Api.PortalCostumeUpdate(Id, costumeId).Send();
        foreach (var heroine in UserModelManager.Instance.HomeHeroineDeckList.SelectMany(static deck => deck.HeroineList))
            if (heroine.Id == Id)
                heroine.UpdateCostume(costumeId);
    }
}
