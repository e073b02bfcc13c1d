// A shape of triangles that game code fills, each frame anew if it likes: the ribbon of a slide, a graded sky.
#pragma once
#include "engine/base/Rect.h"
#include "engine/scene/Asset.h"

namespace engine {

class Mesh : public AssetObject {
public:
    static Asset<Mesh> Make() { return Asset<Mesh>(new Mesh); }

    std::vector<Vector3> vertices;  // in units of the object; z is not looked at
    std::vector<Color> colors;      // one a vertex; white where there are fewer
    std::vector<Vector2> uvs;       // places on the texture, 0..1 from the lower left; likewise
    std::vector<int> triangles;     // three vertices each; those that name a missing one are left out

    void Clear();
    Rect Bounds() const;
    static void Describe(TypeBuilder<Mesh>& t);
};

}  // namespace engine
