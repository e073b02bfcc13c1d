// The song list of the older menus, for one category or for the player's favourites: it fills recycled rows, and plays
// and buys their songs. While "TUTORIAL_BUY_PREMIUM_SONG" is 1 it points at the cheapest song for diamonds, and gives
// the player what he lacks for it, once.
#pragma once
#include "ui/songs/legacy/SongItemView.h"

namespace engine {
class ScrollView;
}

namespace songcards {

class WrapSongList;

class SongListView : public Component {
public:
    using Song = SongItemView::Song;
    using Row = Ref<SongItemView>;
    static constexpr auto TUTORIAL = "TUTORIAL_BUY_PREMIUM_SONG";

    virtual void UpdateSongsList();
    virtual void Initialize();
    virtual void OnSongItemNeedInitialized(Ref<SceneObject> object, int wrapIndex, int realIndex);
    virtual void RefreshSongList();
    void RefreshScreenView();
    void SyncNewLevelRanking(const app::Message&) { RefreshScreenView(); }
    int ConvertFromScrollIndexToDataIndex(int index) const;
    int GetLevelInCategory() const { return datasong.empty() ? 0 : datasong.front()->levelUnlock; }

    void OnSongItemClicked(Song song);
    void PlaySong(const Song& song);
    void OnTryToBuySong(Row row);

    void TutorialStep(int step);
    void TutorialStep1();
    Routine TutorialStep2();
    int GetIndexPremiumSong();

    int indexCategory = 0;  // 0: the favourites
    std::vector<Song> datasong;
    std::vector<Row> listSongItemViews;
    Vector2 posPoint;  // of the tutorial's finger, from the middle of the screen
    int currentStep = 0;
    Callback<Vector2, int> setPosPointTutorial;

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<SongListView>& t);

protected:
    void ShowSongs(std::vector<Song> songs);
    virtual int RowCategory() const { return indexCategory; }

    bool needUpdate = false;  // rebuild, also when the number of songs is the same

private:
    void OnReset(const app::Message&);
    void EndTutorial();

    Ref<WrapSongList> itemScrollList;
    Ref<ScrollView> scrollview;
    Ref<SceneObject> posSongList;  // measures places for the finger
    std::vector<Ref<Toggle>> toggleOnboarding;

    bool shouldProcessSongItemClick = true;  // until a song starts
    bool isInitialized = false;
    bool tutorialmode = false;
    int itemSize = 0;  // songs at the last rebuild
};

}  // namespace songcards
