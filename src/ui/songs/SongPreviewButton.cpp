/*
 * Shows and switches the preview of the card's song. Whether it is on is asked of
 * PlaySongPreviewManager at every frame, while loadingId, fed by the message bus, tells loading
 * from playing. Progress messages set loadingId; a start, a stop or a failure clears it.
 */
#include "ui/songs/SongPreviewButton.h"

#include "songs/audio/PlaySongPreviewManager.h"

namespace songcards {

using app::Message;
using app::MessageBus;
using app::MessageBusType;
using songs::PlaySongPreviewManager;

REGISTER_COMPONENT(SongPreviewButton);

void SongPreviewButton::Describe(TypeBuilder<SongPreviewButton>& t) {
    using S = SongPreviewButton;
    t.Base<Component>();
    t.Fields<&S::card, &S::look, &S::progress>();
    t.Operation<&S::OnClick>();
}

MessageBus::Listeners SongPreviewButton::Listeners() {
    using S = SongPreviewButton;
    return {{MessageBusType::OnProgressPreview, {this, &S::OnProgress}},
            {MessageBusType::OnStopPreview, {this, &S::OnLoadEnded}},
            {MessageBusType::OnPlayPreview, {this, &S::OnLoadEnded}},
            {MessageBusType::FailToLoadPreview, {this, &S::OnLoadEnded}}};
}

void SongPreviewButton::OnEnable() {
    MessageBus::Subscribe(Listeners());
    // Messages sent while the button was disabled did not reach it, so an old id could keep it at
    // "Loading".
    loadingId.reset();
    ShowState();
}

void SongPreviewButton::OnDisable() { MessageBus::Unsubscribe(Listeners()); }

void SongPreviewButton::OnClick() {
    const auto previews = PlaySongPreviewManager::Instance();
    IsMarked() ? previews->StopPreview() : previews->PlayPreviewStreaming(card->ConfigSongModel());
}

void SongPreviewButton::OnProgress(const Message& message) {
    const auto load = message.data.Get<songs::PreviewTypeCallBack>();
    // IsMarked has to come before the ids are compared: it is false without a song, whose id could
    // not be read.
    if (!load || !IsMarked() || load->id != card->ConfigSongModel()->id) return;
    loadingId = load->id;
    // At least a tenth is filled: a load at 0.02 shows as 0.1, one at 0.5 as it is.
    progress->fillAmount = std::max(load->progress, 0.1f);
}

bool SongPreviewButton::IsMarked() const {
    const auto song = card->ConfigSongModel();
    return song && PlaySongPreviewManager::Instance()->IsSongPlaying(song->id, song->lykID);
}

void SongPreviewButton::ShowState() const {
    // An empty loadingId equals no id, and one left from another song does not match, so a marked
    // song then shows "Playing".
    look->SetState(!IsMarked() ? "Rest" : loadingId == card->ConfigSongModel()->id ? "Loading" : "Playing");
}

}  // namespace songcards
