// The songs of the home tab. A face: an empty panel, which finds no song to show.
#pragma once
#include "engine/scene/Component.h"
#include "ui/home/Room.h"
#include "ui/navigation/MergeSceneType.h"

namespace home {

class UGUI_Home : public Component {
public:
    // To the song whose content id is the second part of the path.
    void Navigate(const navigation::NavigateData& data) { data.onFail(); }

    static void Describe(TypeBuilder<UGUI_Home>& t) { t.Base<Component>(); }
};

}  // namespace home
