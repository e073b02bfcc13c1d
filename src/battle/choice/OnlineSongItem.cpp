/*
 * Shows one song as a row, keeps its preview button in step with the shared preview player and
 * logs an impression of the song. Init stores the song and redraws everything through Refresh.
 * While the row is enabled, messages about previews make it ask the player for the state again.
 * OnFrame watches for the moment the row comes into sight and then starts LogSongImpression, which
 * waits and checks isVisible once more.
 */
#include "battle/choice/OnlineSongItem.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/kit/RectTransformExtensions.h"
#include "battle/choice/SongCover.h"
#include "engine/draw/Screen.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Label.h"
#include "player/session/GlobalService.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/navigation/widgets/texts/MoveTextBox.h"
#include "ui/songs/LabelConfig.h"

namespace battle {

using songs::PlaySongPreviewManager;

// Measured once, at creation: a screen 1000 high gives bounds 900 high.
void OnlineSongItem::OnCreate() { screenBounds = {0, 0, float(Screen::Width()), 0.9f * float(Screen::Height())}; }

// Built afresh for both Subscribe and Unsubscribe, so the two get the same list.
app::MessageBus::Listeners OnlineSongItem::Listeners() {
    using enum app::MessageBusType;
    app::MessageBus::Listeners listeners;
    for (const auto type : {OnPlayPreview, OnStopPreview, OnProgressPreview, FailToLoadPreview})
        listeners.push_back({type, {this, &OnlineSongItem::OnPreviewChanged}});
    return listeners;
}

void OnlineSongItem::OnEnable() {
    app::MessageBus::Subscribe(Listeners());
    // Messages sent while the row was disabled did not reach it, so the button is brought up to
    // date here.
    CheckPreviewStatus();
}

void OnlineSongItem::OnDisable() {
    app::MessageBus::Unsubscribe(Listeners());
    // Makes a waiting impression end without a log, and lets the row count as newly seen when it
    // is enabled again.
    isVisible = false;
}

void OnlineSongItem::Init(const Song& song, int position) {
    // Songs of the content service all have the same id.
    if (!song || (songModel && songModel->id == song->id && songModel->lykID == song->lykID)) return;
    songModel = song;
    pos = position;
    Refresh();
    // Lets a row that stays in sight count as newly seen with its new song; OnFrame then stops the
    // old song's wait and starts another.
    isVisible = false;
}

void OnlineSongItem::Refresh() {
    cover->LoadCoverIMG(songModel);
    // A message about the previous song must not stay on the row.
    ResetToastMessage();
    titleText->SetText(songModel->songName);
    authorText->SetText(songModel->singerName);
    ProcessTag();
    btnSelect->SetActive(true);
    CheckPreviewStatus();
}

void OnlineSongItem::ProcessTag() {
    if (!diffTxt) return;
    diffTxt->Object()->SetActive(!songModel->difficulty.empty());
    diffTxt->SetTextKey(songModel->difficulty);
    diffTxt->color = songcards::LabelConfig::GetLabelColor(songModel->difficulty);
}

void OnlineSongItem::ShowToastMessage() {
    // Starting from hidden lets a repeated tap replay the message instead of stacking fades. One
    // run takes 0.75 + 2 + 0.75 = 3.5 seconds.
    ResetToastMessage();
    seq = Sequence(this).Append(FadeTo(tossMsg, 1, 0.75f)).Wait(2).Append(FadeTo(tossMsg, 0, 0.75f));
}

void OnlineSongItem::ResetToastMessage() {
    // Killed first, or a running fade would overwrite the alpha set below.
    seq.Kill();
    tossMsg->alpha = 0;
}

// ---- the preview

void OnlineSongItem::OnBtnPreviewPlay() { PlaySongPreviewManager::Instance()->PlayPreview(songModel); }

void OnlineSongItem::OnBtnPreviewPause() {
    PlaySongPreviewManager::Instance()->StopPreview();
    CheckPreviewStatus();
}

void OnlineSongItem::CheckPreviewStatus() {
    const bool plays = songModel && PlaySongPreviewManager::Instance()->IsSongPlaying(songModel->id, songModel->lykID);
    PreviewCtrl->SetState(plays ? 1 : 0);
}

// ---- the impression

void OnlineSongItem::OnFrame() {
    const bool isSeen = songModel && !*navigation::SV_Root::currentScreenView &&
                        app::RectTransformExtension::IsVisible(GetComponent<RectTransform>(), screenBounds);
    // Stores the new state and goes on only when it changes from unseen to seen, not on each frame
    // in sight.
    if (std::exchange(isVisible, isSeen) || !isSeen) return;
    app::LogV2::Log("rivo: SongCard becomes visible");
    C_LogSongImpression.Stop();
    C_LogSongImpression = RunRoutine(LogSongImpression());
}

Routine OnlineSongItem::LogSongImpression() {
    // The two seconds must be unbroken. A row seen at 0, gone at 1 and back at 1.5 has its first
    // wait stopped by OnFrame and logs at 3.5.
    co_await Seconds(2);
    if (!isVisible) co_return;
    const auto place = player::GlobalService::Instance()->GetDetailSongLoc(pos, "");
    analytics::AnalyticsHelper::LogSongImpression(Object(), songModel, place, "battle_mode");
}

void OnlineSongItem::Describe(TypeBuilder<OnlineSongItem>& t) {
    using O = OnlineSongItem;
    t.Base<Component>();
    t.Fields<&O::cover, &O::titleText, &O::authorText, &O::diffTxt, &O::btnSelect, &O::PreviewCtrl, &O::tossMsg>();
    t.Operations<&O::OnSelectBtnClicked, &O::OnBtnPreviewPlay, &O::OnBtnPreviewPause>();
}
REGISTER_COMPONENT(OnlineSongItem);

}  // namespace battle
