// The background behind the screens: as large as the screen, with a sign while tables are still being loaded.
#pragma once
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace navigation {

class ScaleToFill;

class ChangeMainBG : public Component {
public:
    static constexpr std::string_view linkSliceAnim = "gameplay/slice_anim";

    Ref<ScaleToFill> bg;
    Ref<SceneObject> lazyBgLoading;
    bool inited = false;

    void Init();

    void OnStart() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<ChangeMainBG>& t);
};

}  // namespace navigation
