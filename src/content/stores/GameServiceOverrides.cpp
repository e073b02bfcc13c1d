// Song parameters that the device lays over those of the content service.
#include "content/client/GameService.h"
#include "content/client/LykDebug.h"
#include "content/client/Utils.h"
#include "engine/base/Text.h"

namespace content {

// Reads a CSV table and puts it in force. Blank content or a header without an id column returns
// early, and the overrides set before stay as they were.
void GameService::SetOverrideData(Text content, SongReaderCSV::Delimiter delimiter) {
    const auto span = StartOperation(HoneycombEvents::LYK_SET_OVERRIDE_DATA, SamplingValue_Init);
    if (IsBlank(content)) return span->FinishSpan("Data is empty");
    const auto lines = Split(content, '\n');
    span->SetOverrideData_Hash(Utils::GetHashSHA(content)).SetOverrideData_Size(Utf16Length(content));
    // Must be settled before Separator is asked, which takes everything but Comma for a tab.
    if (delimiter == SongReaderCSV::Delimiter::AutoDetect) delimiter = SongReaderCSV::GetDelimiter(lines);
    LykDebug::Log("CSV delimiter: " + ToText(delimiter));

    span->SetOverrideData_Header(lines.front());
    const auto idHeader =
        SongReaderCSV::FindLykIdHeader(Split(Trim(lines.front()), SongReaderCSV::Separator(delimiter)));
    if (idHeader.empty()) {
        constexpr auto problem = "Invalid CSV format or invalid lykId header";
        span->FinishSpan(problem);
        return LykDebug::Error(problem);
    }
    LykDebug::Log("CSV format with delimiter: " + ToText(delimiter) + ", lykId header: " + idHeader);
    const auto reader = SongReaderCSV::ReadFromText(content, delimiter, idHeader);
    SetSongParams(reader);
    span->SetOverrideData_SongCount(reader->SongCount()).FinishSpan();
}

void GameService::SetSongParams(Shared<ISongReader> reader) {
    // A null reader is allowed and ends the overriding; both forms of OverrideSongParam check for
    // it.
    _songReader = reader;
    if (reader) LykDebug::Log("Set override song params, song count: " + ToText(reader->SongCount()));
}

void GameService::OverrideSongParam(SingleSongResponse& song, Activity& activity) const {
    if (!_songReader) return;
    std::string changes;
    if (const auto* overrides = _songReader->GetSongParams(song.id))
        ReplaceSongParam(*overrides, song.song_params, changes);
    // Set even when the table has no row for this song, so the activity tells which table was in
    // force.
    activity.SetOverrideData_Size(_songReader->ContentSize()).SetOverrideData_Hash(_songReader->ContentHash());
}

// Counts the songs in which at least one existing parameter was overridden, and remembers their
// ids. Say the table has a row for A with a key A already has, a row for B with new keys only, and
// none for C: the count is 1, A is listed, B is taken off the list, and C's entry stays as it was.
void GameService::OverrideSongParam(SearchSongResponse& found, Activity& activity) {
    int count = 0;
    for (auto& song : found.data) {
        const auto* overrides = _songReader ? _songReader->GetSongParams(song.id) : nullptr;
        if (!overrides) continue;
        if (std::string changes; !ReplaceSongParam(*overrides, song.song_params, changes)) {
            std::erase(_songIdOfOverridedParams, song.id);
            continue;
        }
        // Searches repeat songs, so an id is added only when it is not yet listed.
        if (!std::ranges::count(_songIdOfOverridedParams, song.id)) _songIdOfOverridedParams.push_back(song.id);
        ++count;
    }
    LykDebug::Log("Override song count: " + ToText(count));
    activity.SetSearchResultOverideCount(count);
    if (_songReader)
        activity.SetOverrideData_Size(_songReader->ContentSize()).SetOverrideData_Hash(_songReader->ContentHash());
}

// Changes parameters in place: known keys get the new value, others are appended. The result tells
// whether a key was found, not whether a value changed. With bpm=120 present, overriding bpm=120
// returns true and logs nothing; overriding only an absent key returns false.
bool GameService::ReplaceSongParam(const std::vector<SongParam>& overrides, std::vector<SongParam>& parameters,
                                   std::string& log) {
    bool wasThere = false;
    for (const auto& [key, value] : overrides) {
        // Searches the appended entries too, so when a key is repeated in the overrides, the last
        // value wins and no second entry arises.
        const auto found = std::ranges::find(parameters, key, &SongParam::key);
        if (found == parameters.end()) {
            parameters.push_back({key, value});
            log += "\n    Add new param, key: " + key;
            continue;
        }
        if (found->value != value) log += "\n    Key: " + key + ", old: " + found->value + ", new: " + value;
        found->value = value;
        wasThere = true;
    }
    return wasThere;
}

// The first entry with the id counts. The pointer leads into config, so it must not outlive it.
const std::vector<SongParam>* GameService::GetNewSongParam(Text songId, const SongParamConfig& config) {
    const auto found = std::ranges::find(config.configs, songId, &ParamConfig::id);
    return found == config.configs.end() ? nullptr : &found->song_params;
}

}  // namespace content
