// The catalogue as this player sees it: what was played lately comes last, what he began with first.
#include "config/ConfigManager.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "engine/base/Number.h"
#include "gameplay/core/GamePlayCore.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/ConfigSongData.h"

namespace player {

using config::ConfigManager;

// Each call builds the lists anew from the catalogue, and a catalogue that is not loaded leaves
// its list empty. With positions 3, 5, 7, 9 and plays of 3 and then 7, PopularPos becomes 5, 9, 3,
// 7.
void PlayerDataService::BuildCacheCategoryPosition() {
    const auto holder = ConfigManager::Instance();
    const auto& catalogue = holder->configSongData();
    const auto& online = holder->ConfigOnlineSong();
    PopularPos = catalogue ? catalogue->positions : SongList();
    OnlinePos = online ? online->records : SongList();

    const auto& history = GetPlayerData()->ListSongPlayed();
    const auto moveToEnd = [&](SongList& list, const ConfigManager::Catalogue& from) {
        if (!from) return;
        // The walk runs from the back so that the latest play is moved last and ends up at the
        // very end. Entries with songID 0 are passed over, and a song that the list does not hold
        // is not added to it.
        for (auto played = history.rbegin(); played != history.rend(); ++played)
            if (const auto song = played->songID ? from->GetSongDataItemById(played->songID) : nullptr)
                if (std::erase(list, song)) list.push_back(song);
    };
    moveToEnd(PopularPos, catalogue);
    moveToEnd(OnlinePos, online);

    // Cleared before the check below, so that no artists of an earlier catalogue remain when there
    // is none now.
    TotalSongArtist.Clear();
    if (!catalogue) return;
    for (const auto& song : catalogue->records)
        if (!song->artistId.empty()) TotalSongArtist[song->artistId].push_back(song);
}

void PlayerDataService::ArrangeSongBasedOnData() {
    const auto holder = ConfigManager::Instance();
    const auto& catalogue = holder->configSongData();
    if (genreSelectRearrange || !catalogue) return;
    auto& profile = *GetPlayerData();
    const auto& flow = holder->configsFrb->TutorialFlow;
    // This return comes before the flag is set, so a call made too early can be repeated later.
    if (profile.PlayerSongCount() < (flow && flow->freeRecmd ? 2 : 1)) return;
    genreSelectRearrange = true;

    SongList first;
    auto& firstPlayed = profile.SyncLocalData()->songFirstPlayed;
    if (firstPlayed.size() >= 2) {
        for (const auto& id : firstPlayed) first.push_back(catalogue->GetSongDataItemById(0, id));
    } else {
        firstPlayed.clear();
        // The keys are ids as text. A key that is no number gives a null song, which the loop
        // below skips, and songFirstPlayed then stays empty.
        const auto id = ParseInt(profile.SongData().At(0).first);
        first.push_back(id ? catalogue->GetSongDataItemById(*id) : nullptr);
        if (first[0]) firstPlayed.push_back(first[0]->lykID);
    }

    auto& rows = catalogue->records;
    // Going backwards while inserting at the front keeps the order of the list: for 9 and 5, first
    // 5 is put in front and then 9 before it. Songs that are not among the rows are skipped, so no
    // row is ever added.
    for (auto song = first.rbegin(); song != first.rend(); ++song) {
        if (!*song || !std::erase(rows, *song)) continue;
        (*song)->levelUnlock = std::min(profile.LevelNew(), 1);  // the journey begins at level 0
        (*song)->types_Str = "LEVEL";
        (*song)->types_S = songs::SongTypes::LEVEL;
        rows.insert(rows.begin(), *song);
    }
}

std::vector<PlayerDataModel::SongPair> PlayerDataService::GetMostProgressSong() {
    auto records = GetPlayerData()->PlayerSongs();
    // The sort is stable, so records with equal stars keep their order from the profile.
    std::ranges::stable_sort(records, std::greater(), [](const auto& record) { return record->star; });
    std::vector<PlayerDataModel::SongPair> songs;
    for (const auto& record : records)
        if (record->star <= 5) songs.push_back({record->id, record->lykId});
    return songs;
}

// Each note gives SCORE_PERFECT, and a held one also a point for each tile height that passes
// while it lasts. The sum counts once below star 5, twice at 5 and three times above.
int PlayerDataService::GetTotalScoreAtStar(int star, const Notes& notes, float scale, float beginSpeed,
                                           float tileSizeY) {
    using enum songs::Cantivo::NoteDataType;
    const auto core = gameplay::GamePlayCore::Instance();
    const int perfect = ConfigManager::Instance()->configs->SCORE_PERFECT;
    int sum = 0;
    for (std::size_t i = 0; i < notes.size(); ++i) {
        sum += perfect;
        const auto& note = *notes[i];
        const bool isHeld =
            note.type == Multi || note.type == Dual_Multi || note.type == Multi_Sfx || note.type == Dual_Multi_Sfx;
        if (!core || !isHeld || note.duration <= 0) continue;
        // A tile has the speed of the moment in which it came onto the board.
        const auto ahead = std::size_t(core->countMaxActiveTiles);
        // With countMaxActiveTiles at 4, note 10 takes the time of note 6, while notes 0 to 3 have
        // none so far ahead and take their own.
        const float time = notes[i >= ahead ? i - ahead : i]->timeAppearScaleApplied;
        const float speed = core->GetCameraSpeedWithScale(beginSpeed, time / scale, scale);
        // A speed of 2, an unscaled duration of 1.2 and a tile size of 1 give 2.4, rounded up to 3
        // points.
        sum += Clamp(CeilToInt(speed * (note.durationScaleApplied / scale) / tileSizeY), 0, 99);
    }
    return sum * (star < 5 ? 1 : star == 5 ? 2 : 3);
}

}  // namespace player
