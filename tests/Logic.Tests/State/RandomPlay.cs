/*
 * Drives random edits of a state by reflection, and turns a state into text so that two states can
 * be compared. Change picks an area and ChangeRecord picks one of its properties, then either
 * descends into a map, list, slot array or nested record, or assigns a value made by Create.
 * Describe walks the same interface properties and recurses through records and collections. Every
 * choice draws from one seeded Random, so a run repeats only if the seed, the order of calls and
 * the contents of the state are the same.
 */
using System.Collections;
using System.Reflection;
using Base;
using RiziVuder.Data;
using RiziVuder.Logic.State;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace Logic.Tests.State;

/// <summary>Makes random changes to a state and describes its visible contents.</summary>
internal sealed class RandomPlay(int seed)
{
    private readonly Random _random = new(seed);

    /// <summary>Makes one random write to the state.</summary>
    public void Change(IStateAreas state, IStateFactory factory)
    {
        var areas = typeof(IStateAreas).GetProperties();
        var area = areas[_random.Next(areas.Length)];
        ChangeRecord(area.GetValue(state)!, area.PropertyType, factory);
    }

    /// <summary>Describes all fields of a record through any of its interfaces.</summary>
    public static string Describe(object? value, Type type) => value switch
    {
        null => "-",
        _ when IsRecord(type) => "{" + string.Join(' ', type.GetProperties().Select(field => field.Name + "=" + Describe(Look(value, field.Name), field.PropertyType))) + "}",
        string text => text,
        IEnumerable list => "[" + string.Join(' ', list.Cast<object>().Select(item => DescribeItem(item, type))) + "]",
        _ => ChangeText.Of(value),
    };

    /// <summary>
    /// Decides both where Describe descends field by field and where the random edits go inside a
    /// value instead of replacing it. The attributes are looked up on the declared interface, so
    /// callers pass the property's type and not the runtime type.
    /// </summary>
    private static bool IsRecord(Type type) =>
        type == typeof(IStateAreas) || type.IsDefined(typeof(StateDataAttribute)) || type.IsDefined(typeof(StateRecordAttribute));

    private static string DescribeItem(object item, Type collection)
    {
        // The last generic argument is the item type of a list and the value type of a map, so one
        // expression serves both. For a map from int to a record it gives the record type, and the
        // key needs no type because it is printed directly.
        var itemType = collection.IsArray ? collection.GetElementType()! : collection.GetGenericArguments()[^1];
        var entry = item.GetType();
        return entry.IsGenericType && entry.GetGenericTypeDefinition() == typeof(KeyValuePair<,>)
            ? entry.GetProperty("Key")!.GetValue(item) + ":" + Describe(entry.GetProperty("Value")!.GetValue(item), itemType)
            : Describe(item, itemType);
    }

    /// <summary>Reads a field from the record's client view if it has one, otherwise from the rules' interface.</summary>
    private static object? Look(object record, string field)
    {
        // GetProperty on an interface does not see members of its base interfaces, so this keeps
        // only the interfaces that declare the field themselves. First below throws if none does.
        var faces = record.GetType().GetInterfaces().Where(face => face.Namespace == typeof(IStateAreas).Namespace && face.GetProperty(field) != null);
        // True sorts before false, so a client view wins over the rules' interface. This makes the
        // description show what observers see, which changes only once a command has been applied.
        var face = faces.OrderByDescending(face => face.Name.EndsWith("Client", StringComparison.Ordinal) || face == typeof(IStateData)).First();
        var value = face.GetProperty(field)!.GetValue(record);
        var watched = value?.GetType();
        // Unwraps an observable to its current value, so that a field reads the same whether its
        // view is observable or plain.
        return watched is { IsGenericType: true } && watched.GetGenericTypeDefinition() == typeof(ObservableValue<>) ? watched.GetProperty("Value")!.GetValue(value) : value;
    }

    private void ChangeRecord(object record, Type type, IStateFactory factory)
    {
        // One step may end without a write: an empty slot array is left alone, and so is a
        // property that has no setter and is not entered as a record.
        var fields = type.GetProperties();
        var field = fields[_random.Next(fields.Length)];
        var value = field.GetValue(record);
        if (field.PropertyType.IsGenericType)
        {
            var types = field.PropertyType.GetGenericArguments();
            // One type argument means a list and two mean a map. The generic method is closed over
            // the property's own arguments because they are known only at run time, and the
            // binding flags are needed because both methods are private instance methods.
            var change = typeof(RandomPlay).GetMethod(types.Length == 1 ? nameof(ChangeList) : nameof(ChangeMap), BindingFlags.NonPublic | BindingFlags.Instance)!;
            change.MakeGenericMethod(types).Invoke(this, [value, factory]);
        }
        else if (field.PropertyType.IsArray)
        {
            // Slots are edited in place and the array itself is not replaced here. The cast
            // accepts only arrays of IGoodSlotItem, so a state property with another array type
            // needs its own branch.
            var slots = (IGoodSlotItem[])value!;
            if (slots.Length > 0)
            {
                ChangeRecord(slots[_random.Next(slots.Length)], typeof(IGoodSlotItem), factory);
            }
        }
        else if (value != null && IsRecord(field.PropertyType) && _random.Next(8) > 0)
        {
            // Seven times in eight an existing record is edited in place. The eighth time falls
            // through to the next branch, which replaces or clears the whole record if the
            // property can be written.
            ChangeRecord(value, field.PropertyType, factory);
        }
        else if (field.CanWrite)
        {
            // Value types always get a new value, since null does not fit them. Reference types
            // become null one time in four, which also exercises the clearing of optional records
            // and strings.
            field.SetValue(record, field.PropertyType.IsValueType || _random.Next(4) > 0 ? Create(field.PropertyType, factory) : null);
        }
    }

    private void ChangeMap<TKey, TValue>(ILogicDictionary<TKey, TValue> map, IStateFactory factory)
    {
        // Only five keys are used, so later writes often hit an entry that already exists. Keys
        // that are not int are made as AbilityType, and a map with any other key type would fail
        // in the cast.
        var key = (TKey)(typeof(TKey) == typeof(int) ? _random.Next(5) : (object)(AbilityType)_random.Next(5));
        // For records, 0 clears, 1 and 2 remove, 3 to 7 store a new record, and 8 to 49 edit the
        // entry under the key, or store one if the key is absent. Plain values draw from 0 to 7,
        // so they never reach the edit case.
        switch (_random.Next(IsRecord(typeof(TValue)) ? 50 : 8))
        {
            case 0:
                map.Clear();
                break;
            case 1 or 2:
                map.Remove(key);
                break;
            case > 7 when map.TryGetValue(key, out var record):
                ChangeRecord(record!, typeof(TValue), factory);
                break;
            default:
                map[key] = (TValue)Create(typeof(TValue), factory);
                break;
        }
    }

    private void ChangeList<T>(ILogicList<T> list, IStateFactory factory)
    {
        // The index may equal Count, which is valid only for Insert. The guards below therefore
        // send that draw to the default case, and an empty list can only be cleared or inserted
        // into.
        var index = _random.Next(list.Count + 1);
        // Records are edited in place for 6 to 49, so they live long enough to collect nested
        // changes. Plain items draw from 0 to 5, where 3 to 5 insert.
        switch (_random.Next(IsRecord(typeof(T)) ? 50 : 6))
        {
            case 0:
                list.Clear();
                break;
            case 1 when index < list.Count:
                list.Remove(list[index]);
                break;
            case 2 when index < list.Count:
                list[index] = (T)Create(typeof(T), factory);
                break;
            case > 5 when index < list.Count:
                ChangeRecord(list[index]!, typeof(T), factory);
                break;
            default:
                list.Insert(index, (T)Create(typeof(T), factory));
                break;
        }
    }

    /// <summary>
    /// Matches on the bare type name, and the first fitting arm wins. Shifting a random long right
    /// by 0 to 63 bits gives small as well as huge numbers, and the float's scale runs from 1e-9 to
    /// 1e11. The string holds Cyrillic letters, a quote, a backslash and a line break, so saving
    /// has to escape and encode properly. Types without an arm of their own are made by the state
    /// factory.
    /// </summary>
    private object Create(Type type, IStateFactory factory) => type.Name switch
    {
        nameof(Int32) => _random.Next(-3, 100),
        nameof(Int64) => _random.NextInt64() >> _random.Next(64),
        nameof(Single) => (float)(_random.NextDouble() * Math.Pow(10, _random.Next(-9, 12))),
        nameof(Boolean) => _random.Next(2) == 0,
        nameof(String) => "<Лес \"" + _random.Next(9) + "\\\n",
        nameof(ExplorerPositionData) => new ExplorerPositionData { Position = _random.NextSingle(), Room = "hall" },
        nameof(InteractiveObjectData) => new InteractiveObjectData { Availibility = (AvailibilityType)_random.Next(6), Danger = true },
        nameof(BattleParamData) => new BattleParamData { Base = _random.NextDouble(), Value = _random.Next(9) / 3.0 },
        nameof(LogData) => new LogData { Time = _random.Next(), Params = new() { ["what"] = AbilityType.Ultimate, ["flag"] = true, ["template_id"] = 85 } },
        nameof(IGoodGroupSlotItem) => factory.CreateGroupSlot([factory.CreateSlot(_random.Next(9)), factory.CreateSlot(_random.Next(9))]),
        _ when type.IsEnum => Enum.GetValues(type).GetValue(_random.Next(Enum.GetValues(type).Length))!,
        _ => CreateRecord(type, factory),
    };

    private object CreateRecord(Type type, IStateFactory factory)
    {
        // Finds the factory method by its exact return type. If several match, the one that
        // reflection lists last is used, and if none does, Last throws, so a new record type needs
        // a factory method or an arm in Create.
        var maker = typeof(IStateFactory).GetMethods().Last(method => method.ReturnType == type);
        // Each argument is made by Create from its parameter type, so a factory method that takes
        // records gets random records too.
        return maker.Invoke(factory, [.. maker.GetParameters().Select(parameter => Create(parameter.ParameterType, factory))])!;
    }
}
