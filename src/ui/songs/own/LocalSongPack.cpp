/*
 * Keeps a fold-out column of song cards in step with the shared pack of imported songs. A change
 * announced on the message bus and a tap on the head of a filled pack both end in Reload, which
 * redraws the count, the look and the cards from the pack. Adding a song leads to the file
 * browser, by way of a popup while the permission is not granted.
 */
#include "ui/songs/own/LocalSongPack.h"

#include "engine/data/Localization.h"
#include "engine/ui/Label.h"
#include "songs/own/FileBrowser.h"
#include "songs/own/LocalSong.h"
#include "ui/navigation/viewstack/MessagePopup.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace songcards {

using app::MessageBus;
using app::MessageBusType;
using navigation::PopupID;
using navigation::SV_Root;
using songs::FileBrowser;
using songs::LocalSong;

REGISTER_COMPONENT(LocalSongPack);

void LocalSongPack::Describe(TypeBuilder<LocalSongPack>& t) {
    using L = LocalSongPack;
    t.Base<Component>();
    t.Fields<&L::count, &L::look, &L::cardOriginal>();
    t.Operations<&L::OnClickHead, &L::OnClickAdd>();
}

void LocalSongPack::OnEnable() {
    // Where the feature is off, nothing below may run: Reload dereferences the pack without a
    // check, which is why Init must come before it.
    if (!LocalSong::IsActiveLocalSong()) return Object()->SetActive(false);
    if (!LocalSong::LocalSongPackData()) LocalSong::Init();
    MessageBus::Subscribe(MessageBusType::LocalSongDataChanged, {this, &LocalSongPack::OnSongsChanged});
    Reload();
}

void LocalSongPack::OnDisable() {
    MessageBus::Unsubscribe(MessageBusType::LocalSongDataChanged, {this, &LocalSongPack::OnSongsChanged});
}

void LocalSongPack::Reload() {
    const auto& pack = *LocalSong::LocalSongPackData();
    const int songCount = int(pack.songDataItems.size()), shown = pack.isExpanded ? songCount : 0;
    count->SetText(Format(Localization::Get(songCount == 1 ? "own.one_song" : "own.songs"), songCount));
    look->SetState(songCount == 0 ? "Empty" : pack.isExpanded ? "Unfolded" : "Folded");

    while (int(cards.size()) < shown) cards.push_back(Instantiate(cardOriginal, cardOriginal->Object()->Parent()));
    // Cards are added when needed and never destroyed. With three cards and two songs left, the
    // third is only deactivated, and a folded pack deactivates them all.
    for (int place = 0; place < int(cards.size()); ++place) {
        const auto& card = cards[place];
        card->Object()->SetActive(place < shown);
        if (place >= shown) continue;
        const auto& song = pack.songDataItems[place]->ConfigSongDataItem();
        card->tempPos = card->txtIndex = song->indexInList = place + 1;  // the saved songs bear no numbers
        card->SetConfigSongModel(song);
    }
}

std::vector<Ref<SongCardUGUI>> LocalSongPack::ShownCards() const { return Object()->GetAllInChildren<SongCardUGUI>(); }

void LocalSongPack::OnClickHead() {
    auto& pack = *LocalSong::LocalSongPackData();
    // An empty pack has nothing to unfold, so the head then acts as the add button.
    if (pack.songDataItems.empty()) return OnClickAdd();
    pack.isExpanded = !pack.isExpanded;
    Reload();
}

void LocalSongPack::OnClickAdd() {
    const auto permission = FileBrowser::CheckPermission();
    if (permission == FileBrowser::Permission::Granted)
        return SV_Root::Instance()->LoadScreen(PopupID::FileBrowsePopup);
    // Only a permission that may still be asked for gets the "Later" type of popup; otherwise the
    // text says that there is none.
    const bool mayAsk = permission == FileBrowser::Permission::ShouldAsk;
    const navigation::MessagePopup::MessagePopupData message{
        .type = mayAsk ? navigation::MessagePopupType::Later : navigation::MessagePopupType::Ok,
        .title = Localization::Get("own.title"),
        .content = Localization::Get(mayAsk ? "own.permission" : "own.no_permission"),
        .OnYes = {this, [this] { RunRoutine(AskForPermission()); }},
        .showClose = false};
    SV_Root::Instance()->LoadPopup(PopupID::MessagePopup, message);
}

// A refusal ends the routine silently, and the player can tap the add button again.
Routine LocalSongPack::AskForPermission() {
    if (co_await FileBrowser::RequestPermission() == FileBrowser::Permission::Granted)
        SV_Root::Instance()->LoadScreen(PopupID::FileBrowsePopup);
}

}  // namespace songcards
