// Each puts one value of the named store on one target, once, when it is created. A name that the store lacks gives the
// empty value: hidden, clear, no picture. A value that cannot be read is logged and changes nothing.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "themes/custom/NamedAssets.h"

namespace engine {
class Image;
class SpriteRenderer;
}  // namespace engine

namespace themes::named {

template <class T, CustomAssetFieldType Kind>
class BaseCustomer : public Component {
public:
    std::string key;

    T GetValue() const { return CustomAssetConfig::Instance()->template GetValue<T>(key); }
    static constexpr CustomAssetFieldType GetCustomFieldType() { return Kind; }  // of the elements that fit

    void OnCreate() override {
        if (CustomAssetConfig::Instance()) Apply(GetValue());
    }
    static void Describe(TypeBuilder<BaseCustomer>& t) {
        t.template Base<Component>();
        t.template Field<&BaseCustomer::key>();
    }

private:
    virtual void Apply(const T& value) const = 0;
};

using ColorCustomer = BaseCustomer<Color, CustomAssetFieldType::Color>;

class ActiveGameObjectCustomer : public BaseCustomer<bool, CustomAssetFieldType::Bool> {
public:
    static void Describe(TypeBuilder<ActiveGameObjectCustomer>& t);

private:
    void Apply(const bool& isShown) const override { Show(_gameObject, isShown); }
    Ref<SceneObject> _gameObject;
};

class AssetImageColorCustomer : public ColorCustomer {
public:
    static void Describe(TypeBuilder<AssetImageColorCustomer>& t);

private:
    void Apply(const Color& color) const override;
    Ref<Image> _image;
};

class AssetImageSpriteCustomer : public BaseCustomer<Asset<Sprite>, CustomAssetFieldType::Sprite> {
public:
    static void Describe(TypeBuilder<AssetImageSpriteCustomer>& t);

private:
    void Apply(const Asset<Sprite>& sprite) const override;
    Ref<Image> _image;
};

class AssetMultipleImageColorCustomer : public ColorCustomer {
public:
    static void Describe(TypeBuilder<AssetMultipleImageColorCustomer>& t);

private:
    void Apply(const Color& color) const override;
    std::vector<Ref<Image>> _images;
};

// These two are for an image that shows a whole texture.
class AssetRawImageColorCustomer : public ColorCustomer {
public:
    static void Describe(TypeBuilder<AssetRawImageColorCustomer>& t);

private:
    void Apply(const Color& color) const override;
    Ref<Image> _rawImage;
};

class AssetRawImageTextureCustomer : public BaseCustomer<Asset<Texture>, CustomAssetFieldType::Texture> {
public:
    static void Describe(TypeBuilder<AssetRawImageTextureCustomer>& t);

private:
    void Apply(const Asset<Texture>& texture) const override;
    Ref<Image> _rawImage;
};

class AssetSpriteRendererColorCustomer : public ColorCustomer {
public:
    static void Describe(TypeBuilder<AssetSpriteRendererColorCustomer>& t);

private:
    void Apply(const Color& color) const override;
    Ref<SpriteRenderer> _spriteRenderer;
};

}  // namespace themes::named
