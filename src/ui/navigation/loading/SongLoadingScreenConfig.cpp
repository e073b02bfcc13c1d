/*
 * Gives each view in the row the picture and word that remote config wants for it. The row does
 * this once, when it is first enabled. A view whose picture is known shows it at once; otherwise
 * it starts a download and goes through Init again when the picture has come. IsImagesReady only
 * looks at what is there and starts nothing.
 */
#include "ui/navigation/loading/SongLoadingScreenConfig.h"

#include "assets/loading/Resources2.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/MenuConfig.h"
#include "engine/scene/Assets.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "player/session/GlobalService.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"

namespace navigation {

REGISTER_COMPONENT(LoadingIconView);
REGISTER_COMPONENT(SongLoadingScreenConfig);

namespace {
Shared<config::LoadingScreenConfig> Wanted() {
    return config::ConfigManager::Instance()->configsFrb->loadingScreenConfig;
}
}  // namespace

void LoadingIconView::Init(const config::LoadingIconConfig& config) {
    if (!config.imageUrl.empty()) {
        const auto picture = ImageFactory::GetWithoutCheck(config.imageUrl);
        // Leaves before the label is touched, so that picture and word change together.
        if (!picture) return Fetch(config);
        ShowPicture(picture);
    }
    ChangeLabel(config.label);
    Object()->SetActive(true);
}

void LoadingIconView::Fetch(const config::LoadingIconConfig& config) {
    assets::Resources2::Load_WebCache<Texture>(config.imageUrl)
        .Set_GlobalId(config.imageUrl)
        .Set_OnComplete({this, [this, config](const Asset<Texture>& texture) {
                             // Init runs again only if the texture gave a sprite; after a failed
                             // download the view stays as it is.
                             if (ImageFactory::TryGetSprite(config.imageUrl, texture)) Init(config);
                         }});
}

void LoadingIconView::ShowPicture(const Asset<Sprite>& picture) {
    if (!icon) return;
    icon->sprite = picture;
    icon->Object()->SetActive(true);
}

void LoadingIconView::ChangeLabel(const std::string& text) {
    if (labelContainer) labelContainer->SetActive(!text.empty());
    if (label) label->SetText(text);
}

// The name is taken by value because the coroutine still needs it after the caller has gone on.
Task<> LoadingIconView::LoadImg(std::string imgName) {
    const auto sprite = co_await Assets::LoadAsync<Sprite>(imgName);
    if (sprite) ShowPicture(sprite);
}

void SongLoadingScreenConfig::OnEnable() {
    if (hasInit) return;
    // Comes before Init, which reads the config only once.
    player::GlobalService::Instance()->CheckRandomLoadingIcon();
    Init();
}

void SongLoadingScreenConfig::Init() {
    // The mark is set before the config is looked at, so a row enabled without one is not filled
    // later.
    if (std::exchange(hasInit, true)) return;
    const auto wanted = Wanted();
    if (!wanted) return;
    // The shorter list decides: with three icons and two views the third icon is dropped, and with
    // one icon the second view keeps its look.
    for (std::size_t i = 0; i < std::min(wanted->icons.size(), iconviews.size()); ++i)
        if (iconviews[i]) iconviews[i]->Init(wanted->icons[i]);
}

bool SongLoadingScreenConfig::IsImagesReady() const {
    const auto wanted = Wanted();
    // Icons without an address count as ready, and so does an empty list; a missing config does
    // not. Icons beyond the number of views are checked too.
    return wanted && std::ranges::all_of(wanted->icons, [](const config::LoadingIconConfig& one) {
               return one.imageUrl.empty() || ImageFactory::Contains(one.imageUrl);
           });
}

void LoadingIconView::Describe(TypeBuilder<LoadingIconView>& t) {
    t.Base<Component>();
    t.Fields<&LoadingIconView::icon, &LoadingIconView::labelContainer, &LoadingIconView::label>();
}
void SongLoadingScreenConfig::Describe(TypeBuilder<SongLoadingScreenConfig>& t) {
    t.Base<Component>();
    t.Field<&SongLoadingScreenConfig::iconviews>();
}

}  // namespace navigation
