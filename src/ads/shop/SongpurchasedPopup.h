// Says that a song has been bought, and starts it at a tap. Its data is the song. It also ends the song list's tutorial
// on buying one.
#pragma once
#include "ads/Room.h"
#include "ui/navigation/SSController.h"

namespace engine {
class Label;
}
namespace songs {
class ConfigSongDataItem;
}

namespace ads {

class SongpurchasedPopup : public navigation::SSController {
public:
    void ClickPlay();  // once for each opening; without a song it closes
    void Clocse();

    void OnSet(const Value& openedWith) override;
    void OnKeyBack() override;
    static void Describe(TypeBuilder<SongpurchasedPopup>& t);

private:
    Ref<Label> lbl1, lbl2, lbl3;
    Shared<songs::ConfigSongDataItem> model;
    bool ShouldProcessSongItemClick = true;
};

}  // namespace ads
