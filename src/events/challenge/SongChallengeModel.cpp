/*
 * Holds the challenge's record in memory and turns it to and from JSON in the settings. The
 * Describe functions list the fields that the reader and the writer go by, so they fix the saved
 * form. Load starts from a fresh record and lays the saved one over it; Save writes the whole
 * record. The setters change memory alone, so a change lasts beyond this run only after Save.
 */
#include "events/challenge/SongChallengeModel.h"

#include "app/LogV2.h"
#include "engine/base/Random.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"

namespace events {

void SongData::Describe(TypeBuilder<SongData>& t) {
    using S = SongData;
    t.Fields<&S::Id, &S::StarRequirement, &S::Unlocked, &S::Score, &S::Star, &S::Crown>();
}

void SongChallengeProgressData::Describe(TypeBuilder<SongChallengeProgressData>& t) {
    t.Field<&SongChallengeProgressData::SongProgress>();
}

int SongChallengeProgressData::GetTotalStars() const {
    int total = 0;
    // No table yet counts as 0 stars.
    if (SongProgress)
        for (const auto& [id, song] : *SongProgress) total += song.Star;
    return total;
}

// ---- the session

void SongChallengeSessionData::Describe(TypeBuilder<SongChallengeSessionData>& t) {
    using S = SongChallengeSessionData;
    t.Fields<&S::SessionID, &S::SongIds, &S::ProgressData>();
}

// Replaces the whole session: a new id, no songs, and a progress table that is absent, not merely
// empty.
void SongChallengeSessionData::CreateSession() { *this = {.SessionID = Random::Guid()}; }

void SongChallengeSessionData::ClearSession() {
    SessionID.clear();
    SongIds.clear();
    // Unlike CreateSession, this keeps a table that exists and just empties it.
    if (ProgressData.SongProgress) ProgressData.SongProgress->Clear();
}

void SongChallengeSessionData::SetSongData(SongChallengeProgressData::Table table) {
    SongIds.clear();
    // The ids are copied before the table is moved away below; SongIds follows the table's own
    // order.
    for (const auto& [id, song] : table) SongIds.push_back(id);
    ProgressData.SongProgress = std::move(table);
}

// Gives a copy. A changed record has to go back through UpdateSongProgressData.
std::optional<SongData> SongChallengeSessionData::TryGetSongProgressData(const std::string& id) const {
    const auto* found = ProgressData.SongProgress ? ProgressData.SongProgress->Find(id) : nullptr;
    return found ? std::optional(*found) : std::nullopt;
}

void SongChallengeSessionData::UpdateSongProgressData(const std::string& id, SongData record) {
    // Makes the table if the songs were not drawn yet. SongIds is left as it is.
    if (!ProgressData.SongProgress) ProgressData.SongProgress.emplace();
    ProgressData.SongProgress->Set(id, std::move(record));
}

// ---- the whole record

static DateTime DateOrNow(const std::string& text) {
    // The fallback is the time of the call, so an unreadable date moves along with the clock from
    // one reading to the next.
    return DateTime::Parse(text, DateTime::Zoned::KeepUtc).value_or(DateTime::Now());
}

SongChallengeData::SongChallengeData() {
    SetStartDate(DateTime::Now());
    SetEndDate(DateTime::Now());
    // A new record has a session id from the start, while its start and end both lie at the
    // present moment.
    SessionData.CreateSession();
}

DateTime SongChallengeData::StartDate() const { return DateOrNow(StartDateString); }
DateTime SongChallengeData::EndDate() const { return DateOrNow(EndDateString); }

void SongChallengeData::Describe(TypeBuilder<SongChallengeData>& t) {
    using D = SongChallengeData;
    t.Fields<&D::Status, &D::CacheLastPlayedSong, &D::StartDateString, &D::EndDateString, &D::SessionData>();
    // The dates are saved a second time under these names, but there is one store: the setters
    // write to the same strings as the fields above.
    t.Property<&D::EndDate, &D::SetEndDate>("EndDate").Json("EndDate");
    t.Property<&D::StartDate, &D::SetStartDate>("StartDate").Json("StartDate");
}

void SongChallengeLogger::LogInfo(const std::string& message) {
    app::LogV2::Log("<color=cyan>[SongChallenge]</color> " + message);
}

void SongChallengeLogger::LogWarning(const std::string& message) {
    app::LogV2::LogWarning("<color=yellow>[SongChallenge]</color> " + message);
}
void SongChallengeLogger::LogError(const std::string& message) {
    app::LogV2::LogError("<color=red>[SongChallenge]</color> " + message);
}

void SongChallengeModel::Load() {
    Data = {};
    const auto text = Settings::GetText(KEY);
    // This wording serves text that is valid JSON but no record; for broken JSON, ReadJson can put
    // its own reason here.
    std::string problem = "not the record of a challenge";
    if (text.empty()) {
        SongChallengeLogger::LogInfo("[SongChallenge] No data found, initializing new data.");
    } else if (const auto json = ReadJson(text, &problem); json && json->IsObject() && ReadRecord(*json, Data)) {
        // A record that was read is not written back.
        return;
    } else {
        SongChallengeLogger::LogError("[SongChallenge] Error loading data: " + problem);
    }
    // Reached when the setting was empty or unreadable; the text there is overwritten at once, so
    // the next Load finds a record.
    Save();
}

void SongChallengeModel::Save() const {
    const auto text = WriteRecord(Data);
    Settings::SetText(KEY, text);
    Settings::Flush();
    SongChallengeLogger::LogInfo("[SongChallenge] Data saved successfully. " + text);
}

}  // namespace events
