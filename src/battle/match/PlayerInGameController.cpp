/*
 * Hands the room's players to the badges by index and reacts to what changed since the last
 * refresh. LastRank and numUserDie hold the former state: a new rank makes the badge laugh or cry,
 * a new number of players out plays the death sound. Messages about a fall in spectator mode take
 * another path, which changes the inspected player in GamePlayCore rather than the badges.
 */
#include "battle/match/PlayerInGameController.h"

#include "app/MessageBus.h"
#include "battle/match/PlayerInGame.h"
#include "gameplay/core/GamePlayCore.h"
#include "songs/audio/AudioEffectManager.h"

namespace battle {

void PlayerInGameController::OnEnable() {
    ClientHandler::OnEnable();
    app::MessageBus::Subscribe(app::MessageBusType::FakeDieOnline, {this, &PlayerInGameController::OnFakeDie});
}

void PlayerInGameController::OnDisable() {
    ClientHandler::OnDisable();
    app::MessageBus::Unsubscribe(app::MessageBusType::FakeDieOnline, {this, &PlayerInGameController::OnFakeDie});
}

void PlayerInGameController::Setup() {
    const auto room = Room();
    if (!room) return;
    for (std::size_t i = 0; i < listItem.size(); ++i) {
        listItem[i]->Object()->SetActive(i < room->list_player_view.size());
        listItem[i]->SetupRankImg(int(i));
    }
    // Zero means no earlier rank, so the first Refresh after this shows no emotion for anyone.
    for (const auto& player : room->list_player_view) LastRank[player->sid] = 0;
}

void PlayerInGameController::Refresh() {
    const auto room = Room();
    if (!room) return;
    const auto& players = room->list_player_view;
    for (std::size_t i = 0; i < std::min(players.size(), listItem.size()); ++i) {
        const auto& player = players[i];
        // Stores the new rank and yields the old one in one step; an unknown sid starts at 0. A
        // smaller rank is better: from 3 to 1 laughs, from 1 to 2 cries.
        const int before = std::exchange(LastRank[player->sid], player->rank);
        if (before != 0 && before != player->rank && player->Status() != PLAYER_VIEW_STATUS::DIE)
            listItem[i]->ShowPassEmotion(int(player->rank > before ? EmotionType::Cry : EmotionType::Laughing));
        listItem[i]->Refresh(Sid(), player);
    }
    const auto out = int(std::ranges::count_if(players, &ServerPlayerView::IsOut));
    // Only the totals are compared, so two falls within one refresh give a single sound.
    if (std::exchange(numUserDie, out) != out) songs::AudioEffectManager::Instance()->PlayOnlineDeath();
}

void PlayerInGameController::OnRoomEmo(const std::string& sid, int emoIdx) {
    const auto room = Room();
    // The index is cast to EmotionType further on, so values outside Cry to Angry are dropped
    // here.
    if (!room || emoIdx < int(EmotionType::Cry) || emoIdx > int(EmotionType::Angry)) return;
    // By what the badges show: behind the result they no longer follow the room's order.
    for (const auto& badge : listItem)
        if (badge->m_player && badge->m_player->sid == sid) badge->ShowEmoticon(emoIdx);
}

void PlayerInGameController::OnFakeDie(const app::Message&) {
    const auto core = gameplay::GamePlayCore::Instance();
    const auto room = Room();
    if (!core || !core->isInSpectatorMode || !room || isRoomFinish) return;
    // Takes the first running player in the room's order. If nobody runs any more, the view stays
    // where it is.
    const auto next = std::ranges::find(room->list_player_view, PLAYER_VIEW_STATUS::RUNNING, &ServerPlayerView::Status);
    if (next == room->list_player_view.end()) return;
    core->inspectedPlayer = *next;
    core->lastInspectedPlayerScore = (*next)->score;
    core->StartFakeLoading(2, true);  // the fall has switched auto-play off
}

void PlayerInGameController::Describe(TypeBuilder<PlayerInGameController>& t) {
    t.Base<ClientHandler>();
    t.Field<&PlayerInGameController::listItem>();
}
REGISTER_COMPONENT(PlayerInGameController);

}  // namespace battle
