// Tells which of several pages is seen: by a row of dots, or by a line that fills.
#pragma once
#include "engine/base/Color.h"
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class Image;
}

namespace navigation {

enum class PagingType : int { ThreeDot = 0, Line = 1 };
void Describe(EnumBuilder<PagingType>& e);

class PagingIndicator : public Component {
public:
    Ref<Image> image;
    Color normalColor = Color::White;
    Color selectedColor = Color::White;

    void SetSelected(bool isSelected);
    static void Describe(TypeBuilder<PagingIndicator>& t);
};

class PagingManager : public Component {
public:
    PagingType pagingType = PagingType::ThreeDot;
    Ref<PagingIndicator> dot;  // copied for each page in the first frame, unless the survey has been answered
    Ref<SceneObject> pivot;    // of the dots
    std::vector<Ref<PagingIndicator>> listIndicator;
    Ref<Image> imgProgress;
    Ref<SceneObject> groupLineProgress;
    int numPage = 0;

    void SetUp(int num) { numPage = num; }
    void ShowIndicator(int index);  // the dots are hidden until then

    void OnStart() override;
    static void Describe(TypeBuilder<PagingManager>& t);
};

}  // namespace navigation
