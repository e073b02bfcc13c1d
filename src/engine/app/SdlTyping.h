// The system's keyboard for input fields; the frame loop calls both.
#pragma once

union SDL_Event;

namespace engine {

// True when the event was typing for the field that has the keyboard, and is nobody else's business.
bool TakeTyping(const SDL_Event& event);
// Calls up the keyboard on the screen, or the system's input method, while a field wants it.
void FollowTyping();

}  // namespace engine
