#pragma once
#include "devtools/Room.h"
#include "engine/ui/InputField.h"

namespace devtools {

// The ids by which this installation is known to attribution and to push messages.
class GMFCMInfo : public Component {
public:
    Ref<InputField> appsflyerID, FCMToken;

    void OnEnable() override;
    static void Describe(TypeBuilder<GMFCMInfo>& t);
};

}  // namespace devtools
