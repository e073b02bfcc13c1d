/*
 * Decides between the default loading look and the alternative, and which entry of a configured
 * list is current. OnEnable parses the test's data into lists held by the instance and into static
 * numbers, which the static counting methods use without an instance. The song count and the two
 * list positions live in Settings and so outlast a run. Until a screen has parsed the data, the
 * default look holds and Rotate moves nothing.
 */
#include "ui/home/loading/ChangeLoadingSong.h"

#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "config/AbtestController.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "config/remote/AbTests.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "engine/ui/Layout.h"
#include "player/PlayModes.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"

namespace home {

using app::LogV2;
using config::ABName;
using config::AbtestController;
using player::GlobalService;
using player::PlayerDataService;

REGISTER_COMPONENT(ChangeLoadingSong);

void ChangeLoadingSong::Describe(TypeBuilder<ChangeLoadingSong>& t) {
    t.Base<Component>();
    t.Fields<&ChangeLoadingSong::_backgroundImage, &ChangeLoadingSong::stateHint>();
}

REGISTER_COMPONENT(RandomHintLoadingMainGameUGUI);

void RandomHintLoadingMainGameUGUI::Describe(TypeBuilder<RandomHintLoadingMainGameUGUI>& t) {
    t.Base<RandomHintLoadingMainGame>();
}

namespace {

constexpr auto loadedSongsKey = "COUNT_LOADING_CHANGE_SONG";
constexpr auto normalIndexKey = "LoadingScreenMainMenuIndex";
constexpr auto battleIndexKey = "LoadingScreenBattleModeIndex";

bool IsLoadingBattle() { return GlobalService::Instance()->PlayMode() == player::GAME_PLAY_MODE::ONLINE; }

// Throws instead of returning a fallback, so that one bad entry makes InitData give up in a single
// place.
int WholeNumber(const std::string& text) {
    if (const auto number = ParseInt(text)) return *number;
    throw std::invalid_argument("not a number: " + text);
}

std::vector<int> WholeNumbers(const std::string& text) {
    std::vector<int> numbers;
    for (const auto& part : Split(text, ',')) numbers.push_back(WholeNumber(part));
    return numbers;
}

}  // namespace

// Width divided by height goes to the fitter, so that the new picture is not distorted. Without a
// picture the image stays as it is.
void ChangeLoadingSong::OnCreate() {
    const auto info = _backgroundImage ? app::Singleton::GameConfigManager()->GameInfo() : nullptr;
    const auto picture = info ? info->SplashBackgroundSprite() : nullptr;
    if (!picture) return;
    _backgroundImage->sprite = picture;
    if (const auto fitter = _backgroundImage->GetComponent<AspectFitter>())
        fitter->aspectRatio = picture->Size().x / picture->Size().y;
}

// InitData has to run before DefaultChangeLoadingSong, which reads the statics it fills. During
// the tutorial the state is 0 whatever the test says.
void ChangeLoadingSong::OnEnable() {
    const bool isTutorialDone = PlayerDataService::Instance()->isTutorialDone();
    if (isTutorialDone && app::Singleton::FeatureConfig()->LoadingScreenVFX.IsEnabled())
        return Object()->SetActive(false);
    if (!isInit) InitData();
    indexLoadingSong = isTutorialDone && !DefaultChangeLoadingSong() ? 1 : 0;
    if (stateHint) stateHint->SetState(indexLoadingSong);
}

// "3|0,2,1|1,0" gives NumberSkipChange 3, lists of three and two entries, and all three flags; "3"
// alone sets the number and the first flag. The flags come after the parsing, so a bad number does
// not raise them. isInit also stays false then, as it does outside the test, and the next OnEnable
// tries again.
void ChangeLoadingSong::InitData() {
    if (!AbtestController::IsIn(ABName::AB_CHANGE_LOADING_SONG)) return;
    const auto parts = Split(AbtestController::Instance()->GetDataOptionAb(ABName::AB_CHANGE_LOADING_SONG), '|');
    try {
        if (parts.size() <= 3) {
            NumberSkipChange = WholeNumber(parts[0]);
            if (parts.size() > 1) LoadingScreenMainMenuData = WholeNumbers(parts[1]);
            if (parts.size() > 2) LoadingScreenBattleModeData = WholeNumbers(parts[2]);
            isAbtestChangeLoadingScreen = true;
            isAbtestChangeLoadingScreenMainMenu = parts.size() > 1;
            isAbtestChangeLoadingScreenBattleMode = parts.size() > 2;
        }
    } catch (const std::invalid_argument& failure) {
        return LogV2::LogError(std::string("error ") + failure.what());
    }
    CountLoadingMainMenu = static_cast<int>(LoadingScreenMainMenuData.size());
    CountLoadingBattleMode = static_cast<int>(LoadingScreenBattleModeData.size());
    isInit = true;
}

// With NumberSkipChange at 3, counts 0 to 2 keep the default look and it changes from 3 on.
bool ChangeLoadingSong::DefaultChangeLoadingSong() {
    return !*isAbtestChangeLoadingScreen || GetCountLoadingChangeSong() < *NumberSkipChange;
}

int ChangeLoadingSong::GetCountLoadingChangeSong() {
    // 0 doubles as "not read yet", so Settings is asked again until there is a count.
    if (*CountLoadingChangeSong == 0) CountLoadingChangeSong = Settings::GetInt(loadedSongsKey);
    return CountLoadingChangeSong;
}

// Songs of the tutorial do not count. The sum starts from Settings, as the static may not have
// been read yet.
void ChangeLoadingSong::SetCountLoadingChangeSong() {
    if (!PlayerDataService::Instance()->isTutorialDone()) return;
    CountLoadingChangeSong = Settings::GetInt(loadedSongsKey) + 1;
    Settings::SetInt(loadedSongsKey, CountLoadingChangeSong);
}

// Runs before the count is raised: with 3 to skip, the song that lifts the count from 2 to 3 does
// not rotate yet, so the list's first entry gets its turn.
void ChangeLoadingSong::SetCountIndexLoadingNormal() { Rotate(normalIndexKey, CountLoadingMainMenu); }

void ChangeLoadingSong::SetCountIndexLoadingOnline() {
    if (IsLoadingBattle()) Rotate(battleIndexKey, CountLoadingBattleMode);
}

// With three entries the position goes 0, 1, 2 and back to 0. An empty list keeps it at 0.
void ChangeLoadingSong::Rotate(const char* key, int count) {
    if (DefaultChangeLoadingSong()) return;
    const int next = Settings::GetInt(key) + 1;
    Settings::SetInt(key, next < count ? next : 0);
    Settings::Flush();
}

// The position is clamped because it may have been stored for a longer list: a stored 2 with the
// list 1,0 reads the last entry and returns 0.
int ChangeLoadingSong::GetIndexLoading() const {
    const auto& list = IsLoadingBattle() ? LoadingScreenBattleModeData : LoadingScreenMainMenuData;
    if (list.empty()) return 0;
    return list[std::clamp(Settings::GetInt(IsLoadingBattle() ? battleIndexKey : normalIndexKey), 0,
                           static_cast<int>(list.size()) - 1)];
}

}  // namespace home
