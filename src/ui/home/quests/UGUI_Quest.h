// The panel of the missions: a row for each, a lamp for each that is complete, and the gift, which tells what is in it.
// It stays empty while missions are off.
#pragma once
#include "app/Message.h"
#include "engine/motion/Sequence.h"
#include "ui/home/quests/QuestItemView.h"
#include "ui/home/quests/TournamentInfoRewardItemView.h"

namespace home {

class UGUI_Quest : public Component {
public:
    void Refresh();
    void ButtonClaim();
    void ButtonInfo();
    void GiftBox_OnClick();
    void ShowBubble(const std::vector<player::QuestReward>& rewards);
    void ShowTooltip(std::string content, Ref<RectTransform> rectObj);
    void OnScreenClick();

    void OnCreate() override;
    void OnStart() override { Refresh(); }
    void OnEnable() override { HideTooltip(); }
    void OnDisable() override { HideTooltip(); }
    static void Describe(TypeBuilder<UGUI_Quest>& t);

private:
    void OnUpdateQuest(const app::Message&) { Refresh(); }
    void SetupHeader(const player::QuestPack& pack);
    void HideTooltip();

    Ref<QuestItemView> rowTemplate;
    Ref<SceneObject> transformListQuestItems;
    std::vector<Ref<SceneObject>> indicators;
    Ref<navigation::VisualState> headerState;  // 2: the pack is complete

    Ref<RectTransform> tooltip, arrow;
    Ref<Label> tooltipTxt;
    float widthContent = 460;
    Ref<SceneObject> screenBtn;
    Vector2 top{0.5f, 1};
    Sequence sqTooltip;

    Ref<TournamentInfoRewardItemView> rewardTemplate;
    Ref<SceneObject> rewardContainer, rewardTooltip;
    Sequence sqBubble;
};

}  // namespace home
