// A cover over the whole screen, behind which one screen makes way for the next: who leaves fades it in, who has
// appeared fades it out.
//
//     SmoothSwichScene::Instance()->Show(true, 0.2f);       ... then SceneManager opens the next screen, which calls
//     SmoothSwichScene::Instance()->Show(false, 0.2f);
//
// It outlives all scenes.
#pragma once
#include "app/Singletons.h"
#include "engine/task/Task.h"
#include "ui/navigation/Scenes.h"

namespace engine {
class SpriteRenderer;
}

namespace navigation {

class ChangeMainBG;

class SmoothSwichScene : public app::SingletonMono<SmoothSwichScene> {
public:
    using OnFunctionStart = Callback<>;

    Ref<SceneObject> objBG;  // with the picture that covers everything
    Ref<SceneObject> BG;
    Ref<ChangeMainBG> changeMainBG;

    // From the next frame on. Covering always takes 0.2 s, uncovering `fadeOut`.
    void Show(bool show, float fadeOut);
    void ShowFunc(OnFunctionStart func);  // covers, then calls
    void Hide(float time, Callback<> callback);
    void ShowNow(bool killTween);
    void OffBG();

    // Whole changes by way of an empty scene: to the song, and home, which is built anew.
    void MoveToGamePlay();
    void ResetSongList();

    Task<> WaitAnim(bool show, float time);
    Task<> WaitAnimFunc(OnFunctionStart func);

    void OnCreate() override;
    void OnStart() override;
    static void Describe(TypeBuilder<SmoothSwichScene>& t);

private:
    Ref<SpriteRenderer> Cover() const;
    Task<> MoveThroughEmpty(Scenes scene, bool anew);
};

}  // namespace navigation
