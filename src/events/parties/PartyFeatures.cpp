/*
 * Turns the objects of a party file into typed features and tells which of their assets to fetch
 * early. A feature's constructor names its type, its Read copies the keys it knows through
 * FeatureKeys, and PreloadProperties then lists addresses and bundles from the filled fields, so
 * Read has to come first. Keys that no Read asks for are ignored, while a value of the wrong type
 * throws out of Read. AlbumPromoFeature also works after loading: it fetches a list of backgrounds
 * and moves through it by the game's clock.
 */
#include "events/parties/PartyFeatures.h"

#include "app/registry/Singleton.h"
#include "assets/loading/Resources2.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "engine/motion/After.h"
#include "events/AlbumPromoFeature.h"
#include "events/EventTools.h"
#include "events/SOTDFeature.h"
#include "events/parties/PartyConstants.h"

namespace events {

// Only a reference is kept, so the JSON object has to outlive these keys. Anything but an object
// is refused here, before Find goes through its members.
FeatureKeys::FeatureKeys(const Json& object) : object(object) {
    if (!object.IsObject()) throw std::runtime_error("an object is expected");
}

// Goes through all members without stopping at a match, so of two keys that differ only in case
// the last one that isn't null wins. With "logoUrl": "a" and "LOGOURL": null the result is still
// "a".
const Json* FeatureKeys::Find(std::string_view key) const {
    const Json* found = nullptr;
    for (const auto& [name, value] : object.Members())
        if (!value.IsNull() && EqualIgnoringCase(name, key)) found = &value;
    return found;
}

void FeatureKeys::Read(std::string_view key, std::string& field) const {
    const auto* value = Find(key);
    if (!value) return;
    if (!value->IsText()) throw std::runtime_error(std::string(key) + " is no text");
    field = value->Text();
}

void FeatureKeys::Read(std::string_view key, int& field) const {
    const auto* value = Find(key);
    if (!value) return;
    // A number with a fraction is refused and not rounded: 2.5 differs from its whole part 2 and
    // throws, while 2.0 passes.
    if (!value->IsNumber() || value->Number() != value->Int())
        throw std::runtime_error(std::string(key) + " is no whole number");
    field = value->Int();
}

SfxFeature::SfxFeature() : BaseFeature(PartyConstants::TypeSfx) {}

void SfxFeature::Read(const FeatureKeys& keys) {
    keys.Read("soundPlayClickUrl", soundPlayClickUrl);
    keys.Read("bgmLoadingUrl", bgmLoadingUrl);
}

// An absent key leaves its field empty, and the entry is listed all the same; whoever fetches the
// list has to skip blank values.
std::vector<PreloadProperty> SfxFeature::PreloadProperties() const {
    return {{PropertyType::Audio, soundPlayClickUrl}, {PropertyType::Audio, bgmLoadingUrl}};
}

ResultFeature::ResultFeature() : BaseFeature(PartyConstants::TypeResult) {}

void ResultFeature::Read(const FeatureKeys& keys) { keys.Read("backgroundUrl", backgroundUrl); }

std::vector<PreloadProperty> ResultFeature::PreloadProperties() const { return {{PropertyType::Image, backgroundUrl}}; }

LoadingFeature::LoadingFeature() : BaseFeature(PartyConstants::TypeLoading) {}

void LoadingFeature::Read(const FeatureKeys& keys) {
    keys.Read("loadingUrl", loadingUrl);
    keys.Read("indicatorUrl", indicatorUrl);
}

std::vector<PreloadProperty> LoadingFeature::PreloadProperties() const {
    return {{PropertyType::Image, loadingUrl}, {PropertyType::Image, indicatorUrl}};
}

APFeature::APFeature() : BaseFeature(PartyConstants::TypeAP) {}

void APFeature::Read(const FeatureKeys& keys) {
    keys.Read("themeBundleName", themeBundleName);
    keys.Read("tileBundleName", tileBundleName);
    keys.Read("moodBundleName", moodBundleName);
    // The fallbacks come after all keys are read, so they cover an absent key, a null and a text
    // of spaces alike. From here on none of the three needs a check for a missing key.
    if (IsBlank(themeBundleName)) themeBundleName = app::Singleton::GameConfigManager()->GameInfo()->DefaultTheme();
    if (IsBlank(tileBundleName)) tileBundleName = "default";
    if (IsBlank(moodBundleName)) moodBundleName = "default";
}

MainMenuFeature::MainMenuFeature() : BaseFeature(PartyConstants::TypeMainMenu) {}

void MainMenuFeature::Read(const FeatureKeys& keys) {
    keys.Read("backgroundUrl", backgroundUrl);
    keys.Read("headerImageURL", headerImageURL);
    keys.Read("colorHexCode", colorHexCode);
    keys.Read("colorButtonOnHexCode", colorButtonOnHexCode);
    keys.Read("colorButtonOffHexCode", colorButtonOffHexCode);
    keys.Read("sceneVfxBundle", sceneVfxBundle);
    keys.Read("buttonPlayDecorImageUrl", buttonPlayDecorImageUrl);
}

// The colours are left out because they are plain values with nothing to fetch. The scene effect
// is a bundle and not a picture, hence its own type.
std::vector<PreloadProperty> MainMenuFeature::PreloadProperties() const {
    return {{PropertyType::Image, backgroundUrl},
            {PropertyType::Image, headerImageURL},
            {PropertyType::Bundle, sceneVfxBundle},
            {PropertyType::Image, buttonPlayDecorImageUrl}};
}

AlbumFeature::AlbumFeature() : BaseFeature(PartyConstants::TypeAlbum) {}

void AlbumFeature::Read(const FeatureKeys& keys) {
    keys.Read("displayNameLocId", displayNameLocId);
    keys.Read("displayDescriptionLocId", displayDescriptionLocId);
    keys.Read("coverSquareUrl", coverSquareUrl);
    keys.Read("coverSlantUrl", coverSlantUrl);
    keys.Read("backgroundUrl", backgroundUrl);
    keys.Read("backgroundSpecialUrl", backgroundSpecialUrl);
    keys.Read("position", position);
}

std::vector<PreloadProperty> AlbumFeature::PreloadProperties() const {
    return {{PropertyType::Image, coverSquareUrl},
            {PropertyType::Image, coverSlantUrl},
            {PropertyType::Image, backgroundUrl},
            {PropertyType::Image, backgroundSpecialUrl}};
}

SOTDFeature::SOTDFeature() : BaseFeature(PartyConstants::TypeSOTD) {}

void SOTDFeature::Read(const FeatureKeys& keys) {
    keys.Read("logoUrl", logoUrl);
    keys.Read("position", position);
    keys.Read("countdown", countdown);
    keys.Read("featureName", featureName);
    keys.Read("albumName", albumName);
    keys.Read("bgColorSOTD", bgColorSOTD);
    keys.Read("bgColorRefresh", bgColorRefresh);
    keys.Read("bgColorLogo", bgColorLogo);
    keys.Read("textColorSOTD", textColorSOTD);
    keys.Read("textColorRefresh", textColorRefresh);
    keys.Read("textColorLogo", textColorLogo);
    keys.Read("textLogo", textLogo);
}

std::vector<PreloadProperty> SOTDFeature::PreloadProperties() const { return {{PropertyType::Image, logoUrl}}; }

AlbumPromoFeature::AlbumPromoFeature() : BaseFeature(PartyConstants::TypeCrossPromo) {}

void AlbumPromoFeature::Read(const FeatureKeys& keys) {
    keys.Read("logoUrl", logoUrl);
    keys.Read("featureName", featureName);
    keys.Read("description", description);
    keys.Read("buttonImgUrl", buttonImgUrl);
    keys.Read("buttonContent", buttonContent);
    keys.Read("buttonAction", buttonAction);
    keys.Read("listBackgroundUrl", listBackgroundUrl);
    keys.Read("backgroundCycleTime", backgroundCycleTime);
    keys.Read("position", position);
    keys.Read("layoutType", layoutType);
    keys.Read("descriptionColor", descriptionColor);
    keys.Read("textButtonColor", textButtonColor);
}

// The list of backgrounds isn't among these; RefreshBg loads it when it is needed.
std::vector<PreloadProperty> AlbumPromoFeature::PreloadProperties() const {
    return {{PropertyType::Image, logoUrl}, {PropertyType::Image, buttonImgUrl}};
}

// One step of a loop: it loads the list through the web cache, OnBackgroundList picks a line, and
// a timer set there leads back here. Without an address the loop never begins.
void AlbumPromoFeature::RefreshBg() {
    if (IsBlank(listBackgroundUrl)) return;
    assets::Resources2::Load_WebCache<std::string>(listBackgroundUrl)
        .Set_OnComplete({this, &AlbumPromoFeature::OnBackgroundList});
}

// The line is worked out from the time since StartAt and not from a counter, so it doesn't matter
// when the feature was loaded or how many turns were missed.
void AlbumPromoFeature::OnBackgroundList(std::string list) {
    const auto lines = Split(list, '\n');
    int64_t turn = 0;
    // With a cycle below one second the first line stays and no timer is set, which also keeps the
    // division below from meeting zero.
    if (backgroundCycleTime >= 1) {
        const int64_t period = backgroundCycleTime * Span::PerSecond;
        const int64_t passed = (GameTimeNow() - StartAt).ticks;
        // One tick is taken off so that the exact end of a turn still belongs to that turn. With a
        // period of 60 s, 150 s give turn 2 and exactly 120 s give turn 1. Before StartAt the
        // difference is negative and is raised to 0, the first line.
        turn = std::max<int64_t>(passed - 1, 0) / period;
        // Waits for what is left of the turn: at 150 s with a period of 60 s that is 3 * 60 - 150
        // = 30 s. Before StartAt the wait also covers the time until then.
        AfterReal(this, Span{(turn + 1) * period - passed}.TotalSeconds(), &AlbumPromoFeature::RefreshBg);
    }
    // The turn goes on growing and the remainder wraps it: turn 5 of three lines gives the third.
    // Trim takes off the carriage return that a list with Windows line ends leaves on each line.
    currentBgUrl = Trim(lines[static_cast<size_t>(turn) % lines.size()]);
    OnBgChanged.Raise(currentBgUrl);
}

}  // namespace events
