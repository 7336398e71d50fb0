namespace Client.Framework.App;

public sealed class DummyAdvertisingProvider : IAdvertisingProvider
{
    public AdvertisingPlatform Platform => AdvertisingPlatform.Ads;

    public void Dispose()
    {
    }
}
