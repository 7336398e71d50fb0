using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>Types a text out. The whole text is laid out from the start, so words don't jump to the next line.</summary>
public sealed class UpdateTextComponent : Component
{
    private readonly LogicTextComponent _text = null!;
    private readonly SceneObject? _skipButton = null;
    private float _speed;
    private float _carriedSeconds;

    public bool IsTyping { get; private set; }

    /// <param name="speed">Characters per second; 0 shows the text immediately.</param>
    public void SetText(float speed, string? text)
    {
        _text.SetArgs(text);
        if (speed <= 0 || string.IsNullOrEmpty(text))
        {
            Clear();
            return;
        }

        _speed = speed;
        _carriedSeconds = 0;
        _text.TextLabel.ShownCharacters = 0;
        _skipButton?.SetActive(true);
        IsTyping = true;
    }

    /// <summary>Stops typing and shows the whole text.</summary>
    public void Clear()
    {
        IsTyping = false;
        _text.TextLabel.ShownCharacters = int.MaxValue;
        _skipButton?.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (!IsTyping)
        {
            return;
        }

        _carriedSeconds += Object.Loop.Time.Delta;
        var count = (int)(_carriedSeconds * _speed);
        if (count < 1)
        {
            return;
        }

        _carriedSeconds = 0;
        _text.TextLabel.ShownCharacters += count;
        if (_text.TextLabel.ShownCharacters >= _text.TextLabel.CharacterCount)
        {
            Clear();
        }
    }
}
