// Several requests of Resources2 with one progress and one end: all that are made between BeginGroup and EndGroup.
//
//     const auto group = R2_Group::BeginGroup("party");
//     Resources2::Load_WebCache<Texture>(banner);
//     R2_Group::EndGroup("party");
//     co_await group;
//
// A request that fails, fails its group; an inner group that fails does not. It lives while somebody holds it.
#pragma once
#include "assets/loading/R2_Process.h"
#include "engine/base/Dictionary.h"

namespace assets {

class R2_Group : public R2_Process {
public:
    static constexpr float GROUP_PROGRESS_DELAY = 0.1f;  // seconds between reports

    static std::shared_ptr<R2_Group> BeginGroup(std::string name);
    static void EndGroup(std::string_view name = {});
    // Both are for the innermost open group, and do nothing without one.
    static void Add(const std::shared_ptr<R2_Process>& request);
    static void AddLoaded(const std::string& id, const LoadedData& data);

    std::string groupName;
    Dictionary<std::string, LoadedData> loadedDict;  // by global id, else by asset id

private:
    std::string_view ClassName() const override { return "R2_Group"; }
    void OnChildrenStatus(const R2_Process& child) override;
    void Complete();

    static inline Static<std::vector<std::shared_ptr<R2_Group>>> openedGroups;
};

}  // namespace assets
