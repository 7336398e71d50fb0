/*
 * Writes the attributes and child elements of a template onto scene objects, components and plain
 * records. Apply handles one setting of an object, while BuildComponent creates a component and
 * hands it to Fill, which goes through attributes and then children and comes back through
 * FillChild and Make for nested ones. Values pass through Set, which writes them at once or queues
 * them in _later. After building, SettleNext has to be called until it returns false, since it
 * runs one queued entry per call and checks required fields only when the queue is empty.
 */
using Engine.Canvas;
using Engine.Objects;

namespace Engine.Templates;

/// <summary>
/// Fills objects, components and records from attributes and elements. References to other parts are deferred until all parts exist.
/// </summary>
internal sealed class TemplateFiller(TemplateLibrary library, TemplateSteps steps)
{
    private readonly TemplateReader _reader = new(library, steps);
    private readonly List<Action> _later = [];
    /// <summary>
    /// Each target is kept with its element so that a missing field can be reported at the
    /// element's line.
    /// </summary>
    private readonly List<(object Target, TemplateElement Element)> _filled = [];
    /// <summary>
    /// Compared by reference, because two records with equal values are still separate targets, and
    /// a hash made from values would change while they are filled.
    /// </summary>
    private readonly HashSet<object> _faulty = new(ReferenceEqualityComparer.Instance);
    /// <summary>
    /// Index of the next entry of _later to run; entries before it are done but stay in the list.
    /// </summary>
    private int _settled;

    /// <summary>Resolves the next deferred value; returns false when all are resolved and no field is left unfilled.</summary>
    public bool SettleNext()
    {
        // Binding may add more.
        if (_settled < _later.Count)
        {
            // The index moves on before the action runs, so entries that the action appends are
            // reached by later calls and one that throws is not run twice.
            _later[_settled++]();
            return true;
        }

        // A field whose attribute could not be read has been reported already.
        foreach (var (target, element) in _filled.Where(one => !_faulty.Contains(one.Target)))
        {
            foreach (var name in RequiredFields.FindUnfilled(target))
            {
                library.Report(element.Place, $"{target.GetType().Name} needs '{name}'");
            }
        }

        return false;
    }

    /// <summary>
    /// The names in the switch take precedence over component members. Any other name goes to the
    /// first component, in the object's order, that has such a member, and later components are not
    /// tried.
    /// </summary>
    public void Apply(TemplateSetting setting, SceneObject made, TemplateElement element)
    {
        switch (setting.Name)
        {
            case "id" or "template":
                return;
            case "tag":
                SetTag(made, setting.Value);
                return;
            case "active":
                // Only "no" deactivates; any other value activates.
                SetActive(made, setting.Value != "no");
                return;
            case "text":
                SetText(setting, made);
                return;
            case "sample" when made.Get<TextLabel>() is { } label:
                SetSample(label, setting.Value);
                return;
            // This case does not return: the new group joins the object's components, so the
            // search below can find the member on it.
            case "alpha" when made.Get<CanvasGroup>() == null:
                steps.Make(made, one => one.Add(new CanvasGroup()));
                break;
        }

        foreach (var component in made.Components)
        {
            if (TemplateMember.Find(component.GetType(), setting.Name) is { } member)
            {
                Set(component, member, setting);
                return;
            }
        }

        library.Report(setting.Place, $"<{element.Name}> has no attribute '{setting.Name}'");
    }

    private void SetTag(SceneObject made, string tag) => steps.Do(made, one => one.Tag = tag);

    private void SetActive(SceneObject made, bool isActive) => steps.Do(made, one => one.SetActive(isActive));

    private void SetSample(TextLabel label, string text) => steps.Do(label, one => one.Text = text);

    /// <summary>
    /// An unknown id is reported but still assigned, and the label then shows the id itself in
    /// place of the text.
    /// </summary>
    private void SetText(TemplateSetting setting, SceneObject made)
    {
        var id = setting.Value;
        var text = library.Texts.Find(id);
        if (text == null)
        {
            library.Report(setting.Place, $"unknown text '{id}'");
        }

        if (made.Get<TextLabel>() is { } label)
        {
            steps.Do(label, one =>
            {
                one.TextId = id;
                one.Text = text ?? id;
            });
        }
        else
        {
            library.Report(setting.Place, "only labels can have a text");
        }
    }

    /// <summary>
    /// Returns null after reporting when the name gives no type. Otherwise the component is already
    /// on its owner while its members are being filled.
    /// </summary>
    public Component? BuildComponent(TemplateElement element, TemplateScope scope, SceneObject owner)
    {
        if (library.ComponentType(element.Name) is not { } type)
        {
            library.Report(element.Place, $"unknown or ambiguous component {element.Name}");
            return null;
        }

        var component = steps.Make(owner, one => one.Add((Component)Activator.CreateInstance(type, nonPublic: true)!));
        // An id names the component in the scope only if the type has no id member of its own; if
        // it has one, Fill writes the attribute there.
        if (element.Id is { } id && TemplateMember.Find(type, "id") == null)
        {
            scope.Name(id, component, null);
        }

        Fill(component, element, scope, owner);
        return component;
    }

    private void Fill(object target, TemplateElement element, TemplateScope scope, SceneObject owner)
    {
        _filled.Add((target, element));
        Dictionary<Type, Component>? shortForms = null;
        foreach (var attribute in element.Attributes)
        {
            // Null means that the attribute gives no setting in this scope, so the member keeps
            // the value it has.
            if (TemplateSetting.Expand(attribute, scope) is not { } setting)
            {
                continue;
            }

            if (TemplateMember.Find(target.GetType(), attribute.Name) is { } member)
            {
                Set(target, member, setting);
            }
            else if (library.ShortForm(target.GetType(), attribute.Name) is { } form)
            {
                // Short forms of one component type share one component within this element: two
                // attributes that both lead to type C add a single C and set two of its members.
                shortForms ??= [];
                if (!shortForms.TryGetValue(form.Component, out var component))
                {
                    component = shortForms[form.Component] = steps.Make(owner, one => one.Add((Component)Activator.CreateInstance(form.Component)!));
                    // The record needs a member that can hold the component, as the result of
                    // Holder is used without a check.
                    steps.Add(target, Holder(target.GetType(), form.Component.Name, form.Component)!, component);
                }

                // The registered member name has to exist on the component type, as a failed
                // lookup is not handled here.
                Set(component, TemplateMember.Find(form.Component, form.Member)!, setting);
            }
            else if (attribute.Name != "id" || target is not Component)
            {
                // An id on a component was already used for the scope, but on a record without
                // such a member it is a fault.
                library.Report(attribute.Place, $"{element.Name} has no member '{attribute.Name}'");
            }
        }

        foreach (var child in element.Children)
        {
            FillChild(target, child, scope, owner);
        }
    }

    /// <summary>
    /// A capitalised child is matched to a member by its type, any other child by the member's
    /// name.
    /// </summary>
    private void FillChild(object target, TemplateElement child, TemplateScope scope, SceneObject owner)
    {
        if (child.IsComponent)
        {
            var type = library.ComponentType(child.Name);
            if (Holder(target.GetType(), child.Name, type) is not { } holder)
            {
                // When the name is no component type, Holder can still match a record type of that
                // name.
                library.Report(child.Place, $"{target.GetType().Name} does not accept a {child.Name}");
            }
            else if (Make(child, holder.Item ?? holder.Type, scope, owner) is { } item)
            {
                Put(target, holder, item);
            }

            return;
        }

        if (TemplateMember.Find(target.GetType(), child.Name) is not { } member)
        {
            library.Report(child.Place, $"{target.GetType().Name} has no member '{child.Name}'");
        }
        else if (member.Item == null)
        {
            // A member that accepts several component types names the one to use.
            var value = child is { Attributes: [], Children: [{ IsComponent: true } only] } ? only : child;
            steps.Set(target, member, Make(value, member.Type, scope, owner));
        }
        else
        {
            // For a collection the child is only a wrapper, and each element inside it becomes one
            // item, in written order.
            foreach (var grandchild in child.Children)
            {
                steps.Add(target, member, Make(grandchild, member.Item, scope, owner));
            }
        }
    }

    private void Put(object target, TemplateMember holder, object item)
    {
        if (holder.Item == null)
        {
            steps.Set(target, holder, item);
        }
        else
        {
            steps.Add(target, holder, item);
        }
    }

    /// <summary>Returns the member that such a component or record is assigned to, preferring a list to a single value.</summary>
    private static TemplateMember? Holder(Type target, string name, Type? component)
    {
        TemplateMember? single = null;
        foreach (var member in TemplateMember.All(target))
        {
            var held = member.Item ?? member.Type;
            // Members of type object are passed over, since they would accept every component and
            // hide the proper one.
            if (held == typeof(object) || !(held.Name == name || (component != null && held.IsAssignableFrom(component))))
            {
                continue;
            }

            if (member.Item != null)
            {
                // The first list ends the search, even if a single-value member came earlier; that
                // one is returned only when no list fits.
                return member;
            }

            single ??= member;
        }

        return single;
    }

    /// <summary>
    /// The declared type decides the route. For a component the element's name picks the actual
    /// type, whereas a record is always created as the declared type itself, which therefore needs
    /// a parameterless constructor.
    /// </summary>
    private object? Make(TemplateElement element, Type type, TemplateScope scope, SceneObject owner)
    {
        if (typeof(Component).IsAssignableFrom(type))
        {
            return BuildComponent(element, scope, owner);
        }

        var record = steps.Make(type, static type => Activator.CreateInstance(type, nonPublic: true)!);
        Fill(record, element, scope, owner);
        return record;
    }

    private void Set(object target, TemplateMember member, TemplateSetting setting)
    {
        if (member.Type == typeof(TemplateEvent) || (member.Type.IsGenericType && member.Type.GetGenericTypeDefinition() == typeof(TemplateEvent<>)))
        {
            // Binding waits for SettleNext whatever the value looks like.
            _later.Add(() => TemplateBinding.Bind(library, steps, target, member, setting));
        }
        else if (TemplateReader.IsSimple(member.Item ?? member.Type) || !setting.Value.Contains('#'))
        {
            // A type that IsSimple accepts is read at once even if its value contains '#'.
            SetNow(target, member, setting);
        }
        else
        {
            _later.Add(() => SetNow(target, member, setting));
        }
    }

    private void SetNow(object target, TemplateMember member, TemplateSetting setting)
    {
        var value = member.Item == null ? _reader.Read(setting.Value, member.Type, setting) : _reader.ReadList(member, setting);
        if (value != null)
        {
            steps.Set(target, member, value);
        }
        else
        {
            // One unreadable value exempts the whole target from the check for required fields;
            // the member keeps what it had.
            _faulty.Add(target);
        }
    }
}
