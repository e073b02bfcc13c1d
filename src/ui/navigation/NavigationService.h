// Carries the wish for a tab of the home screen across the load that brings home up:
//
//     NavigationService::Instance()->SetUpNavigateData(NavigateData{MergeSceneType::LEADERBOARD});
//     SceneManager::Instance()->OpenScene(Scenes::MergeSceneUI_3);
//
// The wish is over once home has answered it, with success or without.
#pragma once
#include "app/Singletons.h"
#include "ui/navigation/MergeSceneType.h"

namespace app {
struct Message;
}

namespace navigation {

class NavigationService : public app::kit::SingletonBase<NavigationService> {
public:
    void SetUpNavigateData(std::optional<NavigateData> data);  // none: no wish
    void OnInstantiate() override;

private:
    void OnSceneLoaded(const app::Message& message);

    std::optional<NavigateData> _pendingNavigateData;
};

}  // namespace navigation
