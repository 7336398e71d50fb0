using System.Numerics;
using Engine.Assets;
using Engine.Canvas;
using Engine.Objects;
using RiziVuder.Data;
using StateType = Client.Hud.BuffsPresenter.StateType;

namespace Client.Hud;

public interface IBuffsView
{
    void UpdateView(StateType state, params object[] parameters);
}

/// <summary>
/// Fans up to eight icons out on an arc: negative buffs left, neutral ones next, positive ones right. The icon at each end counts the
/// buffs of its side that have no icon.
/// </summary>
public sealed class BuffsView(IBuffsPresenter presenter, PersonageUIData.BuffsData uiData) : IBuffsView
{
    private const int MaxIcons = 8;
    private const float StepDegrees = 25, ArcDrop = 37.5f;

    // From left to right.
    private readonly List<BuffViewData> _icons = [];

    public void UpdateView(StateType state, params object[] parameters)
    {
        switch (state)
        {
            case StateType.Update:
                Apply((int)parameters[0], (BuffChangeType)parameters[1]);
                Arrange();
                break;
            case StateType.Hide:
                _icons.ForEach(icon => icon.Instance.Destroy());
                _icons.Clear();
                uiData.SetActive(false);
                break;
        }
    }

    private void Apply(int id, BuffChangeType change)
    {
        switch (change)
        {
            case BuffChangeType.Add:
                LogUtility.Trace($"Add Buff [{id}]", LogSystemType.BuffsView);
                if (_icons.Count < MaxIcons)
                {
                    AddIcon(id);
                    UIController.SetTextWithStyle(uiData.BuffAddPrefab.FloatText(), presenter.GetBuffTitlePresent(id), presenter.GetBuffTitleStyle());
                }

                break;
            case BuffChangeType.Remove:
                LogUtility.Trace($"RemoveBuff [{id}]", LogSystemType.BuffsView);
                RemoveIcon(id);
                break;
            case BuffChangeType.Change:
                var stack = presenter.GetBuffPresent(id).stack;
                LogUtility.Trace($"ChangeBuff [{id}/{stack}]", LogSystemType.BuffsView);
                if (stack > 0 && Find(id) is { } icon)
                {
                    LogUtility.Trace($"ChangeBuff [current icons = {icon.Icons.Count}]", LogSystemType.BuffsView);
                    icon.Stack = stack;
                }

                break;
        }
    }

    private BuffViewData? Find(int id) => _icons.Find(icon => icon.Id == id);

    private void AddIcon(int id)
    {
        var (picture, stack, influence) = presenter.GetBuffPresent(id);
        var index = influence switch
        {
            InfluenceBuffType.Negative => 0,
            InfluenceBuffType.Positive => _icons.Count,
            _ => _icons.Count(icon => icon.Influence == InfluenceBuffType.Negative),
        };
        _icons.Insert(index, new BuffViewData(id, influence, picture, uiData.BuffPrefab.Copy()) { Stack = stack });
    }

    private void RemoveIcon(int id)
    {
        if (Find(id) is not { } icon)
        {
            LogUtility.Trace($"RemoveBuff [{id}] buff not found", LogSystemType.BuffsView);
            return;
        }

        icon.Instance.Destroy();
        _icons.Remove(icon);
        foreach (var waiting in presenter.GetBuffIds().Where(other => Find(other) == null).Take(1))
        {
            AddIcon(waiting);
        }
    }

    private void Arrange()
    {
        var radius = uiData.Rect.Width / 2;
        var withoutIcon = presenter.GetCountBuffs() - _icons.Count;
        var negativeWithoutIcon = presenter.GetCountBuffs(InfluenceBuffType.Negative) - _icons.Count(icon => icon.Influence == InfluenceBuffType.Negative);
        foreach (var (index, icon) in _icons.Index())
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(StepDegrees * (index - ((_icons.Count - 1) / 2f))));
            icon.Rt.AnchoredPosition = new Vector2(radius * sin, (radius * cos) - ArcDrop);
            icon.Show(overCount: index == 0 ? negativeWithoutIcon : index == MaxIcons - 1 ? withoutIcon - negativeWithoutIcon : 0);
        }

        uiData.SetActive(_icons.Count > 0);
    }

    /// <summary>One icon on the arc, drawn once for each stack.</summary>
    private sealed class BuffViewData
    {
        private const float SheetStep = 5;

        public BuffViewData(int id, InfluenceBuffType influence, Picture? picture, SceneObject instance)
        {
            Id = id;
            Influence = influence;
            Instance = instance;
            OverBuffsCountText = instance.GetInChildren<TextLabel>(includeInactive: true)!;
            Icons = [instance.GetInChildren<Image>(includeInactive: true)!];
            Icons[0].Picture = picture;
            Icons[0].SetNativeSize();
        }

        public int Id { get; }

        public InfluenceBuffType Influence { get; }

        public SceneObject Instance { get; }

        public RectTransform Rt => (RectTransform)Instance.Transform;

        /// <summary>The base image first, then its copies.</summary>
        public List<Image> Icons { get; }

        public TextLabel OverBuffsCountText { get; }

        public int Stack { get; set; }

        /// <summary>An icon that counts other buffs shows no stack of its own.</summary>
        public void Show(int overCount)
        {
            OverBuffsCountText.Object.SetActive(overCount > 0);
            OverBuffsCountText.Text = $"{overCount}";
            var sheets = overCount > 0 ? 1 : Math.Max(1, Stack);
            while (Icons.Count > sheets)
            {
                Icons[^1].Object.Destroy();
                Icons.RemoveAt(Icons.Count - 1);
            }

            while (Icons.Count < sheets)
            {
                Icons.Add(CreateSheet());
            }
        }

        private Image CreateSheet()
        {
            var top = Icons[0];
            var rect = new RectTransform
            {
                SizeDelta = top.Rect.Size,
                LocalScale = top.Rect.LocalScale,
                AnchoredPosition = top.Rect.AnchoredPosition - new Vector2(0, SheetStep * Icons.Count),
            };
            var sheet = new SceneObject("sheet", top.Object.Parent, rect);
            sheet.SetAsFirstSibling();
            return sheet.Add(new Image { Picture = top.Picture });
        }
    }
}
