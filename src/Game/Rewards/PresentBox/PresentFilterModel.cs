namespace BRIO.Menu.PresentBox;

public enum PresentSortOrder { Descending, Ascending }
public enum PresentTimeFilter { All, HasLimit, NoLimit }
public enum PresentTypeFilter { Gem, Card, Currency, Item, Enhance, Other, All }

/// <summary>The presents that a list shows, and their order.</summary>
public sealed class PresentFilterModel
{
    public PresentFilterModel() { }
    public PresentFilterModel(PresentTimeFilter timeFilter) => TimeFilter = timeFilter;
    public PresentFilterModel(PresentFilterModel src) => SetData(src);

    public PresentSortOrder Order { get; private set; } = PresentSortOrder.Descending;
    public PresentTimeFilter TimeFilter { get; private set; } = PresentTimeFilter.All;

    /// <summary>Either all, or those that the player has chosen, in that order.</summary>
    public List<PresentTypeFilter> TypeFilterList { get; private set; } = [PresentTypeFilter.All];

    public bool IsAllTypes => TypeFilterList.Contains(PresentTypeFilter.All);

    /// <summary>Whether some presents stay out of sight.</summary>
    public bool IsOn => TimeFilter != PresentTimeFilter.All || !IsAllTypes;

    public void SetData(PresentFilterModel src) => (Order, TimeFilter, TypeFilterList) = (src.Order, src.TimeFilter, [.. src.TypeFilterList]);
    public void SwitchOrder() => Order = Order == PresentSortOrder.Ascending ? PresentSortOrder.Descending : PresentSortOrder.Ascending;
    public void SwitchOff() => (TimeFilter, TypeFilterList) = (PresentTimeFilter.All, [PresentTypeFilter.All]);
    public void SetTimeFilter(PresentTimeFilter filter) => TimeFilter = filter;

    /// <summary>Switches one on or off. With none left, all are shown.</summary>
    public void SwitchType(PresentTypeFilter filter)
    {
        if (filter == PresentTypeFilter.All)
            TypeFilterList = [PresentTypeFilter.All];
        else if (!TypeFilterList.Remove(filter))
        {
            TypeFilterList.Remove(PresentTypeFilter.All);
            TypeFilterList.Add(filter);
        }
        else if (TypeFilterList.Count == 0)
            TypeFilterList.Add(PresentTypeFilter.All);
    }

    /// <summary>The kinds of items to ask for; none asks for all.</summary>
    public ItemType[] GetItemTypeFilter() => [.. TypeFilterList.SelectMany(ConvertFilter)];

    public static ItemType[] ConvertFilter(PresentTypeFilter filter) =>
        [.. ItemKind.Everything.Where(kind => kind.PresentFilter == filter).Select(static kind => kind.Type)];
}
