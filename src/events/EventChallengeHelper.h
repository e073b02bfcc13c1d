// What the challenges have in common: their kinds, the states of their schedules, and how many are switched on. The
// home has the tab "Events" while there is at least one.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/Event.h"
#include "events/Room.h"

namespace events {

enum class EventChallengeType : int { WeeklyChallenge = 0, SongChallenge = 1 };
enum class EventChallengeCardState : int { Locked = -1, Unlocked = 0, TimeLocked = 1, UnlockedWithTimeDuration = 2 };
enum class EventTimeStatus : int { NotStarted = 0, InProgress = 1, Locked = 2 };  // Locked: waits for the next start

class IEventChallengeController {
public:
    virtual ~IEventChallengeController() = default;
    virtual EventChallengeCardState GetEventCardState() const = 0;
    virtual void StartEvent() = 0;
    virtual void EndEvent() = 0;

    Event<> OnEventStart, OnEventEnd;
};

// By the device's clock.
class IEventChallengeTimer {
public:
    virtual ~IEventChallengeTimer() = default;
    virtual EventTimeStatus GetTimeStatus() const = 0;
    virtual DateTime GetStartTime() const = 0;
    virtual DateTime GetEndTime() const = 0;
    virtual Span GetDuration() const = 0;  // until the end; while it waits, until the start
    virtual Span GetStartDuration() const = 0;
};

class EventChallengeHelper {
public:
    static constexpr const char* FIRST_SHOW_KEY = "UGUI_BATTLE_FIRST_SHOW_KEY";  // 1 once the hub has been shown

    static int AvailableChallenge();
    static void ShowTabDot(bool isLit);
    // For the home: the hub is made only when its tab is entered, too late to invite anybody.
    static void InviteToHub();
    static std::string ClockText(Span left);  // "07:42:10", without whole days
};

}  // namespace events
