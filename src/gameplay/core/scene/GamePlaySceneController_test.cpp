#include "gameplay/core/scene/GamePlaySceneController.h"

#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/data/Localization.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/scene/SongScene.h"
#include "gameplay/core/scene/UIEndLessModePopup.h"
#include "gameplay/effects/StarCrownManager.h"
#include "songs/Session.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace gameplay {
namespace {

using app::Message;
using app::MessageBus;
using app::MessageBusType;
using navigation::SceneManager;

class SongSceneTest : public testing::Test, protected SongScene {
protected:
    SongSceneTest() {
        MessageBus::Instance()->Subscribe(MessageBusType::OnChangeScene, {app.Owner(), [this](const Message& message) {
                                                                              opened.push_back(message.data.ToText());
                                                                          }});
        GamePlaySceneController::OnLoadingInfoUpdated.Add(app.Owner(),
                                                          [this](float percent, const std::string& text, bool isError) {
                                                              this->percent = percent;
                                                              shown = text;
                                                              hasFailed = isError;
                                                          });
    }
    void Begin() {
        ASSERT_TRUE(Open());
        app.RunSeconds(1.2);
        TapStartTile();
        ASSERT_TRUE(core->isPlaying);
    }
    // A touch on what says this.
    bool TapText(const std::string& key) {
        const auto text = Localization::Get(key);
        for (const auto& label : Scenes::FindAll<Label>()) {
            if (label->Text() != text) continue;
            const auto canvas = Canvas::Of(label->Object());
            const auto place = label->GetComponent<RectTransform>()->WorldCenter();
            app.Tap(canvas->SeenBy()->WorldToScreen(WithZ(place, 0)).XY());
            return true;
        }
        return false;
    }
    bool IsResultAsked() const { return std::ranges::count(opened, "ResultUI") > 0; }

    std::vector<std::string> opened;
    float percent = -1;
    std::string shown;
    bool hasFailed = false;
};

TEST_F(SongSceneTest, ASongIsPlayedFromItsCardToTheResult) {
    const LogLines lines;
    int starts = 0;
    MessageBus::Instance()->Subscribe(MessageBusType::StartSong, {app.Owner(), [&](const Message&) { ++starts; }});
    Begin();
    EXPECT_EQ(percent, 100);
    for (int pass = 0; pass < 3; ++pass) {
        SCOPED_TRACE(pass);
        EXPECT_EQ(core->currentLoop, pass);
        EXPECT_FLOAT_EQ(core->CurrentScale(), 1 + 0.25f * static_cast<float>(pass));
        ASSERT_TRUE(PlayPass());
        EXPECT_FALSE(core->isEnded) << *GamePlaySceneController::reasonGameLose;
        if (pass == 0) {
            ASSERT_TRUE(app.RunUntil([&] { return play->IsEndLessPopupShowing(); }));
            EXPECT_TRUE(TapText("endless.yes"));
            EXPECT_FALSE(play->IsEndLessPopupShowing());
        }
        app.RunUntil([&] { return core->isPlaying || IsResultAsked(); });
    }
    EXPECT_EQ(Counter::perfect, Counter::tile_hit);
    EXPECT_EQ(starts, 1);
    EXPECT_TRUE(IsResultAsked());
    play->EndGame("twice", false);
    EXPECT_EQ(lines.Count("song_result: "), 1);
}

}  // namespace
}  // namespace gameplay
