// The mark that a wrong tap leaves in its lane, as high as the row of notes beside it.
#pragma once
#include "engine/draw/SpriteRenderer.h"
#include "notemode/Room.h"

namespace notemode {

class NoteDie : public Component {
public:
    virtual void Setup(int height);                    // board units
    virtual void FadeOut(float wait, float duration);  // the wait is in real time
    static void Describe(TypeBuilder<NoteDie>& t);

protected:
    virtual std::vector<Ref<SpriteRenderer>> FadingPictures() const;

    Ref<SpriteRenderer> sprite;                 // the plain look
    std::vector<Ref<SceneObject>> layoutTiles;  // the themed one: bottom, middle, top
    Ref<SceneObject> UIcurrent, UIthemes;
};

// The older board's: a plain lamp beside a tap note, else `sprite` stretched between two caps.
class NoteDieOp4 : public NoteDie {
public:
    static constexpr int SIZE_IMG_TOP_BOT = 150;  // both caps together

    Ref<SceneObject> top, bot, posTop, noteSimple;

    void Setup(int height) override;
    static void Describe(TypeBuilder<NoteDieOp4>& t);

protected:
    std::vector<Ref<SpriteRenderer>> FadingPictures() const override;
};

}  // namespace notemode
