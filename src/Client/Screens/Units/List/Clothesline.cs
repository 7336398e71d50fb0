using System.Numerics;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Screens.Units;

/// <summary>Hangs the cards of a grid on lines. A few cards hang larger, so they don't look lost on the screen.</summary>
public sealed class Clothesline : Component
{
    private const float SecondsBetweenCards = 0.04f;

    private static readonly float[] Tilts = [1, -1, 0.5f, -0.5f, 1, -1, 0.5f];

    private readonly Grid _grid = null!;
    private readonly int _fewCards = 4;
    private readonly float _fewCardsScale = 1.3f;

    public void Prepare(int count)
    {
        var scale = count <= _fewCards ? _fewCardsScale : 1;
        _grid.Transform.LocalScale = new Vector3(scale, scale, 1);
    }

    public void Hang(PeggedCard card, int index) =>
        card.Hang(Tilts[index % Tilts.Length], index * SecondsBetweenCards, startsLine: index % _grid.Columns == 0);
}
