/*
 * Fills and serves a set of small developer screens that do not depend on each other. Most of them
 * read their values from settings or services when they are enabled or started, and put them into
 * labels without keeping a copy. What acts on the game, such as running an action, a query or a
 * switch, first asks for a GMTool and does nothing without one. The audio screen is the one that
 * also follows changes while it is open.
 */
#include "devtools/screens/SmallScreens.h"

#include "analytics/store/SQLiteService.h"
#include "app/actions/ActionSystem.h"
#include "app/registry/Singleton.h"
#include "config/GameSettingInitial.h"
#include "config/device/GeoLocationManager.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "devtools/GMTool.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "engine/device/Attribution.h"
#include "engine/device/Device.h"
#include "social/notifications/FirebaseMessageService.h"
#include "songs/audio/AudioDeviceDetector.h"

namespace devtools {

REGISTER_COMPONENT(GM_UrlItemView);
REGISTER_COMPONENT(GM_UrlConfig);
REGISTER_COMPONENT(GM_ActionLogs);
REGISTER_COMPONENT(GMActionTest);
REGISTER_COMPONENT(GM_IronSourceTestSuite);
REGISTER_COMPONENT(GMSongListFilter);
REGISTER_COMPONENT(QueryEvent);
REGISTER_COMPONENT(GMVersionInfo);
REGISTER_COMPONENT(GMFCMInfo);
REGISTER_COMPONENT(GMAudioDeviceInfo);

// ---- sources

void GM_UrlItemView::Describe(TypeBuilder<GM_UrlItemView>& t) {
    t.Base<Component>();
    t.Fields<&GM_UrlItemView::txtTitle, &GM_UrlItemView::ipUrl>();
    t.Operations<&GM_UrlItemView::Open>();
}

void GM_UrlItemView::set(const std::string& title, const std::string& url) {
    txtTitle->SetText(title);
    ipUrl->SetText(url);
}

// Takes the address from the field, so one that was edited by hand is opened as edited. The prefix
// must be in small letters, and other schemes or an empty field do nothing.
void GM_UrlItemView::Open() {
    const auto address = ipUrl->Text();
    const bool isWeb = address.starts_with("https://") || address.starts_with("http://");
    if (isWeb && GMTool::Instance()) OpenAddress(address);
}

void GM_UrlConfig::Describe(TypeBuilder<GM_UrlConfig>& t) {
    using G = GM_UrlConfig;
    t.Base<Component>();
    t.Fields<&G::gameConfig, &G::songConfig, &G::songpackConfig, &G::levelConfig, &G::gachaConfig, &G::questConfig,
             &G::countryCodeText>();
}

void GM_UrlConfig::OnEnable() {
    // The key serves twice, as the title of the row and as the name of the setting that holds the
    // address. Pairing them here keeps a row from showing the source of another table.
    const std::pair<Ref<GM_UrlItemView>, const char*> rows[] = {
        {gameConfig, "GM_GAME_CONFIG"},   {songConfig, "GM_SONG_CONFIG"},   {songpackConfig, "GM_SONGPACK_CONFIG"},
        {levelConfig, "GM_LEVEL_CONFIG"}, {gachaConfig, "GM_GACHA_CONFIG"}, {questConfig, "GM_QUEST_CONFIG"}};
    for (const auto& [row, key] : rows) row->set(key, Settings::GetText(key));
    countryCodeText->SetText("Country code: " + config::GeoLocationManager::Instance()->GetCountryCode());
}

// ---- actions

void GM_ActionLogs::Describe(TypeBuilder<GM_ActionLogs>& t) {
    t.Base<Component>();
    t.Fields<&GM_ActionLogs::actionLogs, &GM_ActionLogs::testActionBox>();
    t.Operations<&GM_ActionLogs::CopyToClipboard, &GM_ActionLogs::ShowTestBox>();
}

// The text is a picture of the moment of enabling. Actions that run while the screen is open
// appear after it has been enabled again.
void GM_ActionLogs::OnEnable() {
    if (actionLogs) actionLogs->SetText(app::ActionSystemLogs::CurrentLogs());
}

// The namespace is needed because the method has the same name and would otherwise be found first.
// It copies the logs as they are now, which can be more than the label shows.
void GM_ActionLogs::CopyToClipboard() { engine::CopyToClipboard(app::ActionSystemLogs::CurrentLogs()); }

void GMActionTest::Describe(TypeBuilder<GMActionTest>& t) {
    t.Base<Component>();
    t.Fields<&GMActionTest::input>();
    t.Operations<&GMActionTest::OnRun>();
}

void GMActionTest::OnRun() {
    // The input may be left unset in the page's data, so it is tested before its text is read.
    if (GMTool::Instance() && input && !input->Text().empty()) app::ActionSystem::ExecuteAction(input->Text());
}

// ---- the ad network's test suite, the song filter

void GM_IronSourceTestSuite::Describe(TypeBuilder<GM_IronSourceTestSuite>& t) {
    t.Base<Component>();
    t.Fields<&GM_IronSourceTestSuite::text>();
    t.Operations<&GM_IronSourceTestSuite::OnToggle>();
}

void GM_IronSourceTestSuite::OnEnable() {
    // Read again at each enabling, so that a change made elsewhere is shown and the next toggle
    // starts from the true state.
    status = GMTool::IsShowIronSourceTest();
    UpdateText();
}

void GM_IronSourceTestSuite::OnToggle() {
    if (!GMTool::Instance()) return;
    // The member, the stored switch and the label change together. Without a GMTool none of them
    // does, so the label never claims a state that was not stored.
    status = !status;
    GMTool::SetShowIronSourceTest(status);
    UpdateText();
}

void GM_IronSourceTestSuite::UpdateText() {
    if (text) text->SetText(status ? "IronSource Test: ON" : "IronSource Test: OFF");
}

void GMSongListFilter::Describe(TypeBuilder<GMSongListFilter>& t) {
    t.Base<Component>();
    t.Fields<&GMSongListFilter::ip>();
    t.Operations<&GMSongListFilter::Hide>();
}

// ---- SQL

void QueryEvent::Describe(TypeBuilder<QueryEvent>& t) {
    using Q = QueryEvent;
    t.Base<Component>();
    t.Fields<&Q::queryInput, &Q::queryResult>();
    t.Operations<&Q::Hide, &Q::RunQuery, &Q::ListTablesInfo, &Q::ClearQueryResult, &Q::CopyQueryResult>();
}

// Empties the field and the result before the object becomes active, so nothing from the last
// visit is seen.
void QueryEvent::Show() {
    queryInput->Clear();
    ClearQueryResult();
    Object()->SetActive(true);
}

// An empty field leaves the old result in place. Otherwise the result is replaced as a whole, by
// rows or by a number.
void QueryEvent::RunQuery() {
    using analytics::SQLiteService;
    const auto sql = queryInput->Text();
    if (sql.empty() || !GMTool::Instance()) return;
    // Looks for the word anywhere in the text, so "INSERT INTO a SELECT * FROM b" also takes this
    // way and not the one that counts changes.
    if (ContainsIgnoringCase(sql, "select"))
        return queryResult->SetText(SQLiteService::ExecuteWritableQuery(sql).ToStringFull());
    const auto changed = SQLiteService::TryNonQuery(sql);
    // A result without a value becomes an empty text, which sets it apart from "0" for no changed
    // rows.
    queryResult->SetText(changed ? ToText(*changed) : "");
}

// Puts the statement into the field and runs it from there, so it can be edited and run again. It
// gives one row for each column, with the name of its table in front, and the sorting keeps a
// table's columns together.
void QueryEvent::ListTablesInfo() {
    queryInput->SetText(
        "WITH all_tables AS (SELECT name FROM sqlite_master WHERE type = 'table') SELECT at.name table_name, pti.* "
        "FROM all_tables at INNER JOIN pragma_table_info(at.name) pti ORDER BY table_name");
    RunQuery();
}

void QueryEvent::CopyQueryResult() { CopyToClipboard(queryResult->Text()); }

// ---- this device

void GMVersionInfo::Describe(TypeBuilder<GMVersionInfo>& t) {
    using G = GMVersionInfo;
    t.Base<Component>();
    t.Fields<&G::_versionText, &G::_bundleIDText, &G::_productNameText, &G::_currentModeText>();
}

void GMVersionInfo::OnStart() {
    const auto info = app::Singleton::GameConfigManager()->GameInfo();
    // Version "1.2.0" with build 345 reads "1.2.0-345". These values are read once, at the start,
    // unlike those of the screens that read on enabling.
    _versionText->SetText(Format("{0}-{1}", Device().appVersion, info->BuildNumber()));
    _bundleIDText->SetText(Device().appId);
    _productNameText->SetText(info->ProductName());
    _currentModeText->SetText(config::GameSettingInitial::Instance()->bDevMode ? "Mode:DEV" : "Mode:RELEASE");
}

void GMFCMInfo::Describe(TypeBuilder<GMFCMInfo>& t) {
    t.Base<Component>();
    t.Fields<&GMFCMInfo::appsflyerID, &GMFCMInfo::FCMToken>();
}

// Asked for at each enabling, so a token that arrives after the first look is there at the next.
void GMFCMInfo::OnEnable() {
    appsflyerID->SetText(Attribution::Current().InstallId());
    FCMToken->SetText(social::FirebaseMessageService::GetToken());
}

void GMAudioDeviceInfo::Describe(TypeBuilder<GMAudioDeviceInfo>& t) {
    using G = GMAudioDeviceInfo;
    t.Base<Component>();
    t.Fields<&G::brandName, &G::model, &G::type, &G::rawType, &G::logs>();
}

// Subscribes first and then shows the present device, so the labels are filled even if no device
// is added or removed.
void GMAudioDeviceInfo::OnEnable() {
    using songs::AudioDeviceInfo;
    const auto detector = songs::AudioDeviceDetector::Instance();
    subscriptions.Add(
        detector->OnAudioDeviceAdded.Add(this, [this](AudioDeviceInfo device) { Note("Added", device); }));
    subscriptions.Add(
        detector->OnAudioDeviceRemoved.Add(this, [this](AudioDeviceInfo device) { Note("Removed", device); }));
    ShowDevice();
}

void GMAudioDeviceInfo::Note(const char* what, const songs::AudioDeviceInfo& device) {
    // Puts the new line before the old text, so the latest event is on top. Each entry brings its
    // own line break, and the log grows for as long as events come.
    logs->SetText(Format("\n-Device {0}: {1}{2}", what, device.ToString(), logs->Text()));
    // The device of the event need not be the one in use, so the labels are filled from the
    // detector and not from the event.
    ShowDevice();
}

void GMAudioDeviceInfo::ShowDevice() {
    const auto device = songs::AudioDeviceDetector::Instance()->GetInfo();
    // With no device known the labels keep what they showed before.
    if (!device) return;
    model->SetText(device->deviceName);
    brandName->SetText("");
    type->SetText(ToEventString(device->deviceType));
    rawType->SetText(device->deviceRawType);
}

}  // namespace devtools
