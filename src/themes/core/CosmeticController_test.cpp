/*
 * Runs the cosmetic controller on a test board and checks which theme ends up there, what
 * listeners hear and what happens when loading fails. The themes come from the packaged data plus
 * a folder of cases beside the tests. The fixture's handlers append a word to one string for each
 * event, so comparing that string checks the number and the order of events at once. Loading takes
 * time, so the tests start something, let the app run for a while and only then look.
 */
#include "themes/core/CosmeticController.h"

#include <filesystem>

#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/data/Files.h"
#include "engine/data/PackagedRoots.h"
#include "gameplay/testing/TestBoard.h"
#include "themes/core/ThemeController.h"
#include "themes/core/ThemeLoaders.h"

namespace themes {
namespace {

using gameplay::LoadingStatus;

// OCEAN can be had from a server; PANDA, too, but it has a gap.
struct RemoteThemes {
    RemoteThemes() {
        std::string roots = std::filesystem::path(__FILE__).parent_path() / "cases";
        for (const auto& root : PackagedRoots()) roots += ":" + root;
        setenv("GAME_DATA", roots.c_str(), 1);
        // The roots have to be searched again after the variable has changed, here and in the
        // destructor; otherwise the folder of cases would not be found now, or would still be in
        // use for later tests.
        Files::FindPackagedAgain();
    }
    ~RemoteThemes() {
        unsetenv("GAME_DATA");
        Files::FindPackagedAgain();
    }
};

// The order of the bases matters: they are built from left to right and torn down in reverse, so
// the extra roots are in place before the board is made and go only after it. The board's core
// also exists by the time the constructor looks up the parent.
class Themes : public testing::Test, protected RemoteThemes, protected gameplay::TestBoard {
protected:
    Themes() : parent(core->Object()->FindChild("Camera/Themes")) {
        cosmetics = core->Object()->AddComponent<CosmeticController>();
        cosmetics->themesParent = parent;
        cosmetics->OnFinish.Add(app.Owner(), [this] { heard += "finish "; });
        cosmetics->OnError.Add(app.Owner(), [this](const std::string&) { heard += "error "; });
    }
    void Load(const std::string& themeId) {
        player::GlobalService::Instance()->actionPhaseThemes = themeId;
        cosmetics->StartLoadCosmetic();
        app.RunSeconds(0.2);
    }
    // Takes the start tile from the loaded template itself, not from a copy on the board, so the
    // controller meets the gap when it loads the default theme later.
    static void BreakDefault() { DefaultTheme()->tileStart = nullptr; }
    static Ref<ThemeController> DefaultTheme() {
        return Assets::Load<Template>("themes/default")->Root()->GetComponent<ThemeController>();
    }

    Ref<SceneObject> parent;
    Ref<CosmeticController> cosmetics;
    std::string heard;
};

TEST_F(Themes, TheSongsThemeComesOntoTheBoardOnce) {
    EXPECT_FALSE(cosmetics->GetTileSet().tileStart);
    player::GlobalService::Instance()->actionPhaseThemes = "DEFAULT";
    // Naming a theme is not enough; it becomes ready only through StartLoadCosmetic.
    EXPECT_FALSE(cosmetics->IsThemesReady());
    Load("DEFAULT");
    EXPECT_TRUE(cosmetics->IsThemesReady());
    EXPECT_EQ(heard, "finish ");
    EXPECT_EQ(cosmetics->themeProgress, 1);
    // The second round is the one that counts: if ApplyThemes did not take away the theme before
    // it, two would be found.
    for (int i = 0; i < 2; ++i) {
        cosmetics->ApplyThemes();
        EXPECT_EQ(parent->GetAllInChildren<ThemeController>(true).size(), 1);
    }
    EXPECT_TRUE(cosmetics->GetTileSet().tileStart);
}

TEST_F(Themes, WhatDoesNotComeGivesWayToTheDefault) {
    struct {
        std::string theme;
        bool isDefaultBroken;
        std::string heard;
        bool isBackground;
    } cases[] = {
        {"OCEAN", false, "finish ", false}, {"PANDA", false, "finish ", false}, {"POPULAR", false, "finish ", false},
        {"NOSUCH", false, "finish ", true}, {"POPULAR", true, "error ", false}, {"NOSUCH", true, "error ", true},
    };
    // The broken cases stand last because nothing in the loop mends the default theme again.
    // NOSUCH is the one id expected to load as a background, and a failure of the default must be
    // told once, not once for each theme that failed.
    for (const auto& [theme, isDefaultBroken, expected, isBackground] : cases) {
        if (isDefaultBroken) BreakDefault();
        heard.clear();
        Destroy(cosmetics);
        // A new controller for each case, since IsLoadCosmetic and IsThemesReady would otherwise
        // carry over from the case before. Its events are new as well, so the handlers are added
        // again.
        cosmetics = core->Object()->AddComponent<CosmeticController>();
        cosmetics->themesParent = parent;
        cosmetics->OnFinish.Add(app.Owner(), [this] { heard += "finish "; });
        cosmetics->OnError.Add(app.Owner(), [this](const std::string&) { heard += "error "; });
        Load(theme);
        EXPECT_EQ(heard, expected) << theme;
        EXPECT_EQ(cosmetics->IsLoadCosmetic(), isBackground) << theme;
        EXPECT_EQ(cosmetics->IsThemesReady(), !isDefaultBroken) << theme;
    }
}

TEST_F(Themes, AThemeOfTheShopReplacesTheOneOnTheBoard) {
    Load("DEFAULT");
    cosmetics->ApplyThemes();
    // Asks as the shop does, applies the theme as soon as it comes and returns what was heard. The
    // two checks on the board also hold after a failure, when the earlier theme has to stay.
    const auto try_ = [&](const std::string& theme) {
        heard.clear();
        const CosmeticController::LoaderCallback complete(app.Owner(), [&, theme](const Ref<IThemeLoader>& loader) {
            cosmetics->ApplyThemesByThemeLoader(loader, theme);
            heard += loader->ThemeId();
        });
        const CosmeticController::LoaderCallback error(app.Owner(), [&](const Ref<IThemeLoader>&) { heard += "none"; });
        cosmetics->StartLoadThemeFromShop(theme, complete, error, {});
        app.RunSeconds(0.2);
        EXPECT_EQ(parent->GetAllInChildren<ThemeController>(true).size(), 1) << theme;
        EXPECT_TRUE(cosmetics->dataTheme) << theme;
        return heard;
    };
    EXPECT_EQ(try_("OCEAN"), "themes/ocean");
    EXPECT_EQ(try_("POPULAR"), "none");
    EXPECT_TRUE(cosmetics->IsThemesReady());
    // Unlike POPULAR, which ends in the error callback, NOSUCH completes with the default theme.
    // OnFinish is heard first, then the shop's callback with the id of the loader that really
    // came.
    EXPECT_EQ(try_("NOSUCH"), "finish themes/default");
}

TEST_F(Themes, AThemeOfTheStoreTellsItsFailuresUntilItIsDisposed) {
    const auto loader = MakeShared<Resources2ThemeLoader>("themes/nosuch");
    const auto hear = [this](const Ref<IThemeLoader>& failed) { heard += failed->ThemeId() + " "; };
    loader->SetError({app.Owner(), hear});
    for (int time = 0; time < 3; ++time) {
        // Disposed before the third start: the first two starts each report the failure, the third
        // reports nothing, and the state stays Error.
        if (time == 2) loader->Dispose();
        loader->StartLoad();
        app.RunSeconds(0.2);
    }
    EXPECT_EQ(heard, "themes/nosuch themes/nosuch ");
    EXPECT_EQ(loader->State(), LoadingStatus::Error);
}

TEST_F(Themes, ABackgroundThatDoesNotComeInTimeIsGivenUp) {
    BreakDefault();
    cosmetics->LoadCosmetic("NOSUCH");
    app.RunSeconds(0.2);
    EXPECT_EQ(heard, "error ");
    const LogLines log;
    cosmetics->RunRoutine(cosmetics->WaitForTimeOut());
    // Four waits of half a minute take about 120 seconds. Running for 150 leaves time to spare, so
    // a count of 4 shows that the routine stops by itself.
    app.RunSeconds(150, 0.1);
    EXPECT_EQ(log.Count("LOAD COSMETIC timer out"), 4);
    EXPECT_FALSE(cosmetics->IsThemesReady());
    cosmetics->ResetProgress();
    EXPECT_EQ(cosmetics->themeProgress, 0);
}

TEST_F(Themes, AChorusThatCannotBeHadIsTold) {
    // With IsEnableBackground true, LoadChorus would return before it starts a loader and there
    // would be no error to count.
    app::Singleton::FeatureConfig()->FeverMode.Set(true, {.IsEnableBackground = false});
    // Set on the template before loading, so that the theme applied from it asks for a chorus that
    // cannot be found.
    DefaultTheme()->chorusId = static_cast<gameplay::ChorusVFXId>(7);
    const LogLines log;
    Load("DEFAULT");
    cosmetics->ApplyThemes();
    app.RunSeconds(0.2);
    EXPECT_EQ(log.Count("Chorus 7 load error"), 1);
}

TEST_F(Themes, KnownThemesAreKnownHoweverTheyAreWritten) {
    // Spaces around a name and its case do not matter, but the rest must match in full: DEFAULT3
    // fails although it begins with a known name.
    for (const auto* name : {"DEFAULT", " default2", "kesh77 ", "SODAPOP"}) EXPECT_TRUE(cosmetics->IsThemeValid(name));
    for (const auto* name : {"", "NORMAL", "DEFAULT3"}) EXPECT_FALSE(cosmetics->IsThemeValid(name));
}

}  // namespace
}  // namespace themes
