#include "gameplay/tiles/slide/SlideTileRenderer.h"

namespace gameplay {

void SlideTileRenderer::OnCreate() {
    mesh = Mesh::Make();
    if (lineMesh.sprite) texture = lineMesh.sprite->GetTexture();
}

void SlideTileRenderer::Describe(TypeBuilder<SlideTileRenderer>& t) {
    t.Base<MeshRenderer>();
    t.Field<&SlideTileRenderer::lineMesh>();
}
REGISTER_COMPONENT(SlideTileRenderer);

}  // namespace gameplay
