// Tells how many new songs there are, and leads to them. Opened with that number.
#pragma once
#include "ui/navigation/SSController.h"

namespace engine {
class Label;
}

namespace navigation {

class MessageBuyNewSongPopup : public SSController {
public:
    Ref<Label> lbl1;
    Ref<Label> lbl2;  // when there are none

    void ClickOk();
    void Clocse();

    void OnSet(const Value& data) override;
    void OnKeyBack() override;
    static void Describe(TypeBuilder<MessageBuyNewSongPopup>& t);
};

}  // namespace navigation
