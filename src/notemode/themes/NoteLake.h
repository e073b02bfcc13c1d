// Dresses the lake on which every theme of the note mode stands ("notemode/lake"): a theme names its sky and shore, and
// water and dusk take their colours from that sky.
#pragma once
#include "engine/draw/SpriteRenderer.h"
#include "notemode/Room.h"

namespace notemode {

class NoteLake : public Component {
public:
    void OnCreate() override;
    static void Describe(TypeBuilder<NoteLake>& t);

private:
    Asset<Sprite> sky, shore;  // without them it stays as the template has it
    Ref<SpriteRenderer> skyPicture, water, dusk;
    std::vector<Ref<SpriteRenderer>> shorePictures;  // it and its reflection, which stand on their parent's origin
};

}  // namespace notemode
