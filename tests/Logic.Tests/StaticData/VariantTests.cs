/*
 * Checks how the variants of active tests overlay the default static data. One test fills a
 * storage by hand and lets InitVariants resolve it; the other goes through a whole client context,
 * whose host TestedContent serves the same scripts. Both depend on Read, which turns the shorthand
 * scripts into static data.
 */
using System.Text;
using Logic.Tests.Rules;
using RiziVuder.Client.Internal.Static;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace Logic.Tests.StaticData;

public class VariantTests
{
    private const string Default = "{buffs:{1:{id:1,ui_title:plain,withdraw_turn:1,hidden:true},2:{id:2,withdraw_turn:1}},consts:{5:{value:#10}}}";

    private static readonly Dictionary<string, string> Tests = new()
    {
        ["a"] = "{buffs:{1:{ui_title:bold,hidden:false},2:{ui_title:thin},3:{id:3}},consts:{5:{value:{value:20}}}}",
        ["b"] = "{buffs:{1:{withdraw_turn:7},2:{withdraw_turn:9,impact_die:ImpShake{}}}}",
    };

    /// <summary>
    /// With "b a", b has a record for buff 1, so its withdraw turn 7 applies and the title stays
    /// plain although a says bold. Having no consts, b leaves the number to a, which gives 20.
    /// </summary>
    [Theory]
    [InlineData("", "plain 1 1 False 10")]
    [InlineData("a", "bold 1 1 False 20")]
    [InlineData("a b", "bold 1 1 True 20")]
    [InlineData("b a", "plain 7 9 True 20")]
    [InlineData("unknown", "plain 1 1 False 10")]
    public void TheFirstActiveTestWithARecordReplacesItsNonZeroValues(string active, string expected)
    {
        var storage = new StaticAbTestStorage<S_Internal_StaticData>();
        storage.SetStatic(Read(Default));
        storage.SetAbTests(Tests.ToDictionary(test => test.Key, test => Read(test.Value)));
        storage.SetAbTest(active.Split(' '));
        var data = new Internal_StaticData();

        data.InitVariants(storage);

        var buffs = data.BattleStatic.Buffs;
        var number = ((IFormulaFloat)data.ScorerStatic.Consts[5].Formula!).ConstValue;
        Assert.Equal(expected, $"{buffs[1].Title} {buffs[1].WithdrawTurn} {buffs[2].WithdrawTurn} {buffs[2].ImpactDie != null} {number}");
        // Buff 3 exists only in test a, and a variant adds no keys to the default ones.
        Assert.Equal([1, 2], buffs.Keys);
        // Test a sets hidden to false, which counts as a zero value and leaves the default true.
        Assert.True(buffs[1].Hidden);
    }

    [Fact]
    public void AContextInTheVariantFormShowsTheTestsThatItsHostNames()
    {
        Assert.Equal("plain", Create().Static.BattleStatic.Buffs[1].Title);
        Assert.Equal("bold", Create("a").Static.BattleStatic.Buffs[1].Title);

        IClientLogicContext Create(params string[] active) => ClientLogicCreator.Create(
            LogicInitData.Builder.CreateEmulate(new TestedContent()).SetVariantsStatic(true).SetActiveTests(active).SetInitState(false).Build()).Context;
    }

    private sealed class TestedContent : ILogicStorage
    {
        /// <summary>
        /// The cast goes through object because T is unconstrained; it throws if T is a type that
        /// the static data can't be cast to.
        /// </summary>
        public T GetStatic<T>() => (T)(object)Read(Default);

        public IReadOnlyDictionary<string, T> GetTests<T>() => Tests.ToDictionary(test => test.Key, test => (T)(object)Read(test.Value));

        /// <summary>
        /// Throwing makes the context test fail if creating a context tries to load state.
        /// </summary>
        public T GetState<T>() => throw new NotSupportedException();

        public T? GetServerState<T>() => default;

        public void SaveState<TState, TServerState>(TState clientState, TServerState? serverState) => throw new NotSupportedException();
    }

    private static S_Internal_StaticData Read(string script) => StaticDataReader.Read(Encoding.UTF8.GetBytes(Script.ToJson(script)));
}
