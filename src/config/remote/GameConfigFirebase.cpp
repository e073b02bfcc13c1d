/*
 * Turns raw remote fields into answers the game can use, and starts a fetch on request. Some
 * answers are computed on each call, while the merged test list, the tutorial songs and the
 * gameplay settings are built on first use and kept in private members. Whoever changes a field
 * behind those must call setDirty, or the old answer stays. Fetchdata touches none of these
 * fields; it only reports whether the service succeeded.
 */
#include "config/remote/GameConfigFirebase.h"

#include "config/ABTestManager.h"
#include "config/AbtestController.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/AbTests.h"
#include "config/remote/CorGlobalConfig.h"
#include "config/remote/MenuConfig.h"
#include "config/remote/NewGameplayConfig.h"
#include "config/remote/RVDConfig.h"
#include "config/remote/ReadSetting.h"
#include "config/remote/ReviveConfig.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "engine/device/RemoteConfiguration.h"

namespace config {

namespace {

// The tests of the entry that this version of the game understands.
const AbtestVersionModel* Current(const std::vector<Shared<AbtestVersionModel>>& versions) {
    // The first match wins and null entries are skipped. The result points into the given list and
    // is null when nothing matches, so callers must check it.
    for (const auto& version : versions)
        if (version && version->dataVersion == 2) return version.Get();
    return nullptr;
}

}  // namespace

// Joins the tests of both lists, the 2019 ones first, without null entries. The reference leads
// into the cache, so it must not be used after setDirty.
std::vector<Shared<AbTestModel>>& GameConfigFirebase::GetListAllAbtest() {
    if (!tmpAbtestListModel) {
        tmpAbtestListModel.emplace();
        // The older list counts only when the newer one has entries; otherwise the result is
        // cached as empty.
        if (!listAllAbtest_2019Jan2.empty()) {
            for (const auto* tests : {Current(listAllAbtest_2019Jan2), Current(listAllAbtest)})
                if (tests)
                    std::ranges::copy_if(tests->data, std::back_inserter(*tmpAbtestListModel),
                                         [](const auto& test) { return bool(test); });
        }
    }
    return *tmpAbtestListModel;
}

std::vector<Shared<AbTestModel>> GameConfigFirebase::GetListAllABTestRun() const {
    std::vector<Shared<AbTestModel>> running;
    // Built anew on each call, from the 2019 list alone. A focused test whose focusOp is -1 is
    // left out.
    if (const auto* tests = Current(listAllAbtest_2019Jan2))
        for (const auto& test : tests->data)
            if (test && test->state == "FOCUS" && test->focusOp != -1) running.push_back(test);
    return running;
}

std::vector<std::string> GameConfigFirebase::GetLogV2Config() const {
    std::vector<std::string> tags;
    // For "ads, ,dev" this keeps "ads" and "dev"; the loop below then adds "event_analytics" and
    // "log_config", but not a second "dev".
    for (const auto& tag : Split(logV2Config, ','))
        if (!IsBlank(tag)) tags.emplace_back(Trim(tag));
    for (const auto* always : {"dev", "event_analytics", "log_config"})
        if (!std::ranges::count(tags, always)) tags.emplace_back(always);
    return tags;
}

const std::vector<TutorialSongList>& GameConfigFirebase::TutSongList() {
    if (!tutSongList) {
        tutSongList = MakeShared<std::vector<TutorialSongList>>();
        ReadSetting("tutorialSongList", tutorialSongList, *tutSongList);
    }
    return *tutSongList;
}

const NewGameplayConfig& GameConfigFirebase::MusicalizationConfig() {
    if (!_music_config) {
        _music_config = MakeShared<NewGameplayConfig>();
        // A non-empty option of the A/B test replaces the remote JSON. The choice is cached too,
        // so a later change of option shows only after setDirty.
        const auto option = AbtestController::Instance()->GetDataOptionAb(ABName::AB_MUSICALIZATION2);
        ReadSetting("newGameplayConfig", option.empty() ? newGameplayConfig : option, *_music_config);
    }
    return *_music_config;
}

const Layout2020Config& GameConfigFirebase::DiscoveryLayout() const {
    // The chosen layout is dereferenced unchecked, so neither may be null; the constructor creates
    // both.
    return ABTestManager::Instance()->ABTestRVD()->enable ? *layout_rvd : *layout2020;
}

LongNoteHaptic GameConfigFirebase::GetLongNoteHapticSetting() const {
    LongNoteHaptic haptic;
    ReadSetting("longNoteHaptic", longNoteHaptic, haptic);
    return haptic;
}

ReviveUI GameConfigFirebase::abReviveUI() const {
    if (!revive_ui) return {};
    return {EqualIgnoringCase(revive_ui->color, "green"), revive_ui->overlay, revive_ui->tap_hint, revive_ui->new_ui};
}

bool GameConfigFirebase::ShowSongRewardInBattleResult() const {
    // A stored 0 or 1 overrides the remote value. Anything else, including the default -1, leaves
    // it in force.
    const int forced = Settings::GetInt("GM_ShowSongRewardInBattleResult", -1);
    return forced == 0 || forced == 1 ? forced == 1 : showSongRewardInBattleResult;
}

int GameConfigFirebase::RevivePackageVariant() const {
    // Without a package the type is empty, which gives 0 like any unknown type.
    const auto type = revive_package ? revive_package->type : "";
    return type == "song_fail" ? 1 : type == "song_ap" ? 2 : 0;
}

// The 2 applies only when there is no package at all; an existing package answers with its own
// count.
int GameConfigFirebase::FreeReviveCount() const { return revive_package ? revive_package->revive_count : 2; }

int GameConfigFirebase::SongFailCount() const { return revive_package ? revive_package->song_fail_count : 2; }

bool GameConfigFirebase::ForReviveUser() const { return revive_package && revive_package->for_revive_user; }

void GameConfigFirebase::Fetchdata(Callback<bool> callback) {
    // The lambda captures nothing and takes the callback by value, because the coroutine can
    // outlive this function: parameters live in its frame, captures would not.
    const auto fetch = [](Callback<bool> told) -> Task<> {
        auto& service = RemoteConfiguration::Current();
        // Shares ownership of the service, so that it lives on while the coroutine is suspended.
        const auto kept = service.shared_from_this();
        bool hasWorked = false;
        std::string failure = "Fetch encountered an error.";
        try {
            co_await service.Fetch(0);
            // Returning without an exception is not enough; the status must also say success.
            hasWorked = service.LastStatus() == RemoteConfiguration::Status::Success;
        } catch (const Cancelled&) {
            failure = "Fetch canceled.";
        } catch (const std::exception& error) {
            failure += std::string(" ") + error.what();
        }
        Log::Info(hasWorked ? "Fetch completed successfully!" : failure);
        told(hasWorked);
    };
    fetch(std::move(callback));
}

// Each cache is rebuilt by the next call that needs it.
void GameConfigFirebase::setDirty() {
    tutSongList = nullptr;
    _music_config = nullptr;
    tmpAbtestListModel.reset();
}

}  // namespace config
