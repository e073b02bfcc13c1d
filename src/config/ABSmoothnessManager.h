// An older experiment of the note mode that draws its own option, once for each installation: how smoothly notes
// sound, and how loud one is by its place on the board.
#pragma once
#include "app/Singletons.h"
#include "config/Room.h"

namespace config {

enum class SmoothnessOption { NONE = -1, CURRENT = 0, OPTION_1 = 1, OPTION_2 = 2, OPTION_3 = 3 };

class ABSmoothnessManager : public app::SingletonMono<ABSmoothnessManager> {
public:
    SmoothnessOption GetCurrOptionSmoothness();
    void GMSetSmooth(int op);  // for developers

    // One for each place of listChangeVolume; a shorter list goes on with its last.
    const std::vector<float>& GetConfigVolume();
    float GetRealVolume(float pos);
    float GetTheNextVolume(int index);  // the next louder one, at most 1

    SmoothnessOption currOption = SmoothnessOption::NONE;
    std::vector<float> listChangeVolume = {9, 9.25f, 9.5f, 9.75f, 10, 10.25f, 10.5f, 10.75f, 11};

    static void Describe(TypeBuilder<ABSmoothnessManager>& t);

private:
    float VolumeAt(int index);

    std::vector<float> listVolumeOP2;
};

}  // namespace config
