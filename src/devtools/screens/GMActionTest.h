#pragma once
#include "devtools/Room.h"
#include "engine/ui/InputField.h"

namespace devtools {

// Runs the action that a developer has typed.
class GMActionTest : public Component {
public:
    Ref<InputField> input;

    void OnRun();

    static void Describe(TypeBuilder<GMActionTest>& t);
};

}  // namespace devtools
