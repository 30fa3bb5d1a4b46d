namespace Quill.Network;

/// <summary>The titles of the game. A player wears two of them, the main one first.</summary>
partial class Degree() : CommandBase("degree")
{
    partial class Answer
    {
        public Common.DegreeData[] setting_degree_list;
        public DegreeData[] degree_list;

        partial class DegreeData : Common.DegreeData
        {
            public int is_unlock;
            public bool is_new;
            public UnlockConditionData[] unlock_condition_list;

            partial class UnlockConditionData { public int id, is_unlock; }
        }
    }
}

/// <summary>Takes off the main title (type 1) or the second one (type 2).</summary>
partial class DegreeRemove(int degree_type) : CommandBase("degree/remove")
{
    partial class Answer { public Common.DegreeData[] setting_degree_list; }
}

/// <summary>Sets the main title (type 1) or the second one (type 2).</summary>
partial class DegreeSet(int degree_type, int degree_id) : CommandBase("degree/set")
{
    partial class Answer { public Common.DegreeData[] setting_degree_list; }
}
