#include "songs/catalogue/ConfigSpecialSong.h"

namespace songs {

void ConfigSpecialSongItem::Describe(TypeBuilder<ConfigSpecialSongItem>& t) {
    using C = ConfigSpecialSongItem;
    t.Fields<&C::index, &C::id, &C::name, &C::author, &C::type, &C::value, &C::country, &C::isLocal, &C::versionMidi,
             &C::versionMP3, &C::midiURL, &C::mp3URL, &C::previewURL, &C::isCrypto, &C::speedIncreaseLoop,
             &C::songTrackClip, &C::songTrackSpeed, &C::beginDistanceBySecond, &C::startDistance, &C::category,
             &C::actionPhase, &C::isChangePitch, &C::coverURL, &C::lykID>();
}

Shared<ConfigSongDataItem> ConfigSpecialSongItem::GetSongItem() {
    if (songItemModel) return songItemModel;
    songItemModel = MakeShared<ConfigSongDataItem>();
    auto& song = *songItemModel;
    song.indexInList = index;
    song.id = id;
    song.songName = name;
    song.singerName = author;
    song.types_Str = type;
    song._isLocal = isLocal;
    song.versionNoteData = float(versionMidi);
    song.versionAudioFile = float(versionMP3);
    song.urlNoteData = midiURL;
    song.urlAudioFile = song.urlAudioFile2 = mp3URL;
    song.urlPreview = previewURL;
    song.isCrypto = isCrypto;
    song.gameSpeedIncrease = speedIncreaseLoop;
    song.str_SongClip = songTrackClip;
    song.str_SongSpeed = songTrackSpeed;
    song.beginDistanceBySecond = float(beginDistanceBySecond);
    song.addExtraDistance = float(startDistance);
    song.Category = category;
    song.ActionPhase = actionPhase;
    song.isChangePitch = isChangePitch;
    song.coverUrl = coverURL;
    song.lykID = lykID;
    return songItemModel;
}

bool ConfigSpecialSongItem::SongIsContry(std::string_view code) const {
    return country == "all" || (!country.empty() && country.find(code) != std::string::npos);
}

ConfigSpecialSong::Row ConfigSpecialSong::GetSongDataById(int id) {
    return FindRecordByIndex<&ConfigSpecialSongItem::id>(id);
}

}  // namespace songs
