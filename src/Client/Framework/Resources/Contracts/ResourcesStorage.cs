namespace Systems.Resource.Core;

/// <summary>Maps resource names to their locations.</summary>
public sealed class ResourcesStorage
{
    public Resource[] Resources = [];

    public sealed class Resource
    {
        public string Id = "";

        /// <summary>The name among the packaged content, or within a bundle.</summary>
        public string Link = "";
    }
}
