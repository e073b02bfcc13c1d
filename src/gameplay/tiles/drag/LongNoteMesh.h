// A ribbon through points that are laid by hand, with rounded corners and a cap at each end. It is no tile of the
// board: it stands in a template, and LongNoteHoldCut beside it lets a hold eat it. Of its picture the lowest and the
// highest quarter are the caps, and the middle row is stretched along the body.
#pragma once
#include "engine/draw/MeshRenderer.h"
#include "gameplay/Room.h"

namespace engine {
class HitPolygon;
}

namespace gameplay {

class LongNoteMesh : public Component {
public:
    Ref<SceneObject> listOfPositions;  // all that is active below it is a point
    float noteWidth = 0.3f;
    Asset<Texture> slicedTexture;
    Asset<Material> noteMaterial;
    float endCapsHeight = 0.2f;        // a cap reaches twice as far beyond its end
    bool FixedEndCapRotation = false;  // caps are upright, wherever the path leads
    float cornerRadius = 0.2f;
    int cornerSegments = 4;
    std::string sortingLayerName = "Default";
    int sortingOrder = 0;
    std::vector<Vector2> points;  // in its own space, from below

    void ReloadPointsFromChildren();
    void UpdatePoints(std::vector<Vector2> newPoints);  // fewer than two change nothing
    void GenerateMesh();

    void OnCreate() override;
    static void Describe(TypeBuilder<LongNoteMesh>& t);

private:
    Ref<MeshRenderer> meshRenderer;
    Ref<HitPolygon> meshCollider;  // may be none
};

}  // namespace gameplay
