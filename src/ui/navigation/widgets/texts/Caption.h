// On the root of a shared part: what the file that uses the part wants it to say and show. Such a file can change only
// the components of the root, so this hands it on to the labels and the picture inside.
//
//     { "template": "parts/button", "components": [{ "is": "Caption", "textKey": "card.play" }] }
//
// What is left empty stays as the part has it. Code may use the setters, or the labels themselves.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace navigation {

class Caption : public Component {
public:
    // Set by the part.
    std::vector<Ref<Label>> labels;  // all say the same
    Ref<Label> detail;               // a second line
    Ref<Image> picture;

    void SetText(const std::string& newText);
    void SetTextKey(const std::string& key);
    void SetSprite(const Asset<Sprite>& newSprite);  // none hides the picture

    void OnCreate() override;
    static void Describe(TypeBuilder<Caption>& t);

private:
    std::string text;
    std::string textKey;
    std::string detailKey;
    Asset<Sprite> sprite;
    float fontSize = 0;
    std::optional<Color> color;  // of the labels
};

}  // namespace navigation
