/*
 * Makes up a finished tutorial. SkipTutNoMainMenu finds two different songs, writes both into the
 * profile, sets the marks of a player who is past the tutorial, and hands the pair to
 * EventForSkipTutorial, which sends the matching events. Both songs are looked up before either is
 * recorded, so the lack of one ends the call early. Skip adds the way home by closing open views
 * and loading the main scene.
 */
#include "ui/navigation/tutorials/welcome/SkipTutorial.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Random.h"
#include "engine/data/Settings.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace navigation {

namespace {

using analytics::AnalyticsHelper;
using config::ConfigManager;
using player::PlayerDataService;

std::vector<SkipTutorial::Song> FirstTenSongs() {
    const auto& catalogue = ConfigManager::Instance()->configSongData();
    if (!catalogue) return {};
    const auto& rows = catalogue->records;
    // The limit keeps the end iterator inside a catalogue of fewer than ten rows.
    return {rows.begin(), rows.begin() + std::min<std::ptrdiff_t>(std::ssize(rows), 10)};
}

// The one that the player has begun with, else one of the tutorial's.
SkipTutorial::Song SongForTutorial() {
    const auto holder = ConfigManager::Instance();
    const auto& begun = PlayerDataService::Instance()->GetPlayerData()->SyncLocalData()->songFirstPlayed;
    // Only the first entry counts; if the catalogue does not have it, the choice falls to the
    // tutorial's songs.
    if (!begun.empty() && holder->configSongData())
        for (const auto& song : holder->configSongData()->records)
            if (song->lykID == begun.front()) return song;
    const auto& tutorials = holder->configTutorialSongData;
    return tutorials && !tutorials->IsEmpty() ? Random::Pick(tutorials->records) : nullptr;
}

SkipTutorial::Song SongOtherThan(const SkipTutorial::Song& first) {
    auto others = FirstTenSongs();
    // Sharing either id is enough to drop a song, so the two that are used differ in both.
    std::erase_if(others, [&](const auto& song) { return song->id == first->id || song->lykID == first->lykID; });
    return others.empty() ? nullptr : Random::Pick(others);
}

void RecordAsPlayed(const SkipTutorial::Song& song, int stars, int score) {
    const auto service = PlayerDataService::Instance();
    const auto profile = service->GetPlayerData();
    profile->UpdateSongDataScore(song->id, 0, stars, score, true, song->lykID);
    // The order of the calls matters here: SongForTutorial reads the front of this list, so for a
    // player with no songs yet, the one recorded first becomes the song begun with.
    profile->SyncLocalData()->songFirstPlayed.push_back(song->lykID);
    service->AddSongPlayed(song->id, song->lykID);
    service->ForceSave(true);
}

void MarkTutorialPassed() {
    if (const auto& flow = ConfigManager::Instance()->configsFrb->TutorialFlow) {
        // The welcome screens read genreSelect and newSong1m from this same object, so they see
        // the change at once.
        flow->newSong1m = flow->freeRecmd = flow->genreSelect = false;
        flow->skipTutorial = true;
    }
    PlayerDataService::Instance()->SetTutorialDone(true);
    player::GlobalService::Instance()->onBoardingStep = true;
    Settings::SetInt(config::GameConst::IS_NEW_USER, 2);
    Settings::Flush();
}

void LogMadeUp(const std::string& name, int count, const SkipTutorial::Song& song = {}, bool withName = true) {
    AnalyticsHelper::Parameters parameters;
    if (song) {
        parameters = {{"song_id", song->id}, {"song_lyk_id", song->lykID}};
        if (withName) parameters.Set("song_name", song->songName);
    }
    // Set after the block above, whose assignment replaces the whole set and would drop a count
    // put in earlier.
    parameters.Set(AnalyticsHelper::ACCUMULATED_COUNT, count);
    AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(name, std::move(parameters));
    // The count sent is also passed on under the event's name. With two songs, the last call for
    // song_click passes 2.
    AnalyticsHelper::SetAccummulatedCount(name, count);
}

}  // namespace

bool SkipTutorial::SkipTutNoMainMenu() {
    Settings::Flush();
    const auto first = SongForTutorial();
    // SongOtherThan reads the ids of the first song, so it is called only when there is one.
    const auto second = first ? SongOtherThan(first) : nullptr;
    if (!second) {
        app::LogV2::LogError("The tutorial cannot be skipped: the catalogues lack two different songs");
        return false;
    }
    // The tutorial's song gets 3 stars and a score of 300, the other one neither. It goes first so
    // that it stands ahead in songFirstPlayed.
    RecordAsPlayed(first, 3, 300);
    RecordAsPlayed(second, 0, 0);
    unlocked = Songs{first, second};
    MarkTutorialPassed();
    PlayerDataService::Instance()->ArrangeSongBasedOnData();
    EventForSkipTutorial::MakeUpEvents(unlocked);
    // Set only after all the rest, so a call that finds too few songs does not turn isSkipped()
    // on.
    skipped = true;
    return true;
}

bool SkipTutorial::Skip() {
    if (!SkipTutNoMainMenu()) return false;
    // The views go before the scene is opened; after a failure above, none of them is touched.
    for (const auto layer : {TypeView::SCREEN, TypeView::POPUP, TypeView::OVERLAY})
        SV_Root::Instance()->CloseAllView(layer);
    SceneManager::Instance()->OpenScene(Scenes::MergeSceneUI_3);
    return true;
}

void SkipTutorial::SetDoneDemogSurvey() { Settings::Flush(); }

void EventForSkipTutorial::MakeUpEvents(const SkipTutorial::Songs& songs) {
    constexpr const char* standardizedEventsTutorial[] = {"me_start", "me_result", "unique_song_end", "song_end"};
    constexpr const char* standardizedEvents[] = {"song_unlock",       "song_click", "song_ap",
                                                  "unique_song_start", "song_start", "song_result"};
    constexpr const char* otherEvents[] = {"demographic_survey",
                                           "FN_demographic_survey_end",
                                           "FN_Tutorial_Play_Click",
                                           "FN_Song_15s",
                                           "FN_Song_30s",
                                           "FN_Song_45s",
                                           "FN_Song_60s",
                                           "FN_Song_End_Tutorial",
                                           "home_first_click",
                                           "event_tutorial_preview_button_shown",
                                           "event_tutorial_home_button_shown"};

    // The count runs over the names, not over songs: me_start gets 1, me_result 2, unique_song_end
    // 3 and song_end 4.
    if (songs[0])
        for (int count = 0; const auto* name : standardizedEventsTutorial) LogMadeUp(name, ++count, songs[0]);
    // Here the count is the song's place: all six events carry 1 for the tutorial's song, then 2
    // for the other.
    for (int i = 0; i < std::ssize(songs); ++i)
        if (songs[i])
            for (const auto* name : standardizedEvents) LogMadeUp(name, i + 1, songs[i]);
    // One for each row, numbered from 1 to 10 at most, and without the song's name.
    for (int place = 0; const auto& song : FirstTenSongs()) LogMadeUp("song_impression", ++place, song, false);
    for (const auto* name : otherEvents) LogMadeUp(name, 1);
}

// Does nothing once the tutorial is done, so using it again records no further songs.
DEVELOPER_ENTRY("Welcome/Skip the tutorial", From::Anywhere, [] {
    if (!PlayerDataService::Instance()->isTutorialDone()) SkipTutorial::Skip();
});

}  // namespace navigation
