#include "ui/navigation/widgets/buttons/MenuBtnControll.h"

#include "config/ConfigManager.h"
#include "songs/audio/AudioEffectManager.h"

namespace navigation {

REGISTER_COMPONENT(MenuBtnControll);
REGISTER_COMPONENT(MenuButtonBarX);

void MenuBtnControll::Describe(TypeBuilder<MenuBtnControll>& t) {
    t.Base<Component>();
    t.Field<&MenuBtnControll::type>();
    t.Operation<&MenuBtnControll::OnClick>();
}

void MenuBtnControll::OnClick() {
    if (lockSwap) return;
    songs::AudioEffectManager::Instance()->PlayTabChange();
    config::ConfigManager::Instance()->SetCurrentSceneType(type);
}

}  // namespace navigation
