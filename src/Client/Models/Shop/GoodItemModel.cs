using RiziVuder.Logic.Static;

namespace Client.Models;

public sealed record GoodItemModel(int Id, IGood Static) : IGoodItemModel;
