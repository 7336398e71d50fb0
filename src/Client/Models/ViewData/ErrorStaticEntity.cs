/*
 * Stands in for a missing record under eight design interfaces, answering with nulls, zeros, false
 * and empty dictionaries. The lookups of ViewDataHandler fall back to it when an id is not found,
 * mostly through Report, which sends the error first; GetZoneId creates one without reporting. It
 * has no changeable state, and its Id is 0 whatever id was asked for.
 */
using System.Collections.ObjectModel;
using Client.Framework.App;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Models;

/// <summary>The null object for a record that the design data lack, so that a view can go on drawing.</summary>
public sealed class ErrorStaticEntity : IRarity, IInteractiveObject, IExplorerActivation, IBuilding, IPerk, IMoney, IZone, ITask
{
    /// <summary>
    /// The one text that is not null, so a view that prints descriptions shows that the record is
    /// missing.
    /// </summary>
    public string Description => "Error description";
    /// <summary>
    /// GetHelpData returns this title for an unknown help type, so the null here becomes its
    /// result.
    /// </summary>
    public string? Title => null;
    public string? TitleFull => null;
    public string? ChangesDescription => null;
    public string? OrvanId => null;
    public string? IconId => null;
    public string? AdvertId => null;
    public string? Owner => null;
    public string? WindowId => null;

    public int Id => 0;
    public int Stars => 0;
    public int Shards => 0;
    public int Charges => 0;
    public int UpgradeRestriction => 0;
    public int Stamina => 0;
    public int Strength => 0;
    public int HpMax => 0;
    public int Initiative => 0;
    public int Color => 0;
    public int RoomId => 0;
    public int UnlockLevel => 0;
    public int Resource => 0;
    public int UnitId => 0;
    public int ClassId => 0;
    public int SlotId => 0;
    public int Limit => 0;
    public int ScorerId => 0;
    public int AchievScorerId => 0;
    public int WorldId => 0;
    public int Number => 0;
    public int NotificationPrepare => 0;

    /// <summary>
    /// A literal 0 converts to any enum type, so these four need no named member.
    /// </summary>
    public AvailibilityType Availibility => 0;
    public IconType IconType => 0;
    public JumpDirectionType JumpDirection => 0;
    public TaskType Type => 0;

    public bool Backlight => false;
    public bool MinimapVisability => false;
    public bool BattleVisibility => false;
    public bool Impassable => false;
    public bool Danger => false;
    public bool Revert => false;
    public bool AutoRotate => false;
    public bool Hide => false;
    public bool OnlyActive => false;
    public bool UnitSuggest => false;
    public bool Portal => false;

    /// <summary>
    /// Empty and not null, so loops run zero times and GetValueOrDefault finds nothing; the indexer
    /// still throws for any key.
    /// </summary>
    public IReadOnlyDictionary<int, IPrice> Prices => ReadOnlyDictionary<int, IPrice>.Empty;
    public IReadOnlyDictionary<int, IExplorerActivation> Activations => ReadOnlyDictionary<int, IExplorerActivation>.Empty;
    public IReadOnlyDictionary<int, IDropItem> Items => ReadOnlyDictionary<int, IDropItem>.Empty;
    public IReadOnlyDictionary<int, IRarity> Rarities => ReadOnlyDictionary<int, IRarity>.Empty;

    public IActivationCost? Cost => null;
    public IActivationSettings? Settings => null;
    public IActivationSource? Source => null;
    /// <summary>
    /// Implemented explicitly because its type differs from the public string of the same name.
    /// Through IExplorerActivation the description is null; through the class it is the error text.
    /// </summary>
    IActivationDescription? IExplorerActivation.Description => null;
    public IImpact? Impact => null;
    public ICondition? Actable => null;
    public ICondition? Avaibility => null;
    public IFormula? Time => null;
    public IFormula? Value => null;

    /// <summary>Reports a missing record to the server and returns its replacement.</summary>
    public static ErrorStaticEntity Report(string message)
    {
        // The exception is only built to carry the message and is not thrown, so the caller goes
        // on with the replacement.
        ErrorUtility.SendError(new ClientException(message));
        return new ErrorStaticEntity();
    }

    /// <summary>
    /// The id may be a money type (from GetMoney) or a scorer id (from GetMoneyForScorer); the
    /// message does not tell which.
    /// </summary>
    internal static ErrorStaticEntity ReportMoney(int id) => Report($"no priceMoneyType Id = {id}");
}
