/*
 * Filters the song catalogue by the text of a field, shows the hits as cards and reports the
 * search when it ends. A change in the field goes to Search, which stores the text in
 * PlayerDataService; Show filters by that stored text, and ShowFound picks between the list and
 * the notice of no hits. AskContentService may later append hits of the content service to the
 * same rows. The stored text outlives a disabled panel, so OnEnable can bring the search back. The
 * static untold points to the panel while its search is still to be reported.
 */
#include "ui/songs/discovery/SearchLayout.h"

#include "analytics/ScenePopupTracking.h"
#include "app/registry/Singleton.h"
#include "app/signals/MenuSignals.h"
#include "config/ConfigManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "content/LykHelper.h"
#include "engine/device/Device.h"
#include "engine/ui/InputField.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/home/settings/FeedbackPopup.h"
#include "ui/navigation/widgets/lists/ScrollerController.h"
#include "ui/navigation/widgets/texts/Caption.h"
#include "ui/songs/discovery/DiscoveryScrollview.h"

namespace songcards {

using analytics::AnalyticsHelper;
using analytics::ScenePopupTracking;
using analytics::SearchFinishAction;
using app::MessageBus;
using app::MessageBusType;
using player::PlayerDataService;

REGISTER_COMPONENT(SearchLayout);

void SearchLayout::Describe(TypeBuilder<SearchLayout>& t) {
    using S = SearchLayout;
    t.Base<Component>();
    t.Fields<&S::field, &S::list, &S::nothing, &S::request, &S::covered>();
    t.Operation<&S::RequestSong>();
    t.InjectOptional<&S::_signalBus>();
}

void SearchLayout::OnCreate() {
    field->OnChanged.Add(this, &SearchLayout::Search);
    field->OnFocused.Add(this, [] {
        ScenePopupTracking::StoreCurrentPopup(ScenePopupTracking::SEARCH);
        AnalyticsHelper::LogSearchEvent({{"action", "open"}});
    });
    field->OnEndEdit.Add(this, [](const std::string& text) {
        if (text.empty()) ScenePopupTracking::RemoveCurrentPopup(ScenePopupTracking::SEARCH);
    });
    // Generic because the message and the signal pass different types. Touches outside a search do
    // no harm: LogSongSearch returns at once when untold is null.
    const auto onTouched = [](const auto&) { LogSongSearch(SearchFinishAction::interact_with_search_result); };
    MessageBus::Subscribe(MessageBusType::OnMergeSceneShowLoading, {this, onTouched});
    if (_signalBus) _signalBus->Subscribe<app::OnClickSongCardSignal>({this, onTouched});
}

void SearchLayout::OnStart() {
    const auto& flag = app::Singleton::FeatureConfig()->SongRequest;
    request->SetActive(flag.IsEnabled());
    if (const auto icon = flag.Config().AlternateIcon) request->GetComponent<navigation::Caption>()->SetSprite(icon);
}

void SearchLayout::OnEnable() {
    MessageBus::Subscribe(MessageBusType::SongListChanged, {this, &SearchLayout::OnSongListChanged});
    field->SetTextQuiet(PlayerDataService::Instance()->SearchText);
    if (IsOpen()) ScenePopupTracking::StoreCurrentPopup(ScenePopupTracking::SEARCH);
    // Show and not Search, because Search would set untold again and a search that OnDisable has
    // reported would be reported twice.
    Show();
}

void SearchLayout::OnDisable() {
    MessageBus::Unsubscribe(MessageBusType::SongListChanged, {this, &SearchLayout::OnSongListChanged});
    LogSongSearch(SearchFinishAction::close_search_bar_or_navigate_away);
    ScenePopupTracking::RemoveCurrentPopup(ScenePopupTracking::SEARCH);
}

// Tests for an empty text, not a blank one: a field that holds just spaces is still open, though
// nothing is looked up.
bool SearchLayout::IsOpen() const { return field->IsFocused() || !PlayerDataService::Instance()->SearchText.empty(); }

void SearchLayout::Open() { field->Focus(); }

void SearchLayout::Close() {
    // Comes first, while the text and the hits are still there to be reported. Search("") at the
    // end also tries to report, as clear_search_bar, but finds untold null by then.
    LogSongSearch(SearchFinishAction::close_search_bar_or_navigate_away);
    ScenePopupTracking::RemoveCurrentPopup(ScenePopupTracking::SEARCH);
    field->Unfocus();
    field->SetTextQuiet("");
    Search("");
}

void SearchLayout::RequestSong() {
    AnalyticsHelper::LogSearchEvent(
        {{"action", "request"}, {"search_keywords", PlayerDataService::Instance()->SearchText}});
    home::FeedbackPopup::AskForSongRequest();
}

void SearchLayout::Search(std::string text) {
    // Must run before SearchText is replaced, as the report reads the old text and the old hits.
    // While somebody types "c", "ch", "cho", untold is just set again, so the three keys make one
    // search.
    if (IsBlank(text)) LogSongSearch(SearchFinishAction::clear_search_bar);
    untold = IsBlank(text) ? nullptr : Ref<SearchLayout>(this);
    const auto player = PlayerDataService::Instance();
    player->SearchText = std::move(text);
    player->DiscoverySection.clear();
    Show();
}

void SearchLayout::Show(bool keepPosition) {
    const auto player = PlayerDataService::Instance();
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    const bool isAsked = !IsBlank(player->SearchText);
    // Hits of the content service go too, also when SongListChanged brings us here; the request
    // below asks for them again.
    found.clear();
    if (isAsked && catalogue) found = catalogue->FilterSong(player->SearchText);
    if (isAsked) player->DiscoverySection = "search";
    if (covered) covered->SetActive(!isAsked);
    ShowFound(keepPosition);
    if (isAsked && *content::LykHelper::UseRVD && Device().IsOnline())
        asking.Debounce({this, &SearchLayout::AskContentService}, 1000);
}

// Runs after the delay, so the panel may have been disabled or the text emptied meanwhile. The
// reply keeps its own copy of the text and is dropped if the stored one differs by then, or else
// hits for "ch" could land under "cho".
void SearchLayout::AskContentService() {
    const auto& text = PlayerDataService::Instance()->SearchText;
    if (!IsActiveAndEnabled() || IsBlank(text)) return;
    const auto bridge = content::LykHelper::Instance();
    const auto take = [this, bridge, text](content::LykHelper::Songs hits, int, std::string, std::string) {
        if (!IsActiveAndEnabled() || text != PlayerDataService::Instance()->SearchText) return;
        // Compares with the rows as they are when the reply comes, not as they were when it was
        // asked for.
        std::erase_if(hits, [this](const auto& hit) {
            return std::ranges::any_of(found, [&](const auto& row) { return row->Equals(*hit); });
        });
        if (hits.empty()) return;
        bridge->CheckSongSearchForCache(hits);  // where records and results find them again
        found.insert(found.end(), hits.begin(), hits.end());
        ShowFound(true);
    };
    bridge->SearchSong(std::string(Trim(text)), "", {}, {this, take});
}

void SearchLayout::ShowFound(bool keepPosition) {
    // A blank text hides both the notice and the list, for an empty result then means that nothing
    // was asked.
    const bool isAsked = !IsBlank(PlayerDataService::Instance()->SearchText);
    nothing->SetActive(isAsked && found.empty());
    list->Object()->SetActive(!found.empty());
    if (!found.empty()) ShowAsCards(*list, found, keepPosition);
}

void SearchLayout::LogSongSearch(SearchFinishAction action) {
    // Emptied before the report, so whichever ending comes first is the one that counts. Places
    // are numbered from 1 and stop at five: with three hits the names are top1_name to top3_name,
    // taken from found[0] to found[2], while the count sent is that of the whole list.
    const auto search = std::exchange(*untold, nullptr);
    if (!search) return;
    AnalyticsHelper::Parameters names, ids;
    for (size_t place = 1; place <= std::min<size_t>(5, search->found.size()); ++place) {
        names.Set(Format("top{0}_name", place), search->found[place - 1]->songName);
        ids.Set(Format("top{0}_id", place), search->found[place - 1]->IdToString());
    }
    AnalyticsHelper::LogSongSearch(PlayerDataService::Instance()->SearchText, action,
                                   static_cast<int>(search->found.size()), names, ids);
}

}  // namespace songcards
