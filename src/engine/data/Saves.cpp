#include "engine/data/Saves.h"

#include <charconv>
#include <chrono>
#include <condition_variable>
#include <map>
#include <mutex>
#include <thread>

#include "engine/base/Log.h"

namespace engine {
namespace {

using Group = std::map<std::string, std::function<std::string()>>;  // by path

constexpr auto patience = std::chrono::seconds(5);

// ---- the file "saving": a group as a whole, for as long as its files are being written. For each a line with its name
// in the save folder and its length, and then its text. Phones move the folder, so the names are relative.

std::string Journal() { return Files::Persistent("saving"); }

void AppendTo(std::string& journal, const std::string& path, const std::string& text) {
    const auto folder = Files::Persistent() + "/";
    if (!path.starts_with(folder)) return;
    journal += path.substr(folder.size()) + '\t' + std::to_string(text.size()) + '\n' + text;
}

Group ReadJournal() {
    Group group;
    const auto file = Files::Read(Journal());
    for (std::string_view rest = file.bytes; !rest.empty();) {
        const auto tab = rest.find('\t');
        const auto line = rest.find('\n', std::min(tab, rest.size()));
        size_t length = 0;
        const auto isRead = [&] {
            if (line == rest.npos) return false;
            const auto* end = rest.data() + line;
            return std::from_chars(rest.data() + tab + 1, end, length).ptr == end && length <= rest.size() - line - 1;
        };
        const auto path = isRead() ? Files::Inside(Files::Persistent(), rest.substr(0, tab)) : "";
        if (path.empty()) {
            Log::Error("What was being saved cannot be read: " + Journal());
            return {};
        }
        group[path] = [text = std::string(rest.substr(line + 1, length))] { return text; };
        rest.remove_prefix(line + 1 + length);
    }
    return group;
}

// Once `saving` is there, the group counts as saved: the next start finds all of it.
FileResult Write(const Group& group) {
    std::map<std::string, std::string> texts;
    for (const auto& [path, text] : group) texts.emplace(path, text());

    const bool isJournalled = texts.size() > 1 || Files::Exists(Journal());
    if (isJournalled) {
        std::string journal;
        for (const auto& [path, text] : texts) AppendTo(journal, path, text);
        if (auto saved = Files::Save(Journal(), journal); !saved) return saved;
    }
    for (const auto& [path, text] : texts) {
        if (auto saved = Files::Save(path, text); !saved) return saved;
        if (auto copied = Files::Write(path + ".last", text); !copied) return copied;
    }
    if (!isJournalled) return {};
    // It must not come back after a power cut, when its files are older than theirs.
    if (auto deleted = Files::Delete(Journal()); !deleted) return deleted;
    return Files::Settle(Files::Persistent());
}

// Beside others that came to grief before.
void SetAside(const std::string& path) {
    auto aside = path + ".damaged";
    for (int number = 2; Files::Exists(aside); ++number) aside = path + ".damaged" + std::to_string(number);
    Log::Error(path + " is damaged, and kept as " + aside);
    Files::Move(path, aside);
}

// ---- the thread

class Writer {
public:
    // It is never destroyed: whoever ends the game has waited for it.
    static Writer& Get() {
        static auto& writer = *new Writer();
        return writer;
    }

    void Put(const std::string& path, std::function<std::string()> text) {
        std::lock_guard lock(mutex);
        frame.insert_or_assign(path, std::move(text));
    }

    std::function<std::string()> Find(const std::string& path) {
        std::lock_guard lock(mutex);
        for (const auto* group : {&frame, &sealed, &unwritten})
            if (const auto found = group->find(path); found != group->end()) return found->second;
        return {};
    }

    bool HasFrame() {
        std::lock_guard lock(mutex);
        return !frame.empty();
    }

    void EndFrame() {
        std::lock_guard lock(mutex);
        Join(frame, sealed);
        wake.notify_one();
    }

    bool Wait() {
        std::unique_lock lock(mutex);
        if (sealed.empty() && unwritten.empty()) return true;
        const auto mine = ++asked;
        wake.notify_one();
        answer.wait(lock, [&] { return answered >= mine; });
        return problem == FileFailure::None;
    }

    FileFailure Problem() {
        std::lock_guard lock(mutex);
        return problem;
    }

    void BeginWith(Group left) {
        std::unique_lock lock(mutex);
        answer.wait(lock, [this] { return !isWriting; });
        frame.clear();
        unwritten.clear();
        sealed = std::move(left);
        problem = FileFailure::None;
        wake.notify_one();
    }

private:
    Writer() : sealed(ReadJournal()) {
        std::thread([this] { Run(); }).detach();
    }

    static void Join(Group& newer, Group& older) {
        newer.merge(older);  // of two for one path, the newer one stays
        older = std::exchange(newer, {});
    }

    void Run() {
        std::unique_lock lock(mutex);
        for (;;) {
            const auto isDue = [this] { return !sealed.empty() || asked > answered; };
            if (unwritten.empty())
                wake.wait(lock, isDue);
            else
                wake.wait_for(lock, patience, isDue);
            const auto answers = asked;
            Join(sealed, unwritten);
            if (!unwritten.empty()) {
                const auto group = unwritten;
                isWriting = true;
                lock.unlock();
                const auto result = Write(group);
                lock.lock();
                isWriting = false;
                if (!result && problem == FileFailure::None) Log::Error("Progress is not saved: " + result.message);
                problem = result.failure;
                if (result) unwritten.clear();
            }
            answered = answers;
            answer.notify_all();
        }
    }

    std::mutex mutex;
    std::condition_variable wake, answer;
    Group frame;      // of the present frame
    Group sealed;     // of frames that have ended
    Group unwritten;  // being written, or refused by the disk
    FileFailure problem = FileFailure::None;
    bool isWriting = false;
    std::uint64_t asked = 0, answered = 0;  // by Wait
};

}  // namespace

void Saves::Put(const std::string& path, std::function<std::string()> text) {
    Writer::Get().Put(path, std::move(text));
}

bool Saves::Load(const std::string& path, const std::function<bool(const std::string&)>& read) {
    if (const auto text = Writer::Get().Find(path)) return read(text());
    const auto file = Files::Read(path);
    if (file && read(file.bytes)) return true;
    if (file.failure != FileFailure::Missing) SetAside(path);
    const auto copy = Files::Read(path + ".last");
    return copy && read(copy.bytes);
}

void Saves::EndFrame() {
    if (!Writer::Get().HasFrame()) return;
    OnSaving.Raise();
    Writer::Get().EndFrame();
}

bool Saves::Wait() {
    EndFrame();
    return Writer::Get().Wait();
}

FileFailure Saves::Problem() { return Writer::Get().Problem(); }
void Saves::Forget() { Writer::Get().BeginWith({}); }
void Saves::Open() { Writer::Get().BeginWith(ReadJournal()); }

}  // namespace engine
