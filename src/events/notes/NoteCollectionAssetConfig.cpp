/*
 * Lists the config's fields for the type builder and turns the configured paths into views and
 * icons. Make keeps the template it loads in a map under its path, and the Release methods drop it
 * by that same path. Icons don't go through that map, so whoever asks for one has to hold it.
 */
#include "events/notes/NoteCollectionAssetConfig.h"

#include "app/LogV2.h"
#include "engine/scene/Assets.h"

namespace events {

void Describe(EnumBuilder<RewardIconType>& e) { e.Values<RewardIconType::FREE_FS>(); }

void RewardIconData::Describe(TypeBuilder<RewardIconData>& t) {
    t.Fields<&RewardIconData::rewardType, &RewardIconData::iconReference>();
}

void NoteCollectionRewardIconConfig::Describe(TypeBuilder<NoteCollectionRewardIconConfig>& t) {
    t.Field<&NoteCollectionRewardIconConfig::_rewardIcons>();
}

void NoteCollectionAssetConfig::Describe(TypeBuilder<NoteCollectionAssetConfig>& t) {
    using C = NoteCollectionAssetConfig;
    t.Fields<&C::_noteCollectionGameplayUI, &C::_noteCollectionResultScoreUI, &C::_noteCollectionTopUI,
             &C::_noteCollectionResultInfoUI, &C::_rewardIconConfig>();
}

Asset<Sprite> NoteCollectionRewardIconConfig::GetRewardIcon(RewardIconType rewardType) const {
    const auto entry = std::ranges::find(_rewardIcons, rewardType, &RewardIconData::rewardType);
    // With duplicate entries the first one wins. A missing entry or an empty path gives none
    // silently; a path that doesn't load also gives none, but leaves a warning.
    if (entry == _rewardIcons.end() || entry->iconReference.empty()) return nullptr;
    const auto icon = Assets::Load<Sprite>(entry->iconReference);
    if (!icon)
        app::LogV2::LogWarning(
            Format("Failed to load reward icon for {0}: {1}", ToText(rewardType), entry->iconReference));
    return icon;
}

Ref<SceneObject> NoteCollectionAssetConfig::Make(const std::string& path, const Ref<SceneObject>& parent) {
    return Instantiate((held[path] = Assets::Load<Template>(path))->Root(), parent);
}

}  // namespace events
