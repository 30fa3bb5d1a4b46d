/*
 * Checks who holds the shared instance and for how long, for plain classes, components and pooled
 * copies of a template, and how a record is packed into bytes. The small nested types give each
 * generic base a concrete kind, and the tests reach the behaviour of the base through them.
 */
using System.Numerics;
using Engine;
using Quill;
using Xunit;

namespace Game.Tests.Framework;

public sealed class SingletonTests : FrameworkTest
{
    public sealed class Model : SingletonClass<Model>
    {
        public int Score;
    }

    public sealed class Manager : SingletonComponent<Manager>;

    public sealed class Spark : PreloadPrefab<Spark>;

    public sealed class Player : PackerObject<Player>
    {
        public string Name = "";
        public int[] Scores = [];

        /// <summary>
        /// Takes over the values of the other record; Scores is then the same array in both, not a
        /// copy.
        /// </summary>
        public override void Update(Player data) => (Name, Scores) = (data.Name, data.Scores);
    }

    [Fact]
    public void A_model_belongs_to_its_run_and_starts_anew_after_its_release()
    {
        Model.Instance.Score = 1;
        // The inner run has a Model of its own; once it is disposed, the outer one is found again
        // with its score of 1.
        using (new Run())
            Assert.Equal(0, Model.Instance.Score);
        Assert.Equal(1, Model.Instance.Score);
        Model.Instance.Release();
        Assert.Equal(0, Model.Instance.Score);
    }

    [Fact]
    public void The_first_component_of_its_kind_is_the_instance_while_it_lives()
    {
        Assert.False(Manager.IsValid);
        Manager.CreateInstance();
        var first = Manager.Instance;
        Assert.Equal(typeof(Manager).FullName, first.Object.Name);
        var second = new SceneObject().Add<Manager>();
        Manager.CreateInstance("Other");
        second.Object.Destroy();
        Run.Frames(1);
        Assert.Same(first, Manager.Instance);

        // Added while first holds the place, third does not inherit it later; heir does, because
        // it is added after first is gone.
        var third = new SceneObject().Add<Manager>();
        first.Object.Destroy();
        Assert.False(Manager.IsValid);
        var heir = new SceneObject().Add<Manager>();
        Run.Frames(1);
        Assert.Same(heir, Manager.Instance);
        Assert.True(third.Exists());
    }

    [Fact]
    public void A_template_gives_out_free_copies_before_it_makes_more()
    {
        var template = new SceneObject("Spark").Add<Spark>();
        var shelf = new SceneObject("Shelf");
        template.Load(shelf, 2, isUsing: false);
        var a = template.GetPrefab(new Vector3(3, 4, 0), Vector3.Zero);
        var b = template.GetPrefab();
        // The two loaded copies are both in use, so this call makes a third; numbers start at 0,
        // hence "(2)".
        var c = template.GetPrefab();
        Assert.Equal((new Vector3(3, 4, 0), true), (a.Place.WorldPosition, a.IsActive));
        Assert.Equal($"{typeof(Spark).FullName}(2)", c.Object.Name);

        c.Release();
        Assert.Equal((shelf, false), (c.Object.Parent, c.IsActive));
        // A destroyed copy must not be handed out again, so b, which is released after it, comes
        // next.
        c.Object.Destroy();
        b.Release();
        Assert.Same(b, template.GetPrefab());
        // Destroys copies that are in use as well, and the numbering starts over.
        template.UnloadAll();
        Assert.False(a.Exists() || b.Exists());
        Assert.EndsWith("(0)", template.GetPrefab().Object.Name);
    }

    [Fact]
    public void A_packed_record_carries_its_members_by_name()
    {
        // In the packed form 300 is 1 * 256 + 44, high byte first.
        var packed = new Player { Name = "はな", Scores = [1, 300] }.Data;
        // A map of two: "Name" with six bytes, "Scores" with a list of 1 and of 300 in two bytes.
        Assert.Equal([0x82, 0xA4, .. "Name"u8, 0xA6, .. "はな"u8, 0xA6, .. "Scores"u8, 0x92, 1, 0xCD, 1, 44], packed);
        var other = new Player { Data = packed };
        Assert.Equal(("はな", 300), (other.Name, other.Scores[1]));
    }
}
