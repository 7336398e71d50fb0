using System.Globalization;
using System.Reflection;
using Engine.Canvas;
using Engine.Objects;

namespace Client.DevTools;

/// <summary>The input for one argument of a method.</summary>
public interface IUniversalReflectionArg
{
    /// <exception cref="FormatException">The entered text is no value of the parameter's type.</exception>
    object Value { get; }

    void Init(ParameterInfo parameter);
}

/// <summary>A text field for a number, a boolean or a text.</summary>
public class UniversalReflectionSampleArg : Component, IUniversalReflectionArg
{
    private readonly TextField _input = null!;
    private readonly TextLabel _label = null!;

    public Type ArgType { get; private set; } = typeof(string);

    public object Value => Convert.ChangeType(_input.Text, ArgType, CultureInfo.InvariantCulture);

    public void Init(ParameterInfo parameter)
    {
        ArgType = parameter.ParameterType;
        Object.Name = parameter.Name!;
        _label.Text = parameter.Name!;
        _input.Placeholder?.Text = parameter.Name!;
    }
}

public sealed class UniversalReflectionArrayArg : UniversalReflectionSampleArg;

/// <summary>A drop-down list of an enumeration's members.</summary>
public sealed class UniversalReflectionEnumArg : Component, IUniversalReflectionArg
{
    private readonly InternalComboBox _box = null!;
    private readonly TextLabel _label = null!;
    private int _value;

    public object Value => _value;

    /// <summary>The members in ascending order of their values; an item's id is its position.</summary>
    public static List<InternalComboItem> GetEnums(Type type) =>
        [.. ValuesOf(type).Select((value, position) => new InternalComboItem(position, Enum.GetName(type, value)!))];

    public void Init(ParameterInfo parameter)
    {
        var values = ValuesOf(parameter.ParameterType);
        Object.Name = parameter.Name!;
        _label.Text = parameter.Name!;
        _value = values[0];
        _box.Init(position => _value = values[position]);
        _box.Refresh(GetEnums(parameter.ParameterType), 0);
    }

    private static int[] ValuesOf(Type type) => [.. Enum.GetValuesAsUnderlyingType(type).Cast<int>().Order()];
}
