// Fills the label or world text beside it with a text of the table, and again when it is shown anew, the language
// changes or a visual state does. For a plain key, a label's own textKey is enough.
#pragma once
#include "engine/scene/Component.h"
#include "themes/Room.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace themes {

class NewUILocalize : public Component, public navigation::IVisualStateListener {
public:
    std::string key;  // empty: what the label says at first
    std::string defaultText;
    bool isBold = false, toUpper = false;
    std::string additionalText;  // follows after a space

    void SetValue(const std::string& value) const;  // nothing for an empty one
    void OnLocalize();
    void OnVSChange() override { OnLocalize(); }

    void OnStart() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<NewUILocalize>& t);

private:
    bool mStarted = false;
};

}  // namespace themes
