namespace Client.Framework.Windows;

/// <summary>The bookkeeping of one kind of window.</summary>
public interface IProgressWindowLogic
{
    /// <summary>Records a shown window and returns the windows to hide.</summary>
    IReadOnlyList<IGuiServiceData> UpdateShowData(IGuiServiceData window);

    /// <summary>Records a closing window and returns the windows to show again.</summary>
    IReadOnlyList<IGuiServiceData> UpdateHideData(IGuiServiceData window);
}
