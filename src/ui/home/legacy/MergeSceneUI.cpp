/*
 * Fills in the steps OlderShell leaves open for a shell of two tabs whose slides are kept in
 * animSwich. OnSet puts the panels in place without motion and notes an overlay asked for; OnStart
 * then opens it, so OnSet has to come first. Later tab changes arrive through SlideToTab and
 * overlay moves through SlideOverlay, both called by the base class, which also decides when a
 * move is allowed. Register and Remove keep animSwich in step with the overlays that exist.
 */
#include "ui/home/legacy/MergeSceneUI.h"

#include "app/LogV2.h"
#include "devtools/DeveloperEntry.h"
#include "ui/home/legacy/MergeScene_Aug2_Op_3_4.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/cover/SmoothSwichScene.h"
#include "ui/navigation/widgets/buttons/AnimSwichOverlays.h"
#include "ui/songs/legacy/SongListViewFillter.h"

namespace home {

using navigation::AnimSwichTabControll;

REGISTER_COMPONENT(MergeSceneUI);

DEVELOPER_ENTRY("Older menus/Two tabs", From::Home,
                [] { OpenUnlistedScreen("MergeSceneUI", navigation::MergeSceneType::SONGLIST); });

void MergeSceneUI::Describe(TypeBuilder<MergeSceneUI>& t) {
    t.Base<OlderShell>();
    t.Fields<&MergeSceneUI::slview, &MergeSceneUI::socialScript, &MergeSceneUI::animSwich>();
}

void MergeSceneUI::OnEnable() {
    OlderShell::OnEnable();
    navigation::SceneManager::Instance()->SetMenuState(navigation::MainMenuState::ShowAll);
}

void MergeSceneUI::OnSet(const Value& data) {
    using enum MergeSceneType;
    const auto target = data.Get<MergeSceneType>(SOCIAL);
    // Whatever is not SONGLIST begins on SOCIAL. That suits CHALLENGE, which Offers allows over
    // SOCIAL alone.
    HandCodeForceDisplay(target == SONGLIST ? SONGLIST : SOCIAL);
    if (target == ONLINE || target == CHALLENGE) overlayAskedFor = target;
}

void MergeSceneUI::OnStart() {
    OlderShell::OnStart();
    if (navigation::SmoothSwichScene::IsInstanceValid()) navigation::SmoothSwichScene::Instance()->Show(false, 0.2f);
    if (overlayAskedFor != MergeSceneType::NONE) Open(overlayAskedFor);
}

// BeginOn comes first, so the shell's tab is set before the panels are placed. A panel whose type
// has a lower enum value than the target waits at -Aside, a higher one at +Aside, and the target
// lies at x 0; y is kept.
void MergeSceneUI::HandCodeForceDisplay(MergeSceneType target) {
    BeginOn(target);
    for (const auto& panel : listSceneSwich) {
        const bool isInFront = panel->type == target;
        const float x = isInFront              ? 0
                        : panel->type < target ? -AnimSwichTabControll::Aside
                                               : AnimSwichTabControll::Aside;
        panel->Object()->SetLocalPosition(Vector3{x, panel->Object()->LocalPosition().y, 0});
        panel->animSwich->activeInScene = isInFront;
        Show(panel->animSwich->GetDragObj(), isInFront);
    }
    SetActive(target, true);
    target == MergeSceneType::SONGLIST ? slview->SetEnabled(true) : socialScript->SetEnabled(true);
}

void MergeSceneUI::SlideToTab(const Value& data) {
    // Enter has already moved currenTab on, while lastTab still names the tab being left. This is
    // how the arriving and the leaving panel are told apart.
    for (const auto& panel : listSceneSwich) {
        if (panel->type == currenTab) {
            // Active before OnSet and OnChangeScene, since an earlier slide may have left the
            // panel switched off.
            panel->Object()->SetActive(true);
            if (data) panel->OnSet(data);
            panel->OnChangeScene(currenTab, lastTab, true);
        } else if (panel->type == lastTab && panel->Object()->IsActive()) {
            panel->OnChangeScene(currenTab, lastTab, false);
        }
    }
}

void MergeSceneUI::LeaveSongList() {
    // The song list may use up the back key by returning to its default tab; only when it reports
    // false does the game quit.
    if (!slview->SetDefaultTab()) navigation::SceneManager::Instance()->QuitGame();
}

MergeSceneUI::Slide MergeSceneUI::GetAnimSwich(MergeSceneType tab) const {
    // Holds tab slides and registered overlay slides alike. Empty entries are passed over, and the
    // first of the type wins.
    for (const auto& anim : animSwich)
        if (anim && anim->GetTabType() == tab) return anim;
    return nullptr;
}

std::string MergeSceneUI::TemplateOf(MergeSceneType overlay) const {
    using enum MergeSceneType;
    static const Dictionary<MergeSceneType, std::string> paths = {{SETTING, "Scene/AnimationSetting2"},
                                                                  {LEADERBOARD, "Scene/LeaderBoardAvatar"},
                                                                  {LVRANKING, "Scene/LevelRanking"},
                                                                  {CHALLENGE, "Scene/ChallengeListUI"},
                                                                  {ONLINE, "Scene/ModeMenu"}};
    return paths.Get(overlay);
}

void MergeSceneUI::SlideTab(bool down) {
    if (const auto anim = GetAnimSwich(currenTab)) down ? anim->SwichAnimDown() : anim->SwichAnimUP();
}

void MergeSceneUI::SlideOverlay(const Ref<SceneObject>& overlay, bool down) {
    const auto anim = overlay->GetComponent<AnimSwichTabControll>();
    if (down) return anim->SwichAnimDown();
    // The cast gives none for an ordinary slide, which then takes the plain way up.
    const auto board = anim.As<navigation::AnimSwichLeaderBoard>();
    board ? board->SwichForceAnimUP() : anim->SwichAnimUP();
}

bool MergeSceneUI::HasArrived(const Ref<SceneObject>& overlay) const {
    // Close refuses until this is true, so an overlay cannot be sent away while it is still coming
    // in.
    return overlay->GetComponent<AnimSwichTabControll>()->activeInScene;
}

void MergeSceneUI::Register(const Ref<SceneObject>& overlay) {
    AddAnimSwich(overlay->GetComponent<AnimSwichTabControll>());
}

void MergeSceneUI::Remove(const Ref<SceneObject>& overlay) {
    app::LogV2::Log("Destroy: " + overlay->Name());
    // Out of the list before the object goes, or GetAnimSwich could meet the slide of a destroyed
    // overlay.
    RemoveAnimSwich(overlay->GetComponent<AnimSwichTabControll>());
    Destroy(overlay);
}

}  // namespace home
