/*
 * Shows level and progress as one number, the level plus the share of the next, and animates the
 * bar from the value last shown to the present one. Enabling the bar or a message about the level
 * starts RefeshLevelBar, which builds a sequence whose steps draw through Show and light the badge
 * through Celebrate. The last value is shared by all bars of this type, so one that is made anew
 * still knows where to start.
 */
#include "ui/home/bars/levelBarUGUI.h"

#include "engine/motion/Sequence.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "player/profile/PlayerDataService.h"
#include "results/ResultSceneController.h"
#include "songs/audio/AudioEffectManager.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/widgets/pictures/Landing.h"

namespace home {

using app::MessageBus;
using app::MessageBusType;

REGISTER_COMPONENT(levelBarUGUI);

void levelBarUGUI::Describe(TypeBuilder<levelBarUGUI>& t) {
    using L = levelBarUGUI;
    t.Base<Component>();
    t.Fields<&L::progressbar, &L::lblLevel, &L::lblNextLevel, &L::lblReached, &L::ring, &L::ecffectLevelUp>();
    t.Operations<&L::OpenLeaderBoard, &L::OpenProfile>();
}

MessageBus::Listeners levelBarUGUI::Listeners() {
    return {{MessageBusType::LogedIntoServer, {this, &levelBarUGUI::OnLevelChanged}},
            {MessageBusType::UserLevelChanged, {this, &levelBarUGUI::OnLevelChanged}}};
}

void levelBarUGUI::OnEnable() {
    MessageBus::Subscribe(Listeners());
    RefeshLevelBar();
}

void levelBarUGUI::OnDisable() { MessageBus::Unsubscribe(Listeners()); }

void levelBarUGUI::RefeshLevelBar() {
    const auto player = player::PlayerDataService::Instance()->GetPlayerData();
    // The share is held below 1 so that full progress cannot pass for the next level: level 7 with
    // a full share gives 7.999.
    const double progress = player->LevelNew() + std::clamp(player->GetXPProgress(), 0.0f, 0.999f);
    const double before = std::exchange(*lastShown, progress);
    growth.Kill();
    // The sequence just ended may have been the one due to hide the badge.
    engine::Show(ecffectLevelUp, false);
    Show(before > 0 ? before : progress);
    // The first value of all is shown without movement, and so is one that has not changed.
    if (before <= 0 || before == progress) return;

    constexpr double full = 0.999;  // of the way to a level
    const Sequence way(this);
    way.Wait(0.6f);
    double from = before;
    if (const double reached = std::floor(progress); before < reached) {
        // Only the last level gained is filled: from 5.4 to 7.25 the bar starts at 6. It stops at
        // 6.999, since at 7 Show would already draw an empty bar with the next number.
        way.Append(TweenValue(this, std::max(before, reached - 1), reached - 1 + full, 0.6f, &levelBarUGUI::Show))
            .Call(this, [this, reached] { Celebrate(static_cast<int>(reached)); })
            .Wait(0.7f)
            .Call(this, [this] { engine::Show(ecffectLevelUp, false); });
        from = reached + full;
    }
    way.Append(TweenValue(this, from, progress, 0.9f, &levelBarUGUI::Show).With(Ease::OutCubic));
    growth = way;
}

void levelBarUGUI::playEccfecLevelUp(int level) {
    lblLevel->SetText(level);
    Celebrate(level);
    // A refresh still running would go on drawing its own levels over this one; the new sequence
    // only puts the badge away.
    growth.Kill();
    growth = Sequence(this).Wait(0.7f).Call(this, [this] { engine::Show(ecffectLevelUp, false); });
}

namespace {

bool IsResultCounting() {
    // There may be no result screen at all, which counts as not counting.
    const auto result = results::ResultSceneController::Instance();
    return result && result->expUping;
}

}  // namespace

void levelBarUGUI::OpenLeaderBoard() {
    // Stricter than OpenProfile: on the result screen the leaderboard stays shut even after the
    // counting is over.
    if (!IsResultCounting() && navigation::SceneManager::Instance()->CurrentScene != navigation::Scenes::ResultUI)
        MessageBus::Announce({MessageBusType::MenuBtnLeaderBoardClick});
}

void levelBarUGUI::OpenProfile() {
    if (!IsResultCounting()) navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::ProfilePopup);
}

void levelBarUGUI::Celebrate(int level) const {
    lblReached->SetText(level);
    // The badge may be none, and the sound plays all the same.
    if (ecffectLevelUp) navigation::Land(ecffectLevelUp, ring);
    songs::AudioEffectManager::Instance()->PlayLevelPopup();
}

// Splits the number again: 7.25 draws levels 7 and 8 with the bar a quarter full.
void levelBarUGUI::Show(double progress) {
    const int level = static_cast<int>(progress);
    if (progressbar) progressbar->SetQuiet(static_cast<float>(progress - level));
    if (lblLevel) lblLevel->SetText(level);
    if (lblNextLevel) lblNextLevel->SetText(level + 1);
}

}  // namespace home
