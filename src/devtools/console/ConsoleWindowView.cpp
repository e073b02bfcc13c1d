/*
 * Makes and updates the widgets of the console. Build runs once and creates the lasting parts: the
 * command line, its keys and the options. Refresh runs on each frame that the console is not
 * hidden; it remakes the messages or watched values and the group keys only when isStale is set,
 * while watched texts, opacity and positions are renewed every time. Widgets are placed by scope:
 * what is created while an Into, Horizontal or ScrollView object lives goes inside it, so the
 * order of declarations is the layout.
 */
#include "devtools/console/ConsoleWindow.h"
#include "devtools/console/Layout.h"
#include "engine/base/Text.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Slider.h"

namespace devtools {

namespace {

using Gui = Framework::Layout;
constexpr float KeyHeight = 26;

// The rectangles count downwards and the anchored position upwards, hence the minus.
void PlaceWindow(const Ref<SceneObject>& window, const Rect& rect) {
    const auto place = window->GetComponent<RectTransform>();
    place->SetSize(rect.Size());
    place->SetAnchoredPosition({rect.x, -rect.y});
}

Color ColorOfMessage(const ConsoleWindow::Message& message, Color normal) {
    // Indexed by MessageTypes, as are the tags in TaggedLine, so both lists must follow the order
    // of that enum.
    const Color byType[] = {normal, Color::Red, {1, 0.92156863f, 0.015686275f}, Color::Magenta, Color::Green};
    return message.useCustomColor ? message.displayColor : byType[static_cast<int>(message.messageType)];
}

std::string TaggedLine(const ConsoleWindow::Message& message) {
    const auto [r, g, b, a] = message.displayColor;
    const std::string tag =
        message.useCustomColor
            ? Format("customColor(RGBA({0:F3}, {1:F3}, {2:F3}, {3:F3}))", r, g, b, a)
            : std::array{"", "error", "warning", "command", "system"}[static_cast<int>(message.messageType)];
    // A normal message has no tag and becomes ">> text"; an error becomes ">>
    // [error]text[/error]".
    return tag.empty() ? ">> " + message.message : Format(">> [{0}]{1}[/{0}]", tag, message.message);
}

}  // namespace

Vector2 ConsoleWindow::ScreenSize() const { return *view->GetComponent<Canvas>()->FilledSize(); }

// Wraps a key's action so that the console is remade after it. Setting the flag leaves the rebuild
// to Refresh, so a group key is not destroyed while its own handler runs.
Handler<void()> ConsoleWindow::Changing(std::function<void()> change) {
    return {this, [this, change] {
                change();
                isStale = true;
            }};
}

void ConsoleWindow::Build() {
    view = Instantiate(guiSkin, Object());
    window = view->FindChild("Window");
    options = view->FindChild("Options");
    // Empty until the first Refresh, which takes the rectangle from Show.
    PlaceWindow(window, {});
    BuildOptions();

    const Gui::Into body(window);
    // The messages take the height that the groups and the command line leave over.
    content = Gui::Vertical(Framework::LayoutOptions{.height = 0, .expandHeight = true}).object;
    groups = Gui::Vertical().object;
    const Gui::Horizontal row(Framework::LayoutOptions{.height = KeyHeight});
    input = Gui::Copy("developer/console_field", {.width = 1, .height = KeyHeight, .expandWidth = true})
                ->GetComponent<InputField>();
    input->OnSubmit.Add(this, &ConsoleWindow::Enter);
    groupsKey = Gui::Key("Groups", Changing([this] { showGroupSelection = !showGroupSelection; }), {60, KeyHeight});
    Gui::Key("Clear", Changing(Clear), {48, KeyHeight});
    optionsKey = Gui::Key("O", Changing([this] { showOptionDialog = !showOptionDialog; }), {24, KeyHeight});
}

void ConsoleWindow::BuildOptions() {
    const Gui::Into body(options);
    for (int i = 0; i < std::ssize(contentModeNames); ++i) {
        const Gui::Horizontal row({.spacing = 0}, {});
        Gui::Space(10);
        // The index serves as the ContentMode, so contentModeNames must keep the order of that
        // enum. It is captured by value, since i is gone when the key is pressed.
        modeKeys.push_back(
            Gui::Key(contentModeNames[i], Changing([this, i] { contentMode = ContentMode(i); }), {76, 20}));
    }
    Gui::Space(10);
    const auto slider = Gui::Copy("developer/console_slider", {.height = 14})->GetComponent<Slider>();
    slider->SetRange(0.2f, 1);
    // Set before the handler is added, so the starting value cannot come back as a change. The
    // lower limit of 0.2 keeps the console from fading out entirely.
    slider->SetQuiet(bgTranparent);
    slider->OnChanged.Add(this, [this](float opacity) { bgTranparent = opacity; });
}

void ConsoleWindow::Refresh() {
    // Cleared before the work, so a change made during the rebuild would count for the next frame.
    if (std::exchange(isStale, false)) {
        for (const auto& part : {content, groups})
            for (const auto& child : part->Children()) DestroyNow(child);
        // These labels were children of content and have just been destroyed; BuildWatch fills the
        // list again.
        watchedValues.clear();
        currentGroupIdx = Clamp(currentGroupIdx, 0, static_cast<int>(_messages.Count()) - 1);
        contentMode == ContentMode::Watch ? BuildWatch() : BuildMessages();
        BuildGroups();
        Gui::Light(groupsKey, showGroupSelection);
        Gui::Light(optionsKey, showOptionDialog);
        for (int i = 0; i < std::ssize(modeKeys); ++i) Gui::Light(modeKeys[i], ContentMode(i) == contentMode);
    }
    // The labels stand in the order of the table, so one index serves both. That holds because
    // adding and removing set isStale, which rebuilds the labels first. In the other modes the
    // list is empty.
    for (std::size_t i = 0; i < watchedValues.size(); ++i)
        watchedValues[i]->SetText(watchVarTable.At(i).second->GetValue());

    view->GetComponent<CanvasGroup>()->alpha = bgTranparent;
    // Content needs more than 60 units of height; the compact window of 30 shows the command line
    // alone.
    content->SetActive(windowRect.height > minWindowSize.y + 30);
    PlaceWindow(window, windowRect);
    // On top of its key; under it where the window is too low for that.
    const float keyTop = windowRect.y + windowRect.height - KeyHeight - 2;
    optWindowRect.x = windowRect.x + windowRect.width - 2 - optWindowRect.width;
    // At height 445 the key's top is 445 - 26 - 2 = 417, so the options begin at 317. At height 30
    // it is 2, and they begin at 30, just below the window.
    optWindowRect.y = keyTop >= optWindowRect.height ? keyTop - optWindowRect.height : keyTop + KeyHeight + 2;
    options->SetActive(showOptionDialog);
    PlaceWindow(options, optWindowRect);
}

void ConsoleWindow::BuildMessages() {
    const Gui::Into area(content);
    const auto scroll = Gui::ScrollView(logScrollPos, {.padding = 6});
    if (_messages.IsEmpty()) return;
    std::vector<std::string> lines;
    for (const auto& message : _messages.At(currentGroupIdx).second) {
        // Log mode gathers the lines into one text at the end; Cmd mode makes a tinted text for
        // each message.
        if (contentMode == ContentMode::Log) {
            lines.push_back(TaggedLine(message));
            continue;
        }
        const Gui::SetColor tint(ColorOfMessage(message, DefaultTextColor));
        Gui::Text("> " + message.message);
    }
    if (contentMode == ContentMode::Log) Gui::Text(Join(lines, "\n"), {.expandWidth = true, .expandHeight = true});
}

void ConsoleWindow::BuildWatch() {
    const Gui::Into area(content);
    const auto scroll = Gui::ScrollView(watchVarsScrollPos, {.padding = 6});
    for (const auto& [name, watched] : watchVarTable) {
        const Gui::Horizontal row;
        // Shows the variable's own name, which may differ from the name it is registered under.
        Gui::Text(watched->Name + ": ")->wrap = false;
        Gui::FlexibleSpace();
        // Left empty here; Refresh sets the value later in the same call.
        watchedValues.push_back(Gui::Text(""));
        watchedValues.back()->wrap = false;
    }
}

void ConsoleWindow::BuildGroups() {
    constexpr int InRow = 4;
    const int count = static_cast<int>(_messages.Count());
    groups->SetActive(showGroupSelection && count > 0);
    const Gui::Into area(groups);
    // Five groups make a row of four and a row of one.
    for (int first = 0; first < count; first += InRow) {
        const Gui::Horizontal row;
        for (int i = first; i < std::min(first + InRow, count); ++i) {
            const auto pick = [this, i] {
                // The exchange yields the old index. Picking another group closes the selection,
                // and picking the current one again leaves it open.
                showGroupSelection = std::exchange(currentGroupIdx, i) == i;
                logScrollPos.y = ScrolledToEnd;
            };
            // On a canvas 411 wide each key gets (411 - 10) / 4 = 100.25 units.
            Gui::Key(_messages.At(i).first, Changing(pick), {(ScreenSize().x - 10) / InRow, 30}, i == currentGroupIdx);
        }
    }
}

}  // namespace devtools
