/*
 * Gathers requests into groups by means of a stack of open groups, and lets the children drive
 * each group to its end. BeginGroup and EndGroup push and pop; in between, Add links a request to
 * the innermost group and AddLoaded puts data straight into its loadedDict. From then on a child's
 * change of status arrives in OnChildrenStatus, which starts the group at the first report, passes
 * progress on and settles it by an error or by Complete.
 */
#include "assets/loading/R2_Group.h"

#include "assets/loading/R2_Asset.h"

namespace assets {

std::shared_ptr<R2_Group> R2_Group::BeginGroup(std::string name) {
    const auto group = std::make_shared<R2_Group>();
    group->groupName = std::move(name);
    // This comes before the push, while the last entry is still the outer group.
    if (!openedGroups->empty()) openedGroups->back()->AddDependency(group, false);
    openedGroups->push_back(group);
    return group;
}

void R2_Group::EndGroup(std::string_view name) {
    if (openedGroups->empty()) return Log::Warning("EndGroup failed, no group being openned + \n" + std::string(name));
    // An empty name ends whatever group is innermost. A wrong name only warns: one group is popped
    // all the same.
    if (const auto& opened = openedGroups->back()->groupName; !name.empty() && name != opened)
        Log::Warning(
            Format("Begin/End Group not matched !\n Expecting to End group with name <{0}> but the last opened group "
                   "was <{1}>",
                   name, opened));
    openedGroups->pop_back();
}

void R2_Group::Add(const std::shared_ptr<R2_Process>& request) {
    if (!openedGroups->empty()) openedGroups->back()->AddDependency(request, true);
}

void R2_Group::AddLoaded(const std::string& id, const LoadedData& data) {
    if (!openedGroups->empty()) openedGroups->back()->loadedDict.Set(id, data);
}

void R2_Group::OnChildrenStatus(const R2_Process& child) {
    // After an important child has failed, the others may go on and report; the settled group
    // ignores them.
    if (isDone()) return;
    if (status() == R2_ProcessStatus::Idle) {
        TriggerOnStart();
        _wLoaded = _wTotal = 0;
        // TriggerOnError and TriggerOnComplete refuse to work in Start, so the group moves on to
        // Dependency at once.
        SetStatus(R2_ProcessStatus::Dependency);
        TriggerOnProgress(false);
    }
    if (child.isProgress()) return TriggerOnProgress(true, GROUP_PROGRESS_DELAY);
    if (!child.isDone()) return;

    const auto* link = FindChild(child);
    if (!link)
        return Log::Warning("OnDependencyStatus() - Something wrong \n" + child.ToString() +
                            "\n not found in _dependencies of \n" + ToString());
    // The error of an unimportant child falls through and counts as done below.
    if (child.isError() && link->isImportant)
        return TriggerOnError("OnDependencyStatus() - Failed to load important asset \n" + child.ToString() +
                              "\n in group \n" + ToString());
    // Not by the weights: a request that has not begun has none yet.
    if (std::ranges::all_of(_children, [](const Child& each) { return each.process->isDone(); })) Complete();
}

void R2_Group::Complete() {
    for (const auto& child : _children)
        if (const auto* request = dynamic_cast<const R2_Asset*>(child.process.get()))
            loadedDict.Set(request->globalId.empty() ? request->assetId : request->globalId, request->loadedData);
    // Equal weights of at least 1 make progress() exactly 1, where a total of 0 would give 0. The
    // report must not recalculate, or the sums of the children would replace them.
    _wLoaded = _wTotal = std::max<uint64_t>(_wTotal, 1);
    TriggerOnProgress(false);
    TriggerOnComplete({});
}

}  // namespace assets
