/*
 * Shows the challenge cards and starts a challenge or its daily board from them. A card first
 * fills its labels from the settings; the list then asks the cloud twice, for the player's and for
 * the world's scores, and writes each answer to the cards and back to the settings. The name of a
 * card's object ties it all together: it is the key in the saved record, in the cloud's answers
 * and in the request for the daily board.
 */
#include "rankings/challenges/ChallengeListView.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "engine/device/CloudFunctions.h"
#include "engine/device/Device.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "rankings/OwnPlayer.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/navigation/SceneManager.h"
#include "ui/songs/legacy/SongRowActions.h"

namespace rankings {

using app::LogV2;
using config::GameConst;

REGISTER_COMPONENT(ChallengeItemView_UI);
REGISTER_COMPONENT(ChallengeListView);

namespace {

std::string ScoreLine(const char* lineKey, const char* noneKey, const std::string& score) {
    const auto line = Localization::Get(lineKey);
    const auto value = score.empty() || score == "0" ? Localization::Get(noneKey) : score;
    // Both "Best: [score]" and "Best: " give "Best: 950" for a score of 950, because a text
    // without the placeholder gets the value at its end.
    return line.find("[score]") == line.npos ? line + value : Replace(line, "[score]", value);
}

}  // namespace

// ---- a card

void ChallengeItemView_UI::Describe(TypeBuilder<ChallengeItemView_UI>& t) {
    using C = ChallengeItemView_UI;
    t.Base<Component>();
    t.Fields<&C::itemMode, &C::typeSong, &C::lbWordBestValue, &C::lbYourBest, &C::popupScene>();
    t.Operations<&C::OnChallengeButtonClicked, &C::OpenDailyLeaderBoard, &C::OpenSpecifiedPopup>();
}

// What is saved shows until the server has answered.
void ChallengeItemView_UI::OnEnable() {
    const auto saved = [this](const char* key) {
        // With nothing saved a default record stands in, whose 0 makes ScoreLine show the text for
        // no score.
        return ToText(ChallengeBestScore::Saved(key).value_or(ChallengeBestScore()).GetScoreByName(Object()->Name()));
    };
    SetYouBestScore(saved(GameConst::LOCAL_CHALLENGE_MYSCORE));
    SetWordBestScore(saved(GameConst::LOCAL_CHALLENGE_WORLDSCORE));
}

void ChallengeItemView_UI::SetWordBestScore(const std::string& score) {
    lbWordBestValue->SetText(ScoreLine("132", "133", score));
}

void ChallengeItemView_UI::SetYouBestScore(const std::string& score) {
    lbYourBest->SetText(ScoreLine("134", "135", score));
}

void ChallengeItemView_UI::OnChallengeButtonClicked() {
    // PlaySong is handed over as a callback and not called here, since the permission may have to
    // be asked for first.
    songcards::WithStoragePermission({this, &ChallengeItemView_UI::PlaySong});
}

void ChallengeItemView_UI::PlaySong() {
    const auto song = config::ConfigManager::Instance()->configSongData()->GetSongDataItemById(typeSong);
    // Leaves before anything is logged as played or the scene changes.
    if (!song) return LogV2::LogError("The challenge's song is not in the catalogue: " + typeSong);
    // Not awaited, so the song starts without waiting for the cloud.
    GetTotalUser(Object()->Name());
    analytics::AnalyticsHelper::LogEventChallenge(itemMode);
    // The song and the mode are set before the scene change is asked for, so that they are in
    // place when the main game opens.
    player::GlobalService::Instance()->SetSongToPlay(song, song->ActionPhase, itemMode, "", "");
    navigation::SceneManager::Instance()->SetSmoothChangeToMainGame();
    analytics::AnalyticsHelper::LogNormalAnalytic("Challenge_play");
}

Task<> ChallengeItemView_UI::GetTotalUser(std::string challenge) {
    const auto parameters = Json::Object({{"challengeType", challenge}});
    const auto answer = co_await CloudFunctions::Current().Call("GetTotalUser", parameters).With(LifeToken());
    if (!answer.error.empty()) co_return LogV2::LogError("GetTotalUser er ");
    if (const auto list = *ChallengeListView::Instance) list->currentTotalUser = 100000;
}

void ChallengeItemView_UI::OpenDailyLeaderBoard() {
    // Must be set before the popup opens, because DailyLeaderBoardPopup reads it as soon as it is
    // enabled to know which challenge to ask for.
    ChallengeListView::Instance->keyChallenge = Object()->Name();
    OpenSpecifiedPopup();
}

void ChallengeItemView_UI::OpenSpecifiedPopup() { navigation::SceneManager::Instance()->OpenPopup(popupScene); }

void ChallengeItemView_UI::showLeaderBoard(const Json& map) {
    for (const auto& [key, records] : map.Members()) {
        LogV2::Log(key);
        for (const auto& record : records.Items())
            LogV2::Log("device_id " + record["device_id"].ToText() + "- score: " + record["score"].ToText());
    }
}

// ---- the list

void ChallengeListView::Describe(TypeBuilder<ChallengeListView>& t) {
    t.Base<Component>();
    t.Field<&ChallengeListView::listItemData>();
}

void ChallengeListView::OnStart() {
    const auto today = DateTime::UtcNow();
    // The day is taken in UTC and written without leading zeros, so month 3 and day 5 end the text
    // as "3/5". Whatever compares with it needs the same form.
    Settings::SetText("CheckReward", Format("{0}/{1}/{2}", today.Year(), today.Month(), today.Day()));
}

void ChallengeListView::OnEnable() {
    // The two requests run side by side. Each has its own labels and its own settings key, so it
    // does not matter which answer comes first.
    AskForScores(false);
    AskForScores(true);
}

Task<> ChallengeListView::AskForScores(bool isWorld) {
    // The player's scores are looked up by device and Facebook id; the world's need neither.
    auto parameters = isWorld ? Json::Object()
                              : Json::Object({{"device_id", Device().id}, {"facebook_id", OwnProfile().facebook_id}});
    parameters.Set("challengeTypes", Json::List({"beginner", "skilled", "master"}));
    const auto answer = co_await CloudFunctions::Current()
                            .Call(isWorld ? "GetWordBestScore" : "GetMyScore", parameters)
                            .With(LifeToken());
    // On failure the cards keep the texts they already show, and the saved scores stay as they
    // were.
    if (!answer.result.IsObject()) co_return LogV2::LogError(isWorld ? "GetWordBestScore" : "GetMyScore error");

    ChallengeBestScore best;
    for (const auto& card : listItemData) {
        const auto& name = card->Object()->Name();
        // A challenge that the answer does not name leaves its card's text alone.
        const auto* told = answer.result.Find(name);
        if (!told) continue;
        // The two answers differ in shape. The world's holds a list for each challenge, whose
        // first record carries the score, as in {"skilled": [{"score": 950}]}; the player's holds
        // the bare score, as in {"skilled": 420}. Text that is no number counts as 0, which the
        // card shows as no score.
        const int score = ParseInt((isWorld ? (*told)[0]["score"] : *told).ToText()).value_or(0);
        best.SetScoreByName(name, score);
        isWorld ? card->SetWordBestScore(ToText(score)) : card->SetYouBestScore(ToText(score));
    }
    // Stored under the same keys that a card's OnEnable reads, so the next visit starts with these
    // scores.
    Settings::SetText(isWorld ? GameConst::LOCAL_CHALLENGE_WORLDSCORE : GameConst::LOCAL_CHALLENGE_MYSCORE,
                      WriteRecord(best));
}

}  // namespace rankings
