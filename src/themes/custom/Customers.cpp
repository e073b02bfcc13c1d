/*
 * Writes values of the named store into images and sprite renderers. BaseCustomer reads and
 * converts the value in OnCreate and hands it to Apply, so the bodies here only pass over a target
 * that is not set. The macro at the end describes and registers the customers.
 */
#include "themes/custom/Customers.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Image.h"

namespace themes::named {

void AssetImageColorCustomer::Apply(const Color& color) const {
    if (_image) _image->color = color;
}

void AssetImageSpriteCustomer::Apply(const Asset<Sprite>& sprite) const {
    if (_image) _image->sprite = sprite;
}

void AssetMultipleImageColorCustomer::Apply(const Color& color) const {
    for (const auto& image : _images)
        if (image) image->color = color;
}

void AssetRawImageColorCustomer::Apply(const Color& color) const {
    if (_rawImage) _rawImage->color = color;
}

void AssetRawImageTextureCustomer::Apply(const Asset<Texture>& texture) const {
    // An Image draws a sprite, so the texture is wrapped in one.
    if (_rawImage) _rawImage->sprite = Sprite::Make(texture);
}

void AssetSpriteRendererColorCustomer::Apply(const Color& color) const {
    if (_spriteRenderer) _spriteRenderer->color = color;
}

// BaseCustomer needs no template arguments here, because inside a member it names the very base
// that the customer inherits from.
#define DESCRIBE_CUSTOMER(Customer, target)             \
    void Customer::Describe(TypeBuilder<Customer>& t) { \
        t.Base<BaseCustomer>();                         \
        t.Field<&Customer::target>();                   \
    }                                                   \
    REGISTER_COMPONENT(Customer)

DESCRIBE_CUSTOMER(ActiveGameObjectCustomer, _gameObject);
DESCRIBE_CUSTOMER(AssetImageColorCustomer, _image);
DESCRIBE_CUSTOMER(AssetImageSpriteCustomer, _image);
DESCRIBE_CUSTOMER(AssetMultipleImageColorCustomer, _images);
DESCRIBE_CUSTOMER(AssetRawImageColorCustomer, _rawImage);
DESCRIBE_CUSTOMER(AssetRawImageTextureCustomer, _rawImage);
DESCRIBE_CUSTOMER(AssetSpriteRendererColorCustomer, _spriteRenderer);

#undef DESCRIBE_CUSTOMER

}  // namespace themes::named
