/*
 * Pins down how ModuleContainer chooses, builds and disposes modules, and how AbstractPersonage
 * reads event names and sorts frames by time. Each test gets its own empty container, as xUnit
 * makes a new instance per test. The nested Module counts its disposals, and its two subclasses
 * exist to be told apart by type.
 */
using Client.Personages;
using RiziVuder.Data;

namespace Client.Tests.Personages;

public sealed class ModuleContainerTests
{
    private readonly ModuleContainer _modules = new();

    private interface IModule;

    [Fact]
    public void TheFirstReplacementIsBuiltWithTheDefaultsArgumentsAndSurvivesDisposal()
    {
        // These calls register types, not instances. The earlier one must win over both the later
        // one and the default type given below, and must outlast Dispose.
        _modules.Register<IModule, FirstReplacement>();
        _modules.Register<IModule, SecondReplacement>();
        _modules.Dispose();
        _modules.AutoRegister<IModule, Module>("argument");

        Assert.Equal("argument", Assert.IsType<FirstReplacement>(_modules.Get<IModule>()).Name);
    }

    [Fact]
    public void AModuleIsDisposedOnceWhenItIsReplacedRemovedOrItsContainerEnds()
    {
        Module replaced = new("replaced"), removed = new("removed"), last = new("last");
        _modules.Register<IModule>(replaced);
        // Registering over an existing module disposes the old one.
        _modules.Register<IModule>(removed);
        // Registering null removes the module and disposes it, with nothing put in its place.
        _modules.Register<IModule>(null);
        Assert.Null(_modules.Get<IModule>());
        _modules.Register<IModule>(last);
        Assert.Equal(0, last.Disposals);
        _modules.Dispose();
        // The second call must find nothing left to dispose, or the count for the last module
        // would be 2.
        _modules.Dispose();

        Assert.Equal([1, 1, 1], [replaced.Disposals, removed.Disposals, last.Disposals]);
        Assert.Null(_modules.Get<IModule>());
    }

    /// <summary>
    /// Text after the first bar stays whole, further bars included. Without a bar the name is its
    /// own parameter, yet "PlayPS" alone is Unknown while "StartMove" alone is valid.
    /// </summary>
    [Theory]
    [InlineData("StartMove", AnimationEventType.StartMove, "StartMove")]
    [InlineData("Death", AnimationEventType.Death, "Death")]
    [InlineData("PlayAudio|slash", AnimationEventType.PlayAudio, "slash")]
    [InlineData("PlayPS|a|b", AnimationEventType.PlayPS, "a|b")]
    [InlineData("PlayPS", AnimationEventType.Unknown, "PlayPS")]
    [InlineData("|x", AnimationEventType.Unknown, "x")]
    public void AnEventNameSplitsAtItsFirstBar(string name, AnimationEventType type, string parameter) =>
        Assert.Equal(((int)type, parameter), AbstractPersonage.GetEventData(name));

    [Fact]
    public void FramesUpToTheAnimationsEndAreInTime()
    {
        // With an end of 1, a frame at exactly 1 is still in time and 1.0001 is late. NaN must
        // land among the late ones, so that no frame is lost, and both groups keep their order.
        var (inTime, after) = AbstractPersonage.SplitFrameAbility(new[] { 1, 1.0001f, 0.2f, float.NaN }.Select(time => new FrameAbility { Time = time }), 1);

        Assert.Equal([1, 0.2f], inTime.Select(frame => frame.Time));
        Assert.Equal([1.0001f, float.NaN], after.Select(frame => frame.Time));
    }

    private class Module(string name) : IModule, IDisposable
    {
        public string Name => name;

        public int Disposals { get; private set; }

        public void Dispose() => Disposals++;
    }

    private sealed class FirstReplacement(string name) : Module(name);

    private sealed class SecondReplacement(string name) : Module(name);
}
