namespace Client.Framework.Resources;

/// <summary>Where art, sounds and scenes come from.</summary>
public enum LoadResourceType
{
    Editor,
    Cdn,
    Local,
}

public interface IResourcesSettings
{
    LoadResourceType LoadResource { get; }

    /// <summary>Of the game: each has content of its own.</summary>
    string Version { get; }

    /// <summary>Where the server keeps version file and manifests.</summary>
    string ResourcesPath { get; }

    /// <summary>Stands before the path of each bundle.</summary>
    string BasePath { get; }
}
