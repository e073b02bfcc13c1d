#include "ads/platform/StandInVideoCard.h"

#include "engine/base/Number.h"
#include "engine/base/Time.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Touches.h"

namespace ads {

void StandInVideoCard::Describe(TypeBuilder<StandInVideoCard>& t) {
    t.Base<Component>();
    t.Fields<&StandInVideoCard::number, &StandInVideoCard::ring>();
    t.Operations<&StandInVideoCard::Close>();
}
REGISTER_COMPONENT(StandInVideoCard);

void StandInVideoCard::Play(double seconds, Callback<bool> onEnd) {
    // The floor of 0.01 keeps ShowTime from dividing by zero when the length asked for is 0.
    left = length = std::max(seconds, 0.01);
    ended = std::move(onEnd);
    Sound::PauseApp(true);
    ShowTime();
}

void StandInVideoCard::OnLateFrame() {
    if (Touches::WasKeyPressed(Key::Back)) return End(false);
    left -= Time::UnscaledDelta();
    left > 0 ? ShowTime() : End(true);
}

void StandInVideoCard::OnPauseApp(bool paused) {
    if (!paused) Sound::PauseApp(true);  // the app has just let all sounds go on
}

void StandInVideoCard::ShowTime() {
    // Rounded up, so with 0.2 seconds left the label still reads 1.
    number->SetText(ToText(CeilToInt(left)));
    ring->fillAmount = static_cast<float>(left / length);
}

void StandInVideoCard::End(bool isWatched) {
    // Taken into a local, so that the call after Destroy needs no member of the card.
    const auto tell = std::exchange(ended, {});
    Sound::PauseApp(false);
    Destroy(Object());
    tell(isWatched);
}

}  // namespace ads
