// A song's row in the older lists: title, artist and number, the player's stars or crowns, a preview, a favourite
// switch, and a play button or what it takes to open the song. The list that holds it plays and buys, by the row's two
// callbacks. It knows nothing of today's locks: every song with a negative level is open here.
#pragma once
#include "app/MessageBus.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/songs/ItemInSongList.h"

namespace rankings {
class ItemChartControll;
}

namespace songcards {

enum class SongListTabCategory : int { ALL = -2 };

class SongItemView : public ItemInSongList {
public:
    using Song = Shared<songs::ConfigSongDataItem>;

    const Song& Model() const { return model; }
    void SetModel(const Song& song) { model = song; }
    int Index() const { return index; }
    void SetIndex(int number);

    virtual void RefeshItemViewSub() { RefreshItemView(); }
    virtual void LockSong(int level, bool premium, bool unlockWithVideo);
    virtual void RefreshView();      // look and lock
    virtual void RefreshItemView();  // and the preview, and the player's marks
    virtual void SongPlayed() {}
    void RefreshViewLevel(const app::Message&);

    void SetTitle(const std::string& text);
    void SetAnimBtnPlay(bool active);
    void SetNumStars(int n) { SetMarks(n, widgetShowStar, starImages, crownImages); }
    void SetNumCrowns(int n) { SetMarks(n, widgetShowCrow, crownImages, starImages); }
    void HideStarsAndCrowns();
    bool startActive() const;  // marks are seen

    // ---- its controls

    void OnSongItemClicked() { OnSongSelected(model); }
    void OnSongBuyItemClicked();
    void ToggleFavouriteChange();
    void ClickFavorite() {}
    void PlayPreview();
    void ShowLevelRanking();

    static bool IsBought(const std::string& id);

    Callback<Song> OnSongSelected;
    Callback<Ref<SongItemView>> OnTryToBuySong;
    int category = -1;  // of its list; 0 are the favourites
    SongListTabCategory currentSongListTabCategory = SongListTabCategory::ALL;
    bool isLock = false;
    Ref<SceneObject> btnPlaySong, btnBuySong;

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<SongItemView>& t);

protected:
    Song model;
    Ref<Label> lbSongTitle;

private:
    using Marks = std::vector<Ref<Toggle>>;

    bool IsOpen() const;
    bool IsInChartTab() const;
    bool IsPreviewed() const;
    bool IsOfPack() const;
    void ShowBanner();
    void ShowOpen();
    void ShowRequirement(int level);
    void ShowPrice(const std::string& text, bool isInCoins, bool isForVideo = false);
    void ShowPreview(bool isPlaying);
    void SetMarks(int n, const Ref<SceneObject>& container, const Marks& marks, const Marks& others);
    static Routine Reveal(int n, Marks marks);

    app::MessageBus::Listeners Listeners();
    void OnChanged(const app::Message&) { RefeshItemViewSub(); }
    void OnPlayPreview(const app::Message&);
    void OnStopPreview(const app::Message&) { ShowPreview(false); }
    void OnFailToLoadPreview(const app::Message&);
    void OnProgressPreview(const app::Message& message);
    void OnUnlockSongWithVideo(const app::Message& message);

    bool isPreviewShown = false;
    Ref<Label> lbAuthor, lbIndex, priceRuby, lblRequied, lbSafePercent;
    Ref<SceneObject> normalUI, rubyIcon, coinIcon, levelRankingBG, discountSongObj, eventSafeObj;
    Ref<rankings::ItemChartControll> ChartUI;
    Ref<Image> imgBG, uiSpritePreview, uiSpriteProgress, iconBuySongs;
    std::vector<Asset<Sprite>> previewIconName;  // at rest, playing
    std::vector<Asset<Sprite>> iconNameBuySong;  // diamond, video
    Marks starImages, crownImages;
    // These may be none.
    Ref<SceneObject> widgetShowStar, widgetShowCrow, typeBadge, notification, eventSongThumbnalObj;
    Ref<SceneObject> bannerSongStatus;  // its children are HOT and NEW
    Ref<Toggle> favorite;

    int index = 0;
};

// The row of the tabbed list: the title of a new, hot or priced song has a colour of its own.
class SongItemViewFillter : public SongItemView {
public:
    void RefreshView() override;
    static void Describe(TypeBuilder<SongItemViewFillter>& t);

private:
    Color plainName = Color::White, newName = Color::White, hotName = Color::White, premiumColor = Color::White;
};

}  // namespace songcards
