/*
 * Runs a home screen of song rows and leads from a tapped row, or from the replay button, into the
 * game. OnStart does the work of one time, with the rows spawned a frame later, while OnEnable
 * repeats what may have changed while the screen was away: the last song, the tip, the row
 * contents and the message subscriptions. Taps on rows come back through the callbacks set in
 * SpawnSongsItem, pass the storage permission and end in Play, which hands the song to
 * GlobalService and opens the game scene. A single flag, set again by OnEnable, lets just one song
 * start per visit.
 */
#include "ui/home/legacy/HomeSceneController.h"

#include "ads/AdHelper.h"
#include "ads/shop/DiscountSongsService.h"
#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Random.h"
#include "engine/data/Settings.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "rankings/RankingsAtHome.h"
#include "rankings/friends/LeaderBoardHome.h"
#include "rankings/songs/LevelRankingService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/home/legacy/OlderShell.h"
#include "ui/navigation/SceneManager.h"
#include "ui/songs/legacy/SongItemView.h"
#include "ui/songs/legacy/SongRowActions.h"

namespace home {

using analytics::AnalyticsHelper;
using config::ConfigManager;
using navigation::SceneManager;

REGISTER_COMPONENT(LastPlayItem);
REGISTER_COMPONENT(HomeSceneController);

DEVELOPER_ENTRY("Older menus/First home", From::Home, [] { OpenUnlistedScreen("LegacyHome"); });

void LastPlayItem::Describe(TypeBuilder<LastPlayItem>& t) {
    t.Base<Component>();
    t.Field<&LastPlayItem::lbSongTitle>();
}

void LastPlayItem::SetModel(const Song& song) {
    // The exchange stores the new song and compares it with the old one in one step, so the label
    // is written only on a change. A null song clears the title.
    if (std::exchange(model, song) != song) lbSongTitle->SetText(song ? song->songName : "");
}

int UserCollectComparer::Compare(const config::UserCollectGrownModel& a, const config::UserCollectGrownModel& b) {
    // One crown weighs as much as 10000 stars, so crowns decide as long as totalStar stays below
    // that: 3 crowns and 20 stars give 30020, ahead of 2 crowns and 9999 stars with 29999. The sum
    // is 64 bits wide because 300000 crowns would already pass the range of a 32-bit int.
    const auto sum = [](const auto& player) { return int64_t{player.totalGrown} * 10000 + player.totalStar; };
    return sum(a) > sum(b) ? -1 : sum(a) < sum(b) ? 1 : 0;
}

void HomeSceneController::Describe(TypeBuilder<HomeSceneController>& t) {
    using H = HomeSceneController;
    t.Base<SSController>();
    t.Fields<&H::leaderBoardHome, &H::itemLastPlay, &H::uiTable, &H::rowTemplate, &H::filteredRowTemplate,
             &H::emptyPref, &H::ojbOnline, &H::anmController, &H::goLoginFacebook, &H::goInviteFriend, &H::TipsObj,
             &H::lbRubyFanpage, &H::lbTips>();
    t.Operations<&H::ReplayLastSong, &H::ShowRewardedVideo, &H::OnlineTap, &H::OnlineTapbelow,
                 &H::OpenCrossPromotionInHome, &H::OpenSetting, &H::OnClickLikeFanpage>();
}

// ---- life

void HomeSceneController::OnStart() {
    SSController::OnStart();
    ads::DiscountSongsService::Instance();
    if (!ConfigManager::Instance()->configs->enableTips) Show(TipsObj, false);
    // The rows come in a routine, so the lists are still empty when OnStart returns.
    RunRoutine(SpawnSoon());
    *instance = Ref<HomeSceneController>(this);
    rankings::LevelRankingService::Instance()->GetGlobalRankingData(false, 100, 0);
    rankings::RankingsAtHome::Instance()->OnHomeOpened();
}

void HomeSceneController::OnEnable() {
    CheckOnlineOn();
    if (lbRubyFanpage) lbRubyFanpage->SetText("");
    app::MessageBus::Subscribe(app::MessageBusType::LogedIntoServer,
                               {this, &HomeSceneController::OnLoggedinStatusChanged});
    SSController::OnEnable();
    anmController->SetTrigger("showtoright");
    // The handler is dropped after one scene change. OnDisable removes it as well, for the case
    // that the screen is disabled without one.
    SceneManager::Instance()->onSceneChange.AddOnce(this, &HomeSceneController::OnSceneChange);
    // Play clears this flag when a song starts, so without this line no song could be started
    // after coming back from the game.
    shouldProcessSongItemClick = true;
    const auto settings = ConfigManager::Instance()->configs;
    // The list must not be empty before one key is picked from it, and the label itself may be
    // none.
    if (settings->enableTips && !settings->tipsKey.empty() && lbTips)
        lbTips->SetTextKey(Random::Pick(settings->tipsKey));
    RefreshLoginButton();
    itemLastPlay->SetModel(LastSong());
    leaderBoardHome->SetActive();
    // Before SpawnSongsItem has run this loops over empty lists. On later visits it brings the
    // existing rows up to date.
    refeshItem();
}

void HomeSceneController::OnDisable() {
    if (const auto scenes = SceneManager::Instance())
        scenes->onSceneChange.Remove(this, &HomeSceneController::OnSceneChange);
    // Names the same object and method as the subscription in OnEnable, which is what ties the two
    // together.
    app::MessageBus::Unsubscribe(app::MessageBusType::LogedIntoServer,
                                 {this, &HomeSceneController::OnLoggedinStatusChanged});
}

void HomeSceneController::OnKeyBack() {
    SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3, {}, true);
}

void HomeSceneController::CheckOnlineOn() {
    ojbOnline->SetActive(ConfigManager::Instance()->configsFrb->onlineChallenge);
}

void HomeSceneController::RefreshLoginButton() {
    // The same pair is set whatever the login state is, then the list is laid out again.
    Show(goLoginFacebook, false);
    Show(goInviteFriend, true);
    RefreshListView();
}

void HomeSceneController::OnLoggedinStatusChanged(const app::Message&) {
    RefreshLoginButton();
    rankings::LevelRankingService::Instance()->GetGlobalRankingData(true, 100, 0);
}

// ---- rows

Routine HomeSceneController::SpawnSoon() {
    // One frame passes before the rows are made and another before they are laid out, so the
    // layout runs on rows that have already been through a frame.
    co_await NextFrame();
    SpawnSongsItem();
    co_await NextFrame();
    RefreshListView();
}

// Nothing is cleared here, so a second call would add all rows again. SpawnSoon calls it once per
// start.
void HomeSceneController::SpawnSongsItem() {
    const auto catalogue = ConfigManager::Instance()->configSongData();
    // An unset value reads as -1 and, like 0, picks rowTemplate. From 1 upwards the filtered
    // template is used, for hot and new songs alike.
    const auto original = Settings::GetInt("CACHE_AB_TEST_SONGLIST", -1) < 1 ? rowTemplate : filteredRowTemplate;
    int number = 0;
    // The number runs on through both lists: after 3 hot songs the first new song gets 4. A song
    // that is in both lists gets two rows.
    const auto spawn = [&](const Song& song) {
        const auto row = Instantiate(original, uiTable->Object());
        row->SetIndex(++number);
        row->SetModel(song);
        row->OnSongSelected = {this, &HomeSceneController::OnSongItemClicked};
        row->OnTryToBuySong = {this, &HomeSceneController::OnTryToBuySong};
        row->RefreshItemView();
        return row;
    };
    for (const auto& song : catalogue->GetAllHotSong()) listHotSongItems.push_back(spawn(song));
    for (const auto& song : catalogue->GetAllNewSong()) listNewSongItems.push_back(spawn(song));
    // Made after the song rows, so that it follows them under the table.
    Instantiate(emptyPref, uiTable->Object())->SetActive(true);
}

void HomeSceneController::RefreshListView() { uiTable->LayoutNow(); }

void HomeSceneController::refeshItem() {
    // Pointers, because a braced list of the vectors themselves would copy both.
    for (const auto* rows : {&listHotSongItems, &listNewSongItems})
        for (const auto& row : *rows) row->RefreshItemView();
}

// Looks up the last played song by its two ids. With no such record, or when the catalogue no
// longer has the song, the first song in the record list stands in, and with that list empty the
// result is null, which both callers accept.
HomeSceneController::Song HomeSceneController::LastSong() {
    const auto catalogue = ConfigManager::Instance()->configSongData();
    if (const auto last = player::PlayerDataService::Instance()->GetPlayerData()->LastSongPlayNewID())
        if (const auto song = catalogue->GetSongDataItemById(last->id, last->lykId)) return song;
    return catalogue->GetAllSongInRecord().empty() ? nullptr : catalogue->GetAllSongInRecord().front();
}

// ---- the player

void HomeSceneController::OnSongItemClicked(Song song) {
    // The callback holds its own share of the song, so the song lives on until the callback has
    // run.
    songcards::WithStoragePermission({this, [this, song] { PlaySong(song); }});
}

void HomeSceneController::ReplayLastSong() {
    songcards::WithStoragePermission({this, [this] {
                                          app::LogV2::Log("Calling ReplayLastSong");
                                          AnalyticsHelper::LogClickItem("Replay last song");
                                          // Replay passes a fixed theme, whereas a tapped row goes
                                          // through PlaySong with the song's own ActionPhase.
                                          if (const auto song = LastSong()) Play(song, "DEFAULT");
                                      }});
}

void HomeSceneController::Play(const Song& song, const std::string& theme) {
    // Reads the flag and clears it in one step. Of two quick taps the first goes on and the second
    // returns here, until OnEnable sets the flag again.
    if (!std::exchange(shouldProcessSongItemClick, false)) return;
    // The song has to be set before the scene is opened, as OpenScene is given no song.
    player::GlobalService::Instance()->SetSongToPlay(song, theme, player::GAME_PLAY_MODE::NORMAL, "");
    SceneManager::Instance()->OpenScene(navigation::Scenes::GamePlay);
}

void HomeSceneController::OnTryToBuySong(Row row) {
    // A song that is not for sale leaves the row as it is. Every other outcome draws it again.
    if (songcards::BuySongOfRow(row->Model(), "") != songcards::RowPurchase::NotForSale) row->RefreshView();
}

void HomeSceneController::ShowRewardedVideo() {
    AnalyticsHelper::LogClickItem("Reward ads in HOME");
    ads::AdHelper::ShowRewardedVideoAds(ads::TypeReward::Ruby, "HomeScene", "");
}

void HomeSceneController::OpenBattle(const std::string& from) {
    SceneManager::Instance()->OpenScene(navigation::Scenes::RoomPlayer);
    AnalyticsHelper::LogNormalAnalytic("MP Player Battle", "From", from);
}

void HomeSceneController::OpenCrossPromotionInHome() {
    SceneManager::Instance()->OpenPopup(navigation::Scenes::CrossPromotionPopup);
}

}  // namespace home
