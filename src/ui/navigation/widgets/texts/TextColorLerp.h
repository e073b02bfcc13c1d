// Blends the colour of the label beside it from one colour to another, as far as `progress` says. Song cards give it
// the colours of their song; a VisualState or a clip moves the progress.
#pragma once
#include "engine/base/Color.h"
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace navigation {

class TextColorLerp : public Component {
public:
    void SetColorFrom(Color color);
    void SetColorTo(Color color);
    void ResetColors();  // to those of the file

    float Progress() const { return progress; }
    void SetProgress(float share);

    void OnEnable() override { Show(); }
    static void Describe(TypeBuilder<TextColorLerp>& t);

private:
    void Show();

    Color from = Color::White;
    Color to = Color::White;
    std::optional<Color> assignedFrom;
    std::optional<Color> assignedTo;
    float progress = 0;
};

}  // namespace navigation
