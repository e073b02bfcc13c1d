// The whole game as a player holds it, from its first scene on, for journeys through many screens:
//
//     Phone phone;
//     phone.TurnOn();                          // the saves of the last time are still there
//     phone.WaitForSong();
//     phone.TapStartTile();
//     while (phone.IsPlaying()) phone.player->Frame();
//
// Only fingers and the back key act; what the game knows is read, never set. LOOK=folder in the environment writes
// there what Look is called for, and SHAPE=768x1024 gives the phone another screen.
#pragma once
#include <gtest/gtest.h>

#include <filesystem>

#include "app/registry/Singleton.h"
#include "config/FireBaseConfigManager.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/base/Format.h"
#include "engine/data/Files.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/device/RemoteConfiguration.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "events/IDailySongChoiceService.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/effects/shows/ActionPhaseVFXHandler.h"
#include "gameplay/testing/SkilledPlayer.h"
#include "gameplay/tiles/start/TileStart.h"
#include "player/profile/PlayerDataService.h"
#include "ui/home/songlist/UGUI_Home.h"
#include "ui/navigation/stack/SSSceneManager.h"
#include "ui/navigation/widgets/lists/ScrollerController.h"
#include "ui/songs/SongCardUGUI.h"

namespace app {

using namespace engine;

class Phone {
public:
    Phone() {
        Forget();
        if (const char* shape = std::getenv("SHAPE")) std::sscanf(shape, "%dx%d", &width, &height);
    }
    ~Phone() { Forget(); }

    void TurnOn() {
        app.emplace(
            TestApp::Options{.drawing = isDrawing, .width = width, .height = height, .scene = "", .saves = saves});
        app->drawsAll = false;
        core = {};
        play = {};
        if (!meetsEvents) KeepEventsAway();
    }
    // Parties and news change with the date, and the choice of the day's song would get in any journey's way.
    static void KeepEventsAway() {
        events::IDailySongChoiceService::HasShownSotdPopup = true;
        if (auto* remote = dynamic_cast<RemoteConfigurationStandIn*>(&RemoteConfiguration::Current()))
            for (const char* list : {"PARTY_EVENT", "INGAME_POPUP"}) remote->values.Set(list, "[]");
    }
    // Somebody who has played the first song once.
    void KnowTheGame() {
        app.emplace(TestApp::Options{.saves = saves});
        config::FireBaseConfigManager::Instance()->InitDefaultData();  // which tells what "done" is
        player::PlayerDataService::Instance()->SetTutorialDone(true);
        Settings::Flush();
        TurnOff();
    }
    void TurnOff() {
        player.reset();
        app.reset();
    }
    // The game ends without a word, as when the battery is taken out: what was not saved by now is lost.
    void Kill() {
        Settings::Wait();
        const auto now = saves + "-now";
        std::error_code failure;
        do {  // a worker may take a file away meanwhile
            std::filesystem::remove_all(now);
            std::filesystem::copy(saves, now, std::filesystem::copy_options::recursive, failure);
        } while (failure == std::errc::no_such_file_or_directory && std::filesystem::exists(saves));
        TurnOff();
        Files::Delete(saves);
        std::filesystem::rename(now, saves);
    }

    // A picture of the screen: "Shop-diamonds.png" for the tests named Shop.
    void Look(const std::string& name) {
        const char* folder = std::getenv("LOOK");
        const auto* test = testing::UnitTest::GetInstance()->current_test_info();
        if (folder && isDrawing && test)
            app->WritePicture(Format("{0}/{1}-{2}.png", folder, test->test_suite_name(), name));
    }

    // As if installed anew. A file that a worker still writes ends the deletion half way, with the profile kept.
    void Forget() {
        TurnOff();
        while (!Files::Delete(saves)) {
        }
    }

    static int SongPrice() { return Singleton::FeatureConfig()->CurrencyConfig.Config().CoinConfig.SongCoinCost; }

    bool IsAt(const std::string& scene) const {
        const Ref<navigation::SSSceneManager> stack = *navigation::SSSceneManager::m_Instance;
        return stack && stack->IsSceneActive(scene);
    }
    bool WaitFor(const std::string& scene, double seconds = 10) {
        return app->RunUntil([&] { return IsAt(scene); }, seconds);
    }

    // Until a start tile can be tapped.
    bool WaitForSong() {
        const bool isThere = app->RunUntil([&] {
            core = gameplay::GamePlayCore::Instance();
            play = core ? core->gamePlaySceneController : nullptr;
            return play && play->startTile;
        });
        if (!isThere) return false;
        player.emplace(*app, core);
        app->RunSeconds(1.2);  // the cover goes
        for (int lesson = 0; readsLessons && TapText("lesson.got_it"); ++lesson) {
            if (lesson == 10) return false;  // it does not go
            app->RunSeconds(1.2);
        }
        app->RunUntil([] { return !gameplay::ActionPhaseVFXHandler::IsShowAhead(); }, 10);
        return true;
    }
    void TapStartTile() { app->Tap(Pixels(play->startTile->sprite->Bounds().Center())); }
    bool IsPlaying() const { return core && core->isPlaying; }
    void PlayFor(double seconds) {
        for (int frame = 0; frame < seconds * 60; ++frame) player->Frame();
    }
    bool PlayPass() {
        for (int frame = 0; frame < 60 * 120 && IsPlaying(); ++frame) player->Frame();
        return !IsPlaying();
    }
    // The player looks elsewhere until a tile is missed.
    bool Miss() {
        return app->RunUntil([&] { return !IsPlaying(); }, 20);
    }

    Vector2 Pixels(Vector2 world) const { return core->cam->WorldToScreen(WithZ(world, 0)).XY(); }
    static Vector2 PlaceOf(const Ref<SceneObject>& object) {
        const auto canvas = Canvas::Of(object);
        const auto place = object->GetComponent<RectTransform>()->WorldCenter();
        return canvas->SeenBy() ? canvas->SeenBy()->WorldToScreen(WithZ(place, 0)).XY() : place;
    }
    void Tap(const Ref<SceneObject>& object) { app->Tap(PlaceOf(object)); }
    // By its place in the scene's file: "Canvas/Parts/Ways/Home".
    bool TapPart(const std::string& scene, const std::string& path) {
        const auto root = (*navigation::SSSceneManager::m_Instance)->GetRoot(scene);
        const auto part = root ? root->FindChild(path) : nullptr;
        if (part) Tap(part);
        return part != nullptr;
    }
    // In the list at home; none while it is out of view.
    Ref<songcards::SongCardUGUI> Card(const std::string& title) const {
        const auto list = Scenes::FindFirst<home::UGUI_Home>();
        if (list)
            for (const auto& card : list->Object()->GetAllInChildren<songcards::SongCardUGUI>())
                if (card->ConfigSongModel() && card->ConfigSongModel()->songName == title) return card;
        return nullptr;
    }
    void Drag(Vector2 from, Vector2 by) {
        app->Press(from);
        for (int i = 1; i <= 10; ++i) {
            app->Step();
            app->Move(from + by * (static_cast<float>(i) / 10));
        }
        app->RunSeconds(0.3);  // held still, so that nothing is thrown
        app->Release();
        app->RunSeconds(0.6);
    }
    Ref<Label> Find(const std::string& text) const {
        for (const auto& label : Scenes::FindAll<Label>())
            if (label->Text() == text && label->Object()->IsActiveInScene()) return label;
        return nullptr;
    }
    // A touch on what says this, by the key of its text.
    bool TapText(const std::string& key) {
        const auto label = Find(Localization::Get(key));
        if (label) Tap(label->Object());
        return label != nullptr;
    }

    bool isDrawing = std::getenv("LOOK") != nullptr;
    bool meetsEvents = false;  // parties, news and the popup of the day's song
    bool readsLessons = true;  // closes the panels that explain new tiles
    int width = 540, height = 1170;
    std::optional<TestApp> app;
    Ref<gameplay::GamePlayCore> core;
    Ref<gameplay::GamePlaySceneController> play;
    std::optional<gameplay::SkilledPlayer> player;

    const std::string saves = "/tmp/lampfall-journey-" + std::to_string(getpid());
};

}  // namespace app
