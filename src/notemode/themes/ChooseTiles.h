// Before the start the player chooses between the plain notes and those of the theme; the board then builds its notes
// anew. The start note shows this where there is a choice.
//
// Its toggles must have notifyOnStart and start after it: the first notice that it hears is taken for theirs.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "notemode/Room.h"

namespace engine {
class Image;
class Toggle;
}  // namespace engine

namespace notemode {

class ChooseTiles : public Component {
public:
    Ref<Toggle> toogleCurrent, toogleThems;  // plain, and the theme's
    std::vector<Asset<Sprite>> listImgThemes;
    Ref<Image> themeImg;

    void OnChooseTileCurrent() { Choose(toogleCurrent, 0); }
    void OnChooseTileThems() { Choose(toogleThems, 1); }

    void OnStart() override;
    static void Describe(TypeBuilder<ChooseTiles>& t);

private:
    void Choose(const Ref<Toggle>& toggle, int style);

    bool init = false, inStart = false;
};

}  // namespace notemode
