// How the records of the room server take a value from the wire. Most of what comes was written by another player, so
// each text is bounded, and what ends up in an address or a path is checked. A value of another kind changes nothing.
#pragma once
#include "battle/Room.h"
#include "engine/data/Json.h"

namespace battle::wire {

constexpr int LongestName = 64, LongestLine = 200, LongestTable = 2000;  // characters

void Take(const Json& value, int& field);
void Take(const Json& value, float& field);
void Take(const Json& value, bool& field);
void Take(const Json& value, std::string& field, int longest = LongestName);
// What is not one plain segment of a path reads as "".
void TakeSegment(const Json& value, std::string& field);
// What is not an http or https link reads as "".
void TakeLink(const Json& value, std::string& field);

}  // namespace battle::wire
