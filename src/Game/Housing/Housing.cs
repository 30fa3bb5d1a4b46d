/*
 * Brings up the agency in a fixed order: the model's index is requested first, then the building
 * prefab for the current office background is loaded and copied under buildingRoot, and the copy's
 * Init is awaited. Only then does the presenter get the model and the copy's view. The command
 * that loaded the prefab is held for as long as the screen lives, and Destroyed releases it.
 */
namespace BRIO.Menu.Housing;

/// <summary>The agency as a doll's house: one large picture to look around in, where everybody goes about her day.</summary>
public sealed class Housing : Screen<Destination>
{
    /// <summary>
    /// D3 pads the id with zeros to three digits, so id 7 asks for Housing/Building/Building007.
    /// </summary>
    private const string BuildingPath = "Housing/Building/Building{0:D3}";

    [Authored] private HousingTopPresenter presenter;
    [Authored] private SceneObject buildingRoot;
    private readonly HousingSceneModel model = new();
    private PrefabRequestCommand<HousingBuildingPresenter>? buildingResourceCmd;

    protected override async Task Prepare(Destination to)
    {
        await model.RequestIndex();
        var template = await LoadBuilding(string.Format(null, BuildingPath, MasterModelManager.Instance.GetOfficeBackgroundId()));
        var building = template.Copy(buildingRoot);
        building.Object.SetLayer(buildingRoot.Layer);
        await ScreenStep.Await(this, ready => building.Init(model.HeroineList, ready));
        presenter.Init(model, building.Get<HousingBuildingView>()!);
    }

    private async Task<HousingBuildingPresenter> LoadBuilding(string path)
    {
        HousingBuildingPresenter? template = null;
        buildingResourceCmd = new(path);
        await ScreenStep.Await(this, (done, failed) => buildingResourceCmd.RequestAsObservable().Subscribe(loaded =>
        {
            // Set before done() ends the wait, so the return below has a prefab to give.
            template = loaded;
            done();
        }, end =>
        {
            if (end.IsFailure)
                failed(new SequenceException(end.Exception));
        }).AddTo(this));
        return template!;
    }

    protected override void Destroyed()
    {
        buildingResourceCmd?.Release(false);
        base.Destroyed();
    }
}
