#include "app/MessageBus.h"
#include "gameplay/testing/TestBoard.h"
#include "gameplay/tiles/short/TileShortCustom.h"
#include "gameplay/tiles/short/TileShortRed.h"

namespace gameplay {
namespace {

class ShortKinds : public testing::Test, protected TestBoard {
protected:
    // A template of this class, for every tap of the song.
    template <class T>
    Ref<T> Template() {
        const auto object = SceneObject::Make("Template", core->Object());
        object->SetActive(false);
        const auto lamp = SceneObject::Make("Lamp", object);
        const auto tile = object->AddComponent<T>();
        tile->sprite = lamp->AddComponent<SpriteRenderer>();
        tile->sprite->sprite = Assets::Load<Sprite>("tiles/short");
        lamp->AddComponent<HitBox>();
        return tile;
    }
    void SetUpTapsOf(const Ref<TileBase>& prefab, NoteDataType type) {
        UseRealTiles();
        core->SetTilePrefabs({prefab});
        auto notes = Taps(4);
        for (const auto& note : notes) note->type = type;
        SetUpSong(notes);
        Start();
    }
};

TEST_F(ShortKinds, ATilesSignFollowsTheMood) {
    const auto prefab = Template<TileShortCustom>();
    prefab->useMoodChange = true;
    prefab->iconSprite = SceneObject::Make("Icon", prefab->Object())->AddComponent<SpriteRenderer>();
    for (int i = 0; i < 4; ++i) prefab->moodChangeIcons.push_back(Assets::Load<Sprite>("digits/" + std::to_string(i)));
    SetUpTapsOf(prefab, NoteDataType::Single);
    const auto tile = TileOf(0).As<TileShortCustom>();
    for (const auto [mood, icon] : {std::pair{-1, 0}, {1, 0}, {3, 2}, {7, 3}}) {
        app::MessageBus::AnnouceHighPriorityMessage({app::MessageBusType::MoodChange, mood});
        app.RunSeconds(0.15);
        EXPECT_EQ(tile->iconSprite->sprite, prefab->moodChangeIcons[icon]) << mood;
    }
    int completed = 0;
    core->OnTileHit_Completed.Add(app.Owner(), [&](const Ref<TileBase>&) { ++completed; });
    RunTo(1);
    Touch(tile);
    EXPECT_EQ(completed, 1);
    EXPECT_FALSE(tile->iconSprite->Object()->IsActive());
}

TEST_F(ShortKinds, RedTilesMayBeLeftAloneAndAreGoneDuringFever) {
    SetUpTapsOf(Template<TileShortRed>(), NoteDataType::Red_Tile_Single);
    const auto fever = [](Color color) {
        app::MessageBus::AnnouceHighPriorityMessage({app::MessageBusType::FeverModeColor, color});
    };
    RunTo(1);
    const auto tile = TileOf(0);
    fever(Color::Red);
    EXPECT_FALSE(tile->sprite->IsEnabled() || tile->hit_box->IsEnabled());
    fever(Color::White);
    Touch(tile);
    EXPECT_TRUE(tile->isHit);
    EXPECT_FLOAT_EQ(tile->sprite->color.a, 0.2f);
    app.RunUntil([&] { return core->activeTiles.empty(); });
    EXPECT_FALSE(core->lastDieTile);
}

}  // namespace
}  // namespace gameplay
