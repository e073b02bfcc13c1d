// The game's log. Each line has a tag that says what it is about:
//
//     LogV2::Log(LogV2Type::ADS, "no video left");
//     LogV2::LogWarning("song without a cover: " + song->name);        // tag "dev"
//
// Until Init everything is written, afterwards only lines whose tag is enabled, and verbose ones. Main thread only.
#pragma once
#include <concepts>
#include <exception>

#include "app/Room.h"
#include "engine/base/Event.h"
#include "engine/base/Log.h"
#include "engine/base/Static.h"

namespace app {

struct LogV2Type {
    static constexpr const char* LOADING_TIME = "loading_time";
    static constexpr const char* EVENT_ANALYTICS = "event_analytics";
    static constexpr const char* ADS = "ads";
    static constexpr const char* DEV = "dev";
    static constexpr const char* DEVICEINFO = "deviceinfo";
    static constexpr const char* NOTE_GENERATIOR_META = "notegenerator_meta";
    static constexpr const char* SCENE_TRANSITION = "scene_trasition";
    static constexpr const char* AB_TEST = "ab_test";
    static constexpr const char* PUSH_NOTIFICATION = "push_notification";
    static constexpr const char* VAKT = "vakt";
    static constexpr const char* LOG_CONFIG = "log_config";
    static constexpr const char* LOAD_SONG_DATA = "load_song_data";
    static constexpr const char* LOG_AUTO_BUILD = "log_auto_build";
    static constexpr const char* HTTP_REQUEST = "http_request";

    static std::vector<std::string> GetAllValueFields();
};

class LogV2 {
public:
    using Text = std::string_view;
    using Tags = std::vector<std::string>;

    static void Log(Text tag, Text mess, bool verbose = false);
    static void LogWarning(Text tag, Text mess, bool verbose = false);
    static void LogError(Text tag, Text mess, bool verbose = false);
    static void LogException(Text tag, const std::exception& ex, bool verbose = false);

    // Tag "dev". The flag takes a bool and nothing else, else two texts would be taken for a text and a flag.
    static void Log(Text mess) { Log(LogV2Type::DEV, mess); }
    static void LogWarning(Text mess) { LogWarning(LogV2Type::DEV, mess); }
    static void LogError(Text mess) { LogError(LogV2Type::DEV, mess); }
    static void LogException(const std::exception& ex) { LogException(LogV2Type::DEV, ex); }
    static void Log(Text mess, std::same_as<bool> auto verbose) { Log(LogV2Type::DEV, mess, verbose); }
    static void LogWarning(Text mess, std::same_as<bool> auto verbose) { LogWarning(LogV2Type::DEV, mess, verbose); }
    static void LogError(Text mess, std::same_as<bool> auto verbose) { LogError(LogV2Type::DEV, mess, verbose); }
    static void LogException(const std::exception& ex, bool verbose) { LogException(LogV2Type::DEV, ex, verbose); }

    // The tags saved on this device win over those given here; with showAllDefault the given ones are saved.
    static void Init(std::optional<Tags> tagHash = {}, bool showAllDefault = false);
    static bool IsInited() { return _isInitLog; }
    static const Tags& GetListTagHash() { return *_tagHash; }
    static void SetTagHash(const Tags& tagHash) { SaveTagHashToPlayerPrefs(tagHash); }
    static void SetLogV2Prefs(Text prefsName);
    static void AddLogColor(Text colorTag);
    static Tags LoadTagHashFromPlayerPrefs();
    static void SaveTagHashToPlayerPrefs(const Tags& listTagHash);

    // A block of several lines, written as one entry by LogEnd.
    static void LogAppend(Text str, bool endLine = false);
    static void LogEnd(LogKind type, Text tag, bool verbose = false);

    // Writes the last lines of the whole game to a dated file in the temporary folder and gives its path, "" on
    // failure.
    static std::string SaveLog();

    // Whether LogV2Helper may show the lines in a console within the game.
    static inline Static<bool> IsDebug{true};
    // After each written line: kind, tag, message.
    [[clang::no_destroy]] static inline Event<LogKind, const std::string&, const std::string&> OnLogCallback;

    // A line as SaveLog writes it.
    struct LogInfo {
        int logType = 0;
        std::string condition;
        std::string stacktrace;
        float GetMemoryUsage() const;  // bytes
    };

private:
    static bool CheckTag(Text tag, bool verbose) {
        return !_isInitLog || verbose || std::ranges::count(*_tagHash, tag);
    }
    static void Write(LogKind kind, Text tag, Text mess);

    static inline Static<Tags> _tagHash;
    static inline Static<bool> _isInitLog{false};
};

// Lines of the kit: "[tag] message".
class GdkLogger {
public:
    static void Log(std::string_view tag, std::string_view message);
    static void LogWarning(std::string_view tag, std::string_view message);
    static void LogError(std::string_view tag, std::string_view message);

    // The same under tags of their own.
    struct AdDebugging {
        static void Log(std::string_view message) { GdkLogger::Log("AdDebugging", message); }
        static void LogWarning(std::string_view message) { GdkLogger::LogWarning("AdDebugging", message); }
        static void LogError(std::string_view message) { GdkLogger::LogError("AdDebugging", message); }
    };
    struct Debugging {
        static void Log(std::string_view message) { GdkLogger::Log("Debugging", message); }
        static void LogWarning(std::string_view message) { GdkLogger::LogWarning("Debugging", message); }
        static void LogError(std::string_view message) { GdkLogger::LogError("Debugging", message); }
    };
};

}  // namespace app
