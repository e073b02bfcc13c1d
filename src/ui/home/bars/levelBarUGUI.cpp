#include "ui/home/bars/levelBarUGUI.h"

#include "app/MessageBus.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "player/profile/PlayerDataService.h"

namespace home {

using app::MessageBus;
using app::MessageBusType;

REGISTER_COMPONENT(levelBarUGUI);

void levelBarUGUI::Describe(TypeBuilder<levelBarUGUI>& t) {
    using L = levelBarUGUI;
    t.Base<Component>();
    t.Fields<&L::progressbar, &L::lblLevel, &L::lblNextLevel>();
}

void levelBarUGUI::OnEnable() {
    for (const auto type : {MessageBusType::LogedIntoServer, MessageBusType::UserLevelChanged})
        MessageBus::Instance()->Subscribe(type, {this, &levelBarUGUI::OnLevelChanged});
    RefeshLevelBar();
}

void levelBarUGUI::OnDisable() {
    const auto bus = MessageBus::Instance();
    if (!bus) return;
    for (const auto type : {MessageBusType::LogedIntoServer, MessageBusType::UserLevelChanged})
        bus->Unsubscribe(type, {this, &levelBarUGUI::OnLevelChanged});
}

void levelBarUGUI::RefeshLevelBar() {
    const auto player = player::PlayerDataService::Instance()->GetPlayerData();
    const double progress = player->LevelNew() + std::clamp(player->GetXPProgress(), 0.0f, 0.999f);
    const double before = std::exchange(*lastShown, progress);
    growth.Kill();
    Show(before > 0 ? before : progress);
    if (before > 0 && before != progress)
        growth = TweenValue(this, before, progress, 0.9f, &levelBarUGUI::Show).With(Ease::OutCubic).Delay(0.6f);
}

void levelBarUGUI::Show(double progress) {
    const int level = static_cast<int>(progress);
    if (progressbar) progressbar->SetQuiet(static_cast<float>(progress - level));
    if (lblLevel) lblLevel->SetText(level);
    if (lblNextLevel) lblNextLevel->SetText(level + 1);
}

}  // namespace home
