/*
 * Leads from the tap on a welcome screen to the first song. PlaySong logs the tap and hands over
 * to AskPermission, which either goes on at once or opens the permission popup and goes on when
 * that reports back. The state moves from Waiting through Asking to Gone, and CanPlay reads it to
 * refuse further taps. The static functions stand apart from this state: they write the markers
 * and the first song, and clear away the splash screen.
 */
#include "ui/navigation/tutorials/welcome/FirstSongStart.h"

#include "analytics/AnalyticsHelper.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/GameSettingInitial.h"
#include "engine/data/Settings.h"
#include "engine/device/Permissions.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/home/splash/SplashSceneUGUI.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/cover/SmoothSwichScene.h"
#include "ui/navigation/stack/SSSceneManager.h"

namespace navigation {

using analytics::AnalyticsHelper;

bool FirstSongStart::CanPlay() const {
    // Waiting accepts a tap and Gone refuses it; only Asking has to look at whether the popup is
    // still there or the stack is busy.
    if (state != State::Asking) return state == State::Waiting;
    const Ref<SSSceneManager> stack = *SSSceneManager::m_Instance;
    return !stack || (!stack->M_IsBusy() && !stack->IsSceneActive(GetName(Scenes::ConfirmPermission)));
}

void FirstSongStart::PlaySong(const Ref<Tracked>& owner, Callback<> go) {
    if (!CanPlay()) return;
    LogFunnel(AnalyticsHelper::EVENT_FUNNEL_7_TUTORIAL_PLAY_CLICK);
    // Event 8 is logged only where the popup is about to follow.
    if (!Permissions::Current().IsGranted(StoragePermission))
        LogFunnel(AnalyticsHelper::EVENT_FUNNEL_8_PERMISSION_START);
    AskPermission(owner, std::move(go));
}

void FirstSongStart::AskPermission(const Ref<Tracked>& owner, Callback<> go) {
    if (Permissions::Current().IsGranted(StoragePermission)) {
        // Set before go runs, so that a tap arriving meanwhile is already refused.
        state = State::Gone;
        return go();
    }
    state = State::Asking;
    // Bound to the owner because the lambda keeps a bare pointer to this object, which is the
    // owner's member.
    const Callback<> requestCompleted(owner, [this, go] {
        state = State::Gone;
        go();
    });
    SceneManager::Instance()->OpenPopup(Scenes::ConfirmPermission, requestCompleted);
}

void FirstSongStart::LogFunnel(const char* event) const {
    if (funnel == Funnel::Everybody || player::GlobalService::Instance()->IsNewUser())
        AnalyticsHelper::LogNormalAnalytic(event, "from", from);
}

void FirstSongStart::SaveMarkers() {
    AnalyticsHelper::LogOnBoarding("Play Song");
    Settings::SetInt(config::GameConst::Onboading, 1);
    Settings::Flush();
}

void FirstSongStart::NoteAsFirstPlayed(const Song& song) {
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    const auto row = catalogue ? catalogue->GetSongDataItemById(song->id) : nullptr;
    const auto service = player::PlayerDataService::Instance();
    auto& firstPlayed = service->GetPlayerData()->SyncLocalData()->songFirstPlayed;
    // Cleared even when the catalogue has no row for the song; the list is then saved empty.
    firstPlayed.clear();
    if (row) firstPlayed.push_back(row->lykID);
    service->ForceSave(true);
}

FirstSongStart::Song FirstSongStart::FirstOfCatalogue() {
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    return catalogue && !catalogue->IsEmpty() ? catalogue->records.front() : nullptr;
}

Routine FirstSongStart::TakeOverFromSplash() {
    if (const auto splash = *home::SplashSceneUGUI::me) splash->CalculateLoadingProgress();
    co_await NextFrame();
    SmoothSwichScene::Instance()->Show(false, 0.2f);
    // Looked up again rather than kept from above, since the splash screen may have gone during
    // the frame between.
    if (const auto splash = *home::SplashSceneUGUI::me) Destroy(splash->Object());
    config::GameSettingInitial::isRunAsyncLoadingScreen = false;
}

}  // namespace navigation
