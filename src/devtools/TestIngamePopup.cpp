/*
 * Sends the typed text to the news system as a trial, and leaves the panel for home once that
 * reports success. The text of the last successful trial is static, so Show can put it back after
 * the screen has been rebuilt. A refused text leaves the screen open with the reason in its
 * message.
 */
#include "devtools/TestIngamePopup.h"

#include "app/actions/ActionSystem.h"
#include "devtools/GMTool.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "events/news/IngamePopupSystem.h"
#include "ui/navigation/stack/DarezUzadidedaSceneManager.h"

namespace devtools {

REGISTER_COMPONENT(TestIngamePopup);

void TestIngamePopup::Describe(TypeBuilder<TestIngamePopup>& t) {
    using T = TestIngamePopup;
    t.Base<Component>();
    t.Fields<&T::inputField, &T::message>();
    t.Operations<&T::Hide, &T::CopyConfigToClipboard, &T::ClearConfig, &T::ShowPopup>();
}

void TestIngamePopup::Show() {
    // Coming back to this screen ends the trial, so the flag is cleared here.
    IsTestingPopup = false;
    message->SetText("");
    inputField->SetText(*cacheConfig);
    Object()->SetActive(true);
}

void TestIngamePopup::CopyConfigToClipboard() { CopyToClipboard(inputField->Text()); }
void TestIngamePopup::ClearConfig() { inputField->Clear(); }

void TestIngamePopup::ShowPopup() {
    if (!GMTool::Instance()) return;  // a preview ends in the panel
    auto config = inputField->Text();
    // Curly quotes become straight ones: “HOME” turns into "HOME". The changed text is also what
    // gets cached, and so what Show brings back.
    for (const auto quote : {"‘", "’"}) config = Replace(config, quote, "'");
    for (const auto quote : {"“", "”"}) config = Replace(config, quote, "\"");
    if (config.empty()) return message->SetText("Config is empty");
    const auto news = events::IngamePopupSystem::Instance();
    if (!news) return message->SetText("This game shows no news.");
    news->TestShow(config, {this, [this, config](std::string result) {
                                result == "success" ? OnShown(config) : message->SetText(result);
                            }});
}

// Hiding the panel ends this screen, so nothing of it is used afterwards.
void TestIngamePopup::OnShown(const std::string& config) {
    cacheConfig = config;
    // Set before the move home, so that code running there can already tell a trial from real
    // news.
    IsTestingPopup = true;
    Hide();
    if (const auto stack = Scenes::FindFirst<navigation::DarezUzadidedaSceneManager>()) stack->ShowGM(false);
    app::ActionSystem::ExecuteAction(R"({"type":"NAVIGATE","param":{"path":"HOME"}})");
}

}  // namespace devtools
