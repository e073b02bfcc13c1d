// The sheet of paper on which the result screen tells a run in numbers. They begin at nothing and count up.
#pragma once
#include <array>

#include "engine/motion/Tween.h"
#include "results/Room.h"
#include "songs/ConfigSongDataItem.h"

namespace engine {
class Label;
class LayoutElement;
class RectTransform;
}  // namespace engine

namespace results {

struct RunNumbers {
    int score = 0;
    int record = 0;             // before this run; 0 or less: there was none
    float accuracy = 0;         // percent
    std::array<int, 4> hits{};  // from perfect to bad
    bool hasStar = true;        // a few lamps tell nothing of accuracy, and make no first record
};

// What a run that was better than most is praised for.
enum class Praise { None, AllPerfect, UnbrokenStreak, AllStars };

class ResultSheet : public Component {
public:
    void Write(const Shared<songs::ConfigSongDataItem>& song, const RunNumbers& run);
    Tween CountUp();
    bool ShowBest();  // true when the score has beaten the record
    void ShowPraise(Praise praise);

    // For events that put a count of their own beside those of the grades.
    enum class PointType { Perfect = 0, Great = 1, Good = 2, Bad = 3 };
    Ref<SceneObject> GetAccuracyTextContainer() const { return Object(); }
    void SetActivePointType(PointType type, bool isActive) const;

    static void Describe(TypeBuilder<ResultSheet>& t);

private:
    void ShowShare(double share);

    Ref<Label> title, artist, score, accuracy;
    std::vector<Ref<Label>> hits;
    std::vector<Ref<LayoutElement>> hitShares;  // parts of one bar
    Ref<RectTransform> hitBar;                  // shows as much of them as it is wide
    Ref<SceneObject> newBest, praise;
    Ref<Label> newBestText, oldBest, praiseText;

    RunNumbers run;
    float hitBarWidth = 0;
};

}  // namespace results
