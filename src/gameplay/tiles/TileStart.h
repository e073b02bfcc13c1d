// The tile that the player taps to begin a song. It waits in a lane with its top at the hit line, asks the core to
// start, and hides when the game has started. In theme choosers the same tile is a preview that unlocks its theme.
// Each theme brings its own; kinds override placing, click and idle effect.
// A face: it can be placed and tapped, and has no looks of its own yet.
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

namespace gameplay {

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
    Ref<SceneObject> SprStart;
    Ref<Label> textStart;  // the first text of the canvas
    Ref<Label> textUnlock;
    int lane = 0;
    SelectionThemeV2Data selectionThemeV2Data;
    bool bIsTileForPreviewUnlock = false;
    Callback<> OnTapUnlockTheme;

    void OnPointerClick(const PointerEvent& event) override;
    virtual void InitIdleFx(const Ref<StartNoteIdleFX>& idleFx);
    virtual void ShowAtLane(int newLane);
    virtual void OnGameStart(int loop);
    virtual void SetLane(int newLane);
    virtual void PlayAfterClickFX() {}
    virtual void Hide();
    virtual void HideAdsStateUnlock();

    void Reset();  // shown again, for another run
    void ToggleInteractableState(bool state);
    bool CheckConditionToStart() const { return _isVisible; }
    void SetCam(const Ref<Camera>& camera);
    void SetTextColor(Color color);
    void ShowRandomLane();
    void UpdateUIThemeSelectionV2() {}
    void InitForUnlockTheme(Callback<> onClick, const Ref<SceneObject>& videoIcon);
    void SwitchStateTile(bool isPreview);

    static void Describe(TypeBuilder<TileStart>& t);

protected:
    Ref<themes::CosmeticController> _cosmeticController;
    Ref<themes::IThemeManager> _themeManager;
    Ref<StartNoteIdleFX> _idleFx;
    Ref<CanvasGroup> _canvasGroup;

private:
    static inline Static<bool> _isVisible{false};  // shows and can be tapped
};

}  // namespace gameplay
