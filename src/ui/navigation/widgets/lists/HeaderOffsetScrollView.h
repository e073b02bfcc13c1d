// Keeps room for a header at the top of a list, and tells those who lie in that room how far the list has been
// scrolled. The list beside the scroll view makes the room; the header can be folded away and brought back.
#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "ui/navigation/Room.h"

namespace navigation {

class HeaderOffsetScrollView;

struct ScrollData {
    Ref<HeaderOffsetScrollView> ScrollView;
    Vector2 ScrollPosition;  // as ScrollView has it: y is 1 at the top
    Vector2 Percent;         // of the way from there
    float Distance = 0;      // units that the content has gone up
};

class IScrollViewHeaderHandler {
public:
    virtual ~IScrollViewHeaderHandler() = default;
    virtual void AddHeaderPrefab(const Ref<SceneObject>& headerPrefab, Vector2 size) = 0;
    virtual void UpdateHeaderSize(Vector2 size) = 0;
};

class IScrollViewHeaderItemHandler {
public:
    virtual ~IScrollViewHeaderItemHandler() = default;
    virtual void OnHeaderScroll(const ScrollData& data) = 0;
    virtual void OnHeaderEnabled() {}
    virtual void OnHeaderDisabled() {}
};

enum class HeaderState { Enabled = 0, Disabled = 1 };

class HeaderOffsetScrollView : public Component {
public:
    using Item = Ref<IScrollViewHeaderItemHandler>;

    void AddOnScrollHandler(const Item& handler) { _headerOnScrollHandlers.push_back(handler); }
    void RemoveOnScrollHandler(const Item& handler) { std::erase(_headerOnScrollHandlers, handler); }
    void AddOnScrollHandlers(const std::vector<Item>& handlers);
    void RemoveOnScrollHandlers(const std::vector<Item>& handlers);
    void DisableHeader();
    void EnableHeader();  // also after its rectangle has changed

    void OnCreate() override;
    void OnStart() override;
    static void Describe(TypeBuilder<HeaderOffsetScrollView>& t);

    Ref<ScrollView> _scrollView;
    Ref<RectTransform> _headerRect;
    Ref<SceneObject> _headerPrefab;
    std::vector<Ref<SceneObject>> _onScrollHandlerObjects;

private:
    void OnScroll(Vector2 position);
    std::vector<Item> Items();

    std::vector<Item> _headerOnScrollHandlers;
    Ref<IScrollViewHeaderHandler> _scrollViewHeaderHandler;
    HeaderState _headerState = HeaderState::Enabled;
};

}  // namespace navigation
