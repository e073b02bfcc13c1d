// Battles and rankings know a player by his social id and name. So that he has both without signing in, the stand-in
// also holds an account of the device itself, made of his user id and name. It is no login: nothing is sent or
// announced. It is never shown to a real server, and never takes the place of an account that he has signed in with.
#pragma once
#include "social/Room.h"

namespace social {

class DeviceAccount {
public:
    // Once a run, when the profile has its name; whoever is unlinked later stays a guest until the next start.
    static void Link();
    // After the player's name has changed.
    static void UpdateName();
    static bool IsLinked();
};

}  // namespace social
