/*
 * Shows a preview of the current theme and turns the player's toggle choice into a session
 * setting, then announces it so that others can react. Start-up notices from the toggles are
 * filtered out by two flags.
 */
#include "notemode/themes/ChooseTiles.h"

#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "notemode/board/Surroundings.h"

namespace notemode {

REGISTER_COMPONENT(ChooseTiles);

void ChooseTiles::Describe(TypeBuilder<ChooseTiles>& t) {
    using C = ChooseTiles;
    t.Base<Component>();
    t.Fields<&C::toogleCurrent, &C::toogleThems, &C::listImgThemes, &C::themeImg>();
    t.Operations<&C::OnChooseTileCurrent, &C::OnChooseTileThems>();
}

void ChooseTiles::OnStart() {
    static constexpr std::string_view previews[] = {"BLUESKY",  "ROCKCONCERT",     "VALLEY",       "SUMMER",
                                                    "WORLDCUP", "INDEPENDENCEDAY", "POPULAR_FADED"};
    inStart = true;
    const auto* const found = std::ranges::find(previews, Session().actionPhaseThemes);
    // The position in previews is also the index into listImgThemes, so both must keep one order:
    // "SUMMER" takes picture 3. An unlisted theme takes picture 0.
    themeImg->sprite = listImgThemes[found == std::end(previews) ? 0 : static_cast<size_t>(found - previews)];
    const bool isStyled = Session().GetStylesTiles();
    toogleCurrent->Set(!isStyled);
    toogleThems->Set(isStyled);
    init = true;
}

void ChooseTiles::Choose(const Ref<Toggle>& toggle, int style) {
    // The order of the tests matters: a notice from a toggle that is off, or one before init, does
    // not use up inStart. The setting is stored before the announcement, so listeners read the new
    // choice.
    if (!toggle->IsOn() || !init || std::exchange(inStart, false)) return;
    Session().SetStylesTiles(style);
    app::MessageBus::Announce({app::MessageBusType::ChangeTilesThems, 0});
}

}  // namespace notemode
