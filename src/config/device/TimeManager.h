// The game's "now", for daily songs, schedules and the like. It reads the device's clock once, when it is made, and
// then goes by real time alone, so setting the device's clock changes nothing. It ends with its scene; the next one
// reads the device's clock again. The server's clock is another: see GlobalService.
//
// Tests that jump the WallClock set GameTime and UtcGameTime too.
#pragma once
#include "app/Singletons.h"
#include "config/Room.h"
#include "engine/base/DateTime.h"

namespace config {

class TimeManager : public app::SingletonMono<TimeManager> {
public:
    DateTime GameTime() const { return gameTime.AddSeconds(Time::Real() - timeSinceGotUserTime); }  // local
    DateTime UtcGameTime() const { return utcGameTime.AddSeconds(Time::Real() - timeSinceGotUserUtcTime); }
    DateTime GetGameTime() const { return GameTime(); }
    DateTime GetUtcGameTime() const { return UtcGameTime(); }
    void SetGameTime(DateTime time);
    void SetUtcGameTime(DateTime time);
    DateTime GetEndOfDay() const;  // 23:59:59.999

    Event<DateTime> OnNewDay;  // nobody raises it

    void OnCreate() override;
    static void Describe(TypeBuilder<TimeManager>& t);

private:
    DateTime gameTime, utcGameTime;
    double timeSinceGotUserTime = 0, timeSinceGotUserUtcTime = 0;  // Time::Real when they were set
};

// What the cloud function of that name answers.
struct GetTimeServer {
    int result_code = 0;
    std::int64_t server_time = 0;
    static void Describe(TypeBuilder<GetTimeServer>& t);
};

// Finds out whether the internet can be reached.
class PingInternetConnected : public Component {
public:
    Routine CheckInternetConnection(Callback<bool> result);
    static void Describe(TypeBuilder<PingInternetConnected>& t);
};

}  // namespace config
