/*
 * Checks order, retries, failure and deadlock with small loaders that write what happens to them
 * into one string. A letter stands for an attempt, a plus for completion, brackets for an error,
 * and the fixture adds the two events. Comparing that string checks the whole sequence at once.
 * The last test runs a real loader instead and looks at the data it brings.
 */
#include "start/EnhanceLoadingController.h"

#include "app/registry/Singleton.h"
#include "assets/loading/AddressablesLoader.h"
#include "engine/testing/TestApp.h"
#include "gameplay/effects/moods/DynamicMoodchangeDataManager.h"
#include "gameplay/effects/moods/DynamicMoodchangeLoader.h"

namespace app {
namespace {

Static<std::string> loadingStory;

// Is ready at its attempt of this number.
template <char Name, int ReadyAt>
class TriedLoader : public ILoadingOperation {
public:
    std::string Id() const override { return {Name}; }
    float TimeoutSeconds() const override { return 1; }
    int MaxRetryCount() const override { return 2; }
    Task<> LoadAsync(CancelToken) override {
        ++attempts;
        *loadingStory += Name;
        return ReadyTask();
    }
    // With two retries there are three attempts, so a ReadyAt of 4 is never reached and each
    // attempt runs into its limit of one second.
    bool IsReadyToComplete() const override { return attempts >= ReadyAt; }
    void OnComplete() override { *loadingStory += "+"; }
    void OnError(const std::exception& error) override { *loadingStory += "(" + Id() + ": " + error.what() + ")"; }

private:
    int attempts = 0;
};

class LoadingOperations : public testing::Test {
protected:
    LoadingOperations() {
        controller.OnPreGameplayLoadingCompleted.Add(app.Owner(), [] { *loadingStory += " play "; });
        controller.OnAllLoadingCompleted.Add(app.Owner(), [] { *loadingStory += " all"; });
    }
    // Hands back the finished task, so that a test can get at its exception through Result.
    Task<> Run() {
        const auto run = controller.LoadAllAsync();
        EXPECT_TRUE(app.RunUntil([&] { return run.Done(); }));
        return run;
    }
    TestApp app;
    EnhanceLoadingController controller;
};

TEST_F(LoadingOperations, WaitForWhatTheyNeedAndLetPlayBeginWithoutTheRest) {
    using A = TriedLoader<'a', 2>;
    using B = TriedLoader<'b', 1>;
    controller.RegisterLoader<A>(true);
    controller.RegisterLoader<B>(false, {typeid(A)});
    Run();
    // The first attempt of a times out and the second is ready. Play begins as soon as a has
    // ended, before b, which is not needed for it.
    EXPECT_EQ(*loadingStory, "aa+ play b+ all");
    EXPECT_EQ(controller.GetIdFromType(typeid(B)), "b");
    EXPECT_EQ(controller.GlobalProgress(), 1);
}

TEST_F(LoadingOperations, ThatFailForGoodTakeTheirDependentsAlong) {
    using A = TriedLoader<'a', 4>;
    using B = TriedLoader<'b', 1>;
    controller.RegisterLoader<A>(false);
    controller.RegisterLoader<B>(true, {typeid(A)});
    Run();
    // Play begins although b was needed for it, because skipped counts as ended. The two blanks
    // come from " play " and " all" meeting.
    EXPECT_EQ(*loadingStory, "aaa(a: Timeout on a)(b: Dependency failed: a) play  all");
    EXPECT_EQ(controller.StatusOf(typeid(A)), TaskStatus::Skipped);
    EXPECT_EQ(controller.GlobalProgress(), 0.5f);
}

TEST_F(LoadingOperations, ThatWaitForEachOtherFailTheRun) {
    using A = TriedLoader<'a', 1>;
    using B = TriedLoader<'b', 1>;
    // The refused registration leaves nothing behind, so b can be registered again below. A circle
    // can only arise by registering a type a second time, as a is here.
    EXPECT_THROW(controller.RegisterLoader<B>(true, {typeid(A)}), std::logic_error);
    controller.RegisterLoader<A>(true);
    controller.RegisterLoader<B>(true, {typeid(A)});
    controller.RegisterLoader<A>(true, {typeid(B)});
    EXPECT_THROW(Run().Result(), std::runtime_error);
    // Neither loader was even started.
    EXPECT_EQ(*loadingStory, "");
}

TEST_F(LoadingOperations, BringTheSoundsOfMoodsWithTheirLevels) {
    const auto sounds = gameplay::DynamicMoodchangeDataManager::Instance();
    // Before loading there is not even a fallback; afterwards a name without a table of its own
    // gets it, as "Thunder" does.
    EXPECT_FALSE(sounds->GetDataByName("Water"));
    Singleton::AddressablesLoader->Initialize();
    controller.RegisterLoader<gameplay::DynamicMoodchangeLoader>(false);
    Run();
    const auto water = sounds->GetDataByName("Water"), fallback = sounds->GetDataByName("");
    ASSERT_TRUE(water && fallback);
    EXPECT_NE(water, fallback);
    EXPECT_EQ(sounds->GetDataByName("Thunder"), fallback);
    for (const auto& table : {water, fallback})
        for (const auto& [mood, sound] : table->SoundStage) EXPECT_LT(sound.Average_dBs, -10) << mood;
}

}  // namespace
}  // namespace app
