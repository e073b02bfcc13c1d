/*
 * Shows the picture behind a web link, first from the factory's kept sprites and otherwise by a
 * load through the web cache. During a load the default picture stands in, and the result is kept
 * under its link before it is shown. Changes of link all end in Load, which calls back on each of
 * its ways out: empty link, known sprite, success and error.
 */
#include "ui/navigation/widgets/pictures/LoadWebImage.h"

#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "assets/loading/Resources2.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"

namespace navigation {

using assets::Resources2;

REGISTER_COMPONENT(LoadWebImage);

void LoadWebImage::Describe(TypeBuilder<LoadWebImage>& t) {
    using L = LoadWebImage;
    t.Base<Component>();
    t.Fields<&L::link, &L::img, &L::defaultSprite, &L::autoLoad>();
    t.Operations<&L::LoadDefaultImg, &L::Refresh>();
}

void LoadWebImage::OnEnable() {
    if (autoLoad) Load();
}

const Ref<Image>& LoadWebImage::GetImage() {
    if (!img) img = GetComponent<Image>();
    return img;
}

// Null is ignored, so a failed picture leaves the one before it in place.
void LoadWebImage::Show(const Asset<Sprite>& sprite) {
    if (sprite && GetImage()) img->sprite = sprite;
}

void LoadWebImage::ComeIn(float delay) {
    if (!GetImage()) return;
    if (!group) group = img->Object()->GetOrAddComponent<CanvasGroup>();
    coming.Kill();
    // With a delay the fade starts from nothing. Without one it starts from 0.3 at most: a default
    // picture fully in view drops to 0.3, while one still hidden at 0 goes on from there.
    coming = FadeTo(group, 1, 0.2f).Delay(delay).From(delay > 0 ? 0 : std::min(group->alpha, 0.3f));
}

void LoadWebImage::Load(Callback<> onLoadComplete) {
    coming.Kill(true);
    if (link.empty()) return onLoadComplete();
    // A kept sprite is shown at once, with neither default picture nor fade.
    if (const auto known = ImageFactory::GetWithoutCheck(link)) {
        Show(known);
        return onLoadComplete();
    }
    LoadDefaultImg();
    // A picture that arrives within 0.3 seconds takes over before the default one has begun to
    // appear.
    ComeIn(0.3f);
    Resources2::Load_WebCache<Texture>(link)
        .Set_GlobalId(link)
        .Set_OnComplete({this,
                         [=, this, asked = link](Asset<Texture> texture) {
                             // Kept under the link that was asked for, not the present one, which
                             // may have changed since.
                             const auto sprite = ImageFactory::TryGetSprite(asked, texture);
                             if (link == asked) {
                                 Show(sprite);
                                 ComeIn(0);
                             }
                             onLoadComplete();
                         }})
        .Set_OnError({this, [=](std::string) { onLoadComplete(); }});
}

void LoadWebImage::UpdateImageURL(const std::string& newLink, Callback<> onUpdateComplete) {
    // An empty link goes on even if it is the same, so that the default picture is put back.
    if (newLink == link && !link.empty()) return onUpdateComplete();
    ForceUpdateImgUrl(newLink, onUpdateComplete);
}

void LoadWebImage::ForceUpdateImgUrl(const std::string& newLink, Callback<> onUpdateComplete) {
    link = newLink;
    if (link.empty()) LoadDefaultImg();
    Load(onUpdateComplete);
}

void LoadWebImage::LoadDefaultImg() {
    // Remembered in the field, so the game's configuration is asked only while no default is set.
    if (!defaultSprite) defaultSprite = app::Singleton::GameConfigManager()->GameInfo()->DefaultSongCover();
    Show(defaultSprite);
}

void LoadWebImage::Refresh() {
    if (const auto known = ImageFactory::GetWithoutCheck(link)) {
        app::LogV2::LogError("xxx co link");
        Show(known);
    } else {
        app::LogV2::LogError("xxx force update");
        // The link is unchanged, so UpdateImageURL would return without loading.
        ForceUpdateImgUrl(link);
    }
}

// A blank link fails at once. The texture is not made into a sprite here, so a later Load still
// goes through the web cache.
void LoadWebImage::PreloadImage(const std::string& link, Callback<bool> success) {
    if (link.find_first_not_of(" \t\r\n") == link.npos) return success(false);
    // No component is at hand in a static method, so the callbacks are tied to the factory.
    Resources2::Load_WebCache<Texture>(link)
        .Set_OnComplete({ImageFactory::Instance(), [=](Asset<Texture>) { success(true); }})
        .Set_OnError({ImageFactory::Instance(), [=](std::string) { success(false); }});
}

}  // namespace navigation
