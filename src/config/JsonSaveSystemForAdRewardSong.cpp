/*
 * Decodes the old file of rewarded songs, brings its two lists into one, unlocks those songs in
 * the profile and saves. The constructor does it all in a fixed order, and each helper empties the
 * list it has dealt with.
 */
#include "config/JsonSaveSystemForAdRewardSong.h"

#include "app/Deployment.h"
#include "assets/files/FileUtilities.h"
#include "config/ConfigManager.h"
#include "engine/base/Text.h"
#include "engine/data/Cryptography.h"
#include "engine/data/Saves.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/ConfigSongData.h"

namespace config {

using assets::FileUtilities;
using player::RewardSongData;

namespace {

constexpr const char* File = "data_reward.cor";

// Each stage may yield nothing, for bad Base64, a failed decryption or an unreadable record, and
// the constructor treats them alike as damage.
std::optional<RewardSongData> Read(std::string_view content) {
    const auto key = app::PackagedKey("rewardSongs");
    const auto cipher = FromBase64(content);
    const auto text = cipher ? DecryptAes(*cipher, key, key) : std::nullopt;
    return text ? ReadRecord<RewardSongData>(FromUtf16Bytes(*text)) : std::nullopt;
}

// Ids alone are the oldest form.
void MigrateOldList(RewardSongData& songs) {
    const auto& catalogue = ConfigManager::Instance()->configSongData();
    for (const int id : std::exchange(songs.SongRewarded, {})) {
        // A song in both lists is taken once: with 5, 7 and 9 in the old list and 5 in the new,
        // only 7 and 9 are added.
        if (std::ranges::count(songs.SongRewardedNew, id, &player::SongID::id)) continue;
        const auto row = catalogue ? catalogue->GetSongDataItemById(id) : nullptr;
        songs.SongRewardedNew.push_back({id, row ? row->lykID : ""});
    }
}

// By their ids: the catalogue may not have been loaded yet, or have lost the song for a while.
void SetUnlockRewardedSong(RewardSongData& songs, player::PlayerDataModel& profile) {
    // Emptying the list here means that the record copied into the profile afterwards holds no
    // songs, only the rest, such as CurrentWatched.
    for (const auto& [id, lykId] : std::exchange(songs.SongRewardedNew, {})) {
        const auto song = MakeShared<songs::ConfigSongDataItem>();
        song->id = id;
        song->lykID = lykId;
        profile.SetUnlockMethod(song, player::UNLOCK_METHOD::INTERSTITIAL_ADS_REWARD_SONG3, "");
    }
}

}  // namespace

JsonSaveSystemForAdRewardSong::JsonSaveSystemForAdRewardSong() {
    if (!FileUtilities::IsFileExist(File)) return;
    auto songs = Read(FileUtilities::LoadFile(File).value_or(""));
    if (!songs) {
        FileUtilities::ReportDamaged(File);
        return;
    }
    const auto profiles = player::PlayerDataService::Instance();
    const auto profile = profiles->GetPlayerData();
    MigrateOldList(*songs);
    SetUnlockRewardedSong(*songs, *profile);
    *profile->SyncLocalData()->GetRewardSongData() = *songs;
    // The file is the only other copy of these unlocks, so it is deleted only after Wait has
    // reported success. Otherwise the next start repeats the move.
    profiles->ForceSave(true);
    if (Saves::Wait()) FileUtilities::DeleteFile(File);
}

}  // namespace config
