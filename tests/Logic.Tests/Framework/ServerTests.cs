/*
 * Covers replaying a client's command on the server and comparing change hashes, laying out the
 * differences between two change lists, and migrating saved state through successive layouts.
 * Replay drives a command through the server's stages, while the nested executor writes to the
 * server's own change storage. For migration, Reader builds the oldest layout, CopyTo produces the
 * next one, and AddPurse fills in what copying leaves empty.
 */
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Migrations;

namespace Logic.Tests.Framework;

public class ServerTests
{
    [Fact]
    public void ReplayWithDifferentChangesIsRejected()
    {
        var server = new Server();
        var client = new ChangeStorage(new LogicData(false, false), null);
        // Records what a client would have changed for argument 5; the server accepts the command
        // when its own changes give the same hash.
        client.AddChange(this, "root.level.5", null, null);
        var command = new CommandData { NameCommand = "LevelUp", Args = [5], StateHash = client.GetHashChanges() };

        Replay(server, command);

        // Argument 6 produces root.level.6 against a hash made for root.level.5. The report lists
        // just the new path, so nothing is left over from the previous replay.
        command.Args = [6];
        var mismatch = Assert.Throws<StateHashMismatchException>(() => Replay(server, command));
        mismatch.SetIndex(3);
        Assert.StartsWith("For Command LevelUp hash client = [", mismatch.Message);
        Assert.Equal(["root.level.6"], (string[])mismatch.ErrorData["changes"]);
        Assert.Equal(3, mismatch.ErrorData["index"]);

        // A null hash means that the client's command changed nothing.
        command.StateHash = null;
        Assert.Throws<StateHashMismatchException>(() => Replay(server, command));
        Replay(server, new CommandData { NameCommand = "Look" });
    }

    /// <summary>
    /// A + marks an entry found on the client's side and a - one on the server's. In the first row
    /// the listing ends at c, the first shared entry after the difference, so the server's d does
    /// not appear.
    /// </summary>
    [Theory]
    [InlineData("a b c", "a x c d", "a +b -x c")]
    [InlineData("a b", "a", "a +b")]
    [InlineData("a", "a b", "a -b")]
    [InlineData("p q", "r s", "+p +q -r -s")]
    [InlineData("a b", "a b", "a b")]
    public void ClientAndServerChangesAreAligned(string client, string server, string expected)
    {
        var result = new ErrorChangesResult(client.Split(' '), server.Split(' '));

        Assert.Equal(["ErrorChangesResult : client error changes: +, server error changes: -", .. expected.Split(' ')], result.ToString().Split('\n'));
    }

    [Fact]
    public void OldStateIsMigratedOneLayoutAtATime()
    {
        var layouts = new Layouts();
        var controller = new MigrationController(new Reader(), layouts);

        Assert.True(controller.CheckMigrate(0, 2));
        Assert.False(controller.CheckMigrate(2, 2));
        // The text becomes First(7), then Second(7), then Third(7), and AddPurse sets the purse.
        Assert.Equal("coins 7, purse silk", controller.Migrate("7", 0, 2)!.ToString());
        // Versions from First's 10 up to just below Second's 20 give 1, the StateVersion of
        // Second.
        Assert.Equal([1, 1, 1], new[] { 10, 11, 19 }.Select(layouts.GetVersionData));
    }

    /// <summary>
    /// An exception in one stage skips the remaining ones and reaches the caller.
    /// </summary>
    private static void Replay(Server server, CommandData command)
    {
        server.PreProcess(command);
        server.ExecuteCommand(command);
        server.Validate(command);
        server.PostProcess(command);
    }

    private sealed class Server : BaseServerContext<object, Design, Design, Server.Commands>
    {
        /// <summary>
        /// The base constructor runs first, so _container is ready here. Sharing its Changes lets
        /// the server hash what the executor records.
        /// </summary>
        public Server()
            : base(LogicInitData.Builder.CreateServer(new NoStorage()).Build()) =>
            _commands = new(_container.Changes);

        public override void PreSave()
        {
        }

        public sealed class Commands(ChangeStorage changes) : IServerCommandExecutor
        {
            public void Execute(string nameCommand, object[] args, Action callback)
            {
                if (nameCommand == "LevelUp")
                {
                    changes.AddChange(this, $"root.level.{args[0]}", null, null);
                }

                // The callback runs for other names too, so "Look" completes with no changes.
                callback();
            }
        }
    }

    private sealed class Design : IStaticInternalStorage, IInitStaticData<Design>
    {
        public void Init()
        {
        }

        public void InitSingle(Design data)
        {
        }

        public void Map(string parentPath, IStaticVariantsStorage storage) => throw new NotSupportedException();

        public void InitVariants(IStaticVariantsStorage storage) => throw new NotSupportedException();
    }

    /// <summary>
    /// Throws on any access, so a passing replay shows that it used neither stored state nor static
    /// data.
    /// </summary>
    private sealed class NoStorage : ILogicStorage
    {
        public T GetStatic<T>() => throw new NotSupportedException();

        public T GetState<T>() => throw new NotSupportedException();

        public T? GetServerState<T>() => throw new NotSupportedException();

        public void SaveState<TState, TServerState>(TState clientState, TServerState? serverState) => throw new NotSupportedException();
    }

    private sealed record First(int Money) : IMigrationState
    {
        public int Version => 10;

        public int StateVersion => 0;
    }

    private sealed record Second(int Coins) : IMigrationState<First>
    {
        public int Version => 20;

        public int StateVersion => 1;

        public object CopyTo(First data) => new Second(data.Money);
    }

    private sealed record Third(int Coins) : IMigrationState<Second>
    {
        public int Version => 30;

        public int StateVersion => 2;

        public string Purse { get; set; } = "";

        public object CopyTo(Second data) => new Third(data.Coins);

        public override string ToString() => $"coins {Coins}, purse {Purse}";
    }

    private sealed class AddPurse : IMigration<Second, IMigrationState<Second>>
    {
        /// <summary>
        /// The cast relies on Third being the layout that follows Second. CopyTo builds a new
        /// object, so the purse has to be set on its result.
        /// </summary>
        public void Migrate(Second oldData, IMigrationState<Second> newData) => ((Third)newData).Purse = "silk";
    }

    private sealed class Layouts : BaseMigrationHelper
    {
        /// <summary>
        /// AddPurse is not named here; it can be found through the assembly types handed to the
        /// base.
        /// </summary>
        public Layouts()
            : base(typeof(Layouts).Assembly.GetTypes()) =>
            AddAllMigrations([new MigrationData<Second>(this, new(0), new Third(0)), new MigrationData<First>(this, new(0), new Second(0))]);
    }

    private sealed class Reader : ILogicSerializator
    {
        public string Serialize(object obj) => throw new NotSupportedException();

        public T Deserialize<T>(string serialize) => (T)Deserialize(serialize, typeof(T));

        /// <summary>
        /// Needs a constructor taking a single int on the requested layout; text that is not an
        /// integer makes int.Parse throw.
        /// </summary>
        public object Deserialize(string data, Type type) => Activator.CreateInstance(type, int.Parse(data))!;
    }
}
