// Counts what a player does, and chooses three buttons for his result screen. Only for players in the test
// AB_VAKT_GROUP, from a day after its first check on; their option says how the buttons are chosen:
//
//     0  by the model in the cloud, whose answer counts at the next call      1  by chance, once
//     2  by chance, each time                                                 3  the same, without waiting a day
//
// Buttons are 0 sign-in, 2 a video for diamonds, 3 duels, 4 the song's ranking. It stands with AswPOST on a kept object
// of the first scene; without that nothing is sent.
#pragma once
#include "analytics/Room.h"
#include "analytics/personalisation/VAKTModel.h"
#include "app/Singletons.h"
#include "engine/base/DateTime.h"
#include "engine/base/Dictionary.h"
#include "engine/base/Value.h"

namespace analytics {

class VAKTAnalytics : public app::MonoSingleton<VAKTAnalytics> {
public:
    using Choice = std::vector<int>;
    using Parameters = Dictionary<std::string, Value>;

    static constexpr auto VAKT_DATA_LOCAL = "VAKT_DATA_LOCAL";  // the record's file
    static constexpr auto TIME_LEFT_FOR_VAKT = "TIME_LEFT_FOR_VAKT", VAKT_DATA_SERVER = "VAKT_DATA_SERVER",
                          VAKT_IS_BATTLE_MODE_PLAY = "VAKT_IS_BATTLE_MODE_PLAY",
                          VAKT_IS_LEADERBOARD_SONG_CLICK = "VAKT_IS_LEADERBOARD_SONG_CLICK",
                          ListCacheData = "VAKT_CACHE_LIST", VAKT_GROUP_2_DATA = "VAKT_GROUP_2_DATA";
    static constexpr int FB_LOGIN_INDEX = 0, Leadboard_INDEX = 4;

    static void CountEvent(const std::string& name, const Parameters& parameters);  // never throws
    static void SetBattleModePlay();
    static void SetLeadboardSong_click();

    // Called at once, with none where the ordinary buttons are to stay; not at all for a player outside the test.
    void GetData(const Callback<std::optional<Choice>>& result);
    void OnCompleteGetDataAws(std::optional<std::string> answer);
    // The best three of the model's scores, with only one of sign-in and ranking; none for fewer than five scores.
    static std::optional<Choice> GetIndexTop3(const std::vector<float>& scores);

    VAKTModel* Record();  // none outside the test, and in a run that found an empty file
    bool isVAKTEnable() { return Record() && CheckTimePass() > 23; }
    static int CheckTimePass();  // whole hours since the first call ever
    void Save();

    void OnPauseApp(bool paused) override;
    void OnDisable() override { Save(); }
    static void Describe(TypeBuilder<VAKTAnalytics>& t) { t.Base<MonoSingleton>(); }

private:
    static std::string ValidateFirebaseName(const std::string& name, const Parameters& parameters);
    void LogEngagement();
    void SendData();
    static Choice getListRandom();
    Choice KeptRandomChoice();

    std::optional<VAKTModel> vaktModel;
    VAKTServerData vaktServerData;  // the last answer
    bool isLoaded = false;
    Choice indexTop3Item{0, 2, 3};
    DateTime timeStart = DateTime::UtcNow();  // of the seconds that are not counted yet
};

}  // namespace analytics
