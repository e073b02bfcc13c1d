// Three songs to play next, other than the one just played: open ones without a star, in second place the first that
// coins can buy, and where those are too few the ones with the least stars and crowns.
#pragma once
#include "results/IResultSongListController.h"

namespace results {

class ResultSongListController : public Tracked, public IResultSongListController {
public:
    bool CanGetSongList() override;
    std::vector<Shared<songs::ConfigSongDataItem>> GetSongList() override;
    player::GAME_PLAY_MODE GetGamePlayMode() override { return player::GAME_PLAY_MODE::NORMAL; }
    Shared<songcards::ISongModel> GetSongModel(const std::string&) override { return nullptr; }
    void SetResultSongContainer(const Ref<IResultSongContainer>&) override {}
    void UpdateSongCardVisual(SongCard& card) override { card.RefreshItemView(); }
    Task<> PlaySongListAnimation() override { return ReadyTask(); }
};

}  // namespace results
