/*
 * Lists each field of a player's record for the engine's type description; a field added to the
 * struct has to be added here to be part of it.
 */
#include "battle/ServerPlayerView.h"

namespace battle {

void ServerPlayerView::Describe(TypeBuilder<ServerPlayerView>& t) {
    using V = ServerPlayerView;
    t.Fields<&V::type, &V::sid, &V::user_id, &V::user_name, &V::score, &V::status, &V::room_id, &V::win, &V::lose,
             &V::crown, &V::level, &V::elo, &V::country, &V::rank, &V::battleRank, &V::avatarType, &V::avatarFrameType,
             &V::avatarFrameSubType, &V::device_id, &V::maxReport, &V::version, &V::result_code, &V::banTime>();
}

}  // namespace battle
