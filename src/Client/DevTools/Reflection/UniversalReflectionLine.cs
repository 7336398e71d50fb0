/*
 * Turns a reflected method into a small form. Init keeps the method and its target and builds the
 * inputs in parameter order, so position i of _args is argument i. The send button runs
 * StartCommand, which reads the inputs and invokes the method at once or after the cheats window
 * has closed.
 */
using System.Reflection;
using Client.Framework.App;
using Engine.Canvas;
using Engine.Loop;
using Engine.Objects;
using Engine.Templates;

namespace Client.DevTools;

/// <summary>One method with an input for each of its arguments and a button that calls it.</summary>
public sealed class UniversalReflectionLine : Component
{
    private readonly TextLabel _nameCommand = null!;
    private readonly Button _send = null!;
    private readonly Template _sampleArg = null!;
    private readonly Template _sampleEnumArg = null!;
    private readonly SceneObject _containerArgs = null!;
    private IUniversalReflectionArg?[] _args = [];
    private MethodInfo _method = null!;
    private object _obj = null!;

    public void Init(MethodInfo method, object obj)
    {
        _method = method;
        _obj = obj;
        _nameCommand.Text = method.Name;
        _args = Array.ConvertAll(method.GetParameters(), CreateInput);
    }

    protected override void OnCreated() => _send.Click.Add(StartCommand);

    private IUniversalReflectionArg? CreateInput(ParameterInfo parameter)
    {
        // A type without a template yields null, which keeps the later arguments in their places.
        var input = GetPrefabArg(parameter)?.Create<IUniversalReflectionArg>(_containerArgs);
        input?.Init(parameter);
        return input;
    }

    /// <summary>
    /// Enums are tested first because they are IConvertible too and would otherwise get the plain
    /// input. An int or a string gets _sampleArg, a list gets null.
    /// </summary>
    private Template? GetPrefabArg(ParameterInfo parameter) =>
        parameter.ParameterType.IsEnum ? _sampleEnumArg : parameter.ParameterType.IsAssignableTo(typeof(IConvertible)) ? _sampleArg : null;

    private void StartCommand()
    {
        object?[] values;
        try
        {
            // Null gives a parameter of a value type its default.
            values = Array.ConvertAll(_args, input => input?.Value);
        }
        catch (Exception fault) when (fault is FormatException or OverflowException)
        {
            EngineLog.Exception(new ClientException("Некорректные данные"));
            return;
        }

        if (_method.GetCustomAttribute<OpensWindowAttribute>() is { } mark && Object.GetInParents<CheatsScreen>() is { } window)
        {
            window.RunAfterClosing(Run, mark.ChangesLevel);
        }
        else
        {
            Run();
        }

        // Uses the values read at the button press, even when it runs later. DoNotWrapExceptions
        // lets the method's own exception through without a TargetInvocationException around it.
        void Run() => _method.Invoke(_obj, BindingFlags.DoNotWrapExceptions, null, values, null);
    }
}
