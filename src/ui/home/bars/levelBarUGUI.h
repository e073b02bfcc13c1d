// The player's level, and how far it is to the next one. What a song has brought is seen to arrive when the bar comes
// back into view.
#pragma once
#include "app/Message.h"
#include "engine/motion/Tween.h"
#include "ui/home/Room.h"

namespace engine {
class Label;
class Slider;
}  // namespace engine

namespace home {

class levelBarUGUI : public Component {
public:
    void RefeshLevelBar();

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<levelBarUGUI>& t);

private:
    void OnLevelChanged(const app::Message&) { RefeshLevelBar(); }
    void Show(double progress);

    static inline Static<double> lastShown{0.0};  // a level and the share of the next: 7.25; 0: none yet

    Ref<Slider> progressbar;
    Ref<Label> lblLevel, lblNextLevel;
    Tween growth;
};

}  // namespace home
