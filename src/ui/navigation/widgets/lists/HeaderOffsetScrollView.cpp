/*
 * Passes the header's size to the handler beside the scroll view, which makes the room, and
 * forwards scrolling and changes of state to the registered items. Both the handler and the items
 * are found at creation; more items can be added later. While the header is disabled its size is
 * given as zero and scrolling is not passed on.
 */
#include "ui/navigation/widgets/lists/HeaderOffsetScrollView.h"

namespace navigation {

REGISTER_COMPONENT(HeaderOffsetScrollView);

void HeaderOffsetScrollView::Describe(TypeBuilder<HeaderOffsetScrollView>& t) {
    using H = HeaderOffsetScrollView;
    t.Base<Component>();
    t.Fields<&H::_scrollView, &H::_headerRect, &H::_headerPrefab, &H::_onScrollHandlerObjects>();
    t.Operations<&H::DisableHeader, &H::EnableHeader>();
}

void HeaderOffsetScrollView::OnCreate() {
    // Empty entries and objects without such a handler are passed over.
    for (const auto& object : _onScrollHandlerObjects)
        if (const auto item = object ? object->GetComponent<IScrollViewHeaderItemHandler>() : nullptr)
            AddOnScrollHandler(item);
    _scrollViewHeaderHandler = _scrollView->GetComponent<IScrollViewHeaderHandler>();
    if (_scrollViewHeaderHandler) _scrollViewHeaderHandler->AddHeaderPrefab(_headerPrefab, _headerRect->Size());
    _scrollView->OnScrolled.Add(this, &HeaderOffsetScrollView::OnScroll);
}

void HeaderOffsetScrollView::OnStart() {
    // The size is given again at the start, but not if the header was disabled before then, or its
    // room would come back.
    if (_headerState == HeaderState::Enabled && _scrollViewHeaderHandler)
        _scrollViewHeaderHandler->UpdateHeaderSize(_headerRect->Size());
}

void HeaderOffsetScrollView::AddOnScrollHandlers(const std::vector<Item>& handlers) {
    for (const auto& handler : handlers) AddOnScrollHandler(handler);
}

void HeaderOffsetScrollView::RemoveOnScrollHandlers(const std::vector<Item>& handlers) {
    for (const auto& handler : handlers) RemoveOnScrollHandler(handler);
}

// A copy, for one who is told may leave.
std::vector<HeaderOffsetScrollView::Item> HeaderOffsetScrollView::Items() {
    // References that have become null are dropped here, so the callers can use each entry without
    // a test.
    std::erase(_headerOnScrollHandlers, nullptr);
    return _headerOnScrollHandlers;
}

void HeaderOffsetScrollView::OnScroll(Vector2 position) {
    if (_headerState == HeaderState::Disabled) return;
    // A scroll position of y = 0.75 becomes 0.25 of the way down; the distance is read from the
    // content itself.
    const ScrollData data{this, position, {1 - position.x, 1 - position.y}, _scrollView->content->AnchoredPosition().y};
    for (const auto& item : Items()) item->OnHeaderScroll(data);
}

void HeaderOffsetScrollView::DisableHeader() {
    _headerState = HeaderState::Disabled;
    if (_scrollViewHeaderHandler) _scrollViewHeaderHandler->UpdateHeaderSize({0, 0});
    for (const auto& item : Items()) item->OnHeaderDisabled();
}

void HeaderOffsetScrollView::EnableHeader() {
    _headerState = HeaderState::Enabled;
    if (_scrollViewHeaderHandler) _scrollViewHeaderHandler->UpdateHeaderSize(_headerRect->Size());
    for (const auto& item : Items()) item->OnHeaderEnabled();
}

}  // namespace navigation
