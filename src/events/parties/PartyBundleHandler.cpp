/*
 * Loads each registered pack and swaps its object for the scene object named in the entry.
 */
#include "events/parties/PartyBundleHandler.h"

#include "assets/loading/Resources2.h"
#include "engine/scene/Scenes.h"
#include "engine/task/Wait.h"
#include "events/PartyListener.h"

namespace events {

void PartyBundleHandler::Register(const Shared<PartyBundle>& bundle) {
    // Null and repeated bundles are passed over, so each is replaced once per pass.
    if (bundle && !std::ranges::count(PartyBundles, bundle)) PartyBundles.push_back(bundle);
}

void PartyBundleHandler::FindAndReplaceOnce(Component& runner) const {
    if (!PartyBundles.empty()) runner.RunRoutine(Pass(PartyBundles));
}

// The list is a copy, so registering or unregistering during a pass doesn't upset the loop.
Routine PartyBundleHandler::Pass(std::vector<Shared<PartyBundle>> entries) {
    for (const auto& entry : entries) {
        co_await Replace(entry);
        co_await FrameEnd();
    }
}

Routine PartyBundleHandler::Replace(Shared<PartyBundle> entry) {
    const auto target = Scenes::Find(entry->TargetToReplace);
    // Checked before loading, so no pack is fetched without a target.
    if (!target || !PartyListener::IsPlainName(entry->BundleName)) co_return;
    const auto request = assets::Resources2::Load_AssetBundle<Template>(entry->BundleName);
    while (!request.isDone()) co_await FrameEnd();
    // Its scene may have gone meanwhile, or another pass was quicker.
    if (!target || !request.dataT()) co_return;
    const auto copy = Instantiate(request.dataT()->Root(), target->Parent());
    copy->SetSiblingIndex(target->SiblingIndex());  // on a canvas this is what lies in front of what
    copy->SetLocalPosition(target->LocalPosition());
    copy->SetLocalRotation(target->LocalRotation());
    copy->SetLocalScale(target->LocalScale());
    // Comes last, since parent, order and pose are read from the target.
    Destroy(target);
}

}  // namespace events
