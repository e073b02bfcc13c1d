/*
 * Logs when the notice shows and when it is confirmed, and chooses the way out. During play
 * OnKeyBack returns to the scene before; elsewhere it only closes the popup.
 */
#include "ui/navigation/NoticeStoragePopUp.h"

#include "analytics/AnalyticsHelper.h"
#include "ui/navigation/SceneManager.h"

namespace navigation {

using analytics::AnalyticsHelper;

REGISTER_COMPONENT(NoticeStoragePopUp);

void NoticeStoragePopUp::Describe(TypeBuilder<NoticeStoragePopUp>& t) {
    t.Base<SSController>();
    t.Operations<&NoticeStoragePopUp::OKTap>();
}

void NoticeStoragePopUp::OnEnableFS() {
    SSController::OnEnableFS();
    // Logged each time the popup is enabled, not just the first time.
    AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::OUT_STRORAGE_SHOW);
}

void NoticeStoragePopUp::OKTap() {
    // The button takes the same way out as the back key.
    OnKeyBack();
    AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::OUT_STRORAGE_OK);
}

// A song that is downloaded ahead needs no way back.
void NoticeStoragePopUp::OnKeyBack() { IsGamePlay(SceneManager::Instance()->CurrentScene) ? OnBackScene() : OnClose(); }

}  // namespace navigation
