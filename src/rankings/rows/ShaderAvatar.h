// A player's picture on the image of its object, cut to shape by a material of its own ("avatar_mask" makes a disc).
#pragma once
#include "engine/draw/Material.h"
#include "engine/scene/Component.h"
#include "rankings/Room.h"

namespace rankings {

class ShaderAvatar : public Component {
public:
    Asset<Material> GetMaterial();
    void SetDefaultAvatar() { Show(defaultAvatar); }
    // A picture that cannot be had changes nothing, and calls nobody.
    void DownloadFacebookAvatar(const std::string& linkAvatar, Callback<> callback = {});
    static void Describe(TypeBuilder<ShaderAvatar>& t);

private:
    void Show(const Asset<Texture>& picture);

    Asset<Material> _maskAvatar, materialAvatar;
    Asset<Texture> defaultAvatar;
};

}  // namespace rankings
