/*
 * Keeps the home's entry to the daily quests in step with the quest service. A claim, a change of
 * language, a new day and a detected headset all lead to ResetQuest, which reads the state anew
 * and redraws instead of patching single labels. The day that was drawn last is remembered, and a
 * routine compares it with the service's day every second. Hiding the entry is a separate task,
 * since it switches off the very object it belongs to.
 */
#include "ui/home/quests/AchivementInHomeItem.h"

#include "app/MessageBus.h"
#include "devtools/DeveloperEntry.h"
#include "engine/data/Localization.h"
#include "player/quests/DailyQuestService.h"
#include "songs/audio/AudioDeviceDetector.h"
#include "ui/home/quests/QuestProgress.h"
#include "ui/navigation/SceneManager.h"

namespace home {

using app::MessageBus;
using app::MessageBusType;
using player::DailyQuestService;

namespace {

void OpenDailyQuests() { navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::DailyAchivement); }

// Without a day this is false, so missing quests neither hide the entry nor keep it hidden.
bool IsAllClaimed() {
    const auto day = DailyQuestService::Instance()->GetDailyQuest();
    return day && day->IsClaimedAllQuest();
}

// No device, an unknown one and the built-in one all count as not plugged.
bool IsHeadsetPlugged() {
    const auto device = songs::AudioDeviceDetector::Instance()->GetInfo();
    return device && device->deviceType != songs::AudioDeviceType::Unknown &&
           device->deviceType != songs::AudioDeviceType::Internal;
}

}  // namespace

REGISTER_COMPONENT(AchivementInHomeItem);
DEVELOPER_ENTRY("Quests/Advance the daily quest", From::Home, [] {
    DailyQuestService::Instance()->GMResetDailyQuest();
    OpenDailyQuests();
});

void AchivementInHomeItem::Describe(TypeBuilder<AchivementInHomeItem>& t) {
    using A = AchivementInHomeItem;
    t.Base<Component>();
    t.Fields<&A::title, &A::expText, &A::rubyText, &A::progressText, &A::progressFill, &A::notification,
             &A::notificationCount>();
    t.Operation<&A::ShowPopUpQuest>();
}

void AchivementInHomeItem::OnCreate() {
    Localization::OnChanged.Add(this, &AchivementInHomeItem::ResetQuest);
    if (IsAllClaimed()) HideUntilTomorrow();
}

void AchivementInHomeItem::OnEnable() {
    MessageBus::Subscribe(MessageBusType::OnClaimQuest, {this, &AchivementInHomeItem::OnClaimQuest});
    ResetQuest();
    RunRoutine(FollowDay());
}

// It runs on while the door is hidden.
Task<> AchivementInHomeItem::HideUntilTomorrow() {
    // The wait is a Task bound to LifeToken and not a Routine like the others, because it has to
    // go on after this line has made the object inactive.
    Object()->SetActive(false);
    while (IsAllClaimed()) co_await RealSeconds(1, LifeToken());
    Object()->SetActive(true);
}

// Midnight brings new quests without a message.
Routine AchivementInHomeItem::FollowDay() {
    // The first comparison is made at once, and the pause comes after it.
    for (;; co_await Seconds(1))
        if (DailyQuestService::Instance()->GetDailyQuest() != shownDay) ResetQuest();
}

void AchivementInHomeItem::OnDisable() {
    MessageBus::Unsubscribe(MessageBusType::OnClaimQuest, {this, &AchivementInHomeItem::OnClaimQuest});
}

void AchivementInHomeItem::ShowPopUpQuest() { OpenDailyQuests(); }

void AchivementInHomeItem::ResetQuest() {
    const auto service = DailyQuestService::Instance();
    // The day is noted before the early returns below. Otherwise FollowDay would see a difference
    // every second and log the same error again and again.
    const auto day = shownDay = service->GetDailyQuest();
    if (!day) return;  // a home that is shown without the game's start
    const auto model = service->GetCurrentQuest();
    if (!model) return Log::Error("QuestElementModel in HomeScreen is null. Check code or config file. PLZ");
    const auto quest = model->Row();
    if (!quest) return Log::Error(Format("ConfigDailyQuestItem is null with ID: {0}", model->id));
    // ResetQuest runs often, so a check that is still running is not started twice. A change of
    // language can also arrive while the object is inactive, when no routine should be started.
    if (model->Measures(config::DAILYQUEST_PARAM::HEADPHONE) && !model->IsDone() && !headsetCheck.Running() &&
        Object()->IsActiveInScene())
        headsetCheck = RunRoutine(CheckHeadset());

    const auto progress = QuestProgress::Of(*model, *quest);
    if (title) title->SetText(Localization::Get(quest->description));
    if (expText) expText->SetText(Format("+{0} EXP", quest->expReward));
    if (rubyText) rubyText->SetText(Format("+{0}", quest->rubyReward));
    if (progressText) progressText->SetText(Format("{0:N0}/{1:N0}", progress.value, progress.target));
    if (progressFill) progressFill->SetQuiet(progress.Fill());

    // The badge needs at least one gift to show. Unlike the labels above, these two references are
    // required.
    notification->SetActive(day->CountGifts() > 0);
    notificationCount->SetText(ToText(day->CountGifts()));
}

// Looks every two seconds until a headset is found, waits half a second more, then reports a
// progress of 1 to the service and redraws from what the service now holds.
Routine AchivementInHomeItem::CheckHeadset() {
    while (!IsHeadsetPlugged()) co_await Seconds(2);
    co_await Seconds(0.5f);
    DailyQuestService::Instance()->ReportDailyQuest({{config::DAILYQUEST_PARAM::HEADPHONE, 1}}, true);
    ResetQuest();
}

}  // namespace home
