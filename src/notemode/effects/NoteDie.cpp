/*
 * Gives the mark its height and later lets it vanish. Setup chooses the look and stretches the
 * part that may be stretched; FadeOut waits and then asks the virtual FadingPictures what to fade,
 * so a derived mark replaces just that list. NoteDie stretches a plain sprite or the middle of a
 * themed column, NoteDieOp4 a sprite between caps.
 */
#include "notemode/effects/NoteDie.h"

#include "app/LogV2.h"
#include "app/kit/CorHelpers.h"
#include "engine/draw/DrawTweens.h"
#include "notemode/board/Surroundings.h"

namespace notemode {

REGISTER_COMPONENT(NoteDie);
REGISTER_COMPONENT(NoteDieOp4);

namespace {

// The scale at which a picture that is `drawn` high at 100 is a little less than `wanted`.
float StretchOfMark(float wanted, float drawn) { return std::trunc(wanted / drawn * 100 / 1.01f); }

}  // namespace

void NoteDie::Describe(TypeBuilder<NoteDie>& t) {
    t.Base<Component>();
    t.Fields<&NoteDie::sprite, &NoteDie::layoutTiles, &NoteDie::UIcurrent, &NoteDie::UIthemes>();
}

void NoteDie::Setup(int height) {
    constexpr float endHeight = 91, middleHeight = 298;
    const bool isPlain = HasPlainNotes() || Session().actionPhaseThemes == "POPULAR";
    UIcurrent->SetActive(isPlain);
    UIthemes->SetActive(!isPlain);
    if (isPlain) return SetScaleY(sprite->Object(), StretchOfMark(float(height), NoteBase::TapHeight));
    // The ends keep their 91 units each. A height of 960 leaves 778 for the middle, and 778 / 298
    // * 100 / 1.01 is cut down to a scale of 258.
    const float middle = StretchOfMark(float(height) - 2 * endHeight, middleHeight);
    const auto scale = sprite->Object()->LocalScale();
    layoutTiles[1]->SetLocalScale({scale.x, middle, scale.z});
    // Uses the truncated scale and not the wanted height, so that the top follows the middle's
    // real end: 258 * 298 / 100 + 91 is about 860.
    app::CorHelpers::SetLocalY(layoutTiles[2], middle * middleHeight / 100 + endHeight);
}

void NoteDie::FadeOut(float wait, float duration) {
    // The pictures are gathered after the wait, not at the call.
    AfterReal(this, wait, [this, duration] {
        for (const auto& picture : FadingPictures())
            if (picture) FadeTo(picture, 0, duration);
    });
}

std::vector<Ref<SpriteRenderer>> NoteDie::FadingPictures() const {
    if (HasPlainNotes()) return {sprite};
    return UIthemes ? UIthemes->GetAllInChildren<SpriteRenderer>(true) : std::vector<Ref<SpriteRenderer>>();
}

void NoteDieOp4::Describe(TypeBuilder<NoteDieOp4>& t) {
    t.Base<NoteDie>();
    t.Fields<&NoteDieOp4::top, &NoteDieOp4::bot, &NoteDieOp4::posTop, &NoteDieOp4::noteSimple>();
}

void NoteDieOp4::Setup(int height) {
    app::LogV2::Log("Setup die: " + ToText(height));
    // A height equal to TapHeight still gets the simple lamp.
    const bool isTall = height > NoteBase::TapHeight;
    noteSimple->SetActive(!isTall);
    for (const auto& piece : {top, bot, sprite->Object()}) piece->SetActive(isTall);
    if (!isTall) return;
    // The caps take their 150 units first: a height of 900 leaves 750 for the sprite.
    SetScaleY(sprite->Object(), StretchOfMark(float(height - SIZE_IMG_TOP_BOT), NoteBase::TapHeight));
    top->SetPosition(posTop->Position());
}

std::vector<Ref<SpriteRenderer>> NoteDieOp4::FadingPictures() const {
    return Object()->GetAllInChildren<SpriteRenderer>();
}

}  // namespace notemode
