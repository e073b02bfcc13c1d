// A console that slides down over the running game: messages in named groups, a command line with a history, and
// watched values. Only the developers' panel opens it. Its widgets are made at its first showing, on a canvas 411 wide;
// its rectangles count in those units, from the upper left corner downwards.
#pragma once
#include <deque>

#include "app/Singletons.h"
#include "devtools/console/WatchVar.h"
#include "engine/base/Dictionary.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"

namespace devtools {

class ConsoleWindow : public app::MonoSingleton<ConsoleWindow> {
public:
    enum class MessageTypes { Normal = 0, Error = 1, Warning = 2, Command = 3, System = 4 };
    enum class ContentMode { Cmd = 0, Log = 1, Watch = 2 };
    enum class ShowMode { Hide = 0, Full = 1, Compact = 2 };

    static constexpr auto DEFAULT = "Default", SYSTEM = "System";
    static constexpr std::array contentModeNames{"Comd", "Log", "Watch"};
    static constexpr Vector2 minWindowSize{200, 30};

    struct Message {
        std::string group = DEFAULT;
        std::string message;
        MessageTypes messageType = MessageTypes::Normal;
        Color displayColor;
        bool useCustomColor = false;
    };

    std::string guiSkin = "developer/console";  // the template of its canvas and its two windows
    float bgTranparent = 0.8f;
    Color DefaultTextColor = Color::White;
    int histotySize = 20;  // of entered lines, and of the messages of each group

    // Both are ignored while it slides.
    void Show(ShowMode mode);
    void ToogleShow(bool compactMode);
    void SetWindowSize(const Rect& rect) { windowRect = resizingRect = rect; }
    void OnHideComplete() { showMode = ShowMode::Hide; }
    ShowMode Mode() const { return showMode; }
    const Rect& WindowRect() const { return windowRect; }

    void LogMessage(const std::string& text, const std::string& group, MessageTypes messageType = MessageTypes::Normal);
    void LogMessage(const std::string& text, const std::string& group, float r, float g, float b, float a);
    void LogMessage(const std::string& text, const std::string& group, MessageTypes messageType, float r, float g,
                    float b, float a, bool useCustomColor);
    void ClearLog(const std::string& group);  // "" is all of them
    static void Clear() { Instance()->ClearLog(""); }

    // A name that is taken throws std::invalid_argument.
    static void RegisterWatchVar(const std::string& name, const WatchVar& watchVar);
    static void UnRegisterWatchVar(const std::string& name) { Instance()->RemoveWatchVarFromTable(name); }
    void AddWatchVarToTable(const std::string& name, const WatchVar& watchVar);
    void RemoveWatchVarFromTable(const std::string& name);

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<ConsoleWindow>& t);

private:
    static constexpr float ScrolledToEnd = 50000;

    friend WatchVar;
    void Forget(const WatchVar& watchVar);

    // ---- input
    void Enter(std::string line);
    void Recall(int step);
    void Resize();

    // ---- what is seen (ConsoleWindowView.cpp)
    void Build();
    void BuildOptions();
    void Refresh();
    void BuildMessages();
    void BuildWatch();
    void BuildGroups();
    Handler<void()> Changing(std::function<void()> change);
    Vector2 ScreenSize() const;

    ShowMode showMode = ShowMode::Hide;
    ContentMode contentMode = ContentMode::Cmd;
    bool showOptionDialog = false, showGroupSelection = false;
    int currentGroupIdx = 0;
    Rect windowRect, resizingRect, optWindowRect{0, 0, 100, 100};
    bool isResizing = false;
    Vector2 windowResizeStart;  // where the pointer was, downwards, and the height then
    Vector2 logScrollPos, watchVarsScrollPos;
    Tween sliding;

    Dictionary<std::string, std::deque<Message>> _messages;  // its keys are the groups' names
    Dictionary<std::string, const WatchVar*> watchVarTable;
    std::vector<std::string> historyList;
    int historyCursor = 0;

    Ref<SceneObject> view, window, options, content, groups;
    Ref<InputField> input;
    Ref<Button> groupsKey, optionsKey;
    std::vector<Ref<Button>> modeKeys;
    std::vector<Ref<Label>> watchedValues;
    bool isStale = true;  // content and groups are made anew
};

}  // namespace devtools
