// The gameplay scene as the scene stack opens it, with all services that the game starts with, for tests and
// benchmarks of whole songs:
//
//     SongScene scene("first-light");
//     scene.Open();                              // until the start tile waits
//     scene.TapStartTile();
//     scene.PlayTo(20);                          // taps each tile as it meets the line
#pragma once
#include "app/MessageBus.h"
#include "app/roots/RootScopes.h"
#include "config/ConfigManager.h"
#include "engine/app/TestApp.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/TileStart.h"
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
        app.Instantiate<app::ScenesRootLifetimeScope>("services/scenes_root");
        for (const char* service : {"services/cover", "services/view_stack", "services/audio"}) Instantiate(service);
        MakeSceneStack();
        app::MessageBus::Instance()->Initialize();
        player::PlayerDataService::Instance()->SetTutorialDone(true);
        bool isRead = false;
        songs::SongManager::LoadMainSongList({app.Owner(), [&] { isRead = true; }});
        app.RunUntil([&] { return isRead; });
        for (const auto& row : config::ConfigManager::Instance()->configSongData()->GetAllSongInRecord())
            if (row->lykID == contentId) song = row;
    }

    // Asks for the scene as a song card does.
    void Ask() {
        player::GlobalService::Instance()->SetSongToPlay(song, song->ActionPhase, player::GAME_PLAY_MODE::NORMAL,
                                                         "home");
        navigation::SceneManager::Instance()->SetSmoothChangeToMainGame();
        app.RunUntil([&] {
            core = GamePlayCore::Instance();
            play = core ? core->gamePlaySceneController : nullptr;
            return play != nullptr;
        });
    }
    bool Open() {
        Ask();
        return app.RunUntil([&] { return play && play->startTile != nullptr; });
    }

    Vector2 Pixels(Vector2 world) const { return core->cam->WorldToScreen(WithZ(world, 0)).XY(); }
    void TapStartTile() { app.Tap(Pixels(play->startTile->sprite->Bounds().Center())); }

    // The one for which the board waits.
    void TapNext() {
        const auto tile = core->NextTile();
        touched.insert(tile->globalIndex);
        app.Tap(Pixels({core->GetXByLane(tile->lane), tile->trans->Position().y + tile->tileSizeY / 2}));
    }

    // A frame of somebody who touches each tile as its middle meets the line, and lets go when its note ends.
    void PlayFrame(double seconds = 1.0 / 60) {
        for (auto held = fingers.begin(); held != fingers.end();) {
            if (core->elapsedTime < held->second && core->isPlaying) {
                ++held;
                continue;
            }
            app.Release(held->first);
            held = fingers.erase(held);
        }
        const float line = core->syncLine->Position().y;
        for (const auto& tile : GamePlayCore::Tiles(core->activeTiles)) {
            if (!core->isPlaying || tile->isHit || touched.contains(tile->globalIndex) ||
                tile->trans->Position().y + tile->tileSizeY / 2 > line)
                continue;
            const auto& note = *tile->noteData;
            const double end = core->DueTime(note) + note.durationScaleApplied / core->CurrentScale();
            nextFinger = (nextFinger + 1) % 10;
            app.Press(Pixels({core->GetXByLane(tile->lane), line}), nextFinger);
            fingers[nextFinger] = tile->noteData->type == NoteDataType::Single ? 0 : end;
            touched.insert(tile->globalIndex);
        }
        app.Step(seconds);
    }
    void PlayFor(double seconds) {
        for (int frame = 0; frame < seconds * 60; ++frame) PlayFrame();
    }
    // Until the pass is over or the run is lost; false when neither happens.
    bool PlayPass() {
        for (int frame = 0; frame < 60 * 120; ++frame) {
            if (!core || !core->isPlaying) return true;
            PlayFrame();
        }
        return false;
    }

    TestApp app;
    Shared<songs::ConfigSongDataItem> song;
    Ref<GamePlayCore> core;
    Ref<GamePlaySceneController> play;

private:
    // The game's own one would begin with the splash.
    void MakeSceneStack() {
        const auto object = SceneObject::Make("SceneStack", app.Owner());
        object->SetActive(false);
        object->AddComponent<navigation::SSSceneManager>()->m_NotAdditiveSceneList = {"GamePlay", "ResultUI"};
        object->SetActive(true);
    }

    std::map<int, double> fingers;  // until when they stay, on the play clock
    std::set<int> touched;          // by the tile's index
    int nextFinger = 0;
};

}  // namespace gameplay
