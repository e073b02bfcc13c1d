// A name that may be too long for its box. One that fits stands still; of a longer one two copies run to the left, one
// behind the other, without end.
//
//     title->SetText(song->songName);
//
// The copies are labels of one line that hang on the left edge of the box; they are given the width of their text.
// Template: parts/moving_text.
#pragma once
#include "engine/base/Color.h"
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class Label;
class RectTransform;
}  // namespace engine

namespace navigation {

class MoveTextBox : public Component {
public:
    Ref<Label> textA, textB;
    Ref<Label> textProA, textProB;     // a pair with rich text, in place of the other
    Ref<RectTransform> rectTransform;  // the box; its own where none is set
    float speed = -100;                // units a second; the remote config's from the first frame on
    float offset = 50;                 // between the copies
    bool onlyLongCharacter = false;    // off: a text of less than half the box stands in its middle
    float timeDelayRunText = 0;        // before partners that both stand still go on; 0: the remote config's
    Ref<MoveTextBox> partner;
    bool isRun = false;

    const std::string& Text() const;
    void SetText(const std::string& text);  // the same text runs on
    Color GetColor() const;
    void SetColor(Color color);
    bool IsLong() const { return isLongChar; }

    // For copies with a TextColorLerp.
    void AssignColorFrom(Color color);
    void AssignColorTo(Color color);
    void ResetColor();
    void SyncColorFromA();

    void OnStart() override;
    void OnLateFrame() override;
    void OnDisable() override { delayedStart.Stop(); }
    static void Describe(TypeBuilder<MoveTextBox>& t);

private:
    std::vector<Ref<Label>> Copies() const;
    const Ref<Label>& A() const { return textA ? textA : textProA; }
    const Ref<Label>& B() const { return textB ? textB : textProB; }
    void Init();
    void Place();
    Routine StartWithPartner();

    std::string currentText;
    float textWidth = 0;
    float boxWidth = 0;
    float x = 0;  // of A; exact, where what is shown is rounded
    bool isLongChar = false;
    bool isDirty = true;
    RoutineHandle delayedStart;
};

}  // namespace navigation
