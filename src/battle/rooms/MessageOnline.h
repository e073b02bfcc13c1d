// The popup "MessageOnlinePopup": the one line of text that it is opened with.
#pragma once
#include "battle/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Label;
}

namespace battle {

class MessageOnline : public navigation::SVView {
public:
    Ref<Label> lbCommand;

    static void Tell(std::string_view textKey);

    void OnSet(const Value& text) override;
    static void Describe(TypeBuilder<MessageOnline>& t);
};

}  // namespace battle
