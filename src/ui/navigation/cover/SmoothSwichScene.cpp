/*
 * Fades one picture in and out over the screen and hangs scene changes on it. Fades go through one
 * helper, which first ends the fade before it, so the latest request wins. The coroutines wait a
 * frame before they touch the picture, while Hide and ShowNow act at once. Where the picture is
 * absent nothing fades, but callbacks still run.
 */
#include "ui/navigation/cover/SmoothSwichScene.h"

#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/cover/ChangeMainBG.h"
#include "ui/navigation/stack/SSSceneManager.h"

namespace navigation {

REGISTER_COMPONENT(SmoothSwichScene);

void SmoothSwichScene::Describe(TypeBuilder<SmoothSwichScene>& t) {
    using S = SmoothSwichScene;
    t.Base<SingletonMono>();
    t.Fields<&S::objBG, &S::BG, &S::changeMainBG>();
}

void SmoothSwichScene::OnCreate() { engine::Scenes::KeepAcrossScenes(Object()); }

void SmoothSwichScene::OnStart() {
    // Init marks the background as done, so its own OnStart does not scale it a second time.
    if (changeMainBG) changeMainBG->Init();
}

Ref<SpriteRenderer> SmoothSwichScene::Cover() const {
    return objBG ? objBG->GetComponent<SpriteRenderer>() : Ref<SpriteRenderer>();
}

namespace {

// One fade at a time, in real time: a game that stands still can be left, too.
Tween Fade(const Ref<SpriteRenderer>& cover, float alpha, float seconds) {
    // Ending the old fade also fires the callback of the Hide it belonged to.
    KillTweens(cover);
    // A disabled cover may still have alpha 1 and would flash up. An enabled one goes on from
    // where it is, say 0.6, without a jump.
    if (!cover->IsEnabled()) cover->SetAlpha(0);
    cover->SetEnabled(true);
    return FadeTo(cover, alpha, seconds).InRealTime();
}

}  // namespace

void SmoothSwichScene::Show(bool show, float fadeOut) { WaitAnim(show, fadeOut); }

Task<> SmoothSwichScene::WaitAnim(bool show, float time) {
    co_await NextFrame(LifeToken());
    const auto cover = Cover();
    if (!cover) co_return;
    if (show) {
        co_await Fade(cover, 1, 0.2f);
    } else if (cover->IsEnabled() && cover->color.a > 0) {
        // A cover that is only at 0.4 is made full first. The fade that follows is not awaited, so
        // this task ends while the cover is still fading out.
        cover->SetAlpha(1);
        Hide(time, {});
    } else {
        KillTweens(cover);
        cover->SetEnabled(false);
    }
}

void SmoothSwichScene::ShowFunc(OnFunctionStart func) { WaitAnimFunc(std::move(func)); }

Task<> SmoothSwichScene::WaitAnimFunc(OnFunctionStart func) {
    co_await NextFrame(LifeToken());
    if (const auto cover = Cover()) co_await Fade(cover, 1, 0.1f);
    func();
}

void SmoothSwichScene::Hide(float time, Callback<> callback) {
    const auto cover = Cover();
    if (!cover) return callback();
    // The callback also comes when another fade takes over.
    Fade(cover, 0, time).OnComplete(this, [cover] { cover->SetEnabled(false); }).OnKill(this, [callback] {
        callback();
    });
}

void SmoothSwichScene::ShowNow(bool killTween) {
    const auto cover = Cover();
    if (!cover) return;
    cover->SetEnabled(true);
    cover->SetAlpha(1);
    if (killTween) KillTweens(cover);
}

void SmoothSwichScene::OffBG() {
    if (BG) BG->SetActive(false);
}

void SmoothSwichScene::MoveToGamePlay() { MoveThroughEmpty(Scenes::GamePlay, false); }
void SmoothSwichScene::ResetSongList() { MoveThroughEmpty(Scenes::MergeSceneUI_3, true); }

Task<> SmoothSwichScene::MoveThroughEmpty(Scenes scene, bool anew) {
    co_await WaitAnim(true, 0.2f);
    SceneManager::Instance()->OpenScene(Scenes::Empty);
    const Ref<SSSceneManager> stack = *SSSceneManager::m_Instance;
    // Done after the empty scene has been opened, so that the old screen is no longer the one in
    // front when it is destroyed.
    if (anew && stack) stack->DestroyScene(GetName(scene));
    co_await RealSeconds(2, LifeToken());
    SceneManager::Instance()->OpenScene(scene);
}

}  // namespace navigation
