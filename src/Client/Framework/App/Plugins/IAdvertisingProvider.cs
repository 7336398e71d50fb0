namespace Client.Framework.App;

public enum AdvertisingPlatform
{
    Ads,
}

public interface IAdvertisingProvider : IPluginProvider
{
    AdvertisingPlatform Platform { get; }
}
