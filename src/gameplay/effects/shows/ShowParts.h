// What the show of the loading screen and the show before a run both do with the current song.
#pragma once
#include "engine/scene/SceneObject.h"
#include "gameplay/Room.h"

namespace engine {
class Image;
}

namespace gameplay {

void ShowDefaultCover(const Ref<Image>& album);
// The picture stays as it is until the cover has come, and when another song is the current one by then.
void ShowCoverOfCurrentSong(const Ref<Image>& album);

// Shows only the one for the song's difficulty, where so many neighbouring difficulties share each. An unknown
// difficulty changes nothing.
void ShowByDifficulty(const std::vector<Ref<SceneObject>>& choices, int difficultiesEach);

}  // namespace gameplay
