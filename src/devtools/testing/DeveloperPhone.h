// The whole game in a developer's hands, for tests of the panel and its screens.
#pragma once
#include "config/ConfigManager.h"
#include "devtools/GMTool.h"
#include "devtools/panel/LogPages.h"
#include "devtools/panel/PanelPages.h"
#include "engine/device/Device.h"
#include "engine/ui/Button.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "start/testing/Phone.h"
#include "ui/navigation/SceneManager.h"

namespace devtools {

// Drives the whole game as a developer would: it starts the app, waits for the home screen, opens
// a song or the panel, and taps labels found by their text. The presses and the command line go
// through GMTool's instance, so the game must have been started first. A press steps the app
// before the search, so that new labels can appear, and once more after the tap, so that the game
// can react.
class DeveloperPhone : public app::Phone {
public:
    void Look(const std::string& name) {
        if (isDrawing) app->Step();
        Phone::Look(name);
    }

    bool StartAtHome(bool isDeveloper = true) {
        // A phone that has saves keeps them; KnowTheGame runs just for one without.
        if (!Files::Exists(saves)) KnowTheGame();
        TurnOff();
        TurnOn();
        Device().debugBuild = isDeveloper;
        const bool isThere = WaitFor("MergeSceneUI_3", 30);
        app->RunSeconds(2);
        return isThere;
    }
    bool OpenSong() {
        player::GlobalService::Instance()->SetCurrentSongPlay(
            config::ConfigManager::Instance()->configSongData()->GetSongDataItemById(1));
        navigation::SceneManager::Instance()->SetSmoothChangeToMainGame();
        return WaitForSong();
    }

    static bool IsOpen() { return GMTool::Instance() && GMTool::Instance()->IsShow(); }
    static Ref<PanelPages> Pages() { return Scenes::FindFirst<PanelPages>(); }

    // A finger on what says this, in the panel or over the game.
    bool Press(const std::string& text) {
        app->Step();
        const auto labels = GMTool::Instance()->Object()->GetAllInChildren<Label>();
        const auto label = std::ranges::find(labels, text, [](const auto& each) { return each->Text(); });
        if (label == labels.end()) return false;
        Tap((*label)->Object());
        app->Step();
        return true;
    }
    bool Press(const std::string& tab, const std::string& text) {
        GMTool::Instance()->Open();
        // An open page is closed before the search for the tab. The second text is not tried when
        // the tab is not found.
        Pages()->ClosePage();
        return Press(tab) && Press(text);
    }
    // Into the command line.
    void Enter(const std::string& line) {
        GMTool::Instance()->ShowReporter();
        Pages()->log->inputField->SetText(line);
        Press("Run");
    }
};

}  // namespace devtools
