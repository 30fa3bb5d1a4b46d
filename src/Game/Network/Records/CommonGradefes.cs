namespace Quill.Network;

[Wire]
static partial class CommonGradefes
{
    /// <summary>A season of the grade festival. Id 0 is none.</summary>
    partial class SeasonData
    {
        public int season_id, stage_id;
        public long start_at, end_at;
    }
}
