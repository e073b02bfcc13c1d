/*
 * Declares four labels that are bound by name through Describe and written by OnStart.
 */
#pragma once
#include "devtools/Room.h"
#include "engine/ui/Label.h"

namespace devtools {

class GMVersionInfo : public Component {
public:
    Ref<Label> _versionText, _bundleIDText, _productNameText, _currentModeText;

    void OnStart() override;
    static void Describe(TypeBuilder<GMVersionInfo>& t);
};

}  // namespace devtools
