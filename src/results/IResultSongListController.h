// The songs that are suggested after a run, and how their cards look. Absent where nothing is suggested.
#pragma once
#include "app/ISongCard.h"
#include "engine/ui/RectTransform.h"
#include "player/PlayModes.h"
#include "results/Room.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/songs/ISongModel.h"

namespace results {

// Where the cards are shown.
class IResultSongContainer {
public:
    virtual ~IResultSongContainer() = default;
    virtual Ref<RectTransform> EventProgressContainer() = 0;
    virtual Ref<RectTransform> Header() = 0;
};

class IResultSongListController {
public:
    using SongCard = app::ISongCard<songs::ConfigSongDataItem>;

    virtual ~IResultSongListController() = default;
    virtual bool CanGetSongList() = 0;
    virtual std::vector<Shared<songs::ConfigSongDataItem>> GetSongList() = 0;
    virtual player::GAME_PLAY_MODE GetGamePlayMode() = 0;
    virtual Shared<songcards::ISongModel> GetSongModel(const std::string& id) = 0;  // none: the profile's record
    virtual void SetResultSongContainer(const Ref<IResultSongContainer>& container) = 0;
    virtual void UpdateSongCardVisual(SongCard& card) = 0;
    virtual Task<> PlaySongListAnimation() = 0;
};

}  // namespace results
