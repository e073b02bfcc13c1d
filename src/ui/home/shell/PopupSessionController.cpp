/*
 * Runs one routine on the first enable, which takes the arrival steps in a fixed order and ends by
 * removing the splash object. If the component is disabled midway, OnDisable stops that routine
 * and removes the splash in its place. Meanwhile scene-change messages keep isLeaving up to date.
 * The news runs as a routine of its own, so that it can be stopped after the main one has ended.
 */
#include "ui/home/shell/PopupSessionController.h"

#include "app/MessageBus.h"
#include "battle/seasons/BattleRankingPromotePopup.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/MenuConfig.h"
#include "engine/data/Settings.h"
#include "events/news/IngamePopupSystem.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "results/SongPackOffer.h"
#include "social/notifications/NotificationDeepLink.h"
#include "ui/home/prompts/RequireUpdatePopupHandler.h"
#include "ui/home/splash/SplashSceneUGUI.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace home {

using app::MessageBus;
using app::MessageBusType;
using navigation::PopupID;
using navigation::SV_Root;

REGISTER_COMPONENT(PopupSessionController);

Static<bool> PopupSessionController::firstOpenSongList{false};

namespace {

void LeaveSplash() {
    if (const auto splash = *SplashSceneUGUI::me) Destroy(splash->Object());
}

}  // namespace

void PopupSessionController::OnEnable() {
    isLeaving = false;
    MessageBus::Subscribe(MessageBusType::OnChangeScene, {this, &PopupSessionController::OnChangeScene});
    // hasBegun is never reset, so a flow that OnDisable cut short is not taken up again at the
    // next enable.
    if (!std::exchange(hasBegun, true)) flow = RunRoutine(Flow());
}

void PopupSessionController::OnDisable() {
    MessageBus::Unsubscribe(MessageBusType::OnChangeScene, {this, &PopupSessionController::OnChangeScene});
    // A flow that has reached its end has already removed the splash itself.
    if (!flow.Running()) return;
    flow.Stop();
    LeaveSplash();
}

// Home stays active for a moment after a song has been tapped, and news that came then would lie over the song.
void PopupSessionController::OnChangeScene(const app::Message& message) {
    // A message that names the current scene clears the flag again, so only a move to another
    // scene counts as leaving.
    isLeaving = message.data.Get<navigation::Scenes>() != navigation::SceneManager::Instance()->CurrentScene;
    if (isLeaving) news.Stop();
}

Routine PopupSessionController::Flow() {
    const auto player = player::PlayerDataService::Instance();
    // This branch waits for nothing and passes over every prompt below. It leaves
    // firstOpenSongList alone, so the news is still due at a later arrival.
    if (player->forceTutorial) {
        player->SetTutorialState(false);
        SV_Root::Instance()->LoadScreen(PopupID::UserProfilerPopup, true);
        MessageBus::Announce({MessageBusType::ForceBGFromTut});
    } else {
        co_await NextFrame();
        RequireUpdatePopupHandler::Instance()->CheckOnce();
        co_await social::NotificationDeepLink::HandleDeeplink();
        const auto before = navigation::SceneManager::Instance()->BeforeScene;
        if (before == navigation::Scenes::ResultUI) results::OfferSongPackWhenDue();
        AskForRating(before);
        if (battle::BattleRankingPromotePopup::CheckShowPopup())
            SV_Root::Instance()->LoadPopup(PopupID::BattleRankingPromotePopup);
        co_await Seconds(1);
        // The exchange stands first and so marks the first arrival even when isLeaving holds the
        // news back. The second of waiting above gives a scene change time to be noticed.
        if (!std::exchange(*firstOpenSongList, true) && !isLeaving)
            news = RunRoutine(events::IngamePopupSystem::ShowAtHome());
    }
    LeaveSplash();
}

// After a song, until the player has answered. Who puts it off is asked again some songs later.
void PopupSessionController::AskForRating(navigation::Scenes before) {
    if (before != navigation::Scenes::ResultUI) return;
    const auto answer = Settings::GetText("rating");
    int songs = 0;  // that have to be played first
    if (answer.empty()) {
        songs = config::ConfigManager::Instance()->configsFrb->rating_pop_up->fist_show;
    } else if (answer == "LATER") {
        // Stored before the message goes out, so the tooltip is announced once and not at each
        // later return.
        if (!Settings::GetInt("showedTooltip")) {
            Settings::SetInt("showedTooltip", 1);
            MessageBus::Announce({MessageBusType::ShowToolTip});
        }
        // With nothing stored the threshold is 2: a count of 1 shows nothing, a count of 2 brings
        // up the popup.
        songs = Settings::GetInt("NUMSONGSLATER", 2);
    } else {
        // Any other stored text counts as a final answer and ends the asking.
        return;
    }
    if (player::GlobalService::Instance()->CountSongStart() >= songs)
        SV_Root::Instance()->LoadPopup(PopupID::RateMessagePopup);
}

}  // namespace home
