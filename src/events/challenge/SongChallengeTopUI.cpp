/*
 * Fills and runs the card for one suggested song. Init stores the song and sets the looks; the
 * handlers for taps, scrolling and watched videos then work from that stored song and those looks.
 * A tap either plays the song or offers a video, depending on the look that Init chose. While the
 * card is enabled it listens for finished videos, records the unlock in the profile and starts the
 * song once enough have been watched.
 */
#include "events/challenge/SongChallengeTopUI.h"

#include "ads/AdHelper.h"
#include "analytics/AnalyticsHelper.h"
#include "config/ConfigManager.h"
#include "engine/data/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "player/profile/PlayerDataService.h"
#include "songs/unlock/SongUtilities.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"

namespace events {

using analytics::AnalyticsHelper;
using app::MessageBus;
using app::MessageBusType;
using player::PlayerDataService;

REGISTER_COMPONENT(SongChallengeTopUI);

void SongChallengeTopUI::Describe(TypeBuilder<SongChallengeTopUI>& t) {
    using T = SongChallengeTopUI;
    t.Base<Component>();
    t.Fields<&T::_cover, &T::_songName, &T::_artistName, &T::_highScore, &T::_visualState, &T::_playButtonVS,
             &T::_ctaPlayButtonVS, &T::_starAndCrownVS, &T::_playButtons, &T::_ctaButton, &T::_scrollRect,
             &T::_canvasGroup, &T::_scrollEffectDistance, &T::_effectFinalScale>();
}

void SongChallengeTopUI::OnCreate() {
    _scrollRect->OnScrolled.Add(this, &SongChallengeTopUI::OnScroll);
    for (const auto& button : _playButtons) button->OnClick.Add(this, &SongChallengeTopUI::OnPlayClick);
    // This handler only logs; playing is bound through _playButtons.
    _ctaButton->OnClick.Add(
        this, [] { AnalyticsHelper::LogNormalAnalytic("button_click", "id", "song_challenge_main_cta"); });
}

// The subscription lasts only as long as the card is enabled. OnDisable has to name the same
// object and method to take it back.
void SongChallengeTopUI::OnEnable() {
    MessageBus::Subscribe(MessageBusType::UnlockSongWithVideo, {this, &SongChallengeTopUI::OnVideoWatched});
}

void SongChallengeTopUI::OnDisable() {
    MessageBus::Unsubscribe(MessageBusType::UnlockSongWithVideo, {this, &SongChallengeTopUI::OnVideoWatched});
}

// May be called again for another song, as it sets each look anew, also for a song without a
// record.
void SongChallengeTopUI::Init(const ChallengeSongs::Song& song) {
    _configSongData = song;
    const auto record = PlayerDataService::Instance()->GetSongData(song);
    // The state's number is the sum of both: 3 stars and 2 crowns select state 5, an unplayed song
    // state 0.
    _starAndCrownVS->SetState(record ? record->star + record->crown : 0);
    // Keeps the shown score within seven digits: 12,000,000 is shown as 9,999,999.
    const int best = record ? Clamp(record->score, 0, 9'999'999) : 0;
    _highScore->SetText(Format(Localization::Get("card.best"), Format("{0:N0}", best)));
    _cover->UpdateImageURL(song->squareCover);
    _songName->SetText(song->songName);
    _artistName->SetText(song->singerName);
    _visualState->SetState(ChallengeSongs::DifficultyIndex(song));
    // 0 is playable and 1 is for a video; OnPlayClick reads this state back to choose between the
    // two.
    for (const auto& look : {_playButtonVS, _ctaPlayButtonVS})
        look->SetState(songs::SongUtilities::IsSongUnlock(song) ? 0 : 1);
}

void SongChallengeTopUI::OnScroll(Vector2 position) {
    const float height = _scrollRect->content->Height();
    // The position is 1 at the top and 0 at the bottom. A list that fits its view counts as not
    // scrolled, so the card stays lit.
    const float scrolled = height > _scrollRect->View()->Height() ? (1 - position.y) * height : 0;
    // With content 2000 high, a position of 0.95 and a distance of 250, 100 are scrolled and the
    // opacity is 0.6. With a final scale of 0.7, the card's scale is then 0.88.
    const float alpha = Clamp(1 - scrolled / _scrollEffectDistance, 0, 1);
    _canvasGroup->alpha = alpha;
    // Once fully faded, the card must not catch taps meant for the list.
    _canvasGroup->blocksRaycasts = alpha > 0;
    _canvasGroup->Object()->SetLocalScale(_effectFinalScale + (1 - _effectFinalScale) * alpha);
    ScrollEffectCallBack.Raise(alpha);
}

void SongChallengeTopUI::OnPlayClick() {
    const auto song = _configSongData;
    // There is no song before the first Init.
    if (!song) return;
    if (_playButtonVS->state() == 1)
        ads::AdHelper::UnlockSongsWithVideo(song, "song_challenge", "SongListUnlockSongWithVideo");
    else
        ChallengeSongs::Play(song, player::GAME_PLAY_MODE::SONG_CHALLENGE, from);
    // Logged for both ways, also when the tap leads to a video first.
    AnalyticsHelper::LogSongClick(song, "normal");
    AnalyticsHelper::LogSongReplay3StarsMM(song);
    AnalyticsHelper::LogSongStartUnique(true, song);
    if (config::ConfigManager::Instance()->CurrentSceneType() == navigation::MergeSceneType::HOME)
        AnalyticsHelper::LogSongReplayMM(true, song->indexSong, song);
}

void SongChallengeTopUI::OnVideoWatched(const app::Message& message) {
    const auto song = _configSongData;
    // The message carries the id of the unlocked song. Those for other songs are ignored, and so
    // is a message without a number.
    if (!song || song->id <= 0 || song->id != message.data.Get<int>()) return;
    const auto profile = PlayerDataService::Instance()->GetPlayerData();
    const int watched = profile->SyncLocalData()->CountVideoAdsSongUnlock()->SetVideoWatched(song->id);
    profile->SetSongData(song, true, player::UNLOCK_METHOD::NORMAL);
    // Follows SetSongData, which puts the song into the profile, because the result is used
    // without a null check.
    profile->GetPlayerSongData(song->GetCorrectSongId())->isWatchRewarded = true;  // also one that was tried before
    PlayerDataService::Instance()->ForceSave(true);
    // The progress is saved before the song starts. With 3 videos needed, the first two start
    // nothing and the third plays the song.
    if (watched >= song->totalVideoUnlock) ChallengeSongs::Play(song, player::GAME_PLAY_MODE::SONG_CHALLENGE, from);
}

}  // namespace events
