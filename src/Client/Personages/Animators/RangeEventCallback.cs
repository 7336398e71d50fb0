namespace Client.Personages;

/// <summary>Fires the shot of a result frame at the members with these ids, the main target first.</summary>
public delegate void RangeEventCallback(string orvanId, float shellDuration, List<int> targets);
