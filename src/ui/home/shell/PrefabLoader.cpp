/*
 * Looks up a path by name, loads the template in the background, makes one object from it and
 * answers the queue. Load starts at most one request at a time; Take or the error handler ends it.
 * Each way out goes through TriggerCallback, with target still none after a failure. Once target
 * is set, Load answers at once and queues nothing.
 */
#include "ui/home/shell/PrefabLoader.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/kit/ExtendedGameObject.h"
#include "assets/loading/Resources2.h"

namespace home {

using app::LogV2;

REGISTER_COMPONENT(PrefabLoader);

// The table is built at the first call and shared from then on. A loader's PrefabPathName has to
// match a key exactly.
const Dictionary<std::string, std::string>& ResourcesPath() {
    static const Dictionary<std::string, std::string> paths = {
        {"ALBUM_LIST_PREFAB", "Prefabs/ScrollView_Album"},
        {"CHART_LIST_PREFAB", "Prefabs/ScrollView_Chart"},
        {"FAVORITE_LIST_PREFAB", "Prefabs/ScrollView_Favorite"},
        {"SOCIAL_TAB_PREFAB", "Prefabs/Social"},
        {"SPECIAL_SONG_LIST_PREFAB", "Prefabs/ScrollView_SpecialSongs"},
        {"GENRE_PREFAB", "Prefabs/ScrollView_Genre"},
        {"SONGS_CUSTOM_PREFAB", "Prefabs/ScrollView_Songs_Custom"},
        {"ARTIST_PREFAB", "Prefabs/ScrollView_DailyMix"},
        {"ONLINE_TAB_PREFAB", "Scene/UGUI/UGUI_ModeOnline"},
        {"SEARCH_TAB_PREFAB", "Scene/UGUI/UGUI_Search"},
        {"HOME_TAB_PREFAB", "Scene/UGUI/UGUI_Home"},
        {"DISCOVERY_TAB_PREFAB", "Scene/UGUI/UGUI_Discovery"},
        {"BATTLE_MODE_TAB_PREFAB", "Scene/UGUI/UGUI_Battle"},
        {"QUEST_TAB_PREFAB", "Scene/UGUI/UGUI_Quest"},
        {"SHOP_TAB_PREFAB", "Scene/UGUI/UGUI_Shop"},
        {"LEADERBOARD_TAB_PREFAB", "Scene/UGUI/UGUI_Leaderboard"},
        {"PROFILE_TAB_PREFAB", "Scene/UGUI/UGUI_Profile"},
        {"WEEKLY_CHALLENGE_PREFAB", "Prefabs/WeeklyChallenge"},
        {"LEVEL_JOURNEY_PREFAB", "Scene/UGUI/UGUI_LevelJourney"},
    };
    return paths;
}

void PrefabLoader::Describe(TypeBuilder<PrefabLoader>& t) {
    t.Base<Component>();
    t.Fields<&PrefabLoader::PrefabPathName, &PrefabLoader::Parent>();
    t.InjectOptional<&PrefabLoader::_resolver>();
}

void PrefabLoader::Load(Listener callback) {
    if (target) return callback(target);
    // A listener that asks again while waiting is moved to the back, not added twice: A, B, A
    // leaves B, A.
    std::erase(OnEndLoad, callback);
    OnEndLoad.push_back(std::move(callback));
    if (loading) return LogV2::Log("PrefabLoader is loading: " + PrefabPathName);

    const auto* path = ResourcesPath().Find(PrefabPathName);
    if (!path) {
        LogV2::LogWarning("Cannot find field: " + PrefabPathName);
        // loading has not been set yet, so the next Load looks the name up afresh.
        return TriggerCallback();
    }
    loading = true;
    assets::Resources2::Load_Resources<Template>(*path)
        .Set_OnComplete({this, &PrefabLoader::Take})
        .Set_OnError({this, [this](const std::string& error) {
                          // Cleared before the listeners are called, because one of them may call
                          // Load again, and that call would otherwise only join the queue with no
                          // request running.
                          loading = false;
                          TriggerCallback();
                          LogV2::LogWarning("Load prefab " + PrefabPathName + " error: " + error);
                      }});
}

void PrefabLoader::Take(Asset<Template> prefab) {
    loading = false;
    if (!prefab) {
        // Load gets this far only with a name it has found in the table, so the path is there to
        // be reported.
        analytics::AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(
            "log_null", {{"info", ResourcesPath().Get(PrefabPathName)}, {"placement", "prefabloader"}});
        return TriggerCallback();
    }
    // Made below its parent at once: it is created only once, and where it belongs.
    Guarded([&] { target = app::ExtendedGameObject::InstantiateWith(_resolver, prefab->Root(), Parent); });
    if (target) {
        target->SetActive(true);
        // The loader's own object is switched on too, so loading also shows a loader that was
        // hidden.
        Object()->SetActive(true);
    }
    TriggerCallback();
}

void PrefabLoader::TriggerCallback() {
    // The queue is emptied before anyone is called, so a listener that calls Load adds to a new
    // list and not to the one being walked. Each call is guarded by itself, to keep one failure
    // from silencing the rest.
    for (const auto& waiting : std::exchange(OnEndLoad, {})) Guarded([&] { waiting(target); });
}

}  // namespace home
