// A board to try things on: the game's own template, a silent song of the notes that the test writes, and plain tiles.
//
//     class GradeTest : public testing::Test, protected TestBoard {};
//     TEST_F(GradeTest, ...) {
//         SetUpSong({Tap(1), Tap(1.25, 2), Hold(1.5, 0.5)});
//         Start();
//         RunTo(1);                              // until a note of that time is due
//         Touch(TileOf(0));
//     }
//
// With core->_isAutoPlay the song plays itself. UseRealTiles() plays with those of the game. What lives from the
// services and signals of the gameplay scene is tried in a scene of its own: see PlayScene.
#pragma once
#include "config/ConfigManager.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Settings.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Assets.h"
#include "engine/scene/TreeReader.h"
#include "engine/scene/World.h"
#include "engine/sound/AudioSource.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/HitBox.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/ITileProvider.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/TileProvider.h"
#include "player/session/GlobalService.h"
#include "songs/ChartState.h"
#include "songs/ConfigSongDataItem.h"
#include "start/roots/RootScopes.h"

namespace gameplay {

// As long as its note is held, and good for one touch.
class PlainTile : public TileBase {
public:
    void Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
               const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) override {
        TileBase::Setup(note, x, y, sizeX, sizeY, speed, scale, syncLine, index, manualContentSpeed);
        trans->SetPosition(Vector2{x, y});
        contentSize.y = std::max(sizeY, note->durationScaleApplied * speed / scale);
        sprite->size = contentSize;
    }
    Vector2 GetSizeRender() const override { return contentSize; }

    static void Describe(TypeBuilder<PlainTile>& t) { t.Base<TileBase>(); }
};

class PlainTiles : public Component, public ITileProvider {
public:
    int made = 0;
    std::vector<Ref<TileBase>> pool;
    std::vector<NoteDataType> missing;  // for which there is no tile

    std::vector<Ref<TileBase>> GetTile(const Shared<NoteData>& note, int& count) override {
        return GetTileByType(note->type, note->timeAppear, count);
    }
    std::vector<Ref<TileBase>> GetTileByType(NoteDataType type, float, int& count) override {
        count = IsDual(type) ? 2 : 1;
        if (std::ranges::count(missing, type)) return {};
        if (pool.empty()) pool.push_back(Make());
        const auto tile = pool.back();
        pool.pop_back();
        tile->OnReuse();
        tile->Object()->SetActive(true);
        return {tile};
    }
    void ReuseTile(const Ref<TileBase>& tile) override {
        tile->OnUnused();
        tile->Object()->SetActive(false);
        pool.push_back(tile);
    }
    void SetTilePrefabs(const std::vector<Ref<TileBase>>&) override {}
    void AddTileOverride(const Shared<TileOverridedData>&) override {}
    void RemoveAllOverride() override {}
    void RemoveOverride(const Shared<TileOverridedData>&) override {}

    static void Describe(TypeBuilder<PlainTiles>& t) { t.Base<Component>(); }

private:
    Ref<TileBase> Make() {
        const auto object = SceneObject::Make("Tile " + std::to_string(++made), Object());
        object->SetActive(false);
        const auto renderer = object->AddComponent<SpriteRenderer>();
        renderer->sprite = Assets::Load<Sprite>("tiles/short");
        renderer->drawMode = SpriteDrawMode::Sliced;
        object->AddComponent<HitBox>();
        const auto tile = object->AddComponent<PlainTile>();
        tile->sprite = renderer;
        return tile;
    }
};

// What stands beside the board in the gameplay scene; it may refer to "@board" and "@play".
struct PlayScene {
    std::string objects;
    std::function<void()> prepare = {};  // sets the feature flags that are read when the scene is built
};

class TestBoard {
public:
    enum Music { Source, Player };  // what plays it

    explicit TestBoard(const TestApp::Options& options = {}, Music player = Source, const PlayScene& scene = {})
        : app(options) {
        Settings::SetInt("gm_use_superpowered", player);
        const auto root = scene.objects.empty() ? nullptr : BuildScene(scene);
        songs::tickPerTile = 240;
        song = MakeShared<songs::ConfigSongDataItem>();
        song->noteTimeUnit = 250;
        song->beginDistanceBySecond = 1900;
        player::GlobalService::Instance()->SetCurrentSongPlay(song);
        core = root ? root->GetInChildren<GamePlayCore>() : app.Instantiate<GamePlayCore>("gameplay/board");
        core->source = core->Object()->AddComponent<AudioSource>();
        plain = core->Object()->FindChild("Tiles")->AddComponent<PlainTiles>();
        UseTiles(plain);
    }

    // --- a song

    static Shared<NoteData> MakeNote(NoteDataType type, float time, int lane, float duration = 0) {
        auto note = MakeShared<NoteData>();
        note->type = type;
        note->timeAppear = note->timeAppearScaleApplied = time;
        note->duration = note->durationScaleApplied = duration;
        note->laneIndex = note->laneSlider = lane;
        note->nodeID = 96 + lane;
        note->indexTrack = 1;
        note->midiTimeOn = RoundToInt(time * 960);
        note->midiDuration = RoundToInt((duration > 0 ? duration : 0.15f) * 960);
        return note;
    }
    static Shared<NoteData> Tap(float time, int lane = 0) { return MakeNote(NoteDataType::Single, time, lane); }
    static Shared<NoteData> Hold(float time, float duration, int lane = 0) {
        return MakeNote(NoteDataType::Multi, time, lane, duration);
    }
    // Taps at even distances.
    static NoteList Taps(int count, float first = 1, float distance = 0.25f) {
        NoteList notes;
        for (int i = 0; i < count; ++i) notes.push_back(Tap(first + distance * static_cast<float>(i), i % 4));
        return notes;
    }

    void UseTiles(const Ref<ITileProvider>& tiles) { core->TileProvider = tiles; }
    void UseRealTiles() { UseTiles(core->Object()->GetInChildren<TileProvider>()); }
    void SetUpSong(NoteList notes, float scale = 1, float musicSeconds = 0) {
        for (std::size_t i = 0; i < notes.size(); ++i) notes[i]->noteOrder = static_cast<int>(i);
        if (musicSeconds == 0) musicSeconds = notes.back()->timeAppearScaleApplied + 2;
        const int rate = 1000;
        const auto frames = static_cast<std::size_t>(musicSeconds * static_cast<float>(rate));
        const auto silence = AudioClip::FromSamples("song", std::vector<float>(frames), 1, rate);
        core->Setup(song->str_SongClip, song->str_SongSpeed, false, notes, music ? music : silence, nullptr, {},
                    song->beginDistanceBySecond, scale, nullptr);
    }
    void Start() {
        if (!core->StartGame()) throw std::logic_error("the board doesn't start");
    }

    // --- playing it

    // Until the play clock stands at the due time of such a note, or the run is over.
    void RunTo(float noteTime, double frame = 1.0 / 60) {
        app.RunUntil([&] { return !core->isPlaying || core->elapsedTime >= noteTime / core->CurrentScale(); }, 600,
                     frame);
    }
    Ref<TileBase> TileOf(int noteOrder) const {
        for (const auto& tile : core->activeTiles)
            if (tile->noteData->noteOrder == noteOrder) return tile;
        return nullptr;
    }
    Vector2 Pixels(Vector2 world) const { return core->cam->WorldToScreen(WithZ(world, 0)).XY(); }
    void Touch(const Ref<TileBase>& tile, int finger = 0) {
        app.Tap(Pixels(tile->trans->Position().XY() + Vector2{0, tile->tileSizeY / 2}), finger);
    }

    // As the scene stack loads it, and as packaged: new players are revived for free.
    Ref<SceneObject> BuildScene(const PlayScene& scene) {
        config::ConfigManager::Instance()->configsFrb->TutorialFlow =
            MakeShared<config::TutorialFlowConfig>(config::TutorialFlowConfig{.freeRevive = true});
        if (scene.prepare) scene.prepare();
        const auto scenes = app.Instantiate<app::ScenesRootLifetimeScope>("services/scenes_root");
        const ParentOverride within(scenes->GetRoot());
        const auto json = R"({
            "components": [{ "is": "GameplayLifetimeScope", "_gamePlayCore": "@board",
                "_gamePlaySceneController": "@play", "_cosmeticController": "@play", "_themeShop": "@play" }],
            "children": [
                { "template": "gameplay/board", "id": "board" },
                { "id": "play", "components": [
                    { "is": "CosmeticController" }, { "is": "GamePlaySceneController" }, { "is": "ThemeShop" }] },
            )" + scene.objects +
                          "] }";
        const Ref<SceneObject> root = BuildTree(ReadJson(json).value(), "test");
        World::Get().Begin(*root, nullptr);
        return root;
    }

    TestApp app;
    Asset<AudioClip> music;  // none: silence
    Shared<songs::ConfigSongDataItem> song;
    Ref<GamePlayCore> core;
    Ref<PlainTiles> plain;
};

}  // namespace gameplay
