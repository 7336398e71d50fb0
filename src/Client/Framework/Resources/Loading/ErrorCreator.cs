/*
 * Packs the stage and kind of a resource failure into one number and takes such numbers apart
 * again. The CreateError overloads add the stage's base from CodeOf to a fault code, while
 * CreatPostProcessError gives a bare fault code that gets its stage when CreateError wraps it.
 * GetErrorData reverses the sum.
 */
using Systems.Contracts;

namespace Systems.Resource.Core;

/// <summary>The stage at which a load has failed.</summary>
public enum ResourceSystemType
{
    /// <summary>
    /// Adds nothing to the base, so ErrorPostProcess in this stage is 150700.
    /// </summary>
    Common = 0,
    NetworkLib = 1,
    Disk = 2,
    Bundle = 3,
    /// <summary>
    /// Given to the last error once the attempts are used up: a bare 700 becomes 150000 + 5000 +
    /// 700 = 155700.
    /// </summary>
    Retry = 5,
    LoadFile = 6,
    LoadScene = 7,
    LoadAsset = 8,
    Download = 9,
}

/// <summary>The kind of failure within a stage.</summary>
public enum ResourceLibErrorCode
{
    ErrorPostProcess = 700,
    ExeptionDownloadFile = 701,
    ExeptionLoadFile = 702,
    ExeptionLoadScene = 703,
    ExeptionLoadAsset = 704,
    ExeptionLoadAssetSynk = 705,
    LoadAssetAsync = 706,
    LoadAssetSync = 707,
    NoInitStorage = 708,
    NoBundle = 709,
    NoResource = 710,
    NoLoadBundle = 711,
    NoInternal = 999,
}

/// <summary>Builds error codes: 15, then one digit for the stage and three for the fault.</summary>
public static class ErrorCreator
{
    private const int SystemType = 15;
    private const int First = 10000 * SystemType;

    /// <summary>Wraps another component's error with a stage.</summary>
    public static IError CreateError(ResourceSystemType area, IError error) =>
        new ResourceError(CodeOf(area) + error.Code, error.Message, error.StackTrace);

    /// <summary>
    /// StackTrace is null for an exception that was never thrown, hence the empty text.
    /// </summary>
    public static IError CreateError(ResourceSystemType area, ResourceLibErrorCode libraryCode, Exception exception) =>
        CreateError(area, libraryCode, exception.Message, exception.StackTrace ?? "");

    /// <summary>
    /// LoadAsset with NoBundle gives 150000 + 8000 + 709 = 158709.
    /// </summary>
    public static IError CreateError(ResourceSystemType area, ResourceLibErrorCode libraryCode, string message, string stackTrace) =>
        new ResourceError(CodeOf(area) + (int)libraryCode, message, stackTrace);

    /// <summary>Creates the error for data that was downloaded but is unusable.</summary>
    public static IError CreatPostProcessError(Exception exception) =>
        new ResourceError((long)ResourceLibErrorCode.ErrorPostProcess, exception.Message, exception.StackTrace ?? "");

    public static void GetErrorData(long code, out int area, out int internalCode, out int libraryCode)
    {
        // Integer division accepts exactly the codes from 150000 to 159999.
        if (code / 10000 != SystemType)
        {
            throw new ArgumentException("No Resource lib code");
        }

        // For 158709 the rest is 8709, which splits into area 8 and internal code 709.
        var rest = (int)(code - First);
        area = rest / 1000;
        internalCode = rest - (1000 * area);
        libraryCode = rest is >= 700 and <= 799 ? rest : (int)ResourceLibErrorCode.NoInternal;
    }

    private static long CodeOf(ResourceSystemType area) => First + (1000 * (int)area);

    public sealed record ResourceError(long Code, string Message, string StackTrace) : IError
    {
        public string Name => "Resource Error";

        public object? Data => null;

        public override string ToString() => $"ResourceError: code = {Code} Name = {Name} Message = {Message}";
    }
}
