/*
 * Ties the columns of the song tables to fields, with Json where the column is called something
 * else, and derives typed values after a row is read. For that, Describe registers OnDeserialized,
 * which relies on IsIdList to tell a list of variants from other text.
 */
#include "songs/catalogue/SongDataItemDTO.h"

#include "engine/base/Number.h"
#include "engine/base/Text.h"

namespace songs {

void CompactSongItem::Describe(TypeBuilder<CompactSongItem>& t) {
    t.Field<&CompactSongItem::ID>();
    t.Field<&CompactSongItem::LevelUnlock>().Json("levelUnlock");
}

void SongDataItemDTO::Describe(TypeBuilder<SongDataItemDTO>& t) {
    using S = SongDataItemDTO;
    t.Field<&S::ID>();
    t.Field<&S::SongName>();
    t.Field<&S::SingerName>().Json("ArtistName");
    t.Field<&S::ArtistId>().Json("artistId");
    t.Field<&S::LevelUnlock>().Json("levelUnlock");
    t.Field<&S::URLNoteData>().Json("Midi");
    t.Field<&S::URLAudioFile>().Json("Mp3File");
    t.Field<&S::URLPreview>().Json("MP3Preview");
    t.Field<&S::BeginDistanceBySecond>().Json("beginDistanceBySecond");
    t.Field<&S::Difficulty>();
    t.Field<&S::ActionPhase>();
    t.Field<&S::CoverUrl>().Json("CoverImage");
    t.Field<&S::Genre>().Json("genre");
    t.Field<&S::SquareCover>().Json("SquareImage");
    t.Field<&S::LYK_ID>().Json("lyk_id_v3");
    t.Field<&S::NoteTimeUnit>();
    t.Field<&S::ManualContentSpeedString>().Json("ManualContentSpeed");
    t.Field<&S::Country>();
    t.Field<&S::MultiDiff>().Json("multiDiff");
    t.Field<&S::IsDeluxe>().Json("isDeluxe");
    t.Field<&S::MoodchangeSound>();
    t.Field<&S::BackgroundConfig>();
    t.AfterRead<&S::OnDeserialized>();
}

void SongDataItemDTO::OnDeserialized() {
    // Text that is no number leaves the speed as it was, 1 by default.
    ManualContentSpeed = ParseFloat(ManualContentSpeedString).value_or(ManualContentSpeed);
    if (IsIdList(MultiDiff)) SubSongIDs = Split(MultiDiff, ';');
}

bool IsIdList(std::string_view text) {
    // As if a semicolon came before the text: ";12" then fails like "12;;34", and an empty text
    // fails at the end, as "12;" does. "12;34" passes.
    char before = ';';
    for (const char letter : text) {
        if (letter == ';' ? before == ';' : letter < '0' || letter > '9') return false;
        before = letter;
    }
    return before != ';';
}

}  // namespace songs
