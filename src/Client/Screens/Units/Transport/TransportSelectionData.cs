using Client.Scenes;
using Engine.Animation;
using Engine.Assets;
using Engine.Graphics;
using Engine.Objects;

namespace Client.Screens.Units;

/// <summary>The mat of one team slot on the pier. It takes taps itself, so that an empty slot can be picked too.</summary>
public sealed class TransportSelectionData : Component, ITap
{
    private readonly SpriteRenderer _selection = null!;
    private readonly Picture _normalView = null!;
    private readonly Picture _selectionView = null!;
    private readonly SceneObject _beam = null!;
    private readonly SceneObject _emptySlotIndicator = null!;
    private readonly ParticleSystem _placeInSlotIndicator = null!;

    public event Action? Tapped;

    public void SetSelection(bool isSelected)
    {
        _selection.Picture = isSelected ? _selectionView : _normalView;
        _beam.SetActive(isSelected);
    }

    public void SetEmpty(bool isEmpty) => _emptySlotIndicator.SetActive(isEmpty);

    public void SetPlace() => _placeInSlotIndicator.Play();

    // Above the characters, whose scarves and wings reach over their neighbours' mats.
    int ITap.GetSortingOrder() => int.MaxValue;

    SceneObject ITap.GetGameObjectInstance() => Object;

    void ITap.Tap() => Tapped?.Invoke();
}
