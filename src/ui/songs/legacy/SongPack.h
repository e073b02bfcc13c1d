// The cell of an album in the older song list.
#pragma once
#include "engine/ui/Label.h"
#include "ui/songs/ItemInSongList.h"

namespace songs {
class ConfigSongPackItem;
}

namespace songcards {

class SongPack : public ItemInSongList {
public:
    float _size = 325;  // its height

    void SetUp(const songs::ConfigSongPackItem& pack);
    void OnClickPlay() override;  // to the albums of Discover
    static void Describe(TypeBuilder<SongPack>& t);

private:
    Ref<Label> lbName;
};

}  // namespace songcards
