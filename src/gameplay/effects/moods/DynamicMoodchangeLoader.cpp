/*
 * Fills the list that DynamicMoodchangeDataManager searches. It loads the fallback table by name,
 * then the tables under one label, and passes both through KeepSoundTable, which measures and
 * stores them. The ready flag is set last, so it stays false if an earlier step throws.
 */
#include "gameplay/effects/moods/DynamicMoodchangeLoader.h"

#include "app/registry/Singleton.h"
#include "assets/loading/AddressableAssetsDatabase.h"
#include "assets/loading/AddressablesLoader.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/task/Wait.h"
#include "gameplay/effects/moods/DynamicMoodchangeDataManager.h"

namespace gameplay {

namespace {
// A second attempt brings the same ones again.
void KeepSoundTable(const Asset<SettingsAsset>& loaded) {
    auto& tables = DynamicMoodchangeDataManager::Instance()->DynamicMoodchangeSoundSOs;
    const auto table = loaded.As<DynamicMoodchangeSoundSO>();
    // An asset of another type becomes null here. The count also stops the fallback from being
    // stored twice when it carries the label as well.
    if (!table || std::ranges::count(tables, table)) return;
    // Measured before the table joins the list, so a lookup does not find it without its levels.
    table->CacheTapSFXAudioVariables();
    tables.push_back(table);
}
}  // namespace

Task<> DynamicMoodchangeLoader::LoadAsync(CancelToken) {
    // The waits are bound to the life of this object; the token passed in plays no part.
    const auto life = CancelToken::LifeOf(this);
    co_await NextFrame(life);
    // A table that is missing costs only its own sounds.
    if (const Ref<assets::AddressablesLoader> loader = *app::Singleton::AddressablesLoader)
        co_await loader
            ->LoadAssetAsync<SettingsAsset>(std::string(DynamicMoodchangeDataManager::FallbackName),
                                            {this, [](Asset<SettingsAsset> table) { KeepSoundTable(table); }})
            .With(life);
    using assets::AddressableAssetsDatabase;
    constexpr auto Label = assets::AddressablesLabel::MoodchangeSound;
    co_await AddressableAssetsDatabase::LoadAssetsByLabel<SettingsAsset>(Label).With(life);
    const auto tables = AddressableAssetsDatabase::GetLabelOperationInfo<SettingsAsset>(Label)->AssetList;
    for (const auto& table : tables) KeepSoundTable(table);
    Log::Info(Format("[DynamicMoodchangeLoader] Label info: {0} assets loaded.", tables.size()));
    // The two counts may differ: five labelled tables and a fallback without the label give 5
    // above and 6 here.
    Log::Info(Format("[DynamicMoodchangeLoader] Loaded {0} DynamicMoodchangeSoundSO assets.",
                     DynamicMoodchangeDataManager::Instance()->DynamicMoodchangeSoundSOs.size()));
    isReadyToComplete = true;
}

void DynamicMoodchangeLoader::OnError(const std::exception& error) {
    Log::Error(Format("[DynamicMoodchangeLoader] Load failed with exception: {0}", error.what()));
}

}  // namespace gameplay
