// The panel with the player between two friends, for a home screen and for a profile.
#pragma once
#include "rankings/friends/LeaderBoardHome.h"

namespace navigation {
class EffectButtonCtrl;
}

namespace rankings {

class LeaderBoardHomeUGUI : public LeaderBoardHome {
public:
    void SetActive() override;
    void RefeshListUser(const Players& topUser) override;
    void OnClickRetry();
    void OnClickItem();
    Routine timeOutLogin();

    Ref<SceneObject> retry;
    bool isWaitingParse = false;  // set by the owner

    void OnEnable() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<LeaderBoardHomeUGUI>& t);

protected:
    virtual double LoginSeconds() const { return 2; }

private:
    app::MessageBus::Listeners Listeners() override;
    void OnFailSyncLevelRanking(const app::Message&);

    Ref<navigation::EffectButtonCtrl> effectButtonCtrl;
    float timerRecheck = 0.5f, deltaTime = 0;
};

class LeaderboardProfileUGUI : public LeaderBoardHomeUGUI {
public:
    static void Describe(TypeBuilder<LeaderboardProfileUGUI>& t) { t.Base<LeaderBoardHomeUGUI>(); }

private:
    double LoginSeconds() const override { return 3; }
};

}  // namespace rankings
