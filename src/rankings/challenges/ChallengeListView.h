// The cards of the three fixed challenges, with the player's and the world's best score; its template is
// "rankings/challenge_list". A card's object is named for its challenge: "beginner", "skilled" or "master".
#pragma once
#include "engine/data/Json.h"
#include "engine/ui/Label.h"
#include "rankings/challenges/ChallengeBestScore.h"
#include "ui/navigation/Scenes.h"

namespace rankings {

class ChallengeItemView_UI : public Component {
public:
    void OnChallengeButtonClicked();  // asks for the storage permission where it lacks
    void PlaySong();
    void OpenDailyLeaderBoard();
    void OpenSpecifiedPopup();
    // "" and "0" stand for a score that there is not.
    void SetWordBestScore(const std::string& score);
    void SetYouBestScore(const std::string& score);
    Task<> GetTotalUser(std::string challenge);
    static void showLeaderBoard(const Json& map);  // into the log

    void OnEnable() override;
    static void Describe(TypeBuilder<ChallengeItemView_UI>& t);

private:
    player::GAME_PLAY_MODE itemMode = player::GAME_PLAY_MODE::CHALLENGE_BEGINNER;
    std::string typeSong;  // a song's id
    Ref<Label> lbWordBestValue, lbYourBest;
    navigation::Scenes popupScene = navigation::Scenes::DailyLeaderBoard;
};

class ChallengeListView : public Component {
public:
    static inline Static<Ref<ChallengeListView>> Instance;

    std::string keyChallenge;  // whose daily board was asked for last
    int currentTotalUser = -1;

    void OnCreate() override { Instance = Ref<ChallengeListView>(this); }
    void OnStart() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<ChallengeListView>& t);

private:
    Task<> AskForScores(bool isWorld);

    std::vector<Ref<ChallengeItemView_UI>> listItemData;
};

}  // namespace rankings
