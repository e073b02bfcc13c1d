/*
 * Shows a picture on the object's Image through a copy of the mask material; a downloaded picture
 * takes the same path when it arrives, and then activates the object and calls back.
 */
#include "rankings/rows/ShaderAvatar.h"

#include "assets/download/ResourceLoaderManager.h"
#include "engine/ui/Image.h"

namespace rankings {

REGISTER_COMPONENT(ShaderAvatar);

void ShaderAvatar::Describe(TypeBuilder<ShaderAvatar>& t) {
    t.Base<Component>();
    t.Fields<&ShaderAvatar::_maskAvatar, &ShaderAvatar::defaultAvatar>();
}

Asset<Material> ShaderAvatar::GetMaterial() {
    // Copied on first use, because Show writes a texture into the material and would otherwise
    // change the one that _maskAvatar refers to.
    if (!materialAvatar) materialAvatar = _maskAvatar->Copy();
    return materialAvatar;
}

void ShaderAvatar::Show(const Asset<Texture>& picture) {
    GetMaterial()->SetTexture("_MainTex", picture);
    const auto image = GetComponent<Image>();
    image->material = materialAvatar;
    image->sprite = Sprite::Make(picture);
}

void ShaderAvatar::DownloadFacebookAvatar(const std::string& linkAvatar, Callback<> callback) {
    Log::Info("DownloadFacebookAvatar start");
    const auto take = [=, this](const Asset<Texture>& picture) {
        if (!picture) return;
        Show(picture);
        Object()->SetActive(true);
        callback();
    };
    assets::ResourceLoaderManager::Instance()->DownLoadTexture(linkAvatar, {this, take});
}

}  // namespace rankings
