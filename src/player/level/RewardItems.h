// The gifts of a level: coins and songs. An item gives itself, and tells the journey's popup how it looks.
#pragma once
#include "app/SignalBus.h"
#include "config/flags/EventFlags.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Scenes.h"
#include "player/Room.h"

namespace player {

using config::LevelRewardType;

struct RewardItemAssetData {
    std::string ItemName;
    Asset<Sprite> ItemIcon;
    Asset<Template> ItemTemplate;  // with a RewardItemView
    static void Describe(TypeBuilder<RewardItemAssetData>& t);
};

// How each kind of gift looks. A kind that is missing has no name, icon or template.
class JourneyRewardAssetConfig : public SettingsAsset {
public:
    RewardItemAssetData GetRewardItemAssetData(LevelRewardType type) const { return _rewardItemData.Get(type); }
    Asset<Sprite> GetRewardItemIcon(LevelRewardType type) const { return GetRewardItemAssetData(type).ItemIcon; }
    std::string GetRewardItemName(LevelRewardType type) const { return GetRewardItemAssetData(type).ItemName; }
    Asset<Template> GetRewardItemViewTemplate(LevelRewardType type) const {
        return GetRewardItemAssetData(type).ItemTemplate;
    }
    static void Describe(TypeBuilder<JourneyRewardAssetConfig>& t);

private:
    Dictionary<LevelRewardType, RewardItemAssetData> _rewardItemData;
};

struct RewardItemData {
    std::string RewardItemId;
    std::string ItemName;
    std::string ItemSubText;
    int LevelReward = 0;  // the level that gives it
    int Amount = 0;
};

struct RewardItemIconData {
    Asset<Sprite> ItemIcon;
    std::string IconURL;
};

class IRewardItem {
public:
    IRewardItem(RewardItemData data, RewardItemAssetData look) : Data(std::move(data)), look(std::move(look)) {}
    virtual ~IRewardItem() = default;

    RewardItemData Data;

    virtual LevelRewardType Type() const = 0;
    virtual bool Stackable() const = 0;  // several of the kind show as one
    virtual void ApplyReward() = 0;
    virtual bool IsEmpty() const { return false; }  // it was applied, and there was nothing to give
    virtual RewardItemIconData GetItemIconData() const = 0;
    const Asset<Template>& GetItemViewTemplate() const { return look.ItemTemplate; }

protected:
    RewardItemAssetData look;
};

class CoinRewardItem : public IRewardItem {
public:
    CoinRewardItem(RewardItemData data, RewardItemAssetData look, Ref<app::SignalBus> signalBus);

    LevelRewardType Type() const override { return LevelRewardType::Coin; }
    bool Stackable() const override { return true; }
    void ApplyReward() override;
    RewardItemIconData GetItemIconData() const override { return {.ItemIcon = look.ItemIcon}; }

private:
    Ref<app::SignalBus> _signalBus;
};

// Opens the song that it names, else the first of the catalogue that the player lacks.
class SongRewardItem : public IRewardItem {
public:
    using IRewardItem::IRewardItem;

    LevelRewardType Type() const override { return LevelRewardType::Song; }
    bool Stackable() const override { return false; }
    void ApplyReward() override;
    bool IsEmpty() const override { return Data.RewardItemId.empty(); }
    RewardItemIconData GetItemIconData() const override { return {.IconURL = coverUrl}; }

private:
    std::string coverUrl;
};

}  // namespace player
