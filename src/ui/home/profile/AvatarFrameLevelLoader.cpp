/*
 * Picks the sprite for a level's frame from the package, from the ImageFactory cache or from the
 * web, in that order. LoadSprite is the way in: it sets url, which LoadRemoteSprite then reads
 * both to ask for the picture and to judge the answer.
 */
#include "ui/home/profile/AvatarFrameLevelLoader.h"

#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "assets/loading/Resources2.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "engine/base/Format.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Assets.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"

namespace home {

using app::LogV2;

using navigation::ImageFactory;

REGISTER_COMPONENT(AvatarFrameLevelLoader);

void AvatarFrameLevelLoader::Describe(TypeBuilder<AvatarFrameLevelLoader>& t) {
    using A = AvatarFrameLevelLoader;
    t.Base<Component>();
    t.Fields<&A::spritesFolderPath, &A::spritesRemoteUrl, &A::imageComponent>();
}

bool AvatarFrameLevelLoader::IsSeasonalUIEnabled() {
    const auto& season = app::Singleton::FeatureConfig()->SeasonalUIConfig;
    return season.IsEnabled() && season.Config().EnableAvatarFrame;
}

bool AvatarFrameLevelLoader::HasImage() const {
    if (!imageComponent) LogV2::LogError("Image component not assigned!");
    return static_cast<bool>(imageComponent);
}

bool AvatarFrameLevelLoader::ShowPackaged(int level) const {
    // Level 7 with the default folder gives "Sprites/avatar_frame/lv7".
    const auto path = Format("{0}/lv{1}", spritesFolderPath, level);
    if (!Assets::Has(TypeOf<Sprite>(), path)) return false;
    imageComponent->sprite = Assets::Load<Sprite>(path);
    return true;
}

void AvatarFrameLevelLoader::LoadSprite(int level) {
    if (IsSeasonalUIEnabled() || !HasImage()) return;
    // Done before the packaged sprite is tried, so that a download still under way for an earlier
    // level no longer matches and cannot replace it.
    url.clear();
    if (ShowPackaged(level)) return;
    LoadDefaultSprite();
    url = Format("{0}/lv{1}.png", spritesRemoteUrl, level);
    LoadRemoteSprite();
}

void AvatarFrameLevelLoader::LoadDefaultSprite() {
    if (!IsSeasonalUIEnabled() && !ShowPackaged(1)) LogV2::LogError("Sprites/avatar_frame/lv1.png not found");
}

void AvatarFrameLevelLoader::LoadRemoteSprite() {
    if (IsSeasonalUIEnabled()) return;
    if (ImageFactory::Contains(url)) {
        imageComponent->sprite = ImageFactory::GetWithoutCheck(url);
        return;
    }
    // The address asked for is kept beside the callback. If level 12 is requested and then level
    // 20, the late picture for 12 finds another url and is dropped.
    assets::Resources2::Load_WebCache<Texture>(url).Set_GlobalId(url).Set_OnComplete(
        {this, [this, asked = url](const Asset<Texture>& picture) {
             if (picture && asked == url) imageComponent->sprite = ImageFactory::TryGetSprite(url, picture);
         }});
}

}  // namespace home
