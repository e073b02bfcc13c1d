/*
 * Converts between the song that a room sends and the row that the game plays from. RowOfRoomSong
 * finds the player's own row of the same id, copies the room's values into a new one and compares
 * the links. Links that match stay as they are and bring the own row's versions with them; others
 * get a cache name of their own. RoomSongOfRow copies the other way without such checks.
 */
#include "battle/client/RoomSong.h"

#include "config/ConfigManager.h"
#include "engine/data/Cryptography.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/catalogue/ConfigSongData.h"

namespace battle {
namespace {

// Files are cached under what follows the last "/" of their link. A fragment changes that, and no server sees it.
std::string Checked(const std::string& link, const std::string& known) {
    // An empty link stays empty, and a known one keeps the name under which the own file is
    // cached.
    if (link.empty() || link == known) return link;
    return link.substr(0, link.find('#')) + "#/" + ToHex(Sha256(link));
}

}  // namespace

Shared<songs::ConfigSongDataItem> RowOfRoomSong(const DataSongInfor& song) {
    const auto catalogue = config::ConfigManager::Instance()->configSongData();
    auto own = catalogue ? catalogue->GetSongDataItemById(song.songId) : nullptr;
    // A blank row takes the place of a missing one, so the comparisons below need no checks for
    // null.
    if (!own) own = MakeShared<songs::ConfigSongDataItem>();

    // The catalogue's row is shared, so the room's values must not be written into it.
    const auto row = MakeShared<songs::ConfigSongDataItem>();
    row->id = song.songId;
    row->lykID = song.lykId;
    row->songName = song.songName;
    row->singerName = song.author;
    row->urlNoteData = Checked(song.midFile, own->urlNoteData);
    row->urlAudioFile = Checked(song.mp3File, own->urlAudioFile);
    row->urlPreview = Checked(song.previewFile, own->urlPreview);
    row->musicaliztionMidi = Checked(song.musicMidi, own->musicaliztionMidi);
    row->forceLinkS3 = song.forceUseS3;
    row->gameSpeedBegin = song.speedBegin;
    row->gameSpeedIncrease = song.speedIncreaseAfterOneLoop;
    row->str_SongClip = song.songTrackClip;
    row->str_SongSpeed = song.songTrackSpeed;
    row->beginDistanceBySecond = song.beginDistanceBySecond;
    row->ActionPhase = song.actionPhase;
    row->isChangePitch = song.isChangePitch == 1;
    row->types_Str = "";
    row->noteTimeUnit = song.noteVal;

    // The versions are part of the names under which the own files are kept.
    if (row->GetMidiUrl() == own->GetMidiUrl()) {
        // Difficulty belongs to the notes, so it is taken over only when they are the same.
        row->versionNoteData = own->versionNoteData;
        row->difficulty = own->difficulty;
    }
    // Checked apart from the notes, as a room may combine own notes with foreign audio. A link
    // that Checked has changed differs here, so the own version is not applied to it.
    if (row->urlAudioFile == own->urlAudioFile) {
        row->versionAudioFile = own->versionAudioFile;
        row->coverUrl = own->coverUrl;
        row->squareCover = own->squareCover;
    }
    return row;
}

// Versions, difficulty and covers are not passed on; RowOfRoomSong takes them from the receiver's
// own catalogue. The bool isChangePitch becomes the 1 or 0 that is tested there. The initializers
// must keep the order in which DataSongInfor declares its fields.
DataSongInfor RoomSongOfRow(const songs::ConfigSongDataItem& row) {
    return {.songId = row.id,
            .lykId = row.lykID,
            .songName = row.songName,
            .author = row.singerName,
            .midFile = row.urlNoteData,
            .mp3File = row.urlAudioFile,
            .previewFile = row.urlPreview,
            .forceUseS3 = row.forceLinkS3,
            .speedBegin = row.gameSpeedBegin,
            .speedIncreaseAfterOneLoop = row.gameSpeedIncrease,
            .songTrackClip = row.str_SongClip,
            .songTrackSpeed = row.str_SongSpeed,
            .beginDistanceBySecond = row.beginDistanceBySecond,
            .actionPhase = row.ActionPhase,
            .isChangePitch = row.isChangePitch,
            .musicMidi = row.musicaliztionMidi,
            .noteVal = row.noteTimeUnit};
}

}  // namespace battle
