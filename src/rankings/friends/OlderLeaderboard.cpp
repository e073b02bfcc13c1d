// The scene "OlderLeaderboard": a popup of the scene stack that only shows a board. (The class is not in a file of its
// name, which would differ from LeaderboardPopup's by a capital alone.)
#include "rankings/Room.h"
#include "ui/navigation/SSController.h"
#include "ui/navigation/SceneManager.h"

namespace rankings {

class LeaderBoardPopup : public navigation::SSController {
public:
    void OnShow() override { leaderBoard->SetActive(true); }
    void OnStartWithoutSceneManager() override { OnShow(); }
    void OnKeyBack() override { navigation::SceneManager::Instance()->CloseScene(); }

    static void Describe(TypeBuilder<LeaderBoardPopup>& t) {
        t.Base<SSController>();
        t.Field<&LeaderBoardPopup::leaderBoard>();
        t.Operation<&LeaderBoardPopup::OnKeyBack>();
    }

private:
    Ref<SceneObject> leaderBoard;
};
REGISTER_COMPONENT(LeaderBoardPopup);

}  // namespace rankings
