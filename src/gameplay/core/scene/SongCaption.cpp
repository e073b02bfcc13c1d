/*
 * Fills the caption's widgets from the current song each time the component is enabled.
 */
#include "gameplay/core/scene/SongCaption.h"

#include "engine/ui/Label.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"
#include "ui/songs/DifficultyTag.h"

namespace gameplay {

void SongCaption::OnEnable() {
    const auto song = player::GlobalService::Instance()->CurrentSongPlay();
    // Without a current song the widgets keep what they last showed.
    if (!song) return;
    if (title) title->SetText(song->songName);
    if (artist) artist->SetText(song->singerName);
    // The square cover goes first; a song that has none falls back to its ordinary cover.
    if (cover) cover->UpdateImageURL(song->squareCover.empty() ? song->coverUrl : song->squareCover);
    if (difficulty) difficulty->Initialize(song);
}

void SongCaption::Describe(TypeBuilder<SongCaption>& t) {
    t.Base<Component>();
    t.Fields<&SongCaption::title, &SongCaption::artist, &SongCaption::cover, &SongCaption::difficulty>();
}
REGISTER_COMPONENT(SongCaption);

}  // namespace gameplay
