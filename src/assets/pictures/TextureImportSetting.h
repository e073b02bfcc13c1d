// How a picture from the web is prepared before it becomes a texture: at most so large, and in which format.
#pragma once
#include "assets/Room.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Assets.h"

namespace assets {

// From DXT1 on they are compressed in blocks, which this device cannot do.
enum class TextureFormat : int {
    Alpha8,
    RGB24,
    RGBA32,
    ARGB32,
    DXT1,
    DXT5,
    BC7,
    ETC2_RGB,
    ETC2_RGBA8,
    ASTC_4x4,
    ASTC_6x6,
    ASTC_8x8
};
enum class TextureWrapMode : int { Repeat, Clamp, Mirror };
enum class TextureFilterMode : int { Point, Bilinear, Trilinear };
void Describe(EnumBuilder<TextureFormat>& e);
void Describe(EnumBuilder<TextureWrapMode>& e);
void Describe(EnumBuilder<TextureFilterMode>& e);

class ITextureImportSetting : public SettingsAsset {
public:
    // Runs on a worker, on the pixels that the texture will be made of.
    virtual void ApplyToTexture(Picture& texture) const = 0;
    static void Describe(TypeBuilder<ITextureImportSetting>& t);
};

class TextureImportSetting : public ITextureImportSetting {
public:
    void ApplyToTexture(Picture& texture) const override;

    int MaxSize = 512;  // of the longer side
    assets::TextureFormat TextureFormat = assets::TextureFormat::RGBA32;
    bool UseCompression = true;  // false: the format stays, too
    // Only kept: the engine samples all textures alike, clamped and bilinear.
    bool GenerateMipMaps = true;
    int AnisoLevel = 1;
    TextureWrapMode WrapMode = TextureWrapMode::Clamp;
    TextureFilterMode FilterMode = TextureFilterMode::Bilinear;

    static void Describe(TypeBuilder<TextureImportSetting>& t);
};

}  // namespace assets
