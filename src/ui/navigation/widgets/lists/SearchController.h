// The older search screen: only the way back to the songs is left of it.
#pragma once
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace navigation {

class SearchController : public Component {
public:
    void OnBackMenu();
    static void Describe(TypeBuilder<SearchController>& t);
};

}  // namespace navigation
