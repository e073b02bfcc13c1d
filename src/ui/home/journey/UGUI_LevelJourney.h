// The tab of the level journey: the milestones as lamps on one string, the first at the bottom. The one that was
// reached last can be tapped, and gives the gifts of all that wait.
#pragma once
#include "player/level/IPlayerLevelService.h"
#include "player/level/PlayerLevelRewardService.h"
#include "ui/home/Room.h"
#include "ui/navigation/widgets/lists/ScrollerController.h"

namespace home {

class LevelJourneyRewardPopup;
class LevelTutorialSystem;
enum class JourneyMarkRewardState : int;

class UGUI_LevelJourney : public Component {
public:
    void OnOpen();  // each time the tab is entered
    void Refresh();

    void Construct(const Ref<app::SignalBus>& signalBus);
    void OnStart() override;
    static void Describe(TypeBuilder<UGUI_LevelJourney>& t);

private:
    void ShowMarks(bool keepPosition) const;
    navigation::ScrollerController::Cells GetJourneyMarkDataList() const;
    int NextMarkLevel() const;  // 0: all are reached
    uint32_t ExpBetween(int fromLevel, int toLevel) const;
    JourneyMarkRewardState GetMarkState(int markLevel) const;
    void GoToNextMark(float seconds) const;
    Routine OnOpenAsync();

    Ref<navigation::ScrollerController> _scroller;
    Ref<LevelJourneyRewardPopup> _rewardPopup;
    Ref<RectTransform> _background;  // sinks a little as the list climbs
    float _backgroundTravel = 240;

    Ref<player::PlayerLevelRewardService> _rewardService;
    Ref<player::PlayerLevelModel> _model;
    Ref<player::IPlayerLevelService> _levelService;
    Ref<player::JourneyRewardAssetConfig> _rewardAssetConfig;
    Ref<LevelTutorialSystem> _tutorialSystem;
};

// On the tab's button: a dot while gifts wait.
class LevelJourneyBotButton : public Component {
public:
    void Refresh();

    void Construct(const Ref<player::PlayerLevelModel>& model, const Ref<app::SignalBus>& signalBus);
    void OnStart() override { Refresh(); }
    static void Describe(TypeBuilder<LevelJourneyBotButton>& t);

private:
    Ref<SceneObject> _notificationDot;
    Ref<player::PlayerLevelModel> _model;
};

}  // namespace home
