/*
 * Names the members of the ad and crash report flags that data may set, with their keys, and adds
 * these flags to FeatureConfig. What data leaves out keeps the defaults of ReportFlags.h.
 */
#include "config/flags/ReportFlags.h"

#include "config/flags/FlagLists.h"

namespace config {

void Describe(EnumBuilder<Placement>& e) {
    using enum Placement;
    e.Values<None, Loading, Revive, Result, IntersittialBreak, Popup, Home>();
}

void BannerConfig::Describe(TypeBuilder<BannerConfig>& t) { t.Field<&BannerConfig::Placements>().Json("placements"); }

void NativeAdsConfig::Describe(TypeBuilder<NativeAdsConfig>& t) {
    // These members have no Json keys, so their own names, small first letter included, are what
    // data has to use.
    t.Fields<&NativeAdsConfig::home, &NativeAdsConfig::result, &NativeAdsConfig::actionPhase,
             &NativeAdsConfig::songlistTutorialReward>();
}

void SentryConfig::Describe(TypeBuilder<SentryConfig>& t) {
    t.Field<&SentryConfig::SampleRate>().Json("sample_rate");
    t.Field<&SentryConfig::TransactionSampleRate>().Json("transaction_sample_rate");
    // Maps a trace name to its own rate; without data "scene.load" has 0.2 and "runtime.init" 0.1.
    t.Field<&SentryConfig::CustomTraceSampling>().Json("custom_trace_sampling");
    t.Field<&SentryConfig::ExcludedExceptions>().Json("excluded_exceptions");
    // Unlike the plain list of exceptions above, this is a table from a name to a list of texts,
    // and that list may be empty.
    t.Field<&SentryConfig::ExcludedTransactions>().Json("excluded_transactions");
    t.Field<&SentryConfig::PermittedScreenTraces>().Json("permitted_screen_traces");
}

void ExampleNewFeatureConfig::Describe(TypeBuilder<ExampleNewFeatureConfig>& t) {
    // With the defaults of 0 IsValid is false, so data has to set both numbers: 1 attempt with a
    // multiplier of 0.5 passes, 0 attempts do not.
    t.Fields<&ExampleNewFeatureConfig::EnableSpecialEffect, &ExampleNewFeatureConfig::MaxAttempts,
             &ExampleNewFeatureConfig::Multiplier>();
}

void DescribeReportFlags(TypeBuilder<FeatureConfig>& t) {
    using F = FeatureConfig;
    t.Fields<&F::ExampleNewFeature, &F::NativeAd, &F::Banner, &F::Sentry>();
}

}  // namespace config
