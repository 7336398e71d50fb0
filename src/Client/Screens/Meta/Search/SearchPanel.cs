/*
 * Builds the result list of a search and takes it down again. SetData clears the old items, then
 * walks the search's kinds in key order and has the template of each kind create one item per id
 * under the container. The created items stay in one list until Clear releases and destroys them,
 * which happens before each refill and on disposal.
 */
using Client.Framework.Widgets;
using Engine.Canvas;
using Engine.Objects;
using Engine.Templates;
using Systems.Contracts;

namespace Client.Screens.Meta;

/// <summary>Lists the sources of a search, grouped by kind.</summary>
public sealed class SearchPanel : BaseElement
{
    /// <summary>Exactly one for each kind of source.</summary>
    private readonly SearchData[] _templates = [];
    private readonly RectTransform _container = null!;
    private readonly List<ItemView> _items = [];

    public void SetData(ISearchViewModel search)
    {
        Clear();
        // A reused dialog would keep the scroll position of its last list.
        _container.AnchoredPosition = _container.AnchoredPosition with { Y = 0 };
        // ToDictionary throws if two templates share a type, and the lookup below throws if a kind
        // in the search has no template.
        var templates = _templates.ToDictionary(template => template.Type);
        foreach (var (type, ids) in search.SearchItems.OrderBy(kind => kind.Key))
        {
            _items.AddRange(ids.Select(id => templates[type].Create(ElementsManager, id, search, _container.Object)));
        }
    }

    public void Clear()
    {
        foreach (var item in _items)
        {
            // The item is released while its object still exists; only then is the object
            // destroyed.
            item.Release();
            item.Object.Destroy();
        }

        _items.Clear();
    }

    public override void Dispose()
    {
        base.Dispose();
        Clear();
    }

    /// <summary>The template of one kind of source.</summary>
    public sealed class SearchData
    {
        public InfoSearchType Type { get; init; }

        public Template View { get; init; } = null!;

        public ItemView Create(IElementsManager manager, int id, ISearchViewModel model, SceneObject parent)
        {
            var item = View.Create<ItemView>(parent);
            manager.SetInjectGameObject(item.Object);
            item.GetItemComponent<SearchItemView>().Init(id, Type, model);
            Fill(item, id, model);
            return item;
        }

        private static void FillStage(ItemView item, int id, ISearchViewModel model)
        {
            var stage = item.GetItemComponent<StageItemView>();
            stage.SetNeededDrops(model.NeedItems);
            stage.SetData(id);
            // The zone comes from the stage's static data, so this has to follow SetData, which
            // gives the stage its id.
            item.GetItemComponent<ZoneItemView>().SetStaticData(stage.Static.ZoneId);
            item.GetItemComponent<StageBottomPanel>().SetData(id, model.ClickStage);
        }

        private void Fill(ItemView item, int id, ISearchViewModel model)
        {
            switch (Type)
            {
                case InfoSearchType.Offer:
                    // The marks must be set first: SetOfferData ends in SetData, which reads them
                    // while it fills the slots. A click reports the offer id, not the id of the
                    // good inside.
                    item.GetItemComponent<GoodItemView>().SetNeededDrops(model.NeedItems);
                    item.GetItemComponent<GoodItemView>().SetOfferData(id, model.ClickOffer);
                    break;
                case InfoSearchType.Good:
                    item.GetItemComponent<GoodItemView>().SetData(id, model.ClickGood);
                    break;
                case InfoSearchType.Group:
                    item.GetItemComponent<GoodGroupItemView>().SetData(id);
                    break;
                case InfoSearchType.Gacha:
                    item.GetItemComponent<GachaItemView>().SetData(id);
                    break;
                case InfoSearchType.Chest:
                    item.GetItemComponent<InventoryItemView>().SetItemData(id);
                    item.GetItemComponent<ButtonsContainer>().Init(() => model.ClickChest(id));
                    break;
                case InfoSearchType.Stage:
                    FillStage(item, id, model);
                    break;
                default:
                    // A new kind needs a case here as well as a template, or building the list
                    // stops with this exception.
                    throw new ArgumentOutOfRangeException(nameof(Type), Type, null);
            }
        }
    }
}
