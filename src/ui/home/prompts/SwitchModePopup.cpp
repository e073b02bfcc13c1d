/*
 * Swaps the song catalogue while a popup covers the home. Once the popup is shown, follow-up
 * handlers are hung on the lazy config loader, and a routine then starts the loading, waits for
 * the parse and the song filter, tells the rest of the app and closes the popup. The handlers and
 * the routine meet only through flags that are polled, so the handlers must be in place before the
 * loading is started.
 */
#include "ui/home/prompts/SwitchModePopup.h"

#include "app/MessageBus.h"
#include "config/LazyConfigLoader.h"
#include "content/LykHelper.h"
#include "devtools/DeveloperEntry.h"
#include "engine/data/Settings.h"
#include "engine/scene/Assets.h"
#include "player/profile/PlayerDataService.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace home {

using app::MessageBus;
using app::MessageBusType;
using navigation::MergeSceneType;
using navigation::PopupID;
using navigation::SV_Root;
using player::PlayerDataService;
using songs::PlaySongPreviewManager;

using config::LazyConfigLoader;

REGISTER_COMPONENT(SwitchModePopup);

void SwitchModePopup::Describe(TypeBuilder<SwitchModePopup>& t) {
    t.Base<SVView>();
    t.Field<&SwitchModePopup::loadingTxt>();
}

DEVELOPER_ENTRY("Home/Switch mode", From::Home, [] { SV_Root::Instance()->LoadPopup(PopupID::SwitchModePopup); });

void SwitchModePopup::OnEnable() {
    SVView::OnEnable();
    loadingTxt->SetTextKey(Settings::GetInt("PREF_KID_MODE") == 1 ? "1313" : "1314");
}

void SwitchModePopup::OnAfterShow() {
    SVView::OnAfterShow();
    // The loader outlives this popup, so handlers left from an earlier use are dropped before new
    // ones are added. Reload adds one more, which is why the clearing has to come first.
    auto& afterParse = LazyConfigLoader::Instance()->NextLazyParseConfig;
    afterParse.Clear();
    afterParse.Add(this, &SwitchModePopup::FilterLyk);
    afterParse.Add(PlayerDataService::Instance(), &PlayerDataService::BuildCacheCategoryPosition);
    RunRoutine(Reload());
}

void SwitchModePopup::FilterLyk() {
    const auto bridge = content::LykHelper::Instance();
    const auto askForRights = [bridge] {
        bridge->FilterMainSongList();
        bridge->FilterOfflineCache();
    };
    bridge->RefreshLyk({bridge, askForRights}, {bridge, &content::LykHelper::FilterWhenOffline});
}

Routine SwitchModePopup::Reload() {
    const auto loader = LazyConfigLoader::Instance();
    const auto previews = PlaySongPreviewManager::Instance();
    MessageBus::Announce({MessageBusType::SetSceneType, MergeSceneType::HOME});
    const auto player = PlayerDataService::Instance();
    player->ResetCommonVar();  // the catalogue will be a new one
    loader->NextLazyParseConfig.Add(player, &PlayerDataService::ArrangeSongBasedOnData);
    loader->SwitchToNormalMode();
    co_await Seconds(0.25);
    LazyConfigLoader::IsStartLazyLoading = true;
    // A null loader also ends the wait, so it is never dereferenced here.
    co_await Until([loader] { return !loader || !loader->IsUsingLazyConfigLoader; });
    previews->StopPreview();
    // Parsing alone is not enough: SwitchGameMode is announced only once the filter has finished
    // too.
    co_await Until([] { return content::LykHelper::Instance()->FilterFinished; });
    MessageBus::Announce({MessageBusType::SwitchGameMode});
    co_await Seconds(0.15);
    previews->PlayFirstSongAsPreview();
    co_await Seconds(0.2);
    MessageBus::Announce({MessageBusType::ClearStateDiscovery});
    co_await Assets::Trim();
    // The back key does nothing in this popup, so this is the way out once the work is done.
    OnClose();
}

}  // namespace home
