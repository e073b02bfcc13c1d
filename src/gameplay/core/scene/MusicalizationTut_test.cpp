/*
 * Checks the lessons in an opened gameplay scene: first a queue of kinds handed over directly,
 * with its order, its delay and its records, then the lesson that comes with a song and the free
 * loss tied to it. The panels are recognised by the text key of their title, so the checks do not
 * depend on a language.
 */
#include "gameplay/core/scene/MusicalizationTut.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "gameplay/testing/SongScene.h"

namespace gameplay {
namespace {

std::string TitleOfLesson(const Ref<MusicalizationTut>& lessons) {
    const auto label = lessons->Object()->GetInChildren<Label>();
    return label ? label->TextKey() : "";
}

TEST(TileLessons, ComeOneAfterTheOtherAndEachStandsASecond) {
    // The environment variable LOOK names a folder for pictures of the panels; without it nothing
    // is drawn.
    SongScene scene("first-light", {.drawing = std::getenv("LOOK") != nullptr});
    ASSERT_TRUE(scene.Open());
    scene.app.RunSeconds(1.2);
    SongScene::KnowAllTiles(false);
    const auto lessons = Scenes::FindFirst<MusicalizationTut>();
    // Kind 8 is left out on purpose of the check at the end. The queue lives as long as the
    // panels, which take from it by reference.
    std::queue<int> kinds({4, 5, 1, 6, 7, 9, 2, 3});
    int ended = 0;
    lessons->ShowTuts(kinds, {scene.app.Owner(), [&] { ++ended; }});
    for (const std::string name : {"flick", "wavy", "slide", "trace", "rapid", "wide_flick", "second_voice", "big"}) {
        scene.app.RunSeconds(0.8);
        // After 0.8 seconds the panel must ignore this tap. With 0.3 more it has stood for 1.1,
        // and the second tap closes it.
        scene.TapStartTile();
        EXPECT_EQ(TitleOfLesson(lessons), "lesson." + name);
        scene.app.RunSeconds(0.3);
        if (const char* folder = std::getenv("LOOK"))
            scene.app.WritePicture(Format("{0}/lesson-{1}.png", folder, name));
        EXPECT_EQ(ended, 0);
        scene.TapStartTile();
    }
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(lessons->IsShowing() || scene.core->isPlaying);
    // Kinds 1, 2 and 3 set the bits 1, 2 and 4, which make 7.
    EXPECT_EQ(Settings::GetInt("music_tut"), 7);
    // Kind 7 was shown and counts 1, kind 8 was not and counts 0.
    EXPECT_EQ(Settings::GetInt("music_tut_7") - Settings::GetInt("music_tut_8"), 1);
}

// Whether the board goes on by itself after the next wavy tile was missed.
bool IsAMissedWaveFree(SongScene& scene) {
    const auto& core = scene.core;
    do scene.player->Frame();
    while (core->isPlaying && core->NextTile()->noteData->type != NoteDataType::Wavy);
    // The fingers stop before the wavy tile, so it is missed.
    scene.app.RunUntil([&] { return core->isEnded; });
    EXPECT_EQ(core->lastDieTile->noteData->type, NoteDataType::Wavy);
    scene.app.RunSeconds(1.5);
    return !core->isEnded;
}

TEST(TileLessons, TheFirstLossOnANewKindIsFreeWhereItsFlagAllowsIt) {
    // Only the first case, a new kind with the flag allowing it, gets the free loss.
    for (const auto [isNew, isAllowed] : {std::pair{true, true}, {true, false}, {false, true}}) {
        SongScene scene("clair-de-lune");
        SongScene::KnowAllTiles(!isNew);
        if (!isAllowed) app::Singleton::FeatureConfig()->WavyAndFlickNote.Set(true, {});
        ASSERT_TRUE(scene.Open());
        scene.app.RunSeconds(1.2);
        const auto lessons = Scenes::FindFirst<MusicalizationTut>();
        EXPECT_EQ(TitleOfLesson(lessons), isNew ? "lesson.wavy" : "");
        EXPECT_EQ(Settings::GetInt("music_tut_5"), 1);
        // A lesson has stood for its second by now and closes. Where none was shown, the call does
        // nothing.
        lessons->OnCloseClick();
        scene.TapStartTile();
        ASSERT_EQ(IsAMissedWaveFree(scene), isNew && isAllowed);
        if (scene.core->isEnded) continue;
        // The board waits for this tap after the free loss; the next missed wave then ends the
        // run.
        scene.TapNext();
        EXPECT_FALSE(IsAMissedWaveFree(scene));
    }
}

}  // namespace
}  // namespace gameplay
