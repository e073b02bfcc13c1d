/*
 * Turns the properties of a ribbon into mesh and shader values. Creation makes the mesh, and where
 * a stroke is wanted a second renderer, before the first `UpdateMesh`; until then the setters only
 * store. A change of shape clears and builds body and stroke together, any other goes to the
 * shader alone.
 */
#include "gameplay/tiles/drag/TileDragBaseRenderer.h"

#include "engine/draw/Camera.h"
#include "gameplay/tiles/Strips.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

void TileDragBaseRenderer::OnCreate() {
    mesh = Mesh::Make();
    if (_hasStroke) strokeMeshRenderer = SetupStrokeObject(*this, _strokeMaterial);
    UpdateMesh();
}

void TileDragBaseRenderer::SetLayer() {
    sortingOrder = _layerOrder;
    // The stroke lies one layer lower, so that only its wider rim shows.
    if (strokeMeshRenderer) strokeMeshRenderer->sortingOrder = _layerOrder - 1;
}

void TileDragBaseRenderer::SetNoteWidth(float width) {
    // The width is built into the vertices, so a new material would not show it.
    if (std::exchange(_noteWidth, width) != width && mesh) UpdateMesh();
}

void TileDragBaseRenderer::GenerateShrinkingMesh(float newHeight) {
    const auto build = [&](Mesh& into, float width) {
        into.Clear();
        // With 0.01 or less to show the mesh stays empty, which also keeps a path without length
        // away from the kind's divisions.
        if (newHeight > 0.01f) GenerateMeshInternal(into, width, newHeight);
    };
    build(*mesh, _noteWidth);
    if (strokeMeshRenderer) build(*strokeMeshRenderer->mesh, _noteWidth + _strokeWidth);
}

void TileDragBaseRenderer::UpdateMaterial() {
    values.SetTexture("_MainTex", _mainTexture);
    values.SetTexture("_DownTex", _holdTexture);
    values.SetFloat("_HoldHeight", _holdHeight);
    values.SetFloat("_TotalHeight", _height);
    values.SetFloat("_Alpha", _mainAlpha);
    values.SetFloat("_DownAlpha", _holdAlpha);
    values.SetColor("_Color", _mainColor);
    values.SetColor("_DownColor", _holdColor);
    if (!strokeMeshRenderer) return;
    strokeMeshRenderer->values.SetFloat("_TotalHeight", _height);
    strokeMeshRenderer->values.SetFloat("_Alpha", _mainAlpha);
}

// A shader knows its shape and not the screen, so it is told the height within the body.
void TileDragBaseRenderer::UpdateDissolveMaterial() {
    const Ref<Camera> camera = TileBase::CurrentCamera;
    // Undoes the scale of `SetWipeYPos`: 1.3 gives 0 (lower edge), 0.65 gives 0.25, and `NoWipe`
    // about -0.27.
    const float world = camera ? camera->ViewportToWorld({0, (_wipeYPos / -1.3f + 1) / 2, 0}).y : 0;
    values.SetTexture("_MainTex", _mainTexture);
    values.SetFloat("_TotalHeight", _height);
    // Depends on where the body is now, so it goes stale when the body moves under an unchanged
    // wipe.
    values.SetFloat("_WipeYpos", world - Object()->Position().y);
    values.SetFloat("_Alpha", _mainAlpha);
}

void TileDragBaseRenderer::Describe(TypeBuilder<TileDragBaseRenderer>& t) {
    using R = TileDragBaseRenderer;
    t.Base<MeshRenderer>();
    t.Fields<&R::_noteWidth, &R::_mainTexture, &R::_holdTexture, &R::_mainAlpha, &R::_holdAlpha, &R::_mainColor,
             &R::_holdColor, &R::_layerOrder, &R::_hasStroke, &R::_strokeWidth, &R::_strokeMaterial>();
}

}  // namespace gameplay
