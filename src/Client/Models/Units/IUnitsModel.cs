namespace Client.Models;

/// <summary>The unit collection: a model for every unit of the design data, owned or not.</summary>
public interface IUnitsModel
{
    /// <summary>The assist unit takes precedence over a roster unit with the same id.</summary>
    IUnitModel Get(int id);

    /// <summary>At most one ability of each type, in type order: the first visible one, else the first one if <paramref name="needNoVisability"/>.</summary>
    IEnumerable<int> GetUnitAbilities(int unitId, bool needNoVisability);

    /// <summary>The ids of all units; the argument is not used.</summary>
    IEnumerable<int> GetUserUnits(bool isNullStars);

    /// <summary>The items that owned units still lack for their current equipment step.</summary>
    HashSet<int> GetNeededItems();

    /// <summary>The owned units whose equipment uses the item.</summary>
    IEnumerable<(int UnitId, bool IsNeeded)> GetUnitsForItem(int id);

    /// <summary>The units of the roster whose equipment steps are priced in the money.</summary>
    IEnumerable<(int UnitId, bool IsNeeded)> GetUnitsForMoney(int id);
}
