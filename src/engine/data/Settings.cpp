#include "engine/data/Settings.h"

#include <charconv>
#include <condition_variable>
#include <thread>

#include "engine/base/Log.h"
#include "engine/data/Files.h"

namespace engine {
namespace {

using Setting = std::variant<int, float, std::string>;
using AllSettings = std::map<std::string, Setting, std::less<>>;

// ---- the file: a line for each setting, "int", "float" or "text", the key and the value, parted by tabs

constexpr std::string_view kindNames[] = {"int", "float", "text"};

void AppendEscaped(std::string& line, std::string_view text) {
    for (const char c : text) {
        if (c == '\\')
            line += "\\\\";
        else if (c == '\n')
            line += "\\n";
        else if (c == '\t')
            line += "\\t";
        else
            line += c;
    }
}

std::string Unescaped(std::string_view text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] != '\\' || i + 1 == text.size()) {
            plain += text[i];
            continue;
        }
        const char c = text[++i];
        plain += c == 'n' ? '\n' : c == 't' ? '\t' : c;
    }
    return plain;
}

template <class T>
void AppendNumber(std::string& line, T number) {
    char digits[32];
    line.append(digits, std::to_chars(digits, std::end(digits), number).ptr);
}

std::string Written(const AllSettings& settings) {
    std::string text;
    for (const auto& [key, value] : settings) {
        text += kindNames[value.index()];
        text += '\t';
        AppendEscaped(text, key);
        text += '\t';
        if (const auto* words = std::get_if<std::string>(&value))
            AppendEscaped(text, *words);
        else if (const auto* whole = std::get_if<int>(&value))
            AppendNumber(text, *whole);
        else
            AppendNumber(text, std::get<float>(value));
        text += '\n';
    }
    return text;
}

template <class T>
std::optional<Setting> Number(std::string_view digits) {
    T number = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    if (error != std::errc() || end != digits.data() + digits.size()) return {};
    return number;
}

bool ReadLine(std::string_view line, AllSettings& settings) {
    const auto first = line.find('\t');
    const auto second = first == line.npos ? first : line.find('\t', first + 1);
    if (second == line.npos) return false;
    const auto kind = line.substr(0, first);
    const auto text = line.substr(second + 1);

    std::optional<Setting> value;
    if (kind == kindNames[0])
        value = Number<int>(text);
    else if (kind == kindNames[1])
        value = Number<float>(text);
    else if (kind == kindNames[2])
        value = Unescaped(text);
    if (value) settings.insert_or_assign(Unescaped(line.substr(first + 1, second - first - 1)), std::move(*value));
    return value.has_value();
}

AllSettings ReadSettings(const std::string& path) {
    AllSettings settings;
    const auto file = Files::Read(path);
    bool damaged = !file && file.failure != FileFailure::Missing;
    for (std::string_view rest = file.bytes; !rest.empty();) {
        const auto end = std::min(rest.find('\n'), rest.size());
        damaged |= !ReadLine(rest.substr(0, end), settings);
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    // The next flush replaces the file; what could not be read in it stays beside it.
    if (damaged) {
        Log::Error("Some settings could not be read; the file stays as " + path + ".damaged");
        Files::Move(path, path + ".damaged", true);
    }
    return settings;
}

// ---- the store

// The game's thread changes `settings` and gathers the changes; each flush hands them over, and the writer
// brings them into its own copy. So a flush costs as much as has changed, however large the store has become.
class Store {
public:
    explicit Store(std::string file) : path(std::move(file)), settings(ReadSettings(path)), onDisk(settings) {
        writer = std::thread([this] { WriteFlushed(); });
    }

    ~Store() {
        {
            std::lock_guard lock(mutex);
            closing = true;
        }
        wake.notify_all();
        writer.join();
    }

    template <class T>
    T Get(std::string_view key, T fallback) {
        std::lock_guard lock(mutex);
        const auto found = settings.find(key);
        const T* value = found == settings.end() ? nullptr : std::get_if<T>(&found->second);
        return value ? *value : fallback;
    }

    void Set(std::string_view key, Setting value) {
        std::lock_guard lock(mutex);
        const auto found = settings.find(key);
        if (found == settings.end())
            settings.emplace(key, value);
        else if (found->second != value)
            found->second = value;
        else
            return;
        changes.push_back({std::string(key), std::move(value)});
    }

    bool Has(std::string_view key) {
        std::lock_guard lock(mutex);
        return settings.contains(key);
    }

    void Delete(std::string_view key) {
        std::lock_guard lock(mutex);
        const auto found = settings.find(key);
        if (found == settings.end()) return;
        settings.erase(found);
        changes.push_back({std::string(key), {}});
    }

    void DeleteAll() {
        std::lock_guard lock(mutex);
        for (const auto& [key, value] : settings) changes.push_back({key, {}});
        settings.clear();
    }

    void Flush() {
        {
            std::lock_guard lock(mutex);
            if (changes.empty() && !failed) return;
            flushed.insert(flushed.end(), std::move_iterator(changes.begin()), std::move_iterator(changes.end()));
            changes.clear();
            mustWrite = true;
        }
        wake.notify_all();
    }

    bool Wait() {
        std::unique_lock lock(mutex);
        written.wait(lock, [this] { return !mustWrite && !writing; });
        return !failed;
    }

private:
    struct Change {
        std::string key;
        std::optional<Setting> value;  // none: deleted
    };

    void WriteFlushed() {
        std::unique_lock lock(mutex);
        for (;;) {
            wake.wait(lock, [this] { return mustWrite || closing; });
            if (!mustWrite) return;
            const auto batch = std::exchange(flushed, {});
            mustWrite = false;
            writing = true;
            lock.unlock();

            for (const auto& [key, value] : batch) {
                if (value)
                    onDisk.insert_or_assign(key, *value);
                else
                    onDisk.erase(key);
            }
            const auto result = Files::Save(path, Written(onDisk));

            lock.lock();
            if (!result && !failed && !closing) Log::Error("Settings are not saved: " + result.message);
            writing = false;
            failed = !result;
            written.notify_all();
        }
    }

    const std::string path;
    std::mutex mutex;
    std::condition_variable wake, written;
    AllSettings settings;
    std::vector<Change> changes;  // since the last flush
    std::vector<Change> flushed;  // for the writer
    bool mustWrite = false, writing = false, failed = false, closing = false;
    AllSettings onDisk;  // the writer's own
    std::thread writer;
};

std::unique_ptr<Store>& OpenStore() {
    static std::unique_ptr<Store> store;
    return store;
}

Store& Current() {
    auto& store = OpenStore();
    if (!store) store = std::make_unique<Store>(Files::Persistent("settings.txt"));
    return *store;
}

}  // namespace

int Settings::GetInt(std::string_view key, int fallback) { return Current().Get<int>(key, fallback); }
float Settings::GetFloat(std::string_view key, float fallback) { return Current().Get<float>(key, fallback); }
std::string Settings::GetText(std::string_view key, std::string_view fallback) {
    return Current().Get<std::string>(key, std::string(fallback));
}

void Settings::SetInt(std::string_view key, int value) { Current().Set(key, value); }
void Settings::SetFloat(std::string_view key, float value) { Current().Set(key, value); }
void Settings::SetText(std::string_view key, std::string_view value) { Current().Set(key, std::string(value)); }

bool Settings::Has(std::string_view key) { return Current().Has(key); }
void Settings::Delete(std::string_view key) { Current().Delete(key); }
void Settings::DeleteAll() { Current().DeleteAll(); }

void Settings::Flush() { Current().Flush(); }
bool Settings::Wait() { return Current().Wait(); }

void Settings::Open(const std::string& path) {
    OpenStore().reset();
    OpenStore() = std::make_unique<Store>(path);
}

}  // namespace engine
