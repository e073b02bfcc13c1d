/*
 * Wraps the settings page in a screen, resets its scroll position each time the screen is set, and
 * closes when UserProfileClose is announced, as the page's tutorial row does.
 */
#include "ui/home/settings/UserProfilerPopup.h"

#include "devtools/DeveloperEntry.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace home {

using app::MessageBus;
using app::MessageBusType;
using navigation::PopupID;
using navigation::SV_Root;

REGISTER_COMPONENT(UserProfilerPopup);

void UserProfilerPopup::Describe(TypeBuilder<UserProfilerPopup>& t) {
    t.Base<SVView>();
    t.Field<&UserProfilerPopup::settings>();
}

DEVELOPER_ENTRY("Home/Settings", From::Home, [] { SV_Root::Instance()->LoadScreen(PopupID::UserProfilerPopup, true); });

void UserProfilerPopup::OnCreate() {
    SVView::OnCreate();
    // Subscribed on creation and not in OnSet, which would add a subscription at each opening.
    MessageBus::Subscribe(MessageBusType::UserProfileClose, {this, &UserProfilerPopup::OnUserProfileClose});
}

void UserProfilerPopup::OnSet(const Value&) { settings->ResetContentScrollView(); }

}  // namespace home
