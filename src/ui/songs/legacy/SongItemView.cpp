/*
 * Draws one song as a row and passes its touches on to the list or to the services.
 * RefreshItemView sets the preview button and the player's marks, then calls RefreshView, which
 * picks the chart or normal look and ends in ShowOpen or LockSong. Rows are used again for other
 * songs, so each pass must undo what the last one switched on. Messages for login, language and
 * previews reach a row just while it is enabled. The derived row at the end adds a title colour
 * and leaves the rest to its base.
 */
#include "ui/songs/legacy/SongItemView.h"

#include "ads/AdHelper.h"
#include "ads/shop/DiscountSongsService.h"
#include "app/LogV2.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/motion/ClipPlayer.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/chart/ChartCells.h"
#include "rankings/chart/ChartRankingManager.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "ui/navigation/SceneManager.h"
#include "ui/songs/legacy/SongListViewFillter.h"

namespace songcards {

using app::Message;
using app::MessageBus;
using app::MessageBusType;
using player::PlayerDataService;
using songs::PlaySongPreviewManager;
using songs::SongTypes;

REGISTER_COMPONENT(SongItemView);
REGISTER_COMPONENT(SongItemViewFillter);

void SongItemView::Describe(TypeBuilder<SongItemView>& t) {
    using S = SongItemView;
    t.Base<ItemInSongList>();
    t.Fields<&S::lbSongTitle, &S::lbAuthor, &S::lbIndex, &S::priceRuby, &S::lblRequied, &S::lbSafePercent, &S::normalUI,
             &S::rubyIcon, &S::coinIcon, &S::levelRankingBG, &S::discountSongObj, &S::eventSafeObj, &S::ChartUI,
             &S::imgBG, &S::uiSpritePreview, &S::uiSpriteProgress, &S::iconBuySongs, &S::previewIconName,
             &S::iconNameBuySong, &S::starImages, &S::crownImages, &S::widgetShowStar, &S::widgetShowCrow,
             &S::typeBadge, &S::notification, &S::eventSongThumbnalObj, &S::bannerSongStatus, &S::favorite,
             &S::btnPlaySong, &S::btnBuySong>();
    t.Operations<&S::OnSongItemClicked, &S::OnSongBuyItemClicked, &S::ToggleFavouriteChange, &S::ClickFavorite,
                 &S::PlayPreview, &S::ShowLevelRanking>();
}

// Built anew for both Subscribe and Unsubscribe, so the two cannot drift apart: a listener added
// here is also taken away again.
MessageBus::Listeners SongItemView::Listeners() {
    using S = SongItemView;
    return {{MessageBusType::LogedIntoServer, {this, &S::OnChanged}},
            {MessageBusType::LanguageChanged, {this, &S::OnChanged}},
            {MessageBusType::OnPlayPreview, {this, &S::OnPlayPreview}},
            {MessageBusType::OnStopPreview, {this, &S::OnStopPreview}},
            {MessageBusType::FailToLoadPreview, {this, &S::OnFailToLoadPreview}},
            {MessageBusType::OnProgressPreview, {this, &S::OnProgressPreview}},
            {MessageBusType::UnlockSongWithVideo, {this, &S::OnUnlockSongWithVideo}}};
}

void SongItemView::OnEnable() {
    // Draws before subscribing, to catch up with a login or a change of language that came while
    // the row was disabled.
    RefeshItemViewSub();
    if (favorite) favorite->OnChanged.Assign(this, [this](bool) { ToggleFavouriteChange(); });
    MessageBus::Subscribe(Listeners());
}

void SongItemView::OnDisable() { MessageBus::Unsubscribe(Listeners()); }

void SongItemView::SetIndex(int number) { lbIndex->SetText(index = number); }

void SongItemView::SetTitle(const std::string& text) {
    if (lbSongTitle) lbSongTitle->SetText(text);
}

void SongItemView::SetAnimBtnPlay(bool active) {
    btnPlaySong->GetComponent<Animator>()->SetEnabled(active);
    if (!active) btnPlaySong->SetLocalScale(1);
}

bool SongItemView::IsBought(const std::string& id) { return PlayerDataService::Instance()->IsSongPurchased(id); }
bool SongItemView::IsInChartTab() const { return model && model->chartData && SongListViewFillter::ShowsChart(); }
// Goes by the text of the type, so that PACK, PACK_DIAMOND, PACK_COIN and PACK_VIDEO count alike.
bool SongItemView::IsOfPack() const { return ToText(model->Types_S()).find("PACK") != std::string::npos; }

// ---- its look

// The marks come first, for the banner gives way to them, and a lock hides them.
void SongItemView::RefreshItemView() {
    if (!model) return;
    uiSpritePreview->Object()->SetActive(!model->urlPreview.empty());
    ShowPreview(IsPreviewed());
    const auto record = PlayerDataService::Instance()->GetPlayerData()->GetPlayerSongData(model->GetCorrectSongId());
    // A song without a record for this player carries the notification mark.
    Show(notification, !record);
    HideStarsAndCrowns();
    // Crowns replace stars: a record with 3 stars and no crown shows the stars, one with 3 stars
    // and 2 crowns shows just the crowns.
    if (record) record->crown < 1 ? SetNumStars(record->star) : SetNumCrowns(record->crown);
    RefreshView();
}

void SongItemView::RefreshViewLevel(const Message&) {
    app::LogV2::Log("levelraking show");
    RefreshView();
}

void SongItemView::RefreshView() {
    // IsInChartTab is false without a model, so the chart data is read safely above the null test
    // further down. A row without a model still gets its normal look and a resting play button.
    const bool isCharted = IsInChartTab();
    ChartUI->Object()->SetActive(isCharted);
    normalUI->SetActive(!isCharted);
    if (isCharted) ChartUI->SetData(*model->chartData);
    SetAnimBtnPlay(false);
    if (!model) return;

    ShowBanner();
    const bool isOnSale = model->IsSafe() && !model->UnlockWithVideo();
    eventSafeObj->SetActive(isOnSale);
    // The fraction is cut to a whole number: an offer of 0.25 reads "25%".
    if (isOnSale) lbSafePercent->SetText(ToText(static_cast<int>(model->offer * 100)) + "%");
    // Puts away what an earlier song may have needed. ShowRequirement and ShowPrice switch on just
    // the parts they use and count on the others being off.
    for (const auto& part : {eventSongThumbnalObj, discountSongObj, btnBuySong, lblRequied->Object()})
        Show(part, false);
    Show(typeBadge, model->Types_S() == SongTypes::VIP);
    SetTitle(model->songName);
    lbAuthor->SetText(model->singerName);
    lbIndex->Object()->SetActive(!IsOfPack());
    isLock = !IsOpen();
    // LockSong is virtual, so a derived row can change the locked look; the two flags go unused in
    // this class.
    isLock ? LockSong(model->levelUnlock, false, false) : ShowOpen();
}

// A row that is used again must not keep the banner of its last song.
void SongItemView::ShowBanner() {
    if (!bannerSongStatus) return;
    // HOT and NEW share one banner, and it gives way as soon as stars or crowns are seen. With
    // fewer than two children there is nothing to choose between, and the banner is shown as it
    // is.
    const bool isHot = model->difficulty == "HOT", isShown = (isHot || model->difficulty == "NEW") && !startActive();
    bannerSongStatus->SetActive(isShown);
    if (!isShown || bannerSongStatus->ChildCount() < 2) return;
    bannerSongStatus->Child(0)->SetActive(isHot);
    bannerSongStatus->Child(1)->SetActive(!isHot);
}

// The order of the tests decides. A purchase opens whatever type the song has; PACK and
// LEVEL_REWARD open in no other way, not even at level -3. A song of an event with a box goes by
// its price or type and skips the level. The rest compare levels: with levelUnlock 5, a player at
// level 4 finds it locked and one at level 5 finds it open.
bool SongItemView::IsOpen() const {
    if (IsBought(model->IdToString())) return true;
    const auto type = model->Types_S();
    if (type == SongTypes::PACK || type == SongTypes::LEVEL_REWARD) return false;
    if (model->levelUnlock == -3) return true;
    if (model->IsSongEventOpenWithBox()) return model->priceRuby > 0 || type == SongTypes::UNLOCK_BY_VIDEO;
    return PlayerDataService::Instance()->GetPlayerData()->Level() >= model->levelUnlock;
}

void SongItemView::ShowOpen() {
    btnPlaySong->SetActive(true);
    levelRankingBG->SetActive(true);
    if (favorite) {
        favorite->Object()->SetActive(true);
        // Must not raise OnChanged, which leads to ToggleFavouriteChange: merely drawing a row
        // would then store the favourite again.
        favorite->SetQuiet(PlayerDataService::Instance()->GetPlayerData()->IsFavorite(model->GetCorrectSongId()));
    }
    // The alphas are set even when nothing seems to have changed, because LockSong may have dimmed
    // this row for its last song.
    imgBG->SetAlpha(IsOfPack() ? 0.75f : 1);
    lbSongTitle->SetAlpha(1);
    lbAuthor->SetAlpha(1);
}

void SongItemView::LockSong(int level, bool, bool) {
    for (const auto& part : {widgetShowStar, widgetShowCrow, btnPlaySong, levelRankingBG}) Show(part, false);
    if (favorite) favorite->Object()->SetActive(false);
    // Rows of the chart keep their full strength when locked; elsewhere the background and the
    // title are halved.
    const float alpha = IsInChartTab() ? 1 : 0.5f;
    imgBG->SetAlpha(alpha);
    lbSongTitle->SetAlpha(alpha);
    ShowRequirement(level);
}

// Shows what a locked song asks for: a line of text, or a button with a price. Types without a
// case of their own, such as VIP, get neither, so the row stays locked without a hint.
void SongItemView::ShowRequirement(int level) {
    using enum SongTypes;
    const auto require = [this](const std::string& text) {
        lblRequied->SetText(text);
        lblRequied->Object()->SetActive(true);
    };
    const int price = model->GetPriceWithOffer();
    switch (model->Types_S()) {
        case LEVEL: {
            const std::string text = Localization::Get("198");
            // Translations may place the level with a dash. For level 7, a text like "Reach level
            // - first" becomes "Reach level 7 first", and one without a dash, like "Level ",
            // becomes "Level 7".
            return require(text.find('-') == text.npos ? text + ToText(level) : Replace(text, "-", ToText(level)));
        }
        case RUBY:
        case PACK_DIAMOND:
            // The song of the current discount takes its price from DiscountSongsService, worked
            // out from priceRuby and not from the offer price above. For the others an offer price
            // below 1 reads "FREE".
            if (ads::DiscountSongsService::Instance()->IdSongDiscount() != model->id)
                return ShowPrice(price < 1 ? "FREE" : Format("×{0:N0}", price), false);
            discountSongObj->SetActive(true);
            return ShowPrice(Format("×{0:N0}", ads::DiscountSongsService::SafeSong(model->priceRuby)), false);
        case COIN:
        case PACK_COIN:
            return ShowPrice(Format("×{0:N0}", price), true);
        case UNLOCK_BY_VIDEO:
        case PACK_VIDEO:
            return ShowPrice(Localization::Get("31"), false, true);
        case LEVEL_REWARD:
            return require(Localization::Get("550"));
        case PACK:
            return require(Localization::Get("563"));
        case EVENT:
            return require(Localization::Get("471"));
        default:
            return;
    }
}

void SongItemView::ShowPrice(const std::string& text, bool isInCoins, bool isForVideo) {
    btnBuySong->SetActive(true);
    priceRuby->SetText(text);
    // The flag serves as the index: false takes the first sprite, true the second. at() throws if
    // the list set in the scene is too short.
    iconBuySongs->sprite = iconNameBuySong.at(isForVideo);
    rubyIcon->SetActive(!isInCoins);
    coinIcon->SetActive(isInCoins);
}

// ---- stars and crowns

bool SongItemView::startActive() const {
    return (widgetShowStar && widgetShowStar->IsActive()) || (widgetShowCrow && widgetShowCrow->IsActive());
}

void SongItemView::HideStarsAndCrowns() {
    Show(widgetShowStar, false);
    Show(widgetShowCrow, false);
    for (const auto* marks : {&starImages, &crownImages})
        for (const auto& mark : *marks) mark->Object()->SetActive(false);
}

// Switches on the first n marks and leaves the rest visible but off: with n = 2 of three marks
// they read on, on, off. A count above the number of marks turns them all on. On the result screen
// they start off, and Reveal lights them one by one. The other kind is hidden, so stars and crowns
// do not mix.
void SongItemView::SetMarks(int n, const Ref<SceneObject>& container, const Marks& marks, const Marks& others) {
    Show(container, true);
    if (container) Show(bannerSongStatus, false);
    const bool isRevealed = navigation::SceneManager::Instance()->CurrentScene == navigation::Scenes::ResultUI;
    for (int i = 0; i < std::ssize(marks); ++i) {
        marks[i]->Object()->SetActive(true);
        marks[i]->SetQuiet(!isRevealed && i < n);
    }
    for (const auto& mark : others) mark->Object()->SetActive(false);
    if (isRevealed) RunRoutine(Reveal(n, marks));
}

// Takes the marks by value and is static, because the routine goes on after SetMarks has returned
// and must not depend on a reference of its caller. Before each mark but the first it waits for
// the length of that mark's clip: with clips of 0.5 seconds three marks start at 0, 0.5 and 1.
Routine SongItemView::Reveal(int n, Marks marks) {
    for (int i = 0; i < n && i < std::ssize(marks); ++i) {
        const auto motion = marks[i]->GetComponent<ClipPlayer>();
        if (i > 0) co_await Seconds(motion->Length());
        marks[i]->SetQuiet(true);
        motion->Play();
    }
}

// ---- its controls

void SongItemView::OnSongBuyItemClicked() {
    // Songs for a video bypass the list's purchase callback; OnUnlockSongWithVideo takes over when
    // the message with their id arrives.
    if (model->UnlockWithVideo()) return ads::AdHelper::UnlockSongsWithVideo(model->id, "SongListUnlockSongWithVideo");
    OnTryToBuySong(Ref<SongItemView>(this));
}

void SongItemView::OnUnlockSongWithVideo(const Message& message) {
    // The message reaches each enabled row, so the id picks the right one. It goes on through
    // OnSongSelected, just as a touch on the row does.
    if (model && message.data.Get<int>() == model->id) OnSongSelected(model);
}

void SongItemView::ToggleFavouriteChange() {
    if (!model) return;
    PlayerDataService::Instance()->GetPlayerData()->SetFavorite(model, favorite->IsOn(), "songlist");
    // In the list of favourites a song switched off no longer belongs there, so the list is told
    // to build itself again. Elsewhere the row can stay.
    if (category == 0 && !favorite->IsOn()) MessageBus::Announce({MessageBusType::ResetSongsList});
}

void SongItemView::ShowLevelRanking() { MessageBus::Announce({MessageBusType::LevelRankingClick, model}); }

// ---- the preview

bool SongItemView::IsPreviewed() const {
    return model && PlaySongPreviewManager::Instance()->IsSongPlaying(model->id, model->lykID);
}

void SongItemView::PlayPreview() {
    const auto previews = PlaySongPreviewManager::Instance();
    IsPreviewed() ? previews->StopPreview() : previews->PlayPreviewStreaming(model);
}

void SongItemView::ShowPreview(bool isPlaying) {
    uiSpriteProgress->SetEnabled(false);
    // Stores the state and uses it as the index in one step, so OnFrame compares with what is
    // really drawn.
    uiSpritePreview->sprite = previewIconName.at(isPreviewShown = isPlaying);
}

// Previews also end without a word.
void SongItemView::OnFrame() {
    if (isPreviewShown && !IsPreviewed()) ShowPreview(false);
}

void SongItemView::OnPlayPreview(const Message&) {
    // Rows of other songs do nothing here; the one that was playing before is put to rest by
    // OnFrame.
    if (IsPreviewed()) ShowPreview(true);
}

void SongItemView::OnFailToLoadPreview(const Message&) {
    if (IsPreviewed()) ShowPreview(false);
}

void SongItemView::OnProgressPreview(const Message& message) {
    const auto* preview = message.data.Exactly<songs::PreviewTypeCallBack>();
    if (!preview || !IsPreviewed()) return;
    // The image empties as the preview goes on: a progress of 0.25 leaves it filled to 0.75. Past
    // 0.9 it is hidden altogether.
    uiSpriteProgress->SetEnabled(preview->progress <= 0.9f);
    uiSpriteProgress->fillAmount = 1 - preview->progress;
}

// ---- in the tabbed list

void SongItemViewFillter::Describe(TypeBuilder<SongItemViewFillter>& t) {
    using S = SongItemViewFillter;
    t.Base<SongItemView>();
    t.Fields<&S::plainName, &S::newName, &S::hotName, &S::premiumColor>();
}

// The first match wins: a NEW song with a price takes the colour for new, not the premium one. The
// colour is set before the base draws, since the base then sets the alpha of the same label.
void SongItemViewFillter::RefreshView() {
    if (model)
        lbSongTitle->color = model->difficulty == "NEW"   ? newName
                             : model->difficulty == "HOT" ? hotName
                             : model->priceRuby > 0       ? premiumColor
                                                          : plainName;
    SongItemView::RefreshView();
}

}  // namespace songcards
