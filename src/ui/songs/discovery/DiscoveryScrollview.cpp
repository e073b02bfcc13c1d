/*
 * Moves between the shelves, the page with all of a kind and the page of one collection's songs.
 * OpenSongs, OpenAll, GoUp and GoToTop change only the records in PlayerDataService, and Refresh
 * then draws everything from them. BackUpStack holds the open pages from the outermost inwards,
 * while BackupGrid and BackupSong say what those pages show, so the stack and these two must
 * change together. Changed tables and purchases arrive as messages and lead to the same Refresh.
 */
#include "ui/songs/discovery/DiscoveryScrollview.h"

#include "ads/shop/ShopPopup.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/ScenePopupTracking.h"
#include "config/remote/MenuConfig.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/data/Localization.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Label.h"
#include "events/AlbumPromoFeature.h"
#include "events/PartyListener.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "player/session/LogActionService.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "ui/home/looks/CrossPromoCard.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/lists/ScrollerController.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"
#include "ui/songs/SongCardUGUI.h"
#include "ui/songs/SongImpressions.h"
#include "ui/songs/discovery/CollectionRow.h"

namespace songcards {

using app::MessageBus;
using app::MessageBusType;
using player::PlayerDataService;
using Page = player::StateListSuggestion::Page;

REGISTER_COMPONENT(DiscoveryScrollview);

namespace {

// How far to the side a page starts before it slides in. GoUp uses the negative value, so going
// back moves the other way.
constexpr float pageSlide = 120;

std::string HeadlineOf(DiscoveryKind kind) { return Localization::Get(std::string("discover.") + SectionOf(kind)); }

// Which page with all of a kind is open, if any.
void TrackGrid(std::optional<DiscoveryKind> open) {
    using analytics::ScenePopupTracking;
    // Goes through each kind, storing the open one and removing the others. An empty optional
    // equals no kind, so it removes them all.
    for (const auto kind : {DiscoveryKind::ALBUM, DiscoveryKind::ARTIST, DiscoveryKind::GENRE}) {
        const auto name = Format("{0} {1}s", ScenePopupTracking::SEE_ALL, SectionOf(kind));
        kind == open ? ScenePopupTracking::StoreCurrentPopup(name) : ScenePopupTracking::RemoveCurrentPopup(name);
    }
}

}  // namespace

void ShowAsCards(navigation::ScrollerController& list, std::span<const Shared<songs::ConfigSongDataItem>> songs,
                 bool keepPosition) {
    // The unfolded card is read from the old cells, before SetData replaces them. Songs are
    // compared with Equals and not by pointer. Without keepPosition every card starts folded.
    Shared<songs::ConfigSongDataItem> unfolded;
    for (const auto& cell : list.Data())
        if (const auto known = cell.As<navigation::DataCellSong>(); keepPosition && known && known->IsExpanded)
            unfolded = known->configSongDataItem;
    navigation::ScrollerController::Cells cells;
    cells.reserve(songs.size());
    for (const auto& song : songs) {
        const auto cell = MakeShared<navigation::DataCellSong>();
        cell->Type = navigation::TypeCell::SongNormal;
        cell->CollapseOthers = true;
        cell->configSongDataItem = song;
        cell->IsExpanded = unfolded && song->Equals(*unfolded);
        cells.push_back(cell);
    }
    list.SetData(std::move(cells), keepPosition);
    // A list that is filled again keeps the component it already has.
    list.Object()->GetOrAddComponent<SongImpressions>();
}

void DiscoveryScrollview::Describe(TypeBuilder<DiscoveryScrollview>& t) {
    using D = DiscoveryScrollview;
    t.Base<Component>();
    t.Fields<&D::top, &D::page, &D::shelves, &D::albums, &D::artists, &D::genres, &D::promotion, &D::partyHeader,
             &D::title, &D::detail, &D::price, &D::buy, &D::grid, &D::list>();
    t.Operations<&D::OpenAll, &D::GoUp, &D::OnClickBuy>();
}

// Built in one place, so that OnDisable unsubscribes just what OnEnable subscribed.
MessageBus::Listeners DiscoveryScrollview::Listeners() {
    MessageBus::Listeners all;
    for (const auto type : {MessageBusType::SongListChanged, MessageBusType::AlbumChanged, MessageBusType::OnBuySong})
        all.push_back({type, {this, &DiscoveryScrollview::OnTablesChanged}});
    return all;
}

void DiscoveryScrollview::OnEnable() {
    MessageBus::Subscribe(Listeners());
    PlayerDataService::Instance()->initDiscovery = true;
    // Messages are missed while the view is disabled, so it catches up here.
    Refresh();
}

void DiscoveryScrollview::OnDisable() {
    MessageBus::Unsubscribe(Listeners());
    TrackGrid({});
}

void DiscoveryScrollview::OnFrame() {
    auto& steps = PlayerDataService::Instance()->BackUpStack;
    // Records the scroll of the innermost page on each frame. When songs open over a grid, the
    // grid's entry below keeps its last value, and Refresh puts it back after GoUp. The shelves
    // have no entry.
    if (!steps.empty()) steps.back().scrolled = ShownScroll()->content->AnchoredPosition().y;
}

// ---- where the player goes

bool DiscoveryScrollview::Navigate(const std::vector<std::string>& paths, bool skipAnim) {
    // {"SONG_DIFFICULTY", "Hard"} is turned into {"GENRE", "difficulty/hard"} and goes through the
    // same checks as other paths.
    if (paths.size() == 2 && paths[0] == "SONG_DIFFICULTY")
        return Navigate({"GENRE", DifficultyCollectionId(paths[1])}, skipAnim);
    const auto kind = paths.empty() || paths.size() > 2 ? std::nullopt : KindCalled(paths[0]);
    // The collection is looked up before anything is touched, so a false result leaves the open
    // pages as they were.
    if (!kind || (paths.size() == 2 && !FindCollection(*kind, paths[1]))) return false;
    isAnimated = !skipAnim;
    // Clears the stack first: OpenAll does nothing while a page is open, and songs opened from a
    // path should lead back to the shelves.
    GoToTop();
    if (paths.size() == 2)
        OpenSongs(*kind, paths[1]);
    else
        OpenAll(paths[0]);
    isAnimated = true;
    return true;
}

bool DiscoveryScrollview::OpenSongs(DiscoveryKind kind, const std::string& id, const std::string& shownTitle) {
    const auto player = PlayerDataService::Instance();
    if (!FindCollection(kind, id)) return false;
    // A songs page that is already open is replaced instead of stacked. From the shelves the stack
    // becomes Songs, from a grid Grid and Songs, and a further OpenSongs keeps that depth, so one
    // GoUp leaves the songs.
    if (!player->BackupSong) player->BackUpStack.emplace_back();
    // A whole new entry, so the scroll of the songs shown before is not carried over.
    player->BackUpStack.back() = {Page::Songs};
    player->BackupSong = {kind, id, shownTitle};
    Turn(pageSlide);
    list->ComeIn();
    return true;
}

void DiscoveryScrollview::OpenAll(std::string kindName) {
    const auto player = PlayerDataService::Instance();
    const auto kind = KindCalled(kindName);
    // Opens from the shelves only. A grid is therefore the outermost page, and at most one is on
    // the stack.
    if (!kind || !player->BackUpStack.empty()) return;
    player->BackUpStack.push_back({Page::Grid});
    player->BackupGrid = {*kind};
    if (kind == DiscoveryKind::ALBUM) analytics::AnalyticsHelper::LogBottomClickWithAccum("album");
    Turn(pageSlide);
}

bool DiscoveryScrollview::GoUp() {
    const auto player = PlayerDataService::Instance();
    if (player->BackUpStack.empty()) return false;
    // The record of the page being left is cleared along with its entry. Refresh would otherwise
    // still find BackupSong and show the songs again.
    if (player->BackUpStack.back().page == Page::Songs)
        player->BackupSong.reset();
    else
        player->BackupGrid.reset();
    player->BackUpStack.pop_back();
    Turn(-pageSlide);
    return true;
}

void DiscoveryScrollview::GoToTop() {
    const auto player = PlayerDataService::Instance();
    player->BackUpStack.clear();
    player->BackupSong.reset();
    player->BackupGrid.reset();
    shelves->SetVerticalPosition(1);
    Refresh();
}

void DiscoveryScrollview::Turn(float from) {
    songs::PlaySongPreviewManager::Instance()->StopPreview();
    // Comes before the choice below, since it decides whether top or page is active.
    Refresh();
    const auto shown = top->IsActive() ? top : page;
    const auto rect = shown->GetComponent<RectTransform>();
    const auto group = shown->GetComponent<CanvasGroup>();
    if (!isAnimated) return;
    // A turn still under way would go on changing the same position and opacity, so it is stopped
    // before the new one starts.
    KillTweens(rect);
    KillTweens(group);
    MoveAnchoredXTo(rect, 0, 0.25f).With(Ease::OutCubic).From(from);
    FadeTo(group, 1, 0.18f).From(0);
}

// ---- what is shown

void DiscoveryScrollview::Refresh() {
    const auto player = PlayerDataService::Instance();
    const auto& open = player->BackupSong;
    const auto collection = open ? FindCollection(open->kind, open->id) : std::nullopt;
    // GoUp clears BackupSong and calls Refresh again through Turn, so the second pass has no
    // collection to miss. This pass must stop here, as its state is out of date.
    if (open && !collection) return void(GoUp());  // it has left the tables

    const bool isTop = player->BackUpStack.empty();
    top->SetActive(isTop);
    page->SetActive(!isTop);
    TellPlace(collection ? &*collection : nullptr);
    // Refresh can also be called while the view is disabled, and then no grid may be reported as
    // open.
    TrackGrid(player->BackupGrid && IsActiveAndEnabled() ? std::optional(player->BackupGrid->kind) : std::nullopt);
    if (isTop) return ShowShelves();

    // Just one of list and grid is active from here on, which ShownScroll relies on. A page that
    // is not of songs must have its BackupGrid set, as it is read below without a check.
    list->Object()->SetActive(collection.has_value());
    grid->Object()->SetActive(!collection);
    buy->SetActive(collection && collection->IsForSale());
    if (collection)
        ShowSongs(*collection, open->title);
    else
        ShowGrid(player->BackupGrid->kind);
    // Comes after the content is filled. The movement is stopped first, so that a swipe on the
    // former page does not push the restored position on.
    const auto scroll = ShownScroll();
    scroll->StopMovement();
    scroll->content->SetAnchoredPosition({0, player->BackUpStack.back().scrolled});
}

// Valid only after Refresh has switched list and grid for the current page.
Ref<ScrollView> DiscoveryScrollview::ShownScroll() const {
    return list->Object()->IsActive() ? list->scrollRect : grid->Scroll();
}

void DiscoveryScrollview::ShowShelves() const {
    using enum DiscoveryKind;
    for (const auto& [kind, row] : {std::pair(ALBUM, albums), std::pair(ARTIST, artists), std::pair(GENRE, genres)}) {
        const auto all = CollectionsOf(kind);
        // The row's parent is the shelf itself, so a kind without collections disappears as a
        // whole.
        row->Object()->Parent()->SetActive(!all.empty());
        row->Show(all);
    }
    const bool isPromoted = *events::AlbumPromoFeature::Current != nullptr;
    promotion->Object()->SetActive(isPromoted);
    if (isPromoted) promotion->Refresh();

    const auto party = events::PartyListener::CurrentMainMenuFeature();
    const auto address = party ? party->headerImageURL : "";
    // The header appears only if its picture is already cached, so the shelves do not show an
    // empty space while it loads.
    const bool hasHeader = events::PartyListener::IsDataCached(address);
    partyHeader->Object()->SetActive(hasHeader);
    if (hasHeader) partyHeader->UpdateImageURL(address);
}

void DiscoveryScrollview::ShowGrid(DiscoveryKind kind) {
    // Kept as a member because MakeGridRow reads it whenever the list asks for a row, which can be
    // after this method has ended.
    gridItems = CollectionsOf(kind);
    gridRow = SectionOf(kind);
    title->SetText(HeadlineOf(kind));
    detail->SetText(Format(Localization::Get("discover.in_all"), static_cast<int>(gridItems.size())));
    // The row template inside the grid is named after the section, and its number of tiles sets
    // perRow. It needs at least one tile, since perRow is a divisor below.
    perRow = grid->Scroll()->content->Object()->FindChild(gridRow)->GetInChildren<CollectionRow>(true)->Room();
    // Rounds up: 7 items at 3 per row give (7 + 2) / 3 = 3 rows. No items give 0 rows.
    const int rows = (static_cast<int>(gridItems.size()) + perRow - 1) / perRow;
    grid->SetUp(rows, {this, &DiscoveryScrollview::MakeGridRow});
}

Ref<ListRow> DiscoveryScrollview::MakeGridRow(int index) const {
    const auto row = grid->NewRow(gridRow);
    // With 7 items at 3 per row, row 2 starts at item 6. The span then holds one item, and the row
    // hides its other two tiles. The index must be below the number of rows given to SetUp, or the
    // span would start beyond the items.
    const auto first = static_cast<size_t>(index * perRow);
    row->Object()->GetInChildren<CollectionRow>(true)->Show(std::span(gridItems).subspan(first));
    return row;
}

void DiscoveryScrollview::ShowSongs(const Collection& collection, const std::string& shownTitle) const {
    title->SetText(shownTitle.empty() ? collection.name : shownTitle);
    // Albums with a description show it; everything else shows its number of songs.
    const bool isDescribed = collection.album && !collection.album->description.empty();
    detail->SetText(isDescribed ? collection.album->description : SongCountText(collection));
    if (collection.album) price->SetText(collection.album->priceDiamond);
    // The position is not kept here because Refresh sets the scroll itself afterwards. Each
    // Refresh of this page therefore also folds an unfolded card.
    ShowAsCards(*list, collection.songs, false);
}

// For the analytics of songs that start here, and of videos.
void DiscoveryScrollview::TellPlace(const Collection* collection) {
    const auto session = player::GlobalService::Instance();
    const auto player = PlayerDataService::Instance();
    // Cleared first, so that on the shelves or a grid no place remains from a collection opened
    // before.
    session->ResetDiscoveryCache();
    // Search hits count as the section only while no page is open. An open collection wins over
    // the search text.
    const bool showsHits = player->BackUpStack.empty() && !IsBlank(player->SearchText);
    player->DiscoverySection = collection ? SectionOf(collection->kind) : showsHits ? "search" : "";
    if (!collection) return;
    const auto shelf = MakeShared<config::DiscoveryCateModel>();
    shelf->name = player->DiscoverySection;
    shelf->pos = static_cast<int>(collection->kind) + 1;
    session->SetDiscoverySubLoc(shelf, collection->name, collection->place);
    // BackupGrid is still set while songs are shown over a grid, which tells whether the player
    // came through the page with all of a kind.
    session->discoverySeeAllClicked = player->BackupGrid.has_value();
}

// ---- albums for diamonds

void DiscoveryScrollview::OnClickBuy() {
    const auto player = PlayerDataService::Instance();
    const auto& open = player->BackupSong;
    // Looked up again at the tap, so a page drawn before the album was bought or its songs were
    // opened cannot buy it now. IsForSale also guarantees that the album used below is there.
    const auto collection = open ? FindCollection(open->kind, open->id) : std::nullopt;
    if (!collection || !collection->IsForSale()) return;
    // A refusal is taken as a lack of diamonds and opens the shop, with nothing saved or logged.
    if (!player->BuySongPack(collection->album)) return ads::ShopPopup::OpenForLackOf(ads::ShopItemType::Diamond);
    player->ForceSave(true);
    player::GlobalService::Instance()->ReadyForSync(true);
    player::LogActionService::Instance()->logRubySpent(collection->album->priceDiamond,
                                                       player::RubySpendType::To_Purchase_Song);
    // This view listens to the message too, and its Refresh works out the buy button anew and
    // gives the list new cells. The unlock animation is asked of the cards after that call.
    MessageBus::Announce({MessageBusType::OnBuySong});
    for (const auto& card : list->Object()->GetAllInChildren<SongCardUGUI>()) card->PlayUnlockAnimation({});
}

}  // namespace songcards
