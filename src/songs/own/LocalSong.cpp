/*
 * Keeps the imported songs and the player's marks in two static records, each saved whole as JSON
 * after a change. Init fills both from the saved text and drops null entries, so the loops below
 * follow every pointer unchecked. AddLocalSong looks a link up, which may call Init, then numbers
 * and lists the new song, copies its music, saves and announces. Favourites and results do nothing
 * until Init has run.
 */
#include "songs/own/LocalSong.h"

#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "assets/files/FileUtilities.h"
#include "config/AbtestController.h"
#include "config/GameConst.h"
#include "engine/base/Log.h"
#include "engine/data/Files.h"
#include "engine/task/Worker.h"
#include "player/SavedRecord.h"
#include "player/profile/PlayerDataService.h"
#include "songs/own/AudioNoteGenerator.h"

namespace songs {

using app::LogV2;
using app::LogV2Type;
using assets::FileUtilities;

namespace {

template <class Record>
Shared<Record> ReadStore(const std::string& fileName) {
    // The record is made before anything is read, so even where Load gives "" there is a store
    // with its default values, and neither store is none after Init.
    const auto record = MakeShared<Record>();
    ReadRecord(LocalSong::Load(fileName), *record);
    return record;
}

// After a lost list or on a new device, the profile knows runs of songs that are not here: their ids stay theirs.
int FreeId(const std::vector<Shared<LocalSongItem>>& items) {
    // Starts one above the highest listed id, but not below START_ID: 100000 and 100001 in the
    // list give 100002, an empty list gives 100000.
    int id = LocalSong::START_ID;
    // An id of INT_MAX is passed over, since adding one to it would overflow.
    for (const auto& item : items)
        if (item->id < INT_MAX) id = std::max(id, item->id + 1);
    while (player::PlayerDataService::Instance()->GetPlayerData()->GetPlayerSongData(id, "")) ++id;
    return id;
}

// Copies the music to where it is played from, and puts its notes beside it: the song outlives the player's file. Where
// that fails, the first play tries once more.
void KeepMusic(const ConfigSongDataItem& song) {
    // A link without the prefix is taken as a plain path already.
    auto path = song.urlAudioFile;
    if (path.starts_with(config::GameConst::FILE_PATH)) path.erase(0, std::strlen(config::GameConst::FILE_PATH));
    const auto copy = song.GetLocalAudioFilePath();
    // A failed copy is only logged: the song stays in the list, and just a finished copy is handed
    // on to be settled.
    if (const auto kept = Files::Copy(path, copy, true); !kept)
        LogV2::LogWarning("No copy of a song: " + kept.message);
    else
        LocalSong::SettleMusic(copy);
    // The note file is named after the music's path, so it has to follow the song to the copy's
    // name, also when the copy itself has failed.
    Files::Move(FileUtilities::GetWritablePath(AudioNoteGenerator::NoteFileOf(path)),
                FileUtilities::GetWritablePath(AudioNoteGenerator::NoteFileOf(copy)), true);
}

}  // namespace

void LocalSong::LocalSongPlayerData::Describe(TypeBuilder<LocalSongPlayerData>& t) {
    // The members' names are the keys in the saved JSON, so renaming one would leave its old
    // values unread.
    t.Fields<&LocalSongPlayerData::songs, &LocalSongPlayerData::favoritedSongs>();
}

bool LocalSong::IsActiveLocalSong() { return config::AbtestController::IsIn(config::ABName::AB_LOCAL_SONG); }

void LocalSong::Init() {
    _localSongPackData = ReadStore<songs::LocalSongPackData>(FILE_PATH);
    playerData = ReadStore<LocalSongPlayerData>(PLAYER_DATA_FILE_PATH);
    // Saved lists may hold null entries, and Find, FreeId and GetSongData would follow them.
    std::erase(_localSongPackData->songDataItems, Shared<LocalSongItem>());
    std::erase(playerData->songs, Shared<player::PlayerSongModel>());
}

void LocalSong::SettleMusic(std::string copy) {
    // The work owns its string, because this method returns without waiting for it.
    const auto settle = [copy = std::move(copy)] {
        if (const auto settled = Files::Settle(copy); !settled) Log::Warning(settled.message);
    };
    OnWorker(settle, AtEnd::Finished);
}

std::string LocalSong::Load(const std::string& fileName) {
    std::string json;
    // Returning false refuses a text, so an older copy can be used instead. The result is set only
    // by a text that parses, and a refused one is logged too.
    player::ReadSavedText(fileName, [&](const std::string& text) {
        LogV2::Log(LogV2Type::LOAD_SONG_DATA, fileName + " ---> loaded: " + text);
        const bool isWhole = ReadJson(text).has_value();
        if (isWhole) json = text;
        return isWhole;
    });
    return json;
}

bool LocalSong::Save() {
    // False means that there is no list yet; true means that it was handed over for writing.
    if (!LocalSongPackData()) return false;
    const auto json = WriteRecord(*LocalSongPackData());
    player::WriteSavedText(json, FILE_PATH);
    LogV2::Log(LogV2Type::LOAD_SONG_DATA, "Saved: " + json);
    return true;
}

void LocalSong::SavePlayerData() {
    // Callers make sure of PlayerData first.
    const auto json = WriteRecord(*PlayerData());
    player::WriteSavedText(json, PLAYER_DATA_FILE_PATH);
    // The brackets build a std::string first, as two character pointers cannot be added.
    LogV2::Log(LogV2Type::LOAD_SONG_DATA, PLAYER_DATA_FILE_PATH + (" ---> saved: " + json));
}

Shared<LocalSongItem> LocalSong::Find(std::string_view audioPath) {
    if (!LocalSongPackData()) Init();  // the feature was switched on after the start
    for (const auto& item : LocalSongPackData()->songDataItems)
        if (item->urlAudioFile == audioPath) return item;
    return nullptr;
}

Shared<LocalSongItem> LocalSong::AddLocalSong(const std::string& audioPath) {
    if (audioPath.empty()) return nullptr;
    // A known song comes back as it is: it keeps its place, and nothing is saved or announced.
    if (auto known = Find(audioPath)) return known;
    // Taken after Find, which may only now have made the pack.
    auto& items = LocalSongPackData()->songDataItems;

    const auto item = MakeShared<LocalSongItem>();
    item->id = FreeId(items);
    item->urlAudioFile = audioPath;
    item->songName = AudioNoteGenerator::NameWithoutExtension(audioPath);
    items.insert(items.begin(), item);
    LocalSongPackData()->isExpanded = true;
    // The newest is 1, so each older song moves down by one.
    for (int place = 0; const auto& each : items) each->index = ++place;
    // The row is built at this first call and then kept, so id, name, link and index must be set
    // before.
    KeepMusic(*item->ConfigSongDataItem());
    Save();
    // Comes last, so that listeners find the list complete.
    app::MessageBus::Announce({app::MessageBusType::LocalSongDataChanged});
    return item;
}

bool LocalSong::IsFavorite(int id) { return PlayerData() && std::ranges::count(PlayerData()->favoritedSongs, id); }

void LocalSong::SetFavorite(int id, bool favorite) {
    // Also keeps an id from being listed twice.
    if (!PlayerData() || IsFavorite(id) == favorite) return;
    if (favorite)
        PlayerData()->favoritedSongs.push_back(id);
    else
        std::erase(PlayerData()->favoritedSongs, id);
    SavePlayerData();
    app::MessageBus::Announce({app::MessageBusType::FavoriteChanged});
}

Shared<player::PlayerSongModel> LocalSong::GetSongData(int id) {
    if (!PlayerData()) return nullptr;
    for (const auto& record : PlayerData()->songs)
        if (record->id == id) return record;
    return nullptr;
}

bool LocalSong::UpdateSongData(int id, int crown, int star, int score, bool isWatchRewarded) {
    const auto record = GetSongData(id);
    if (!record) return false;
    // Stars count within a crown: a run with 2 crowns and 2 stars replaces 1 crown and 3 stars,
    // though it has fewer stars. Worked out before the crown is raised below.
    const bool hasMoreCrowns = crown > record->crown;
    if (!hasMoreCrowns && star <= record->star && score <= record->score && isWatchRewarded == record->isWatchRewarded)
        return false;
    record->score = std::max(record->score, score);
    record->star = hasMoreCrowns ? star : std::max(record->star, star);
    record->crown = std::max(record->crown, crown);
    // Taken as given, not as a maximum, so a change in either direction is saved.
    record->isWatchRewarded = isWatchRewarded;
    SavePlayerData();
    return true;
}

}  // namespace songs
