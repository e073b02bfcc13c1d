// The scopes of the three great scenes. They live and end with their scene, and so do the signals that they declare.
// What each offers is told by the rooms that it comes from (gameplay/Install.h and its like); further services join as
// installers in the list of the scene's context.
#pragma once
#include "app/scopes/SceneScopes.h"

namespace gameplay {
class ComboManager;
class GamePlayCore;
class GamePlaySceneController;
class NoteHitPrecisionLogic;
}  // namespace gameplay
namespace themes {
class CosmeticController;
class ThemeShop;
}  // namespace themes

namespace app {

// Of the bars that its scene has, only the one that is switched on stays.
class GameplayLifetimeScope : public SceneLifetimeScope {
public:
    void OnCreate() override;
    static void Describe(TypeBuilder<GameplayLifetimeScope>& t);

protected:
    void Configure(ContainerBuilder& builder) override;

private:
    Ref<Component>& ChosenProgressBar();

    Ref<gameplay::GamePlaySceneController> _gamePlaySceneController;
    Ref<themes::CosmeticController> _cosmeticController;
    Ref<themes::ThemeShop> _themeShop;
    Ref<gameplay::NoteHitPrecisionLogic> _noteHitPrecisionLogic;
    Ref<gameplay::ComboManager> _comboManager;
    Ref<gameplay::GamePlayCore> _gamePlayCore;
    Ref<Component> _oldProgressBarObject;
    Ref<Component> _newDefaultPositionProgressBarObject;
    Ref<Component> _newTopPositionProgressBarObject;
};

class HomeSceneLifetimeScope : public SceneLifetimeScope {
public:
    static void Describe(TypeBuilder<HomeSceneLifetimeScope>& t);

protected:
    void Configure(ContainerBuilder& builder) override;
};
class HomeSceneContext : public SceneContext {
public:
    static void Describe(TypeBuilder<HomeSceneContext>& t);

protected:
    void InitSceneInstaller() override;
};

class ResultSceneLifetimeScope : public SceneLifetimeScope {
public:
    static void Describe(TypeBuilder<ResultSceneLifetimeScope>& t);

protected:
    void Configure(ContainerBuilder& builder) override;

private:
    Ref<Component> _songResultCardView;
};
class ResultSceneContext : public SceneContext {
public:
    static void Describe(TypeBuilder<ResultSceneContext>& t);

protected:
    void InitSceneInstaller() override;
};

}  // namespace app
