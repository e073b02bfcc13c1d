/*
 * Each component here adjusts its own object or labels when it is enabled, and nothing polls
 * afterwards. HasSecondLook is the shared test of the flag: CustomUIKpop and the top bar ask it,
 * while the tab button, the level and the song info work without it. The top bar is the one piece
 * that also follows messages, so its visibility comes from two paths, the SetSceneType message and
 * a delayed look at the current tab.
 */
#include "ui/home/looks/CustomUIKpop.h"

#include "app/MessageBus.h"
#include "app/MessagePayloads.h"
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/flags/FeatureConfig.h"
#include "engine/base/Format.h"
#include "engine/data/Settings.h"
#include "engine/motion/After.h"
#include "events/EventChallengeHelper.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/navigation/MergeSceneType.h"

namespace home {

using app::Message;
using app::MessageBus;
using app::MessageBusType;
using config::ConfigManager;
using events::EventChallengeHelper;
using navigation::MergeSceneType;
using player::GlobalService;
using player::PlayerDataService;

REGISTER_COMPONENT(CustomUIKpop);

void CustomUIKpop::Describe(TypeBuilder<CustomUIKpop>& t) {
    t.Base<Component>();
    t.Field<&CustomUIKpop::_isEnabled>();
}

REGISTER_COMPONENT(BtnMenuKpop);

void BtnMenuKpop::Describe(TypeBuilder<BtnMenuKpop>& t) { t.Base<HomeTabButton>(); }

REGISTER_COMPONENT(CustomUITopBarKpop);

void CustomUITopBarKpop::Describe(TypeBuilder<CustomUITopBarKpop>& t) {
    t.Base<Component>();
    t.Field<&CustomUITopBarKpop::_delayTime>();
}

REGISTER_COMPONENT(LevelUIKpop);

void LevelUIKpop::Describe(TypeBuilder<LevelUIKpop>& t) {
    t.Base<Component>();
    t.Fields<&LevelUIKpop::_txtLevel, &LevelUIKpop::_txtExp>();
}

REGISTER_COMPONENT(SongInfoLoadingKpop);

void SongInfoLoadingKpop::Describe(TypeBuilder<SongInfoLoadingKpop>& t) {
    using S = SongInfoLoadingKpop;
    t.Base<Component>();
    t.Fields<&S::_songName, &S::_authorName, &S::_loadWebImage>();
}

namespace {

bool HasSecondLook() { return app::Singleton::FeatureConfig()->CustomUIKpop.IsEnabled(); }

}  // namespace

// With the flag on, an object whose _isEnabled is true stays and one left at false goes; with the
// flag off it is the other way round. A pair of objects with opposite values therefore shows
// exactly one of the two looks.
void CustomUIKpop::OnEnable() { Object()->SetActive(HasSecondLook() == _isEnabled); }

void BtnMenuKpop::OnEnable() {
    HomeTabButton::OnEnable();
    // The setting is read but not written here, so the announcement is repeated at every enable as
    // long as it reads 0 and a challenge is available.
    if (Settings::GetInt(EventChallengeHelper::FIRST_SHOW_KEY) == 0 && EventChallengeHelper::AvailableChallenge() > 0)
        MessageBus::Announce({MessageBusType::ShowBotButtomNotification,
                              app::BotItemNotificationData{MergeSceneType::BATTLE_MODE, true}});
}

void CustomUITopBarKpop::OnCreate() {
    if (!HasSecondLook()) return;
    // Subscribed at creation and not in OnEnable, because the handler switches off the very object
    // it belongs to. A subscription that ended with OnDisable could not bring the bar back on the
    // return to HOME.
    MessageBus::Subscribe(MessageBusType::SetSceneType,
                          {this, [this](const Message& message) {
                               Object()->SetActive(message.data.Get<MergeSceneType>() == MergeSceneType::HOME);
                           }});
}

void CustomUITopBarKpop::OnEnable() {
    if (!HasSecondLook()) return;
    // Looks up the tab itself instead of waiting for the next SetSceneType message. NONE means
    // that no tab is known yet, and the bar is then left as it is.
    After(this, _delayTime, [this] {
        const auto tab = ConfigManager::Instance()->CurrentSceneType();
        if (tab != MergeSceneType::NONE) Object()->SetActive(tab == MergeSceneType::HOME);
    });
}

void LevelUIKpop::OnEnable() {
    const auto profile = PlayerDataService::Instance()->GetPlayerData();
    if (_txtLevel) _txtLevel->SetText(profile->LevelNew());
    // With 40 points of 100 this reads "40/100 EXP". The text is a snapshot, renewed at the next
    // enable.
    if (_txtExp) _txtExp->SetText(Format("{0}/{1} EXP", profile->xp, profile->NextLevelXP()));
}

void SongInfoLoadingKpop::OnEnable() {
    const auto song = GlobalService::Instance()->CurrentSongPlay();
    // Without a current song the labels and the cover keep what they last held.
    if (!song) return;
    _loadWebImage->ForceUpdateImgUrl(song->squareCover);
    _songName->SetText(song->songName);
    _authorName->SetText(song->singerName);
}

}  // namespace home
