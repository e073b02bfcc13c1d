// Lets the player write to the makers; opened with a FeedbackDataModel. What is sent is one analytics event, named by
// the type of that record; a song that somebody asks for is told as a request, too.
#pragma once
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "ui/home/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace home {

class FeedbackPopup : public navigation::SVView {
public:
    static void AskForFeedback();
    static void AskForSongRequest();
    void OnSendClicked();

    void OnSet(const Value& data) override;
    static void Describe(TypeBuilder<FeedbackPopup>& t);

private:
    Ref<Label> title, subtitle, buttonLabel;
    Ref<InputField> field;
    std::string type;  // empty once it is sent
};

}  // namespace home
