/*
 * Shows the attribution's installation id and the Firebase token, both read again whenever the
 * panel is enabled, so a changed token appears on reopening.
 */
#include "devtools/screens/GMFCMInfo.h"

#include "engine/device/Attribution.h"
#include "social/notifications/FirebaseMessageService.h"

namespace devtools {

void GMFCMInfo::Describe(TypeBuilder<GMFCMInfo>& t) {
    t.Base<Component>();
    t.Fields<&GMFCMInfo::appsflyerID, &GMFCMInfo::FCMToken>();
}

void GMFCMInfo::OnEnable() {
    appsflyerID->SetText(Attribution::Current().InstallId());
    FCMToken->SetText(social::FirebaseMessageService::GetToken());
}
REGISTER_COMPONENT(GMFCMInfo);

}  // namespace devtools
