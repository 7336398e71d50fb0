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

    /// <summary>The game version; each version has its own content.</summary>
    string Version { get; }

    /// <summary>Where the server keeps version file and manifests.</summary>
    string ResourcesPath { get; }

    /// <summary>The prefix of each bundle's path.</summary>
    string BasePath { get; }
}
