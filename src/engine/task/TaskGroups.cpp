/*
 * Joins many endings into one task by hanging a callback on each part; since a part's failure is
 * marked as seen here, LogFailures passes over it.
 */
#include "engine/task/TaskGroups.h"

namespace engine::detail {

Task<> AllOf(const Endings& parts) {
    TaskSource<> whole;
    auto left = std::make_shared<size_t>(parts.size());
    // Without parts no callback would run, so the whole ends here.
    if (parts.empty()) whole.Complete();
    for (const auto& part : parts) {
        part->failureSeen = true;
        part->Then([whole, left, part = part.get()] {
            --*left;
            if (part->failure) {
                whole.Fail(part->failure);
            } else if (*left == 0) {
                whole.Complete();
            }
        });
    }
    return whole.AsTask();
}

Task<int> AnyOf(const Endings& parts) {
    TaskSource<int> first;
    for (size_t i = 0; i < parts.size(); ++i) {
        parts[i]->failureSeen = true;
        parts[i]->Then([first, i] { first.Complete(static_cast<int>(i)); });
    }
    return first.AsTask();
}

}  // namespace engine::detail
