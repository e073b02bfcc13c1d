// What the panel shows of logs: the tab with the captured lines and the command line, the tags, and log files.
#pragma once
#include "devtools/GMTool.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"

namespace devtools {

class LogPage : public Component {
public:
    Ref<SceneObject> contentRoot;
    Ref<Label> textGeneration;  // each line is a copy
    Ref<SceneObject> objShowLogFull, objShowLogNormal;
    Ref<InputField> inputField;

    // The newest first, as marked-up texts.
    static std::vector<std::string> LinesOf(const std::vector<LogInfo>& log, int filter, int limit, bool isFull);
    void ShowLines(const std::vector<std::string>& lines, bool isFull);

    void OnCreate() override;
    static void Describe(TypeBuilder<LogPage>& t);

private:
    void Command();
    void UpdateLog() { GMTool::Instance()->UpdateLog(); }
    void Clear() { GMTool::Instance()->Clear(); }
    void ShowLogType(bool full) { GMTool::Instance()->ShowLogType(full); }
    void OnLogFilterChange(int filter) { GMTool::Instance()->OnLogFilterChange(filter); }
};

// A switch for each tag of the log. It acts at once; only saving keeps it over a restart.
class LogTagsPage : public Component {
public:
    Ref<SceneObject> TagHashContent;

    void OnSaveConfigTagHashButtonClick();

    void OnCreate() override;
    static void Describe(TypeBuilder<LogTagsPage>& t);
};

// One row of a log file.
class AdLog : public Component {
public:
    Ref<Label> content;

    void Init(const std::string& log) { content->SetText(log); }
    const std::string& GetContent() const { return content->Text(); }

    static void Describe(TypeBuilder<AdLog>& t);
};

// The ad networks' log, or that of loading times.
class LogFilePage : public Component {
public:
    Ref<SceneObject> holder;  // with a toggle group

    void Fill(const std::vector<std::string>& texts, bool isSelected);
    void ButtonCopyLog_OnClick();

    static void Describe(TypeBuilder<LogFilePage>& t);

private:
    Ref<AdLog> currentSelectedLog;
};

}  // namespace devtools
