/*
 * Reads clips from JSON and puts them in order for playing. Reading fills the fields as they are
 * written, with keys kept as raw JSON; Prepare then turns these into typed keys, sorts them and
 * settles the length. ReadClipFile does the finding and reading for any asset type.
 */
#include "engine/motion/AnimationClip.h"

#include "engine/base/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Record.h"
#include "engine/motion/ClipFilesPrivate.h"
#include "engine/scene/Assets.h"
#include "engine/scene/TreeReader.h"

namespace engine {

bool ClipTrack::IsNumeric() const {
    // One key of another kind makes the whole track change in steps; a track without keys isn't
    // numeric either.
    return !keys.empty() && std::all_of(keys.begin(), keys.end(), [](const Key& key) { return key.count > 0; });
}

void ClipTrack::Describe(TypeBuilder<ClipTrack>& t) {
    t.Fields<&ClipTrack::path, &ClipTrack::component, &ClipTrack::field>();
    t.Field<&ClipTrack::keysInFile>().Json("keys");
}

void ClipEvent::Describe(TypeBuilder<ClipEvent>& t) {
    t.Fields<&ClipEvent::time, &ClipEvent::path, &ClipEvent::call, &ClipEvent::argument>();
}

void AnimationClip::Describe(TypeBuilder<AnimationClip>& t) {
    t.Base<AssetObject>();
    t.Fields<&AnimationClip::length, &AnimationClip::loop, &AnimationClip::tracks, &AnimationClip::events>();
}

namespace {

// [time, value] or [time, value, "OutBack"].
std::optional<ClipTrack::Key> ReadKey(const Json& json) {
    ClipTrack::Key key;
    // The ease is optional, so two or three items are allowed; anything else is refused and
    // reported by Prepare.
    if (!json[0].IsNumber() || json.Size() < 2 || json.Size() > 3) return std::nullopt;
    key.time = std::max(json[0].Number(), 0.0);
    key.value = json[1];
    // The count tells the kinds apart: 1.2 gives 1, [1, 2, 3] gives 3, a colour such as "#ff0000"
    // gives 4. Other values, such as "ui/one", leave it at 0 and stay in `value`.
    if (key.value.IsNumber()) {
        key.numbers = key.value.Number();
        key.count = 1;
    } else if (key.value.IsList() && key.value.Size() <= 4) {
        for (const auto& item : key.value.Items()) key.numbers.at[key.count++] = item.Number();
    } else if (Color color; key.value.TextView().starts_with('#') && ReadRecord(key.value, color)) {
        key.numbers = color;
        key.count = 4;
    }
    if (json.Size() == 3 && !ReadRecord(json[2], key.ease)) return std::nullopt;
    return key;
}

Asset<AssetObject> ReadClip(const std::string& path) {
    const Asset<AnimationClip> clip(new AnimationClip);
    const auto file = ReadClipFile(path, TypeOf<AnimationClip>(), clip.Get());
    if (file.empty()) return nullptr;
    // A bad key costs only itself: it is logged and the clip is still used.
    for (const auto& problem : clip->Prepare()) Log::Error(file + ": " + problem);
    return clip;
}

const AssetReader clips(&TypeOf<AnimationClip>, &ReadClip);

}  // namespace

std::string ReadClipFile(const std::string& path, const Type& type, void* asset) {
    auto file = Files::Packaged("clips/" + path, {".json"});
    // A path is tried below clips/ first, then as it stands. An empty answer tells the caller that
    // nothing was read.
    if (file.empty()) file = Files::Packaged(path, {".json"});
    const auto json = file.empty() ? std::nullopt : ReadTreeFile(file);
    if (!json) return "";
    // `asset` must point to an object of exactly this `type`, as nothing here can check it.
    ReadFields(*json, type, asset, {.reportUnknown = true, .source = file});
    return file;
}

std::vector<std::string> AnimationClip::Prepare() {
    std::vector<std::string> problems;
    for (auto& track : tracks) {
        for (const auto& json : track.keysInFile.Items()) {
            if (auto key = ReadKey(json)) {
                track.keys.push_back(std::move(*key));
            } else {
                problems.push_back(track.field + ": " + json.Write() + " is no key");
            }
        }
        track.keysInFile = nullptr;
        // Stable, so keys of the same time stay in the order of the file.
        std::stable_sort(track.keys.begin(), track.keys.end(),
                         [](const ClipTrack::Key& a, const ClipTrack::Key& b) { return a.time < b.time; });
        if (!track.keys.empty()) length = std::max(length, static_cast<float>(track.keys.back().time));
    }
    // The length must be final before events without a time are placed. With 2 in the file and an
    // event at 2.5 it becomes 2.5, and an event at -1 moves there. A length longer than all keys
    // and events is kept.
    for (const auto& event : events) length = std::max(length, static_cast<float>(event.time));
    for (auto& event : events)
        if (event.time < 0) event.time = length;
    // Sorted only now, since events still at -1 would have come first.
    std::stable_sort(events.begin(), events.end(),
                     [](const ClipEvent& a, const ClipEvent& b) { return a.time < b.time; });
    return problems;
}

}  // namespace engine
