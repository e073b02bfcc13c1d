#include "ui/navigation/NoticeStoragePopUp.h"

#include "analytics/AnalyticsHelper.h"
#include "ui/navigation/stack/SSSceneManager.h"

namespace navigation {

using analytics::AnalyticsHelper;

REGISTER_COMPONENT(NoticeStoragePopUp);

void NoticeStoragePopUp::Describe(TypeBuilder<NoticeStoragePopUp>& t) {
    t.Base<SSController>();
    t.Operations<&NoticeStoragePopUp::OKTap>();
}

void NoticeStoragePopUp::OnEnableFS() {
    SSController::OnEnableFS();
    AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::OUT_STRORAGE_SHOW);
}

void NoticeStoragePopUp::OKTap() {
    OnBackScene();
    AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::OUT_STRORAGE_OK);
}

void NoticeStoragePopUp::OnKeyBack() {
    const Ref<SSSceneManager> scenes = *SSSceneManager::m_Instance;
    if (scenes && (scenes->M_IsBusy() || scenes->GetIsLoadingShield())) return;
    OnBackScene();
}

}  // namespace navigation
