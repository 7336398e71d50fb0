namespace Client.Screens.Explorer;

/// <summary>The choice made in the end-of-run window.</summary>
public enum EndExplorerResult
{
    Exit = 0,
    Cancel = 1,
    Buy = 2,
}
