/*
 * Counts hidden input, either presses on an invisible button or loops drawn with a finger, and
 * then asks for a password before opening a developers' panel. HiddenFlow keeps the press count
 * and runs the password dialogue; its subclasses decide in CheckShowGM which password applies and
 * what opens. The remote config switches the buttons on, while the gesture has a switch of its
 * own. Each panel remembers success in a static flag, which outlives the component.
 */
#include "devtools/panel/GMOpenFlow.h"

#include "app/Deployment.h"
#include "app/LogV2.h"
#include "config/ConfigManager.h"
#include "config/remote/CorGlobalConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "devtools/DeveloperEntry.h"
#include "devtools/GMTool.h"
#include "devtools/panel/PasswordPopup.h"
#include "engine/data/Cryptography.h"
#include "engine/device/Device.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Touches.h"
#include "ui/navigation/stack/DarezUzadidedaSceneManager.h"
#include "ui/navigation/viewstack/MessagePopup.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace devtools {

REGISTER_COMPONENT(GMOpenFlow);
REGISTER_COMPONENT(GMApprovalProcessFlow);

DEVELOPER_ENTRY("Tools/Approval panel", From::Anywhere, GMApprovalProcessFlow::ShowGM);

namespace {

// Null both when there is no remote config and when it has no global section, so callers have one
// check to make.
Shared<config::CorGlobalConfig> GlobalSection() {
    const auto& remote = config::ConfigManager::Instance()->configsFrb;
    return remote ? remote->globalConfig : nullptr;
}

bool AreButtonsOn() {
    const auto global = GlobalSection();
    return global && global->enableFlowOpenGM;
}

Ref<navigation::DarezUzadidedaSceneManager> SceneStack() {
    return (*navigation::SSSceneManager::m_Instance).As<navigation::DarezUzadidedaSceneManager>();
}

}  // namespace

void HiddenFlow::Describe(TypeBuilder<HiddenFlow>& t) {
    t.Base<Component>();
    t.Fields<&HiddenFlow::buttons>();
    t.Operations<&HiddenFlow::OnButtonClick>();
}

// Checked in every frame, so the buttons follow the config even if it arrives or changes later.
void HiddenFlow::OnFrame() { Show(buttons, AreButtonsOn()); }

void HiddenFlow::Reset() {
    curIndex = 0;
    points = {10};
}

void HiddenFlow::OnButtonClick(int index) {
    // Before the first Reset points is empty, and this bound then turns every index away, which
    // also keeps the modulo and the maximum below from meeting an empty list.
    if (index < 0 || index >= std::ssize(points) || !AreButtonsOn()) return;
    // Buttons must be pressed in turn, and a wrong one starts the count again. With the single
    // entry of Reset the next index is (0 + 1) % 1 = 0, so the same button is due each time.
    if (index != curIndex) return Reset();
    curIndex = (index + 1) % int(points.size());
    --points[index];
    // Opens only when no button has presses left: the tenth press brings the one entry from 1 to
    // 0.
    if (std::ranges::max(points) >= 1) return;
    app::LogV2::Log("open GM");
    CheckShowGM();
}

void HiddenFlow::Ask(const std::string& password, bool& alreadySuccess, const Callback<>& open) {
    using namespace navigation;
    if (password.empty() || alreadySuccess) return open();
    // A further trigger while the question is already on screen must not stack a second one.
    if (SV_Root::Instance()->CurrentPopup() == InfoPrefabs::NameOf(PopupID::PasswordPopup)) return;
    // The flag is captured by reference and written when the answer comes, so it must outlive the
    // popup; both callers pass a static. The password is copied.
    const auto check = [password, &alreadySuccess, open](std::string typed) {
        // The question is closed before anything else opens, so that Close acts on it and not on
        // the error message.
        SV_Root::Instance()->Close();
        if (SameSecret(typed, password)) {
            alreadySuccess = true;
            return open();
        }
        SV_Root::Instance()->LoadPopup(
            PopupID::MessagePopup, MessagePopup::MessagePopupData{
                                       .type = MessagePopupType::Ok, .title = "ERROR!", .content = "Wrong password!"});
    };
    SV_Root::Instance()->LoadPopup(PopupID::PasswordPopup,
                                   PasswordPopupData{.title = "PASSWORD REQUIRED!", .OnSubmit = {this, check}});
}

// ---- to the panel

void GMOpenFlow::Describe(TypeBuilder<GMOpenFlow>& t) {
    t.Base<HiddenFlow>();
    t.Fields<&GMOpenFlow::useGesture, &GMOpenFlow::numOfCircleToShow>();
}

void GMOpenFlow::OnFrame() {
    HiddenFlow::OnFrame();
    // isGestureDone collects touches as a side effect, so it is called at most once in a frame,
    // and not at all with the gesture switched off.
    if (!useGesture || !isGestureDone()) return;
    if (const auto panel = GMTool::Instance(); !panel || !panel->IsShow()) CheckShowGM();
}

bool GMOpenFlow::isGestureDone() {
    const auto& platform = Device().platform;
    if (platform != "Android" && platform != "iOS" && platform != "IPhonePlayer")
        return Touches::WasKeyPressed(Key::Space);
    FollowFinger();
    // The count rises only when a loop was taken. It is not cleared at the goal, so further loops
    // in the same stroke report success again; Ask ignores them while its popup is open.
    return TakeLoop() && ++gestureCount >= numOfCircleToShow;
}

void GMOpenFlow::FollowFinger() {
    // Lifting the finger or adding a second one discards both path and count, which is why all
    // loops must belong to one stroke.
    if (Touches::Count() != 1) {
        gestureDetector.clear();
        gestureCount = 0;
        return;
    }
    const auto& touch = Touches::All().front();
    if (!touch.IsHeld()) gestureDetector.clear();
    // Points closer than 10 pixels to the last one are skipped; the jitter of a resting finger
    // would otherwise look like sharp turns.
    if (touch.phase == TouchPhase::Moved &&
        (gestureDetector.empty() || (touch.position - gestureDetector.back()).Length() > 10))
        gestureDetector.push_back(touch.position);
}

// Whether the path has closed. A sharp turn begins the count anew.
bool GMOpenFlow::TakeLoop() {
    if (gestureDetector.size() < 10) return false;
    Vector2 gestureSum, before;
    float gestureLength = 0;
    for (std::size_t i = 0; i + 2 < gestureDetector.size(); ++i) {
        const auto segment = gestureDetector[i + 1] - gestureDetector[i];
        // A negative product means a turn of more than 90 degrees between neighbouring segments,
        // such as reversing the direction of drawing.
        if (Dot(std::exchange(before, segment), segment) < 0) {
            gestureDetector.clear();
            gestureCount = 0;
            return false;
        }
        gestureSum += segment;
        gestureLength += segment.Length();
    }
    const int size = Screen::Width() + Screen::Height();
    // The path must be long while its ends lie close together. On a 1080 by 1920 screen size is
    // 3000, so it needs more than 750 pixels of path and less than 375 between the ends. Only the
    // path is then cleared; the count goes on.
    if (gestureLength <= float(size / 4) || gestureSum.Length() >= float(size / 8)) return false;
    gestureDetector.clear();
    return true;
}

void GMOpenFlow::CheckShowGM() {
    // Without the global section there is no password to compare with, so nothing is asked or
    // opened.
    if (const auto global = GlobalSection()) Ask(global->passwordGM, *alreadySuccess, {this, [] { ShowGM(true); }});
}

void GMOpenFlow::ShowGM(bool isShow) { SceneStack()->ShowGM(isShow); }

// ---- to the approval panel

void GMApprovalProcessFlow::CheckShowGM() {
    Ask(app::PackagedKey("passwordApproval"), *alreadySuccess, {this, [] { ShowGM(); }});
}

void GMApprovalProcessFlow::ShowGM() { SceneStack()->ShowGMApprovalProcess(); }

}  // namespace devtools
