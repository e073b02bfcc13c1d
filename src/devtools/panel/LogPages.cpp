/*
 * Turns captured log entries into coloured text rows, and builds the switches for tags and the
 * selectable items for log files. LogPage hands its commands on to GMTool; LinesOf picks and marks
 * up entries and ShowLines rebuilds the rows from such texts, neither fetching the log by itself.
 * The tag switches edit the logger's list in memory, and a separate button saves it. LogFilePage
 * remembers the item last switched on, which is the one its copy button takes.
 */
#include "devtools/panel/LogPages.h"

#include "app/LogV2.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Toggle.h"

namespace devtools {

REGISTER_COMPONENT(LogPage);
REGISTER_COMPONENT(LogTagsPage);
REGISTER_COMPONENT(AdLog);
REGISTER_COMPONENT(LogFilePage);

namespace {

// Filter 0 lets every kind through and 1 to 4 pick one from kept, so 2 gives kept[1], warnings.
// Any other number, negative ones included, matches nothing.
bool PassesFilter(LogKind kind, int filter) {
    constexpr std::array kept{LogKind::Info, LogKind::Warning, LogKind::Error, LogKind::Exception};
    return filter == 0 || (filter > 0 && filter <= std::ssize(kept) && kind == kept[filter - 1]);
}

std::string MarkedUpLine(const LogInfo& entry, bool isFull) {
    constexpr int Longest = 1000;
    constexpr std::array colors{"red", "white", "yellow", "white", "magenta"};  // by LogKind
    auto line = Format("<color={0}>{1}\n", colors.at(static_cast<int>(entry.logType)), entry.logString);
    // The count is in characters but substr needs bytes, hence the size of the prefix. At 1200
    // characters the first 200 go and the last 1000 stay, less the final newline, which the note
    // brings along again.
    if (const int count = CharacterCount(line); count > Longest) {
        const auto end = line.substr(FirstCharacters(line, count - Longest).size());
        line = FirstCharacters(end, Longest - 1) + "\n... (limit show)";
    }
    // Added after the cut, so the trace does not count towards Longest.
    if (isFull && !entry.logTrace.empty()) line += "<= " + entry.logTrace;
    return line + "</color>\n-------------------------";
}

// The colours of tags are made for a light ground.
std::string WithLightTag(std::string line) {
    constexpr std::string_view before = "<b><color=#";
    // Only the first tag is recoloured, and its colour must have six digits, as six characters are
    // replaced.
    if (const auto tag = line.find(before); tag != line.npos) line.replace(tag + before.size(), 6, "8FC1FF");
    return line;
}

}  // namespace

// ---- the tab

void LogPage::Describe(TypeBuilder<LogPage>& t) {
    using L = LogPage;
    t.Base<Component>();
    t.Fields<&L::contentRoot, &L::textGeneration, &L::objShowLogFull, &L::objShowLogNormal, &L::inputField>();
    t.Operations<&L::Command, &L::UpdateLog, &L::Clear, &L::ShowLogType, &L::OnLogFilterChange>();
}

void LogPage::OnCreate() {
    // The positions must agree with PassesFilter: Errors, at 3, stands for kept[2].
    Object()->GetInChildren<Dropdown>()->SetOptions({"All", "Plain", "Warnings", "Errors", "Exceptions"});
    inputField->OnSubmit.Add(this, [this](std::string) { Command(); });
}

std::vector<std::string> LogPage::LinesOf(const std::vector<LogInfo>& log, int filter, int limit, bool isFull) {
    std::vector<std::string> lines;
    // Walks backwards to get the newest first. The limit is held against lines that passed the
    // filter, not against entries looked at.
    for (auto entry = log.rbegin(); entry != log.rend() && std::ssize(lines) <= limit; ++entry)
        if (PassesFilter(entry->logType, filter)) lines.push_back(MarkedUpLine(*entry, isFull));
    return lines;
}

void LogPage::ShowLines(const std::vector<std::string>& lines, bool isFull) {
    objShowLogFull->SetActive(isFull);
    objShowLogNormal->SetActive(!isFull);
    // The old rows go at once, before the new ones are made under the same parent.
    for (const auto& old : contentRoot->Children()) DestroyNow(old);
    for (const auto& text : lines) {
        const auto line = Instantiate(textGeneration, contentRoot);
        line->SetText(WithLightTag(text));
        line->Object()->SetActive(true);
    }
}

// What a command throws is shown like its answer.
void LogPage::Command() {
    Guarded([] { GMTool::Instance()->Command(); });
    UpdateLog();
}

// ---- tags

void LogTagsPage::Describe(TypeBuilder<LogTagsPage>& t) {
    t.Base<Component>();
    t.Fields<&LogTagsPage::TagHashContent>();
    t.Operations<&LogTagsPage::OnSaveConfigTagHashButtonClick>();
}

void LogTagsPage::OnCreate() {
    for (const auto& tag : app::LogV2Type::GetAllValueFields()) {
        const auto row = Instantiate("parts/switch_row", TagHashContent);
        row->SetName(tag);
        row->GetInChildren<Label>(true)->SetText(tag);
        const auto toggle = row->GetComponent<Toggle>();
        toggle->SetQuiet(std::ranges::count(app::LogV2::GetListTagHash(), tag));
        toggle->OnChanged.Add(this, [tag](bool on) {
            // The logger's own list: its setters would save it.
            auto& enabled = const_cast<app::LogV2::Tags&>(app::LogV2::GetListTagHash());
            // Erasing first keeps a tag from being listed twice if its switch reports on again.
            std::erase(enabled, tag);
            if (on) enabled.push_back(tag);
        });
    }
}

void LogTagsPage::OnSaveConfigTagHashButtonClick() {
    app::LogV2::SaveTagHashToPlayerPrefs(app::LogV2::GetListTagHash());
    Object()->SetActive(false);
}

// ---- files

void AdLog::Describe(TypeBuilder<AdLog>& t) {
    t.Base<Component>();
    t.Fields<&AdLog::content>();
}

void LogFilePage::Describe(TypeBuilder<LogFilePage>& t) {
    t.Base<Component>();
    t.Fields<&LogFilePage::holder>();
    t.Operations<&LogFilePage::ButtonCopyLog_OnClick>();
}

void LogFilePage::Fill(const std::vector<std::string>& texts, bool isSelected) {
    for (const auto& text : texts) {
        const auto item = Instantiate("developer/log_item", holder)->GetComponent<AdLog>();
        item->Init(text);
        const auto toggle = item->GetComponent<Toggle>();
        toggle->SetGroup(holder->GetOrAddComponent<ToggleGroup>());
        // Switching off is ignored, so the last item that was switched on stays the one to copy.
        toggle->OnChanged.Add(this, [this, item](bool on) {
            if (on) currentSelectedLog = item;
        });
        // Comes after the handler is attached, so that an item switched on here can become
        // currentSelectedLog.
        toggle->Set(isSelected);
    }
}

void LogFilePage::ButtonCopyLog_OnClick() {
    if (currentSelectedLog) CopyToClipboard(currentSelectedLog->GetContent());
}

}  // namespace devtools
