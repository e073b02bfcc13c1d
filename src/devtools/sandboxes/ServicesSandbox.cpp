/*
 * Collects operations by title during static initialisation, makes a button for each in Init, and
 * runs the one that is tapped. A tap goes to Try, which packs the popup, the title and the typed
 * text into a SandboxTrial; the operation answers through Say, at once or later. An operation
 * registered after Init gets no button in that popup.
 */
#include "devtools/sandboxes/ServicesSandbox.h"

#include "devtools/DeveloperEntry.h"
#include "engine/base/Text.h"
#include "engine/data/WebRequest.h"
#include "engine/data/WebRoutes.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace devtools {
namespace {

// A static inside the function is built at its first use, so registrations from other source files
// find it ready in whatever order they run. The multimap sorts the buttons by title and keeps
// duplicates, which lets Init report them.
std::multimap<std::string, ServicesSandbox::Operation>& SandboxOperations() {
    static std::multimap<std::string, ServicesSandbox::Operation> operations;
    return operations;
}

}  // namespace

void SandboxTrial::Say(const std::string& answer) const {
    if (popup) popup->answer->SetText(title + "\n" + Shorten(RepairUtf8(answer), 600));
}

void ServicesSandbox::Open() { navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::ServicesSandbox); }
DEVELOPER_ENTRY("Sandboxes/Services", From::Home, [] { ServicesSandbox::Open(); });

// The result is there for the macro, which needs a value to initialise its static with.
bool ServicesSandbox::Register(std::string title, Operation operation) {
    SandboxOperations().emplace(std::move(title), std::move(operation));
    return true;
}

void ServicesSandbox::Init() {
    for (const auto& [title, operation] : SandboxOperations()) {
        if (SandboxOperations().count(title) > 1) Log::Error("Two buttons of the services' sandbox are named " + title);
        const auto button = Instantiate(buttonPattern, buttonPattern->Parent());
        button->SetActive(true);
        button->GetInChildren<Label>()->SetText(title);
        button->GetComponent<Button>()->OnClick.Add(this, [this, title] { Try(title); });
    }
}

bool ServicesSandbox::Try(const std::string& title) {
    const auto found = SandboxOperations().find(title);
    if (found == SandboxOperations().end()) return false;
    const SandboxTrial trial{this, title, field->Text()};
    // An operation that answers at once overwrites the dots; until a later answer comes they show
    // that one is awaited.
    trial.Say("...");
    if (!Guarded([&] { found->second(trial); })) trial.Say("It has failed; the log tells why.");
    return true;
}

void ServicesSandbox::Describe(TypeBuilder<ServicesSandbox>& t) {
    using S = ServicesSandbox;
    t.Base<SVView>();
    t.Fields<&S::field, &S::answer, &S::buttonPattern>();
}
REGISTER_COMPONENT(ServicesSandbox);

SERVICES_SANDBOX_BUTTON("Servers: ask the typed address", [](const SandboxTrial& trial) {
    auto request = WebRequest::Get(trial.typed.empty() ? "https://geolocation.invalid/ip" : trial.typed);
    request.SetTimeLimit(10);
    // The handler holds a copy of the trial, since the one passed in ends when Try returns.
    request.OnDone(trial.popup, [trial](WebRequest done) {
        trial.Say(WebRoutes::Lead(done.Address()) + "\n" + (done.Error().empty() ? done.Body() : done.Error()));
    });
    request.Send();
});

}  // namespace devtools
