// The shelves of Discover and the two pages below them: all albums, artists or genres, and the songs of one.
//
//     list->Navigate({"ARTIST", "beethoven"}, false);
//
// Which pages are open stands in PlayerDataService (DiscoveryBackup.h), and what is shown follows from that alone. An
// album for diamonds is bought on its page; a free one is a collection whose songs keep their locks.
#pragma once
#include "app/MessageBus.h"
#include "engine/scene/Component.h"
#include "ui/songs/discovery/Collections.h"

namespace engine {
class Label;
class ListRow;
class ListView;
class ScrollView;
}  // namespace engine
namespace home {
class CrossPromoCard;
}
namespace navigation {
class LoadWebImage;
class ScrollerController;
}  // namespace navigation

namespace songcards {

class CollectionRow;

class DiscoveryScrollview : public Component {
public:
    // A kind alone, or with an id. False for any other path, and then nothing changes.
    bool Navigate(const std::vector<std::string>& paths, bool skipAnim);
    // A title that is not empty stands in place of the name.
    bool OpenSongs(DiscoveryKind kind, const std::string& id, const std::string& title = "");
    void OpenAll(std::string kindName);
    bool GoUp();  // false on the shelves
    void GoToTop();
    void Refresh();
    void OnClickBuy();

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<DiscoveryScrollview>& t);

private:
    app::MessageBus::Listeners Listeners();
    void OnTablesChanged(const app::Message&) { Refresh(); }
    void Turn(float from);
    void ShowShelves() const;
    void ShowGrid(DiscoveryKind kind);
    void ShowSongs(const Collection& collection, const std::string& shownTitle) const;
    Ref<ListRow> MakeGridRow(int index) const;
    Ref<ScrollView> ShownScroll() const;
    static void TellPlace(const Collection* collection);

    std::vector<Collection> gridItems;
    std::string gridRow;  // the name of its template
    int perRow = 1;
    bool isAnimated = true;

    // Set by the file.
    Ref<SceneObject> top, page;
    Ref<ScrollView> shelves;
    Ref<CollectionRow> albums, artists, genres;  // each lies in its shelf
    Ref<home::CrossPromoCard> promotion;
    Ref<navigation::LoadWebImage> partyHeader;
    Ref<Label> title, detail, price;
    Ref<SceneObject> buy;
    Ref<ListView> grid;
    Ref<navigation::ScrollerController> list;
};

// Song cards for a list. With its position it also keeps the card that is unfolded.
void ShowAsCards(navigation::ScrollerController& list, std::span<const Shared<songs::ConfigSongDataItem>> songs,
                 bool keepPosition);

}  // namespace songcards
