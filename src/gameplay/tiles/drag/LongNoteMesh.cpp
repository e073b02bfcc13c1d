/*
 * Builds the mesh of a ribbon and the outline by which it is touched. Points come from the
 * children at creation or from UpdatePoints later, and both ways sort them upwards. GenerateMesh
 * then rounds the corners and lays rows from the lower cap to the upper one, replacing the whole
 * mesh each time.
 */
#include "gameplay/tiles/drag/LongNoteMesh.h"

#include "engine/ui/HitBox.h"
#include "gameplay/tiles/Strips.h"
#include "gameplay/tiles/drag/RoundedPath.h"

namespace gameplay {

namespace {

void CollectPlaces(const SceneObject& parent, std::vector<Vector2>& places) {
    for (const auto& child : parent.Children()) {
        // An inactive child takes all below it out of the path.
        if (!child->IsActive()) continue;
        places.push_back(child->Position().XY());
        CollectPlaces(*child, places);
    }
}

}  // namespace

void LongNoteMesh::OnCreate() {
    meshRenderer = Object()->GetOrAddComponent<MeshRenderer>();
    meshRenderer->mesh = Mesh::Make();
    meshCollider = GetComponent<HitPolygon>();
    ReloadPointsFromChildren();
    GenerateMesh();
}

void LongNoteMesh::ReloadPointsFromChildren() {
    if (!listOfPositions) return;
    points.clear();
    CollectPlaces(*listOfPositions, points);
    for (auto& point : points) point = Object()->ToLocal(point);
    // Points of equal height keep the order of the children, so a level stretch runs as it was
    // laid.
    std::ranges::stable_sort(points, {}, &Vector2::y);
}

void LongNoteMesh::UpdatePoints(std::vector<Vector2> newPoints) {
    if (newPoints.size() < 2) return;
    points = std::move(newPoints);
    std::ranges::stable_sort(points, {}, &Vector2::y);
    GenerateMesh();
}

void LongNoteMesh::GenerateMesh() {
    if (points.size() < 2 || !meshRenderer) return;
    const auto line = ApplyRoundedCorners(points, cornerRadius, cornerSegments);
    const auto step = [this](Vector2 from, Vector2 to) {
        return (FixedEndCapRotation ? Vector2::Up : (to - from).Normalized()) * endCapsHeight;
    };
    const Vector2 start = step(line[0], line[1]), end = step(line[line.size() - 2], line.back());
    auto& mesh = *meshRenderer->mesh;
    const auto add = [&](Vector2 middle, float v) {
        // The width is measured level, not across the path: 0.4 around x = 1 gives 0.8 to 1.2,
        // however steep the leg.
        AddStripRow(mesh, middle - Vector2{noteWidth / 2, 0}, middle + Vector2{noteWidth / 2, 0}, v);
    };
    mesh.Clear();
    // With caps of 0.2, upright, and a first point at 0, the rows lie at -0.4, -0.2 and 0.
    add(line.front() - 2 * start, 0);
    add(line.front() - start, 0.25f);
    for (const auto& point : line) add(point, 0.5f);
    add(line.back() + end, 0.75f);
    add(line.back() + 2 * end, 1);

    if (meshCollider) {
        auto& corners = meshCollider->points;
        corners.resize(mesh.vertices.size());
        // Even vertices go up one side and odd ones come back down the other, so the outline does
        // not cross itself. Of six, 0, 2, 4 become corners 0, 1, 2 and 1, 3, 5 become 5, 4, 3.
        for (std::size_t i = 0; i < corners.size(); ++i)
            corners[i % 2 == 0 ? i / 2 : corners.size() - 1 - i / 2] = mesh.vertices[i].XY();
    }
    if (noteMaterial) meshRenderer->material = noteMaterial;
    if (slicedTexture) meshRenderer->texture = slicedTexture;
    meshRenderer->SetSortingLayerName(sortingLayerName);
    meshRenderer->sortingOrder = sortingOrder;
}

void LongNoteMesh::Describe(TypeBuilder<LongNoteMesh>& t) {
    using M = LongNoteMesh;
    t.Base<Component>();
    t.Fields<&M::listOfPositions, &M::noteWidth, &M::slicedTexture, &M::noteMaterial, &M::endCapsHeight,
             &M::FixedEndCapRotation, &M::cornerRadius, &M::cornerSegments, &M::sortingLayerName, &M::sortingOrder,
             &M::points>();
}
REGISTER_COMPONENT(LongNoteMesh);

}  // namespace gameplay
