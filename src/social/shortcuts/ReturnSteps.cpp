/*
 * Runs a small chain that offers a given song, shows how far the mission has come and hands over
 * its reward. A step with nothing to show calls next at once; otherwise it opens a popup whose
 * callback calls next later. Songs already given wait in static slots until answered, while the
 * service's IsProcessing flag and onEnd belong to the run in progress. End releases both, whether
 * the chain finishes or a song cuts it short.
 */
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

using navigation::PopupID;
using ReturnService = AppShortcutsReturnService;
using ReturnOrder = AppShortcutsReturnUIProgressOrder;

// This may be null. The outer OnProgress checks for that before it starts the steps, which is why
// they use the result directly.
Shared<ReturnService> Returns() { return app::KeshGDKServiceLoader::GetService<ReturnService>(); }

class ReturnStep : public navigation::IUIProgress, public Tracked {
public:
    ReturnStep(ReturnOrder order, const char* name) : order(order), name(name) {}
    int Order() const override { return int(order); }
    std::string Name() const override { return name; }

protected:
    // Given, but its popup has not been answered yet. When a song begins before that, the next chain shows it.
    using Gift = Static<ReturnService::Song>;

    // None when nothing is due.
    static ReturnService::Song Take(Gift& gift, bool (ReturnService::*isDue)(), void (*give)()) {
        // A song still waiting in the slot is shown again without asking the service, so it is not
        // given twice. The song is noted before give() runs, because once it is open the next
        // locked song is a different one.
        if (!*gift && ((*Returns()).*isDue)()) {
            gift = ReturnService::NextSongWillUnlock();
            give();
        }
        return *gift;
    }
    // The callback outlives this call and keeps a reference to the slot, so the slot must be
    // static. It is emptied as soon as the popup answers, whatever the answer, and the song is not
    // offered again.
    Callback<bool> Offering(Gift& gift, const char* playType, const Callback<bool>& next) {
        return {this, [=, &gift](bool userWantToPlay) {
                    const auto song = std::exchange(*gift, nullptr);
                    PlayOrGoOn(userWantToPlay ? song : nullptr, playType, next);
                }};
    }
    // What a popup's answer does: the chain ends when a song begins, and before it does.
    static void PlayOrGoOn(const ReturnService::Song& song, const char* playType, const Callback<bool>& next) {
        // A null song means that the chain goes on. That covers a refusal as well as a wish to
        // play for which no song was found.
        next(!song);
        if (!song) return;
        player::GlobalService::Instance()->SetSongToPlay(song, song->ActionPhase, player::GAME_PLAY_MODE::NORMAL,
                                                         "app_shortcut_return", playType);
        navigation::SceneManager::Instance()->SetSmoothChangeToMainGame();
    }

private:
    ReturnOrder order;
    const char* name;
};

struct AppShortcutsReturnShowFSUIProgress : ReturnStep {
    AppShortcutsReturnShowFSUIProgress() : ReturnStep(ReturnOrder::ShowFSProgress, "AppShortcut_ShowFSProgress") {}
    void OnProgress(Callback<bool> next) override { next(true); }
};

struct AppShortcutsReturnShowGiftRewardPopupUIProgress : ReturnStep {
    AppShortcutsReturnShowGiftRewardPopupUIProgress()
        : ReturnStep(ReturnOrder::ShowGiftRewardPopup, "AppShortcut_ShowGiftRewardPopupUIProgress") {}

    void OnProgress(Callback<bool> next) override {
        const auto song = Take(gift, &ReturnService::IsNeedShowGiftRewardPopup, &ReturnService::CompleteGiftReward);
        if (!song) return next(true);
        navigation::SV_Root::Instance()->LoadPopup(
            PopupID::AppShortcutsReturn_GiftRewardPopup,
            GiftRewardPopupModel{Offering(gift, "quick_action", next), song->squareCover, song->songName, song});
        // On this path the song is never null, since the step has already passed on when Take gave
        // none.
        songs::PlaySongPreviewManager::Instance()->PlayPreview(song);
    }

    // The outer step has several subclasses, and each instance builds its own steps. They share
    // this slot, so a gift left unanswered on one screen can be shown on another.
    static inline Gift gift;
};

struct AppShortcutsReturnShowMissionPopupUIProgress : ReturnStep {
    AppShortcutsReturnShowMissionPopupUIProgress()
        : ReturnStep(ReturnOrder::ShowMissionPopup, "AppShortcut_ShowMissionPopupUIProgress") {}

    void OnProgress(Callback<bool> next) override {
        if (!Returns()->IsNeedShowMissionPopup()) return next(true);
        // The old and new counts are read before the record is updated, or the bar would have no
        // distance to travel. With 1 shown last time and 2 played of 3, it moves from 1 to 2.
        MissionPopupModel model{.oldValue = ReturnService::Record().lastSongCountShowInPopup,
                                .newValue = ReturnService::CurrentSongPlayed(),
                                .targetValue = ReturnService::TotalSongNeedToPlay()};
        ReturnService::UpdateLastSongCountShowInPopup();
        model.showRewardPopup = Returns()->IsNeedShowMissionRewardPopup();
        // When the reward is due the answer is ignored and the chain moves on to the reward step.
        // Otherwise the suggested song is looked up when the popup answers, not when it opens.
        model.onClose = {this, [next, isDone = model.showRewardPopup](bool userWantToPlay) {
                             const auto song =
                                 userWantToPlay && !isDone ? ReturnService::GetSuggestedSongToPlay() : nullptr;
                             PlayOrGoOn(song, "quick_action_mission", next);
                         }};
        navigation::SV_Root::Instance()->LoadPopup(PopupID::AppShortcutsReturn_MissionPopup, model);
    }
};

struct AppShortcutsReturnShowMissionRewardPopupUIProgress : ReturnStep {
    AppShortcutsReturnShowMissionRewardPopupUIProgress()
        : ReturnStep(ReturnOrder::ShowMissionRewardPopup, "AppShortcut_ShowMissionRewardPopupUIProgress") {}

    void OnProgress(Callback<bool> next) override {
        // This step is ordered right after the mission popup, so a mission that has just shown its
        // full bar is followed by its reward in the same chain.
        const auto song =
            Take(gift, &ReturnService::IsNeedShowMissionRewardPopup, &ReturnService::CompleteMissionReward);
        if (!song) return next(true);
        navigation::SV_Root::Instance()->LoadPopup(PopupID::AppShortcutsReturn_MissionRewardPopup,
                                                   MissionRewardPopupModel{Offering(gift, "quick_action_mission", next),
                                                                           song->squareCover, song->songName, song});
        songs::PlaySongPreviewManager::Instance()->PlayPreview(song);
    }

    // The reward has a slot apart from the gift's, so one waiting song does not hide the other.
    static inline Gift gift;
};

}  // namespace

AppShortcutsReturnUIProgress::AppShortcutsReturnUIProgress()
    : steps{MakeShared<AppShortcutsReturnShowFSUIProgress>(),
            MakeShared<AppShortcutsReturnShowGiftRewardPopupUIProgress>(),
            MakeShared<AppShortcutsReturnShowMissionPopupUIProgress>(),
            MakeShared<AppShortcutsReturnShowMissionRewardPopupUIProgress>()} {
    // The manager gets the bare pointers and the vector keeps the steps alive. The vector is
    // declared before the manager and is therefore destroyed after it.
    for (const auto& step : steps) _uiProgressManager.AddUIProgress(step.Get());
    app::MessageBus::Subscribe(app::MessageBusType::OnMergeSceneShowLoading,
                               {this, &AppShortcutsReturnUIProgress::OnSongBegins});
}

void AppShortcutsReturnUIProgress::OnProgress(Callback<bool> continueCallback) {
    const auto service = Returns();
    // The exchange takes the flag and tells whether another run already held it. In that case this
    // step passes and leaves the flag to its holder.
    if (!service || std::exchange(service->IsProcessing, true)) return continueCallback(true);
    // A launch missed during a song has to be fetched before the steps ask what is due.
    service->FetchMissed();
    // This must be set before the chain starts: when nothing is due, the steps call next straight
    // away and End may run inside the next call.
    onEnd = continueCallback;
    _uiProgressManager.ExecuteAllUIProgress({this, [this](bool) { End(true); }});
}

// Popups that wait are dropped then, and never answer.
void AppShortcutsReturnUIProgress::OnSongBegins(const app::Message&) {
    // Each instance hears this message. Without the check, an idle one would clear the flag of the
    // run in progress and call its own empty onEnd.
    if (!_uiProgressManager.IsProgressing) return;
    _uiProgressManager.StopAllUIProgress();
    End(false);
}

void AppShortcutsReturnUIProgress::End(bool goesOn) {
    // The flag is released before the screen's chain is answered, because that chain may lead
    // straight to another run. For the same reason onEnd is emptied before it is called, so a
    // callback stored by a new run is not wiped.
    if (const auto service = Returns()) service->IsProcessing = false;
    std::exchange(onEnd, {})(goesOn);
}

}  // namespace social
