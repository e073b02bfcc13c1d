// The screen of the weekly challenge, inside the hub: the week's songs, the board, and below it the player's own row.
// Until the controller has the time and the bots, it says that it waits. Template: "Prefabs/WeeklyChallenge".
#pragma once
#include "events/hub/EventChallengeViewBase.h"
#include "events/weekly/WeeklyChallengeCarouselView.h"

namespace engine {
class ListRow;
class ListView;
}  // namespace engine

namespace events {

class WeeklyChallengeMainUI : public EventChallengeViewBase {
public:
    events::EventChallengeType EventChallengeType() const override { return EventChallengeType::WeeklyChallenge; }
    void Init(const Value& data) override;  // once, with the controller's song list
    void Open() override;
    bool ShowNotification() const override { return WeeklyChallengeController::CheckFirstOpen(); }
    void ShowWeeklyChallengeInfo();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { infoPanel->SetActive(false); }
    static void Describe(TypeBuilder<WeeklyChallengeMainUI>& t);

private:
    Routine InitWhenReady();
    void ShowNextSong();
    void ShowSong(int index);
    void ShowBoard();
    Ref<ListRow> MakeRow(int index);

    Ref<Button> backButton, infoButton, infoCloseButton;
    Ref<WeeklyChallengeCarouselView> carousel;
    Ref<Label> songName, artistName, bestScore;
    Ref<rankings::LeaderboardItem> ownRow;
    Ref<ListView> leaderboard;
    Ref<SceneObject> infoPanel, infoSheet, loadingIndicator, content, songPart;

    std::vector<WeeklyChallengeSongData> songList;
    std::vector<WeeklyChallengeController::Row> rows;
    bool initialized = false;
    bool isOpened = false;
};

}  // namespace events
