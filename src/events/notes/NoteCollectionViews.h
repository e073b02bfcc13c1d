// The small views of the note collection: the notes of the run on the board and on the result's sheet, their gain
// beside a result, and the popup that explains it all and starts a song.
#pragma once
#include "events/notes/NoteCollectionService.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Button;
class CanvasGroup;
class Label;
class Slider;
}  // namespace engine

namespace events {

class NoteCollectionSessionCounter : public Component {
public:
    void OnCreate() override;
    static void Describe(TypeBuilder<NoteCollectionSessionCounter>& t);

private:
    void OnNoteCount(int count);

    std::string _prefix;
    Ref<Label> _counterText;
};

class NoteCollectionInfoController : public Component {
public:
    void SetData(int noteCount);  // shows nothing without a note
    static void Describe(TypeBuilder<NoteCollectionInfoController>& t);

private:
    Ref<CanvasGroup> item;
    Ref<Label> amount;
};

class NoteCollectionPopup : public navigation::SVView {
public:
    void OnSet(const Value&) override;
    void OnCreate() override;
    static void Describe(TypeBuilder<NoteCollectionPopup>& t);

private:
    void OnPlayButtonClick();
    void OnCloseButtonClick();
    static void StartGame();

    Ref<Label> _progressCountText;
    Ref<Slider> _progressSlider;
    Ref<Button> _button, _closeButton;
};

}  // namespace events
