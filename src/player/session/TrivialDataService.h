// A tiny file of counters by event name, as plain JSON.
#pragma once
#include "app/Singletons.h"
#include "player/Room.h"

namespace player {

struct TrivialDataModel {
    std::optional<Dictionary<std::string, int>> _eventSampling;

    Dictionary<std::string, int>& EventSampling() {
        return _eventSampling ? *_eventSampling : _eventSampling.emplace();
    }
    static void Describe(TypeBuilder<TrivialDataModel>& t);
};

class TrivialDataService : public app::SingletonMono<TrivialDataService> {
public:
    TrivialDataModel& Data();  // read at the first use
    void InitData();
    void ShouldSave() { needSave = true; }
    void Save();  // when somebody has said that it should

    static void Describe(TypeBuilder<TrivialDataService>& t);

private:
    std::optional<TrivialDataModel> _data;
    bool needSave = false;
};

}  // namespace player
