// What a row answers from its own fields. Reading rows, their files and their prices have sources of their own.
#include "songs/ConfigSongDataItem.h"

#include <stdexcept>

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "songs/catalogue/SongDataItemDTO.h"

namespace songs {

namespace {

// Parts with a blank inside are no items, whoever wrote them.
std::vector<std::string> Items(std::string text) {
    // Both separators count as one. "pop;rock, jazz" gives pop and rock, but not jazz, because the
    // blank before it is part of its item.
    std::replace(text.begin(), text.end(), ';', ',');
    auto parts = Split(text, ',');
    std::erase_if(parts, [](const std::string& part) { return part.empty() || part.find(' ') != part.npos; });
    return parts;
}

}  // namespace

Static<Shared<ConfigSongData>> ConfigSongDataItem::cacheSongMainList;

ConfigSongDataItem::ConfigSongDataItem(int id, std::string songName, std::string singerName, bool isLocal,
                                       std::string urlNoteData, std::string urlAudioFile, float beginDistanceBySecond)
    : id(id),
      songName(std::move(songName)),
      singerName(std::move(singerName)),
      urlNoteData(std::move(urlNoteData)),
      urlAudioFile(std::move(urlAudioFile)),
      _isLocal(isLocal),
      beginDistanceBySecond(beginDistanceBySecond) {}

bool ConfigSongDataItem::Equals(const ConfigSongDataItem& other) const {
    // Ids decide only when both rows have a positive one. A row with id 0 is compared with row 12
    // by lykID.
    return id > 0 && other.id > 0 ? id == other.id : lykID == other.lykID;
}

const std::vector<std::string>& ConfigSongDataItem::SongGenres() {
    // The text is split on the first call and the result kept, so a later change of genre does not
    // show here.
    if (!songGenres) songGenres = GetStringFromString(genre);
    return *songGenres;
}

const std::vector<std::string>& ConfigSongDataItem::SongCountry() {
    if (!songCountry) songCountry = GetStringFromString(country);
    return *songCountry;
}

bool ConfigSongDataItem::IsCountrySupport(std::string_view code) {
    // Case is ignored on both sides, and a row without countries supports none.
    return std::ranges::any_of(SongCountry(), [&](const auto& country) { return Lower(country) == Lower(code); });
}

const std::vector<std::string>& ConfigSongDataItem::SubSongIDs() {
    // A text that is no list of ids gives an empty list, which is kept as well, so the test is not
    // repeated. Only ';' separates here, unlike in the other lists.
    if (!_subSongIds) _subSongIds = IsIdList(multiDiff) ? Split(multiDiff, ';') : std::vector<std::string>();
    return *_subSongIds;
}

bool ConfigSongDataItem::HasSubSongs() {
    // The feature flag is asked only for songs that have sub songs.
    return !SubSongIDs().empty() && app::Singleton::FeatureConfig()->MultiDifficultyConfig.IsEnabled();
}

std::vector<std::string> ConfigSongDataItem::GetStringFromString(std::string_view text) {
    auto items = Items(std::string(text));
    // Items with a blank are gone by now, so trimming can only take off other white space, such as
    // a tab.
    for (auto& item : items) item = Trim(item);
    return items;
}

std::vector<float> ConfigSongDataItem::GetListFloatFromString(std::string_view text) {
    std::vector<float> numbers;
    std::string wrong;
    for (const auto& item : Items(std::string(text))) {
        // A wrong item is left out and the later ones move up: "1;x;2" gives 1 and 2, with 2 at
        // index 1. Clips and speeds are paired by index, so this shifts the pairs too.
        if (const auto number = ParseFloat(item))
            numbers.push_back(*number);
        else if (wrong.empty())
            wrong = item;
    }
    // Once for all of them: the text may come from a chart, and be as long as that likes.
    if (!wrong.empty()) Log::Error("Error:" + wrong + "," + std::string(text) + ", is no number");
    return numbers;
}

SongTypes ConfigSongDataItem::Types_S() {
    // NONE doubles as the mark for a type not read yet. An unknown name throws from here, and so
    // from IsSongPack as well.
    if (types_S == SongTypes::NONE && !types_Str.empty()) types_S = GetTypesFromString(types_Str);
    return types_S;
}

SongTypes ConfigSongDataItem::GetTypesFromString(std::string_view text) {
    const auto number = TypeOf<SongTypes>().NumberOf(text);
    if (!number) throw std::invalid_argument("no way to unlock a song is called " + std::string(text));
    return SongTypes(*number);
}

bool ConfigSongDataItem::IsSongPack() {
    const auto type = Types_S();
    return type == SongTypes::PACK || type == SongTypes::PACK_POPULAR || type == SongTypes::PACK_POPULAR_NOR;
}

const std::vector<float>& ConfigSongDataItem::SongTrackClip() {
    if (!songTrackClip) songTrackClip = GetListFloatFromString(str_SongClip);
    return *songTrackClip;
}

const std::vector<float>& ConfigSongDataItem::SongTrackSpeed() {
    if (!songTrackSpeed) songTrackSpeed = GetListFloatFromString(str_SongSpeed);
    return *songTrackSpeed;
}

const std::vector<float>& ConfigSongDataItem::SongTrackClipScaled() {
    if (!songTrackClipScaled) UpdateSongTrackScale();
    return *songTrackClipScaled;
}

void ConfigSongDataItem::UpdateSongTrackScale() {
    const auto& clips = SongTrackClip();
    const auto& speeds = SongTrackSpeed();
    // The list is created before the early return, so SongTrackClipScaled can dereference it even
    // when there are no clips or speeds.
    auto& scaled = songTrackClipScaled.emplace();
    if (clips.empty() || speeds.empty()) return;
    // An index past the end gives the last clip, so surplus speeds repeat the last scaled time
    // instead of reading out of range.
    const auto clip = [&](std::size_t index) { return clips[std::min(index, clips.size() - 1)]; };
    scaled.push_back(clip(0));
    // Each stretch is divided by the speed of the track before it. Clips 0, 30, 60 with speeds 1,
    // 1.5, 2 give 0, then 0 + 30 / 1 = 30, then 30 + 30 / 1.5 = 50. The result has as many entries
    // as there are speeds.
    for (std::size_t i = 1; i < speeds.size(); ++i)
        scaled.push_back(scaled.back() + (clip(i) - clip(i - 1)) / speeds[i - 1]);
}

void ConfigSongDataItem::UpdateSongSpeed(std::string text) {
    str_SongSpeed = std::move(text);
    // Scaled clips depend on the speeds, so both lists are dropped and built again when next asked
    // for. The plain clips stay valid.
    songTrackSpeed.reset();
    songTrackClipScaled.reset();
}

void ConfigSongDataItem::UpdateSongTrackClip(std::string text) {
    str_SongClip = std::move(text);
    songTrackClip.reset();
    // The scaled times derive from the clips and must go with them.
    songTrackClipScaled.reset();
}

void ConfigSongDataItem::UpdateSongTrackClip(float duration) {
    // For a song of 200 seconds the clips start at 0, 60 and 120. They go straight into the parsed
    // list, leaving str_SongClip as it was, and must be there before the scaled times are worked
    // out from them.
    songTrackClip = {0, 0.3f * duration, 0.6f * duration};
    autoSongTrackClip = true;
    UpdateSongTrackScale();
}

float ConfigSongDataItem::GetSpeedinGameTrack(int track) {
    const auto clips = int(SongTrackClip().size());
    // The whole division raises the speed once per round of clips: with 3 clips, tracks 0 to 2 run
    // at gameSpeedBegin and tracks 3 to 5 one increase faster. Without clips the speed stays at
    // its start, which also avoids dividing by zero.
    return gameSpeedBegin + gameSpeedIncrease * float(clips ? track / clips : 0);
}

std::string ConfigSongDataItem::songTypeAnalyticsName() const {
    // The names searched for below are in lower case, so the text is lowered first: "PACK_DIAMOND"
    // becomes "pack_diamond" and goes out as "ruby". Names that match none of them go out merely
    // lowered.
    auto name = Lower(types_Str);
    name = Replace(name, "pack_popular_nor", "pack_popular");
    name = Replace(name, "pack_video", "unlock_by_video");
    name = Replace(name, "pack_diamond", "ruby");
    return Replace(name, "pack_coin", "coin");
}

}  // namespace songs
