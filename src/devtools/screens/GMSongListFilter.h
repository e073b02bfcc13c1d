#pragma once
#include "devtools/Room.h"
#include "engine/ui/InputField.h"

namespace devtools {

// It has a field, and filters nothing.
class GMSongListFilter : public Component {
public:
    Ref<InputField> ip;

    void Hide() { Object()->SetActive(false); }

    static void Describe(TypeBuilder<GMSongListFilter>& t);
};

}  // namespace devtools
