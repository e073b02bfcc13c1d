// Callers give a song's id as a number or as a text; every sink gets it as a text.
#pragma once
#include "analytics/Room.h"
#include "app/kit/AnalyticsMiddlewarePipeline.h"
#include "engine/base/Value.h"

namespace analytics {

class SongAnalyticMiddleware : public app::IAnalyticMiddleware {
public:
    void Process(const std::string&, app::AnalyticsParameters& parameters) override {
        if (auto* id = parameters.Find("song_id")) *id = id->ToText();
    }
};

}  // namespace analytics
