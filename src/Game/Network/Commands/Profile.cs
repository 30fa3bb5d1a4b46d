/*
 * Declares the commands that read a player's profile and change its greeting or name, each passing
 * its path to CommandBase and keeping the shape of its reply in a nested Answer.
 */
namespace Quill.Network;

partial class Profile() : CommandBase("profile")
{
    partial class Answer
    {
        public string player_name, greeting;
        public Common.DegreeData[] degree_list; // the main title and the second one
        public int card_count, card_scenario_count, link_skill_count, recording_count, showing_count, degree_count;
        public long start_at;
        public int play_count;
        public bool has_new_degree;
    }
}

partial class ProfileGreetingUpdate(string greeting) : CommandBase("profile/greeting_update")
{
    partial class Answer
    {
        /// <summary>
        /// Bears the name of the parameter that was sent, but this one is the value in the answer.
        /// </summary>
        public string greeting;
        public Common.AppNotificationData app_notification;
    }
}

partial class ProfileRename(string player_name) : CommandBase("profile/rename")
{
    partial class Answer { public string player_name; }
}
