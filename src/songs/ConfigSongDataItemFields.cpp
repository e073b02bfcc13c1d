// By which names tables of tests, the console and saved copies know the fields of a row.
#include "songs/ConfigSongDataItem.h"

namespace songs {

// Names the one field that rows inherit. The member pointer alone tells which field is meant, here
// and in the list below; no name is passed as text.
void DataItemSongList::Describe(TypeBuilder<DataItemSongList>& t) { t.Field<&DataItemSongList::typeData>(); }

// A member added to the header stays unknown by name until it is added here too. Of the public
// data members of a row only chartData is left out; the private ones, among them the lists that
// are worked out at first use, are missing as well.
void ConfigSongDataItem::Describe(TypeBuilder<ConfigSongDataItem>& t) {
    using C = ConfigSongDataItem;
    // Brings in typeData, which the list below does not repeat.
    t.Base<DataItemSongList>();
    t.Fields<&C::id, &C::lykID, &C::songName, &C::singerName, &C::artistId, &C::difficulty, &C::genre, &C::country,
             &C::Territory, &C::decade, &C::Category, &C::difficult, &C::ActionPhase, &C::levelUnlock, &C::types_Str,
             &C::types_S, &C::priceRuby, &C::priceCoin, &C::offer, &C::packid, &C::fakePackid, &C::starsToUnlock,
             &C::totalVideoUnlock, &C::unlockWithVideo, &C::availableForSOTD, &C::IsSongRecommend, &C::IsSetFreeUnlock,
             &C::_isDeluxe, &C::urlNoteData, &C::musicaliztionMidi, &C::urlAudioFile, &C::urlAudioFile2, &C::urlPreview,
             &C::versionNoteData, &C::versionAudioFile, &C::isCrypto, &C::forceLinkS3, &C::_isLocal, &C::appleLink,
             &C::beginDistanceBySecond, &C::addExtraDistance, &C::noteTimeUnit, &C::manualContentSpeed,
             &C::autoContentSpeed, &C::gameSpeedBegin, &C::gameSpeedIncrease, &C::songBPM, &C::speedByTempo,
             &C::speedByNoteBot, &C::str_SongClip, &C::str_SongSpeed, &C::startTime, &C::endTime, &C::songLoop,
             &C::delayTime, &C::gameMode, &C::moodchangeSound, &C::isChangePitch, &C::IsBlueprint, &C::coverUrl,
             &C::squareCover, &C::tmpCover, &C::bgitemsongurl, &C::bgCornerImgUrl, &C::backgroundConfig,
             &C::backgroundUrl, &C::songNameColor, &C::artistNameColor, &C::highlight, &C::indexInList, &C::indexSong,
             &C::popularPos, &C::isCheckInChart, &C::reco_song_ids, &C::reco_playlist_global_v1, &C::multiDiff,
             &C::SubSongs, &C::IsSubSong>();
}

}  // namespace songs
