// A board without a scene around it, to try a packaged theme or a few components on:
//
//     const auto theme = PutOn<ThemeRock>("rockconcert");
//     const auto cloud = Build<CloudsMove>(R"({ "template": "themes/parts/cloud" })");
//     Star(1);
#pragma once
#include "app/MessageBus.h"
#include "gameplay/testing/TestBoard.h"
#include "themes/Room.h"

namespace themes {

class ThemeBoard : public gameplay::TestBoard {
public:
    ThemeBoard() { app::MessageBus::Instance()->Initialize(); }

    template <class T>
    Ref<T> PutOn(const std::string& name) {
        if (shown) Destroy(shown);
        shown = Instantiate("themes/" + name, core->Object()->FindChild("Camera/Themes"));
        app.Step();
        return shown->GetInChildren<T>(true);
    }
    template <class T>
    Ref<T> Build(const std::string& json) {
        const Ref<SceneObject> root = BuildTree(ReadJson(json).value(), "test");
        World::Get().Begin(*root, nullptr);
        return root->GetInChildren<T>(true);
    }

    void Announce(app::MessageBusType type, const Value& data) {
        app::MessageBus::Announce({type, data});
        app.Step();
    }
    void Mood(int mood) { Announce(app::MessageBusType::MoodChange, mood); }
    void Star(int star) { Announce(app::MessageBusType::ActionPhaseBG, star); }

    // "010": which of them are shown.
    static std::string Active(const std::vector<Ref<SceneObject>>& objects) {
        std::string text;
        for (const auto& each : objects) text += each->IsActive() ? '1' : '0';
        return text;
    }
    static void JoinTest(const std::string& name, const std::string& data = "");

    Ref<SceneObject> shown;
};

}  // namespace themes
