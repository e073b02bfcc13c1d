// Signals of the home screen and of the result screen.
#pragma once
#include "app/ISongCard.h"
#include "app/Room.h"
#include "engine/base/DateTime.h"

namespace navigation {
enum class MergeSceneType : int;
}
namespace songs {
class ConfigSongDataItem;
}

namespace app {

struct BotItemTimerNotification {
    navigation::MergeSceneType SceneType{};
    Span TimeSpan;
    bool IsLockedState = false;
};

struct HomeSongListFilterSignal {
    std::string FilterID;
};

// The body of a song's card was tapped, and the card is now open or closed.
struct OnClickSongCardSignal {
    int SongId = 0;
    bool IsExpanded = false;
};

struct SongCardFocusVisualSignal {
    Ref<ISongCard<songs::ConfigSongDataItem>> SongCard;
    float Duration = 0;
    Callback<> OnComplete;
};

struct SongResultReplaySignal {};

}  // namespace app
