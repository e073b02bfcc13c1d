/*
 * Builds a view and a card for each enabled challenge and decides which view is open. Views and
 * cards are parallel lists: Add appends to both and RemoveWeeklyChallenge erases the same place
 * from both, so one index means one challenge. A tap on a card, a link and the return from a
 * challenge's song all end in OpenView. Messages open and close the tab and rebuild or remove the
 * weekly pair while the screen lives.
 */
#include "events/hub/UGUI_Battle.h"

#include "analytics/AnalyticsHelper.h"
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/flags/FeatureConfig.h"
#include "engine/data/Settings.h"
#include "events/challenge/SongChallengeController.h"
#include "events/weekly/WeeklyChallengeController.h"
#include "player/session/GlobalService.h"

namespace events {

using analytics::AnalyticsHelper;
using app::Message;
using app::MessageBus;
using app::MessageBusType;
using navigation::MergeSceneType;

REGISTER_COMPONENT(UGUI_Battle);

void UGUI_Battle::Describe(TypeBuilder<UGUI_Battle>& t) {
    using U = UGUI_Battle;
    t.Base<Component>();
    t.Fields<&U::comingSoon, &U::contentPanel, &U::cardStrip, &U::cardTemplate, &U::songChallengeTemplate,
             &U::weeklyTemplate>();
    t.InjectOptional<&U::_resolver>();
}

void UGUI_Battle::OnCreate() {
    const auto flags = app::Singleton::FeatureConfig();
    if (flags->SongChallengeConfig.IsEnabled()) BuildSongChallenge();
    if (flags->WeeklyChallenge.IsEnabled()) BuildWeeklyChallenge();
    // This looks at the views and not at the flags, since BuildSongChallenge can add nothing
    // although its flag is on.
    comingSoon->SetActive(views.empty());
    // The dot is only for players who have never opened this tab; Open writes the key that ends
    // this.
    if (Settings::GetInt(EventChallengeHelper::FIRST_SHOW_KEY) == 0)
        for (const auto& view : views)
            if (view->ShowNotification()) EventChallengeHelper::ShowTabDot(true);
    // The tab may already be the current one when this object is made, and the subscriptions below
    // do not exist yet. It comes after the dot, because Open turns the dot off.
    if (config::ConfigManager::Instance()->CurrentSceneType() == MergeSceneType::BATTLE_MODE) Open();

    // A link changes the tab without anybody asking for it by SetSceneType.
    MessageBus::Subscribe(
        {{MessageBusType::SetSceneType, {this, &UGUI_Battle::OnTab}},
         {MessageBusType::OnChangeSceneType, {this, &UGUI_Battle::OnTab}},
         {MessageBusType::EndWeeklyChallengeEvent, {this, [this](const Message&) { RemoveWeeklyChallenge(); }}},
         {MessageBusType::StartWeeklyChallengeEvent, {this, [this](const Message&) { BuildWeeklyChallenge(); }}}});
}

// Its services are missing when the flag came on after the start.
void UGUI_Battle::BuildSongChallenge() {
    if (!SongChallengeController::Of(_resolver)) return;
    Add(_resolver->Instantiate(songChallengeTemplate, contentPanel), _resolver->Instantiate(cardTemplate, cardStrip));
}

void UGUI_Battle::BuildWeeklyChallenge() {
    // A repeated start message replaces the weekly pair instead of adding a second one.
    RemoveWeeklyChallenge();
    Add(Instantiate(weeklyTemplate, contentPanel), Instantiate(cardTemplate, cardStrip));
    // Init comes after Add, so the view and the card exist by the time the controller starts its
    // work.
    WeeklyChallengeController::Instance()->Init();
}

void UGUI_Battle::Add(const Ref<SceneObject>& viewObject, const Ref<SceneObject>& cardObject) {
    const auto view = views.emplace_back(viewObject->GetComponent<EventChallengeViewBase>());
    const auto card = cards.emplace_back(cardObject->GetComponent<EventChallengeCardView>());
    view->Close();
    // The card takes its kind from the view, and its click hands that kind to OpenView, which
    // finds the view by it.
    card->Init(view->EventChallengeType());
    card->OnClick.Add(this, &UGUI_Battle::OpenView);
}

void UGUI_Battle::RemoveWeeklyChallenge() {
    for (std::size_t place = 0; place < views.size(); ++place) {
        if (views[place]->EventChallengeType() != EventChallengeType::WeeklyChallenge) continue;
        for (const auto& object : {views[place]->Object(), cards[place]->Object()}) {
            object->SetActive(false);
            Destroy(object);
        }
        // Both lists must lose the same place. The return matters too: the later entries have
        // moved down by one, and BuildWeeklyChallenge lets no second weekly pair exist.
        views.erase(views.begin() + place);
        cards.erase(cards.begin() + place);
        return;
    }
}

void UGUI_Battle::Open() {
    if (Settings::GetInt(EventChallengeHelper::FIRST_SHOW_KEY) == 0) {
        Settings::SetInt(EventChallengeHelper::FIRST_SHOW_KEY, 1);
        Settings::Flush();
    }
    EventChallengeHelper::ShowTabDot(false);
    AnalyticsHelper::LogScreenShow("battle");
    // A single challenge needs no choice of card, so its view opens at once, and neither the lock
    // state is logged nor the play mode looked at.
    if (views.size() == 1) return views.front()->Open();
    if (const auto challenge = SongChallengeController::Of(_resolver))
        AnalyticsHelper::LogScreenShow(challenge->IsUnlocked() ? "battle_song_challenge_unlock"
                                                               : "battle_song_challenge_lock");

    // The player is back from one of their songs.
    const auto mode = player::GlobalService::Instance()->playmode;
    if (mode == player::GAME_PLAY_MODE::SONG_CHALLENGE) OpenView(EventChallengeType::SongChallenge);
    if (mode == player::GAME_PLAY_MODE::WEEKLY_CHALLENGE) OpenView(EventChallengeType::WeeklyChallenge);
}

// Each fills the screen, so there is one at a time.
void UGUI_Battle::OpenView(EventChallengeType type) {
    for (const auto& view : views) {
        // Views that are already hidden are passed over, so their OnClose is not raised again. If
        // no view has this kind, the open ones close and none opens.
        if (view->EventChallengeType() == type)
            view->Open();
        else if (view->Object()->IsActive())
            view->Close();
    }
}

void UGUI_Battle::OnTab(const Message& message) {
    // Both messages close the views when they name another tab, but only SetSceneType opens this
    // one. After a change by link it is Navigate that picks the view.
    if (message.data.Get<MergeSceneType>() != MergeSceneType::BATTLE_MODE) {
        for (const auto& view : views) view->Close();
    } else if (message.messageType == MessageBusType::SetSceneType) {
        Open();
    }
}

void UGUI_Battle::Navigate(const navigation::NavigateData& data) {
    // A link without a path wants just the tab, so there is nothing more to open.
    if (data.paths.empty()) return data.onSuccess();
    const bool isSongChallenge = data.paths.front() == "SONG_CHALLENGE";
    // An unknown name fails before any view is touched.
    if (!isSongChallenge && data.paths.front() != "WEEKLY_CHALLENGE") return data.onFail();
    OpenView(isSongChallenge ? EventChallengeType::SongChallenge : EventChallengeType::WeeklyChallenge);
    data.onSuccess();
}

}  // namespace events
