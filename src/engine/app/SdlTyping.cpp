/*
 * Passes typed text and editing keys from SDL to the focused input field, and keeps SDL's text
 * input switched on just while there is one. A true from TakeTyping means that the event is used
 * up and must not count as a game key too.
 */
#include "engine/app/SdlTyping.h"

#include <SDL2/SDL.h>

#include "engine/ui/InputField.h"

namespace engine {

bool TakeTyping(const SDL_Event& event) {
    if (!InputField::Focused()) return false;
    if (event.type == SDL_TEXTINPUT) return InputField::Feed(event.text.text), true;
    if (event.type != SDL_KEYDOWN) return false;

    static constexpr std::pair<SDL_Keycode, EditKey> editKeys[] = {
        {SDLK_BACKSPACE, EditKey::Backspace}, {SDLK_DELETE, EditKey::Delete},  {SDLK_LEFT, EditKey::Left},
        {SDLK_RIGHT, EditKey::Right},         {SDLK_HOME, EditKey::Home},      {SDLK_END, EditKey::End},
        {SDLK_RETURN, EditKey::Enter},        {SDLK_KP_ENTER, EditKey::Enter}, {SDLK_PASTE, EditKey::Paste}};
    const auto& key = event.key.keysym;
    // Ctrl or Cmd with V is looked up as the paste key; a plain V finds nothing here and arrives
    // as text.
    const bool isPaste = key.sym == SDLK_v && (key.mod & (KMOD_CTRL | KMOD_GUI));
    for (const auto& [code, editKey] : editKeys)
        if (code == (isPaste ? SDLK_PASTE : key.sym)) return InputField::Feed(editKey), true;
    return false;
}

void FollowTyping() {
    const bool isWanted = static_cast<bool>(InputField::Focused());
    // SDL is called only when the state changes.
    if (isWanted == static_cast<bool>(SDL_IsTextInputActive())) return;
    isWanted ? SDL_StartTextInput() : SDL_StopTextInput();
}

}  // namespace engine
