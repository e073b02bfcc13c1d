// Choosing a look for the tiles before a song: the sets that the scene offers, and the button of each.
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "gameplay/core/TileSet.h"

namespace engine {
class Image;
}
namespace app {
struct Message;
}
namespace navigation {
class VisualState;
}

namespace gameplay {

class TileSetData : public Component {
public:
    TileSet tileSet;
    static void Describe(TypeBuilder<TileSetData>& t);
};

class TileSetItem : public Component {
public:
    TileSet _tileSet;  // with its own start tile and lose mark, once set up
    Event<const Ref<TileSetItem>&> OnClick;
    Ref<Image> icon;
    Ref<Image> imgSelected;  // the frame
    Ref<navigation::VisualState> stateTypeSelectionTheme;

    // Nothing happens for a set without start tile or lose mark.
    void Setup(const TileSet& set, const Ref<SceneObject>& parent);
    void SetupV2();
    void OnClick_Item();
    void Select();
    void UnSelect();

    void OnCreate() override;
    static void Describe(TypeBuilder<TileSetItem>& t);

private:
    void OnUnlocked(const app::Message& message);  // by a video
};

}  // namespace gameplay
