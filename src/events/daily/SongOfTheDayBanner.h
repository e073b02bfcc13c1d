// The song of the day in the list at home: a banner that opens the choice, and the title and the time that is left,
// which banner and song card both show.
#pragma once
#include "engine/motion/Sequence.h"
#include "events/Room.h"
#include "ui/songs/ItemInSongList.h"

namespace engine {
class Label;
}

namespace events {

class IDailySongChoiceService;

class SongOfTheDayBanner : public songcards::ItemInSongList {
public:
    void OnClickButtonCard();
    void PlayBounceEffect();

    static void Describe(TypeBuilder<SongOfTheDayBanner>& t);

private:
    float _bounceDuration = 0.1f;  // of each of its three steps
    float _scaleUpX = 1.03f, _scaleUpY = 0.99f;
    float _scaleDownX = 0.97f, _scaleDownY = 1.01f;
    Ease _easeType = Ease::OutQuad;
    Ref<IDailySongChoiceService> _dailySongChoiceService;
    Sequence _bounceTween;
    Vector3 restingScale;
};

// During a party the title is the party's.
class SongOfTheDayCaption : public Component {
public:
    void OnEnable() override { RunRoutine(CountDown()); }
    static void Describe(TypeBuilder<SongOfTheDayCaption>& t);

private:
    Routine CountDown();

    Ref<Label> title, timeLeft;
};

}  // namespace events
