// A song's cover in the lobby and in its list of songs (the template "battle/cover"). Songs of the content service have
// theirs in a file on the device, which is cut by a mask; all others have a link. A cover that arrives after the song
// has changed is kept for whoever wants it next, and not shown.
#pragma once
#include "battle/Room.h"
#include "engine/scene/Component.h"

namespace engine {
class Image;
class Mask;
}  // namespace engine
namespace navigation {
class LoadWebImage;
}
namespace songs {
class ConfigSongDataItem;
}

namespace battle {

class SongCover : public Component {
public:
    Ref<navigation::LoadWebImage> coverNormal;
    Ref<Image> coverNewMat, maskImage;
    Ref<Mask> maskForCover;

    // The default cover for none.
    void LoadCoverIMG(const Shared<songs::ConfigSongDataItem>& song);
    static void Describe(TypeBuilder<SongCover>& t);

private:
    bool LoadContentCover();  // false when the device has none, and nobody fetches one
    void ShowContentCover(const std::string& lykId, const std::string& key);
    void LoadCoverManual();
    void UseNewMaterial(bool isUse);

    Shared<songs::ConfigSongDataItem> songModel;
};

}  // namespace battle
