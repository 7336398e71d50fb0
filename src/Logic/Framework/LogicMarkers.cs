namespace TurnBasedLogic.Core;

/// <summary>The role of a class in a logic context.</summary>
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

/// <summary>Marks the game's command interface and names the class whose fields are the modules that implement it.</summary>
[AttributeUsage(AttributeTargets.Interface)]
public sealed class CommandSurfaceAttribute(Type modules) : Attribute
{
    public Type Modules => modules;
}

/// <summary>Marks the method that implements a command; each context runs it in its own wrapper.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class CommandAttribute(CommandType type = CommandType.Common) : Attribute
{
    public CommandType Type => type;
}

/// <summary>Which side a command runs on.</summary>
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

/// <summary>Marks an accessor lookup that the area's views also expose; there, a property's name gets the suffix Static.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property)]
public sealed class QueryAttribute : Attribute;
