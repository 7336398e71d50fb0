using Client.Framework.Widgets;
using Client.Framework.Windows;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Screens.Meta;

/// <summary>Asks for one to five stars, then thanks the player or asks what should be better.</summary>
public sealed class RateAppDialog : BaseWindow<RateAppModel>
{
    private const int LowestGoodRating = 4;

    private readonly SceneObject _questionMode = null!;
    private readonly SceneObject _completeGoodMode = null!;
    private readonly SceneObject _completeBadMode = null!;
    private readonly List<SceneObject> _questionStars = [];
    private readonly Selectable _rateBtn = null!;
    private readonly SimpleStarsComponent _goodStars = null!;
    private readonly SimpleStarsComponent _badStars = null!;
    private readonly LogicTextComponent _completeDesc = null!;
    private readonly LogicTextComponent _completeBtnDesc = null!;
    private readonly Selectable _sendBtn = null!;
    private readonly TextField _messageInputField = null!;
    private IRateAppModel _model = null!;
    private int _selectedStars;

    public void SelectStar(int value)
    {
        _selectedStars = value;
        _rateBtn.Interactable = value > 0;
        foreach (var (index, star) in _questionStars.Index())
        {
            star.SetActive(index < value);
        }
    }

    public void RateApp()
    {
        ShowPanel(_selectedStars >= LowestGoodRating ? _completeGoodMode : _completeBadMode);
        _goodStars.SetData(_selectedStars);
        _badStars.SetData(_selectedStars);
        _completeDesc.SetLabel(_selectedStars == RateAppModel.TopRating ? "rating_result_fine" : "rating_result_good");
        _completeBtnDesc.SetLabel(_model.LeadsToStore(_selectedStars) ? "rating_result_btn_store" : "rating_result_btn_close");
    }

    public void Complete()
    {
        _model.GoToStore(_selectedStars);
        Close();
    }

    public void SendMessageToSupport()
    {
        _model.SendToSupport(_selectedStars, _messageInputField.Text);
        Close();
    }

    public void MessageToSupportChanged() => _sendBtn.Interactable = _messageInputField.Text.Length > 0;

    protected override void OnIniting(RateAppModel model)
    {
        _model = model;
        SelectStar(0);
        ShowPanel(_questionMode);
        _messageInputField.Text = "";
        MessageToSupportChanged();
    }

    private void ShowPanel(SceneObject panel)
    {
        _questionMode.SetActive(panel == _questionMode);
        _completeGoodMode.SetActive(panel == _completeGoodMode);
        _completeBadMode.SetActive(panel == _completeBadMode);
    }
}
