// Lets a hold eat the ribbon of the LongNoteMesh on its object from below: at the height of the press while the finger
// is on the ribbon, or by itself at the height of a trigger. What has been cut never comes back, and when the cut has
// reached the top the object is destroyed.
#pragma once
#include "gameplay/tiles/drag/LongNoteMesh.h"

namespace gameplay {

class LongNoteHoldCut : public Component {
public:
    Ref<LongNoteMesh> longNoteMesh;
    std::vector<Ref<SceneObject>> ObjectsToPlayAtHoldPosition;
    std::vector<Ref<SceneObject>> ObjectsToPlayAtHoldPositionOnDestroy;  // they must not hang on this object
    float destroyThreshold = 0.01f;
    Asset<Texture> holdingSlicedTexture;
    Asset<Material> holdingNoteMaterial;
    bool IsAutoHold = false;
    Ref<SceneObject> HoldTriggerAtYPosition;

    bool IsHolding() const { return isHolding; }
    void HandleHoldAtY(float holdY);  // in the world
    void DisableHoldObjects();
    void ApplyHoldingVisuals();
    void RevertOriginalVisuals();

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<LongNoteHoldCut>& t);

private:
    std::optional<float> TriggerHeight() const;
    std::optional<float> FingerHeight();

    Ref<MeshRenderer> meshRenderer;
    Asset<Material> originalMaterial;
    Asset<Texture> originalTexture;
    bool isHolding = false;
    std::optional<float> lockedScreenYRatio;  // of the press
};

}  // namespace gameplay
