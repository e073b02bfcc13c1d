#include "social/shortcuts/ReturnSteps.h"

#include "app/MessageBus.h"
#include "player/session/GlobalService.h"
#include "social/shortcuts/AppShortcutsReturnService.h"
#include "social/shortcuts/ReturnPopups.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace social {

namespace {

using app::MessageBus;
using app::MessageBusType;
using navigation::PopupID;
using ReturnService = AppShortcutsReturnService;
using ReturnOrder = AppShortcutsReturnUIProgressOrder;

Shared<ReturnService> Returns() { return app::KeshGDKServiceLoader::GetService<ReturnService>(); }

class ReturnStep : public navigation::IUIProgress, public Tracked {
public:
    ReturnStep(ReturnOrder order, const char* name) : order(order), name(name) {
        // On the way to a song popups that wait are dropped. Without its answer the chain would stand still.
        MessageBus::Subscribe(MessageBusType::OnMergeSceneShowLoading,
                              {this, [this](const app::Message&) { isDropped = true; }});
        MessageBus::Subscribe(MessageBusType::OnSceneLoaded,
                              {this, [this](const app::Message&) {
                                   const auto scene = navigation::SceneManager::Instance()->CurrentScene;
                                   if (!navigation::IsGamePlay(scene) && std::exchange(isDropped, false)) ask();
                               }});
    }
    int Order() const override { return int(order); }
    std::string Name() const override { return name; }

protected:
    void Show(PopupID popup, const Value& model) {
        isDropped = false;
        ask = {this, [=] { navigation::SV_Root::Instance()->LoadPopup(popup, model); }};
        ask();
    }
    // What a popup's answer does: the chain ends when a song begins.
    void PlayOrGoOn(const ReturnService::Song& song, const char* playType, const Callback<bool>& next) {
        ask = {};
        if (song) {
            player::GlobalService::Instance()->SetSongToPlay(song, song->ActionPhase, player::GAME_PLAY_MODE::NORMAL,
                                                             "app_shortcut_return", playType);
            navigation::SceneManager::Instance()->SetSmoothChangeToMainGame();
        }
        next(!song);
    }
    Callback<bool> Offering(const ReturnService::Song& song, const char* playType, const Callback<bool>& next) {
        return {this, [=, this](bool userWantToPlay) { PlayOrGoOn(userWantToPlay ? song : nullptr, playType, next); }};
    }

private:
    ReturnOrder order;
    const char* name;
    Callback<> ask;  // for the popup, until it has answered
    bool isDropped = false;
};

struct AppShortcutsReturnShowFSUIProgress : ReturnStep {
    AppShortcutsReturnShowFSUIProgress() : ReturnStep(ReturnOrder::ShowFSProgress, "AppShortcut_ShowFSProgress") {}
    void OnProgress(Callback<bool> next) override { next(true); }
};

struct AppShortcutsReturnShowGiftRewardPopupUIProgress : ReturnStep {
    AppShortcutsReturnShowGiftRewardPopupUIProgress()
        : ReturnStep(ReturnOrder::ShowGiftRewardPopup, "AppShortcut_ShowGiftRewardPopupUIProgress") {}

    void OnProgress(Callback<bool> next) override {
        if (!Returns()->IsNeedShowGiftRewardPopup()) return next(true);
        const auto song = ReturnService::NextSongWillUnlock();
        ReturnService::CompleteGiftReward();
        Show(PopupID::AppShortcutsReturn_GiftRewardPopup,
             GiftRewardPopupModel{Offering(song, "quick_action", next), song->squareCover, song->songName, song});
        songs::PlaySongPreviewManager::Instance()->PlayPreview(song);
    }
};

struct AppShortcutsReturnShowMissionPopupUIProgress : ReturnStep {
    AppShortcutsReturnShowMissionPopupUIProgress()
        : ReturnStep(ReturnOrder::ShowMissionPopup, "AppShortcut_ShowMissionPopupUIProgress") {}

    void OnProgress(Callback<bool> next) override {
        if (!Returns()->IsNeedShowMissionPopup()) return next(true);
        MissionPopupModel model{.oldValue = ReturnService::Record().lastSongCountShowInPopup,
                                .newValue = ReturnService::CurrentSongPlayed(),
                                .targetValue = ReturnService::TotalSongNeedToPlay()};
        ReturnService::UpdateLastSongCountShowInPopup();
        model.showRewardPopup = Returns()->IsNeedShowMissionRewardPopup();
        model.onClose = {this, [this, next, isDone = model.showRewardPopup](bool userWantToPlay) {
                             const auto song =
                                 userWantToPlay && !isDone ? ReturnService::GetSuggestedSongToPlay() : nullptr;
                             PlayOrGoOn(song, "quick_action_mission", next);
                         }};
        Show(PopupID::AppShortcutsReturn_MissionPopup, model);
    }
};

struct AppShortcutsReturnShowMissionRewardPopupUIProgress : ReturnStep {
    AppShortcutsReturnShowMissionRewardPopupUIProgress()
        : ReturnStep(ReturnOrder::ShowMissionRewardPopup, "AppShortcut_ShowMissionRewardPopupUIProgress") {}

    void OnProgress(Callback<bool> next) override {
        if (!Returns()->IsNeedShowMissionRewardPopup()) return next(true);
        const auto song = ReturnService::NextSongWillUnlock();
        ReturnService::CompleteMissionReward();
        Show(PopupID::AppShortcutsReturn_MissionRewardPopup,
             MissionRewardPopupModel{Offering(song, "quick_action_mission", next), song->squareCover, song->songName,
                                     song});
        songs::PlaySongPreviewManager::Instance()->PlayPreview(song);
    }
};

}  // namespace

AppShortcutsReturnUIProgress::AppShortcutsReturnUIProgress()
    : steps{MakeShared<AppShortcutsReturnShowFSUIProgress>(),
            MakeShared<AppShortcutsReturnShowGiftRewardPopupUIProgress>(),
            MakeShared<AppShortcutsReturnShowMissionPopupUIProgress>(),
            MakeShared<AppShortcutsReturnShowMissionRewardPopupUIProgress>()} {
    for (const auto& step : steps) _uiProgressManager.AddUIProgress(step.Get());
}

void AppShortcutsReturnUIProgress::OnProgress(Callback<bool> continueCallback) {
    const auto service = Returns();
    if (!service || std::exchange(service->IsProcessing, true)) return continueCallback(true);
    service->FetchMissed();
    _uiProgressManager.ExecuteAllUIProgress({this, [continueCallback](bool) {
                                                 if (const auto service = Returns()) service->IsProcessing = false;
                                                 continueCallback(true);
                                             }});
}

}  // namespace social
