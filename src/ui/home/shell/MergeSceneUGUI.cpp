/*
 * Runs the older four-tab shell on top of OlderShell, which calls back into the overrides here to
 * slide tabs and overlays. OnSet picks the first tab and puts an overlay request aside, and
 * OnStart then opens that overlay or goes to the remembered tab. The panels for ONLINE and SEARCH
 * come from loaders, and TakePanel fits each with an animation before the controller gets it.
 * animSwich gathers the animations of tabs and overlays, and GetAnimSwich finds them there by tab
 * type. A small component at the end fills the song list with cards.
 */
#include "ui/home/shell/MergeSceneUGUI.h"

#include "analytics/AnalyticsHelper.h"
#include "config/ConfigManager.h"
#include "devtools/DeveloperEntry.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/home/shell/AnimHorizontal.h"
#include "ui/home/shell/PrefabLoader.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/widgets/lists/ScrollerController.h"
#include "ui/songs/discovery/DiscoveryScrollview.h"

namespace home {

using analytics::AnalyticsHelper;
using config::ConfigManager;
using navigation::SceneManager;

REGISTER_COMPONENT(MergeSceneUGUI);
REGISTER_COMPONENT(OlderSongCards);

DEVELOPER_ENTRY("Older menus/Four tabs", From::Home, [] {
    SceneManager::Instance()->OpenSceneNormal(navigation::Scenes::MergeSceneUI_1, navigation::MergeSceneType::SONGLIST);
});

void MergeSceneUGUI::Describe(TypeBuilder<MergeSceneUGUI>& t) {
    using M = MergeSceneUGUI;
    t.Base<OlderShell>();
    t.Fields<&M::animControllerUGUI, &M::onlineLoader, &M::searchLoader, &M::center, &M::right, &M::top, &M::left,
             &M::bottom>();
    t.Operations<&M::OpenDailyQuest, &M::ItemLeaderBoardClick, &M::OpenOnlineMenuForce>();
}

void MergeSceneUGUI::OnCreate() {
    OlderShell::OnCreate();
    // Animations that the controller reports go into animSwich too; AddAnimSwich drops repeats, so
    // one may be reported more than once.
    animControllerUGUI->OnUpdateAnim = {this, &MergeSceneUGUI::AddAnimSwich};
}

app::MessageBus::Listeners MergeSceneUGUI::Listeners() {
    auto all = OlderShell::Listeners();
    all.push_back({app::MessageBusType::JumpToDiscovery, {this, &MergeSceneUGUI::OnJumpToAlbum}});
    return all;
}

void MergeSceneUGUI::OnSet(const Value& data) {
    using enum MergeSceneType;
    const auto* custom = data.Exactly<CustomMersceneType>();
    // The data may be a CustomMersceneType or a bare tab type; with neither, the social tab is
    // taken.
    auto target = custom ? custom->s_type : data.Get<MergeSceneType>(SOCIAL);
    // These three are overlays, not tabs. Asked for LEADERBOARD, the shell keeps it in
    // overlayAskedFor, begins on SOCIAL and opens the overlay in OnStart.
    if (target == SETTING || target == LEADERBOARD || target == CHALLENGE)
        overlayAskedFor = std::exchange(target, SOCIAL);
    handcodeForceDisplay(GetTabByType(target) ? target : SONGLIST);
}

void MergeSceneUGUI::handcodeForceDisplay(MergeSceneType target) {
    BeginOn(target);
    animControllerUGUI->SetDefault(target);
    SceneManager::Instance()->SetMenuState(navigation::MainMenuState::ShowAll);
    LoadPanel(target);
}

void MergeSceneUGUI::OnStart() {
    OlderShell::OnStart();
    // Registered before anything is opened or switched below, since SlideTab finds a tab's
    // animation only in animSwich.
    AddAnimSwich(animControllerUGUI->animSonglist);
    AddAnimSwich(animControllerUGUI->animSocial);
    if (overlayAskedFor != MergeSceneType::NONE) return Open(overlayAskedFor);
    // A tab of today's home that is still remembered there has no panel here, and changes nothing.
    const auto remembered = ConfigManager::Instance()->CurrentSceneType();
    SwitchTab(remembered == MergeSceneType::NONE ? MergeSceneType::SONGLIST : remembered, {});
}

// ---- tabs

void MergeSceneUGUI::OpenObjecScene(MergeSceneType type, const Value& data) {
    using enum MergeSceneType;
    if (type == SETTING || type == LEADERBOARD || type == CHALLENGE) return Open(type);
    SwitchTab(type, data);
}

void MergeSceneUGUI::SlideToTab(const Value& data) {
    // currenTab must already be the new tab here: the message, the panel, the loading and the
    // slide all go by it.
    app::MessageBus::Announce({app::MessageBusType::ToggleActiveHomeBtn, currenTab});
    const auto panel = GetTabByType(currenTab);
    panel->Object()->SetActive(true);
    if (data) panel->OnSet(data);
    LoadPanel(currenTab);
    animControllerUGUI->OnChangeScene(currenTab);
}

void MergeSceneUGUI::LoadPanel(MergeSceneType tab) {
    // Stays null for a tab that needs no loading or has its panel already, and then nothing
    // happens. After a failed load the tab is still null, so the next visit tries again.
    const auto loader = tab == MergeSceneType::ONLINE && !onlineTab   ? onlineLoader
                        : tab == MergeSceneType::SEARCH && !searchTab ? searchLoader
                                                                      : Ref<PrefabLoader>();
    if (loader) loader->Load({this, [this, tab](const Ref<SceneObject>& panel) { TakePanel(tab, panel); }});
}

void MergeSceneUGUI::TakePanel(MergeSceneType tab, const Ref<SceneObject>& panel) {
    auto& known = tab == MergeSceneType::ONLINE ? onlineTab : searchTab;
    // A load asked for twice before it ends can arrive twice; only the first panel is fitted out
    // below. A null panel is stored as null and does not count as known.
    if (std::exchange(known, panel)) return;
    // No slide will report its arrival where it comes late, or not at all.
    if (tab == currenTab) navigation::StateSwichAnimControl::Instance()->activeInScene = true;
    if (!panel) return;
    const auto anim = panel->GetOrAddComponent<AnimHorizontal>();
    Anchor(*anim);
    anim->tabType = tab;
    anim->baseUpdown = {panel->Parent()};
    // The distance for sliding down is borrowed from the social tab, which is in the scene from
    // the beginning.
    anim->distanDown = animControllerUGUI->animSocial->distanDown;
    anim->SetTarget(panel);
    panel->SetActive(false);  // its next enabling is a visit
    // Handed over last, when the anchors, tab type and target are all set.
    tab == MergeSceneType::ONLINE ? animControllerUGUI->SetAnimOnline(anim) : animControllerUGUI->SetAnimSearch(anim);
}

void MergeSceneUGUI::Anchor(AnimHorizontal& anim) const {
    anim.centerPos = center;
    anim.rightPos = right;
    anim.leftPos = left;
    anim.topPos = top;
    anim.bottomPos = bottom;
}

void MergeSceneUGUI::OnJumpToAlbum(const app::Message&) {
    if (currenTab == MergeSceneType::SONGLIST) return;
    SceneManager::Instance()->OpenSceneNormal(navigation::Scenes::MergeSceneUI_1, MergeSceneType::SONGLIST);
    // Remembered as well, because OnStart switches to the remembered tab and not to the one given
    // to OnSet.
    ConfigManager::Instance()->SetCurrentSceneType(MergeSceneType::SONGLIST);
}

// ---- sliding

Ref<AnimHorizontal> MergeSceneUGUI::GetAnimSwich(MergeSceneType tab) const {
    for (const auto& anim : animSwich)
        if (anim && anim->GetTabType() == tab) return anim;
    // Null for a tab whose panel has not been loaded yet, so callers must check, as SlideTab does.
    return nullptr;
}

void MergeSceneUGUI::AddAnimSwich(Ref<AnimHorizontal> anim) {
    // Ignores null and what is already listed, so the calls from OnStart, OnUpdateAnim and
    // Register may overlap.
    if (anim && !std::ranges::count(animSwich, anim)) animSwich.push_back(std::move(anim));
}

std::string MergeSceneUGUI::TemplateOf(MergeSceneType overlay) const {
    using enum MergeSceneType;
    static const Dictionary<MergeSceneType, std::string> paths = {{SETTING, "older/setting_overlay"},
                                                                  {LEADERBOARD, "Scene/UGUI/UGUI_GlobalLeaderBoard"},
                                                                  {LVRANKING, "Scene/UGUI/UGUI_SongLeaderBoard"},
                                                                  {CHALLENGE, "Scene/UGUI/UGUI_Challenge"},
                                                                  {ONLINE, "older/online_overlay"}};
    return paths.Get(overlay);
}

void MergeSceneUGUI::SlideTab(bool down) {
    if (const auto anim = GetAnimSwich(currenTab)) anim->SwitchDown(down);
}

void MergeSceneUGUI::SlideOverlay(const Ref<SceneObject>& overlay, bool down) {
    // The overlay's root must carry an AnimHorizontal; HasArrived and Register rely on this too.
    overlay->GetComponent<AnimHorizontal>()->SwitchDown(down);
}

bool MergeSceneUGUI::HasArrived(const Ref<SceneObject>& overlay) const {
    return overlay->GetComponent<AnimHorizontal>()->activeInScene;
}

void MergeSceneUGUI::Register(const Ref<SceneObject>& overlay) {
    const auto anim = overlay->GetComponent<AnimHorizontal>();
    Anchor(*anim);
    AddAnimSwich(anim);
}

void MergeSceneUGUI::Remove(const Ref<SceneObject>& overlay) {
    // Taken off the list before the object is destroyed, so that GetAnimSwich cannot return an
    // animation that is gone.
    RemoveAnimSwich(overlay->GetComponent<AnimHorizontal>());
    Destroy(overlay);
}

// ---- the player

void MergeSceneUGUI::OpenDailyQuest() {
    AnalyticsHelper::LogNormalAnalytic("dailyquest_icon_click");
    SceneManager::Instance()->OpenPopup(navigation::Scenes::DailyAchivement);
}

void MergeSceneUGUI::LeaveSongList() {
    SceneManager::Instance()->QuitGame();
    AnalyticsHelper::LogNormalAnalytic("ExitGame_Popup_Show");
}

// ---- the songs

void OlderSongCards::Describe(TypeBuilder<OlderSongCards>& t) {
    t.Base<Component>();
    t.Field<&OlderSongCards::list>();
}

void OlderSongCards::OnStart() {
    app::MessageBus::Subscribe(app::MessageBusType::SongListChanged, {this, [this](const app::Message&) { Fill(); }});
    Fill();
}

void OlderSongCards::Fill() {
    // Without a catalogue the list is left as it is; the SongListChanged message brings another
    // call.
    if (const auto catalogue = ConfigManager::Instance()->configSongData())
        songcards::ShowAsCards(*list, catalogue->GetAllSong(), false);
}

}  // namespace home
