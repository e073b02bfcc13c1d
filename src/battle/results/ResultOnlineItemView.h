// A row of a duel's result (the template "battle/result_row"). Rows stand for places, so each shows whoever holds its
// place just now; name and pictures are drawn anew only when that is somebody else.
#pragma once
#include "app/Message.h"
#include "battle/client/RoomServerData.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
class RectTransform;
}  // namespace engine
namespace navigation {
class VisualState;
}

namespace battle {

class PlayerPictures;

// The season's points for that place, from 1; none where the remote config names none.
std::optional<int> BattlePointsOfPlace(int place);

class ResultOnlineItemView : public Component {
public:
    Ref<Label> lbName, lbScore, lbIndex, lbCupShow;
    Ref<PlayerPictures> pictures;
    Ref<navigation::VisualState> statusVS;  // "Top", "Running", "Die", "Out" or "Normal"
    Ref<navigation::VisualState> look;      // "Other" or "Own"
    Ref<SceneObject> normalObj, loginObj, cupObj, viewMeBtn;
    Ref<RectTransform> songShardSlider;
    int index = 0;  // its place, from 1
    bool isMe = false;

    void SetIndex(int place);
    void SetScore(int score);
    void UpdateStatus(const ServerPlayerView& player);
    void RefreshItem(const std::string& meSid, const Shared<ServerPlayerView>& player, ROOM_TYPE roomType);
    // What the place has won, once the room has finished.
    void ShowRubyResult(const Shared<RoomServerData>& room, const ServerPlayerView& player, bool me);
    void ShowLoginButton(bool show);
    void RefreshAvatar();  // of the own row, after a sign-in
    const Shared<ServerPlayerView>& M_player() const { return m_player; }
    Shared<ServerPlayerView> GetManualDataPlayer();  // with the score that the row shows

    void ViewPlayer();
    void SignIn();

    void OnCreate() override;
    static void Describe(TypeBuilder<ResultOnlineItemView>& t);

private:
    void OnSignedIn(const app::Message&) { ShowLoginButton(false); }
    void PlaceTexts();

    bool enableRanking = false;
    Shared<ServerPlayerView> m_player;
    int cacheScore = INT32_MIN;
};

}  // namespace battle
