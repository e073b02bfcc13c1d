// The oldest home, scene "LegacyHome": the song played last, the hot and the new songs as rows, friends, a tip and a
// few buttons. Only the developers' panel opens it.
#pragma once
#include "app/MessageBus.h"
#include "config/ViewRecords.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/home/Room.h"
#include "ui/navigation/SSController.h"
#include "ui/navigation/Scenes.h"

namespace rankings {
class LeaderBoardHome;
}
namespace songcards {
class SongItemView;
}

namespace home {

// One song and the label with its title. The song can be changed only through SetModel, which
// keeps the two in step.
class LastPlayItem : public Component {
public:
    using Song = Shared<songs::ConfigSongDataItem>;

    const Song& Model() const { return model; }
    void SetModel(const Song& song);
    static void Describe(TypeBuilder<LastPlayItem>& t);

private:
    Song model;
    Ref<Label> lbSongTitle;
};

// More crowns first, then more stars.
struct UserCollectComparer {
    static int Compare(const config::UserCollectGrownModel& a, const config::UserCollectGrownModel& b);
};

class HomeSceneController : public navigation::SSController {
public:
    using Song = Shared<songs::ConfigSongDataItem>;
    using Row = Ref<songcards::SongItemView>;

    // Filled by OnStart, so it must not be relied on before the screen has started once.
    static inline Static<Ref<HomeSceneController>> instance;

    void SpawnSongsItem();
    void RefreshListView();
    void refeshItem();
    void OnSongItemClicked(Song song);
    // The song must not be null, since its ActionPhase is read here and serves as the theme. Calls
    // after the first in one visit do nothing, because Play holds them back.
    void PlaySong(const Song& song) { Play(song, song->ActionPhase); }
    void OnTryToBuySong(Row row);

    void ReplayLastSong();
    void ShowRewardedVideo();
    // Both buttons open the same scene. Only the source text sent to analytics tells them apart.
    void OnlineTap() { OpenBattle("Battle_From_Home"); }
    void OnlineTapbelow() { OpenBattle("Battle_From_Home_Below"); }
    void OpenCrossPromotionInHome();
    void OpenSetting() {}
    void OnClickLikeFanpage() {}
    void RefreshLoginButton();
    void CheckOnlineOn();

    // Filled by SpawnSongsItem in the order of the catalogue and walked by refeshItem. Both are
    // empty until the first frame after the start has passed.
    std::vector<Row> listHotSongItems, listNewSongItems;

    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnKeyBack() override;
    static void Describe(TypeBuilder<HomeSceneController>& t);

private:
    Routine SpawnSoon();
    void Play(const Song& song, const std::string& theme);
    void OpenBattle(const std::string& from);
    void OnLoggedinStatusChanged(const app::Message&);
    // The counterpart of "showtoright" in OnEnable. The target scene is ignored, so the screen
    // leaves the same way for each one.
    void OnSceneChange(navigation::Scenes) { anmController->SetTrigger("hidetoleft"); }
    // Null when there is neither a last played song nor any song in the record list.
    static Song LastSong();

    Ref<rankings::LeaderBoardHome> leaderBoardHome;
    Ref<LastPlayItem> itemLastPlay;
    Ref<RectTransform> uiTable;
    // SpawnSongsItem chooses one of the two by a stored setting and uses it for all rows.
    Row rowTemplate, filteredRowTemplate;
    Ref<SceneObject> emptyPref, ojbOnline;
    Ref<Animator> anmController;
    // These may be none.
    Ref<SceneObject> goLoginFacebook, goInviteFriend, TipsObj;
    Ref<Label> lbRubyFanpage, lbTips;

    bool shouldProcessSongItemClick = true;  // until a song starts
};

}  // namespace home
