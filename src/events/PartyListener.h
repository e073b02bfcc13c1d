// Parties are events that come from remote config with pictures, sounds and a look for the game. This is where the game
// hears what the running ones bring: screens ask whenever they are shown.
//
// It stands beside PartyManager, fetches each party's assets ahead, and makes its features the current ones from its
// start to its end. Splash and idle music find theirs in the settings, at the next start.
#pragma once
#include "engine/base/Color.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "events/parties/PartyFeatures.h"

namespace events {

class Party;
struct PartyEventArgs;

class PartyListener : public Component {
public:
    static constexpr const char* PrefLoadingUrl = "Party_LoadingUrl";
    static constexpr const char* PrefIndicatorUrl = "Party_IndicatorUrl";
    static constexpr const char* PrefLoadingBGMUrl = "Party_LoadingBGMUrl";

    // Each may be none.
    static Shared<APFeature> CurrentAPFeature() { return *board; }
    static Shared<MainMenuFeature> CurrentMainMenuFeature() { return *mainMenu; }
    static Shared<ResultFeature> CurrentResultFeature() { return *result; }

    // Whether a party has fetched it ahead.
    static bool IsDataCached(const std::string& url);
    // "FFC27F", also behind "#" or "0x"; always opaque, and white for anything else.
    static Color HextoColor(std::string_view hex);
    // What a party may name as one of the game's own files.
    static bool IsPlainName(std::string_view name) {
        return !name.empty() && std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c) || c == '_'; });
    }

    void OnCreate() override;
    static void Describe(TypeBuilder<PartyListener>& t) { t.Base<Component>(); }

private:
    void PartyManager_OnPartyFetch(Shared<Party> party);
    void Party_OnPreload(const PartyEventArgs& args);
    void Party_OnActivate(const PartyEventArgs& args);
    void Party_OnDeactivate(const PartyEventArgs& args);
    void Preload(const PreloadProperty& property);

    static inline Static<Shared<APFeature>> board;
    static inline Static<Shared<MainMenuFeature>> mainMenu;
    static inline Static<Shared<ResultFeature>> result;
};

}  // namespace events
