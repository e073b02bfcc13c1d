/*
 * Takes in lines from whatever thread and passes each on three ways: to the living LogLines, to
 * stderr when there are none, and to the handlers of OnEntry on the main thread. The public
 * methods all end in Take, which holds the one shared mutex while it copies and queues but not
 * while it prints or raises. Lines of other threads wait in a queue until the main thread writes
 * or calls DeliverEntries. Places of errors are looked up by a thread that starts with the first
 * of them.
 */
#include "engine/base/Log.h"

#include <cxxabi.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <thread>

#include "engine/base/Terminal.h"
#include "engine/base/Threads.h"
#include "engine/base/Thrown.h"

namespace engine {
namespace {

// The mutex also guards the entries within each registered LogLines, so those need no lock of
// their own.
struct Sinks {
    std::mutex mutex;
    std::vector<LogLines*> readers;
    std::vector<LogEntry> undelivered;  // from other threads
};
// Beyond this, lines of other threads still reach the readers and the console but aren't raised on
// OnEntry; it bounds the memory while the main thread is busy.
constexpr size_t MostUndelivered = 1000;

std::atomic<bool> showsAll = true;
// Per thread, so that a line written elsewhere at the same moment can't use up the mark.
thread_local bool isForPlayer = false;  // the line that is being written
bool delivering = false;                // main thread only

Sinks& All() {
    static auto* sinks = new Sinks;  // outlives every static object
    return *sinks;
}

// The first place that is asked for takes some 50 ms and 7 MB, for the program's line tables are read
// then. So nobody reads them before the first error, and a thread of its own does it; until it's done places come late,
// with the text that they belong to.
class Places {
public:
    static Places& Get() {
        static auto* places = new Places;  // outlives every static object
        return *places;
    }

    void Print(const LogEntry& entry) {
        std::scoped_lock guard(mutex);
        if (areNamesRead) return Print(entry, "");
        waiting.push_back(entry);
        // A thread that has finished stays joinable until it is joined, so this starts the reader
        // just once.
        if (reader.joinable()) return;
        reader = std::thread([this] { Read(); });
        // Waiting at exit lets the places of the last errors still be printed. The lambda captures
        // nothing, since atexit takes a plain function.
        constexpr auto finish = [] { Get().reader.join(); };
        std::atexit(finish);
        std::at_quick_exit(finish);
    }

private:
    void Read() {
        // Read without the lock, so that other threads can add to the waiting entries meanwhile
        // instead of standing still.
        CallStack::ReadNames();
        std::scoped_lock guard(mutex);
        areNamesRead = true;
        for (const auto& entry : waiting) Print(entry, ": " + entry.text);
        waiting.clear();
    }

    static void Print(const LogEntry& entry, std::string_view text) {
        if (const auto place = entry.stack.Place(); !place.empty())
            std::fputs(("    at " + place + std::string(text) + "\n").c_str(), stderr);
    }

    std::mutex mutex;
    std::vector<LogEntry> waiting;
    std::thread reader;
    bool areNamesRead = false;
};

// Lines may have the tags of labels, for a console within the game. A terminal shows them without.
std::string WithoutTags(std::string text) {
    // After an erasure the position stays, for the next tag may now begin there. "<b>Hi</b> a<b"
    // becomes "Hi a<b": the last '<' opens no whole tag and is stepped over.
    for (size_t at = 0; (at = text.find('<', at)) != text.npos;) {
        const auto rest = std::string_view(text).substr(at);
        const bool isTag = rest.starts_with("<b>") || rest.starts_with("</b>") || rest.starts_with("<color=") ||
                           rest.starts_with("</color>");
        const size_t end = rest.find('>');
        if (isTag && end != rest.npos) {
            text.erase(at, end + 1);
        } else {
            ++at;
        }
    }
    return text;
}

void Print(LogEntry entry) {
    // Indexed by the value of LogKind, so both must keep the same order.
    static constexpr const char* names[] = {"error: ", "assert: ", "warning: ", "", "exception: "};
    entry.text = WithoutTags(std::move(entry.text));
    std::fputs((names[static_cast<int>(entry.kind)] + entry.text + "\n").c_str(), stderr);
    if (entry.kind != LogKind::Info && entry.kind != LogKind::Warning) Places::Get().Print(entry);
}

std::string Describe(const std::exception_ptr& thrown) {
    try {
        std::rethrow_exception(thrown);
    } catch (const std::exception& error) {
        int status = 0;
        // The name is that of the thrown class, not of std::exception, as typeid looks at the
        // object itself. The buffer comes from malloc and is null on failure, when the raw name
        // serves.
        char* name = abi::__cxa_demangle(typeid(error).name(), nullptr, nullptr, &status);
        std::string text = std::string(name ? name : typeid(error).name()) + ": " + error.what();
        std::free(name);
        return text;
    } catch (...) {
        return "something that is no exception was thrown";
    }
}

}  // namespace

// Concerns warnings and infos on the console alone; readers and listeners get them regardless.
void Terminal::ShowAll(bool all) { showsAll = all; }

void Terminal::WarnPlayer(std::string_view text) {
    isForPlayer = true;
    Log::Warning(text);
}

void Log::Error(std::string_view text) { Write(LogKind::Error, text); }
void Log::Assert(std::string_view text) { Write(LogKind::Assert, text); }
void Log::Warning(std::string_view text) { Write(LogKind::Warning, text); }
void Log::Info(std::string_view text) { Write(LogKind::Info, text); }

void Log::Write(LogKind kind, std::string_view text) { Take({kind, std::string(text), CallStack::Here()}); }

void Log::Exception(const std::exception_ptr& thrown) {
    // The stack is that of the throw, so this goes straight to Take instead of through Write,
    // which would record the present one.
    if (thrown) Take({LogKind::Exception, Describe(thrown), ThrownFrom(thrown)});
}

void Log::Take(LogEntry entry) {
    auto& sinks = All();
    bool shown = true;
    {
        std::lock_guard lock(sinks.mutex);
        for (auto* reader : sinks.readers) reader->entries.push_back(entry);
        shown = sinks.readers.empty();
        if (!OnMainThread() && sinks.undelivered.size() < MostUndelivered) sinks.undelivered.push_back(entry);
    }
    const bool isChatter = entry.kind == LogKind::Info || entry.kind == LogKind::Warning;
    // The exchange has to stand first: behind a condition that is already true it would be
    // skipped, and the mark would pass to a later line of this thread.
    const bool isWanted = std::exchange(isForPlayer, false) || !isChatter || showsAll;
    if (shown && isWanted) Print(entry);
    // The thread is asked first because only the main thread may read the flag. While a handler
    // runs, its own lines stop here, or they would raise the event without end.
    if (!OnMainThread() || delivering) return;
    // What other threads queued earlier goes out before this line.
    DeliverEntries();
    Deliver(entry);
}

void Log::DeliverEntries() {
    std::vector<LogEntry> entries;
    {
        std::lock_guard lock(All().mutex);
        // Swapped out under the lock but raised after it, since a handler that logs locks the same
        // mutex again in Take.
        entries.swap(All().undelivered);
    }
    for (const auto& entry : entries) Deliver(entry);
}

void Log::Deliver(const LogEntry& entry) {
    delivering = true;
    OnEntry.Raise(entry);
    delivering = false;
}

LogLines::LogLines() {
    std::lock_guard lock(All().mutex);
    All().readers.push_back(this);
}

LogLines::~LogLines() {
    std::lock_guard lock(All().mutex);
    std::erase(All().readers, this);
}

std::vector<LogEntry> LogLines::Entries() const {
    std::lock_guard lock(All().mutex);
    return entries;
}

std::vector<std::string> LogLines::Texts() const {
    std::vector<std::string> texts;
    // Entries gives a copy, so moving the texts out leaves the kept lines whole.
    for (auto& entry : Entries()) texts.push_back(std::move(entry.text));
    return texts;
}

std::vector<std::string> LogLines::Texts(LogKind kind) const {
    std::vector<std::string> texts;
    for (auto& entry : Entries())
        if (entry.kind == kind) texts.push_back(std::move(entry.text));
    return texts;
}

int LogLines::Count(std::string_view part) const {
    auto texts = Texts();
    // Counts lines, not occurrences: a line that has the part twice counts once.
    return static_cast<int>(
        std::count_if(texts.begin(), texts.end(), [&](const auto& text) { return text.find(part) != text.npos; }));
}

void LogLines::Clear() {
    std::lock_guard lock(All().mutex);
    entries.clear();
}

}  // namespace engine
