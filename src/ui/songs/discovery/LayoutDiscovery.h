// Discover, the panel behind the first door: the search, and the shelves with their pages. This is what home talks to.
// The back key closes the search, then goes up step by step, and last to the songs.
//
// ShowCategory carries a kind ("ALBUM", "ARTIST", "GENRE"), an id and a title.
#pragma once
#include "app/MessageBus.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "ui/songs/Room.h"

namespace songcards {

class DiscoveryScrollview;
class SearchLayout;

class LayoutDiscovery : public Component {
public:
    // To Discover with the search open, also when the panel has yet to be made.
    static void OpenSearch();
    void PressedBackKey();

    void OnOpen();  // the tab is entered
    void OnClose();
    void OnCreate() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<LayoutDiscovery>& t);

private:
    void Clear();
    void OnShowCategory(const app::Message& message);

    static inline Static<bool> isSearchWanted{false};
    Ref<DiscoveryScrollview> scrollview;
    Ref<SearchLayout> search;
};

}  // namespace songcards
