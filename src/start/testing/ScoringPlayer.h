// A RankedPlayer who also plays songs, for journeys through what a result does for the rankings.
#pragma once
#include "config/ConfigManager.h"
#include "gameplay/core/Counter.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "start/testing/RankedPlayer.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace app {

class ScoringPlayer : public RankedPlayer {
public:
    static auto Song(int id) { return config::ConfigManager::Instance()->configSongData()->GetSongDataItemById(id); }

    // The result of a run that has brought this much.
    bool Finish(int song, int score, int stars = 0) {
        player::GlobalService::Instance()->SetCurrentSongPlay(Song(song));
        gameplay::Counter::score = score;
        gameplay::Counter::star = stars;
        navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::ResultUI);
        return WaitFor("ResultUI");
    }
    bool Says(const std::string& text, double seconds = 15) {
        return app->RunUntil([&] { return Find(text) != nullptr; }, seconds);
    }
    bool Touch(const std::string& key, double thenWait = 1) {
        if (!Says(Localization::Get(key))) return false;
        app->RunSeconds(0.6);  // it may still be on its way
        TapText(key);
        app->RunSeconds(thenWait);
        return true;
    }
    void GoBack() {
        app->Back();
        app->RunSeconds(1.5);
    }
    template <class T>
    static Ref<SceneObject> PartOf(const std::string& path) {
        return Scenes::FindFirst<T>()->Object()->FindChild(path);
    }
};

}  // namespace app
