// The look of a tab: its background shows while it is the chosen one, and its text has a colour for each case.
#pragma once
#include "engine/base/Color.h"
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace navigation {

class FilterTab : public Component {
public:
    Color _colorTextActive = Color::White;
    Color _colorTextInActive = Color::White;

    void SetActive(bool active);
    static void Describe(TypeBuilder<FilterTab>& t);

private:
    Ref<Image> _bg;
    Ref<Label> _text;
};

}  // namespace navigation
