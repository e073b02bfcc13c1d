// Asks which songs go with those that were played last.
// Stub: nobody is asked, so nothing is ever recommended.
//
//     OstinaHelper(api).SetListLykIDs(ids).Set_OnComplete({this, &View::Recommend}).Request(this);
#pragma once
#include "content/Room.h"
#include "engine/scene/Component.h"

namespace content {

class OstinaHelper {
public:
    explicit OstinaHelper(std::string) {}
    OstinaHelper& SetListLykIDs(std::vector<std::string>) { return *this; }
    OstinaHelper& Set_OnComplete(Callback<std::vector<std::string>>) { return *this; }
    void Request(const Ref<Component>&) {}
};

}  // namespace content
