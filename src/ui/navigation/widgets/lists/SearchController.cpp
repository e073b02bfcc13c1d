/*
 * Offers the engine a single operation, which has the shared SceneManager open the scene
 * MergeSceneUI_3.
 */
#include "ui/navigation/widgets/lists/SearchController.h"

#include "ui/navigation/SceneManager.h"

namespace navigation {

REGISTER_COMPONENT(SearchController);

void SearchController::Describe(TypeBuilder<SearchController>& t) {
    t.Base<Component>();
    t.Operation<&SearchController::OnBackMenu>();
}

void SearchController::OnBackMenu() { SceneManager::Instance()->OpenScene(Scenes::MergeSceneUI_3); }

}  // namespace navigation
