/*
 * Draws one reward as a picture, an amount and, if there is a label for it, a name, and explains
 * it in a bubble after a tap. SetData fills a view through IconOf, NameOf and AmountOf, which all
 * ask CoinsFor first, so that a reward worth coins looks like coins throughout. ShowAll does this
 * for a whole list, and OnClicked describes the reward that SetData stored last.
 */
#include "ui/home/quests/TournamentInfoRewardItemView.h"

#include "engine/data/Localization.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/motion/Sequence.h"
#include "player/quests/QuestRules.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"

namespace home {

REGISTER_COMPONENT(TournamentInfoRewardItemView);

void TournamentInfoRewardItemView::Describe(TypeBuilder<TournamentInfoRewardItemView>& t) {
    using T = TournamentInfoRewardItemView;
    t.Base<Component>();
    t.Fields<&T::icon, &T::quantity, &T::name, &T::bubble>();
    t.Operation<&T::OnClicked>();
}

Asset<Sprite> TournamentInfoRewardItemView::IconOf(const player::QuestReward& reward) {
    if (player::CoinsFor(reward) > 0) return Assets::Load<Sprite>("ui/coin");
    const auto& icons = navigation::ImageFactory::Instance()->rewardSprites;
    // Kind 1 takes icon 0. A kind of 0 wraps round to the largest size_t, fails the check below
    // and so gives no picture.
    const auto index = size_t(reward.type) - 1;
    return index < icons.size() ? icons[index] : nullptr;
}

std::string TournamentInfoRewardItemView::NameOf(const player::QuestReward& reward) {
    return Localization::Get(player::CoinsFor(reward) > 0 ? "946" : player::GetName(reward));
}

std::string TournamentInfoRewardItemView::AmountOf(const player::QuestReward& reward) {
    const int coins = player::CoinsFor(reward);
    return Format("×{0}", coins > 0 ? coins : reward.quantity);
}

void TournamentInfoRewardItemView::SetData(const player::QuestReward& newReward) {
    reward = newReward;
    quantity->SetText(AmountOf(reward));
    if (name) name->SetText(NameOf(reward));
    icon->sprite = IconOf(reward);
    // Set both ways, because a view that is used again may have been switched off for an earlier
    // reward without a picture.
    icon->SetEnabled(bool(icon->sprite));
}

void TournamentInfoRewardItemView::ShowAll(const std::vector<player::QuestReward>& rewards,
                                           const Ref<TournamentInfoRewardItemView>& original,
                                           const Ref<SceneObject>& holder) {
    while (holder->ChildCount() < std::ssize(rewards)) Instantiate(original, holder);
    for (size_t index = 0; const auto& item : holder->Children()) {
        // Surplus children are hidden and kept for a longer list later: with 5 children and 3
        // rewards, the last two are switched off.
        item->SetActive(index < rewards.size());
        if (index < rewards.size()) item->GetComponent<TournamentInfoRewardItemView>()->SetData(rewards[index]);
        ++index;
    }
}

void TournamentInfoRewardItemView::OnClicked() {
    if (!bubble) return;
    const auto object = bubble->Object();
    object->SetPosition(Object()->Position());
    // The shift starts from the place SetPosition has just given the bubble, so the two steps
    // can't change places.
    bubble->SetAnchoredPosition(bubble->AnchoredPosition() + Vector2(-26, -32));
    object->GetInChildren<Label>(true)->SetText(player::GetDescription(reward));
    // The name is built from the bubble and not from this view, so a tap on another view with the
    // same bubble stops the run that is still going.
    const auto id = "reward bubble " + ToText(object->Number());
    KillTweens(id);
    object->SetLocalScale({1, 0, 1});
    Sequence(bubble).Append(ScaleTo(object, 1, 0.2f)).Wait(2).Append(ScaleTo(object, Vector3(1, 0, 0), 0.2f)).Named(id);
}

}  // namespace home
