/*
 * Tests the star group and the difficulty tag on instances of their templates. For the group, Seen
 * turns the icons into a string of letters, and two event handlers write the order of the
 * animation into another, so that both can be compared as text. The tag is checked first with the
 * flag for its looks untouched, then with it on.
 */
#include "ui/songs/StarGroupUI.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/songs/DifficultyTag.h"

namespace songcards {
namespace {

// A letter for each icon in sight: s and c are lit, - is not.
std::string Seen(const Ref<StarGroupUI>& group) {
    std::string seen;
    const auto add = [&](const std::vector<Ref<Image>>& icons) {
        for (const auto& icon : icons) {
            // Hidden icons leave no letter, so "sss" and "sss---" tell whether the crown icons are
            // in sight.
            if (!icon->Object()->IsActive()) continue;
            const auto& name = icon->sprite->Name();
            seen += name == "ui/star" ? 's' : name == "ui/crown" ? 'c' : '-';
        }
    };
    add(group->Stars);
    add(group->Crowns);
    return seen;
}

TEST(StarGroupUI, ShowsWhatARunHasEarned) {
    TestApp app;
    const auto card = app.Instantiate<StarGroupUI>("parts/stars");
    const auto oneRow = app.Instantiate<StarGroupUI>("parts/stars");
    // Without crown icons the group puts its crowns on the stars. The icons taken from it are
    // hidden by hand, as it no longer reaches them.
    for (const auto& crown : std::exchange(oneRow->Crowns, {})) crown->Object()->SetActive(false);
    // Crown icons come in sight only with the third star, hence "ss-" but "sss---". In one row
    // crowns replace stars from the left, so 3 and 2 give "ccs"; 9 and 9 are cut to the icons
    // there are.
    const struct {
        int stars, crowns;
        std::string onCard, inOneRow;
    } cases[] = {{0, 0, "---", "---"},
                 {2, 0, "ss-", "ss-"},
                 {3, 0, "sss---", "sss"},
                 {3, 2, "ssscc-", "ccs"},
                 {9, 9, "sssccc", "ccc"}};
    for (const auto& [stars, crowns, onCard, inOneRow] : cases) {
        card->SetupStarIcons(stars, crowns);
        oneRow->SetupStarIcons(stars, crowns);
        EXPECT_EQ(Seen(card), onCard);
        EXPECT_EQ(Seen(oneRow), inOneRow);
    }
}

TEST(StarGroupUI, LightsOneAfterTheOther) {
    TestApp app;
    const auto group = app.Instantiate<StarGroupUI>("parts/stars");
    std::string heard;
    group->OnStarAppear.Add(app.Owner(), [&](int i) { heard += "s" + std::to_string(i); });
    group->OnCrownAppear.Add(app.Owner(), [&](int i) { heard += "c" + std::to_string(i); });
    const auto seconds = group->PlayAnimation(3, 1);
    // The steps run with the app's time, so nothing is lit right after the call.
    EXPECT_EQ(Seen(group), "---");
    // Three stars and a crown make four equal intervals, and 0.4 of the whole is 1.6 of them: the
    // steps at 0 and 1 have run, the one at 2 has not.
    app.RunSeconds(seconds * 0.4);
    EXPECT_EQ(heard, "s0s1");
    EXPECT_EQ(group->Stars[1]->Object()->ChildCount(), 1);  // a ring opens
    app.RunSeconds(seconds * 0.6 + 0.1);
    EXPECT_EQ(heard, "s0s1s2c0");
    EXPECT_EQ(Seen(group), "sssc--");
    EXPECT_EQ(group->Stars[1]->Object()->ChildCount(), 0);
}

TEST(DifficultyTag, LightsStringsAndRepeatsNothing) {
    TestApp app;
    const auto tag = app.Instantiate<DifficultyTag>("parts/difficulty");
    const auto song = [](std::string difficulty) {
        auto made = MakeShared<songs::ConfigSongDataItem>();
        made->difficulty = std::move(difficulty);
        return made;
    };
    const auto strings = tag->Object()->FindChild("Strings")->GetComponent<Image>();
    tag->Initialize(song("Hard"));
    EXPECT_EQ(strings->sprite->Name(), "ui/difficulty_3");
    EXPECT_EQ(tag->Object()->GetInChildren<Label>()->Text(), "Hard");
    // A difficulty without strings to show still keeps its tag.
    tag->Initialize(song("Moonlit"), song("Hard"));
    EXPECT_TRUE(tag->Object()->IsActive() && !strings->Object()->IsActive());
    // The tag hides when the song before has the same difficulty, and when its own is empty.
    for (const auto& [difficulty, before] : {std::pair{"Hard", "Hard"}, {"", "Hard"}}) {
        tag->Initialize(song(difficulty), song(before));
        EXPECT_FALSE(tag->Object()->IsActive()) << difficulty;
    }

    config::SongDifficultyConfig looks;
    // Entry 2 is the one "Hard" reads, as the red title below shows.
    looks.songTagConfigData[2].titleColor = "#FF0000";
    app::Singleton::FeatureConfig()->SongDifficulty.Set(true, looks);
    tag->Initialize(song("Hard"));
    EXPECT_EQ(tag->Object()->GetInChildren<Label>()->color, Color::Red);
    const auto surface = tag->Object()->FindChild("Surface");
    EXPECT_TRUE(surface->IsActive());
    EXPECT_EQ(surface->GetComponent<Image>()->color, Color::FromHtml("#FA7A40"));
    // The same tag has just shown its surface and the flag is still on, so this checks that the
    // surface is hidden again.
    tag->Initialize(song("Moonlit"));
    EXPECT_FALSE(surface->IsActive());
}

}  // namespace
}  // namespace songcards
