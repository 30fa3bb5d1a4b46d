/*
 * Plays the move of an account between players through the game's own screens, and checks both
 * what the player is told and what is saved. The main test first lets a helper register a password
 * and restart as someone else, then enters the code and password on the title screen. The other
 * tests cover an empty answer from the server and the count of wrong passwords. They depend on
 * game-wide singletons, so the order of taps, restarts and waited frames matters.
 */
using System.Runtime.CompilerServices;
using BRIO;
using BRIO.Menu;
using Engine;
using Game.Tests.Framework;
using Looks;
using Quill.Network;
using Xunit;

namespace Game.Tests.Title;

public sealed class TransferTests : ScreenTest
{
    private const string PasswordOfPlayer = "Brio24";

    /// <summary>Registers the first player, and begins anew as another one.</summary>
    private (string User, string Code) LeaveAnAccountBehind()
    {
        // The code can be had only through the clipboard, so it is read right after its copy
        // button is tapped and before the password's button overwrites it.
        Playing.Enter(Run);
        Popups.OpenPopupFromResources<TransferRegistPopup>("Title/Transfer/TransferRegistPopup").Init();
        Hand.Type("passwordIntpuField", PasswordOfPlayer);
        Hand.Tap("登録する");
        Hand.Tap("userCodeCopyButton");
        var code = Run.Input.Clipboard;
        Hand.Tap("okButton");
        Hand.Tap("passwordCopyButton");
        Assert.Equal(PasswordOfPlayer, Run.Input.Clipboard);
        // The id has to be noted before the reset, because the assertion after the restart
        // compares it with that of the new player.
        var user = NetworkManager.SaveData.UserId;
        NetworkManager.Instance.Reset();
        GameManager.Instance.Restart();
        Run.Frames(12);
        Playing.Await(Run, SceneType.Title);
        Assert.NotEqual(user, NetworkManager.SaveData.UserId);
        return (user, code);
    }

    private void Enter(string code, string password)
    {
        Hand.Type("userCodeIntpuField", code);
        Hand.Type("passwordIntpuField", password);
    }

    [Fact]
    public void An_account_moves_with_its_code_and_password()
    {
        var (user, code) = LeaveAnAccountBehind();
        // This save belongs to the new player. It is there so that the check for IsExist(0) below
        // can prove that the transfer removes it.
        new LessonSaveData().Save(0);
        Hand.Tap("データ引き継ぎ");
        // The code goes in as lower case, which the transfer has to accept.
        Enter(code.ToLowerInvariant(), PasswordOfPlayer);
        Hand.Tap("okButton");
        Hand.Tap("引き継ぐ");
        Hand.See("引き継ぎを完了しました。");
        Assert.Equal((user, false), (NetworkManager.SaveData.UserId, LessonSaveData.IsExist(0)));
        Hand.Tap("okButton");
        Run.Frames(12);
        Playing.Await(Run, SceneType.Title);
        Playing.Enter(Run);
        Assert.Equal(user, NetworkManager.SaveData.UserId);
    }

    [Fact]
    public void A_transfer_whose_answer_brings_no_account_is_not_called_done()
    {
        // Without a server, every command succeeds with an empty answer.
        IsConnectServer(NetworkManager.Config) = false;
        var isDone = false;
        UI.Perform(async () => isDone = await new UserTransferModel().RequestUserTransfer());
        Hand.See("引き継ぎを確認できませんでした。\nもう一度お試しください。");
        Assert.False(isDone);
    }

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "isConnectServer")]
    private static extern ref bool IsConnectServer(NetworkConfig config);

    [Fact]
    public void Wrong_passwords_are_counted_until_there_are_no_tries_left()
    {
        Hand.Tap("データ引き継ぎ");
        var ok = Hand.See("okButton").Get<Button>()!;
        Enter("ABCDEFGH", "12345");
        // Five characters leave the button disabled, and the sixth, typed below, completes a
        // password that can be sent but is wrong.
        Run.Frames(2);
        Assert.False(ok.Interactable);
        Hand.Type("6");
        // Four wrong tries report 4, 3, 2 and 1 left. The fifth and sixth, in the next loop, both
        // report the limit, so the message has to stay once it is reached.
        for (var left = 4; left > 0; left--)
        {
            Hand.Tap(ok);
            Hand.See($"引き継ぎコード、もしくはパスワードが\n正しくありません。\n\nご確認の上、もう一度入力してください。\nあと{left}回");
            Hand.Tap("okButton");
            Run.Frames(15);
        }
        for (var i = 0; i < 2; i++)
        {
            Hand.Tap(ok);
            Hand.See("入力制限回数を超えました。\n明日０時以降に再度お試しください。");
            Hand.Tap("okButton");
            Run.Frames(15);
        }
    }
}
