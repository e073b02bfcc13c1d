// Brings a season's avatar, frame or medal into an image, and shows the image then. `wanted` is a member of the owner:
// a picture that arrives after it has changed is kept for others and not shown. Nothing is loaded while it is empty.
#pragma once
#include "battle/Room.h"
#include "engine/scene/Component.h"

namespace engine {
class Image;
}

namespace battle {

// `wanted` is the picture's address. `onShown` never comes within the call, and not at all for a failure.
void LoadSeasonPicture(const Ref<Component>& owner, const Ref<Image>& image, const std::string& wanted,
                       Callback<> onShown = {});

// `wanted` is an avatar's id; one that ends in "Facebook" stands for the social picture of the id before that.
void LoadSeasonAvatar(const Ref<Component>& owner, const Ref<Image>& image, const std::string& wanted);

}  // namespace battle
