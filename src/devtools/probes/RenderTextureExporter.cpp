/*
 * Gives a camera a texture to draw into and writes that texture's pixels to a PNG file on request,
 * logging success or failure.
 */
#include "devtools/probes/RenderTextureExporter.h"

#include "app/LogV2.h"
#include "engine/data/Files.h"
#include "engine/draw/Camera.h"

namespace devtools {

void RenderTextureExporter::OnCreate() {
    const auto camera = GetComponent<Camera>();
    // A texture that is already set is kept, and the camera's target is then left alone.
    if (camera && !renderTexture)
        camera->target = renderTexture = Texture::MakeTarget(RoundToInt(size.x), RoundToInt(size.y));
}

void RenderTextureExporter::ExportToPNG(std::string filePath) {
    if (!filePath.starts_with('/')) filePath = Files::Persistent(filePath);
    Picture picture = renderTexture ? renderTexture->OnSheet()->Read() : Picture();
    // Pixels are four bytes with alpha last, at 3, 7, 11 and so on; 255 makes them opaque.
    for (std::size_t alpha = 3; alpha < picture.pixels.size(); alpha += 4) picture.pixels[alpha] = 255;
    // Without a texture the picture is empty and ends here too.
    if (!picture || !Files::Write(filePath, WritePng(picture)))
        return app::LogV2::LogError("RenderTexture could not be exported to: " + filePath);
    app::LogV2::Log("RenderTexture exported to PNG at: " + filePath);
}

void RenderTextureExporter::Describe(TypeBuilder<RenderTextureExporter>& t) {
    t.Base<Component>();
    t.Field<&RenderTextureExporter::size>();
    t.Operation<&RenderTextureExporter::ExportToPNG>();
}
REGISTER_COMPONENT(RenderTextureExporter);

}  // namespace devtools
