// Small records that come with messages of the bus.
#pragma once
#include "app/Room.h"

namespace navigation {
enum class MergeSceneType : int;
}

namespace songs {
class ConfigSongDataItem;
}

namespace app {

// With CoinChanged, DiamondChanged and DiamondChangedDelayForMenuShow.
struct ChangedData {
    int OldData = 0;
    int NewData = 0;
    int AddedData() const { return NewData - OldData; }
};

// With ShowBotButtomNotification: lights or clears the dot on a tab of the bottom bar.
struct BotItemNotificationData {
    navigation::MergeSceneType SceneType{};
    bool Show = false;
};

// With StartSong.
struct StartSongEvent {};

// With UnlockNewSong.
struct UnlockNewSongEvent {
    Shared<songs::ConfigSongDataItem> song;
};

}  // namespace app
