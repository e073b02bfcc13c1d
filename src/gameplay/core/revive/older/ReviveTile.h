// The older offer to go on after a loss, drawn as a tile in the lane that was lost. The scene controller places it; the
// continue popup (ContinuePopUpAB_Apr1) binds its callbacks and burns it down. Template "gameplay/older_revive/offer".
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"
#include "gameplay/Room.h"

namespace engine {
class Camera;
class Canvas;
class SpriteRenderer;
}  // namespace engine
namespace navigation {
class VisualState;
}

namespace gameplay {

class TileBase;

enum class ReviveType : int { Normal = 0, Free = 1, FreeContinue = 2, ExtraRevive = 3 };

// The lane in which an offer stands for this tile.
int LaneOfOffer(const Ref<TileBase>& tile);

// Writes "_Fill" of its sprite's material.
class SpriteFill : public Component {
public:
    float fill = 0;

    void SetFill(float value);

    void OnCreate() override;
    static void Describe(TypeBuilder<SpriteFill>& t);

private:
    Ref<SpriteRenderer> spriteRenderer;
};

class ReviveTile : public Component, public PointerDownHandler, public PointerClickHandler {
public:
    static constexpr int SafetyNetState = 2;
    static constexpr int ExtraRevivesState = 6;

    Event<> OnClicked, OnBGClicked, OnRestartClicked;

    void Refresh(ReviveType type, int lane, const Ref<Camera>& cam, bool showProgress, int extraReviveCount);
    void UpdateProgress(float p);  // the share of the time that is left
    void UpdateABTest();
    void ABAnimButton(bool force);
    void UpdateColliderSize(const Ref<SceneObject>& obj) const;

    static bool IsRestartReviveEnabled();
    static bool IsActiveABExpandTouchZone();
    bool IsExtraRevivesState() const;

    void OnBackgroundClick() { OnBGClicked.Raise(); }
    void OnRestartBtnClicked() { OnRestartClicked.Raise(); }
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;
    void OnDisable() override;
    static void Describe(TypeBuilder<ReviveTile>& t);

private:
    Ref<SpriteRenderer> sprite, greenSprite, extraRewardSprite, freeContinueSprite, progressSprite;
    Ref<Canvas> canvas;
    Ref<SpriteFill> progress;
    Ref<navigation::VisualState> tileVS;
    Ref<SceneObject> tapHintEffect, restartBtn;
};

// Darkens the board behind the tile, but for a band around the hit line.
class ABReviveUIOverlayBackgroundController : public Component {
public:
    void OnCreate() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<ABReviveUIOverlayBackgroundController>& t) { t.Base<Component>(); }
};

}  // namespace gameplay
