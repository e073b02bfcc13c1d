// The list in which a room's host chooses its song, with a search by title or artist. It offers every song but those of
// albums and the player's own, locked ones too. It is opened with a PopupData, answers at most once, and closes.
#pragma once
#include "battle/client/ServerPlayerView.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Image;
class InputField;
class ListRow;
class ListView;
}  // namespace engine
namespace songs {
class ConfigSongDataItem;
}

namespace battle {

class OnlineSongItem;

class OnlineSelectSongPopup : public navigation::SVView {
public:
    using Song = Shared<songs::ConfigSongDataItem>;
    struct PopupData {
        Callback<Song, int> OnSongSelected;  // with its place in the list, from 1
        std::optional<std::vector<Shared<ServerPlayerView>>> listPlayer;
    };

    Ref<ListView> songListView;
    Ref<InputField> inputSearchField;
    Ref<SceneObject> clearSearchBtn;
    Ref<Image> dragHandler;  // shows how far the list has been scrolled, and fades

    const std::vector<Song>& Listed() const { return listSong; }
    void OnClearSearchClicked() { StopSearch(); }

    void OnCreate() override;
    void OnSet(const Value& data) override;
    void OnBeforeHide() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<OnlineSelectSongPopup>& t);

private:
    void InitSongList();
    void ShowSongs(std::vector<Song> songs);
    Ref<ListRow> OnGetSongItem(int index);
    void OnItemClicked(Song song, Ref<OnlineSongItem> calledItem);
    void OnSearchChanged(std::string searchText);
    std::vector<Song> FilterSong(std::string_view reg) const;
    void StopSearch();
    void ScrollRect_OnValueChanged(Vector2 position);

    std::vector<Song> listSong, cacheListSong;  // what is shown, and all
    std::optional<PopupData> popupData;
    bool isSelected = false, isSearching = false, isInit = false;
    float scrollHandlerFadeDelay = 0;
    bool stopHandlerAnim = false;
};

}  // namespace battle
