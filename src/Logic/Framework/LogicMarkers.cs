namespace TurnBasedLogic.Core;

/// <summary>The part that a class plays in a logic context.</summary>
public enum ElementType
{
    Module = 0,
    Accessor = 1,
    Logic = 2,
    Technical = 3,
    AccessorTechnical = 4,
    LogicTechnical = 5,
}

[AttributeUsage(AttributeTargets.Class)]
public sealed class LogicElementAttribute(ElementType type) : Attribute
{
    public ElementType Type => type;
}

/// <summary>The interface of the game's commands, and the class whose fields are the modules that hold their rules.</summary>
[AttributeUsage(AttributeTargets.Interface)]
public sealed class CommandSurfaceAttribute(Type modules) : Attribute
{
    public Type Modules => modules;
}

/// <summary>The rules of a game command: both contexts run it in a frame of their own.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class CommandAttribute(CommandType type = CommandType.Common) : Attribute
{
    public CommandType Type => type;
}

/// <summary>On which side a command runs.</summary>
public enum CommandType
{
    Client = 0,
    Server = 1,
    Common = 2,
}

/// <summary>A rule that the client calls through the logic API.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ClientAPIAttribute : Attribute;

/// <summary>Runs before every call of the logic API.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class PreExecuteClientAPIAttribute : Attribute;

/// <summary>Runs once, after all elements of a context have been created.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class PostInitAttribute : Attribute;

/// <summary>Runs before every command.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class PreExecuteCommandAttribute : Attribute;

/// <summary>A look-up of an accessor that the views of its area offer too; there a property's name ends in Static.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property)]
public sealed class QueryAttribute : Attribute;
