// The social panel of the older shells: the ways to duels, challenges, free diamonds, more games and the daily reward.
// The remote config says which of its groups are shown. Beside it the small components of the theme test, of which no
// option is ever chosen.
#pragma once
#include "ui/home/Room.h"
#include "ui/navigation/widgets/buttons/AnimSwichTabControll.h"

namespace engine {
class RectTransform;
}
namespace rankings {
class LeaderBoardHome;
}

namespace home {

enum class ABSceneThemesAug2 : int { None = -1, Current = 0, Op1 = 1, Op2 = 2, Op3 = 3, Op4 = 4 };
void Describe(EnumBuilder<ABSceneThemesAug2>& e);

class MergeScene_Aug2_Op_3_4 : public Component {
public:
    // None in the shell whose panels slide by AnimHorizontal.
    const Ref<navigation::AnimSwichTabControll>& GetAnimSwich() const { return animSwich; }
    void RefeshOnEnable();  // each time the panel has arrived

    void PlayBattleModeTap();
    void ChallengeModeTap();
    void OpenOnlineMode();
    void FreeDiamondsTap();
    void ShowOfferwallButtonClicked() { FreeDiamondsTap(); }
    void MoreGame();
    void ShowDailyReward();
    void AppleMusic();
    void NotificationsEvent() {}
    void OnDragFinished();
    void OnFinish();
    void SetupScreen();  // a wider screen shows less

    Vector4 cachePos;  // x, y, width and height of what is seen

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<MergeScene_Aug2_Op_3_4>& t);

private:
    void GoOnlineFromOnboarding();

    Ref<navigation::AnimSwichTabControll> animSwich;
    Ref<rankings::LeaderBoardHome> leaderBoard;
    Ref<SceneObject> group1EventAndDailyReward, group2Dailyreward, group3Event, groupAllParent;
    Ref<SceneObject> MoreGameButton, MoreGameButtonAndAppleMusic;
    Ref<RectTransform> panelScale;
    Ref<ScrollView> scroll;
};

class ShowHideForThemes : public Component {
public:
    void OnCreate() override;
    static void Describe(TypeBuilder<ShowHideForThemes>& t);

private:
    ABSceneThemesAug2 themesShow = ABSceneThemesAug2::None;
};

// These two would act under Op4.
class MoveObject : public Component {};
class ResetAnmWhenActive : public Component {};

}  // namespace home
