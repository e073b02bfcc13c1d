// Shows the songs that the player's place in the past week has won; they are his already. It is opened with
// WeeklyChallengeRewardData.
#pragma once
#include "events/ChallengeSongs.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Button;
class Label;
class ListRow;
class ListView;
}  // namespace engine

namespace events {

class WeeklyChallengeRewardPopup : public navigation::SVView {
public:
    void SetUpData(std::vector<ChallengeSongs::Song> songs, int rank);
    void PlayRewardSong();

    void OnSet(const Value& data) override;
    void OnCreate() override;
    void OnStart() override;
    static void Describe(TypeBuilder<WeeklyChallengeRewardPopup>& t);

private:
    void ShowSongs();
    Ref<ListRow> MakeRow(int index);

    Ref<ListView> rewardList;
    Ref<SceneObject> rewardArea;
    Ref<Label> bodyText;
    Ref<Button> closeButton, laterButton, playNextButton;
    std::vector<ChallengeSongs::Song> rewardSongs;
};

}  // namespace events
