// What the flags of ads and crash reports set. Each can come from remote config without a new release.
#pragma once
#include "config/Room.h"

namespace config {

enum class Placement { None, Loading, Revive, Result, IntersittialBreak, Popup, Home };
void Describe(EnumBuilder<Placement>& e);

// Banner ad placements.
struct BannerConfig {
    std::vector<Placement> Placements;

    bool IsPlacementEnabled(Placement placement) const;
    static void Describe(TypeBuilder<BannerConfig>& t);
};

// Native ad placements.
struct NativeAdsConfig {
    bool home = false;
    bool result = false;
    bool actionPhase = false;
    bool songlistTutorialReward = false;
    static void Describe(TypeBuilder<NativeAdsConfig>& t);
};

// Sampling of crash and trace reports.
struct SentryConfig {
    float SampleRate = 1;
    float TransactionSampleRate = 1;
    Dictionary<std::string, float> CustomTraceSampling = {{"scene.load", 0.2}, {"runtime.init", 0.1}};
    std::vector<std::string> ExcludedExceptions = {"Invalid event transition", "Wrong format"};
    Dictionary<std::string, std::vector<std::string>> ExcludedTransactions = {{"runtime.init", {}}};
    std::vector<std::string> PermittedScreenTraces = {"IntroScene", "MainMenu", "GamePlay"};
    static void Describe(TypeBuilder<SentryConfig>& t);
};

// Example entry of the flag template.
struct ExampleNewFeatureConfig {
    bool EnableSpecialEffect = false;
    int MaxAttempts = 0;
    float Multiplier = 0;

    bool IsValid() const { return MaxAttempts >= 1 && Multiplier > 0; }
    static void Describe(TypeBuilder<ExampleNewFeatureConfig>& t);
};

}  // namespace config
