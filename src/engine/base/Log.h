// What the game tells its developers. Any thread may write. The console shows each line at once, and where an error
// stands; listeners hear of it on the main thread. Tests read the lines through LogLines.
#pragma once
#include <exception>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/CallStack.h"
#include "engine/base/Event.h"

namespace engine {

enum class LogKind { Error = 0, Assert = 1, Warning = 2, Info = 3, Exception = 4 };

struct LogEntry {
    LogKind kind = LogKind::Info;
    std::string text;
    CallStack stack;  // of an exception: where it was thrown
};

class Log {
public:
    static void Error(std::string_view text);
    static void Assert(std::string_view text);
    static void Warning(std::string_view text);
    static void Info(std::string_view text);
    static void Write(LogKind kind, std::string_view text);

    // "SomeError: what it says", with the place where it was thrown.
    static void Exception(const std::exception_ptr& thrown);

    // Raised on the main thread, also for lines of others, which come at the latest with the next frame. What its
    // handlers write themselves goes to the console only.
    [[clang::no_destroy]] static inline Event<const LogEntry&> OnEntry;
    static void DeliverEntries();  // called once a frame

private:
    static void Take(LogEntry entry);
    static void Deliver(const LogEntry& entry);
};

// Keeps the lines written while it lives, by whatever thread, and keeps them off the console.
class LogLines {
public:
    LogLines();
    ~LogLines();
    LogLines(const LogLines&) = delete;
    LogLines& operator=(const LogLines&) = delete;

    std::vector<LogEntry> Entries() const;
    std::vector<std::string> Texts() const;
    std::vector<std::string> Texts(LogKind kind) const;
    int Count(std::string_view part) const;  // lines that contain this text
    void Clear();

private:
    friend class Log;
    std::vector<LogEntry> entries;
};

}  // namespace engine
