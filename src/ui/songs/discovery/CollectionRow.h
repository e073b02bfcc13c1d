// Albums, artists or genres side by side, on a shelf of Discover or as one row of the page with all of them. The row's
// template says how many there is room for and how they look; a tap on one opens its songs.
#pragma once
#include "engine/scene/Component.h"
#include "ui/songs/discovery/Collections.h"

namespace engine {
class Label;
}
namespace navigation {
class LoadWebImage;
}

namespace songcards {

class CollectionTile : public Component {
public:
    void Show(const Collection& collection);
    void OnClick();
    static void Describe(TypeBuilder<CollectionTile>& t);

private:
    DiscoveryKind kind = DiscoveryKind::ALBUM;
    std::string id;

    Ref<navigation::LoadWebImage> picture;
    Ref<Label> title;
    // Optional.
    std::vector<Asset<Sprite>> skies;  // in turns, for those without a picture
    Ref<Label> initial, count, price;
    Ref<SceneObject> priceTag;
};

class CollectionRow : public Component {
public:
    int Room() const { return Object()->ChildCount(); }
    void Show(std::span<const Collection> collections) const;  // as many as there is room for
    static void Describe(TypeBuilder<CollectionRow>& t) { t.Base<Component>(); }
};

std::string SongCountText(const Collection& collection);  // "2 songs"

}  // namespace songcards
