// Saves what a camera has drawn into a texture as a PNG file, to capture an effect. Beside a camera it makes that
// texture itself.
#pragma once
#include "devtools/Room.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Component.h"

namespace devtools {

class RenderTextureExporter : public Component {
public:
    Asset<Texture> renderTexture;
    Vector2 size{540, 1170};  // of one that it makes, in pixels

    void ExportToPNG(std::string filePath);  // opaque; a path that is not whole lies in the save folder

    void OnCreate() override;
    static void Describe(TypeBuilder<RenderTextureExporter>& t);
};

}  // namespace devtools
