using Client.Framework.Widgets;
using Engine.Text;
using RiziVuder.Logic.Static;

namespace Client.Screens.Meta;

/// <summary>A label of the loading window. It gets its text as soon as any design data have been read.</summary>
public sealed class LoadingTextComponent : CommonTextComponent
{
    private LoadingModel? _model;

    protected override bool HasTexts => _model != null;

    public void Init(LoadingModel model)
    {
        _model = model;
        InitInternal();
    }

    protected override IUIText? GetText(string id) => _model!.GetText(id);

    protected override Font? GetFont(string font) => null;
}
