// Tells character tiles whom they show: each change of mood brings the next skin of the set, round and round. One
// stands in the gameplay scene; a second one removes itself.
#pragma once
#include "app/MessageBus.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

struct CharacterSkin {
    std::string characterName;
    Asset<Sprite> headNormal, bodyNormal, headTapped, bodyTapped;
    static void Describe(TypeBuilder<CharacterSkin>& t);
};

class CharacterSkinSet : public SettingsAsset {
public:
    std::vector<CharacterSkin> skins;

    const CharacterSkin* GetSkinByIndex(int index) const;  // the first for one outside; none when there is none
    static void Describe(TypeBuilder<CharacterSkinSet>& t);
};

class SkinManager : public Component {
public:
    static Ref<SkinManager> Instance() { return *instance; }

    Event<> OnSkinChanged;
    Asset<CharacterSkinSet> skinSet;

    const CharacterSkin* GetCurrentSkin() const {
        return skinSet ? skinSet->GetSkinByIndex(currentSkinIndex) : nullptr;
    }
    void ResetSkinCycle();

    void OnCreate() override;
    static void Describe(TypeBuilder<SkinManager>& t);

private:
    void OnMoodChange(const app::Message& message);

    static inline Static<Ref<SkinManager>> instance;
    int currentSkinIndex = 0;
};

}  // namespace gameplay
