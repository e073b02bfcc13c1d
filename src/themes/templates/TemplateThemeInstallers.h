// Template themes need two scopes: the game's root has their list, which it fetches once; the gameplay scene below it
// has what loads them.
#pragma once
#include "app/scopes/Installers.h"
#include "assets/pictures/TextureImportSetting.h"
#include "engine/base/Dictionary.h"
#include "themes/Room.h"

namespace themes {

class TemplateThemeInstaller : public app::ScriptableObjectInstaller, public app::IGameLifetimeInstaller {
public:
    bool CanInstall() const override { return true; }  // the fetcher reads the feature flag
    bool TryInstall(ContainerBuilder& builder) override { return Install(builder), true; }
    void Install(ContainerBuilder& builder) override;
    void OnContainerBuilt(Ref<Container> resolver) override;
    static void Describe(TypeBuilder<TemplateThemeInstaller>& t);
};

class TemplateThemeTextureImportSetting : public SettingsAsset {
public:
    Dictionary<std::string, Asset<assets::TextureImportSetting>> TextureSettings;
    static void Describe(TypeBuilder<TemplateThemeTextureImportSetting>& t);
};

class TemplateThemeGameplayInstaller : public app::ScriptableObjectInstaller {
public:
    void Install(ContainerBuilder& builder) override;
    static void Describe(TypeBuilder<TemplateThemeGameplayInstaller>& t);

private:
    Asset<TemplateThemeTextureImportSetting> _textureImportSetting;
};

}  // namespace themes
