// Collects corners, colours, places on a picture and triangles, and makes one mesh of them. Lists and mesh are used
// again by every build. LineMesh.h has the ribbon.
#pragma once
#include "engine/draw/Mesh.h"
#include "gameplay/Room.h"

namespace gameplay {

class SimpleMeshBuilder {
public:
    std::vector<Vector3> vertices;
    std::vector<Color> colors;
    std::vector<Vector2> uvs;
    std::vector<int> triangles;
    Asset<Mesh> mesh;  // none before the first build

    void Clear();  // the mesh, too
    void NewMesh() { mesh = Mesh::Make(); }

protected:
    void ClearLists();
    void Internal_Build();
};

// White, about its middle.
class RectMesh : public SimpleMeshBuilder {
public:
    float w = 10, h = 10;

    void Build();
};

}  // namespace gameplay
