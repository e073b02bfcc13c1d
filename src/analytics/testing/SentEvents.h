// Keeps the events that take the sink path from now on, as the sinks get them, but for the identity keys:
//
//     SentEvents sent;
//     AnalyticsHelper::LogQuestClick(3, 1, "Mainmenu", 0.5f);
//     EXPECT_EQ(sent.Take(), "quest_click(quest_id=3 reward_pack_no=1 category='Mainmenu' progression=0.5f ...)");
//
// Texts stand in quotes, floats end in f and 64-bit numbers in L. The list form arrives with the next frame.
#pragma once
#include "analytics/AnalyticsHelper.h"
#include "app/kit/AnalyticsMiddlewarePipeline.h"
#include "engine/base/Text.h"

namespace analytics {

class SentEvents {
public:
    struct Sent {
        std::string name;
        AnalyticsHelper::Parameters parameters;
    };

    SentEvents() { AnalyticsHelper::MiddleWarePipeline().Use(recorder); }

    std::vector<Sent>& All() { return recorder->events; }
    std::vector<std::string> Names() const {
        std::vector<std::string> names;
        for (const auto& event : recorder->events) names.push_back(event.name);
        return names;
    }
    // The last one of that name; no parameters when there is none.
    AnalyticsHelper::Parameters Last(const std::string& name) const {
        AnalyticsHelper::Parameters found;
        for (const auto& event : recorder->events)
            if (event.name == name) found = event.parameters;
        return found;
    }
    // All since the last question.
    std::string Take() {
        std::vector<std::string> lines;
        for (const auto& event : std::exchange(All(), {}))
            lines.push_back(event.name + "(" + Show(event.parameters) + ")");
        return Join(lines, " ");
    }

    static std::string Show(const AnalyticsHelper::Parameters& parameters) {
        return Each(parameters, [](const Value& value) {
            if (value.Is<std::string>()) return "='" + value.ToText() + "'";
            return "=" + value.ToText() + Kind(value);
        });
    }
    // Without the values; texts have no mark: "song_id song_order:i song_playtime:f".
    static std::string Shape(const AnalyticsHelper::Parameters& parameters) {
        return Each(parameters, [](const Value& value) {
            return value.Is<std::string>() ? "" : ":" + (value.Is<int>() ? "i" : Kind(value));
        });
    }

private:
    struct Recorder : app::IAnalyticMiddleware {
        void Process(const std::string& name, app::AnalyticsParameters& parameters) override {
            events.push_back({name, parameters});
        }
        std::vector<Sent> events;
    };

    static std::string Kind(const Value& value) {
        return value.Is<int>() ? "" : value.Is<float>() ? "f" : value.Is<int64_t>() ? "L" : "?";
    }
    static std::string Each(const AnalyticsHelper::Parameters& parameters,
                            const std::function<std::string(const Value&)>& behindKey) {
        std::vector<std::string> parts;
        for (const auto& [key, value] : parameters)
            if (key != "cor_device_id" && key != "cor_id") parts.push_back(key + behindKey(value));
        return Join(parts, " ");
    }

    Shared<Recorder> recorder = MakeShared<Recorder>();
};

}  // namespace analytics
