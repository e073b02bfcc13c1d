/*
 * Holds the state and input of the console: its sliding, resizing, messages, command history and
 * watched values. Show builds the widgets when first needed and moves windowRect with a tween;
 * OnFrame then handles keys and pointer and lets Refresh bring the widgets into line. Changes to
 * messages or to the watch table only alter the data and set isStale, so they work before the view
 * exists and cost one rebuild per frame at most. Entered lines go first to the console's own words
 * and then to ConsoleCommands.
 */
#include "devtools/console/ConsoleWindow.h"

#include "devtools/DeveloperEntry.h"
#include "devtools/GMTool.h"
#include "devtools/commands/ConsoleCommands.h"
#include "engine/base/Text.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Touches.h"

namespace devtools {

DEVELOPER_ENTRY("Tools/Console window", From::Anywhere, [] { ConsoleWindow::Instance()->ToogleShow(false); });
DEVELOPER_ENTRY("Tools/Console line", From::Anywhere, [] { ConsoleWindow::Instance()->ToogleShow(true); });

namespace {

constexpr Key ArrowDown{0x40000051}, ArrowUp{0x40000052}, LeftControl{0x400000E0};

constexpr const char* ConsoleHelp =
    "\n------------- Console Help ------------- \n"
    "CTRL + LeftMouse to resize the console\n"
    "Useful commands:\n"
    "- close: close this console\n"
    "- clear: clear this console content\n"
    "- help or ?: display a list of available commands\n"
    "------------- Console Help -------------";

}  // namespace

REGISTER_COMPONENT(ConsoleWindow);

void ConsoleWindow::Describe(TypeBuilder<ConsoleWindow>& t) {
    using C = ConsoleWindow;
    t.Base<Component>();
    t.Fields<&C::guiSkin, &C::bgTranparent, &C::DefaultTextColor, &C::histotySize>();
    t.Operations<&C::ToogleShow>();
}

void ConsoleWindow::OnCreate() {
    // Needs no view, as messages are only stored. Its type is System but its group is Default, so
    // it appears among the ordinary messages in the system colour.
    LogMessage("Welcome to Debug Console.", DEFAULT, MessageTypes::System);
    Scenes::KeepAcrossScenes(Object());
}

void ConsoleWindow::OnFrame() {
    if (!view) return;
    // Set before the return below, so that the frame after hiding still switches the view off.
    view->SetActive(showMode != ShowMode::Hide);
    if (showMode == ShowMode::Hide) return;
    if (input->IsFocused() && Touches::WasKeyReleased(ArrowUp)) Recall(-1);
    if (input->IsFocused() && Touches::WasKeyReleased(ArrowDown)) Recall(1);
    Resize();
    Refresh();
}

// ---- showing and hiding

void ConsoleWindow::Show(ShowMode mode) {
    constexpr float Speed = 1500;
    // A second slide would start from a half-moved rectangle, so a request during one is dropped,
    // not queued.
    if (!GMTool::Instance() || mode == showMode || sliding.IsPlaying()) return;
    if (!view) Build();
    const auto screen = ScreenSize();
    const float half = std::floor(screen.y / 2);
    // ScreenSize reads the canvas, hence Build first. The window starts just above the upper edge:
    // on a screen 890 high it is placed at y -445 with height 445.
    if (showMode == ShowMode::Hide) SetWindowSize({0, -half, screen.x, half});

    const Rect from = windowRect;
    const Rect to = mode == ShowMode::Hide ? Rect{from.x, -from.height, from.width, from.height}
                                           : Rect{0, 0, screen.x, mode == ShowMode::Full ? half : minWindowSize.y};
    // Only y and height glide; x and width take their final values at the first step.
    const auto step = [this, from, to](double share) {
        const auto t = static_cast<float>(share);
        SetWindowSize({to.x, Lerp(from.y, to.y, t), to.width, Lerp(from.height, to.height, t)});
    };
    // A drag still under way would overwrite the height that the slide sets.
    isResizing = false;
    // The time follows from the distance, at 1500 units a second: opening 445 high takes about 0.3
    // seconds.
    sliding = TweenValue(this, 0, 1, std::hypot(to.y - from.y, to.height - from.height) / Speed, step);
    sliding.With(Ease::OutExpo).InRealTime();
    // OnFrame switches the view off as soon as the mode is Hide, so that mode is set only when the
    // slide has ended. The other modes are set at once, to make the slide visible.
    if (mode == ShowMode::Hide)
        sliding.OnComplete(this, &ConsoleWindow::OnHideComplete);
    else
        showMode = mode;
}

void ConsoleWindow::ToogleShow(bool compactMode) {
    const auto target = compactMode ? ShowMode::Compact : ShowMode::Full;
    Show(showMode == target ? ShowMode::Hide : target);
}

// A finger on the messages scrolls them, unless the control key is held.
void ConsoleWindow::Resize() {
    // The pointer's y grows upwards, so it is negated and scaled to canvas units. Only differences
    // of it are used, so its origin does not matter.
    const auto pointer = Touches::PointerPosition();
    const float down = -pointer.y / view->GetComponent<Canvas>()->ScaleFactor();
    if (Touches::WasPointerPressed() && !sliding.IsPlaying()) {
        const auto touched = Pointers::Pick(pointer).object;
        isResizing = touched && touched->IsChildOf(window) &&
                     (!touched->GetInParents<ScrollView>() || Touches::IsKeyHeld(LeftControl));
        windowResizeStart = {down, windowRect.height};
    }
    isResizing = isResizing && Touches::IsPointerHeld();
    if (!isResizing) return;
    // Pressed at -460 with height 445 and moved to -500, the height becomes 445 - 500 + 460 = 405.
    // The limits keep the command line visible and the lower edge on the screen.
    resizingRect.height =
        Clamp(windowResizeStart.y + down - windowResizeStart.x, minWindowSize.y, ScreenSize().y - windowRect.y);
    windowRect = resizingRect;
}

// ---- messages

void ConsoleWindow::LogMessage(const std::string& text, const std::string& group, MessageTypes messageType) {
    LogMessage(text, group, messageType, 0, 0, 0, 0, false);
}

void ConsoleWindow::LogMessage(const std::string& text, const std::string& group, float r, float g, float b, float a) {
    LogMessage(text, group, MessageTypes::Normal, r, g, b, a, true);
}

void ConsoleWindow::LogMessage(const std::string& text, const std::string& group, MessageTypes messageType, float r,
                               float g, float b, float a, bool useCustomColor) {
    const Message message{group.empty() ? DEFAULT : group, text, messageType,
                          useCustomColor ? Color{r, g, b, a} : Color{}, useCustomColor};
    auto& list = _messages[message.group];
    // The oldest go first: of 25 messages at a limit of 20, the first five are dropped. The max
    // keeps a negative limit from popping an empty list.
    list.push_back(message);
    while (std::ssize(list) > std::max(histotySize, 0)) list.pop_front();
    logScrollPos.y = ScrolledToEnd;
    isStale = true;
}

void ConsoleWindow::ClearLog(const std::string& group) {
    // Only the lists are emptied. The groups stay, so their keys and currentGroupIdx remain valid.
    for (std::size_t i = 0; i < _messages.Count(); ++i)
        if (group.empty() || _messages.At(i).first == group) _messages.ValueAt(i).clear();
    isStale = true;
}

// ---- the command line

void ConsoleWindow::Enter(std::string line) {
    // Comes before the blank test, so an empty line keeps the focus too.
    input->Focus();
    if (IsBlank(line)) return;
    // Drops the recalled line and the newer ones. With the cursor at 1 of 20, one line is kept and
    // the new one becomes the second.
    historyList.resize(historyCursor);
    historyList.push_back(line);
    if (std::ssize(historyList) > histotySize) historyList.erase(historyList.begin());
    // One past the newest line, so the next step back recalls that one.
    historyCursor = static_cast<int>(historyList.size());

    // Here "clear" does what the help says; the command of that name deletes all settings.
    const auto word = Lower(Trim(line));
    if (line == "?") {
        LogMessage(ConsoleHelp, SYSTEM);
    } else if (word == "clear") {
        ClearLog("");
    } else if (word == "close") {
        Show(ShowMode::Hide);
    } else if (const auto result = ConsoleCommands::ExecuteCommand(line); !result.empty()) {
        LogMessage(result, DEFAULT, MessageTypes::Command);
    }
    input->Clear();
}

void ConsoleWindow::Recall(int step) {
    if (historyList.empty()) return;
    // Stops at both ends instead of wrapping round. The list must not be empty here, or the upper
    // limit would be -1.
    historyCursor = Clamp(historyCursor + step, 0, static_cast<int>(historyList.size()) - 1);
    input->SetText(historyList[historyCursor]);
}

// ---- watched values

WatchVar::WatchVar(std::string name) : Name(std::move(name)), window(ConsoleWindow::Instance()) {
    // If the name is taken this throws out of the constructor; the destructor then does not run,
    // and the first holder keeps its entry.
    if (window) window->AddWatchVarToTable(Name, *this);
}

WatchVar::~WatchVar() {
    if (window) window->Forget(*this);
}

void ConsoleWindow::RegisterWatchVar(const std::string& name, const WatchVar& watchVar) {
    Instance()->AddWatchVarToTable(name, watchVar);
}

void ConsoleWindow::AddWatchVarToTable(const std::string& name, const WatchVar& watchVar) {
    // Only the address is kept. The variable must outlive its entry, which the Forget in its
    // destructor sees to.
    watchVarTable.Add(name, &watchVar);
    isStale = true;
}

void ConsoleWindow::RemoveWatchVarFromTable(const std::string& name) { isStale |= watchVarTable.Remove(name); }

void ConsoleWindow::Forget(const WatchVar& watchVar) {
    // Walks a copy, because removing changes the table. It compares addresses, not names, so
    // entries under further names go as well.
    for (const auto& [name, each] : Dictionary(watchVarTable))
        if (each == &watchVar) RemoveWatchVarFromTable(name);
}

}  // namespace devtools
