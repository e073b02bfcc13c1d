// The gameplay scene as the scene stack opens it, with all services that the game starts with, for tests and
// benchmarks of whole songs:
//
//     SongScene scene("first-light");
//     scene.Open();                              // until the start tile waits
//     scene.TapStartTile();
//     scene.PlayTo(20);                          // taps each tile as it meets the line
#pragma once
#include "app/MessageBus.h"
#include "config/ConfigManager.h"
#include "config/FireBaseConfigManager.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/testing/SkilledPlayer.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/start/TileStart.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/SongManager.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/stack/SSSceneManager.h"

namespace gameplay {

class SongScene {
public:
    explicit SongScene(const std::string& contentId = "first-light", const TestApp::Options& options = {})
        : app(options) {
        for (const char* service : {"services/scenes_root", "services/cover", "services/view_stack", "services/audio"})
            Scenes::KeepAcrossScenes(Instantiate(service));
        MakeSceneStack();
        app::MessageBus::Instance()->Initialize();
        config::FireBaseConfigManager::Instance()->InitDefaultData();  // else charts have plain tiles only
        player::PlayerDataService::Instance()->SetTutorialDone(true);
        KnowAllTiles(true);
        bool isRead = false;
        songs::SongManager::LoadMainSongList({app.Owner(), [&] { isRead = true; }});
        app.RunUntil([&] { return isRead; });
        for (const auto& row : config::ConfigManager::Instance()->configSongData()->GetAllSongInRecord())
            if (row->lykID == contentId) song = row;
    }

    // As it is here, unless a test says otherwise: no panel explains a tile, and no loss on one is free.
    static void KnowAllTiles(bool known) {
        for (int kind = 1; kind <= 9; ++kind) Settings::SetInt("music_tut_" + std::to_string(kind), known);
    }

    // Asks for the scene as a song card does.
    void Ask() {
        player::GlobalService::Instance()->SetSongToPlay(song, song->ActionPhase, player::GAME_PLAY_MODE::NORMAL,
                                                         "home");
        navigation::SceneManager::Instance()->SetSmoothChangeToMainGame();
    }
    // Until its start tile waits; false when something has failed.
    bool WaitForStartTile(const std::function<void()>& step) {
        for (int frame = 0; frame < 1800; ++frame) {
            step();
            core = GamePlayCore::Instance();
            play = core ? core->gamePlaySceneController : nullptr;
            if (!play || !play->startTile) continue;
            player.emplace(app, core);
            return true;
        }
        return false;
    }
    bool WaitForStartTile() {
        return WaitForStartTile([this] { app.Step(); });
    }
    bool Open() {
        Ask();
        return WaitForStartTile();
    }

    Vector2 Pixels(Vector2 world) const { return core->cam->WorldToScreen(WithZ(world, 0)).XY(); }
    void TapStartTile() { app.Tap(Pixels(play->startTile->sprite->Bounds().Center())); }

    // A touch on what says this.
    bool TapText(const std::string& key) {
        const auto text = Localization::Get(key);
        for (const auto& label : Scenes::FindAll<Label>()) {
            if (label->Text() != text || !label->Object()->IsActiveInScene()) continue;
            const auto canvas = Canvas::Of(label->Object());
            const auto place = label->GetComponent<RectTransform>()->WorldCenter();
            app.Tap(canvas->SeenBy()->WorldToScreen(WithZ(place, 0)).XY());
            return true;
        }
        return false;
    }

    void TapNext() { player->TouchNext(); }  // after a loss
    void PlayFor(double seconds) {
        for (int frame = 0; frame < seconds * 60; ++frame) player->Frame();
    }
    // Until the pass is over or the run is lost; false when neither happens.
    bool PlayPass() {
        for (int frame = 0; frame < 60 * 120; ++frame) {
            if (!core || !core->isPlaying) return true;
            player->Frame();
        }
        return false;
    }

    TestApp app;
    Shared<songs::ConfigSongDataItem> song;
    Ref<GamePlayCore> core;
    Ref<GamePlaySceneController> play;
    std::optional<SkilledPlayer> player;

private:
    // The game's own one would begin with the splash.
    void MakeSceneStack() {
        const auto object = SceneObject::Make("SceneStack", app.Owner());
        object->SetActive(false);
        object->AddComponent<navigation::SSSceneManager>()->m_NotAdditiveSceneList = {"GamePlay", "ResultUI"};
        object->SetActive(true);
    }
};

}  // namespace gameplay
