/*
 * Opens a popup with a translated text: Tell looks the key up first, so what travels through
 * SceneManager to OnSet is ready wording, which goes onto the label unchanged.
 */
#include "battle/rooms/MessageOnline.h"

#include "engine/data/Localization.h"
#include "engine/ui/Label.h"
#include "ui/navigation/SceneManager.h"

namespace battle {

void MessageOnline::Tell(std::string_view textKey) {
    navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::MessageOnlinePopup, Localization::Get(textKey));
}

void MessageOnline::OnSet(const Value& text) { lbCommand->SetText(text.ToText()); }

void MessageOnline::Describe(TypeBuilder<MessageOnline>& t) {
    t.Base<SVView>();
    t.Field<&MessageOnline::lbCommand>();
}
REGISTER_COMPONENT(MessageOnline);

}  // namespace battle
