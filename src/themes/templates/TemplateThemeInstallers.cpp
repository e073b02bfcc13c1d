/*
 * Registers the services of template themes in two containers. The first installer adds the model
 * and the fetcher, and starts the fetch as soon as its container is built. The second adds the
 * manager, the analytic and the picture services for the loaders; its manager depends on finding
 * the model that the first one registered.
 */
#include "themes/templates/TemplateThemeInstallers.h"

#include "assets/pictures/Texture2DLoader.h"
#include "themes/templates/BasicTemplateThemeLoader.h"
#include "themes/templates/TemplateThemeAnalytic.h"
#include "themes/templates/TemplateThemeFetcher.h"
#include "themes/templates/TemplateThemeManager.h"

namespace themes {

void TemplateThemeInstaller::Install(ContainerBuilder& builder) {
    builder.Register<TemplateThemeFetcher>(Lifetime::Singleton);
    // A singleton, so that the list the fetcher sets up is the one the manager reads.
    builder.Register<TemplateThemeModel>(Lifetime::Singleton);
    ScriptableObjectInstaller::Install(builder);
}

void TemplateThemeInstaller::OnContainerBuilt(Ref<Container> resolver) {
    // The task is not awaited, so the fetch goes on after this returns, and until it is through
    // the model knows no template theme.
    resolver->Resolve<TemplateThemeFetcher>()->FetchThemesData();
}

void TemplateThemeGameplayInstaller::Install(ContainerBuilder& builder) {
    builder.RegisterFactory<TemplateThemeManager>(Lifetime::Transient, [](const Ref<Container>& resolver) {
        // Tried rather than demanded: where no model is registered the factory gives null, and
        // users of the manager have to allow for that.
        const auto model = resolver->TryResolve<TemplateThemeModel>();
        return model ? resolver->Make<TemplateThemeManager>(model, resolver) : nullptr;
    });
    const auto ofLoader = ServiceKey::Of<BasicTemplateThemeLoader>();
    // The key has to match the one TemplateThemeManager resolves with. Being transient, each
    // loader gets a texture loader object of its own, whose memory cache it clears in Dispose.
    builder.Register<assets::Texture2DLoader>(Lifetime::Transient).As<assets::ITextureLoader>().Keyed(ofLoader);
    builder.Register<assets::SpriteFactory>(Lifetime::Transient).As<assets::ISpriteFactory>().Keyed(ofLoader);
    builder.Register<TemplateThemeAnalytic>(Lifetime::Singleton);
    builder.RegisterInstance(_textureImportSetting);
    ScriptableObjectInstaller::Install(builder);
}

void TemplateThemeInstaller::Describe(TypeBuilder<TemplateThemeInstaller>& t) { t.Base<ScriptableObjectInstaller>(); }
REGISTER_TYPE(TemplateThemeInstaller);

void TemplateThemeTextureImportSetting::Describe(TypeBuilder<TemplateThemeTextureImportSetting>& t) {
    t.Base<SettingsAsset>();
    t.Field<&TemplateThemeTextureImportSetting::TextureSettings>();
}
REGISTER_TYPE(TemplateThemeTextureImportSetting);

void TemplateThemeGameplayInstaller::Describe(TypeBuilder<TemplateThemeGameplayInstaller>& t) {
    t.Base<ScriptableObjectInstaller>();
    t.Field<&TemplateThemeGameplayInstaller::_textureImportSetting>();
}
REGISTER_TYPE(TemplateThemeGameplayInstaller);

}  // namespace themes
