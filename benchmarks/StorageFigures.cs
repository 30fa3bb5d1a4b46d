/*
 * Times the engine's Json writer and reader against System.Text.Json on the same object graph.
 * Measure builds one Answer, writes it once, and yields a Figure for writing and a Figure for
 * reading those bytes. It is an iterator, so nothing is built before the caller enumerates it.
 */
using System.Text.Encodings.Web;
using System.Text.Json;
using Engine;

namespace Benchmarks;

/// <summary>An answer with 500 cards, beside the standard serialiser, which knows less about our records.</summary>
internal static class StorageFigures
{
    private sealed class Skill
    {
        public int level = 3, limit = 10;
    }

    private sealed class Card
    {
        /// <summary>
        /// 1L &lt;&lt; 40 is 1,099,511,627,776, beyond what an int holds, so the long path is
        /// measured too.
        /// </summary>
        public long id = 1L << 40, get_at = 1_700_000_000;
        public int master_id = 120_031, level = 40, exp = 12_345, limit_break = 2, tree_step = 7, intimacy = 900;
        public bool is_lock = true, is_new = true, is_blooming = true;
        public string name = "はじめての収録";
        public Skill lesson_actor_skill = new();
        public Skill[] actor_skill_list = [new(), new()];
        public bool[] proper_unlock_list = [true, false, true];
    }

    private sealed class Answer
    {
        public long timestamp = 1_700_000_000;
        public string message = "", res_ver = "";
        public Card[] card_list = [.. Enumerable.Range(0, 500).Select(static _ => new Card())];
    }

    private static readonly JsonSerializerOptions Standard = new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static IEnumerable<Figure> Measure()
    {
        var answer = new Answer();
        // Both readers parse these same bytes.
        var text = Json.WriteBytes(answer);
        yield return Figure.Against("Writing a record of 500 cards",
            () => Json.WriteBytes(answer), () => JsonSerializer.SerializeToUtf8Bytes(answer, Standard), 2.5);
        yield return Figure.Against("Reading it", () => Json.Read<Answer>(text), () => JsonSerializer.Deserialize<Answer>(text, Standard), 1.5);
    }
}
