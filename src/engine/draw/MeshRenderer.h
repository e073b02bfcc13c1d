// Shows a mesh in the world, without any light, painted with the texture, in which 0..1 covers exactly what a sprite
// of an atlas shows.
#pragma once
#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"

namespace engine {

class MeshRenderer : public Renderer {
public:
    Asset<Mesh> mesh;        // may be none
    Asset<Texture> texture;  // none: the material's "_MainTex", or the plain colours of the mesh
    Color color = Color::White;

    Rect LocalBounds() const override;
    void Draw(Painter& painter, const Affine& view) override;
    static void Describe(TypeBuilder<MeshRenderer>& t);

private:
    std::vector<Corner> corners;  // kept, for the memory
    std::vector<uint32_t> indices;
};

}  // namespace engine
