using Base;
using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>Why an information dialog is open. The names are visual states.</summary>
public enum InfoItemType { Common = 0, Needed = 1 }

/// <summary>Whether an information dialog lists sources. The names are visual states.</summary>
public enum InfoDialogState
{
    /// <summary>There is no list.</summary>
    Short = 0,
    Open = 1,

    /// <summary>The player has folded the list away.</summary>
    Closed = 2,
}

/// <summary>What the three information dialogs show alike.</summary>
public interface IInfoModel : IWindowViewModel
{
    int Id { get; }

    InfoItemType Type { get; }

    ISearchViewModel Search { get; }

    ObservableValue<InfoDialogState> State { get; }
}

/// <summary>The window model of a dialog that tells what a thing is and where to get it.</summary>
public abstract class InfoModel<TModel> : BaseWindowModel<TModel>, IInfoModel
    where TModel : InfoModel<TModel>
{
    public int Id { get; private set; }

    public InfoItemType Type { get; set; }

    public ISearchViewModel Search { get; private set; } = null!;

    public ObservableValue<InfoDialogState> State { get; } = new(InfoDialogState.Short);

    /// <summary>Keeps the list of sources open even when it is empty.</summary>
    protected virtual bool ListsNoSources => false;

    /// <summary>Takes the thing to show and, unless the dialog is short, searches for its sources.</summary>
    public virtual void PostInit(int id, bool isShort)
    {
        var search = isShort ? SearchModel.CreateEmpty(Container, id, Close) : CreateSearch(id);
        search.AsksBeforeBuying = Type == InfoItemType.Needed;
        Id = id;
        Search = search;
        State.Value = isShort || (search.IsEmpty && !ListsNoSources) ? InfoDialogState.Short : InfoDialogState.Open;
    }

    protected abstract SearchModel CreateSearch(int id);

    protected void Prepare(int id, InfoItemType type, bool isShort)
    {
        Type = type;
        PostInit(id, isShort);
    }
}
