/*
 * Two kinds of hint share this component. ShowTut puts up a text, with an animation for the two
 * known states, and canCloseAfter starts the wait after which OnCloseClick takes a tap, clears the
 * screen and calls back. CheckShowHandTut instead projects the missed tiles onto the screen and
 * lays hands on them, which stay until the core reports that the audio resumes. Both kinds keep
 * stored counts of how often they were shown and closed.
 */
#include "ui/navigation/tutorials/hints/TutorialImprov.h"

#include "analytics/AnalyticsHelper.h"
#include "config/GameConst.h"
#include "devtools/DeveloperEntry.h"
#include "engine/data/Settings.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/revive/GamePlayLoseLogic.h"
#include "gameplay/tiles/TileBase.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"

namespace navigation {

using analytics::AnalyticsHelper;

REGISTER_COMPONENT(TutorialImprov);

void TutorialImprov::Describe(TypeBuilder<TutorialImprov>& t) {
    using T = TutorialImprov;
    t.Base<Component>();
    t.Fields<&T::_animator, &T::_leftHand, &T::_rightHand, &T::_bg, &T::_gotText, &T::_tutText1, &T::_tutText2,
             &T::_tutRevive, &T::timeForClose, &T::sizeNormal, &T::xNormal, &T::yNormal, &T::sizeIphoneX, &T::xIphoneX,
             &T::yIphoneX, &T::sizeIpad, &T::xIpad, &T::yIpad>();
    t.Operation<&T::OnCloseClick>();
}

namespace {

// Returns the count from before the increase: a stored 3 gives 3 and leaves 4.
int CountOneMore(const char* event) {
    const int count = AnalyticsHelper::GetAccumulatedCount(event, 1);
    AnalyticsHelper::SetAccummulatedCount(event, count + 1);
    return count;
}

// Without a current song the event still goes out, with an empty name.
void LogSlideHint(const char* event) {
    const auto song = player::GlobalService::Instance()->CurrentSongPlay();
    AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(
        event, {{AnalyticsHelper::ACCUMULATED_COUNT, CountOneMore(event)}, {"song_name", song ? song->songName : ""}});
}

void LogMainHint(const char* event) {
    AnalyticsHelper::LogNormalAnalytic(event, AnalyticsHelper::ACCUMULATED_COUNT, ToText(CountOneMore(event)));
}

}  // namespace

// ---- how to play

void TutorialImprov::ShowTut(int tutState, Callback<> cbAction) {
    // A state that is neither of the two known ones gets no animation, no log and an empty first
    // text, but still closes by the same wait and callback.
    _bg->SetActive(true);
    _tutState = tutState;
    _tutText1->Object()->SetActive(true);
    if (tutState == SliderTile) {
        // Sets the lowest bit only and keeps the others: 4 becomes 5, and 5 stays 5.
        Settings::SetInt(config::GameConst::MUSIC_TUT, Settings::GetInt(config::GameConst::MUSIC_TUT) | 1);
        LogSlideHint(SLIDE_SHOWN);
    } else if (tutState == MainGameplay) {
        LogMainHint(MAIN_SHOWN);
    }
    if (tutState == SliderTile || tutState == MainGameplay) {
        _animator->Object()->SetActive(true);
        // The opposite trigger is cleared first, as one left over from an earlier hint could
        // otherwise pull the animator into the wrong clip.
        _animator->ResetTrigger(tutState == SliderTile ? "Gameplay" : "Slider");
        _animator->SetTrigger(tutState == SliderTile ? "Slider" : "Gameplay");
        _tutText1->SetTextKey(tutState == SliderTile ? "1340" : "1339");
    } else {
        _tutText1->SetText("");
    }
    _tutText2->SetTextKey("hint.board.hold");
    canCloseAfter(timeForClose, true);
    _cbAfterClose = std::move(cbAction);
}

// The earlier wait is cancelled, or it would allow closing too soon. With 2 seconds, a hint at 0
// and another at 1 can be closed at 3, not at 2.
void TutorialImprov::canCloseAfter(float sec, bool showGot) {
    _okToClose = false;
    _autoCloseCor.Cancel();
    _autoCloseCor = After(this, sec, [this, showGot] {
        _okToClose = true;
        _gotText->SetActive(showGot);
    });
}

void TutorialImprov::OnCloseClick() {
    // The exchange lets one tap through for each wait, so a double tap neither logs the closing
    // twice nor calls back twice.
    if (!std::exchange(_okToClose, false)) return;
    if (_tutState == SliderTile) LogSlideHint(SLIDE_CLOSE);
    if (_tutState == MainGameplay) LogMainHint(MAIN_CLOSE);
    for (const auto& part : {_animator->Object(), _bg, _tutText1->Object(), _gotText}) part->SetActive(false);
    HideHands();
    // Last, when the parts above are already hidden.
    _cbAfterClose();
}

// ---- the missed tiles

bool TutorialImprov::CheckShowHandTut() {
    const auto loss = gameplay::GamePlayLoseLogic::Instance();
    const auto core = gameplay::GamePlayCore::Instance();
    if (!loss || !core) return false;
    // Height over width: 2400 by 1080 is 2.22 and counts as tall, 1920 by 1080 is 1.78 and normal,
    // 2048 by 1536 is 1.33 and a tablet. Exactly 2 is tall, exactly 1.5 a tablet.
    const float shape = static_cast<float>(Screen::Height()) / static_cast<float>(Screen::Width());
    const auto [size, x, y] = shape >= 2      ? std::tuple(sizeIphoneX, xIphoneX, yIphoneX)
                              : shape <= 1.5f ? std::tuple(sizeIpad, xIpad, yIpad)
                                              : std::tuple(sizeNormal, xNormal, yNormal);
    for (const auto& hand : {_leftHand, _rightHand}) hand->SetLocalScale({size, size, 1});

    const auto tiles = loss->GetDualLowestTile();
    for (const auto& tile : tiles) {
        // Lanes 0 and 1 belong to the left hand, higher ones to the right. There is one hand a
        // side, so of two tiles on the same side the later one places it. The offset x is mirrored
        // for the left, and is added before the projection because it is in board units.
        const bool isRight = tile->lane >= 2;
        const auto& hand = isRight ? _rightHand : _leftHand;
        hand->SetActive(true);
        // The hands lie on an overlay, whose world is the pixels of the screen.
        hand->SetPosition(core->cam->WorldToScreen(tile->Object()->Position() + Vector3{isRight ? x : -x, y, 0}).XY());
    }
    // Two tiles still use the plain text; the other one starts at three.
    _tutRevive->SetTextKey(tiles.size() > 2 ? "hint.board.missed_many" : "hint.board.missed");
    _tutRevive->Object()->Parent()->SetActive(true);
    // Only raises the stored count; no event is logged here, unlike in ShowTut.
    CountOneMore(REVIVE_SHOWN);
    return true;
}

void TutorialImprov::HideHands() {
    _leftHand->SetActive(false);
    _rightHand->SetActive(false);
}

void TutorialImprov::OnAudioResume() {
    CountOneMore(REVIVE_CLOSE);
    HideHands();
    _tutRevive->Object()->Parent()->SetActive(false);
}

void TutorialImprov::OnEnable() {
    if (const auto core = gameplay::GamePlayCore::Instance())
        core->OnAudioResume.AddOnce(this, &TutorialImprov::OnAudioResume);
}

// Undoes OnEnable, so that a disabled hint is not called. The core is looked up again because it
// may be gone by now.
void TutorialImprov::OnDisable() {
    if (const auto core = gameplay::GamePlayCore::Instance())
        core->OnAudioResume.Remove(this, &TutorialImprov::OnAudioResume);
}

namespace {

// Uses the hints already in the scene before it makes new ones under the core's object, which
// needs a board to be there.
Ref<TutorialImprov> BoardHints() {
    const auto there = engine::Scenes::FindFirst<TutorialImprov>();
    return there ? there
                 : Instantiate("tutorials/board_hints", gameplay::GamePlayCore::Instance()->Object())
                       ->GetComponent<TutorialImprov>();
}

}  // namespace

DEVELOPER_ENTRY("Hints/How to play", From::Play, [] { BoardHints()->ShowTut(TutorialImprov::MainGameplay, {}); });
DEVELOPER_ENTRY("Hints/How to slide", From::Play, [] { BoardHints()->ShowTut(TutorialImprov::SliderTile, {}); });
DEVELOPER_ENTRY("Hints/Missed tiles", From::Play, [] { BoardHints()->CheckShowHandTut(); });

}  // namespace navigation
