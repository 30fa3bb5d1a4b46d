/*
 * Plays the profile and business card screens by hand, from a sample account that the constructor
 * takes to the profile. The tests cover the cleaning of names and texts, the change of titles
 * across screens, and the question asked before unsaved changes to the card are dropped. The order
 * of taps matters throughout, because each one relies on the popup or scene that the one before
 * has left open.
 */
using BRIO;
using BRIO.Menu.Profile;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Friends;

/// <summary>The player's own page, titles and business card.</summary>
public sealed class ProfileTests : ScreenTest
{
    public ProfileTests() : base(SampleAccount.Weeks, downloads: false)
    {
        Playing.Enter(Run);
        LinkModel.DoLink(LinkType.Profile, "", null);
        Playing.Await(Run, SceneType.Profile);
        Run.Frames(20);
    }

    /// <summary>
    /// Needs an open popup with a text field. The old text is emptied directly, but the new one is
    /// typed, so it passes through whatever the field does to input.
    /// </summary>
    private void Write(string text)
    {
        var field = Popups.Object.GetAllBelow<TextInput>()[0];
        field.Text = "";
        Hand.Type(field, text);
    }

    [Fact]
    public void A_text_is_cleaned_and_cut_and_one_that_is_refused_gives_way_to_the_old_one()
    {
        Tap("名前をかえる");
        Write("公式ちゃん");
        Tap("決定");
        Hand.See("使えない文字か言葉が入っています。\n「運営」「公式」やアドレスは、さけてください。");
        Tap("OK");
        // After the refusal the field holds the old name again, not the refused one.
        Assert.Equal("マネージャー", Popups.Object.GetAllBelow<TextInput>()[0].Text);
        // The two wide spaces in front are dropped and the twelve letters are cut to eight.
        Write("　　abcdefghijkl");
        Tap("決定");
        Assert.Equal("abcdefgh", UserModelManager.Instance.UserName);
        Hand.See("abcdefgh");

        Tap("書きかえる");
        // A text of nothing but these two symbols leaves nothing to confirm, so the button can't
        // be pressed.
        Write("😀☀");
        Assert.False(Popups.Object.GetAllBelow<Button>().Find(static button => button.Object.Name == "okButton")!.Interactable);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Titles_change_on_all_screens_at_once()
    {
        Tap("称号をかえる");
        Tap("持っている称号");
        Tap("ScrollItem0");
        Tap("メインにつける");
        Tap("closeButtonList");
        Assert.False(NoticeModel.Instance.HasNotice(NoticeId.NewDegree));
        Tap("名刺をつくる");
        Playing.Await(Run, SceneType.BusinessCard);
        // The card has a model of its own, which must list the titles as they were just chosen on
        // the profile.
        Assert.Equal([1, 12], BusinessCardModel.Instance.DegreeList.Select(static title => title.Id));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void What_is_not_saved_on_the_card_is_not_lost_without_a_question()
    {
        var model = BusinessCardModel.Instance;
        Tap("名刺をつくる");
        Playing.Await(Run, SceneType.BusinessCard);
        Run.Frames(20);
        Assert.False(model.IsChanged);
        Tap("写真の位置");
        Tap("写真の位置");
        Assert.True(model.IsChanged);
        Tap("大きく見る");
        // The first Back only closes the large view; the second tries to leave the scene and so
        // brings up the question.
        Hand.Press(Key.Back);
        Run.Frames(20);
        Hand.Press(Key.Back);
        Hand.See("編集した内容を保存していません、このまま画面遷移してよろしいですか？");
        // Declining keeps the player on the card with the changes intact, so the test can go on
        // editing.
        Tap("いいえ");

        Hand.Drag("rightLayout/photo", new(70, 0));
        Run.Frames(20);
        Tap("画像にする");
        Tap("はい");
        Tap("OK");
        // The picture must have reached the device's pictures before the message is looked for.
        Run.Until(static () => Run.Files.Pictures.List().Count > 0);
        Hand.See("画像を保存しました");
        Tap("OK");
        // Making a picture also saves the card, so nothing counts as changed any more.
        Assert.False(model.IsChanged);
        // Position and scale are noted before leaving, to be compared with what the card has when
        // it is opened again.
        var (saved, scale) = (model.CardPosition, model.CardScale);
        Tap("もどる");
        Playing.Await(Run, SceneType.Profile);
        Run.Frames(20);
        Tap("名刺をつくる");
        Playing.Await(Run, SceneType.BusinessCard);
        Run.Frames(20);
        Assert.True(BusinessCardModel.IsSameParam(saved.X, model.CardPosition.X) && BusinessCardModel.IsSameParam(scale, model.CardScale));
        Assert.False(model.IsChanged);
        Assert.Empty(Complaints);
    }
}
