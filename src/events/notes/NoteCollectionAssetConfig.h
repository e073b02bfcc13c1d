// The templates of the note collection's views, and the pictures of its rewards, by their paths. Each is loaded when it
// is needed and held until its screen is left.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/scene/Scenes.h"
#include "events/Room.h"

namespace events {

enum class RewardIconType { FREE_FS = 0 };
void Describe(EnumBuilder<RewardIconType>& e);

struct RewardIconData {
    RewardIconType rewardType = RewardIconType::FREE_FS;
    std::string iconReference;
    static void Describe(TypeBuilder<RewardIconData>& t);
};

struct NoteCollectionRewardIconConfig {
    std::vector<RewardIconData> _rewardIcons;

    Asset<Sprite> GetRewardIcon(RewardIconType rewardType) const;  // may be none
    static void Describe(TypeBuilder<NoteCollectionRewardIconConfig>& t);
};

struct NoteCollectionAssetConfig {
    std::string _noteCollectionGameplayUI, _noteCollectionResultScoreUI, _noteCollectionTopUI,
        _noteCollectionResultInfoUI;
    NoteCollectionRewardIconConfig _rewardIconConfig;

    Ref<SceneObject> Make(const std::string& path, const Ref<SceneObject>& parent);
    void ReleaseGameplayAssets() { held.erase(_noteCollectionGameplayUI); }
    void ReleaseResultSceneAssets() { held.erase(_noteCollectionResultScoreUI), ReleaseHomeSceneAssets(); }
    void ReleaseHomeSceneAssets() { held.erase(_noteCollectionTopUI); }
    void ReleaseAll() { held.clear(); }
    static void Describe(TypeBuilder<NoteCollectionAssetConfig>& t);

private:
    std::map<std::string, Asset<Template>> held;
};

}  // namespace events
