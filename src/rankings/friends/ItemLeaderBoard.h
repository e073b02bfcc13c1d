#pragma once
#include "rankings/friends/LeaderBoardHome.h"
#include "ui/songs/ItemInSongList.h"

namespace rankings {

// The older panel as a cell of the older song list.
class ItemLeaderBoard : public songcards::ItemInSongList {
public:
    void OnEnable() override { ldBoardHome->SetActive(); }
    static void Describe(TypeBuilder<ItemLeaderBoard>& t);

private:
    Ref<LeaderBoardHome> ldBoardHome;
};

}  // namespace rankings
