// The note mode's own offer to continue a lost run, for a video or for diamonds, while eight seconds run out. It tells
// how near the best score or the next star is. Its data is the scene's NoteSceneController. The first answer is final:
// whatever comes after it, a second tap or a late video, does nothing and costs nothing.
#pragma once
#include "app/MessageBus.h"
#include "notemode/scenes/NoteSceneController.h"

namespace engine {
class AnimationClip;
class ClipPlayer;
}  // namespace engine
namespace home {
class CountdownView;
}

namespace notemode {

class RecordView;

class ContinuePopUpControllerSyncOp3 : public navigation::SSController {
public:
    Ref<home::CountdownView> countdown;
    Ref<SceneObject> option1, option2;  // the answers of the first two continues, and of later ones
    Ref<Label> lbPriceToContinue, lbPriceToContinueOp2;
    Ref<RecordView> starView, crownView;
    Ref<Label> lbSupportiveMessage, lbEncourageMessage;
    Ref<SceneObject> objPup1, objPup2;  // optional: the first page, and the one that asks again at the back key
    Ref<ClipPlayer> animationController;
    Asset<AnimationClip> animationShow;

    void ContinueGame();  // for diamonds
    void ShowVideoReward();
    void FinishGame();

    void OnSet(const Value& data) override;
    void OnKeyBack() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<ContinuePopUpControllerSyncOp3>& t);

private:
    bool CanGoOn() const { return maingame && !endGame && !continueTap; }
    void StartCountDown();
    void ShowFullOption(bool isFull) const;
    void ShowHowNear() const;
    void TurnToPage(int page) const;
    void RefeshPoup() const;
    void ShowVideoRewardSuccess(const app::Message&);
    void GoOn(const char* event, const char* improvedEvent);

    Ref<NoteSceneController> maingame;
    int priceToContinue = 0;
    bool endGame = false, continueTap = false;
    int turnClick = 0;  // of the back key
};

}  // namespace notemode
