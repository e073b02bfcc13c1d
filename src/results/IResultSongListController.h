// The songs that are suggested after a run, and how their cards look. Absent where nothing is suggested.
#pragma once
#include "app/ISongCard.h"
#include "player/PlayModes.h"
#include "results/Room.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/songs/ISongModel.h"

namespace results {

class IResultSongListController {
public:
    using SongCard = app::ISongCard<songs::ConfigSongDataItem>;

    virtual ~IResultSongListController() = default;
    virtual bool CanGetSongList() = 0;
    virtual std::vector<Shared<songs::ConfigSongDataItem>> GetSongList() = 0;
    virtual player::GAME_PLAY_MODE GetGamePlayMode() = 0;
    virtual Shared<songcards::ISongModel> GetSongModel(const std::string& id) = 0;
    virtual void UpdateSongCardVisual(SongCard& card) = 0;
    virtual Task<> PlaySongListAnimation() = 0;
};

}  // namespace results
