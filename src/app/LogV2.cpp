/*
 * Filters lines by tag, dresses them in a colour and passes them to the engine's log, then to
 * OnLogCallback. Init picks the enabled tags from the settings or its argument, and from then on
 * the engine's entries, those of other writers included, are collected for SaveLog to put into a
 * file. The tag list serves twice: it decides what is written and, by position, in which colour.
 * SetLogV2Prefs has to come before Init, which reads the settings under that key.
 */
#include "app/LogV2.h"

#include "engine/base/DateTime.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Settings.h"

namespace app {

namespace {

constexpr std::size_t TagLength = 20;

Static<std::string> settingsKey{"debug2"};
Static<std::vector<std::string>> colors{
    std::vector<std::string>{"#0000ffff", "#a52a2aff", "#ff00ffff", "#008000ff", "#800000ff", "#008080ff"}};
Static<std::optional<std::string>> block;

// The last lines of the whole game, for a tester who sends them in. Only then are their places looked up, which takes
// time and much memory.
class KeptLines : public Tracked {
public:
    void Take(const LogEntry& entry) {
        if (lines.size() == Most) lines.pop_front();
        lines.push_back(entry);
        // Information entries give up their stack, so that of the 2000 kept entries only the other
        // kinds hold one.
        if (entry.kind == LogKind::Info) lines.back().stack = {};
    }
    std::deque<LogEntry> lines;

private:
    static constexpr std::size_t Most = 2000;
};
KeptLines kept;

std::string ColorOf(std::string_view tag) {
    const auto& tags = LogV2::GetListTagHash();
    const auto place = std::ranges::find(tags, tag);
    // With the six starting colours the seventh tag, at place 6, gets 6 % 6 = 0 and so the first
    // colour again. A tag that is not listed, such as that of a verbose line, has the first colour
    // too.
    return colors->at(place == tags.end() ? 0 : (place - tags.begin()) % colors->size());
}

std::string_view PrefixOf(int kind) {
    static constexpr std::string_view prefixes[] = {"[ERROR]", "[ASSERT]", "[WARN]", "[LOG]", "[EXCEPTION]"};
    return kind >= 0 && kind < 5 ? prefixes[kind] : "";
}

}  // namespace

std::vector<std::string> LogV2Type::GetAllValueFields() {
    return {LOADING_TIME, EVENT_ANALYTICS,   ADS,  DEV,        DEVICEINFO,     NOTE_GENERATIOR_META, SCENE_TRANSITION,
            AB_TEST,      PUSH_NOTIFICATION, VAKT, LOG_CONFIG, LOAD_SONG_DATA, LOG_AUTO_BUILD,       HTTP_REQUEST};
}

void LogV2::Write(LogKind kind, Text tag, Text mess) {
    std::string padded = "[" + std::string(tag) + "]";
    // Short tags are filled up so that messages line up: "[ads]" gets 15 spaces. The check keeps
    // resize from cutting longer ones.
    if (padded.size() < TagLength) padded.resize(TagLength, ' ');
    // The engine gets an exception as an error; the callback below still hears the true kind.
    engine::Log::Write(kind == LogKind::Exception ? LogKind::Error : kind,
                       "<b><color=" + ColorOf(tag) + ">" + padded + "</color></b>" + std::string(mess));
    OnLogCallback.Raise(kind, std::string(tag), std::string(mess));
}

void LogV2::Log(Text tag, Text mess, bool verbose) {
    if (CheckTag(tag, verbose)) Write(LogKind::Info, tag, mess);
}

void LogV2::LogWarning(Text tag, Text mess, bool verbose) {
    if (CheckTag(tag, verbose)) Write(LogKind::Warning, tag, mess);
}

void LogV2::LogError(Text tag, Text mess, bool verbose) {
    if (CheckTag(tag, verbose)) Write(LogKind::Error, tag, mess);
}

void LogV2::LogException(Text tag, const std::exception& ex, bool verbose) {
    if (CheckTag(tag, verbose)) Write(LogKind::Exception, tag, ex.what());
}

void LogV2::Init(std::optional<Tags> tagHash, bool showAllDefault) {
    if (Settings::Has(*settingsKey)) {
        _tagHash = LoadTagHashFromPlayerPrefs();
    } else if (showAllDefault && tagHash) {
        // Sets _tagHash as well. The branch below sets it without saving, so those tags last for
        // this run only.
        SaveTagHashToPlayerPrefs(*tagHash);
    } else {
        _tagHash = tagHash.value_or(Tags());
    }
    engine::Log::OnEntry.AddOnce(&kept, &KeptLines::Take);
    _isInitLog = true;
}

void LogV2::SetLogV2Prefs(Text prefsName) { settingsKey = std::string(prefsName); }

void LogV2::AddLogColor(Text colorTag) { colors->emplace_back(colorTag); }

// Tags are stored joined by colons, so a tag must not contain one: "a:b" would come back as "a"
// and "b".
LogV2::Tags LogV2::LoadTagHashFromPlayerPrefs() { return Split(Settings::GetText(*settingsKey), ':'); }

void LogV2::SaveTagHashToPlayerPrefs(const Tags& listTagHash) {
    Settings::SetText(*settingsKey, Join(listTagHash, ":"));
    Settings::Flush();
    _tagHash = listTagHash;
}

void LogV2::LogAppend(Text str, bool endLine) {
    if (!_isInitLog) return;
    if (!*block) *block = "";
    (*block)->append(str).append(endLine ? "\n\n" : "\n");
}

void LogV2::LogEnd(LogKind type, Text tag, bool verbose) {
    if (!*block) return;
    // Empties the block whatever the kind is; the lines below then write it for information,
    // warnings and errors only.
    const std::string text = *std::exchange(*block, "") + "\n\n\n";
    if (type == LogKind::Info) Log(tag, text, verbose);
    if (type == LogKind::Warning) LogWarning(tag, text, verbose);
    if (type == LogKind::Error) LogError(tag, text, verbose);
}

// Two bytes for each UTF-16 unit and 12 on top: texts of 2 and 1 units give 2 * 3 + 12 = 18.
float LogV2::LogInfo::GetMemoryUsage() const { return 2.0f * (Utf16Length(condition) + Utf16Length(stacktrace)) + 12; }

std::string LogV2::SaveLog() {
    std::string text;
    for (const auto& entry : kept.lines) {
        const LogInfo line{static_cast<int>(entry.kind), entry.text, entry.stack.Text()};
        text.append(PrefixOf(line.logType)).append(line.condition).append("\n").append(line.stacktrace).append("\n");
    }
    const auto path = Files::Temporary("LogV2 /LogV2_" + ToText(DateTime::Now(), "yyyyMMddHHmmss") + ".txt");
    return Files::Write(path, text) ? path : "";
}

void GdkLogger::Log(std::string_view tag, std::string_view message) {
    engine::Log::Info("[" + std::string(tag) + "] " + std::string(message));
}

void GdkLogger::LogWarning(std::string_view tag, std::string_view message) {
    engine::Log::Warning("[" + std::string(tag) + "] " + std::string(message));
}

void GdkLogger::LogError(std::string_view tag, std::string_view message) {
    engine::Log::Error("[" + std::string(tag) + "] " + std::string(message));
}

}  // namespace app
