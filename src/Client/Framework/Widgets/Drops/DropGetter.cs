using Client.Framework.App;
using Client.Models;
using Engine.Canvas;
using Engine.Loop;
using Engine.Templates;

namespace Client.Framework.Widgets;

/// <summary>Spawns a flying icon for each of the last recorded gains, one after the other.</summary>
public sealed class DropGetter : BaseElement
{
    private const float SecondsBetweenDrops = 0.5f;

    /// <summary>Carries a <see cref="DropComponent"/> and a <see cref="DropItemView"/>.</summary>
    private readonly Template _dropPrefab = null!;

    /// <summary>Moves the drops to the root canvas, where no mask cuts them and they outlive their list item.</summary>
    private readonly bool _isRootInst = false;
    private DropCalculator _calculator = null!;

    [Inject]
    public void Init(DropCalculator calculator) => _calculator = calculator;

    public void Drop() => DisposableList.Add(Object.Loop.Start(Spawn([.. _calculator.AllDrop]), Object));

    // A suspended coroutine would release the remaining drops when the window opens again.
    protected override void OnDisabled() => DisposableList.Dispose();

    private IEnumerator<Wait?> Spawn(DropEntry[] gains)
    {
        foreach (var gain in gains)
        {
            var drop = _dropPrefab.Create(_dropPrefab.Parent ?? Object);
            if (_isRootInst && Object.GetInParents<UiCanvas>()?.Root is { } root)
            {
                drop.SetParent(root.Object);
                drop.Add(new UiCanvas { OverridesSorting = true, SortingOrder = Windows.WindowLayers.Above(Object) });
            }

            drop.SetActive(true);
            ElementsManager.SetInjectGameObject(drop);
            drop.GetInChildren<DropComponent>(includeInactive: true)!.SetData(gain.Id, gain.Type, gain.Count);
            drop.Get<DropItemView>()!.MoveDrop();
            yield return Wait.Seconds(SecondsBetweenDrops);
        }
    }
}
