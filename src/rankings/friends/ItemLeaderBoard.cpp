/*
 * Describes and registers the song-list cell, whose one field is its panel.
 */
#include "rankings/friends/ItemLeaderBoard.h"

namespace rankings {

void ItemLeaderBoard::Describe(TypeBuilder<ItemLeaderBoard>& t) {
    t.Base<ItemInSongList>();
    t.Field<&ItemLeaderBoard::ldBoardHome>();
}
REGISTER_COMPONENT(ItemLeaderBoard);

}  // namespace rankings
