/*
 * Moves the rows of a panel to the x of an anchor, at once or as a staggered slide, and picks the
 * places of four panels by the current tab. init and SwitchTo both go through StartPass, which
 * drops the pass under way and starts RunPass; a frame later that collects the rows and hands them
 * one by one to SetDefaultPos or MoveAnim. The tween of the last row ends a slide in Arrive.
 * posCacheType is the place a slide starts from, while isBetween and currentTweens tell whether
 * rows are still on their way. The vertical move is separate and uses offsets instead of anchors.
 */
#include "ui/home/shell/AnimHorizontal.h"

#include "app/LogV2.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/ScrollView.h"
#include "ui/navigation/widgets/buttons/AnimSwichTabControll.h"

namespace home {

using navigation::StateSwichAnimControl;

REGISTER_COMPONENT(AnimHorizontal);
REGISTER_COMPONENT(AnimVertical);
REGISTER_COMPONENT(AnimControllerUGUI);

void AnimHorizontal::Describe(TypeBuilder<AnimHorizontal>& t) {
    using A = AnimHorizontal;
    t.Base<Component>();
    t.Fields<&A::objActive, &A::scrollView, &A::duration, &A::delayStep, &A::distanDown, &A::timeAnim, &A::centerPos,
             &A::rightPos, &A::leftPos, &A::topPos, &A::bottomPos, &A::swichType, &A::lBaseTrans, &A::baseUpdown,
             &A::tabType>();
}

void AnimHorizontal::SetRef() {
    // The pairs hold references, so assigning to anchor in the loop fills the member itself. An
    // anchor that is already set is kept.
    const std::pair<Ref<SceneObject>&, const char*> anchors[] = {{centerPos, "CenterPos"},
                                                                 {rightPos, "RightPos"},
                                                                 {leftPos, "LeftPos"},
                                                                 {topPos, "TopPos"},
                                                                 {bottomPos, "BottomPos"}};
    for (const auto& [anchor, name] : anchors)
        if (!anchor) anchor = Scenes::Find(name);
}

void AnimHorizontal::SetActiveTarget(const Ref<SceneObject>& target, const Ref<SceneObject>& tab) {
    objActive = target;
    lBaseTrans = {tab};
}

// ---- sideways

void AnimHorizontal::init(PosCache defaultPos) {
    posCacheType = defaultPos;
    activeInScene = defaultPos == PosCache::CENTER;
    // Rows that a layout has yet to place are seen to in the next frame.
    for (const auto& row : Rows()) SetDefaultPos(row, 0, defaultPos, false);
    // An unsorted pass leaves activeInScene as set above. The order of the rows does not matter
    // here, because SetDefaultPos ignores the index.
    StartPass(defaultPos, &AnimHorizontal::SetDefaultPos, false);
    if (objActive && defaultPos != PosCache::CENTER) objActive->SetActive(false);
}

void AnimHorizontal::SwitchTo(PosCache posType) {
    if (objActive) objActive->SetActive(true);
    StartPass(posType, &AnimHorizontal::MoveAnim, true);
}

AnimHorizontal::PosCache AnimHorizontal::GetNext() {
    // At CENTER with swichType RIGHT the answer is RIGHT; once that pass has set out, posCacheType
    // is RIGHT and the answer is CENTER. posCacheType changes a frame after the order, so two
    // calls within one frame give the same place.
    const auto side = swichType == PosCache::RIGHT ? PosCache::RIGHT : PosCache::LEFT;
    return posNextType = posCacheType == PosCache::CENTER ? side : PosCache::CENTER;
}

float AnimHorizontal::GetPosNext(PosCache pos) const {
    const auto& anchor = pos == PosCache::LEFT     ? leftPos
                         : pos == PosCache::CENTER ? centerPos
                         : pos == PosCache::RIGHT  ? rightPos
                                                   : Ref<SceneObject>();
    // A place without an anchor counts as x 0.
    return anchor ? anchor->Position().x : 0;
}

void AnimHorizontal::StartPass(PosCache target, MoveRow move, bool isSorted) {
    if (isSorted) {
        if (scrollView) scrollView->StopMovement();
        activeInScene = false;
    }
    destination = target;
    // Has to be read before KillAllCurrentTweens empties the map. The old value is kept too: when
    // a third order comes before the second one's pass has run, the map is already empty although
    // the rows still stand halfway.
    isBetween = isBetween || !currentTweens.empty();
    KillAllCurrentTweens();
    pass.Cancel();
    pass = CancelSource(LifeToken());
    RunPass(target, move, isSorted, pass.Token());
}

// A task, for it goes on while the panel is hidden.
Task<> AnimHorizontal::RunPass(PosCache target, MoveRow move, bool isSorted, CancelToken token) {
    co_await NextFrame(token);
    auto rows = Rows();
    // Higher rows go first in a slide. Rows at the same height keep the order of Rows(), with
    // those of lBaseTrans ahead of the children.
    std::ranges::stable_sort(
        rows, {}, [&](const Ref<SceneObject>& row) { return isSorted ? -row->Position().y : row->Position().y; });
    for (int i = 0; i < static_cast<int>(rows.size()); ++i)
        (this->*move)(rows[i], i, target, i + 1 == static_cast<int>(rows.size()));
    // This and posCacheType change after the loop, because MoveAnim reads both to find the x a row
    // starts from.
    isBetween = false;
    posCacheType = target;
    if (objActive) objActive->SetActive(true);
}

std::vector<Ref<SceneObject>> AnimHorizontal::Rows() const {
    std::vector<Ref<SceneObject>> rows;
    const auto add = [&](const Ref<SceneObject>& row) {
        // Strictly below topPos: with topPos at y 100, a row at 100 or 200 is left out. Without a
        // topPos the height does not matter.
        if (row && row->IsActive() && (!topPos || row->Position().y < topPos->Position().y)) rows.push_back(row);
    };
    std::ranges::for_each(lBaseTrans, add);
    std::ranges::for_each(Object()->Children(), add);
    return rows;
}

void AnimHorizontal::SetDefaultPos(const Ref<SceneObject>& trans, int, PosCache pos, bool) {
    trans->SetPosition(Vector2{GetPosNext(pos), trans->Position().y});
}

void AnimHorizontal::MoveAnim(const Ref<SceneObject>& trans, int index, PosCache pos, bool isLast) {
    // A panel at rest starts from its anchor. One that is turned halfway starts from the x the row
    // has now, or it would jump to the anchor first.
    const float from = isBetween ? trans->Position().x : GetPosNext(posCacheType);
    const auto tween = TweenXTo(index, trans, from, GetPosNext(pos), duration);
    tween.Delay(delayStep * static_cast<float>(index));
    // The last row has the longest delay and so ends the slide: with the default values a fifth
    // row waits 4 * 0.03 = 0.12 s and arrives after 0.37 s.
    if (isLast) tween.OnComplete(this, [this, pos] { Arrive(pos); });
}

void AnimHorizontal::Arrive(PosCache pos) {
    // An empty map tells the next StartPass that the rows are at rest.
    currentTweens.clear();
    activeInScene = pos == PosCache::CENTER;
    if (activeInScene) {
        StateSwichAnimControl::Instance()->activeInScene = true;
    } else if (objActive) {
        objActive->SetActive(false);
    }
}

Tween AnimHorizontal::TweenXTo(int index, const Ref<SceneObject>& trans, float from, float to, float duration) {
    auto& tween = currentTweens["tween_item_" + std::to_string(index)];
    // A tween still held in this slot is stopped before its handle is overwritten, since
    // KillAllCurrentTweens could not reach it afterwards.
    tween.Kill();
    return tween = MoveXTo(trans, to, duration).From(from);
}

void AnimHorizontal::KillAllCurrentTweens() {
    for (const auto& [name, tween] : currentTweens) tween.Kill();
    currentTweens.clear();
}

// ---- down and up

void AnimHorizontal::SwitchDown(bool down) {
    if (scrollView) {
        scrollView->StopMovement();
        scrollView->SetEnabled(false);
    }
    AnimDown(down);
}

void AnimHorizontal::AnimDown(bool down) {
    for (const auto& block : baseUpdown) {
        if (!block) continue;
        if (!down) block->SetActive(true);
        // The offset counts from where the block is now, so one way down takes one way up to undo:
        // with the default distance y 0 goes to -1500 and back to 0.
        const auto tween = MoveLocalYTo(block, block->LocalPosition().y + (down ? -distanDown : distanDown), timeAnim);
        if (block != baseUpdown.back()) continue;
        // block refers into baseUpdown; the capture copies it, so the callback does not depend on
        // the list staying as it is.
        tween.OnComplete(this, [this, down, block] {
            StateSwichAnimControl::Instance()->activeInScene = true;
            if (down) return block->SetActive(false);
            activeInScene = true;
            if (scrollView) scrollView->SetEnabled(true);
        });
    }
}

void AnimHorizontal::SetDefaltPos(bool down) {
    for (const auto& block : baseUpdown) {
        if (!block) continue;
        const auto place = block->LocalPosition();
        // The same relative step as in AnimDown, but z becomes 0 as well.
        block->SetLocalPosition(Vector3{place.x, place.y + (down ? -distanDown : distanDown), 0});
    }
}

// ---- the panels of the older home

void AnimControllerUGUI::Describe(TypeBuilder<AnimControllerUGUI>& t) {
    using A = AnimControllerUGUI;
    t.Base<Component>();
    t.Fields<&A::animSonglist, &A::animSocial, &A::animOnline, &A::animSearch, &A::currentType>();
}

void AnimControllerUGUI::SetDefault(MergeSceneType type) {
    currentType = type;
    Place(false);
}

void AnimControllerUGUI::OnChangeScene(MergeSceneType type) {
    currentType = type;
    StartAnim();
}

void AnimControllerUGUI::StartAnim(const Panel& songlist, const Panel& social) {
    // An empty argument keeps the panel that is already there, so a call without arguments just
    // slides the known ones.
    if (songlist) animSonglist = songlist;
    if (social) animSocial = social;
    Place(true);
}

void AnimControllerUGUI::Join(Panel& place, const Panel& anim) {
    place = anim;
    // Puts the other panels in their places again too, not just the new one, before OnUpdateAnim
    // tells of it.
    Place(false);
    OnUpdateAnim(anim);
}

void AnimControllerUGUI::SetAnimSong2(const Panel& anim) {
    animSonglist = anim;
    OnUpdateAnim(anim);
}

void AnimControllerUGUI::Place(bool isSliding) {
    using enum navigation::PosCache;
    using enum MergeSceneType;
    struct Order {
        MergeSceneType tab;
        navigation::PosCache songlist, social, online, search, searchSliding;
    };
    // For SOCIAL the song list goes LEFT, social CENTER and online LEFT. Search has two columns:
    // there it is put LEFT at once, but slides RIGHT.
    static constexpr Order orders[] = {{SONGLIST, CENTER, RIGHT, RIGHT, LEFT, RIGHT},
                                       {SOCIAL, LEFT, CENTER, LEFT, LEFT, RIGHT},
                                       {ONLINE, LEFT, RIGHT, CENTER, RIGHT, RIGHT},
                                       {SEARCH, LEFT, LEFT, LEFT, CENTER, CENTER}};
    static constexpr Order otherwise{NONE, CENTER, RIGHT, RIGHT, RIGHT, RIGHT};
    const auto* order = std::ranges::find(orders, currentType, &Order::tab);
    if (order == std::end(orders)) {
        // A tab outside the table, NONE among them, brings the song list to the middle and sends
        // the others RIGHT.
        app::LogV2::LogError("Could not found current anim Type: " + ToText(currentType));
        order = &otherwise;
    }
    const auto put = [&](const Panel& panel, navigation::PosCache place) {
        if (panel) isSliding ? panel->SwitchTo(place) : panel->init(place);
    };
    put(animSonglist, order->songlist);
    put(animSocial, order->social);
    put(animOnline, order->online);
    put(animSearch, isSliding ? order->searchSliding : order->search);
}

}  // namespace home
