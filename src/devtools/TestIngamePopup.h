// The panel's screen where developers try a piece of news before it goes out: its text is shown at home as players
// would see it, and its close button leads back here.
#pragma once
#include "devtools/Room.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"

namespace engine {
class InputField;
class Label;
}  // namespace engine

namespace devtools {

class TestIngamePopup : public Component {
public:
    static inline Static<bool> IsTestingPopup{false};

    Ref<InputField> inputField;
    Ref<Label> message;

    void Show();
    void Hide() { Object()->SetActive(false); }
    void CopyConfigToClipboard();
    void ClearConfig();
    void ShowPopup();

    void OnEnable() override { Show(); }
    static void Describe(TypeBuilder<TestIngamePopup>& t);

private:
    void OnShown(const std::string& config);

    static inline Static<std::string> cacheConfig;  // the last that was shown; the screen itself is made anew
};

}  // namespace devtools
