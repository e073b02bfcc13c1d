// Whatever hasty fingers do, on a phone that is put away and turned meanwhile: somebody calm then finds the way home,
// and from there into a song.
#include "app/journeys/Phone.h"
#include "engine/device/Device.h"
#include "engine/draw/Screen.h"

namespace app {
namespace {

// Joins the entries that are neither Info nor Warning, one to a line. An empty result means there
// were none, and a failed comparison with "" prints the very texts that broke it.
std::string Errors(const LogLines& lines) {
    std::string errors;
    for (const auto& entry : lines.Entries())
        if (entry.kind != LogKind::Info && entry.kind != LogKind::Warning) errors += entry.text + "\n";
    return errors;
}

class Mishaps : public testing::Test, protected Phone {
protected:
    // Screen comes first, because Device is given the size that Screen reports back.
    static void Resize(Vector2 size) {
        Screen::Pretend(static_cast<int>(size.x), static_cast<int>(size.y));
        Device().SetScreen(Screen::Width(), Screen::Height());
    }
    // Fingers everywhere, mostly faster than any screen, for some minutes.
    void Hurry(RandomSource& chance) {
        const Vector2 sizes[] = {{540, 1170}, {540, 960}, {768, 1024}, {1170, 540}};
        for (int i = 0; i < 300 && !App::HasQuit(); ++i) {
            // Read anew in each round, since a Resize in an earlier one changes where a finger can
            // land.
            const auto size = Vector2(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()));
            const Vector2 place(chance.Float(0, size.x), chance.Float(0, size.y));
            // 0 to 4 goes back, 5 to 7 pauses and resumes, 8 alone changes the size, and
            // everything from 9 on taps.
            const int act = chance.Int(0, 100);
            if (act < 5) {
                app->Back();
            } else if (act < 8) {
                App::PauseApp(true);
                App::PauseApp(false);
            } else if (act < 9) {
                Resize(chance.Pick(sizes));
            } else {
                for (int tap = chance.Int(1, 3); tap > 0; --tap) app->Tap(place);
            }
            app->RunSeconds(chance.Float(0, chance.Chance(0.1f) ? 4 : 0.4f));
        }
    }
    bool StartsASong() {
        for (const auto& card : Scenes::FindAll<songcards::SongCardUGUI>(false)) {
            const auto button = card->Object()->FindChild("Hanging/Play");
            const float height = button ? PlaceOf(button).y : 0;
            // A card without the button has height 0 and drops out here as well. The first card
            // within the range decides: if its song does not start, no other is tried.
            if (height < 300 || height > 700) continue;
            Tap(button);
            return WaitForSong();
        }
        return false;
    }
    // Then somebody calm takes the phone, reads what the screen says, and wants to go home.
    bool FindsHome() {
        Resize({540, 1170});
        // At most 60 rounds of 1.5 seconds, so 90 seconds of app time, with one step towards home
        // in each.
        for (int i = 0; i < 60; ++i) {
            app->RunSeconds(1.5);
            if (Find(Localization::Get("367"))) {
                app->Back();
            } else if (TapText("song.leave.yes") || TapText("endless.no")) {
            } else if (IsAt("ResultUI")) {
                TapPart("ResultUI", "Canvas/Parts/Ways/Home");
            } else if (IsAt("MergeSceneUI_3")) {
                return true;
            } else {
                app->Back();
            }
        }
        return false;
    }
};

TEST_F(Mishaps, HastyFingersNeverLockAnybodyOut) {
    for (const int seed : {1, 2, 3, 4}) {
        SCOPED_TRACE(seed);
        // Seeds 1 to 3 know the game already; 4 leaves no remainder and starts without that.
        if (seed % 4) KnowTheGame();
        TurnOn();
        const LogLines lines;
        RandomSource chance(seed);
        Hurry(chance);
        // Hurry ends early once the app has quit, and FindsHome needs a running one.
        if (App::HasQuit()) TurnOn();
        EXPECT_TRUE(FindsHome());
        EXPECT_TRUE(StartsASong());
        EXPECT_EQ(Errors(lines), "");
        TurnOff();
    }
}

}  // namespace
}  // namespace app
