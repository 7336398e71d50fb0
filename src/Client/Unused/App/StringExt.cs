public static class StringExt
{
    /// <summary>Fills <c>{0}</c>, <c>{1}</c> and so on.</summary>
    public static string Fmt(this string format, params object?[] args) => string.Format(format, args);
}
