using BRIO;

namespace LocalServer;

/// <summary>All that a beginner plays with. Decks have places left, for the tutorial to fill.</summary>
internal sealed class Tutorial() : Handler("tutorial")
{
    public override bool OnlyLooks => true;

    public override Api.Tutorial.Answer Answer(Call call)
    {
        var book = TutorialStep.BookOf(call);
        var (standing, box) = (call.Account.Get<Standing>(), call.Account.Get<CardBox>());
        return new()
        {
            progress = book.progress, target_card_id = book.target,
            // Until she is welcomed, somebody else may be scouted in her place.
            card_list = [.. box.cards.Where(card => card.id != book.target || book.Has(TutorialProgress.Prologue4_1))],
            player = new()
            {
                stamina_list = call.Account.Get<Purse>().StaminasAt(call.World.Time),
                rank = standing.rank, exp = standing.exp, next_exp = standing.NextExp(call.World.Master),
            },
            lesson_deck_list = [.. box.lesson_decks.Select(deck => !deck.is_main || book.Has(TutorialProgress.Prologue4_2) ? deck
                : new() { id = deck.id, deck_name = deck.deck_name, is_main = true, card_ids = new long[NewPlayer.DeckSize] })],
            recording_deck_list = [.. box.recording_decks.Select(deck => RecordingDecks.Of(call, deck))],
            link_bonus_list = [.. box.link_bonuses],
            master = ServerMaster.Values,
            manual_list = Manuals.For(call),
        };
    }
}

/// <summary>Books a step that has no command of its own.</summary>
internal sealed class TutorialUpdate() : TutorialStep("tutorial/update")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, TutorialBook book) => null;
}

/// <summary>The player is on their own from here, under the name that they gave. Who asks again never heard of it.</summary>
internal sealed class TutorialEnd() : Handler<Api.TutorialEnd.RequestBody>("tutorial/end")
{
    protected override Api.TutorialEnd.Answer Answer(Call call, Api.TutorialEnd.RequestBody asked)
    {
        var standing = call.Account.Get<Standing>();
        (standing.name, standing.is_tutorial_end) = (Profile.Read(asked.player_name, UserModelManager.UserNameMax, NetworkResultCode.ProfileNameNgCheck), true);
        call.Account.Get<Welcomed>().cutins.Add(Welcomed.Opening);
        Read(call, [.. call.Account.Get<TutorialBook>().StoriesRead]);
        call.Account.Reset<TutorialBook>();
        return new();
    }

    /// <summary>A story of the prologue counts as read, and brings what it brings to others.</summary>
    private static void Read(Call call, int[] stories)
    {
        var (book, now) = (call.Account.Get<StoryBook>(), call.World.Time);
        var read = Array.FindAll(call.World.Master.StoryMainMasterAsset.ModelList,
            story => story.ChapterId == 0 && stories.Contains(story.ScenarioId) && !book.HasRead(story.Address));
        book.read.AddRange(read.Select(story => new StoryBook.Entry { story = story.Address.AssetPath, at = now }));
        var gems = read.Length * call.World.Master.StoryRule().Gems;
        if (gems > 0)
            call.Give(Some(ItemType.Gem, 1, gems), "プロローグを読んだお礼です");
    }
}
