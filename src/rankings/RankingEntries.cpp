// The developers' ways to the ranking screens, with sample data where a screen needs some.
#include "config/ConfigManager.h"
#include "devtools/DeveloperEntry.h"
#include "player/session/UserProfileServices.h"
#include "rankings/boards/LeaderboardServices.h"
#include "rankings/challenges/DailyLeaderBoardPopup.h"
#include "rankings/chart/ChartCells.h"
#include "rankings/friends/ItemLeaderBoard.h"
#include "rankings/friends/LeaderBoardHome.h"
#include "rankings/songs/LevelRankingService.h"
#include "rankings/tournaments/TournamentRewardPopup.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/stack/SSSceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace rankings {

using navigation::PopupID;
using navigation::SceneManager;
using navigation::SV_Root;

namespace {

// Looked up at each call, so the catalogue has to be ready when an entry is run, not when it is
// registered.
auto SampleSong() { return config::ConfigManager::Instance()->configSongData()->GetSongDataItemById(1); }

// The nested assignments fill two fields each: "Bot Alder" with 12 crowns gets the id "bot_Bot
// Alder", 12 crowns and 36 stars.
Shared<OnePlayerRankingData> SampleFriend(const std::string& name, int crowns) {
    const auto player = MakeShared<OnePlayerRankingData>();
    player->id = "bot_" + (player->name = name);
    player->level = 3;
    player->totalStar = 3 * (player->totalCrown = crowns);
    return player;
}

// For scenes that have no number.
void PopUpScene(const std::string& name, Value data = {}) {
    (*navigation::SSSceneManager::m_Instance)->PopUp(name, std::move(data));
    // The scene is opened by name through the other manager, so the count of open popups is raised
    // here by hand.
    ++SceneManager::Instance()->popUpActive;
}

// Thirty bots are listed from 30 stars down to 1, already in the order of a ranking, with avatars
// numbered 1 to 7. The player's 20 stars leave ten bots ahead of him and put him level with Bot
// 20.
void ShowSampleRankUp() {
    LeaderboardServices::Board board;
    for (int stars = 30; stars > 0; --stars)
        board.push_back({ToText(stars),
                         Format("Bot {0}", stars),
                         Format("avatar_{0}", stars % 7 + 1),
                         "us",
                         {.level = 3, .star = stars}});
    const LeaderboardServices::LeaderboardItem own{
        player::UserProfileServices::Instance()->FirebaseId(), "You", "", "us", {.star = 20}};
    // The result is dereferenced at once, so the board, his stars and the last argument must be
    // kept such that a rank-up is found.
    SV_Root::Instance()->LoadPopup(PopupID::LeaderboardRankupPopup, *LeaderboardServices::FindRankUp(board, own, 14));
}

}  // namespace

// Fills the widgets of the scene "RankingWidgets", which no screen holds.
class RankingWidgetSamples : public Component {
public:
    void OnStart() override {
        const auto service = LevelRankingService::Instance();
        // Has to come before the loop, which puts playerMe into each list.
        service->LoadPlayerMe();
        for (const auto& panel : Object()->GetAllInChildren<LeaderBoardHome>()) {
            if (panel->Object()->GetInParents<ItemLeaderBoard>()) continue;  // it shows the prompt
            // Switched by hand from the login prompt to the list, so that the samples show without
            // a sign-in.
            panel->login->SetActive(false);
            panel->data->SetActive(true);
            panel->RefeshListUser({SampleFriend("Bot Alder", 12), SampleFriend("Bot Heron", 9), service->playerMe});
        }
        // Ranks count up from 2 while the previous ones repeat in fours, so the first four marks
        // show each case: 2 from 21 and 3 from 6 are rises, 4 from 1 is a fall, and 5 from 5
        // stays.
        for (int rank = 0; const auto& mark : Object()->GetAllInChildren<ItemChartControll>()) {
            mark->SetData({.rank = rank + 2, .previous = std::array{21, 6, 1, 5}[rank % 4]});
            ++rank;
        }
        Object()->GetInChildren<lblChart>()->SetUp({});
        Object()->GetInChildren<DailyLeaderBoardItem>()->InitUI(2, MakeShared<config::UserCollectChallengeModel>());
    }
    static void Describe(TypeBuilder<RankingWidgetSamples>& t) { t.Base<Component>(); }
};
REGISTER_COMPONENT(RankingWidgetSamples);

DEVELOPER_ENTRY("Rankings/Tournament", From::Home, [] { SV_Root::Instance()->LoadScreen(PopupID::TournamentPopup); });
DEVELOPER_ENTRY("Rankings/Tournament reward", From::Home, [] {
    using enum player::QuestRewardType;
    TournamentRewardPopup::Open({{SONG_SHARD, 5}, {SHIELD, 2}}, 7);
});
DEVELOPER_ENTRY("Rankings/Rank-up", From::Home, ShowSampleRankUp);
DEVELOPER_ENTRY("Rankings/Crowns", From::Home, [] { SV_Root::Instance()->LoadScreen(PopupID::LeaderboardPopup); });
DEVELOPER_ENTRY("Rankings/Song", From::Home,
                [] { SceneManager::Instance()->OpenPopup(navigation::Scenes::LevelRanking, SampleSong()); });
// SampleFriend makes the stars from the crowns, so 0 crowns gives a friend with neither.
DEVELOPER_ENTRY("Rankings/Passed a friend", From::Home, [] {
    SceneManager::Instance()->OpenPopup(navigation::Scenes::DefeatFriendPopup, SampleFriend("Bot Alder", 0));
});
DEVELOPER_ENTRY("Rankings/Challenges", From::Home, [] { devtools::OpenSandbox("RankingChallenges"); });
DEVELOPER_ENTRY("Rankings/Older song", From::Home, [] { PopUpScene("LevelRanking2", SampleSong()); });
DEVELOPER_ENTRY("Rankings/Older crowns", From::Home, [] { PopUpScene("LeaderBoardAvatar2"); });
DEVELOPER_ENTRY("Rankings/Older popup", From::Home, [] { PopUpScene("OlderLeaderboard"); });
// The sandbox in which RankingWidgetSamples fills the widgets as it starts.
DEVELOPER_ENTRY("Rankings/Widgets", From::Home, [] { devtools::OpenSandbox("RankingWidgets"); });

}  // namespace rankings
