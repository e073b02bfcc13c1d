/*
 * Builds a list of goals from the challenge's unlock conditions and sends the player to the songs
 * that serve them. OnSet takes the controller from the container and computes the missions, and
 * the list view then calls MakeRow to fill its rows. A click on a row announces a navigation on
 * the message bus; the popup listens for that same message while it is enabled and closes itself,
 * so the row need not know the popup.
 */
#include "events/challenge/SongChallengeMissionPopup.h"

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Slider.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace events {

using analytics::AnalyticsHelper;
using app::MessageBus;
using app::MessageBusType;
using navigation::MergeSceneType;

REGISTER_COMPONENT(SongChallengeMissionItem);
REGISTER_COMPONENT(SongChallengeMissionPopup);

void SongChallengeMissionItem::Describe(TypeBuilder<SongChallengeMissionItem>& t) {
    using I = SongChallengeMissionItem;
    t.Base<Component>();
    t.Fields<&I::_progressSlider, &I::_progressText, &I::_descriptionText, &I::_startButton, &I::_visualState>();
}

void SongChallengeMissionItem::OnCreate() { _startButton->OnClick.Add(this, &SongChallengeMissionItem::OnStartClick); }

void SongChallengeMissionItem::SetModel(SongChallengeMissionData model, int place) {
    _model = std::move(model);
    slot = place;
    // Progress may run past the goal, so it is held within 0 and goal: 12 of 10 shows as 10/10. A
    // negative goal counts as 0.
    const int goal = std::max(_model.FinalValue, 0), progress = Clamp(_model.CurrentProgress, 0, goal);
    _progressText->SetText(Format("{0}/{1}", progress, goal));
    // A goal of 0 gives a full bar and avoids a division by zero.
    _progressSlider->Set(goal > 0 ? static_cast<float>(progress) / goal : 1);
    _descriptionText->SetText(_model.DescriptionText);
    _visualState->SetState(progress >= goal ? 1 : 0);
    // Sent whenever a row is filled with a finished mission, not just at the moment it is
    // completed.
    if (progress >= goal)
        AnalyticsHelper::LogNormalAnalytic("song_challenge", "mission_complete", Format("slot {0}", slot));
}

void SongChallengeMissionItem::OnStartClick() {
    // The slot is the row's index in the sorted list, so a mission may change its slot once it is
    // completed.
    AnalyticsHelper::LogNormalAnalytic("button_click", "play_mission", Format("slot {0}", slot));
    navigation::SceneManager::Instance()->SetSceneLocation(
        navigation::SceneLocationForAnalytics::song_challenge_mission);
    navigation::NavigateData way{.mergeScene = MergeSceneType::DISCOVERY,
                                 .paths = {"SONG_DIFFICULTY", _model.PlayListNavigationID}};
    // The popup has gone by then.
    if (const auto controller = _songChallengeController)
        way.onSuccess = {
            controller, [controller] {
                // The controller is held by value, as this row may no longer exist. It is given
                // the way back to the challenge only once the navigation has succeeded.
                controller->SetUpNavigateData({.mergeScene = MergeSceneType::BATTLE_MODE, .paths = {"SONG_CHALLENGE"}});
            }};
    MessageBus::Announce({MessageBusType::OnMergeSceneNavigate, way});
}

// ---- the popup

void SongChallengeMissionPopup::Describe(TypeBuilder<SongChallengeMissionPopup>& t) {
    t.Base<SVView>();
    t.Fields<&SongChallengeMissionPopup::_itemListView, &SongChallengeMissionPopup::_closeButton>();
}

// Needs no open popup: conditions and progress come from the controller's static functions. A
// condition yields up to two missions, one for songs and one for stars.
std::vector<SongChallengeMissionData> SongChallengeMissionPopup::Missions() {
    std::vector<SongChallengeMissionData> missions;
    for (const auto& filter : SongChallengeController::Config().ChallengeUnlockCondition) {
        const auto add = [&](int progress, int goal, const char* textKey) {
            // A goal of 0 means the condition does not ask for this, so it gets no row.
            if (goal == 0) return;
            const auto& tag = filter.DifficultyTag;
            missions.push_back({progress, goal, Format(Localization::Get(textKey), goal, tag), tag});
        };
        const auto progress = SongChallengeController::ProgressOf(filter);
        add(progress.songs, filter.Amount, "challenge.goal.songs");
        add(progress.stars, filter.Star, "challenge.goal.stars");
    }
    // Conditions A and B give A songs, A stars, B songs, B stars; reversed, B stars comes first.
    // The stable partition then moves finished missions to the end and keeps that order within
    // both groups.
    std::ranges::reverse(missions);
    std::ranges::stable_partition(missions, [](const auto& one) { return one.CurrentProgress < one.FinalValue; });
    return missions;
}

void SongChallengeMissionPopup::OnCreate() {
    _closeButton->OnClick.Add(this, [this] { OnClose(); });
}

void SongChallengeMissionPopup::OnSet(const Value& opened) {
    controller = SongChallengeController::Of(opened.Get<Ref<Container>>());
    // The controller and the missions must be in place before SetUp, since MakeRow reads both.
    _missionData = Missions();
    _itemListView->SetUp(static_cast<int>(_missionData.size()), {this, &SongChallengeMissionPopup::MakeRow});
}

Ref<ListRow> SongChallengeMissionPopup::MakeRow(int index) {
    const auto row = _itemListView->NewRow("SongChallengeMissionItem");
    const auto item = row->GetComponent<SongChallengeMissionItem>();
    item->_songChallengeController = controller;
    item->SetModel(_missionData[index], index);
    return row;
}

void SongChallengeMissionPopup::OnEnable() {
    SVView::OnEnable();
    MessageBus::Subscribe(MessageBusType::OnMergeSceneNavigate, {this, &SongChallengeMissionPopup::OnNavigate});
}

void SongChallengeMissionPopup::OnDisable() {
    // Names the same object and method as the subscription, so that this entry is the one removed.
    MessageBus::Unsubscribe(MessageBusType::OnMergeSceneNavigate, {this, &SongChallengeMissionPopup::OnNavigate});
}

}  // namespace events
