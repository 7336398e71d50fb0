using Base;
using Client.Framework.Widgets;
using Engine.Objects;

namespace Client.DevTools;

/// <summary>Starts a drum scroller with fixed items, for trying out its template.</summary>
public sealed class TestViewElements : Component
{
    private readonly TestBaraban _testBaraban = null!;

    protected override void OnStarted() => _testBaraban.Init();

    public sealed class TestBaraban
    {
        private readonly BarabanScroller _baraban = null!;
        private readonly int _startIndex = 0;
        private readonly ItemView[] _items = [];

        /// <summary>Setting it to true starts the drum again.</summary>
        public ObservableValue<bool> Prop { get; } = new(true);

        public void Init() => Prop.Subscribe(isWanted =>
        {
            if (isWanted && _baraban.Object.IsActiveInHierarchy)
            {
                _baraban.Init(_startIndex, _items);
                Prop.Value = false;
            }
        });
    }
}
