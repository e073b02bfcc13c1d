// What the top bar of the home screen shows on each tab: the avatar, and on Songs and Discover the wallets.
#pragma once
#include "app/MessageBus.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "ui/home/Room.h"
#include "ui/navigation/MergeSceneType.h"

namespace home {

class TopBarController : public Component {
public:
    void OnSearchClick();

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<TopBarController>& t);

private:
    app::MessageBus::Listeners Listeners();
    void OnChangeSceneType(const app::Message& message);
    void OnPlayerChanged(const app::Message&) { ShowAvatar(); }
    void ShowAvatar() const;
    Task<> LoadAvatar() const;

    Ref<SceneObject> objUserProfiler, _objMetaContent;
    Ref<Image> avatar;
    Ref<SceneObject> profileCoins, walletCoins;  // one of them, by the currency flag
    Ref<SceneObject> profileLevel;               // seen while the level flag is off
    navigation::MergeSceneType tab = navigation::MergeSceneType::HOME;
};

}  // namespace home
