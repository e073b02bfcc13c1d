// The developers' popup with a button for each operation of a service that no screen calls. A button is one statement
// in the source file of what it tries out, and registers itself:
//
//     SERVICES_SANDBOX_BUTTON("Content: search", [](const devtools::SandboxTrial& trial) {
//         Search(trial.typed, {trial.popup, [trial](int found) { trial.Say(Format("{0} songs", found)); }});
//     });
#pragma once
#include <functional>
#include <string>

#include "devtools/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class InputField;
class Label;
}  // namespace engine

namespace devtools {

class ServicesSandbox;

// One tap on a button. It may be kept for an answer that comes later.
struct SandboxTrial {
    Ref<ServicesSandbox> popup;  // an owner for handlers
    std::string title;
    std::string typed;  // in the popup's field

    // Shows the answer, as long as the popup is there.
    void Say(const std::string& answer) const;
};

class ServicesSandbox : public navigation::SVView {
public:
    using Operation = std::function<void(const SandboxTrial&)>;

    static void Open();
    static bool Register(std::string title, Operation operation);
    // What its button does; false when there is none of that title.
    bool Try(const std::string& title);

    Ref<InputField> field;
    Ref<Label> answer;

    void Init() override;
    static void Describe(TypeBuilder<ServicesSandbox>& t);

private:
    Ref<SceneObject> buttonPattern;  // switched off, where its copies go
};

}  // namespace devtools

#define SERVICES_SANDBOX_JOIN_(a, b) a##b
#define SERVICES_SANDBOX_JOIN(a, b) SERVICES_SANDBOX_JOIN_(a, b)
#define SERVICES_SANDBOX_BUTTON(title, ...)                                                \
    [[maybe_unused]] static const bool SERVICES_SANDBOX_JOIN(sandboxButton, __COUNTER__) = \
        ::devtools::ServicesSandbox::Register(title, __VA_ARGS__)
