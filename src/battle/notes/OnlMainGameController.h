// The scene "OnlMainGame": a duel on the older note board, without a theme, with a show for the winner and a result
// that only says whether it is over; the places stand on the badges. It hears nothing of the room but a lost line.
#pragma once
#include "battle/notes/NoteBattleController.h"

namespace engine {
class ParticleSystem;
}

namespace battle {

class ResultOnlineController;

class OnlMainGameController : public NoteBattleController {
public:
    Ref<ResultOnlineController> result;
    Ref<SceneObject> winnerPanel;
    Ref<ParticleSystem> effectwin;

    void ShowFinalResult(const RoomServerData&, int place) override;
    void CountDownCompleted() override;

    void OnEnable() override;
    static void Describe(TypeBuilder<OnlMainGameController>& t);

private:
    void OnRunPrepared() override;
    void OnMeDie(const app::Message&) override;
    Routine IEFinishGame();
    void Finish();

    bool isOver = false;
};

}  // namespace battle
