using Client.Framework.Windows;

namespace Client.Screens.Units;

/// <summary>The window model of the equipment upgrade.</summary>
public sealed class UnitUpgradeEquipmentModel : BaseWindowModel<UnitUpgradeEquipmentModel>;
