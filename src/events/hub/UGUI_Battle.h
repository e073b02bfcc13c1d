// The tab "Events": a card for each challenge that is switched on, and behind each card that challenge's screen. In
// spite of its name it has nothing to do with duels. Making it is what starts the weekly challenge, or ends a past one.
#pragma once
#include "app/MessageBus.h"
#include "events/hub/EventChallengeCard.h"
#include "events/hub/EventChallengeViewBase.h"
#include "ui/navigation/MergeSceneType.h"

namespace events {

class UGUI_Battle : public Component {
public:
    // The first path names the challenge: "SONG_CHALLENGE" or "WEEKLY_CHALLENGE".
    void Navigate(const navigation::NavigateData& data);

    void OnCreate() override;
    static void Describe(TypeBuilder<UGUI_Battle>& t);

private:
    void BuildSongChallenge();
    void BuildWeeklyChallenge();
    void RemoveWeeklyChallenge();
    void Add(const Ref<SceneObject>& view, const Ref<SceneObject>& card);
    void Open();
    void OpenView(EventChallengeType type);
    void OnTab(const app::Message& message);

    Ref<SceneObject> comingSoon, contentPanel, cardStrip;
    Ref<SceneObject> cardTemplate, songChallengeTemplate, weeklyTemplate;

    Ref<Container> _resolver;
    std::vector<Ref<EventChallengeCardView>> cards;
    std::vector<Ref<EventChallengeViewBase>> views;
};

}  // namespace events
