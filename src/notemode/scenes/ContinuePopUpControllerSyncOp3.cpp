#include "notemode/scenes/ContinuePopUpControllerSyncOp3.h"

#include "ads/AdHelper.h"
#include "ads/shop/ShopPopup.h"
#include "analytics/AnalyticsHelper.h"
#include "config/MultiplierSystem.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Localization.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "gameplay/core/Counter.h"
#include "notemode/board/Surroundings.h"
#include "notemode/effects/RecordView.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/DailyQuestService.h"
#include "player/session/LogActionService.h"
#include "songs/audio/AudioDeviceDetector.h"
#include "ui/home/widgets/Countdowns.h"
#include "ui/navigation/SceneManager.h"

namespace notemode {

using analytics::AnalyticsHelper;
using navigation::SceneManager;
using Offer = ContinuePopUpControllerSyncOp3;

REGISTER_COMPONENT(ContinuePopUpControllerSyncOp3);

namespace {

bool IsImproved() { return config::ConfigManager::Instance()->configsFrb->improveContinue; }

int BestToBeat() {
    const auto profile = player::PlayerDataService::Instance()->GetPlayerData();
    const auto record = profile->GetPlayerSongData(Song().GetCorrectSongId());
    if (!record) return 0;
    if (record->scoreMult == 0) record->scoreMult = record->score;
    return config::MultiplierSystem::Instance()->IsUsingMultiplier() ? record->scoreMult : record->score;
}

void SayNumber(const Ref<Label>& label, const char* before, int number, const char* after) {
    label->Object()->SetActive(true);
    label->SetText(Localization::Get(before) + ToText(number) + Localization::Get(after));
}

}  // namespace

void Offer::Describe(TypeBuilder<Offer>& t) {
    using O = Offer;
    t.Base<SSController>();
    t.Fields<&O::countdown, &O::option1, &O::option2, &O::lbPriceToContinue, &O::lbPriceToContinueOp2, &O::starView,
             &O::crownView, &O::lbSupportiveMessage, &O::lbEncourageMessage, &O::objPup1, &O::objPup2,
             &O::animationController, &O::animationShow>();
    t.Operations<&O::ContinueGame, &O::ShowVideoReward, &O::FinishGame>();
}

// ---- it opens

void Offer::OnEnable() {
    SSController::OnEnable();
    turnClick = 0;
    if (IsImproved()) TurnToPage(1);
    endGame = continueTap = false;
    if (songs::AudioDeviceDetector::HasHeadset())
        player::DailyQuestService::Instance()->ReportDailyQuest({{config::DAILYQUEST_PARAM::HEADPHONE, 1}}, false);
    StartCountDown();
    app::MessageBus::Subscribe(app::MessageBusType::RewardForContinueGame, {this, &Offer::ShowVideoRewardSuccess});
    if (IsImproved()) AnalyticsHelper::LogEventSongReviveImpression(Session().CurrentSongPlay(), "normal", "single");
}

void Offer::OnDisable() {
    SSController::OnDisable();
    if (countdown) countdown->StopCountdown();  // or it would close whatever is in front by then
    app::MessageBus::Unsubscribe(app::MessageBusType::RewardForContinueGame, {this, &Offer::ShowVideoRewardSuccess});
}

void Offer::StartCountDown() { countdown->DoCountdown(8, 1, {this, &Offer::FinishGame}); }

void Offer::OnSet(const Value& data) {
    maingame = data.Get<Ref<NoteSceneController>>();
    for (const auto& part :
         {starView->Object(), crownView->Object(), lbEncourageMessage->Object(), lbSupportiveMessage->Object()})
        part->SetActive(false);
    const auto board = *InGameUIControllerSyncOp3::Instance;
    if (!board) return;
    board->canTouch = false;
    const bool isFull = board->gameplay->GetNumContinue() < 2;
    ShowFullOption(isFull);
    priceToContinue = board->gameplay->GetPriceForContinuePlaying();
    (isFull ? lbPriceToContinue : lbPriceToContinueOp2)->SetText("x " + ToText(priceToContinue));
    ShowHowNear();
}

void Offer::ShowFullOption(bool isFull) const {
    option1->SetActive(isFull);
    option2->SetActive(!isFull);
}

void Offer::ShowHowNear() const {
    const int score = gameplay::Counter::score, gap = BestToBeat() - score;
    const int star = GameData().Star(), toStar = GameData().GetNumTileTillNextStar();
    if (gap < 1) return SayNumber(lbEncourageMessage, "45", score, "46");
    if (gap < toStar) return SayNumber(lbEncourageMessage, "43", gap, "44");
    if (star >= CantivoGameplayData::MostStars) return;
    SayNumber(lbSupportiveMessage, "47", toStar, "48");
    const auto& row = star < 3 ? starView : crownView;
    row->SetVisible(true, 0);
    row->ShowNumRecord(star % 3 + 1, true);
}

// ---- answers

void Offer::ContinueGame() {
    if (!CanGoOn()) return;
    countdown->StopCountdown();
    const auto profile = player::PlayerDataService::Instance();
    if (profile->GetRuby() < priceToContinue) return ads::ShopPopup::OpenForLackOf(ads::ShopItemType::Diamond);
    profile->AddRuby(-priceToContinue);
    player::LogActionService::Instance()->logRubySpent(priceToContinue, player::RubySpendType::To_Continue_Game);
    GoOn("Continue Game", "Continue_UseDiamond");
}

void Offer::ShowVideoReward() {
    if (!CanGoOn()) return;
    countdown->StopCountdown();
    ads::AdHelper::ShowRewardedVideoAds(ads::TypeReward::ContinueGame, "ContinuePopup", "reborn");
}

void Offer::ShowVideoRewardSuccess(const app::Message&) {
    if (CanGoOn()) GoOn("Continue By RewardVideo", "Continue_UseRewardAds");
}

void Offer::GoOn(const char* event, const char* improvedEvent) {
    AnalyticsHelper::LogNormalAnalytic(event);
    continueTap = true;
    SceneManager::Instance()->CloseScene();
    maingame->ContinueGame(false);
    if (IsImproved()) AnalyticsHelper::LogNormalAnalytic(improvedEvent);
}

void Offer::FinishGame() {
    if (continueTap || std::exchange(endGame, true)) return;
    if (IsImproved()) AnalyticsHelper::LogNormalAnalytic("Continue_Close");
    AnalyticsHelper::LogClickItem("Finish Game");
    countdown->StopCountdown();
    SceneManager::Instance()->CloseScene();
    if (maingame) maingame->EndGame();
}

void Offer::OnKeyBack() {
    if (!IsImproved() || turnClick != 0) return FinishGame();
    RefeshPoup();
    countdown->StopCountdown();
    ++turnClick;
    TurnToPage(2);
    AnalyticsHelper::LogNormalAnalytic("Continue_Remind");
}

void Offer::TurnToPage(int page) const {
    Show(objPup1, page == 1);
    Show(objPup2, page == 2);
}

void Offer::RefeshPoup() const {
    animationController->Stop();
    animationController->clip = animationShow;
    animationController->Play();
}

}  // namespace notemode
