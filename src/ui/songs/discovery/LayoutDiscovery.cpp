/*
 * Joins the shelves and the search of the panel and turns messages and the back key into calls on
 * the two. A wish for the search is kept in a static flag, so it can be made before a panel
 * exists; OnFrame grants it once the shelves are on screen. Closing the panel closes the search
 * too and clears the section held by PlayerDataService.
 */
#include "ui/songs/discovery/LayoutDiscovery.h"

#include "player/profile/PlayerDataService.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/songs/discovery/DiscoveryScrollview.h"
#include "ui/songs/discovery/SearchLayout.h"

namespace songcards {

using app::Message;
using app::MessageBus;
using app::MessageBusType;

REGISTER_COMPONENT(LayoutDiscovery);

void LayoutDiscovery::Describe(TypeBuilder<LayoutDiscovery>& t) {
    using L = LayoutDiscovery;
    t.Base<Component>();
    t.Fields<&L::scrollview, &L::search>();
    t.Operations<&L::OnOpen, &L::OnClose>();
}

void LayoutDiscovery::OpenSearch() {
    // Set here as well as by the message below, since without a panel there is no listener of this
    // class to set it.
    isSearchWanted = true;
    MessageBus::Announce({MessageBusType::SetSceneType, navigation::MergeSceneType::DISCOVERY});
    MessageBus::Announce({MessageBusType::OnDiscoverySearch});
}

// It hears these while another tab shows, too.
void LayoutDiscovery::OnCreate() {
    MessageBus::Subscribe({{MessageBusType::ClearStateDiscovery, {this, [this](const Message&) { Clear(); }}},
                           {MessageBusType::OnDiscoverySearch, {this, [](const Message&) { isSearchWanted = true; }}},
                           {MessageBusType::ShowCategory, {this, &LayoutDiscovery::OnShowCategory}}});
}

void LayoutDiscovery::OnFrame() {
    // The visibility test stands first, so a hidden panel leaves the flag set for later; the
    // exchange then grants the wish once.
    if (!scrollview->Object()->IsActiveInScene() || !std::exchange(*isSearchWanted, false)) return;
    scrollview->GoToTop();
    search->Open();
}

void LayoutDiscovery::OnOpen() { scrollview->Refresh(); }

// Songs that start elsewhere are not Discover's.
void LayoutDiscovery::OnClose() {
    search->Close();
    player::PlayerDataService::Instance()->DiscoverySection.clear();
}

void LayoutDiscovery::Clear() {
    search->Close();
    scrollview->GoToTop();
}

void LayoutDiscovery::OnShowCategory(const Message& message) {
    const auto* items = message.data.Exactly<std::vector<Value>>();
    // Takes a list of three or more items whose first names a known kind; a message with other
    // data is ignored.
    const auto kind = items && items->size() >= 3 ? KindCalled((*items)[0].ToText()) : std::nullopt;
    if (kind) scrollview->OpenSongs(*kind, (*items)[1].ToText(), (*items)[2].ToText());
}

// A page that a link has opened lies over the search.
void LayoutDiscovery::PressedBackKey() {
    if (scrollview->GoUp()) return;
    if (search->IsOpen()) return search->Close();
    MessageBus::Announce({MessageBusType::SetSceneType, navigation::MergeSceneType::HOME});
}

}  // namespace songcards
