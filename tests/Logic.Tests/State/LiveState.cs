/*
 * Sets up a real state and a sandbox for tests, each with its own change journal and its own
 * accessors over the same static content. The constructor wires the real side first, because the
 * sandbox is initialised from Root. Change runs a command on Root and then drains the real
 * journal, while Preview runs one on Sandbox and undoes it through the sandbox journal. Save turns
 * Root back into JSON that the constructor accepts as a document.
 */
using System.Text;
using Base;
using RiziVuder.Client.Internal.State;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace Logic.Tests.State;

/// <summary>A real state and its sandbox, without any rules.</summary>
internal sealed class LiveState
{
    private readonly ChangeStorage _journal = new(new LogicData(isServer: false, isEmulate: false), null);
    private readonly ChangeStorage _sandboxJournal = new(new LogicData(isServer: false, isEmulate: true), null);

    public LiveState(string? document = null, string content = "{}")
    {
        if (document != null)
        {
            // Replaces the blank Root from the property initializer, and must do so before
            // InitData ties Root to the journal and accessors.
            var reader = new JsonReader(Encoding.UTF8.GetBytes(document));
            Root = reader.ReadRecord<Internal_StateData>()!;
            reader.End();
        }

        SandboxFactory = new(Factory, _sandboxJournal);
        Accessors = Connect(Factory, isEmulate: false, content);
        var sandboxAccessors = Connect(SandboxFactory, isEmulate: true, content);
        Root.InitData(_journal, Accessors);
        Accessors.SetStateData(Root);
        Sandbox.InitData(Root, sandboxAccessors, _sandboxJournal);
        sandboxAccessors.SetStateData(Sandbox);
    }

    public Internal_IStateFactory Factory { get; } = new();

    public Emulate_IStateFactory SandboxFactory { get; }

    public InternalAccessors Accessors { get; }

    public Internal_StateData Root { get; } = new();

    public Emulate_StateData Sandbox { get; } = new();

    /// <summary>The state as the rules write it.</summary>
    public IStateAreas Rules => Root;

    /// <summary>Runs a command, updates the views and returns the change strings.</summary>
    public string[] Change(Action<IStateAreas> command)
    {
        command(Root);
        var changes = _journal.GetChangesDescription();
        // The hash is taken from the journal's pending changes, so it has to be read before
        // ApplyAndClear empties them.
        LastHash = changes.Length == 0 ? "" : Convert.ToHexStringLower(_journal.GetHashChanges());
        _journal.ApplyAndClear();
        return changes;
    }

    public string LastHash { get; private set; } = "";

    /// <summary>Runs a command in the sandbox, reads the result and rolls back.</summary>
    public T Preview<T>(Action<IStateAreas> command, Func<IStateAreas, T> look)
    {
        command(Sandbox);
        // Must be read before BackState undoes the command. A record returned by the look function
        // is not a snapshot, so return plain values to keep what was seen.
        var seen = look(Sandbox);
        _sandboxJournal.BackState();
        return seen;
    }

    public string Save()
    {
        Root.PreSave();
        var writer = new JsonWriter();
        writer.WriteRecord(Root);
        return writer.ToString();
    }

    private static InternalAccessors Connect(IStateFactory factory, bool isEmulate, string content)
    {
        var accessors = new InternalAccessors(new LogicData(isServer: false, isEmulate), factory);
        accessors.SetStaticData(StaticDataReader.ReadAndBuild(Encoding.UTF8.GetBytes(content)));
        return accessors;
    }
}
