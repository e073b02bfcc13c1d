/*
 * Keeps typed values under text keys in memory and mirrors them to a tab-separated file through
 * Saves. The static functions at the end forward to one Store, made at the first use or by Open. A
 * change goes into one map and a queue; Flush only registers a callback with Saves::Put, and that
 * callback later folds the queue into a second map and returns the text of the whole file. Loading
 * runs the other way: each text that Saves::Load hands over is parsed line by line and judged
 * whole or not.
 */
#include "engine/data/Settings.h"

#include <charconv>
#include <mutex>

#include "engine/data/Files.h"
#include "engine/data/Saves.h"

namespace engine {
namespace {

using Setting = std::variant<int, float, std::string>;
using AllSettings = std::map<std::string, Setting, std::less<>>;

// ---- the file: a line for each setting, "int", "float" or "text", the key and the value, parted by tabs

constexpr std::string_view kindNames[] = {"int", "float", "text"};

// Leaves raw tabs and line breaks to the file format alone. The backslash has to be escaped too:
// otherwise a text holding a backslash and an n would come back as a line break.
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
        // A lone backslash at the very end has nothing to escape and is kept as it is.
        if (text[i] != '\\' || i + 1 == text.size()) {
            plain += text[i];
            continue;
        }
        const char c = text[++i];
        // Any character but n and t stands for itself, which is also how a doubled backslash
        // becomes one.
        plain += c == 'n' ? '\n' : c == 't' ? '\t' : c;
    }
    return plain;
}

template <class T>
void AppendNumber(std::string& line, T number) {
    char digits[32];
    // Without a given precision, to_chars writes the shortest digits that read back as the same
    // number, so 0.1f becomes 0.1 and is still equal after a restart. Any int or float fits into
    // the 32 characters.
    line.append(digits, std::to_chars(digits, std::end(digits), number).ptr);
}

std::string Written(const AllSettings& settings) {
    std::string text;
    for (const auto& [key, value] : settings) {
        // The index of the variant picks the name, so kindNames must keep the order of the types
        // in Setting.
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
    // The whole text must be used up: 5x stops at the x and gives nothing, as do an empty text and
    // a number out of range.
    if (error != std::errc() || end != digits.data() + digits.size()) return {};
    return number;
}

bool ReadLine(std::string_view line, AllSettings& settings) {
    const auto first = line.find('\t');
    const auto second = first == line.npos ? first : line.find('\t', first + 1);
    if (second == line.npos) return false;
    const auto kind = line.substr(0, first);
    // For a line of int, coins and 5 the tabs are at 3 and 9: the key is the 5 characters from 4
    // on, the value all that follows 9.
    const auto text = line.substr(second + 1);

    std::optional<Setting> value;
    if (kind == kindNames[0])
        value = Number<int>(text);
    else if (kind == kindNames[1])
        value = Number<float>(text);
    else if (kind == kindNames[2])
        value = Unescaped(text);
    // The later of two lines with the same key wins. An unknown kind or a bad number leaves the
    // map as it was.
    if (value) settings.insert_or_assign(Unescaped(line.substr(first + 1, second - first - 1)), std::move(*value));
    return value.has_value();
}

// A text that does not end with its line was cut. What can be read of a damaged one is better than nothing.
AllSettings ReadSettings(const std::string& path) {
    std::optional<AllSettings> readable;
    const auto read = [&](const std::string& text) {
        AllSettings settings;
        bool isWhole = text.ends_with('\n');
        for (std::string_view rest = text; !rest.empty();) {
            const auto end = std::min(rest.find('\n'), rest.size());
            // A last line without its line break is not even tried: a 5316 cut to 531 would pass
            // for a good number.
            if (end < rest.size()) isWhole &= ReadLine(rest.substr(0, end), settings);
            // Without a line break `end` is already the size, and removing one character more than
            // there are would be undefined.
            rest.remove_prefix(std::min(end + 1, rest.size()));
        }
        // The first text is kept even when damaged, and only a whole one may replace it.
        if (isWhole || !readable) readable = std::move(settings);
        return isWhole;
    };
    const bool isWhole = Saves::Load(path, read);
    if (!readable) return {};
    // The file has been set aside, and the next start would find none.
    if (!isWhole) Saves::Put(path, [text = Written(*readable)] { return text; });
    return *readable;
}

// ---- the store

// The game's thread changes `settings` and gathers the changes; each flush hands them over, and the thread that saves
// brings them into its own copy. So a flush costs as much as has changed, however large the store has become.
class Store : public std::enable_shared_from_this<Store> {
public:
    // Members are initialised in the order of their declaration: `settings` needs `path`, and
    // `onDisk` needs `settings`. Reordering the fields would break this.
    explicit Store(std::string file) : path(std::move(file)), settings(ReadSettings(path)), onDisk(settings) {}

    template <class T>
    T Get(std::string_view key, T fallback) {
        std::lock_guard lock(mutex);
        const auto found = settings.find(key);
        // get_if gives null when the value is of another kind, so that case falls back just like
        // an absent key.
        const T* value = found == settings.end() ? nullptr : std::get_if<T>(&found->second);
        return value ? *value : fallback;
    }

    // Setting an equal value again queues nothing and so causes no save. The comparison includes
    // the kind: the int 1 and the float 1 differ.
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
        // Each key needs a deletion of its own, because `onDisk` learns of changes through this
        // queue alone.
        for (const auto& [key, value] : settings) changes.push_back({key, {}});
        settings.clear();
    }

    void Flush() {
        std::lock_guard lock(mutex);
        if (flushed == changes.size()) return;
        flushed = changes.size();
        // `upTo` counts from the store's beginning: with 10 changes taken and 3 waiting it is 13.
        // The shared pointer keeps the store alive for the callback even after Open has replaced
        // it. The callback must not run inside Put, since it locks the mutex that is held here.
        Saves::Put(path, [store = shared_from_this(), upTo = taken + flushed] { return store->TextAfter(upTo); });
    }

private:
    struct Change {
        std::string key;
        std::optional<Setting> value;  // none: deleted
    };

    // What is flushed later belongs to a later frame, and must not be taken along.
    std::string TextAfter(std::size_t count) {
        // Held to the end, so that batches reach `onDisk` in the order in which they were queued.
        // The other mutex is held only while the batch is moved out, and the game's thread need
        // not wait for the text to be built.
        std::lock_guard disk(diskMutex);
        std::vector<Change> batch;
        {
            std::lock_guard lock(mutex);
            // With 10 taken, a count of 13 takes the first 3 of the queue. If a later callback has
            // already run and `taken` is 15, the maximum makes this 0 instead of letting the
            // unsigned difference wrap.
            const auto end = changes.begin() + std::ptrdiff_t(std::max(count, taken) - taken);
            batch.assign(std::move_iterator(changes.begin()), std::move_iterator(end));
            changes.erase(changes.begin(), end);
            taken += batch.size();
            flushed -= batch.size();
        }
        for (auto& [key, value] : batch) {
            if (value)
                onDisk.insert_or_assign(std::move(key), std::move(*value));
            else
                onDisk.erase(key);
        }
        return Written(onDisk);
    }

    const std::string path;
    // Guards `settings`, `changes`, `flushed` and `taken`.
    std::mutex mutex;
    AllSettings settings;
    std::vector<Change> changes;  // that are not in `onDisk`
    std::size_t flushed = 0;      // how many of them
    std::size_t taken = 0;        // were there before these
    // Guards `onDisk`. Where both are needed, this one is locked first.
    std::mutex diskMutex;
    AllSettings onDisk;
};

std::shared_ptr<Store>& OpenStore() {
    static std::shared_ptr<Store> store;
    return store;
}

Store& Current() {
    auto& store = OpenStore();
    if (!store) store = std::make_shared<Store>(Files::Persistent("settings.txt"));
    return *store;
}

// Else a killed game could have the coins of a gift, and not that it was taken.
struct JoinsWhatIsSaved : Tracked {
    JoinsWhatIsSaved() {
        Saves::OnSaving.Add(this, [] {
            if (OpenStore()) OpenStore()->Flush();
        });
    }
};
// Registers before main runs. The check for an open store means that saving something else does
// not open the settings file by itself.
[[clang::no_destroy]] const JoinsWhatIsSaved joinsWhatIsSaved;

}  // namespace

int Settings::GetInt(std::string_view key, int fallback) { return Current().Get<int>(key, fallback); }
float Settings::GetFloat(std::string_view key, float fallback) { return Current().Get<float>(key, fallback); }
// The fallback becomes a std::string because Get looks for exactly this type in the variant, which
// holds no string_view.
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
bool Settings::Wait() { return Saves::Wait(); }

void Settings::Open(const std::string& path) {
    // Has to come before the new store reads its file, or reopening the same path could miss what
    // was just flushed.
    Saves::Wait();
    Saves::Open();
    OpenStore() = std::make_shared<Store>(path);
}

}  // namespace engine
