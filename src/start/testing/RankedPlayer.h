// A returning player at home, with the stand-in behind him, for journeys through the rankings.
#pragma once
#include "engine/base/Random.h"
#include "player/SavedRecord.h"
#include "player/level/PlayerLevelModel.h"
#include "standin/testing/StandInForTests.h"
#include "start/testing/Phone.h"
#include "ui/home/journey/LevelTutorialSystem.h"

namespace app {

struct RankingServers {
    standin::StandInForTests servers;
};

class RankedPlayer : public RankingServers, public Phone {
public:
    ~RankedPlayer() {
        TurnOff();
        WallClock::Use({});
    }

    // As on another device: the servers stay what they are.
    bool Install(int level = 2) {
        TurnOff();
        Forget();
        KnowTheGame();
        app.emplace(TestApp::Options{.saves = saves});
        player::WriteSaved(player::PlayerLevelSaveData{.PlayerLevel = level, .MilestoneRewardsClaimed = {1, 2}},
                           player::PlayerLevelModel::SAVE_FILE_NAME);
        Settings::SetInt(home::LevelTutorialSystem::MAP_ONBOARD_TRIGGER_KEY, 1);
        Settings::Flush();
        return ComeHome();
    }
    bool ComeHome() {
        TurnOff();
        TurnOn();
        Random::Seed(++starts);  // or every device would draw the same user id
        WallClock::Use({[this] { return now; }, [](DateTime) { return Span(); }});
        const bool isThere = WaitFor("MergeSceneUI_3", 60);
        app->RunSeconds(1);
        return isThere;
    }
    static player::PlayerDataModel& Profile() { return *player::PlayerDataService::Instance()->GetPlayerData(); }

    DateTime now = DateTime(2027, 1, 7).AddDays(0.5).As(DateTime::Kind::Utc);  // a Thursday
    int starts = 0;
};

}  // namespace app
