/*
 * Shows the suggested songs as cards and hands the played one to the service. OnSet takes service
 * and analytics from the context and fills the list, OnAfterShow starts the wait for midnight, and
 * SuggestedSongCard passes the taps on a card to the popup. The expanded index links them: taps
 * change it, and each filling of the list reads it.
 */
#include "events/daily/SongOfTheDayPopup.h"

#include "app/MessageBus.h"
#include "engine/task/Wait.h"
#include "engine/ui/Button.h"
#include "engine/ui/Layout.h"
#include "events/daily/DailySongChoiceAnalytic.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "ui/navigation/widgets/lists/ScrollerController.h"
#include "ui/songs/SongCardUGUI.h"

namespace events {

REGISTER_COMPONENT(SongOfTheDayPopup);
REGISTER_COMPONENT(SuggestedSongCard);

void SongOfTheDayPopup::Describe(TypeBuilder<SongOfTheDayPopup>& t) {
    t.Base<SVView>();
    t.Fields<&SongOfTheDayPopup::_closeButton, &SongOfTheDayPopup::_scrollerController>();
}

void SongOfTheDayPopup::OnCreate() {
    _closeButton->OnClick.Add(this, &SongOfTheDayPopup::OnCloseClicked);
    // It may have opened while the screen was already being left.
    app::MessageBus::Subscribe(app::MessageBusType::OnChangeScene, {this, [this](const app::Message&) { OnClose(); }});
}

void SongOfTheDayPopup::OnSet(const Value& context) {
    SVView::OnSet(context);
    const auto opened = context.Get<DailySongChoiceContext>({});
    _dailySongChoiceService = opened.Service;
    _isAutoShow = opened.IsAutoShow;
    if (!_dailySongChoiceService) return OnClose();
    _analytic = _dailySongChoiceService->Analytic;
    ShowSuggestions();
    if (_analytic) _analytic->LogPopupShow(static_cast<int>(_suggestedSongs.size()), _isAutoShow);
}

// OnSet comes while a popup that is opened again is still hidden, and runs no routines.
void SongOfTheDayPopup::OnAfterShow() {
    SVView::OnAfterShow();
    // A popup that is shown again would otherwise have two renewals running.
    renewal.Stop();
    renewal = RunRoutine(RenewAtMidnight());
}

void SongOfTheDayPopup::ShowSuggestions() {
    _suggestedSongs = _dailySongChoiceService->GetSuggestedSongs();
    // -1 means that no card is expanded, as at first, after a collapse or at midnight. Another
    // index is kept when the popup opens again, and then no preview is started here.
    if (_currentExpandedIndex == -1) {
        _currentExpandedIndex = 0;
        AutoPreviewFirstItem();
    }
    BuildUI();
}

Routine SongOfTheDayPopup::RenewAtMidnight() {
    for (;;) {
        // The end is taken once for each wait. Asked for on every check, it would move on to the
        // next day and never be passed.
        co_await Until([end = EndOfGameDay()] { return GameTimeNow() > end; });
        _currentExpandedIndex = -1;
        ShowSuggestions();
    }
}

void SongOfTheDayPopup::AutoPreviewFirstItem() const {
    if (_suggestedSongs.empty()) return;
    if (const auto cell = _suggestedSongs.front().As<navigation::DataCellSong>())
        songs::PlaySongPreviewManager::Instance()->PlayPreview(cell->configSongDataItem);
}

void SongOfTheDayPopup::BuildUI() {
    if (_suggestedSongs.empty()) return OnClose();
    // As size_t, -1 becomes the largest value, so one comparison rules out both no card and an
    // index beyond the list.
    if (const auto index = static_cast<size_t>(_currentExpandedIndex); index < _suggestedSongs.size())
        _suggestedSongs[index]->IsExpanded = true;
    // Room for all cards and the details of one expanded card: three songs give 240 * 3 + 84 =
    // 804.
    constexpr float card = 240, details = 84;
    _scrollerController->GetComponent<LayoutElement>()->preferredHeight =
        card * static_cast<float>(_suggestedSongs.size()) + details;
    _scrollerController->SetData(_suggestedSongs, false);
}

void SongOfTheDayPopup::OnPlaySongButtonClicked(const SongRow& song) {
    if (_analytic) _analytic->LogSongSelected(song->id, song->songName, _isAutoShow);
    _dailySongChoiceService->SelectSong(song->id);
}

// For the button and the back key. A scene change or an empty list goes straight to OnClose and is
// not logged as the player's closing.
void SongOfTheDayPopup::OnCloseClicked() {
    if (_analytic) _analytic->LogPopupClose(_isAutoShow);
    OnClose();
}

void SuggestedSongCard::OnCreate() {
    const auto popup = Object()->GetInParents<SongOfTheDayPopup>();
    const auto card = GetComponent<songcards::SongCardUGUI>();
    // State and index are read at the tap, not when the handler is added, so they are those the
    // card has by then.
    GetComponent<Button>()->OnClick.Add(this, [=] { popup->OnCellClicked(card->data->IsExpanded, card->dataIndex); });
    card->OnSongPlayClicked.Add(this, [=] { popup->OnPlaySongButtonClicked(card->ConfigSongModel()); });
}

}  // namespace events
