#include "notemode/effects/NoteDie.h"

#include "app/kit/CorHelpers.h"
#include "engine/draw/DrawTweens.h"
#include "notemode/board/Surroundings.h"

namespace notemode {

REGISTER_COMPONENT(NoteDie);

void NoteDie::Describe(TypeBuilder<NoteDie>& t) {
    t.Base<Component>();
    t.Fields<&NoteDie::sprite, &NoteDie::layoutTiles, &NoteDie::UIcurrent, &NoteDie::UIthemes>();
}

void NoteDie::Setup(int height) {
    constexpr float endHeight = 91, middleHeight = 298;
    const auto stretch = [](float wanted, float drawn) { return std::trunc(wanted / drawn * 100 / 1.01f); };
    const bool isPlain = HasPlainNotes() || Session().actionPhaseThemes == "POPULAR";
    UIcurrent->SetActive(isPlain);
    UIthemes->SetActive(!isPlain);
    if (isPlain) return SetScaleY(sprite->Object(), stretch(float(height), NoteBase::TapHeight));
    const float middle = stretch(float(height) - 2 * endHeight, middleHeight);
    const auto scale = sprite->Object()->LocalScale();
    layoutTiles[1]->SetLocalScale({scale.x, middle, scale.z});
    app::CorHelpers::SetLocalY(layoutTiles[2], middle * middleHeight / 100 + endHeight);
}

void NoteDie::FadeOut(float wait, float duration) {
    AfterReal(this, wait, [this, duration] {
        if (HasPlainNotes()) {
            if (sprite) FadeTo(sprite, 0, duration);
        } else if (UIthemes) {
            for (const auto& piece : layoutTiles) FadeTo(piece->GetInChildren<SpriteRenderer>(true), 0, duration);
        }
    });
}

}  // namespace notemode
