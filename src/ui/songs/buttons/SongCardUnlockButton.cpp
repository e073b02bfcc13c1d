/*
 * Shows how a locked song can be had and acts on the tap. SetSate stores which offer the button
 * stands for and draws it, and OnClick later picks one of three paths by that stored type.
 * Diamonds are settled at once in BuyWithDiamonds, while a video is settled by SongForVideo when
 * its message arrives, without the button. Both paths end by announcing OnBuySong. The album path
 * only navigates and unlocks nothing.
 */
#include "ui/songs/buttons/SongCardUnlockButton.h"

#include "ads/AdHelper.h"
#include "ads/shop/DiscountSongsService.h"
#include "ads/shop/ShopPopup.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/IDFAHelper.h"
#include "app/MessageBus.h"
#include "config/ConfigManager.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/LogActionService.h"
#include "songs/catalogue/ConfigSongPack.h"
#include "songs/unlock/SongUtilities.h"
#include "ui/navigation/NavigationService.h"
#include "ui/navigation/SceneManager.h"

namespace songcards {

using songs::SongUtilities;

REGISTER_COMPONENT(SongCardUnlockButton);

namespace {

// Opens the song that a video was watched for. It outlasts the card, which may show another song by then.
class SongForVideo : public app::plain::Singleton<SongForVideo> {
public:
    SongForVideo() {
        app::MessageBus::Subscribe(app::MessageBusType::UnlockSongWithVideo, {this, &SongForVideo::OnWatched});
    }

    // Only one request is held at a time. A second Ask replaces the song and the bus of the first,
    // and a message for the earlier song is then ignored.
    void Ask(const SongUtilities::Song& wanted, Ref<app::SignalBus> signalBus) {
        song = wanted;
        bus = std::move(signalBus);
        ads::AdHelper::UnlockSongsWithVideo(song, "SongCard", "unlock_song");
    }

private:
    void OnWatched(const app::Message& message) {
        // The message carries a song id as an int. After Ask for song 12, a message with 15 stops
        // here, as does any message while nothing is asked for.
        if (!song || message.data.Get<int>() != song->id) return;
        // The exchange empties song before UnlockSong runs, so a second message with the same id
        // finds nothing to open or count.
        SongUtilities::UnlockSong(std::exchange(song, nullptr), player::UNLOCK_METHOD::REWARD_AD, "ads", bus);
        analytics::IDFAHelper::CountUnlockRWSong();
        app::MessageBus::Announce({app::MessageBusType::OnBuySong});
    }

    SongUtilities::Song song;
    Ref<app::SignalBus> bus;
};

// A pack that lists the song wins over the song's own packid, which is the fallback when the pack
// table is absent or does not contain it.
void OpenAlbumOf(const songs::ConfigSongDataItem& song) {
    const auto& albums = config::ConfigManager::Instance()->configSongPack;
    const auto album = albums ? albums->GetPackContanSongId(song.IdToString()) : nullptr;
    const navigation::NavigateData way{.mergeScene = navigation::MergeSceneType::DISCOVERY,
                                       .paths = {"ALBUM", ToText(album ? album->id : song.packid)}};
    const auto scenes = navigation::SceneManager::Instance();
    // In the scene already, the path travels with a message. Otherwise it is handed to
    // NavigationService before the scene is opened, so that it is there when the scene starts.
    if (scenes->CurrentScene == navigation::Scenes::MergeSceneUI_3)
        return app::MessageBus::Announce({app::MessageBusType::OnMergeSceneNavigate, way});
    navigation::NavigationService::Instance()->SetUpNavigateData(way);
    scenes->OpenScene(navigation::Scenes::MergeSceneUI_3);
}

}  // namespace

void SongCardUnlockButton::Describe(TypeBuilder<SongCardUnlockButton>& t) {
    t.Base<ButtonPlaySongCard>();
    t.Fields<&SongCardUnlockButton::text, &SongCardUnlockButton::icon>();
    // The bus may be none. It is passed on to UnlockSong as it is.
    t.InjectOptional<&SongCardUnlockButton::_signalBus>();
}

int SongCardUnlockButton::DiamondPrice(const Shared<songs::ConfigSongDataItem>& song) {
    return ads::DiscountSongsService::Instance()->RequestPriceSong(song);
}

void SongCardUnlockButton::OnCreate() {
    ButtonPlaySongCard::OnCreate();
    OnClickPlayButton.Add(this, &SongCardUnlockButton::OnClick);
}

void SongCardUnlockButton::SetSate(int state, const Value&) {
    // The cast is unchecked, so the state must be a value of SongCardButtonType.
    type = static_cast<SongCardButtonType>(state);
    const bool isVideo = type == SongCardButtonType::Video, isPrice = type == SongCardButtonType::Diamond;
    icon->sprite = Assets::Load<Sprite>(isVideo ? "icons/video" : "ui/diamond");
    icon->Object()->SetActive(isVideo || isPrice);  // an album's price stands on its page
    if (isPrice) return text->SetText(DiamondPrice(_songCard->ConfigSongModel()));
    text->SetTextKey(isVideo ? "card.for_video" : "card.in_album");
}

void SongCardUnlockButton::OnClick() {
    const auto song = _songCard->ConfigSongModel();
    // Asked again at the tap, since the song may have been opened after the card was drawn.
    if (!song || SongUtilities::IsSongUnlock(song)) return;
    if (type == SongCardButtonType::Video) SongForVideo::Instance()->Ask(song, _signalBus);
    if (type == SongCardButtonType::Diamond) BuyWithDiamonds(song);
    if (type == SongCardButtonType::Album) OpenAlbumOf(*song);
}

void SongCardUnlockButton::BuyWithDiamonds(const Shared<songs::ConfigSongDataItem>& song) {
    const auto player = player::PlayerDataService::Instance();
    // Read once, so that the sum checked, taken and logged is the same even though the purchase is
    // reported to the discount service in between.
    const int price = DiamondPrice(song);
    if (player->GetRuby() < price) return ads::ShopPopup::OpenForLackOf(ads::ShopItemType::Diamond);
    // The song is recorded before diamonds are taken: if BuySong refuses, the balance stays
    // untouched.
    if (!player->BuySong(song->IdToString())) return;
    player->AddRuby(-price);
    const auto discounts = ads::DiscountSongsService::Instance();
    // Whether this was the discounted song is worked out before the discount service hears of the
    // purchase in the call below.
    analytics::AnalyticsHelper::LogNormalSongPurchase(song->songName, song->id == discounts->IdSongDiscount(), "",
                                                      true);
    discounts->CheckSongBuyWithSongDiscount(song->id);
    // Saved after both the song and the new balance are set, so the two go into the same save.
    player->ForceSave(true);
    player::LogActionService::Instance()->logRubySpent(price, player::RubySpendType::To_Purchase_Song);
    app::MessageBus::Announce({app::MessageBusType::OnBuySong});
    _songCard->PlayUnlockAnimation({});
}

}  // namespace songcards
