/*
 * Gives song cards their background and corner badge. BGStyleLoader holds the ids and hands the
 * background id to the shared style sheet, which chooses between a gradient, a packaged picture
 * and a web picture. Loads finish later through callbacks, and web textures become sprites through
 * ImageFactory. The badge is loaded by the card itself, without the sheet.
 */
#include "ui/navigation/widgets/pictures/SongCard_BGStyle.h"

#include "assets/loading/Resources2.h"
#include "engine/ui/Image.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"
#include "ui/navigation/widgets/pictures/ImageShapes.h"

namespace navigation {

using assets::Resources2;

REGISTER_TYPE(SongCard_BGStyle);
REGISTER_COMPONENT(BGStyleLoader);

namespace {

// Without an image or a sprite the old picture and tint stay. White removes a tint that would
// discolour the new picture.
void ShowWhite(const Ref<Image>& image, const Asset<Sprite>& sprite) {
    if (!image || !sprite) return;
    image->sprite = sprite;
    image->color = Color::White;
}

}  // namespace

void BGStyleInfo::Describe(TypeBuilder<BGStyleInfo>& t) {
    using B = BGStyleInfo;
    t.Fields<&B::id, &B::url, &B::sprite, &B::connerColor>();
}

void SongCard_BGStyle::Describe(TypeBuilder<SongCard_BGStyle>& t) {
    t.Base<SettingsAsset>();
    t.Field<&SongCard_BGStyle::listStyle>();
}

void SongCard_BGStyle::ApplyStyle(const Ref<CornerGradient>& gradient, const Ref<Image>& image, const std::string& id) {
    if (!gradient) return;
    // The gradient goes off first and only the branch for colours turns it on again, so an empty
    // or unknown id leaves it off.
    gradient->SetEnabled(false);
    if (id.empty()) return;
    // An id with "http" anywhere in it is taken as an address and is not looked up in the list, so
    // style ids must not contain it.
    if (id.find("http") != id.npos) {
        Resources2::Load_WebCache<Texture>(id).Set_GlobalId(id).Set_OnComplete(
            {image, [=](Asset<Texture> texture) {
                 ShowWhite(image, ImageFactory::TryGetSprite(id, texture));
                 image->SetEnabled(true);
             }});
        return;
    }
    const auto style = std::ranges::find(listStyle, id, &BGStyleInfo::id);
    if (style == listStyle.end()) return;
    if (style->url.empty()) {
        gradient->SetCorners(style->connerColor);
        gradient->SetEnabled(true);
    } else if (style->sprite) {
        ShowWhite(image, style->sprite);
    } else {
        Resources2::Load_AssetBundle<Sprite>(style->url)
            .Set_OnComplete({this, [=, this, url = style->url](Asset<Sprite> sprite) {
                                 // The style is searched again by its url, because an iterator
                                 // kept from before the load would dangle if the list had changed.
                                 // Storing the sprite lets later calls take the branch above
                                 // without loading.
                                 const auto same = std::ranges::find(listStyle, url, &BGStyleInfo::url);
                                 if (same == listStyle.end() || !sprite) return;
                                 same->sprite = sprite;
                                 ShowWhite(image, sprite);
                             }});
    }
}

// ---- on a card

void BGStyleLoader::Describe(TypeBuilder<BGStyleLoader>& t) {
    using B = BGStyleLoader;
    t.Base<Component>();
    t.Fields<&B::uiGradient, &B::img, &B::imgCorner, &B::_id, &B::_cornerId>();
}

// Ids that came with the template are applied here; empty ones are skipped, so the card keeps the
// look it was built with.
void BGStyleLoader::OnStart() {
    if (!_id.empty()) Refresh();
    if (!_cornerId.empty()) RefreshCornerImg();
}

void BGStyleLoader::SetId(const std::string& id) {
    _id = id;
    Refresh();
}

void BGStyleLoader::SetIdCorner(const std::string& address) {
    _cornerId = address;
    RefreshCornerImg();
}

void BGStyleLoader::Refresh() {
    if (const auto styles = SongCard_BGStyle::Api()) styles->ApplyStyle(uiGradient, img, _id);
}

void BGStyleLoader::RefreshCornerImg() {
    if (!imgCorner) return;
    if (_cornerId.empty()) return imgCorner->Object()->SetActive(false);
    Resources2::Load_WebCache<Texture>(_cornerId).Set_GlobalId(_cornerId).Set_OnComplete(
        {this, [this, asked = _cornerId](Asset<Texture> texture) {
             // The address was copied when the load began. If the card has been given another
             // badge meanwhile, this answer is dropped.
             if (!imgCorner || asked != _cornerId || !texture) return;
             ShowWhite(imgCorner, ImageFactory::TryGetSprite(asked, texture));
             imgCorner->SetNativeSize();
             // Brings each badge to the same height whatever its texture: one 54 high is scaled by
             // 27 / 54 = 0.5. Both axes share the factor, so the proportions stay.
             const float factor = sizeYCorner / static_cast<float>(texture->Height());
             imgCorner->Object()->SetLocalScale(Vector3{factor, factor, 1});
             imgCorner->Object()->SetActive(true);
         }});
}

void BGStyleLoader::OnDisable() {
    // Within this class only RefreshCornerImg() shows the badge again, once its texture has
    // arrived.
    if (imgCorner) imgCorner->Object()->SetActive(false);
}

}  // namespace navigation
