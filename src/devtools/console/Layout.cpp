/*
 * Builds a tree of UI objects under a current parent, which is kept in a static beside a current
 * colour and an enabled flag. Into, SetColor and GUIEnabled each exchange one of these values and
 * put back the one they found, so scopes must close in the reverse of the order in which they
 * opened. Add and Copy make objects under the current parent and give them their sizes through
 * Fit; the widgets build on these two.
 */
#include "devtools/console/Layout.h"

#include "engine/scene/Scenes.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ScrollView.h"

namespace devtools::Framework {

namespace {

// Sets the value, and gives what puts the old one back.
template <class T>
std::function<void()> Swap(Static<T>& place, T value) {
    // The exchange runs while the capture is made, so the new value already holds when Swap
    // returns. The lambda keeps only a reference to the place, which must outlive it.
    return [&place, before = std::exchange(*place, value)] { *place = before; };
}

void Fit(const Ref<SceneObject>& object, const LayoutOptions& options) {
    object->GetOrAddComponent<RectTransform>();
    const auto element = object->GetOrAddComponent<LayoutElement>();
    element->minWidth = element->preferredWidth = options.width;
    element->minHeight = element->preferredHeight = options.height;
    element->flexibleWidth = options.expandWidth;
    element->flexibleHeight = options.expandHeight;
}

template <class Line>
Ref<SceneObject> Lined(const Ref<SceneObject>& object, const LayoutStyle& style) {
    if (style.background.a > 0) object->AddComponent<Image>()->color = style.background;
    const auto line = object->AddComponent<Line>();
    line->controlWidth = line->controlHeight = true;
    line->expandWidth = std::is_same_v<Line, ColumnLayout>;
    line->spacing = style.spacing;
    line->padding = {style.padding, style.padding, style.padding, style.padding};
    return object;
}

}  // namespace

// Keeps a scroll view and a variable of its maker's alike, whichever changes.
class ScrollPosition : public Component {
public:
    Vector2* position = nullptr;

    void OnLateFrame() override {
        const auto view = GetComponent<engine::ScrollView>();
        // They differ when the maker has written to the variable since the last late frame. At
        // first `written` is empty and equals no value, so the starting position is applied too.
        if (*position != written) {
            // The heights below are right only once the layout has caught up with what was added.
            Object()->Parent()->GetComponent<RectTransform>()->LayoutNow();
            // How far the content can move: 300 high in a view of 100 gives 200, so a wish for 250
            // ends at 200. Content shorter than the view gives 0.
            const float way = std::max(view->content->Height() - view->View()->Height(), 0.0f);
            view->StopMovement();
            view->content->SetAnchoredPosition({0, Clamp(position->y, 0, way)});
        }
        // Read back from the content, so that the maker gets the clamped value and also what the
        // user has scrolled.
        written = *position = view->content->AnchoredPosition();
    }
    static void Describe(TypeBuilder<ScrollPosition>& t) { t.Base<Component>(); }

private:
    std::optional<Vector2> written;
};

void Layout::Scope::Dispose() {
    if (close) std::exchange(close, nullptr)();
}

Layout::Into::Into(const Ref<SceneObject>& into) : Scope(Swap(parent, into)), object(into) {}

// The row is added before Into changes the parent, so it lies in the object that was current until
// then.
Layout::Horizontal::Horizontal(const LayoutStyle& style, const LayoutOptions& options)
    : Into(Lined<RowLayout>(Add("Row", options), style)) {}

Layout::Vertical::Vertical(const LayoutStyle& style, const LayoutOptions& options)
    : Into(Lined<ColumnLayout>(Add("Column", options), style)) {}

Layout::Area::Area(const Rect& rect) : Into(Lined<ColumnLayout>(Add("Area", {}), {})) {
    object->GetComponent<LayoutElement>()->ignoreLayout = true;
    const auto place = object->GetComponent<RectTransform>();
    place->SetAnchors({0, 1});
    place->SetPivot({0, 1});
    place->SetSize(rect.Size());
    // Heights count upwards here, so a rect at 10, 20 is placed at 10, -20.
    place->SetAnchoredPosition({rect.x, -rect.y});
}

Layout::Scroll Layout::ScrollView(Vector2& position, const LayoutStyle& style, const LayoutOptions& options) {
    const auto window = Add("Scroll", options);
    window->AddComponent<Image>()->color = style.background;
    window->AddComponent<RectMask>();

    const auto list = SceneObject::Make("List", window);
    const auto content = list->AddComponent<RectTransform>();
    // Tied to both ends of the window's upper edge with no size added, the list is as wide as the
    // window; its height comes from the fitter. With the pivot at the top it grows downwards.
    content->SetAnchors({0, 1}, {1, 1});
    content->SetPivot({0.5f, 1});
    content->SetSizeDelta({});
    Lined<ColumnLayout>(list, {.padding = style.padding, .spacing = style.spacing});
    list->AddComponent<ContentFitter>()->verticalFit = FitMode::PreferredSize;

    const auto view = window->AddComponent<engine::ScrollView>();
    view->content = content;
    view->movementType = ScrollMovement::Clamped;
    window->AddComponent<ScrollPosition>()->position = &position;
    return Scroll(list);
}

Layout::SetColor::SetColor(Color chosen) : Scope(Swap(color, chosen)) {}
Layout::GUIEnabled::GUIEnabled(bool enabled) : Scope(Swap(isEnabled, enabled)) {}
// One stretching space is added now and another on closing. The second goes to the parent that is
// current then, so this must close before the row or column around it.
Layout::AlignToCenter::AlignToCenter() : Scope(FlexibleSpace) { FlexibleSpace(); }

// ---- widgets

Ref<SceneObject> Layout::Add(const char* name, const LayoutOptions& options) {
    const auto made = SceneObject::Make(name, *parent);
    Fit(made, options);
    return made;
}

Ref<SceneObject> Layout::Copy(const std::string& path, const LayoutOptions& options) {
    const auto made = Instantiate(path, *parent);
    Fit(made, options);
    // Read once, when the copy is made; closing a GUIEnabled scope later does not change the
    // control.
    if (const auto control = made->GetComponent<Control>()) control->interactable = *isEnabled;
    return made;
}

Ref<Label> Layout::Text(const std::string& text, const LayoutOptions& options) {
    const auto label = Add("Text", options)->AddComponent<Label>();
    label->fontSize = 13;
    label->alignment = Alignment::MiddleLeft;
    label->richText = false;
    label->color = *color;
    label->SetText(text);
    return label;
}

Ref<Button> Layout::Key(const std::string& text, Handler<void()> press, const LayoutOptions& options, bool isLit) {
    const auto made = Copy("developer/console_key", options);
    const auto label = made->GetInChildren<Label>(true);
    label->SetText(text);
    label->color = *color;
    const auto key = made->GetComponent<Button>();
    key->OnClick.Add(press);
    Light(key, isLit);
    return key;
}

void Layout::Light(const Ref<Button>& key, bool isLit) { key->Object()->FindChild("Lit")->SetActive(isLit); }

// Both directions are set, so the same call works in a row and in a column.
void Layout::Space(float size) { Add("Space", {.width = size, .height = size}); }
void Layout::FlexibleSpace() { Add("Space", {.width = 0, .height = 0, .expandWidth = true, .expandHeight = true}); }

}  // namespace devtools::Framework
