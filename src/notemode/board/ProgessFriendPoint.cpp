/*
 * Two walks run through one list of players, both from the lowest score up: indexCheck for the
 * coming notes, indexprogress for the banner. Init reads the settings and the own best, fills the
 * list unless SetFriends has done so, and shows the first banner. After that GetFriendToShow puts
 * a picture on a note when a score comes within reach, and UpdateProgress moves the banner on when
 * its score is reached. Both sides share needAdd and hightScore, so a change made for one also
 * steers the other.
 */
#include "notemode/board/ProgessFriendPoint.h"

#include "app/Deployment.h"
#include "app/LogV2.h"
#include "assets/pictures/ResourcesManager.h"
#include "config/MultiplierSystem.h"
#include "engine/data/Settings.h"
#include "engine/data/WebRequest.h"
#include "gameplay/core/Counter.h"
#include "gameplay/effects/rivals/ProgressScoreInGame.h"
#include "notemode/board/Surroundings.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/songs/SongRankingReport.h"

namespace notemode {

using app::LogV2;
using gameplay::Counter;

REGISTER_COMPONENT(ProgessFriendPoint);

namespace {

// A note without addAvatar stays as it is, but the callers still count the score as dealt with.
void PutMarker(const NoteBase& note, const Asset<Sprite>& picture, Vector2 scale) {
    if (!note.addAvatar) return;
    note.addAvatar->sprite = picture;
    note.addAvatar->Object()->SetLocalScale(WithZ(scale, 0));
    note.addAvatar->SetEnabled(true);
    if (!note.hideLineNoteWhenBestScore || !note.sptLine) return;
    note.sptLine->SetEnabled(false);
    note.sptLine->Object()->SetActive(false);
}

// The highest first. The own best stands among them, or it would not be marked before the last of them.
ProgessFriendPoint::Players FriendsOfSong(int ownBest) {
    auto players = rankings::FriendsToBeat(Session().CurrentSongPlay());
    // With no friends the list stays empty, and GetFriendToShow marks the own best by hightScore
    // alone. The sort is stable, so among equal scores the own entry stays behind the friends and
    // the walk from the end meets it first.
    if (!players.empty() && ownBest >= 1) players.push_back({"", "", ownBest});
    std::ranges::stable_sort(players, std::greater(), &gameplay::InfoPlayerInSong::score);
    return players;
}

}  // namespace

void ProgessFriendPoint::Describe(TypeBuilder<ProgessFriendPoint>& t) {
    using P = ProgessFriendPoint;
    t.Base<Component>();
    t.Fields<&P::avatarDefault, &P::meScore, &P::progressScore>();
}

// A configured value other than -1 decides. Otherwise the group is drawn once and stored, so that
// later games get the same answer; -1 stands for not drawn yet.
bool ProgessFriendPoint::CheckNeedShow() {
    constexpr auto key = "AB_ADDFRIEND_AVATAR_IN_GAMEPLAY";
    if (Config().defaultAbFriendInGame != -1) return Config().defaultAbFriendInGame != 0;
    if (Settings::GetInt(key, -1) == -1) Settings::SetInt(key, Random::Int(0, 100) > 49);
    LogV2::Log("abtest: " + ToText(Settings::GetInt(key)));
    return Settings::GetInt(key) != 0;
}

void ProgessFriendPoint::SetFriends(Players players) {
    listPlayerRankingForAddToNotes = std::move(players);
    needAdd = !listPlayerRankingForAddToNotes.empty();
    // Three players give 2, the lowest score; an empty list gives -1, which both walks take as
    // nobody left.
    indexCheck = indexprogress = static_cast<int>(listPlayerRankingForAddToNotes.size()) - 1;
    for (const auto& player : listPlayerRankingForAddToNotes) DowloadAvatarAndCache(player.player_id);
}

void ProgessFriendPoint::Init() {
    if (!CheckNeedShow()) {
        // isInit stays false on this path, so UpdateProgress does nothing and a later Init can
        // still do the whole work.
        needAdd = false;
        return LogV2::Log("off AB");
    }
    if (std::exchange(isInit, true)) return;
    numTilesForShow = Config().tilesRangeForShowNextFriend;
    numScoreForShow = Config().scoreRangeForShowFriend;
    minScoreForShow = Config().minScoreForShow;
    const auto profile = player::PlayerDataService::Instance()->GetPlayerData();
    if (const auto record = profile->GetPlayerSongData(Song().GetCorrectSongId())) {
        hightScore = config::MultiplierSystem::Instance()->IsUsingMultiplier() ? record->scoreMult : record->score;
        // A best below the minimum counts as none: with a minimum of 100, 99 becomes 0. This must
        // come before FriendsOfSong, which takes the result.
        if (hightScore < minScoreForShow)
            hightScore = 0;
        else
            LogV2::LogError("chua login nhung co hightscore");
    }
    if (!needAdd) SetFriends(FriendsOfSong(hightScore));
    ShowProgessOnGameplay();
}

// ---- on notes

void ProgessFriendPoint::GetFriendToShow(NoteBase& note) {
    // A score is marked before it is reached: with 195 points and a range of 10, reach is 205, and
    // a friend at 200 gets his marker.
    const int reach = Counter::GetQuantity(Counter::KeyScore) + numScoreForShow;
    if (!needAdd) {
        if (hightScore >= 1 && reach >= hightScore) AddMeToNotes(note);
        return;
    }
    if (indexCheck < 0) {
        needAdd = false;
        return;
    }
    const auto& player = listPlayerRankingForAddToNotes[static_cast<size_t>(indexCheck)];
    if (reach < player.score) return;
    // The player is used up before the checks below, so one who fails them is dropped, not kept
    // for a later note. A call takes one player at most.
    --indexCheck;
    if (gameplay::ProgressScoreInGame::IsOwn(player.player_id)) {
        if (player.score > minScoreForShow) AddMeToNotes(note);
        return;
    }
    // With the last friend at note 20 and a range of 5, notes 20 to 24 take none and 25 may. An
    // index below the last one passes, so a count that begins anew is not held back.
    if (note.tileIndex >= currentTilesBefore && note.tileIndex < currentTilesBefore + numTilesForShow) return;
    currentTilesBefore = note.tileIndex;
    if (player.score > minScoreForShow) AddFriendToNotes(note, player.player_id);
}

void ProgessFriendPoint::AddMeToNotes(NoteBase& note) {
    PutMarker(note, meScore, {100, 100});
    // Zero prevents a second marker and lets the next ShowProgessOnGameplay go on to the friends.
    hightScore = 0;
}

void ProgessFriendPoint::AddFriendToNotes(NoteBase& note, const std::string& id) const {
    const auto picture = AvatarOf(id);
    // Dividing by the pixel size gives pictures of different sizes the same extent: 150 pixels get
    // a scale of 97, 300 get 48.5.
    PutMarker(note, picture, Vector2{97, 97} / picture->PixelSize() * 150);
}

// ---- the banner

void ProgessFriendPoint::ShowProgessOnGameplay() {
    if (!progressScore) return;
    if (hightScore >= 1) {
        cacheScore = hightScore;  // else every note would pass a friend meanwhile
        progressScore->Init("", "You", hightScore);
        return progressScore->AddAvatar(meScore);
    }
    const auto& players = listPlayerRankingForAddToNotes;
    if (needAdd && indexprogress >= 0) {
        while (indexprogress >= 0 && players[static_cast<size_t>(indexprogress)].score <= 0) --indexprogress;
        // The notes read needAdd too: once it is false here, GetFriendToShow takes no more
        // friends.
        needAdd = Config().isShowProgressScoreInGame && indexprogress >= 0;
    }
    // UpdateProgress ignores an inactive banner, so hiding it also ends this walk.
    if (!needAdd || indexprogress < 0) return progressScore->Object()->SetActive(false);
    const auto& next = players[static_cast<size_t>(indexprogress)];
    cacheScore = next.score;
    progressScore->Init(next.player_id, next.player_name, next.score);
    progressScore->AddAvatar(AvatarOf(next.player_id));
}

void ProgessFriendPoint::UpdateProgress() {
    if (!isInit || !progressScore || !progressScore->Object()->IsActive()) return;
    if (Counter::GetQuantity(Counter::KeyScore) < cacheScore) return;
    --indexprogress;
    ShowProgessOnGameplay();
}

// ---- pictures

Asset<Sprite> ProgessFriendPoint::AvatarOf(const std::string& id) const {
    const auto found = cacheAvatar.find(id);
    return found == cacheAvatar.end() ? avatarDefault : found->second;
}

void ProgessFriendPoint::DowloadAvatarAndCache(const std::string& id) {
    if (id.empty()) return;
    // The default stands in until the picture has come, and stays if none does. Asking again for a
    // known id brings it back for that time.
    cacheAvatar[id] = avatarDefault;
    const auto address = app::ServiceAddress("social", "/" + EscapeUrl(id) + "/picture?type=normal");
    assets::ResourcesManager::LoadSpriteUrl(address, {this, [this, id](const Asset<Sprite>& picture) {
                                                          if (!picture) return;
                                                          cacheAvatar[id] = picture;
                                                          // The banner may already show this player and needs
                                                          // the new picture. Notes marked earlier keep the one
                                                          // they were given.
                                                          if (progressScore && progressScore->currId == id)
                                                              progressScore->AddAvatar(picture);
                                                      }});
}

}  // namespace notemode
