namespace Systems.Resource.Core;

/// <summary>Names by which things are asked for, and where each of them is.</summary>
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
