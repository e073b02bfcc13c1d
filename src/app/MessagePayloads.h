// Small records that come with messages of the bus.
#pragma once
#include "app/Room.h"
#include "engine/draw/Sprite.h"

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

// With CreativeThemeChange, in builds for developers: drawings that are tried on the board while it is played. What is
// none stays as it is.
struct CreativeThemeChangeEventData {
    Asset<Sprite> tileShortSprite, tileLongSprite, tileLongHoldEffectSprite;
    Asset<Sprite> background_0, background_1, background_2, background_3, background_4;
    std::vector<std::string> sliderTileColor;
    bool enableChorusMoodChange = false;
    bool enableMoodChangeTransitionFX = false;
};

// With StartSong.
struct StartSongEvent {};

// With UnlockNewSong.
struct UnlockNewSongEvent {
    Shared<songs::ConfigSongDataItem> song;
};

}  // namespace app
