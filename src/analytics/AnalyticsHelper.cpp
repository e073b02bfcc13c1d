#include "analytics/AnalyticsHelper.h"

#include "app/LogV2.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"
#include "engine/task/Post.h"
#include "songs/ConfigSongDataItem.h"

namespace analytics {

void Describe(EnumBuilder<LoadingType>& e) {
    using enum LoadingType;
    e.Values<first_install_loading, initial_loading, song_select_loading, result_songlist_loading, result_retry_loading,
             result_nextsong_loading, result_unidentify>();
}

void Describe(EnumBuilder<SearchFinishAction>& e) {
    using enum SearchFinishAction;
    e.Values<close_search_bar_or_navigate_away, clear_search_bar, interact_with_search_result>();
}

void Describe(EnumBuilder<FeatureScreen>& e) {
    using enum FeatureScreen;
    e.Values<discover_tab, nonstop, battle_tab, custom_match, create_room, password_room, download, play, checkpoint,
             quick_match, mission_tab, home, leaderboard, profile, crown, favorite, preview, see_all, search>();
}

const std::vector<int> AnalyticsHelper::LOG_CONTINUE_CLICK_LIST{9, 12};

Ref<AnalyticsHelper> AnalyticsHelper::Instance() { return Scenes::FindFirst<AnalyticsHelper>(); }

// --- any event

void AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(Text name, Parameters parameters) {
    std::string line = name;
    for (std::size_t i = 0; i < parameters.Count(); ++i) {
        const auto& [key, value] = parameters.At(i);
        line += (i == 0 ? ": " : ", ") + key + " = " + value.ToText();
    }
    app::LogV2::Log(app::LogV2Type::EVENT_ANALYTICS, line);
}

void AnalyticsHelper::LogNormalAnalytic(Text name, Text key, Text value) {
    LogNormalAnalyticMultipleKeyValue(name, key.empty() ? Parameters() : Parameters{{key, value}});
}

void AnalyticsHelper::LogNormalAnalyticParamInt(Text name, Text key, int value) {
    LogNormalAnalyticMultipleKeyValue(name, {{key, value}});
}

void AnalyticsHelper::LogAnalyticDic(Text name, Parameters parameters) {
    LogNormalAnalyticMultipleKeyValue(name, std::move(parameters));
}
void AnalyticsHelper::LogIntAnalyticDic(Text name, Parameters parameters) {
    LogNormalAnalyticMultipleKeyValue(name, std::move(parameters));
}
void AnalyticsHelper::LogOpenGameError(Text name, Parameters parameters) {
    LogNormalAnalyticMultipleKeyValue(name, std::move(parameters));
}

void AnalyticsHelper::DelayLog(Text name) {
    Post([name = std::string(name)] { LogNormalAnalytic(name); });
}

void AnalyticsHelper::LogDevError(Text info) { LogNormalAnalytic("dev_error", "info", info); }

int AnalyticsHelper::GetAccumulatedCount(Text name, int otherwise) {
    return Settings::GetInt("accumulated_count_" + name, otherwise);
}

void AnalyticsHelper::SetAccummulatedCount(Text name, int count) {
    Settings::SetInt("accumulated_count_" + name, count);
    Settings::Flush();
}

void AnalyticsHelper::LogEventWithAccummulatedUpdate(Text name, Parameters parameters) {
    if (!parameters.Has(ACCUMULATED_COUNT)) {
        const int count = GetAccumulatedCount(name, 1);
        parameters.Set(ACCUMULATED_COUNT, count);
        SetAccummulatedCount(name, count + 1);
    }
    LogNormalAnalyticMultipleKeyValue(name, std::move(parameters));
}

void AnalyticsHelper::LogWithAccumulatedCount(Text name) { LogEventWithAccummulatedUpdate(name); }
void AnalyticsHelper::LogNormal(Text name) { LogEventWithAccummulatedUpdate(name); }

void AnalyticsHelper::LogEventPer2Times(Text name) {
    const int calls = Settings::GetInt(name + "_count");
    Settings::SetInt(name + "_count", calls + 1);
    if (calls % 2) LogNormalAnalytic(name);
}

void AnalyticsHelper::LogEventWithNumber(Text name, Text prefKey, const std::vector<int>& list, Parameters parameters) {
    if (name.empty() || prefKey.empty()) return;
    const int number = Settings::GetInt(prefKey, 1);
    Settings::SetInt(prefKey, number + 1);
    Settings::Flush();
    if (std::find(list.begin(), list.end(), number) != list.end())
        LogNormalAnalyticMultipleKeyValue(Format("{0}_{1}", name, number), std::move(parameters));
}

// --- labels

std::string AnalyticsHelper::OnlineStatus() { return Device().IsOnline() ? "online" : "offline"; }

std::string AnalyticsHelper::ConvertSongUnlockType(Song song) { return song->levelUnlock == -1 ? "ads" : "default"; }

void AnalyticsHelper::Describe(TypeBuilder<AnalyticsHelper>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(AnalyticsHelper);

}  // namespace analytics
