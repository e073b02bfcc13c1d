/*
 * Builds one line of text per log call and hands it to the registered providers. The settings are
 * static and shared by the loggers, which differ only in their sender; LoggerConfig copies its
 * fields into them, so the component must have been created before its format takes effect.
 */
#include "devtools/commands/GMLogger.h"

#include <mutex>

#include "engine/base/CallStack.h"
#include "engine/base/DateTime.h"
#include "engine/base/Text.h"

namespace devtools {

REGISTER_COMPONENT(LoggerConfig);

void GMLogger::Log(LogType type, Text message) const {
    static std::mutex lock;
    // Held until the providers have returned, so lines from several threads do not mix. std::mutex
    // is not recursive: a provider must not log through a GMLogger from its own Log.
    const std::lock_guard guard(lock);
    // Indexed by the value of LogType, so the rows must keep the order of that enum.
    const std::pair<const char*, bool> all[] = {{"DEBUG", levels->debugEnabled},
                                                {"INFO", levels->infoEnabled},
                                                {"WARN", levels->warnEnabled},
                                                {"ERROR", levels->errorEnabled},
                                                {"FATAL", levels->fatalEnabled}};
    const auto [level, isEnabled] = all[static_cast<int>(type)];
    if (!isEnabled) return;

    std::string text;
    // The order of the parts is fixed, whatever the flags: with Sender and Type alone, "hi"
    // becomes "[GMCommand] INFO, hi".
    if (*logFormat & Sender) text += Format("[{0}] ", sender);
    if (*logFormat & Type) text += Format("{0}, ", level);
    if (*logFormat & DateTime) text += ToText(engine::DateTime::Now(), *dateTimeFormat) + " ";
    text += message;
    // A call "A::B (c.cpp:3)" becomes "$@A:B (at c.cpp:3)"; one that does not end in a bracket
    // gets "$" alone.
    if (*stackTrace)
        for (const auto& call : Split(Trim(CallStack::Here().Text()), '\n'))
            text += (call.ends_with(')') ? "\n$@" : "\n$") + Replace(Replace(call, "::", ":"), " (", " (at ");
    for (const auto& provider : *providers) provider->Log(type, text);
}

void LoggerConfig::OnCreate() {
    GMLogger::logFormat = (logFormat.sender ? GMLogger::Sender : 0) | (logFormat.datetime ? GMLogger::DateTime : 0) |
                          (logFormat.type ? GMLogger::Type : 0);
    GMLogger::dateTimeFormat = logFormat.dateTimeFormat;
    GMLogger::includeFilters = includeFilters;
    GMLogger::excludeFilters = excludeFilters;
}

void LoggerConfig::OnLateFrame() {
    // Copied every frame, so a value set directly on GMLogger lasts only until the next copy.
    GMLogger::levels = logTypes;
    GMLogger::stackTrace = stackTrace;
}

void LogTypeConfig::Describe(TypeBuilder<LogTypeConfig>& t) {
    using L = LogTypeConfig;
    t.Fields<&L::debugEnabled, &L::infoEnabled, &L::warnEnabled, &L::errorEnabled, &L::fatalEnabled>();
}

void LogFormatConfig::Describe(TypeBuilder<LogFormatConfig>& t) {
    using L = LogFormatConfig;
    t.Fields<&L::dateTimeFormat, &L::sender, &L::datetime, &L::type>();
}

void LoggerConfig::Describe(TypeBuilder<LoggerConfig>& t) {
    using L = LoggerConfig;
    t.Base<Component>();
    t.Fields<&L::logTypes, &L::logFormat, &L::stackTrace, &L::includeFilters, &L::excludeFilters>();
}

}  // namespace devtools
