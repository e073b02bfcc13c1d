// The console's own small logger, and the component that sets it up. It writes to its providers, of which the game
// registers none.
#pragma once
#include "devtools/Room.h"
#include "engine/base/Format.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"

namespace devtools {

// Declared ahead because GMLogger keeps pointers to providers, while the full class below needs
// GMLogger::LogType.
class ILogProvider;

struct LogTypeConfig {
    bool debugEnabled = true, infoEnabled = true, warnEnabled = true, errorEnabled = true, fatalEnabled = true;

    bool Equals(const LogTypeConfig& other) const { return *this == other; }
    bool operator==(const LogTypeConfig&) const = default;
    static void Describe(TypeBuilder<LogTypeConfig>& t);
};

class GMLogger {
public:
    // The values index the table of names and switches in Log; a new one needs a row there and a
    // switch in LogTypeConfig.
    enum class LogType { Debug, Info, Warn, Error, Fatal };
    // Single bits, joined with | in logFormat: sender and type without the date are 1 + 4 = 5.
    enum LogFormat { Sender = 1, DateTime = 2, Type = 4 };
    using Text = std::string_view;

    // Makes a new logger at each call and keeps no list of them. Two with the same name behave
    // alike, as the sender is all that a logger holds itself.
    static GMLogger GetLogger(std::string type) { return GMLogger(std::move(type)); }
    static GMLogger current() { return GetLogger("GMLogger"); }

    void Log(LogType type, Text message) const;  // any thread
    void Debug(Text message) const { Log(LogType::Debug, message); }
    void Info(Text message) const { Log(LogType::Info, message); }
    void Warn(Text message) const { Log(LogType::Warn, message); }
    void Error(Text message) const { Log(LogType::Error, message); }
    void Fatal(Text message) const { Log(LogType::Fatal, message); }
    void Exception(const std::exception& error) const { Error(error.what()); }
    // The pattern is filled in before Log tests the level, so the work is done even when the level
    // is switched off. This holds for the four below as well.
    void DebugFormat(Text pattern, const auto&... values) const { Debug(Format(pattern, values...)); }
    void InfoFormat(Text pattern, const auto&... values) const { Info(Format(pattern, values...)); }
    void WarnFormat(Text pattern, const auto&... values) const { Warn(Format(pattern, values...)); }
    void ErrorFormat(Text pattern, const auto&... values) const { Error(Format(pattern, values...)); }
    void FatalFormat(Text pattern, const auto&... values) const { Fatal(Format(pattern, values...)); }

    // ---- of all loggers
    static inline Static<LogTypeConfig> levels;
    // All three bits, 7, apply until a LoggerConfig is created.
    static inline Static<int> logFormat{Sender | DateTime | Type};
    static inline Static<std::string> dateTimeFormat{"dd/MM/yy hh:mm"};
    static inline Static<bool> stackTrace{false};
    static inline Static<std::vector<std::string>> includeFilters, excludeFilters;  // only kept
    // Shared ownership: a provider stays alive at least as long as it is in this list.
    static inline Static<std::vector<std::shared_ptr<ILogProvider>>> providers;

private:
    explicit GMLogger(std::string sender) : sender(std::move(sender)) {}
    std::string sender;
};

class ILogProvider {
public:
    virtual ~ILogProvider() = default;
    // Gets the finished line, with the type beside it for providers that treat levels differently.
    // It runs under the lock of GMLogger::Log, so a slow provider holds up the other threads that
    // log.
    virtual void Log(GMLogger::LogType type, const std::string& text) = 0;
};

// The defaults equal those of GMLogger, so a component left as it is changes nothing.
struct LogFormatConfig {
    std::string dateTimeFormat = "dd/MM/yy hh:mm";
    bool sender = true, datetime = true, type = true;
    static void Describe(TypeBuilder<LogFormatConfig>& t);
};

// Format and filters count once; the levels and stackTrace from the end of each frame on.
class LoggerConfig : public Component {
public:
    // These fields are the source, and the statics of GMLogger hold copies of them.
    LogTypeConfig logTypes;
    LogFormatConfig logFormat;
    bool stackTrace = false;
    std::vector<std::string> includeFilters, excludeFilters;

    void OnCreate() override;
    void OnLateFrame() override;
    static void Describe(TypeBuilder<LoggerConfig>& t);
};

}  // namespace devtools
