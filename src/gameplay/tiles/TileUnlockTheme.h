// A tile that stands for a theme in a chooser; a tap unlocks the theme.
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"
#include "gameplay/core/TileSet.h"

namespace engine {
class Canvas;
class Label;
}  // namespace engine

namespace gameplay {

class TileUnlockTheme : public Component, public PointerClickHandler {
public:
    Ref<Canvas> UI;
    Ref<SpriteRenderer> sprite;
    Ref<Label> textUnlock;
    int lane = 0;
    SelectionThemeV2Data selectionThemeV2Data;
    Callback<> OnTapUnlockTheme;

    void SetLane(int newLane);
    void OnEnable() override;
    void OnPointerClick(const PointerEvent&) override { OnTapUnlockTheme(); }
    static void Describe(TypeBuilder<TileUnlockTheme>& t);
};

// Sets a decoration in motion, each a little later than the others.
class TreeAnimation : public Component {
public:
    void OnStart() override { RunRoutine(Begin()); }
    static void Describe(TypeBuilder<TreeAnimation>& t);

private:
    Routine Begin();
};

}  // namespace gameplay
