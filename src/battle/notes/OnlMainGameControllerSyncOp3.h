// The scene "OnlMainGameSyncOp3": a duel on the note board, in a theme, with the result of every other duel. It hears
// the room on the message bus. The lobby opens it where the developers' panel says so.
#pragma once
#include "battle/notes/NoteBattleController.h"

namespace battle {

class ResultOnlineControllerSyncOp3;

class OnlMainGameControllerSyncOp3 : public NoteBattleController {
public:
    Ref<ResultOnlineControllerSyncOp3> result;

    void InitThemes();
    bool HearsRoomMessages() const override { return true; }
    void OnRoomSyncBehavior() override;
    void ShowFinalResult(const RoomServerData& room, int place) override;
    void CountDownCompleted() override;
    void OnHomeButtonClicked() override;

    void OnSet(const Value& data) override;
    void OnKeyBack() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<OnlMainGameControllerSyncOp3>& t);

private:
    app::MessageBus::Listeners Listeners() override;
    void OnSongParsed(bool isSucceed) override;
    template <auto handler>
    void Hear(const app::Message&) {
        (this->*handler)();
    }
    void OnRoomErrorToPlay(const app::Message&);
    void OnMeDie(const app::Message&) override;
    void OnServerDisconnect(const app::Message& message) override;
};

}  // namespace battle
