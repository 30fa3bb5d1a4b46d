/*
 * Lists the films that can be shown, marks chapters as noticed, starts showings and unlocks
 * heroines for roles. The handlers share the account's Theatre, which holds the known and watched
 * chapters and the casts, while Films decides which works are there and which of their chapters
 * are open. Unlocking spends a sheet and only permits a heroine; she takes the role once a showing
 * of the whole work is started with her in the cast.
 */
using BRIO;
using ShowingData = Quill.Network.Showing.Answer.ShowingData;

namespace LocalServer;

internal sealed class Showing() : Handler("showing")
{
    /// <summary>
    /// The answer is built from reads alone: CanSpeak and SpeakerOf look a role up without creating
    /// an entry, as Theatre.Of would.
    /// </summary>
    public override bool OnlyLooks => true;

    public override Api.Showing.Answer Answer(Call call)
    {
        var (theatre, purse) = (call.Account.Get<Theatre>(), call.Account.Get<Purse>());
        return new()
        {
            ticket = purse.Find(ItemType.ShowingTicket, Films.AnySheet),
            showing_list = Array.ConvertAll(Films.All(call.World), work =>
            {
                // Holds the open chapter numbers, from 1 to 3. With 1 and 2 open, the work is
                // unlocked, but its cast can't be changed until 3 is open too.
                var open = Films.OpenChapters(call, work.Id);
                return new ShowingData
                {
                    id = work.Id,
                    chapter_list = [.. Enumerable.Range(1, Theatre.Chapters).Select(chapter => new ShowingData.ChapterData
                    {
                        id = chapter, is_unlock = open.Contains(chapter), is_badge = open.Contains(chapter) && !theatre.Knows(work.Id, chapter),
                    })],
                    is_unlock = open.Length > 0,
                    is_change_cast = open.Length == Theatre.Chapters,
                    is_play_all = theatre.HasWatched(work.Id, Theatre.Whole),
                    product_ticket = purse.Find(ItemType.ShowingTicket, work.Id),
                    character_list = Array.ConvertAll(Films.CastOf(call.World, work.Id), role => new ShowingData.CharacterData
                    {
                        id = role.Id, heroine_id = theatre.SpeakerOf(role), heroine_list = Array.ConvertAll(Readers(call.World, role), heroine =>
                            new ShowingData.CharacterData.HeroineData { id = heroine, is_unlock = theatre.CanSpeak(role, heroine) }),
                    }),
                };
            }),
        };
    }

    /// <summary>The heroines who have recorded the role.</summary>
    public static int[] Readers(World world, ShowingCastMasterModel role) =>
    [
        .. from row in world.Master.ShowingAssetMasterAsset.ModelList
           where row.ShowingId == role.ShowingId && row.CastId == role.Id
           select row.HeroineId,
    ];
}

/// <summary>
/// Adds the open chapters of one work to the known ones, which takes their badges away. A closed
/// chapter is left out, so it still gets its badge when it opens later. The Knows check keeps the
/// list free of duplicates.
/// </summary>
internal sealed class ShowingBadge() : Handler<Api.ShowingBadge.RequestBody>("showing/badge")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.ShowingBadge.RequestBody asked)
    {
        var (work, theatre) = (Films.Find(call, asked.id), call.Account.Get<Theatre>());
        foreach (var chapter in Films.OpenChapters(call, work.Id))
            if (!theatre.Knows(work.Id, chapter))
                theatre.known.Add(new() { work = work.Id, chapter = chapter });
        return null;
    }
}

internal sealed class ShowingStart() : Handler<Api.ShowingStart.RequestBody>("showing/start")
{
    protected override CommandBase.ResponseDataBase Answer(Call call, Api.ShowingStart.RequestBody asked)
    {
        var (work, theatre) = (Films.Find(call, asked.product_id), call.Account.Get<Theatre>());
        // 0 stands for the whole work and 1 to 3 for a single chapter; the two cases have
        // different conditions below.
        if (asked.play_number is < Theatre.Whole or > Theatre.Chapters)
            throw new Refusal(Refusal.BadInput, "このChapterはありません");
        if (asked.play_number == Theatre.Whole)
            Cast(call, theatre, Films.CastOf(call.World, work.Id), asked.heroine_ids);
        else if (!Films.OpenChapters(call, work.Id).Contains(asked.play_number))
            throw new Refusal(NetworkResultCode.ShowingNotReleased, "このChapterは、まだ上映できません");
        var answer = new Api.ShowingStart.Answer();
        // The whole work is booked apart from its chapters, so having watched 1, 2 and 3 still
        // leaves the reward for 0 to be earned. A repeated showing gives nothing.
        if (!theatre.HasWatched(work.Id, asked.play_number))
        {
            theatre.watched.Add(new() { work = work.Id, chapter = asked.play_number });
            answer.get_reward = Films.RewardFor(work.Id, asked.play_number, call.World.Master);
            call.Give(answer.get_reward, $"「{work.Name}」初回視聴報酬");
        }
        // Read after the gift, so that the count can include it.
        answer.present_count = call.PresentCount;
        return answer;
    }

    /// <summary>Keeps who speaks, if all of them can.</summary>
    private static void Cast(Call call, Theatre theatre, ShowingCastMasterModel[] roles, int[] heroines)
    {
        // CastOf picks the roles by work, so the first one's ShowingId holds for them all.
        if (!Films.IsWholeOpen(call, roles[0].ShowingId))
            throw new Refusal(NetworkResultCode.ShowingNotFullChapter, "全編の上映には、すべてのChapterの収録が必要です");
        // Heroines are matched to roles by position. The lengths must be compared first, because
        // Zip would silently stop at the shorter list; a missing list is refused here as well.
        // Everything is checked before the first change, so a refused cast leaves the old one
        // whole.
        if (heroines?.Length != roles.Length || roles.Zip(heroines).Any(pair => !theatre.CanSpeak(pair.First, pair.Second)))
            throw new Refusal(NetworkResultCode.ShowingNotCastingReleased, "この配役は、まだ解放されていません");
        // Theatre.Of creates an entry for a role that has none, so it is called only where the
        // speaker really changes.
        foreach (var (role, heroine) in roles.Zip(heroines))
            if (theatre.SpeakerOf(role) != heroine)
                theatre.Of(role).heroine_id = heroine;
    }
}

internal sealed class ShowingHeroineUnlock() : Handler<Api.ShowingHeroineUnlock.RequestBody>("showing/heroine_unlock")
{
    protected override CommandBase.ResponseDataBase Answer(Call call, Api.ShowingHeroineUnlock.RequestBody asked)
    {
        var (theatre, purse) = (call.Account.Get<Theatre>(), call.Account.Get<Purse>());
        var role = Array.Find(call.World.Master.ShowingCastMasterAsset.ModelList, row => row.Id == asked.character_id && row.ShowingId != 0)
            ?? throw new Refusal(Refusal.BadInput, "この役はありません");
        // Films.Find also refuses a work whose film is not there, before any sheet is spent.
        if (!Films.IsWholeOpen(call, Films.Find(call, role.ShowingId).Id))
            throw new Refusal(NetworkResultCode.ShowingNotFullChapter, "配役の変更には、すべてのChapterの収録が必要です");
        if (!Showing.Readers(call.World, role).Contains(asked.heroine_id))
            throw new Refusal(Refusal.BadInput, "この声優は配役できません");
        // Besides sparing the player a useless sheet, this keeps the role's own heroine and
        // duplicates out of the list of unlocked ones.
        if (theatre.CanSpeak(role, asked.heroine_id))
            throw new Refusal(NetworkResultCode.ShowingHeroineUnlockEnd, "この配役は、もう解放されています");
        // A sheet fits if its id is 99, for any work, or the id of the role's own work.
        if (asked.item_type != (int)ItemType.ShowingTicket || (asked.item_id != Films.AnySheet && asked.item_id != role.ShowingId))
            throw new Refusal(NetworkResultCode.ShowingCastingTicketInvalid, "このキャスティングシートは使えません");
        if (purse.Find(ItemType.ShowingTicket, asked.item_id).quantity < 1)
            throw new Refusal(NetworkResultCode.ShowingCastingTicketShort, "キャスティングシートが足りません");
        // All refusals come before this line, since from here on the sheet is spent.
        var left = purse.Take(ItemType.ShowingTicket, asked.item_id, 1);
        theatre.Of(role).heroines.Add(asked.heroine_id);
        var letter = BondsRules.LetterTo(asked.heroine_id);
        call.Give(letter, $"「{role.CastName}」役のお祝い");
        return new Api.ShowingHeroineUnlock.Answer { ticket = left, gift_item_list = [letter], present_count = call.PresentCount };
    }
}
