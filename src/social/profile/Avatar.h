// The player's picture as rivals see it: the avatar that he has won in a season, else that of his social account. The
// default stands until it has come, and when it cannot be had.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "social/Room.h"

namespace engine {
class Image;
}

namespace social {

class Avatar : public Component {
public:
    Ref<Image> avatar;
    Asset<Sprite> defaultAvatar;

    void SetDefaultAvatar();
    // "" when he has none. It may hold the app's token: never log it.
    static std::string GetUrlAvatar();
    // A picture that arrives when it is no longer his is dropped.
    void LoadAvatar(const std::string& url, Callback<> callback = {});
    // The popup with the avatars that he owns.
    static void OpenSeasonAvatars();

    void OnCreate() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<Avatar>& t);
};

}  // namespace social
