// Chooses the look of the screen on which a song is loaded. In the test AB_CHANGE_LOADING_SONG it changes once enough
// songs have been started; its data is "songs to skip|list for normal play|list for battles", as in "3|0,2,1|1,0".
#pragma once
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "ui/home/Room.h"
#include "ui/navigation/loading/LoadingScreenParts.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/navigation/widgets/effects/EffectWidgets.h"

namespace home {

class ChangeLoadingSong : public Component {
public:
    static bool DefaultChangeLoadingSong();
    static int GetCountLoadingChangeSong();
    // Each song calls these two, in this order.
    static void SetCountIndexLoadingNormal();
    static void SetCountLoadingChangeSong();
    static void SetCountIndexLoadingOnline();
    static void TryDownloadLoadingConfig() {}
    int GetIndexLoading() const;  // the current entry of the mode's list; 0 without a list

    void OnCreate() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<ChangeLoadingSong>& t);

private:
    void InitData();
    static void Rotate(const char* key, int count);

    Ref<Image> _backgroundImage;
    Ref<navigation::VisualState> stateHint;  // default, alternative
    int indexLoadingSong = 0;
    bool isInit = false;
    std::vector<int> LoadingScreenMainMenuData, LoadingScreenBattleModeData;

    static inline Static<bool> isAbtestChangeLoadingScreen{false}, isAbtestChangeLoadingScreenMainMenu{false},
        isAbtestChangeLoadingScreenBattleMode{false};
    static inline Static<int> CountLoadingChangeSong{0}, NumberSkipChange{0}, CountLoadingMainMenu{0},
        CountLoadingBattleMode{0};
};

// Counts how often the player has waited for a song.
class RandomHintLoadingMainGameUGUI : public navigation::RandomHintLoadingMainGame {
public:
    static void Describe(TypeBuilder<RandomHintLoadingMainGameUGUI>& t);
};

}  // namespace home
