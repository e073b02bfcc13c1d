// The four round buttons below the lit card, one on each string: Discover, Duels, Quests and Themes. They come with
// the bottom bar, each while its feature is on; one that is off leaves its string empty.
#pragma once
#include "engine/scene/Component.h"
#include "ui/home/Room.h"

namespace home {

class HomeDoors : public Component {
public:
    float Height() const;  // 0 while no door is open
    void Refresh() const;

    void OnEnable() override;
    static void Describe(TypeBuilder<HomeDoors>& t);

private:
    std::array<std::pair<Ref<SceneObject>, bool>, 4> Doors() const;

    Ref<SceneObject> discover, duels, quests, themes;
};

}  // namespace home
