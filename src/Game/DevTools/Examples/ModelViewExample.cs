namespace Quill.Mvrp.Example;

/// <summary>The model: what is true, whoever shows it.</summary>
public sealed class ExampleModel : SingletonClass<ExampleModel>
{
    public ReactiveProperty<int> HpReadctiveProperty { get; } = new(0);
}

/// <summary>The view: what is shown, whatever it means.</summary>
public sealed class ExampleView : Component
{
    [Authored] public TextInput HpTextField { get; private set; }
    [Authored] public Button HpUpButton { get; private set; }
    [Authored] public Button LoadButton { get; private set; }
}

/// <summary>Brings the two together.</summary>
public sealed class ExamplePresenter : Component
{
    private const int Step = 10;

    [Authored] private ExampleView view;
    [Authored] private Component packTest;

    protected override void Started()
    {
        var hp = ExampleModel.Instance.HpReadctiveProperty;
        hp.Subscribe(value => view.HpTextField.Text = $"{value}").AddTo(this);
        // A text that is no number ends the binding.
        view.HpTextField.Ends.Select(static text => int.Parse(text)).OnErrorResumeAsFailure().Subscribe(value => hp.Value = value, static end =>
        {
            if (end.IsFailure)
                Run.Log.Error(end.Exception.Message);
        }).AddTo(this);
        view.HpUpButton.Clicks.Subscribe(_ => hp.Value += Step).AddTo(this);
        view.LoadButton.Clicks.Subscribe(_ => packTest.Copy(Object)).AddTo(this);
    }
}
