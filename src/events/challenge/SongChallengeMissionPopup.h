// The goals of the song challenge: songs of a difficulty to play, and stars to win on them, anywhere in the game. Each
// leads to those songs in Discover, and the way home after the song leads back to the challenge.
// It is opened with the container that has the challenge's controller.
#pragma once
#include "app/MessageBus.h"
#include "events/challenge/SongChallengeController.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Button;
class Label;
class ListRow;
class ListView;
class Slider;
}  // namespace engine
namespace navigation {
class VisualState;
}

namespace events {

struct SongChallengeMissionData {
    int CurrentProgress = 0, FinalValue = 0;
    std::string DescriptionText;
    std::string PlayListNavigationID;  // a difficulty
};

class SongChallengeMissionItem : public Component {
public:
    Ref<SongChallengeController> _songChallengeController;

    void SetModel(SongChallengeMissionData model, int place);

    void OnCreate() override;
    static void Describe(TypeBuilder<SongChallengeMissionItem>& t);

private:
    void OnStartClick();

    Ref<Slider> _progressSlider;
    Ref<Label> _progressText, _descriptionText;
    Ref<Button> _startButton;
    Ref<navigation::VisualState> _visualState;  // open, completed
    SongChallengeMissionData _model;
    int slot = 0;
};

class SongChallengeMissionPopup : public navigation::SVView {
public:
    static std::vector<SongChallengeMissionData> Missions();  // the open ones first

    bool InstantNewWhenGet() const override { return true; }
    void OnSet(const Value& data) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<SongChallengeMissionPopup>& t);

private:
    Ref<ListRow> MakeRow(int index);
    void OnNavigate(const app::Message&) { OnClose(); }

    Ref<ListView> _itemListView;
    Ref<Button> _closeButton;
    Ref<SongChallengeController> controller;
    std::vector<SongChallengeMissionData> _missionData;
};

}  // namespace events
