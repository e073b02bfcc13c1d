// The tile that the player taps to begin a song. It waits in a lane with its flame on the hit line, asks the core to
// start, and hides when the game has started. In theme choosers the same tile is a preview that unlocks its theme.
// Each theme brings its own; kinds override placing, click and idle effect.
#pragma once
#include "engine/base/Color.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"
#include "gameplay/core/TileSet.h"

namespace engine {
class Camera;
class Canvas;
class CanvasGroup;
class Label;
}  // namespace engine
namespace app {
struct Message;
}
namespace themes {
class CosmeticController;
class IThemeManager;
}  // namespace themes
namespace navigation {
class VisualState;
}

namespace gameplay {

class GamePlayCore;
class StartNoteIdleFX;

class TileStart : public Component, public PointerClickHandler {
public:
    // A run begins from a checkpoint: with this star and score.
    [[clang::no_destroy]] static inline Event<int, int> onBeginStartInCheckpoint;
    [[clang::no_destroy]] static inline Event<int, int> onStartInCheckPoint;
    [[clang::no_destroy]] static inline Event<> onStartNormal;  // a start tile hides

    Ref<Canvas> UI;
    Ref<SpriteRenderer> sprite;
    Ref<SpriteRenderer> tileGlossIceRenderer;
    Ref<SceneObject> SprStart;  // what moves on it
    Ref<SceneObject> bottomDot;
    Ref<Label> textStart;  // the first text of the canvas
    Ref<Label> textUnlock;
    int lane = 0;
    SelectionThemeV2Data selectionThemeV2Data;
    Ref<navigation::VisualState> stateTypeSelectionTheme;  // the badge that tells what it costs
    bool bIsTileForPreviewUnlock = false;
    Callback<> OnTapUnlockTheme;

    void OnEnable() override;
    void OnDisable() override;
    void OnStart() override;
    void OnPointerClick(const PointerEvent& event) override;
    virtual void InitIdleFx(const Ref<StartNoteIdleFX>& idleFx);
    virtual void ShowAtLane(int newLane);
    void FollowLanes();
    virtual void OnGameStart(int loop);
    virtual void SetLane(int newLane);
    virtual void PlayAfterClickFX();
    virtual void Hide();
    virtual void HideAdsStateUnlock();

    void Reset();  // shown again, for another run
    void ToggleInteractableState(bool state);
    bool CheckConditionToStart() const { return _isVisible; }
    void SetCam(const Ref<Camera>& camera);
    void SetTextColor(Color color);
    void ShowRandomLane();
    void OnCreativeThemeChange(const app::Message& message);

    // As a preview, with the icon of a video on it.
    void InitForUnlockTheme(Callback<> onClick, const Ref<SceneObject>& videoIcon);
    void SwitchStateTile(bool isPreview);
    void LoadAdIcon();

    // Where players are asked to choose a theme.
    void UpdateUIThemeSelectionV2();
    void UnlockSelectionThemeV2(const app::Message& message);
    void WatchAdsSelectionThemeV2();

    static void Describe(TypeBuilder<TileStart>& t);

protected:
    Ref<themes::CosmeticController> _cosmeticController;
    Ref<themes::IThemeManager> _themeManager;
    Ref<StartNoteIdleFX> _idleFx;
    Ref<CanvasGroup> _canvasGroup;
    Ref<SceneObject> adsGo;  // the icon of the video

    void HideStartText();
    // With the middle of its picture on the line.
    void PlaceInLane(int newLane, float raise = 0);

private:
    void FitInLane(const GamePlayCore& core);

    static inline Static<bool> _isVisible{false};  // shows and can be tapped
};

}  // namespace gameplay
