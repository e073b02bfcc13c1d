// Puts the frame of a level around an avatar: a packaged one, or else the first level's until the right one has come
// from the web. During a season with a frame of its own it leaves the image alone.
#pragma once
#include "app/Deployment.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "ui/home/Room.h"

namespace home {

class AvatarFrameLevelLoader : public Component {
public:
    void LoadSprite(int level);
    void LoadDefaultSprite();
    void LoadRemoteSprite();
    static bool IsSeasonalUIEnabled();

    void OnStart() override { HasImage(); }
    static void Describe(TypeBuilder<AvatarFrameLevelLoader>& t);

private:
    bool HasImage() const;
    bool ShowPackaged(int level) const;

    std::string spritesFolderPath = "Sprites/avatar_frame";
    std::string spritesRemoteUrl = app::ServiceAddress("media", "/Sprites/avatar_frame");
    Ref<Image> imageComponent;
    std::string url;  // of the frame that is wanted now
};

}  // namespace home
