// The tournament's card at the head of the tab "Ranking": its name, the time that is left and the player's rank. When
// the time has run out it asks for the final ranking, and moves on to the next tournament once the server names one.
#pragma once
#include "app/MessageBus.h"
#include "engine/base/DateTime.h"
#include "rankings/tournaments/TournamentRows.h"

namespace rankings {

class HomeTournamentItem : public Component {
public:
    void InitData();
    void OnClick();

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<HomeTournamentItem>& t);

private:
    enum class State { Waiting = 0, Running = 1, Ended = 2, Checked = 3 };
    static constexpr auto NEXT_TOURNAMENT = "tournament.next";  // the key of a text

    app::MessageBus::Listeners Listeners();
    void OnUpdateHome(const app::Message&) { InitData(); }
    void ShowWaiting();
    void ShowRank();
    Routine CountDown();
    void Tick();
    void CheckAfterEnd();
    void CheckNext();

    RankBadge badge;
    Ref<Label> textTimeLeft, textTournamentName;
    Ref<SceneObject> borderImg, startImg;
    Ref<navigation::VisualState> look;  // plain, or with a gift to claim

    DateTime startTime, endTime, now;
    State tournamentState = State::Waiting;
    RoutineHandle countdownCor;
};

// The card's place, which is empty until the server has told of a tournament. It asks each time that it appears.
class TournamentSlot : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<TournamentSlot>& t);

private:
    void ShowCard(const app::Message& = {});

    Ref<SceneObject> card;
};

}  // namespace rankings
