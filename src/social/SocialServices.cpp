/*
 * Describes FacebookSDKHelper, with Component as its base, and registers it.
 */
#include "social/SocialServices.h"

namespace social {

void FacebookSDKHelper::Describe(TypeBuilder<FacebookSDKHelper>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(FacebookSDKHelper);

}  // namespace social
