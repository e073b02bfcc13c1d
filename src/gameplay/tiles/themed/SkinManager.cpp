/*
 * Keeps the index of the current skin and tells listeners after each step or reset. A mood message
 * steps the index, ResetSkinCycle takes it back to the first, and GetCurrentSkin looks it up in
 * the set.
 */
#include "gameplay/tiles/themed/SkinManager.h"

#include "engine/scene/Scenes.h"

namespace gameplay {

void CharacterSkin::Describe(TypeBuilder<CharacterSkin>& t) {
    using S = CharacterSkin;
    t.Fields<&S::characterName, &S::headNormal, &S::bodyNormal, &S::headTapped, &S::bodyTapped>();
}

const CharacterSkin* CharacterSkinSet::GetSkinByIndex(int index) const {
    if (skins.empty()) return nullptr;
    return &skins[index >= 0 && index < std::ssize(skins) ? static_cast<std::size_t>(index) : 0];
}

void CharacterSkinSet::Describe(TypeBuilder<CharacterSkinSet>& t) {
    t.Base<SettingsAsset>();
    t.Field<&CharacterSkinSet::skins>();
}
REGISTER_TYPE(CharacterSkinSet);

void SkinManager::OnCreate() {
    // Leaving here keeps a second manager from subscribing and from taking the first one's place.
    if (Instance()) return Destroy(Object());
    *instance = this;
    app::MessageBus::Subscribe(app::MessageBusType::MoodChange, {this, &SkinManager::OnMoodChange});
}

void SkinManager::OnMoodChange(const app::Message&) {
    // No skin means no set or an empty one, so the modulo below never divides by zero. With 3
    // skins the index runs 0, 1, 2, 0.
    if (!GetCurrentSkin()) return;
    currentSkinIndex = (currentSkinIndex + 1) % static_cast<int>(skinSet->skins.size());
    OnSkinChanged.Raise();
}

void SkinManager::ResetSkinCycle() {
    currentSkinIndex = 0;
    OnSkinChanged.Raise();
}

void SkinManager::Describe(TypeBuilder<SkinManager>& t) {
    t.Base<Component>();
    t.Field<&SkinManager::skinSet>();
}
REGISTER_COMPONENT(SkinManager);

}  // namespace gameplay
