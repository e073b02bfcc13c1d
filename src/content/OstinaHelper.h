// Asks which songs go with those that were played last. Only a good answer is reported, with their content ids.
//
//     OstinaHelper(api).SetListLykIDs(ids).Set_OnComplete({this, &View::Recommend}).Request(this);
#pragma once
#include "content/Room.h"
#include "engine/scene/Component.h"

namespace content {

class OstinaHelper {
public:
    using OnComplete = Callback<std::vector<std::string>>;

    // The address ends where the ids begin: "https://recommend.invalid/songs?ids=".
    explicit OstinaHelper(std::string api) : api(std::move(api)) {}
    OstinaHelper& SetListLykIDs(std::vector<std::string> ids) { return recentLykIDs = std::move(ids), *this; }
    OstinaHelper& Set_OnComplete(OnComplete handler) { return onComplete = std::move(handler), *this; }
    void Request(const Ref<Component>& host) const;

private:
    std::string api;
    std::vector<std::string> recentLykIDs;
    OnComplete onComplete;
};

}  // namespace content
