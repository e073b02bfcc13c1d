// What events read of the running game. Each answers none where the game has no such thing yet: logging makes no
// service and loads no profile.
#pragma once
#include "analytics/Room.h"
#include "config/ConfigManager.h"
#include "engine/base/Static.h"
#include "engine/scene/Scenes.h"

namespace player {
class GlobalService;
class PlayerDataModel;
class PlayerDataService;
struct PlayerSongModel;
}  // namespace player
namespace songs {
enum class SongTypes : int;
}

namespace analytics {

// T::Instance(), unless that would have to make one.
template <class T>
Ref<T> Existing() {
    static Static<Ref<T>> found;
    if (!found) found = Scenes::FindFirst<T>();
    return found ? T::Instance() : Ref<T>();
}

Ref<player::GlobalService> RunningSession();
Ref<player::PlayerDataService> ProfileService();
Shared<player::PlayerDataModel> LoadedProfile();
bool IsTutorialDone();

// The player's record of a song; he also has one of a song that he has unlocked and never played.
Shared<player::PlayerSongModel> RecordOf(const Shared<songs::ConfigSongDataItem>& song);
bool WasPlayed(const Shared<songs::ConfigSongDataItem>& song);
// The song, or a blank row in place of none.
songs::ConfigSongDataItem& RowOf(const Shared<songs::ConfigSongDataItem>& song);
// NONE where the row names no type that exists.
songs::SongTypes TypeOfSong(const Shared<songs::ConfigSongDataItem>& song);

}  // namespace analytics
