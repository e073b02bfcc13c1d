// Components that put one thing right in the layout of a screen.
#pragma once
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class Label;
class RectTransform;
}  // namespace engine

namespace navigation {

// Whenever it is enabled, all its children get the same anchored x.
class AlignChildrenLeft : public Component {
public:
    float leftOffset = 0;

    void OnEnable() override;
    static void Describe(TypeBuilder<AlignChildrenLeft>& t);
};

// Has its layout done before its first frame, for those who read sizes then.
class ForceUpdateRectTransform : public Component {
public:
    void OnStart() override;
};

// A moment after it is enabled, a picture becomes a little wider than a text.
class PreferredImageToText : public Component {
public:
    Ref<Label> textFolow;
    Ref<RectTransform> rectImg;  // else its own
    int preferredFont = 12;      // for a text that shrinks to fit

    void OnEnable() override;
    static void Describe(TypeBuilder<PreferredImageToText>& t);

private:
    void Fit();
};

}  // namespace navigation
