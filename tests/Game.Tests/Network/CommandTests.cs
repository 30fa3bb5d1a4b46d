/*
 * Checks commands by themselves, without a server: how constructor arguments reach the request,
 * what SetRequired adds when it is sent, and how a decoded answer becomes the typed response.
 * Sender supplies the device and the account, and Answer plays a decoded body in which everything
 * has its default value.
 */
using System.Globalization;
using Engine;
using Quill.Network;
using Xunit;

namespace Game.Tests.Network;

public class CommandTests
{
    private static readonly Sender Sender = new() { ClientVersion = "1.2.3", Uuid = "device", UserId = "me", Password = "secret" };

    [Fact]
    public void A_request_carries_what_the_command_was_made_with()
    {
        var request = new LessonResult(
            1, 2, 3, [4], ["5,1"], [], ["6,7"], 8, ["9,1,2,3"], [], 1, 2, new(10, 11), 12, new(13, 14), 15, [16], 17).Request;

        Assert.Equal((1, 2, 3, 8), (request.lesson_id, request.character_id, request.chapter_no, request.tension));
        Assert.Equal((12, 15, 17), (request.training_mode_count, request.fever_mode_count, request.lesson_start_at));
        Assert.Equal(["5,1"], request.drop_item_list);
        Assert.Equal((10, 11), (request.training_mode.fever_point, request.training_mode.turn_count));
        Assert.Equal((13, 14), (request.fever_mode.type, request.fever_mode.turn_count));
    }

    [Fact]
    public void A_request_tells_when_it_leaves_and_from_where()
    {
        using var run = new Run();
        var gate = new GateOpen();
        var login = new UserLogin();
        // Time passes between making the commands and filling them in, so a time taken in the
        // constructor would be found out. 45 frames are one and a half seconds, which is why atime
        // ends in 500 milliseconds.
        run.Frames(45);
        gate.Request.SetRequired(Sender);
        login.Request.SetRequired(Sender);

        var api = gate.Request.api;
        Assert.Equal((2, "1.2.3", "device"), (api.platform, api.cver, api.uuid));
        Assert.Matches(@"^\d{8}t\d{6}[+-]\d\d:\d\d500$", api.atime);
        // Parsed with its offset and compared in UTC, so the time zone of the machine does not
        // matter.
        Assert.Equal(Run.Clock.UtcNow, DateTimeOffset.ParseExact(api.atime, "yyyyMMdd't'HHmmsszzzfff", CultureInfo.InvariantCulture).UtcDateTime);
        Assert.Equal(("me", "secret"), (login.Request.user.uid, login.Request.user.pwd));
    }

    [Fact]
    public void An_answer_is_read_as_the_record_of_its_command()
    {
        var command = new HomeBackgroundUpdate(3);
        Assert.Null(command.Response);
        Assert.Null(command.ResponseData);

        command.SetResponseBody(new Answer());
        // The typed properties are views of the same objects as the base ones, not copies.
        Assert.Same(command.ResponseBase, command.Response);
        Assert.Same(command.ResponseBase!.Data, command.ResponseData);
        Assert.Equal(0, command.ResponseData!.BackgroundDetail.ManagerId);
    }

    private sealed class Answer : IDecodedData
    {
        public T Get<T>() where T : new() => new();
    }
}
