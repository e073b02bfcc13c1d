// Two small screens that only developers open: the diamonds of a week's challenge, and an introduction to quests.
#pragma once
#include "engine/ui/Label.h"
#include "ui/home/Room.h"
#include "ui/navigation/SSController.h"

namespace home {

enum class WeeklyRewardType : int { beginner = 0, skilled = 1 };

struct DataWeeklyReward {
    int rubyReward = 0;
    WeeklyRewardType type = WeeklyRewardType::beginner;
};

class WeeklyReward : public navigation::SSController {
public:
    void OpenWeeklyReward(WeeklyRewardType type, int ruby);
    void OnClickCollect();
    void ClosePopUp();

    void OnSet(const Value& data) override;
    static void Describe(TypeBuilder<WeeklyReward>& t);

private:
    Ref<SceneObject> skilledSprite, beginnerSprite;
    Ref<Label> lblRubyReward;
    int rubyReward = 50;
    bool isCollected = false;
};

class IntroQuests : public navigation::SSController {
public:
    void CloseScene();
    static void Describe(TypeBuilder<IntroQuests>& t);
};

}  // namespace home
