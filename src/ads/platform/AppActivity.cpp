#include "ads/platform/AppActivity.h"

namespace ads {

std::shared_ptr<AppActivity> AppActivity::MakeStandIn() { return std::make_shared<AppActivityStandIn>(); }

ActivityHandle AppActivityStandIn::CurrentActivity() {
    Note("CurrentActivity");
    if (failing) throw std::runtime_error("told to fail");
    return {};
}

void AppActivityStandIn::CommitAdMetaData(ActivityHandle, const std::string& key, const Json& value) {
    Note("CommitAdMetaData " + key + " " + value.Write());
}

ActivityHandle CorNativeHelper::GetJavaMainActivity() {
    auto& kept = *mainActivity;
    // If the call throws, nothing is assigned and kept stays empty. A handle of 0 counts as an
    // answer and is kept.
    if (!kept) kept = AppActivity::Current().CurrentActivity();
    return *kept;
}

}  // namespace ads
