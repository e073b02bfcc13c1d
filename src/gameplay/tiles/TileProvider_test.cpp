/*
 * Checks on a test board which tile a note gets, which set it comes from and goes back to, how
 * many tiles are made ahead, and when an overlay is free again. The fixture gives the provider
 * plain templates for three kinds, and most tests ask for tiles through TileFor, which also checks
 * the count for dual notes. The last one sets up a whole song instead, so that overlays come by
 * way of the core's event.
 */
#include "gameplay/tiles/TileProvider.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "gameplay/testing/TestBoard.h"
#include "gameplay/tiles/TileOverlay.h"
#include "gameplay/tiles/TileOverridedData.h"
#include "gameplay/tiles/short/TileShort.h"

namespace gameplay {
namespace {

// Classes as songs ask for them, by name only.
struct TileLong : PlainTile {
    static void Describe(TypeBuilder<TileLong>& t) { t.Base<PlainTile>(); }
};
struct TileLongOfTheme : TileLong {
    // Naming TileLong as the base is what makes this class answer for the kind "TileLong".
    static void Describe(TypeBuilder<TileLongOfTheme>& t) { t.Base<TileLong>(); }
};
struct TileFlick : PlainTile {
    static void Describe(TypeBuilder<TileFlick>& t) { t.Base<PlainTile>(); }
};
struct Mark : TileOverlay {
    static void Describe(TypeBuilder<Mark>& t) { t.Base<TileOverlay>(); }
};

class Tiles : public testing::Test, protected TestBoard {
protected:
    // The board is a base class, so core exists by the time the provider is looked up in it.
    Tiles() : provider(core->Object()->GetInChildren<TileProvider>()) {
        provider->Prefabs = {Template<TileShort>(), Template<TileLong>(), Template<TileFlick>()};
    }

    template <class T>
    Ref<TileBase> Template() {
        // Templates hang under core and not under the provider, so counting the provider's
        // children finds only tiles made from them.
        const auto object = SceneObject::Make("Template", core->Object());
        object->SetActive(false);
        return object->AddComponent<T>();
    }
    Ref<TileBase> TileFor(NoteDataType type, float time = 0) {
        int count = 0;
        const auto tiles = provider->GetTile(MakeNote(type, time, 0), count);
        EXPECT_EQ(count, songs::Cantivo::IsDual(type) ? 2 : 1);
        return tiles.empty() ? nullptr : tiles.front();
    }
    static std::string_view KindOf(const Ref<TileBase>& tile) { return tile ? tile->ComponentType().Name() : "none"; }

    Ref<TileProvider> provider;
};

TEST_F(Tiles, EachNoteGetsATileOfItsKind) {
    using enum NoteDataType;
    // There are three reasons for "none": Strong has no tile class, Wavy has one but no template
    // here, and 99 is no type at all.
    const std::pair<NoteDataType, std::string_view> kinds[] = {
        {Single, "TileShort"}, {Dual_Single, "TileShort"},
        {Hold, "TileLong"},    {Dual_Multi_Sfx, "TileLong"},
        {Strong, "none"},      {Dual_Single_Flick, "TileFlick"},
        {Wavy, "none"},        {static_cast<NoteDataType>(99), "none"},
    };
    for (const auto& [type, kind] : kinds) EXPECT_EQ(KindOf(TileFor(type)), kind) << static_cast<int>(type);
}

TEST_F(Tiles, AThemeReplacesSomeKindsAndTheSceneFillsUpTheRest) {
    const std::vector theme{Template<TileLongOfTheme>()};
    provider->SetTilePrefabs(theme);
    EXPECT_EQ(KindOf(TileFor(NoteDataType::Multi)), "TileLongOfTheme");
    EXPECT_EQ(KindOf(TileFor(NoteDataType::Single)), "TileShort");
    // The scene's templates were added to a copy, not to the caller's list.
    EXPECT_EQ(theme.size(), 1u);
    provider->SetTilePrefabs({});  // refused
    EXPECT_EQ(KindOf(TileFor(NoteDataType::Multi)), "TileLongOfTheme");
}

TEST_F(Tiles, AChorusHasTilesOfItsOwnAndGetsThemBack) {
    // Both ends belong to the range: 30 and 45 get the chorus tile, 29.9 does not. It has no short
    // tile, so a Single at 30 comes from the set for the whole song.
    const auto chorus = MakeShared<TileOverridedData>(TileOverridedData::Ranges{{30, 45}},
                                                      std::vector{Template<TileLongOfTheme>()}, nullptr);
    provider->SetTilePrefabs(provider->Prefabs);
    provider->AddTileOverride(chorus);
    EXPECT_EQ(KindOf(TileFor(NoteDataType::Multi, 29.9f)), "TileLong");
    EXPECT_EQ(KindOf(TileFor(NoteDataType::Single, 30)), "TileShort");
    const auto first = TileFor(NoteDataType::Multi, 30);
    const auto last = TileFor(NoteDataType::Multi, 45);
    EXPECT_EQ(KindOf(last), "TileLongOfTheme");
    // New ranges hold at once for a set already in use: 65 lies in the second one, 50 between the
    // two.
    chorus->SetRanges({{30, 45}, {60, 70}});
    EXPECT_EQ(KindOf(TileFor(NoteDataType::Multi, 65)), "TileLongOfTheme");
    EXPECT_EQ(KindOf(TileFor(NoteDataType::Multi, 50)), "TileLong");

    // Whatever note it showed last.
    last->noteData = Tap(60);
    // The tile goes back by its home and not by its note. The next request must give this very
    // tile, though others were made ahead, so the one returned last is handed out first.
    provider->ReuseTile(last);
    EXPECT_FALSE(last->Object()->IsActive());
    EXPECT_EQ(TileFor(NoteDataType::Multi, 45), last);
    // One that is out when its set goes is not kept for ever.
    provider->RemoveOverride(chorus);
    provider->ReuseTile(first);
    // A reference to a destroyed object reads as null.
    EXPECT_FALSE(first);
}

TEST_F(Tiles, PoolsAreFilledAheadAndGrowWhenTheyRunDry) {
    // Must be set before the templates are given, because the pool is filled inside
    // SetTilePrefabs.
    app::Singleton::FeatureConfig()->WavyAndFlickNote.Set(false);
    provider->SetTilePrefabs(provider->Prefabs);
    const auto made = [&] { return provider->Object()->GetAllInChildren<TileFlick>(true).size(); };
    EXPECT_EQ(provider->Object()->GetAllInChildren<TileShort>(true).size(), 15u);
    EXPECT_EQ(made(), 0u);
    // None is given back in between, so each request has to make one more.
    for (int i = 0; i < 3; ++i) TileFor(NoteDataType::Single_Flick);
    EXPECT_EQ(made(), 3u);
}

TEST_F(Tiles, ANoteOfAnotherMoodGetsItsMarkUntilItIsPlayed) {
    const auto object = SceneObject::Make("Mark", core->Object());
    object->SetActive(false);
    provider->TileOverlayPrefabs.Clear();
    // The provider made its first overlays when it was created. With these gone and the new
    // template added afterwards, the list holds only what the song asks for.
    provider->DestroyAllPooledOverlayTiles();
    provider->TileOverlayPrefabs[NoteOverlayType::Mood_Change] = object->AddComponent<Mark>();
    auto notes = Taps(4);
    notes[1]->dataDic["moodChangeCode"] = 2;
    notes[3]->dataDic["moodChangeCode"] = 3;
    UseRealTiles();
    SetUpSong(notes);
    const auto& marks = provider->TileOverlayPool()[NoteOverlayType::Mood_Change];
    // Notes 1 and 3 carry a code. Both tiles are out at the same time, so the second cannot use
    // the first one's mark.
    ASSERT_EQ(marks.size(), 2u);
    EXPECT_FALSE(marks[0]->IsFree());
    // Does what a finished tap would: SpawnOverlayTile has tied this event to ReuseOverlayTile.
    marks[0]->OnTapComplete.Raise(marks[0]);
    EXPECT_TRUE(marks[0]->IsFree());
    EXPECT_EQ(provider->GetTileOverlayPrefabInstance(NoteOverlayType::Mood_Change), marks[0]);
    EXPECT_FALSE(provider->GetTileOverlayPrefabInstance(NoteOverlayType::Fever));  // has no template
}

}  // namespace
}  // namespace gameplay
