/*
 * Draws stars and crowns by swapping the sprites of their icons, at once or step by step.
 * SetupStarIcons and the steps of PlayAnimation all go through Light, which sets the whole group
 * from two counts, so no step relies on what an earlier one drew.
 */
#include "ui/songs/StarGroupUI.h"

#include "engine/ui/Image.h"
#include "ui/navigation/widgets/pictures/Landing.h"

namespace songcards {

REGISTER_COMPONENT(StarGroupUI);

namespace {

void Show(const std::vector<Ref<Image>>& icons, int lit, const Asset<Sprite>& full, const Asset<Sprite>& empty) {
    // Only icons that exist are counted: of A, none and B with lit at 2, both A and B are lit.
    for (int i = 0; const auto& icon : icons)
        if (icon) icon->sprite = i++ < lit ? full : empty;
}

}  // namespace

void StarGroupUI::Describe(TypeBuilder<StarGroupUI>& t) {
    using S = StarGroupUI;
    t.Base<Component>();
    t.Fields<&S::Stars, &S::Crowns, &S::star, &S::starEmpty, &S::crown, &S::crownEmpty, &S::crownsFollowStars,
             &S::interval, &S::ring, &S::crownRing>();
}

void StarGroupUI::SetupStarIcons(int stars, int crowns, std::string_view) {
    // A sequence still running would go on to draw its own counts over these.
    show.Kill();
    Light(stars, crowns);
}

void StarGroupUI::Light(int stars, int crowns) const {
    Show(Stars, stars, star, starEmpty);
    if (Crowns.empty()) {
        // Crowns go over the stars just drawn: three stars and two crowns give crown, crown, star.
        for (int i = 0; i < std::min(crowns, MaxStarCount()); ++i)
            if (Stars[i]) Stars[i]->sprite = crown;
        return;
    }
    Show(Crowns, crowns, crown, crownEmpty);
    // With crownsFollowStars, two stars of three hide the crown icons and three show them.
    for (const auto& icon : Crowns)
        if (icon) icon->Object()->SetActive(!crownsFollowStars || stars >= MaxStarCount());
}

float StarGroupUI::PlayAnimation(int stars, int crowns) {
    SetupStarIcons(0, 0);
    // The steps below use these counts as indices, so they must not exceed the icons there are.
    stars = std::min(stars, MaxStarCount());
    crowns = std::min(crowns, Crowns.empty() ? MaxStarCount() : static_cast<int>(Crowns.size()));
    show = Sequence(this);
    for (int i = 0; i < stars; ++i) {
        show.Call(this, [this, i] {
            Light(i + 1, 0);
            Open(Stars[i], ring);
            OnStarAppear.Raise(i);
        });
        show.Wait(interval);
    }
    for (int i = 0; i < crowns; ++i) {
        show.Call(this, [this, stars, i] {
            Light(stars, i + 1);
            Open((Crowns.empty() ? Stars : Crowns)[i], crownRing);
            OnCrownAppear.Raise(i);
        });
        show.Wait(interval);
    }
    // A wait follows each icon, the last one too: three stars and one crown at 0.35 take 1.4
    // seconds.
    return show.Length();
}

void StarGroupUI::Open(const Ref<Image>& icon, const Ref<Image>& ring) {
    if (icon) navigation::Land(icon->Object(), ring);
}

}  // namespace songcards
