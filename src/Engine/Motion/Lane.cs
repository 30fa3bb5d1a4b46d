/*
 * Gives MovingTrack one Vector4 to read and write, whatever member of whatever object lies behind
 * it. Lane.Of takes a typed getter and setter for the member, built at first use, and ties them to
 * one owner. RestLane wraps such a lane and counts from the object's own place, which it learns by
 * comparing what it finds there with what it wrote last.
 */
using System.Collections.Concurrent;
using System.Numerics;
using System.Reflection;
using System.Reflection.Emit;

namespace Engine;

/// <summary>A number, vector or colour of one object, reached without reflection.</summary>
internal abstract class Lane
{
    /// <summary>
    /// The delegates take the owner as an argument, so objects that share a member share them too.
    /// </summary>
    private static readonly ConcurrentDictionary<MemberInfo, (Type Lane, Delegate Get, Delegate Set)> Known = new();

    public abstract Vector4 Value { get; set; }

    public static Lane Of(object owner, Member member)
    {
        var (type, get, set) = Known.GetOrAdd(member.Info, static info => Reach(info));
        return (Lane)Activator.CreateInstance(type, owner, get, set)!;
    }

    private static (Type, Delegate, Delegate) Reach(MemberInfo info)
    {
        var owner = info.DeclaringType!;
        var type = info is FieldInfo field ? field.FieldType : ((PropertyInfo)info).PropertyType;
        var (getter, setter) = (typeof(Func<,>).MakeGenericType(owner, type), typeof(Action<,>).MakeGenericType(owner, type));
        var lane = typeof(Lane<,>).MakeGenericType(owner, type);
        if (info is PropertyInfo property)
            return (lane, property.GetMethod!.CreateDelegate(getter), property.SetMethod!.CreateDelegate(setter));

        field = (FieldInfo)info;
        // A field has no accessors to make delegates from, so two small methods are emitted;
        // skipping visibility lets them reach private fields.
        var get = new DynamicMethod($"get {field.Name}", type, [owner], owner, skipVisibility: true);
        var code = get.GetILGenerator();
        code.Emit(OpCodes.Ldarg_0);
        code.Emit(OpCodes.Ldfld, field);
        code.Emit(OpCodes.Ret);
        var set = new DynamicMethod($"set {field.Name}", null, [owner, type], owner, skipVisibility: true);
        code = set.GetILGenerator();
        code.Emit(OpCodes.Ldarg_0);
        code.Emit(OpCodes.Ldarg_1);
        code.Emit(OpCodes.Stfld, field);
        code.Emit(OpCodes.Ret);
        return (lane, get.CreateDelegate(getter), set.CreateDelegate(setter));
    }
}

internal sealed class Lane<TOwner, T>(TOwner owner, Func<TOwner, T> get, Action<TOwner, T> set) : Lane
{
    public override Vector4 Value
    {
        get => Four.From(get(owner));
        set => set(owner, Four.To<T>(value));
    }
}

/// <summary>
/// Counts from where an object stands by itself, so that the same clip moves any panel from the left to its own place.
/// Other code that moves the object gives it a new place to stand.
/// </summary>
internal sealed class RestLane(Lane lane, bool isFactor) : Lane
{
    private Vector4 rest;
    /// <summary>
    /// NaN equals nothing, so the first write takes the present value as rest.
    /// </summary>
    private Vector4 written = new(float.NaN);
    private Vector4 shift = isFactor ? Vector4.One : Vector4.Zero;

    public override Vector4 Value
    {
        get => lane.Value == written ? shift : isFactor ? Vector4.One : Vector4.Zero;
        set
        {
            var present = lane.Value;
            // From a rest of 40, writing -100 leaves -60. The next write finds -60 and keeps 40;
            // had other code set 10, that would be the new rest.
            if (present != written)
                rest = present;
            shift = value;
            lane.Value = isFactor ? rest * value : rest + value;
            // Read back, because the member may hold something else than it was given: an int is
            // rounded.
            written = lane.Value;
        }
    }
}
