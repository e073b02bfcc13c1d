// One reward of a mission or a tournament, with its picture, its amount and, where there is room, its name. With a
// bubble a tap tells what the reward is for.
#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "player/quests/Quest.h"
#include "ui/home/Room.h"

namespace home {

class TournamentInfoRewardItemView : public Component {
public:
    void SetData(const player::QuestReward& newReward);
    void OnClicked();

    // The holder's children are such views; copies of `original` are added where they are too few.
    static void ShowAll(const std::vector<player::QuestReward>& rewards,
                        const Ref<TournamentInfoRewardItemView>& original, const Ref<SceneObject>& holder);
    static Asset<Sprite> IconOf(const player::QuestReward& reward);  // none for a kind that is none
    static std::string NameOf(const player::QuestReward& reward);
    static std::string AmountOf(const player::QuestReward& reward);

    Ref<RectTransform> bubble;  // optional; it has a label

    static void Describe(TypeBuilder<TournamentInfoRewardItemView>& t);

private:
    Ref<Image> icon;
    Ref<Label> quantity, name;
    player::QuestReward reward;
};

}  // namespace home
