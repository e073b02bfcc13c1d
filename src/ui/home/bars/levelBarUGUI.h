// The player's level, and how far it is to the next one. What a song has brought is seen to arrive when the bar comes
// back into view, and a level that it has reached lights up.
#pragma once
#include "app/MessageBus.h"
#include "engine/motion/Tween.h"
#include "ui/home/Room.h"

namespace engine {
class Image;
class Label;
class Slider;
}  // namespace engine

namespace home {

class levelBarUGUI : public Component {
public:
    void RefeshLevelBar();
    void playEccfecLevelUp(int level);
    // Taps on the badge; they do nothing while a result counts up.
    void OpenLeaderBoard();
    void OpenProfile();

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<levelBarUGUI>& t);

private:
    app::MessageBus::Listeners Listeners();
    void OnLevelChanged(const app::Message&) { RefeshLevelBar(); }
    void Show(double progress);
    void Celebrate(int level) const;

    static inline Static<double> lastShown{0.0};  // a level and the share of the next: 7.25; 0: none yet

    Ref<Slider> progressbar;
    Ref<Label> lblLevel, lblNextLevel;
    Ref<SceneObject> ecffectLevelUp;  // a badge that lies lit over the next level's
    Ref<Label> lblReached;            // on it
    Ref<Image> ring;                  // opens around it
    Tween growth;
};

}  // namespace home
