// A returning player who takes part in events, for journeys through the challenges and the note collection.
#pragma once
#include "app/registry/Singleton.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "events/ChallengeSongs.h"
#include "gameplay/core/Counter.h"
#include "player/session/GlobalService.h"
#include "songs/unlock/SongUtilities.h"
#include "start/testing/RankedPlayer.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace app {

class EventPlayer : public RankedPlayer {
public:
    // He has the record of the first song, else whichever he played first would be taken for it, and opened.
    bool Install(int level = 2) {
        if (!RankedPlayer::Install(level)) return false;
        Profile().UpdateSongDataScore(1, 0, 0, 0, false, events::ChallengeSongs::Find(1)->lykID);
        player::PlayerDataService::Instance()->ForceSave(true);
        return true;
    }

    static bool IsOpen(int id) { return songs::SongUtilities::IsSongUnlock(events::ChallengeSongs::Find(id)); }
    static int LockedSongs() {
        const auto all = events::ChallengeSongs::All();
        return static_cast<int>(std::ranges::count_if(all, [](const auto& song) { return !IsOpen(song->id); }));
    }
    static std::string Popup() { return navigation::SV_Root::Instance()->CurrentPopup(); }

    bool Choose(const std::string& textKey, double seconds = 1) {
        const bool isThere = TapText(textKey);
        app->RunSeconds(seconds);
        return isThere;
    }
    void Touch(const Ref<SceneObject>& object, double seconds = 1) {
        Tap(object);
        app->RunSeconds(seconds);
    }
    // One pass of the song that is loading, up to its result.
    bool PlayToResult() {
        if (!WaitForSong()) return false;
        TapStartTile();
        if (!PlayPass()) return false;
        app->RunSeconds(2);
        TapText("endless.no");
        return WaitFor("ResultUI");
    }
    // Whatever else has come unasked is put away.
    bool GoHome() {
        for (int tries = 0; tries < 10 && !IsAt("MergeSceneUI_3"); ++tries) {
            app->Back();
            WaitFor("MergeSceneUI_3", 2);
        }
        app->RunSeconds(1.5);
        return IsAt("MergeSceneUI_3");
    }
};

}  // namespace app
