/*
 * Sets a list of rivals against the running score: a banner names the next one to beat, and a
 * short tile bears a rival's picture when that score is near. OnInitFriendCtrl comes first, since
 * it prepares the list, starts the downloads and begins to listen. Two indices then walk the same
 * list separately: bannerTopIndexCheck moves with score changes, tileIndexCheck with the setup of
 * tiles and with starts at a checkpoint.
 */
#include "gameplay/effects/rivals/ProgessFriendPointInTile.h"

#include "app/Deployment.h"
#include "app/SignalBus.h"
#include "app/signals/GameplaySignals.h"
#include "assets/pictures/ResourcesManager.h"
#include "config/ConfigManager.h"
#include "config/MultiplierSystem.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Localization.h"
#include "engine/data/WebRequest.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/IncreaseScoreInGame.h"
#include "gameplay/effects/rivals/ProgressScoreInGame.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/short/TileShort.h"
#include "gameplay/tiles/start/TileStart.h"
#include "player/PlayModes.h"
#include "player/profile/PlayerDataModel.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/audio/AudioEffectManager.h"

namespace gameplay {

void ProgessFriendPointInTile::OnCreate() {
    if (_signalBus) _signalBus->Subscribe<app::ReplaySignal>({this, &ProgessFriendPointInTile::OnReplay});
}

void ProgessFriendPointInTile::OnInitFriendCtrl() {
    // Hidden before the early return, so that other modes and a missing song show no banner.
    bannerFriend->Object()->SetActive(false);
    const auto session = player::GlobalService::Instance();
    const auto song = session->CurrentSongPlay();
    if (session->PlayMode() != player::GAME_PLAY_MODE::NORMAL || !song) return;
    const auto record =
        player::PlayerDataService::Instance()->GetPlayerData()->GetPlayerSongData(song->GetCorrectSongId());
    const bool isMultiplied = config::MultiplierSystem::Instance()->IsUsingMultiplier();
    highScore = !record ? 0 : isMultiplied ? record->scoreMult : record->score;
    // The list has to be ready before BeginAnew, whose UpdateBanner(0) already takes the first
    // rival from it.
    PrepareRivals();
    Listen(true);
    BeginAnew();
}

void ProgessFriendPointInTile::Listen(bool on) {
    using P = ProgessFriendPointInTile;
    isListening = on;
    const auto hear = [&](auto& event, auto method) { on ? event.AddOnce(this, method) : event.Remove(this, method); };
    hear(IncreaseScoreInGame::OnScoreChange, &P::UpdateBanner);
    hear(TileStart::onStartInCheckPoint, &P::OnStartInCheckPoint);
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    hear(core->OnTile_Setup, &P::OnTileSetup);
    hear(core->OnTileHit_PointerDown, &P::OnTileHit);
}

void ProgessFriendPointInTile::PrepareRivals() {
    if (!listPlayer) return;
    if (listPlayer->empty()) {
        // With no rivals the player's own high score is the one to beat, if it is high enough to
        // show. Its empty id leads AvatarOf to the default picture.
        if (highScore >= MIN_SCORE_TO_SHOW) listPlayer->push_back({"", Localization::Get("569"), highScore});
        return;
    }
    int previous = 0;  // also of one that was dropped
    // The exchange empties the list while the loop walks the old entries, so those that pass can
    // be put back into it.
    for (const auto& rival : std::exchange(*listPlayer, {})) {
        // The gap is taken from the entry just before, kept or not. If 100 were required, 500, 550
        // and 620 would leave 500 alone, as the last gap is 70. This needs ascending scores: a
        // lower one after a higher has a negative gap and is dropped.
        const int before = std::exchange(previous, std::max(rival.score, 0));
        if (rival.score < MIN_SCORE_TO_SHOW || rival.score - before < SCORE_FOR_ADD_TO_NOTE) continue;
        listPlayer->push_back(rival);
        DowloadAvatarAndCache(rival.player_id);
    }
}

void ProgessFriendPointInTile::BeginAnew() {
    // If OnInitFriendCtrl turned back early, there is nothing to start again.
    if (!isListening) return;
    tileIndexCheck = 0;
    // Stands before the first rival, so that the UpdateBanner call below steps to index 0 without
    // comparing scores.
    bannerTopIndexCheck = -1;
    // Means that no tile bears a mark yet.
    indexShowAudio = std::numeric_limits<int>::max();
    UpdateBanner(0);
}

// Null for a missing list or an index outside it, which callers use as the sign that no rival is
// left. The pointer goes into the list and must not be kept across a change to it.
const InfoPlayerInSong* ProgessFriendPointInTile::Rival(int index) const {
    return listPlayer && index >= 0 && index < std::ssize(*listPlayer) ? &(*listPlayer)[index] : nullptr;
}

// --- on tiles

void ProgessFriendPointInTile::OnTileSetup(const Ref<TileBase>& tile) {
    const auto lamp = tile.As<TileShort>();
    if (!lamp || !lamp->avtRer) return;
    // A tile is set up again when the window changes its shape, and keeps its mark.
    if (tile->globalIndex != indexShowAudio) {
        const auto* rival = Rival(tileIndexCheck);
        // Tiles are set up ahead of being played, so the mark is given once the rival is at most
        // this far above the present score.
        if (!rival || rival->score - Counter::score > SCORE_FOR_ADD_TO_NOTE) return;
        const bool isBadge = config::ConfigManager::Instance()->configsFrb->activeBestScore &&
                             ProgressScoreInGame::IsOwn(rival->player_id);
        const auto sprite = isBadge ? bestScore : AvatarOf(rival->player_id);
        if (!sprite) return;
        lamp->avtRer->sprite = sprite;
        // Dividing by the sprite's size makes an avatar one unit wide and high whatever its
        // picture: a sprite of 2 by 4 is scaled by 0.5 and 0.25. The badge has a fixed scale
        // instead.
        lamp->avtRer->Object()->SetLocalScale(WithZ(isBadge ? Vector2{0.8f, 0.8f} : Vector2::One / sprite->Size(), 1));
        // Remembered for two uses: a repeated setup of this tile skips the choice above, and
        // OnTileHit knows which tile plays the sound.
        indexShowAudio = tile->globalIndex;
        ++tileIndexCheck;
    }
    lamp->avtRer->Object()->SetActive(true);
    Show(lamp->objTileLine, false);
}

void ProgessFriendPointInTile::OnTileHit(const Ref<TileBase>& tile, Vector3) {
    if (tile->globalIndex == indexShowAudio) songs::AudioEffectManager::Instance()->PlayEffectAddAvatar();
}

void ProgessFriendPointInTile::OnStartInCheckPoint(int, int score) {
    // Passes over rivals already beaten at the checkpoint. With 300, 600 and 900 and a score of
    // 600 it stops at index 1, since an equal score is not passed over.
    tileIndexCheck = 0;
    while (Rival(tileIndexCheck) && Rival(tileIndexCheck)->score < score) ++tileIndexCheck;
}

// --- the banner, until nobody is left to beat

void ProgessFriendPointInTile::UpdateBanner(int score) {
    if (bannerTopIndexCheck >= 0) {
        const auto* shown = Rival(bannerTopIndexCheck);
        // Reaching the rival's score exactly is enough to move on. After the last rival the index
        // stays one past the end, so shown is null and the banner remains hidden.
        if (!shown || score < shown->score) return;
    }
    // Moves by one rival per call, even when the score has overtaken several.
    const auto* next = Rival(++bannerTopIndexCheck);
    if (!next) return bannerFriend->Object()->SetActive(false);
    bannerFriend->Init(next->player_id, next->player_name, next->score);
    bannerFriend->AddAvatar(AvatarOf(next->player_id));
}

// --- pictures

Asset<Sprite> ProgessFriendPointInTile::AvatarOf(const std::string& id) const {
    const auto found = dic_Avatar.find(id);
    return found == dic_Avatar.end() ? avatarDefault : found->second;
}

// The public picture: its address is the key of a cache, so it holds no token.
void ProgessFriendPointInTile::DowloadAvatarAndCache(const std::string& id) {
    // The default picture is entered at once, so a second call for the same id finds the entry and
    // does not load again.
    if (id.empty() || !dic_Avatar.emplace(id, avatarDefault).second) return;
    const auto keep = [this, id](const Asset<Sprite>& picture) {
        // Without a picture the default entered above stays.
        if (!picture) return;
        dic_Avatar[id] = picture;
        // The banner may have moved on to another rival while the picture was loading.
        if (bannerFriend->currId == id) bannerFriend->AddAvatar(picture);
    };
    assets::ResourcesManager::LoadSpriteUrl(app::ServiceAddress("social", "/" + EscapeUrl(id) + "/picture?type=normal"),
                                            {this, keep});
}

void ProgessFriendPointInTile::Describe(TypeBuilder<ProgessFriendPointInTile>& t) {
    using P = ProgessFriendPointInTile;
    t.Base<Component>();
    t.Fields<&P::avatarDefault, &P::bestScore, &P::bannerFriend>();
    t.Operation<&P::OnInitFriendCtrl>();
    t.InjectOptional<&P::_signalBus>();
}
REGISTER_COMPONENT(ProgessFriendPointInTile);

}  // namespace gameplay
