// Where the scenes of the stack lie: their layers, shields and animations, and what sounds with them.
#include "app/LogV2.h"
#include "engine/base/Number.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/stack/SSApplication.h"
#include "ui/navigation/stack/SSRoot.h"
#include "ui/navigation/stack/SSSceneManager.h"

namespace navigation {

using app::LogV2;

// ---- places

void SSSceneManager::Adopt(const Ref<SceneObject>& root) {
    // Coming again with the same root changes nothing, so OnSceneLoad hears of a root once.
    // Another root of the same name takes over the entry.
    if (GetRoot(root->Name()) == root) return;
    // Waits far aside, so that it is not seen in its final place before its animation begins.
    // PlayMotion or RunMotion brings it back to 0.
    if (const auto motion = root->GetInChildren<SSMotion>(true)) MoveTo(*motion, 99999);
    m_DictAllScene.Set(root->Name(), root);
    root->SetParent(m_Scenes, Keep::Local);
    Guarded([&] { OnSceneLoad(root); });
}

// A layer is DEPTH_DISTANCE wide and may be a fraction: at the default 10, layer 0.4 starts above
// 4 and layer 3 above 30. The position moves the scene sideways and has no say in what covers
// what.
void SSSceneManager::Arrange(const Ref<SceneObject>& root, int position, float layer) const {
    const auto controller = root->GetInChildren<SSController>(true);
    const int below = ToInt(Round(static_cast<float>(DEPTH_DISTANCE) * layer));

    const auto sceneRoot = root->GetComponent<SSRoot>();
    if (sceneRoot && controller && controller->shouldChangeCanvasOrder) {
        // A copy, so the root keeps its own list and order. Sorting by the present depth, with
        // ties left as they are, keeps the cameras' order among themselves while their numbers are
        // replaced.
        auto cameras = sceneRoot->m_Cameras;
        std::erase(cameras, nullptr);
        std::ranges::stable_sort(cameras, {}, [](const Ref<Camera>& camera) { return camera->depth; });
        int depth = below;
        for (const auto& camera : cameras) {
            camera->depth = static_cast<float>(++depth);
            // Only the lowest layer may wipe the picture. A camera above it that cleared colour
            // would erase the screens beneath.
            camera->clear = layer == 0 ? sceneRoot->ClearAtLoad(camera) : CameraClear::DepthOnly;
        }
    }
    // Comes after the loop, so that this depth wins over the one just given by layer.
    if (controller && controller->OverrideCamera)
        controller->OverrideCamera->depth = static_cast<float>(controller->OverrideDepth);

    const auto place = controller ? controller->DefaultPosition : Vector3();
    const auto aside = static_cast<float>(position * m_SceneDistance);
    // Compares the squared length, so anything shorter than 0.00001 counts as no position. Of a
    // real one only y is used; x comes from the position in the stack.
    if (Dot(place, place) >= 1e-10f) {
        root->SetLocalPosition(Vector3{aside, place.y, 0});
    } else {
        const bool isSpread = m_UIType == UIType::nGUI;
        root->SetLocalPosition(isSpread ? Vector3{aside, static_cast<float>(m_SceneDistance), 0} : Vector3());
    }

    // Such a controller keeps its canvas orders as well as its camera depths, but the scene has
    // been moved all the same. A scene without a controller still gets its canvases numbered.
    if (controller && !controller->shouldChangeCanvasOrder) return;
    auto canvases = root->GetAllInChildren<Canvas>(true);
    // Inactive canvases count too, since they may be switched on later. Orders 0 and 5 on layer 1
    // become 11 and 12. At the defaults nine fit, as the shield of the next popup lies at 20.
    std::ranges::stable_sort(canvases, {}, [](const Ref<Canvas>& canvas) { return canvas->sortingOrder; });
    int order = below;
    for (const auto& canvas : canvases) canvas->sortingOrder = ++order;
}

// ---- animations

void SSSceneManager::PlayMotion(const Ref<SceneObject>& root, AnimType type, const Then& then) {
    // Without an animation, then runs before this returns; otherwise some frames later. Callers
    // have to be right in both cases.
    const auto motion = root ? root->GetInChildren<SSMotion>(true) : nullptr;
    if (motion && type != AnimType::NO_ANIM) {
        RunMotion(motion, root->Name(), type, then);
        return;
    }
    if (motion) {
        Guarded([&] { motion->Reset(type); });
        MoveTo(*motion, 0);
    }
    then();
}

// Takes everything by value, because it goes on after PlayMotion, and the references given to
// that, are gone.
Task<> SSSceneManager::RunMotion(Ref<SSMotion> motion, std::string name, AnimType type, Then then) {
    Guarded([&] { motion->Reset(type); });
    co_await NextFrame(LifeToken());
    float seconds = 0;
    // Asked again, as the scene may have been destroyed during the frame. The seconds then stay 0,
    // and then is still called, so whoever waits for the animation gets on.
    if (motion) {
        if (type == AnimType::SHOW || type == AnimType::SHOW_BACK) MoveTo(*motion, 0);
        Guarded([&] { seconds = motion->Play(type); });
    }
    if (seconds > 0) co_await RealSeconds(seconds, LifeToken());
    co_await FrameEnd(LifeToken());
    Guarded([&] { OnAnimationFinish(name); });
    then();
}

// The y goes to 0 as well. An object without a RectTransform is moved by its local position even
// under uGUI.
void SSSceneManager::MoveTo(const SSMotion& motion, float x) const {
    const auto rect = motion.GetComponent<RectTransform>();
    if (rect && m_UIType == UIType::uGUI) {
        rect->SetAnchoredPosition({x, 0});
    } else {
        motion.Object()->SetLocalPosition(Vector3{x, 0, 0});
    }
}

// ---- shields

Ref<SceneObject> SSSceneManager::MakeShield(int index) {
    const auto shield = Instantiate("uGUIShield", m_Shields);
    if (!shield) return nullptr;
    shield->SetName("Shield" + std::to_string(index));
    // Shield 0 gets 10, just below the canvases of layer 1, which start at 11.
    const int order = DEPTH_DISTANCE * (index + 1);
    if (const auto canvas = shield->GetInChildren<Canvas>(true)) canvas->sortingOrder = order;
    if (const auto camera = shield->GetInChildren<Camera>(true)) camera->depth = static_cast<float>(order);
    return shield;
}

void SSSceneManager::ShieldOn(int index, Color color) {
    if (index < 0) return;
    // Fills the list up to the index: asking for 2 first makes shields 0 to 2 and shows only the
    // last. One that could not be made stays as null, so that the others keep their index.
    while (std::ssize(m_ListShield) <= index) {
        m_ListShield.push_back(MakeShield(static_cast<int>(m_ListShield.size())));
        if (m_ListShield.back()) m_ListShield.back()->SetActive(false);
    }
    const auto& shield = m_ListShield[static_cast<std::size_t>(index)];
    if (!shield) return;
    shield->SetActive(true);
    if (const auto image = shield->GetInChildren<Image>(true)) image->color = color;
}

void SSSceneManager::ShieldOff() {
    // A popup and its shield share an index, so a closed popup must have left m_StackPopUp before
    // this is called. With one popup left, shield 0 stays and the rest go.
    for (auto index = m_StackPopUp.size(); index < m_ListShield.size(); ++index)
        if (m_ListShield[index]) m_ListShield[index]->SetActive(false);
}

bool SSSceneManager::IsShieldActive(int index) const {
    return index >= 0 && index < std::ssize(m_ListShield) && m_ListShield[static_cast<std::size_t>(index)] &&
           m_ListShield[static_cast<std::size_t>(index)]->IsActive();
}

void SSSceneManager::ShieldTopOn(float alpha) {
    // Kept outside m_ListShield, so ShieldOff does not touch it. Index 8 gives order 90, above the
    // popups of the lower layers.
    if (!m_ShieldTop) m_ShieldTop = MakeShield(SHIELD_TOP_INDEX - 1);
    if (!m_ShieldTop) return;
    m_ShieldTop->SetActive(true);
    if (const auto image = m_ShieldTop->GetInChildren<Image>(true))
        image->color = m_DefaultShieldColor.WithAlpha(alpha);
}

void SSSceneManager::ShieldTopOff() {
    if (m_ShieldTop) m_ShieldTop->SetActive(false);
}

// ---- waiting

void SSSceneManager::CreateLoadingsThenLoadFirstScene() {
    if (m_LoadingSceneName.empty()) return OnFirstSceneLoad();
    SSApplication::LoadLevel(m_LoadingSceneName, false, true, {this, [this](const Ref<SceneObject>& root) {
                                                                   if (root) {
                                                                       // Layer 9 numbers its canvases from 91, just above
                                                                       // the top shield at 90.
                                                                       Arrange(root, SHIELD_TOP_INDEX,
                                                                               static_cast<float>(SHIELD_TOP_INDEX));
                                                                       root->SetParent(Object(), Keep::Local);
                                                                       loading.SetRoot(root);
                                                                   }
                                                                   // Also reached when the loading scene could not be
                                                                   // loaded: the game then starts without an overlay.
                                                                   OnFirstSceneLoad();
                                                               }});
}

void SSSceneManager::ShowLoading(float, float timeOut, Callback<> callBack, float, bool isLockScene) {
    SceneManager::Instance()->blockBackBtn = true;
    loading.Show(timeOut, callBack, isLockScene);
}

void SSSceneManager::HideLoading(bool isForceHide) { loading.Hide(isForceHide); }

void SSSceneManager::FreeBackKey() {
    ShieldTopOff();
    if (const auto facade = SceneManager::Instance()) facade->blockBackBtn = false;
}

// ---- music

void SSSceneManager::MusicOfOpened(const Ref<SSController>& controller, const std::string& inherited) {
    // The global music leaves CurrentBgm as it was, so MusicOfReturned must ask for it too.
    if (!m_GlobalBgm.empty()) return PlayBGM(m_GlobalBgm);
    switch (controller->BgmType) {
        case Bgm::NONE:
            return StopBGM();
        case Bgm::CUSTOM:
            // Only remembered: it is silent on opening, but MusicOfReturned plays it when the
            // scene comes to the front again.
            controller->CurrentBgm = controller->BgmName;
            return StopBGM();
        case Bgm::SAME:
            // Stored in the controller, so that it can be resumed on return. If nothing was
            // inherited, whatever is playing goes on.
            controller->CurrentBgm = inherited;
            break;
        case Bgm::PLAY:
            controller->CurrentBgm = controller->BgmName;
            break;
    }
    if (!controller->CurrentBgm.empty()) PlayBGM(controller->CurrentBgm);
}

void SSSceneManager::MusicOfReturned(const Ref<SSController>& controller) {
    if (!m_GlobalBgm.empty()) return;
    if (controller->BgmType == Bgm::NONE) return StopBGM();
    if (!controller->CurrentBgm.empty()) PlayBGM(controller->CurrentBgm);
}

}  // namespace navigation
