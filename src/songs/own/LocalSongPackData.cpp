#include "songs/own/LocalSongPackData.h"

#include "engine/data/WebRoutes.h"

namespace songs {

void LocalSongItem::Describe(TypeBuilder<LocalSongItem>& t) {
    using L = LocalSongItem;
    t.Fields<&L::id, &L::songName, &L::urlNoteData, &L::urlAudioFile, &L::songTrackClip>();
}

void LocalSongPackData::Describe(TypeBuilder<LocalSongPackData>& t) { t.Field<&LocalSongPackData::songDataItems>(); }

const Shared<ConfigSongDataItem>& LocalSongItem::ConfigSongDataItem() {
    auto& row = configSongDataItem;
    if (row) return row;
    // The player has picked it, so previews and the loader may read it: no row of a table has such a link.
    constexpr std::string_view scheme = "file://";
    if (urlAudioFile.starts_with(scheme)) WebRoutes::AllowFile(urlAudioFile.substr(scheme.size()));
    row = MakeShared<songs::ConfigSongDataItem>(ItemSongType::LOCAL_SONG);
    row->id = id;
    row->songName = songName;
    row->urlAudioFile = row->urlPreview = urlAudioFile;
    row->beginDistanceBySecond = 1900;
    row->addExtraDistance = 1000;
    row->types_Str = "AUTO_GENERATED";
    row->str_SongSpeed = "1;1;1";
    row->str_SongClip = "0;0;0";
    row->Category = 1;
    row->gameSpeedBegin = 1;
    row->gameSpeedIncrease = 0.25f;
    row->ActionPhase = "DEFAULT";
    row->indexInList = index;
    return row;
}

}  // namespace songs
