/*
 * Loads the seasonal decorations of the menu and starts their particles. OnStart picks the pieces
 * that the season allows and runs LoadPiece for each, side by side. LoadPiece waits, builds the
 * asset's name from the season and hands the loaded template to Place, which puts it into the
 * container. CurrentSeason is read afresh at each step, so the flag can still change between them.
 */
#include "ui/home/looks/MenuBackground.h"

#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "assets/loading/Resources2.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "engine/base/Text.h"
#include "engine/draw/ParticleSystem.h"
#include "events/PartyListener.h"

namespace home {

using app::LogV2;

REGISTER_COMPONENT(MenuBackground);

void MenuBackground::Describe(TypeBuilder<MenuBackground>& t) {
    using M = MenuBackground;
    t.Base<Component>();
    t.Fields<&M::_bg_vfx_container, &M::_artbackgroundPath, &M::_loopParticlePath>();
}

REGISTER_COMPONENT(CustomUIChristmas);

void CustomUIChristmas::Describe(TypeBuilder<CustomUIChristmas>& t) { t.Base<Component>(); }

namespace {

// With everything off while the flag is.
config::SeasonalUIConfig CurrentSeason() {
    const auto& flag = app::Singleton::FeatureConfig()->SeasonalUIConfig;
    return flag.IsEnabled() ? flag.Config() : config::SeasonalUIConfig();
}

}  // namespace

void MenuBackground::OnStart() {
    const auto season = CurrentSeason();
    if (season.EnableMenuBackground)
        LoadPiece(_artbackgroundPath, "art background", &MenuBackground::_isBackgroundLoaded);
    if (season.EnableMenuParticlesEffect)
        LoadPiece(_loopParticlePath, "loop particle", &MenuBackground::_isEffectLoaded);
}

// The pattern and the label are taken by value because the coroutine still needs them after its
// wait. The member pointer tells which of the two flags to read and set, so one method serves both
// pieces.
Task<> MenuBackground::LoadPiece(std::string pattern, std::string what, bool MenuBackground::* isLoaded) {
    // A piece not yet loaded waits three seconds. The token ties the wait to the life of the
    // component.
    co_await Seconds(this->*isLoaded ? 0 : 3, LifeToken());
    const auto season = Lower(CurrentSeason().Season);
    // Copies its texts, since the error may arrive after this coroutine has ended.
    const auto complain = [what, season](const std::string& error) {
        LogV2::LogError("[MenuBackground] Failed to load " + what + " asset bundle seasonal theme id: " + season +
                        " \nError message: " + error);
    };
    // The name becomes part of an asset path, so anything but a plain name stops here. "Winter" is
    // lowered first and gives "mainmenu/prefabs/winter_art_background".
    if (!events::PartyListener::IsPlainName(season)) co_return complain("not a plain name");
    assets::Resources2::Load_AssetBundle<Template>(Replace(pattern, "{0}", season))
        .Set_OnComplete({this,
                         [this, isLoaded](const Asset<Template>& piece) {
                             this->*isLoaded = true;
                             Place(piece);
                         }})
        .Set_OnError({this, complain});
}

// One effect begins in each frame.
Task<> MenuBackground::Place(Asset<Template> piece) {
    co_await FrameEnd(LifeToken());
    const auto made = Instantiate(piece->Root(), _bg_vfx_container);
    co_await NextFrame(LifeToken());
    for (const auto& child : made->Children()) {
        const auto particles = child->GetComponent<ParticleSystem>();
        // A child without particles is passed over at once and costs no frame.
        if (!particles) continue;
        particles->Play();
        co_await FrameEnd(LifeToken());
    }
}

void CustomUIChristmas::OnEnable() {
    const auto season = CurrentSeason();
    // Can only switch the decoration off. The word may stand anywhere in the season's name, so
    // "christmas_2" counts as well.
    if (!season.EnableAvatarFrame || season.Season.find("christmas") == std::string::npos) Object()->SetActive(false);
}

}  // namespace home
