// Songs from their charts to the last tile, with every kind that they have.
#include "gameplay/core/Counter.h"
#include "gameplay/core/scene/UIEndLessModePopup.h"
#include "gameplay/testing/SongScene.h"

namespace gameplay {
namespace {

TEST(AllKinds, AreHitByWhoPlaysInTimeAlsoInTheLastPass) {
    std::map<std::string_view, int> completed;
    for (const char* name : {"mountain-king", "fur-elise"}) {
        SCOPED_TRACE(name);
        SongScene scene(name);
        ASSERT_TRUE(scene.Open());
        scene.app.RunSeconds(1.2);
        const auto& core = scene.core;
        core->OnTileHit_Completed.Add(scene.app.Owner(), [&](const Ref<TileBase>& tile) {
            if (core->currentLoop == GamePlayCore::LastLoop) ++completed[tile->ComponentType().Name()];
        });
        scene.TapStartTile();
        for (int pass = 0; pass <= GamePlayCore::LastLoop; ++pass) {
            scene.app.RunUntil([&] { return core->isPlaying; });
            ASSERT_TRUE(scene.PlayPass());
            EXPECT_FALSE(core->isEnded) << *GamePlaySceneController::reasonGameLose;
            if (pass > 0) continue;
            ASSERT_TRUE(scene.app.RunUntil([&] { return scene.play->IsEndLessPopupShowing(); }));
            Scenes::FindAll<UIEndLessModePopup>().front()->OnClickYes();
        }
        EXPECT_EQ(Counter::perfect, Counter::tile_hit);
    }
    for (const char* kind : {"SlideTile", "TileFlick", "BigTile"}) EXPECT_GT(completed[kind], 0) << kind;
}

}  // namespace
}  // namespace gameplay
