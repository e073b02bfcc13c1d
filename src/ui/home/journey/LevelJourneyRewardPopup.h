// Shows the gifts that a tap on the journey has given: all coins as one, each song by itself. They are the player's
// already, and its button only closes it.
#pragma once
#include "engine/scene/Container.h"
#include "engine/sound/AudioClip.h"
#include "player/level/RewardItems.h"
#include "ui/home/Room.h"

namespace engine {
class Button;
class Label;
class ScrollView;
}  // namespace engine
namespace navigation {
class LoadWebImage;
class MoveTextBox;
}  // namespace navigation

namespace home {

class RewardItemView : public Component {
public:
    virtual void SetData(const player::RewardItemData&, const player::RewardItemIconData&) {}
    static void Describe(TypeBuilder<RewardItemView>& t);

protected:
    Ref<Label> _itemText;
};

class CoinRewardItemView : public RewardItemView {
public:
    void SetData(const player::RewardItemData& data, const player::RewardItemIconData&) override;
    static void Describe(TypeBuilder<CoinRewardItemView>& t);
};

class SongRewardItemView : public RewardItemView {
public:
    void SetData(const player::RewardItemData& data, const player::RewardItemIconData& iconData) override;
    static void Describe(TypeBuilder<SongRewardItemView>& t);

private:
    Ref<navigation::MoveTextBox> _songName;
    Ref<navigation::LoadWebImage> _icon;
};

class LevelJourneyRewardPopup : public Component {
public:
    using Items = std::vector<Shared<player::IRewardItem>>;

    void Show(const Items& items);  // stays shut when none of them gave anything
    void Close();

    void OnCreate() override;
    static void Describe(TypeBuilder<LevelJourneyRewardPopup>& t);

private:
    static Items GroupStackableItem(const Items& items);

    Ref<Button> _claimButton;
    Ref<SceneObject> _rewardItemContainer;
    Ref<ScrollView> _scrollRect;
    int _scrollTriggerAmount = 3;  // more than so many scroll
    Asset<AudioClip> _onOpenSFX;
    Ref<Container> _resolver;
    std::vector<Ref<SceneObject>> views;
};

}  // namespace home
