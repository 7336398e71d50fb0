using Client.Framework.Resources;
using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the loading window.</summary>
public sealed class LoadingModel : BaseWindowModel<LoadingModel>
{
    public void SetDownload(IResourceService loader, Action? callbackApply, Action? callbackLeave = null) => throw new NotImplementedException();
}
