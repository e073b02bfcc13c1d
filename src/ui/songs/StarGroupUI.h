// The stars and crowns that a run has earned: small on song cards, large on the result.
//
// A group may have icons of their own for the crowns; without any, crowns take the places of the first stars.
// PlayAnimation lights them one after the other, stars first, and tells of each, so that it can be heard.
#pragma once
#include "engine/base/Event.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Sequence.h"
#include "ui/songs/Room.h"

namespace engine {
class Image;
}

namespace songcards {

class StarGroupUI : public Component {
public:
    Event<int> OnStarAppear;  // with the icon's index
    Event<int> OnCrownAppear;

    std::vector<Ref<Image>> Stars;
    std::vector<Ref<Image>> Crowns;
    int MaxStarCount() const { return static_cast<int>(Stars.size()); }

    // Stars look the same in every difficulty.
    void SetupStarIcons(int stars, int crowns, std::string_view difficultyTag = {});
    // From no star at all; how long it takes.
    float PlayAnimation(int stars, int crowns);

    void OnDestroy() override { show.Kill(); }
    static void Describe(TypeBuilder<StarGroupUI>& t);

private:
    void Light(int stars, int crowns) const;
    static void Open(const Ref<Image>& icon, const Ref<Image>& ring);

    Asset<Sprite> star, starEmpty, crown, crownEmpty;
    bool crownsFollowStars = false;  // their icons are hidden until every star is there
    float interval = 0.35f;          // seconds from one to the next
    Ref<Image> ring, crownRing;      // open around what appears; may be none
    Sequence show;
};

}  // namespace songcards
