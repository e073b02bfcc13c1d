/*
 * Carries what a party brings to the places where the game looks for it. OnCreate hooks onto the
 * manager, and each party received is then followed through its preload, activate and deactivate
 * events. Preloading fills the web cache and reports finished URLs to the manager, activation
 * writes URLs to the settings and puts features into static slots, and deactivation empties those
 * again. The slots are shared by the parties, so the last one to activate a kind of feature holds
 * its slot.
 */
#include "events/PartyListener.h"

#include "assets/loading/Resources2.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Scenes.h"
#include "engine/sound/AudioClip.h"
#include "events/AlbumPromoFeature.h"
#include "events/SOTDFeature.h"
#include "events/parties/PartyManager.h"
#include "songs/audio/AudioEffectManager.h"

namespace events {

using assets::Resources2;

REGISTER_COMPONENT(PartyListener);

bool PartyListener::IsDataCached(const std::string& url) {
    const auto manager = PartyManager::Instance();
    return manager && !IsBlank(url) && manager->CachedAssets().contains(url);
}

Color PartyListener::HextoColor(std::string_view hex) {
    // Takes off one prefix at most, and the checks keep remove_prefix within the text. What
    // follows the sixth digit is dropped: "#FFC27F80" becomes "FFC27F", while "#FFC" is too short
    // and gives white.
    hex.remove_prefix(hex.starts_with('#') ? 1 : hex.starts_with("0x") ? 2 : 0);
    if (hex.size() < 6) return Color::White;
    return Color::FromHtml("#" + std::string(hex.substr(0, 6))).value_or(Color::White);
}

void PartyListener::OnCreate() {
    PartyManager::Instance()->OnPartyReceive.Add(this, &PartyListener::PartyManager_OnPartyFetch);
}

void PartyListener::PartyManager_OnPartyFetch(Shared<Party> party) {
    party->OnPreload.Add(this, &PartyListener::Party_OnPreload);
    party->OnActivate.Add(this, &PartyListener::Party_OnActivate);
    party->OnDeactivate.Add(this, &PartyListener::Party_OnDeactivate);
}

void PartyListener::Party_OnPreload(const PartyEventArgs& args) {
    for (const auto& feature : args.party->Features)
        for (const auto& property : feature->PreloadProperties())
            if (!IsBlank(property.value) && !IsDataCached(property.value)) Preload(property);
}

void PartyListener::Preload(const PreloadProperty& property) {
    const auto& url = property.value;
    // The URL is copied, because the load may complete after the caller's property is gone. It is
    // recorded on completion, not when the load is requested.
    const auto record = [url](const auto&) { PartyManager::Instance()->AddPreloadUrl(url); };
    switch (property.type) {
        case PropertyType::Audio:
            Resources2::Load_WebCache<AudioClip>(url).Set_OnComplete({this, record});
            break;
        case PropertyType::Image:
            Resources2::Load_WebCache<Texture>(url).Set_OnComplete({this, record});
            break;
        case PropertyType::Bundle:
            // A bundle is loaded by name, not through the web cache: "party_01" passes, while a
            // value with a slash or a colon is skipped silently.
            if (IsPlainName(url)) Resources2::Load_AssetBundle<Template>(url).Set_OnComplete({this, record});
            break;
    }
}

void PartyListener::Party_OnActivate(const PartyEventArgs& args) {
    const auto& party = *args.party;
    // A blank URL leaves the stored one in place.
    const auto keep = [](const char* key, const std::string& url) {
        if (!IsBlank(url)) Settings::SetText(key, url);
    };
    if (const auto sounds = party.First<SfxFeature>()) {
        keep(PrefLoadingBGMUrl, sounds->bgmLoadingUrl);
        // playGame keeps its earlier clip until this load completes.
        if (!IsBlank(sounds->soundPlayClickUrl))
            Resources2::Load_WebCache<AudioClip>(sounds->soundPlayClickUrl)
                .Set_OnComplete({this, [](const Asset<AudioClip>& clip) {
                                     songs::AudioEffectManager::Instance()->playGame = clip;
                                 }});
    }
    if (const auto splash = party.First<LoadingFeature>()) {
        keep(PrefLoadingUrl, splash->loadingUrl);
        keep(PrefIndicatorUrl, splash->indicatorUrl);
    }
    Settings::Flush();

    // A party without a feature leaves that slot as it was, so parties that run together can fill
    // different ones.
    if (const auto feature = party.First<MainMenuFeature>()) mainMenu = feature;
    if (const auto feature = party.First<ResultFeature>()) result = feature;
    if (const auto feature = party.First<APFeature>()) board = feature;
    // The three slots above are filled offline too; the two below then keep what they had.
    if (!Device().IsOnline()) return;
    if (const auto feature = party.First<SOTDFeature>()) SOTDFeature::Current = feature;
    if (const auto feature = party.First<AlbumPromoFeature>()) AlbumPromoFeature::Current = feature;
}

// Each kind that the party has is cleared, whichever party has set it last.
void PartyListener::Party_OnDeactivate(const PartyEventArgs& args) {
    const auto& party = *args.party;
    if (party.First<SfxFeature>()) Settings::Delete(PrefLoadingBGMUrl);
    if (party.First<LoadingFeature>()) {
        Settings::Delete(PrefLoadingUrl);
        Settings::Delete(PrefIndicatorUrl);
    }
    Settings::Flush();

    if (party.First<MainMenuFeature>()) mainMenu = nullptr;
    if (party.First<ResultFeature>()) result = nullptr;
    if (party.First<APFeature>()) board = nullptr;
    // Cleared whether or not the device is online, unlike the way they are set.
    if (party.First<SOTDFeature>()) SOTDFeature::Current = nullptr;
    if (party.First<AlbumPromoFeature>()) AlbumPromoFeature::Current = nullptr;
}

}  // namespace events
