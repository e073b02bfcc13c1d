#include "gameplay/core/GamePlayCore.h"

#include "engine/app/TestApp.h"
#include "gameplay/core/GamePlayLoseLogic.h"
#include "gameplay/tiles/ITileProvider.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {
namespace {

class PlainTile : public TileBase {
public:
    bool IsYInsideTouchableRange(Vector3) const override { return true; }
    float GetYTop() const override { return trans->Position().y + tileSizeY; }
    void LoseEffect() override {}
    Vector2 GetSizeRender() const override { return contentSize; }
    float GetCompletePercent() const override { return isHit; }
};

class PlainProvider : public Component, public ITileProvider {
public:
    int returned = 0;

    void SetTilePrefabs(const std::vector<Ref<TileBase>>&) override {}
    void AddTileOverride(const Ref<TileOverridedData>&) override {}
    void RemoveAllOverride() override {}
    void RemoveOverride(const Ref<TileOverridedData>&) override {}
    std::vector<Ref<TileBase>> GetTile(const Shared<NoteData>& note, int& count) override {
        return GetTileByType(note->type, note->timeAppear, count);
    }
    void ReuseTile(const Ref<TileBase>&) override { ++returned; }
    std::vector<Ref<TileBase>> GetTileByType(NoteDataType, float, int& count) override {
        count = 1;
        return {SceneObject::Make("tile", Object())->AddComponent<PlainTile>()};
    }
};

TEST(GamePlayCore, TilesTellTheBoardAndTheBoardTellsEverybody) {
    TestApp app;
    EXPECT_FALSE(GamePlayCore::Instance()) << "nobody makes a board by asking for it";
    const auto core = SceneObject::Make("board")->AddComponent<GamePlayCore>();
    ASSERT_EQ(GamePlayCore::Instance(), core);
    const auto provider = core->Object()->AddComponent<PlainProvider>();
    core->TileProvider = provider;

    std::string heard;
    core->OnTileHit_PointerDown.Add(app.Owner(), [&](const Ref<TileBase>& tile, Vector3 place) {
        heard += Format("press {0} at {1} ", tile->noteData->noteOrder, place.x);
    });
    core->OnTileHit_Completed.Add(app.Owner(), [&](const Ref<TileBase>&) { heard += "done "; });
    core->OnLoseGame.Add(app.Owner(), [&] { heard += "lost "; });
    core->OnGameEndClickWrong.Add(app.Owner(), [&](const Ref<TileBase>&, Vector3) { heard += "wrong "; });

    for (int order = 0; order < 2; ++order) {
        const auto note = MakeShared<NoteData>(NoteData{.noteOrder = order});
        int count = 0;
        const auto tile = core->GetTile(note, count).front();
        tile->Setup(note, 0, 0, 2, 4.8f, 10, 1, core->Object(), order, 1);
        tile->checkHitTileCustomLogic = core;
        core->activeTiles.push_back(tile);
    }
    const auto first = core->activeTiles[0];
    core->isPlaying = true;
    first->Hit({1, 2, 0});
    first->OnHitCompleted();
    core->activeTiles[1]->OnTileHit_Wrong.Raise(core->activeTiles[1], {});
    EXPECT_EQ(std::exchange(heard, ""), "press 0 at 1 done lost wrong ");

    core->activeTiles[1]->Hit({});
    EXPECT_EQ(heard, "") << "a press after the end counts for nothing";
    core->Stop();
    EXPECT_EQ(provider->returned, 2);
}

TEST(GamePlayCore, MoodsHaveTheirStretchesOfTheSong) {
    TestApp app;
    const auto core = SceneObject::Make("board")->AddComponent<GamePlayCore>();
    core->moodMap = {{0, 4}, {5, 4}, {9, 1}, {12, 4}};
    EXPECT_EQ(core->FindMoodRange(4), (std::vector<Vector2>{{0, 9}, {12, GamePlayCore::Never}}));
    core->elapsedTime = 6;
    EXPECT_EQ(core->GetNextMoodValue(), 1);
    core->elapsedTime = 20;
    EXPECT_EQ(core->GetNextMoodValue(), 4);
}

}  // namespace
}  // namespace gameplay
