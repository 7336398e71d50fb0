namespace Client.Battle;

public sealed partial class BattleController
{
    /// <summary>A member's entry in the initiative queue.</summary>
    public sealed class InitiativaData(int id, bool isUnit, Func<int> value)
    {
        public int Id => id;

        public bool IsUnit => isUnit;

        /// <summary>Reads the member's initiative, which may change during the battle.</summary>
        public Func<int> GetBaseValue => value;

        /// <summary>The remaining count until the member acts.</summary>
        public int CurrentValue { get; private set; } = value();

        /// <summary>Adds to the count, within 0 and the member's initiative.</summary>
        public void UpdateValue(int newValue) => CurrentValue = (int)Math.Max(0, Math.Min((long)CurrentValue + newValue, value()));

        public void ForceValue(int newValue) => CurrentValue = newValue;

        public void Reset() => CurrentValue = value();

        public InitiativaData Copy() => (InitiativaData)MemberwiseClone();
    }
}
