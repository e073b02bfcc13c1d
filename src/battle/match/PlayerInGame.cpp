/*
 * Shows one player of the running match on a badge and lets a tap move the spectator's view to
 * him. Refresh takes in the data: it keeps the player view in m_player, which OnFrame and
 * ViewPlayer read later, and redraws status, pictures, score and frame from it. Whether the user
 * plays or watches is read from GamePlayCore at each use, so the badge holds no copy of that mode.
 */
#include "battle/match/PlayerInGame.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "battle/match/RenderSpriteNumber.h"
#include "battle/players/PlayerPictures.h"
#include "engine/base/Format.h"
#include "engine/base/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "gameplay/core/GamePlayCore.h"

namespace battle {

using gameplay::GamePlayCore;

namespace {

bool IsSpectating() {
    const auto core = GamePlayCore::Instance();
    return core && core->isInSpectatorMode;
}

// Compares sids, not pointers, so another view object of the same player still counts as watched.
// Outside spectator mode the answer is false, even if inspectedPlayer is still set.
bool IsWatched(const ServerPlayerView& player) {
    const auto watched = IsSpectating() ? GamePlayCore::Instance()->inspectedPlayer : nullptr;
    return watched && watched->sid == player.sid;
}

}  // namespace

void PlayerInGame::OnEnable() {
    app::MessageBus::Subscribe(app::MessageBusType::StopAllEmotes, {this, &PlayerInGame::OnStopEmotes});
}

void PlayerInGame::OnDisable() {
    app::MessageBus::Unsubscribe(app::MessageBusType::StopAllEmotes, {this, &PlayerInGame::OnStopEmotes});
}

void PlayerInGame::SetupRankImg(int position) {
    // The cast turns a negative place into a huge number, so one comparison rejects both -1 and a
    // place past the list; the image then keeps its sprite.
    if (std::size_t(position) < rankSprite.size()) rankImg->sprite = rankSprite[position];
}

void PlayerInGame::Refresh(const std::string& meSid, const Shared<ServerPlayerView>& player) {
    if (!player) return;
    m_player = player;
    const bool isMe = player->sid == meSid;
    UpdateStatus(*player);
    pictures->Show(*player, isMe);
    viewMeBtn->SetActive(!isMe && player->Status() == PLAYER_VIEW_STATUS::RUNNING && IsSpectating());
    score->SetText(Format("{0:N0}", player->score));
    _EmotionSystem.UpdateSid(player->sid, player->rank);
    // The bool serves as an index: 0 is not watched, 1 is watched, and DIE takes 2 before that is
    // asked. at() throws if the scene lists too few frames.
    if (IsSpectating())
        pictures->SetFrame(spectatorSprite.at(player->Status() == PLAYER_VIEW_STATUS::DIE ? 2 : IsWatched(*player)));
}

void PlayerInGame::UpdateStatus(const ServerPlayerView& player) {
    if (!player.IsOut()) return die->SetActive(false);
    // The die object doubles as the memory that the fall was shown, so repeated refreshes play the
    // emotion once. A player still in the match hides it again, which rearms it.
    if (!die->IsActive()) {
        _EmotionSystem.ShowDieEmotion();
        die->SetActive(true);
        pictures->medal->Object()->SetActive(false);
    }
    // Stands outside the block above, so it also reaches a watched player whose badge had already
    // shown his fall.
    if (IsWatched(player)) GamePlayCore::Instance()->FakeDieOnline(player.status);
}

void PlayerInGame::ShowEmoticon(int type) { _EmotionSystem.ShowEmotion(EmotionType(type), true); }

void PlayerInGame::ShowPassEmotion(int type) {
    if (emotionComp.CurrentPassCooldown <= 0) ShowEmoticon(type);
}

void PlayerInGame::OnFrame() {
    if (isStopEmotes) return;
    // Tick needs a running player and a user who still plays himself; Tick2 goes on without
    // either, until StopAllEmotes.
    if (m_player && m_player->Status() == PLAYER_VIEW_STATUS::RUNNING && !IsSpectating())
        _EmotionSystem.Tick(Time::Delta());
    _EmotionSystem.Tick2(Time::Delta());
}

void PlayerInGame::ViewPlayer() {
    const auto core = GamePlayCore::Instance();
    // A tap on the player already watched stops here, so it neither logs a switch nor loads again.
    if (!core || !m_player || IsWatched(*m_player)) return;
    analytics::AnalyticsHelper::LogSpectatorModeSwitch();
    core->inspectedPlayer = m_player;
    core->lastInspectedPlayerScore = m_player->score;
    core->StartFakeLoading(2, true);
}

void PlayerInGame::Describe(TypeBuilder<PlayerInGame>& t) {
    using P = PlayerInGame;
    t.Base<Component>();
    t.Fields<&P::pictures, &P::rankSprite, &P::spectatorSprite, &P::score, &P::rankImg, &P::die, &P::viewMeBtn,
             &P::emotionComp, &P::emotionGfxComp>();
    t.Operation<&P::ViewPlayer>();
}
REGISTER_COMPONENT(PlayerInGame);

void PlayerItemViewInGame::Describe(TypeBuilder<PlayerItemViewInGame>& t) {
    t.Base<Component>();
    t.Fields<&PlayerItemViewInGame::score, &PlayerItemViewInGame::rank>();
}
REGISTER_COMPONENT(PlayerItemViewInGame);

}  // namespace battle
