// Parts one text of the table into two labels, which stand on both sides of a picture.
#pragma once
#include "engine/ui/Label.h"
#include "themes/Room.h"

namespace themes {

class SplitTextPic : public Component {
public:
    Ref<Label> text1, text2;
    std::string keySplit;  // marks the picture's place; so does a "-"

    void UpdateText() const;

    void OnEnable() override { UpdateText(); }
    static void Describe(TypeBuilder<SplitTextPic>& t);
};

}  // namespace themes
