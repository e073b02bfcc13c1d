// What the tests of ads share: the services that a screen would find, with videos, and ears on the bus and on
// analytics.
#pragma once
#include <gtest/gtest.h>

#include "ads/AdHelper.h"
#include "ads/testing/VideosForTests.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "engine/data/Settings.h"
#include "player/profile/PlayerDataService.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace ads {

// The base for tests of ads. Its members are built before the constructor's body runs, so game is
// there to own the listeners. Messages and analytics events pile up as text in heard and events,
// in the order they arrive, and tests compare that text.
class AdsTest : public testing::Test {
protected:
    AdsTest() {
        // Kept across scenes, so that a test which opens another scene still has them.
        for (const char* service : {"services/scenes_root", "services/view_stack", "services/audio", "services/ads"})
            Scenes::KeepAcrossScenes(Instantiate(service));
        app::MessageBus::Instance()->Initialize();
        for (const int number :
             {2007, 2012, 2013, 2023, 2024, 2025, 2026, 2027, 2034, 2042, 2043, 2072, 2073, 2157, 2162})
            app::MessageBus::Subscribe(
                app::MessageBusType{number},
                {game.Owner(), [this, number](const app::Message& message) {
                     // A message without data is noted as its bare number, one with data as
                     // number, colon and text.
                     heard.push_back(ToText(number) + (message.data ? ":" + message.data.ToText() : ""));
                 }});
        // Analytics is heard through the log: only lines with the analytics tag are kept, and Init
        // below is given that same tag.
        app::LogV2::OnLogCallback.Add(game.Owner(), [this](LogKind, const std::string& tag, const std::string& line) {
            if (tag == app::LogV2Type::EVENT_ANALYTICS) events.push_back(line);
        });
        app::LogV2::Init(app::LogV2::Tags{app::LogV2Type::EVENT_ANALYTICS}, true);
    }
    // Undoes a clock that a test may have put in place, so that it does not reach into the next
    // test.
    ~AdsTest() override { WallClock::Use({}); }

    // A reference to the config that the code under test reads, so a test can change a value in
    // place.
    static config::GameConfigFirebase& Remote() { return *config::ConfigManager::Instance()->configsFrb; }
    static Ref<player::PlayerDataService> Profile() { return player::PlayerDataService::Instance(); }
    static std::string Popup() { return navigation::SV_Root::Instance()->CurrentPopup(); }
    // Enters the profile in a test by adding a model to the controller's list. The data goes into
    // both fields that can hold it, and the returned model is the listed one, so later changes to
    // it count.
    static Shared<config::AbTestModel> Join(const std::string& test, const std::string& data = "") {
        const auto model = MakeShared<config::AbTestModel>();
        model->abName = test;
        model->listData = {data};
        model->dataJsonStr = data;
        config::AbtestController::Instance()->listAllAbtestModel.push_back(model);
        return model;
    }

    void Watch(TypeReward type, const std::string& placement = "test") {
        AdHelper::ShowRewardedVideoAds(type, "test", placement);
        // Lets 1.1 seconds of game time pass, so that a test can ask for the outcome straight
        // after the call.
        game.RunSeconds(1.1);
    }
    void ClosePopup() {
        navigation::SV_Root::Instance()->Close();
        game.RunSeconds(0.6);
    }
    // The messages since the last question, but for those that come with every video: "2012 2024:ContinueGame".
    std::string Heard() {
        // Only these exact texts are dropped; "2072:False", for instance, stays and shows up in
        // the answer.
        std::erase_if(heard, [](const std::string& each) { return each == "2072:True" || each == "2027"; });
        // The exchange empties the list, so each call starts from nothing.
        return engine::Join(std::exchange(heard, {}), " ");
    }
    // The events of exactly that name, with their parameters.
    std::vector<std::string> Events(const std::string& name) const {
        std::vector<std::string> lines;
        // The name is what stands before the first colon, compared whole: "video" does not find
        // "video_show:1". A line without a colon is compared in full.
        for (const auto& line : events)
            if (line.substr(0, line.find(':')) == name) lines.push_back(line);
        return lines;
    }

    TestApp game;
    std::vector<std::string> heard, events;
};

}  // namespace ads
