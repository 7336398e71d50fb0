/*
 * Keeps the turn order of a battle as a list sorted by counts that run down to 0; the member at
 * the head acts. Initialize fills the list, and Update closes the head's turn, puts that member
 * back with a fresh count and lowers all counts until the new head is at 0. Add, Remove, Change
 * and the two Force methods alter the order between updates and report it. What happens to the
 * acting member is held in two fields until Update, so the head does not change under a running
 * turn.
 */
namespace Client.Battle;

public sealed partial class BattleController
{
    /// <inheritdoc cref="IInitiativeController"/>
    /// <param name="report">Called after every change; it may start the next turn.</param>
    /// <param name="tieSeed">Decides between members with equal counts, in each battle anew.</param>
    public sealed class InitiativeController(Func<bool> haveTurnsBegun, Action<InitiativeQueueUpdateType> report, int tieSeed) : IInitiativeController
    {
        // Every count within reach may be taken; after this many tries a tie is accepted.
        private const int MaxNudges = 32;

        private static readonly (int id, bool isUnit) NoMember = (-1, false);

        private List<InitiativaData> _entries = [];
        private Random _random = new(tieSeed);
        private (int id, bool isUnit) _lastMoving = NoMember;

        // What happens to the acting member takes effect when its turn closes.
        private bool _isActingRemoved;
        /// <summary>
        /// The sum of all changes during the turn; limits apply to the total when the turn closes.
        /// </summary>
        private int _actingChange;

        /// <summary>
        /// An empty queue gives id 0 here, while a missing Next has id -1.
        /// </summary>
        public (int id, bool isUnit) Current => _entries.Count > 0 ? Describe(_entries[0]) : (0, false);

        /// <summary>
        /// Before the first closed turn this is the current member.
        /// </summary>
        public (int id, bool isUnit) Last => _lastMoving.id >= 0 ? _lastMoving : Current;

        public (int id, bool isUnit) Next => _entries.Count > 1 ? Describe(_entries[1]) : NoMember;

        public List<(int id, bool isUnit)> Queue => _entries.ConvertAll(Describe);

        // During the opening the head of the queue has no turn yet.
        private InitiativaData? Acting => haveTurnsBegun() ? _entries.FirstOrDefault() : null;

        public void Initialize(IEnumerable<(int id, Func<int> getInitiative)> units, IEnumerable<(int id, Func<int> getInitiative)> mobs)
        {
            Clear();
            // Restarts the tie draws from the seed, so the same setup and the same later calls
            // give the same order.
            _random = new(tieSeed);
            // Units go in first, and the sort is stable, so a unit precedes a mob with an equal
            // starting count.
            _entries.AddRange(units.Select(unit => new InitiativaData(unit.id, true, unit.getInitiative)));
            _entries.AddRange(mobs.Select(mob => new InitiativaData(mob.id, false, mob.getInitiative)));
            UpdateQueue();
        }

        public void Update()
        {
            if (_entries is [var acted, ..])
            {
                _lastMoving = Describe(acted);

                // Something is left of the first mover's count if the opening has delayed or removed the member before it.
                Elapse();
                // With initiatives 30, 50 and 70, A, B and C stand at 0, 20 and 40. A returns at
                // 30, the order becomes B, A, C, and the counts drop to 0, 10 and 20. A held
                // change of -10 would bring A back at 20, behind B.
                acted.Reset();
                acted.UpdateValue(_actingChange);

                // To the end, so that it follows the members whose count equals its new one.
                _entries.RemoveAt(0);
                if (!_isActingRemoved)
                {
                    _entries.Add(acted);
                }
            }

            _isActingRemoved = false;
            _actingChange = 0;
            UpdateQueue();
        }

        public void Remove(int id)
        {
            if (Find(id) is not { } entry)
            {
                return;
            }

            // Stays at the head, without a report, until Update drops it; otherwise the next
            // member would become Current in the middle of this turn.
            if (entry == Acting)
            {
                _isActingRemoved = true;
                return;
            }

            _entries.Remove(entry);
            report(InitiativeQueueUpdateType.Remove);
        }

        public void Add(int id, bool isUnit, Func<int> getInitiative)
        {
            if (Find(id) != null)
            {
                return;
            }

            // Before or after the members with the same count, by chance.
            var entry = new InitiativaData(id, isUnit, getInitiative);
            // Among counts 0, 20, 20, 40, a newcomer with 20 gets index 1 if the draw is 0 and
            // index 3 if it is 1.
            Insert(entry, entry.CurrentValue + _random.Next(2));
            report(InitiativeQueueUpdateType.Add);
        }

        public void Change(int id, int initiative)
        {
            LogUtility.Trace($"Initiative:<Change> [{id}, {initiative}]", LogSystemType.BattleController);
            if (Find(id) is not { } entry)
            {
                return;
            }

            if (entry == Acting)
            {
                _actingChange += initiative;
                report(InitiativeQueueUpdateType.Change);
                return;
            }

            entry.UpdateValue(initiative);
            _entries.Remove(entry);
            // Moves the count by 1 either way until it is free: beside 0, 20 and 40, a 20 becomes
            // 19 or 21. A tie with the head, index 0, is let through, since Insert settles it.
            for (var nudges = 0; nudges < MaxNudges && _entries.FindIndex(other => other.CurrentValue == entry.CurrentValue) > 0; nudges++)
            {
                entry.UpdateValue(Nudge());
            }

            Insert(entry, entry.CurrentValue);
            report(InitiativeQueueUpdateType.Change);
        }

        public void ForceToFirst(int id)
        {
            if (Find(id) is { } entry)
            {
                // Lifts the others off 0, as far as their initiative allows; the stable sort would
                // otherwise keep the present head in front of the chosen member.
                _entries.ForEach(other => other.UpdateValue(1));
                entry.ForceValue(0);
                Sort();
                report(InitiativeQueueUpdateType.UpdateQueue);
            }
        }

        public void ForceReset(int id)
        {
            if (Find(id) is { } entry)
            {
                // No time elapses here, so a new head may stand above 0 until Update takes the
                // rest off.
                entry.Reset();
                Sort();
                report(InitiativeQueueUpdateType.UpdateQueue);
            }
        }

        public List<(int id, bool isUnit)> GetNextTurns(int count)
        {
            // Plays the turns on copies with an empty report, so the real queue stays as it is and
            // no turn starts. With A, B and C at 0, 20 and 40 and initiatives 30, 50 and 70, four
            // turns are A, B, A, C.
            var ahead = new InitiativeController(haveTurnsBegun, _ => { }, tieSeed)
            {
                _entries = _entries.ConvertAll(entry => entry.Copy()),
                _isActingRemoved = _isActingRemoved,
                _actingChange = _actingChange,
            };
            List<(int id, bool isUnit)> turns = [];
            while (turns.Count < count && ahead._entries.Count > 0)
            {
                turns.Add(ahead.Current);
                ahead.Update();
            }

            return turns;
        }

        /// <summary>Empties the queue without a report.</summary>
        public void Clear()
        {
            _entries.Clear();
            _lastMoving = NoMember;
            _isActingRemoved = false;
            _actingChange = 0;
        }

        private static (int id, bool isUnit) Describe(InitiativaData entry) => (entry.Id, entry.IsUnit);

        /// <summary>
        /// Searches by id alone, so units and mobs must not share ids.
        /// </summary>
        private InitiativaData? Find(int id) => _entries.Find(entry => entry.Id == id);

        private int Nudge() => _random.Next(2) == 0 ? 1 : -1;

        // Stable: members with equal counts keep their order.
        private void Sort() => _entries = [.. _entries.OrderBy(entry => entry.CurrentValue)];

        private void Insert(InitiativaData entry, int place)
        {
            var index = _entries.FindLastIndex(other => other.CurrentValue < place) + 1;
            // Index 0 belongs to the acting member, so even a count of 0 goes in behind it; during
            // the opening it may take the head.
            _entries.Insert(Math.Max(index, Acting == null ? 0 : 1), entry);
        }

        private void UpdateQueue()
        {
            // Sorted first, because Elapse takes the head's count as the smallest.
            Sort();
            Elapse();
            report(InitiativeQueueUpdateType.UpdateQueue);
        }

        private void Elapse()
        {
            // Read once before the loop, which sets the head itself to 0: 20, 30, 60 become 0, 10,
            // 40.
            var elapsed = _entries.FirstOrDefault()?.CurrentValue ?? 0;
            _entries.ForEach(entry => entry.UpdateValue(-elapsed));
        }
    }
}
