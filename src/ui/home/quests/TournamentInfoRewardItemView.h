// A line that names a reward and tells how many of it there are.
// Stub: it has no pictures; those come with the tournaments' screens.
#pragma once
#include "engine/ui/Label.h"
#include "player/quests/QuestRules.h"
#include "ui/home/Room.h"

namespace home {

class TournamentInfoRewardItemView : public Component {
public:
    void Set(const player::QuestReward& reward) {
        text->SetText(Format("{0} ×{1}", player::GetName(reward), reward.quantity));
    }
    static void Describe(TypeBuilder<TournamentInfoRewardItemView>& t) {
        t.Base<Component>();
        t.Field<&TournamentInfoRewardItemView::text>();
    }

private:
    Ref<Label> text;
};

}  // namespace home
