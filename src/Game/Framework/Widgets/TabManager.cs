namespace BRIO;

/// <summary>A row of tabs, one of which is on and shows its page.</summary>
public sealed class TabManager : Component
{
    private readonly CompositeDisposable clicks = [];
    [Authored] private List<TabData> tabDataList = [];
    private int selected = -1;

    /// <summary>A tab, and the page that belongs to it, if one does.</summary>
    public sealed class TabData
    {
        public TabButtonBase tabButton = null!;
        public SceneObject? page;
    }

    public void SetTabDataList(List<TabData> list) => tabDataList = list;
    public void AddPage(int index, SceneObject page) => tabDataList[index].page = page;
    public bool HasPage(int index) => tabDataList[index].page.Exists();

    /// <summary>Shows the first tab and lets the player choose others.</summary>
    /// <param name="select">The tab to begin with.</param>
    /// <param name="onPreChange">Asked before each change with the tab, its page and what makes the change.</param>
    /// <param name="isCallFirstSelect">Whether it is asked for the first tab too.</param>
    /// <param name="onSameTabSelect">The tab that is on is tapped again.</param>
    public void OnStart<T>(int select, Action<int, T?, Action>? onPreChange = null, bool isCallFirstSelect = false, Action? onSameTabSelect = null)
        where T : Component
    {
        clicks.Clear();
        for (var i = 0; i < tabDataList.Count; i++)
        {
            var (index, tab) = (i, tabDataList[i]);
            if (index == select)
                Select(select, isCallFirstSelect ? onPreChange : null, onSameTabSelect);
            else if (tab.page.Exists())
                tab.page.Active = false;
            tab.tabButton.SetOn(index == select);
            clicks.Add(tab.tabButton.ClickAsObservable.Subscribe(_ => Select(index, onPreChange, onSameTabSelect)));
        }
    }

    /// <summary>Does what a tap on the tab does.</summary>
    public void Select<T>(int id, Action<int, T?, Action>? onPreChange = null, Action? onSameTabSelect = null) where T : Component
    {
        if (id == selected)
            onSameTabSelect?.Invoke();
        else if (onPreChange is null)
            ChangePage(id);
        else
            onPreChange(id, GetComponentInPage<T>(id), () => ChangePage(id));
    }

    public void ChangePage(int id)
    {
        if (id == selected)
            return;
        if (selected >= 0)
            Switch(selected, isOn: false);
        Switch(id, isOn: true);
        selected = id;
    }

    private void Switch(int id, bool isOn)
    {
        var tab = tabDataList[id];
        if (tab.page.Exists())
            tab.page.Active = isOn;
        tab.tabButton.SetOn(isOn);
    }

    public void SetTabButtonEnable(int index, bool enable) => tabDataList[index].tabButton.Enable = enable;

    public T?[] GetTabButtonList<T>() where T : TabButtonBase => [.. tabDataList.Select(static tab => tab.tabButton as T)];

    public T?[] GetComponentsInPage<T>() where T : Component => [.. tabDataList.Select(static tab => Find<T>(tab))];
    public T? GetComponentInPage<T>(int num) where T : Component => Find<T>(tabDataList[num]);
    public T? GetComponentInCurrentPage<T>() where T : Component => GetComponentInPage<T>(selected);

    private static T? Find<T>(TabData tab) where T : Component => tab.page.Exists() ? tab.page.Get<T>() : null;
}
