/*
 * Plays the sandbox scenes in a TestApp and checks their parts by path. Each test opens a scene
 * through the fixture, taps parts or holds the pointer at their place on the screen, lets time run
 * and then reads texts, active flags and particle counts. The steps of a test build on each other,
 * so their order and the waits between them matter.
 */
#include "devtools/effects/FakeNotes.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"

namespace devtools {
namespace {

class Sandbox : public testing::Test {
protected:
    // Has to come first in a test, since the other helpers use the scene name and the running game
    // that it sets.
    void Open(const std::string& name) {
        scene = name;
        game.emplace(TestApp::Options{.drawing = true, .scene = name});
        game->RunSeconds(0.1);
        game->drawsAll = false;
    }
    Ref<SceneObject> Part(const std::string& path) const { return Scenes::Root(scene)->FindChild(path); }
    Vector2 PixelsOf(const Ref<SceneObject>& object) const {
        return Camera::Main()->WorldToScreen(object->Position()).XY();
    }
    // The further step gives components that ask the pointer in OnFrame time to answer before the
    // test looks.
    void Click(const std::string& path) {
        game->Tap(PixelsOf(Part(path)));
        game->Step();
    }
    std::string TextOf(const std::string& path) const { return Part(path)->GetComponent<WorldText>()->Text(); }
    bool IsPlaying(const std::string& path) const {
        return Part(path)->GetComponent<ParticleSystem>()->ParticleCount() > 0;
    }
    // Writes a picture only where the environment variable LOOK names a folder: with LOOK=out the
    // effects scene goes to out/EffectSandbox.png.
    void Look() {
        if (const char* folder = std::getenv("LOOK")) game->WritePicture(folder + ("/" + scene + ".png"));
    }

    std::string scene;
    std::optional<TestApp> game;
};

TEST_F(Sandbox, FakeNotesExplodeByDistanceAndMood) {
    Open("FakeNoteSandbox");
    Click("Mood");
    EXPECT_EQ(TextOf("Mood"), "Mood Level: 2");
    const auto spawner = Part("Spawner")->GetComponent<FakeNoteSpawner>();
    spawner->StartSpawning();
    // The second start must not double the notes: three are expected after 3.6 seconds, also after
    // the spawner has been switched off and on.
    spawner->StartSpawning();
    game->RunSeconds(3.6);
    spawner->SetEnabled(false);
    spawner->SetEnabled(true);
    Look();
    const auto notes = Scenes::FindAll<FakeNote>(false);
    ASSERT_EQ(notes.size(), 3u);
    // Height above the button and the explosion it must give. A distance of exactly 1 is already
    // Good, no longer Perfect. The 2 at the end of the names is the mood level that the click has
    // set.
    const std::pair<float, const char*> cases[] = {{0.9f, "Perfect2"}, {1, "Good2"}, {3, "Miss2"}};
    for (size_t i = 0; i < notes.size(); ++i) {
        notes[i]->Object()->SetPosition(Vector2{0, Part("Button")->Position().y + cases[i].first});
        notes[i]->OnNoteClick();
        EXPECT_TRUE(Part(cases[i].second) && Part(cases[i].second)->IsActive()) << cases[i].second;
    }
    game->RunSeconds(2);
    EXPECT_TRUE(Scenes::FindAll<FakeNote>(false).empty() && !Part("Good2"));

    // A level beyond the explosions must fall back to the last one, hence Auto2.
    MoodManager::SetMoodLevel(4);  // it has only two explosions
    Part("AutoSpawner")->GetComponent<FakeNoteSpawner>()->StartSpawning();
    EXPECT_TRUE(game->RunUntil([&] { return Part("Auto2") != nullptr; }));
}

TEST_F(Sandbox, TheButtonCountsAStreakThroughItsBands) {
    Open("FakeNoteSandbox");
    // The lambda keeps its own streak between calls, so goals have to rise. After hit(4), hit(10)
    // clicks five times, waits a second for the earlier particles to die, and clicks the tenth
    // time; the result then shows that last click alone.
    auto hit = [&, streak = 0](int goal) mutable {
        for (; streak < goal - 1; ++streak) Click("Button");
        game->RunSeconds(1);
        Click("Button");
        ++streak;
        return std::vector{IsPlaying("Button/Combo0"), IsPlaying("Button/Combo1"), IsPlaying("Button/Combo2"),
                           IsPlaying("Button/Top1")};
    };
    EXPECT_THAT(hit(4), testing::ElementsAre(false, false, false, false));
    EXPECT_THAT(hit(10), testing::ElementsAre(true, true, false, true));
    EXPECT_THAT(hit(15), testing::ElementsAre(false, false, true, true));
    EXPECT_EQ(TextOf("Streak"), "x15");
    // A click on the streak's text counts as a miss: it empties the text and plays the sparks.
    Click("Streak");
    EXPECT_TRUE(TextOf("Streak").empty() && IsPlaying("Button/MissSparks"));
}

TEST_F(Sandbox, BackgroundsAndSwitchesAnswerTheirClicks) {
    Open("EffectSandbox");
    EXPECT_TRUE(Part("Early")->IsActive() && !Part("Late")->IsActive());
    game->RunSeconds(0.6);
    EXPECT_TRUE(!Part("Early")->IsActive() && Part("Late")->IsActive());
    for (const char* shown : {"Skies/warm", "Skies/deep", "Skies/calm"}) {
        Click("Switch");
        game->RunSeconds(0.6);
        EXPECT_EQ(Part("Skies")->GetAllInChildren<SpriteRenderer>().size(), 1u);
        EXPECT_TRUE(Part(shown)->IsActive());
    }
    Click("Transition");
    game->RunSeconds(2.6);
    // Between the covers there is a time with neither active; 2.6 seconds after the click falls
    // into it.
    EXPECT_FALSE(Part("Covers/First")->IsActive() || Part("Covers/Second")->IsActive());
    game->RunSeconds(0.4);
    EXPECT_EQ(Part("Covers")->GetAllInChildren<SpriteRenderer>().size(), 1u);
    EXPECT_TRUE(Part("Covers/Second")->IsActive());

    Click("Toggle");
    EXPECT_TRUE(Part("Toggle/On")->IsActive() && !Part("Toggle/Off")->IsActive());
    EXPECT_FALSE(Part("Lamp")->IsActive());
    Click("Activate");
    EXPECT_TRUE(Part("Lamp")->IsActive());
    Look();
    Click("Kill");
    EXPECT_FALSE(Part("Lamp")->IsActive());
    // Just one of the two may be active: the press on Kill also chose a quarter of the screen, and
    // the other objects were hidden.
    EXPECT_TRUE(Part("Quarters/Third")->IsActive() != Part("Quarters/Fourth")->IsActive());
    EXPECT_EQ(Part("AllCopies")->ChildCount(), 2);
    EXPECT_EQ(Part("RandomCopy")->Child(0)->ChildCount(), 2);
}

TEST_F(Sandbox, AHeldPadCountsThroughTheScreenInFrontOfIt) {
    Open("EffectSandbox");
    // Taken before the press and compared at the end, so that a burst which is not destroyed shows
    // up as extra components.
    const auto objects = Scenes::FindAll<Component>().size();
    game->Press(PixelsOf(Part("More")));
    // Moving a little while pressed must not end the hold.
    game->Move(PixelsOf(Part("More")) + Vector2{20, 0});
    // The press counts once, and an interval of 0.1 seconds fits three times into 0.38, which
    // makes the 4 expected below.
    game->RunSeconds(0.38);
    EXPECT_EQ(Part("Dimmed")->GetComponent<SpriteRenderer>()->color.a, 0.5f);
    game->Release();
    // Longer than the default fade of one second, so alpha is back at 1. The count must not grow
    // in this time.
    game->RunSeconds(1.2);
    EXPECT_EQ(TextOf("Count"), "4");
    EXPECT_EQ(Part("Dimmed")->GetComponent<SpriteRenderer>()->color.a, 1);
    EXPECT_EQ(Scenes::FindAll<Component>().size(), objects) << "the bursts have gone";
}

}  // namespace
}  // namespace devtools
