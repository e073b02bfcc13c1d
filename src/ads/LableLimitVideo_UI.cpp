/*
 * Writes a localized text with the count of remaining diamond videos into a label. A loop started
 * in OnEnable, a change of the ruby reward count and a change of language all lead to the same
 * RefeshUI.
 */
#include "ads/LableLimitVideo_UI.h"

#include "ads/AdHelper.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "engine/ui/Label.h"

namespace ads {

void LableLimitVideo_UI::Describe(TypeBuilder<LableLimitVideo_UI>& t) {
    t.Base<Component>();
    t.Fields<&LableLimitVideo_UI::lblLimitVideo, &LableLimitVideo_UI::localizeID>();
}
REGISTER_COMPONENT(LableLimitVideo_UI);

// Built anew for Subscribe and for Unsubscribe, so both calls must get the same list.
app::MessageBus::Listeners LableLimitVideo_UI::Listeners() {
    const app::MessageBus::MessageHandler refresh(this, &LableLimitVideo_UI::OnChanged);
    return {{app::MessageBusType::RewardRubyCount, refresh}, {app::MessageBusType::LanguageChanged, refresh}};
}

void LableLimitVideo_UI::OnEnable() {
    app::MessageBus::Subscribe(Listeners());
    RunRoutine(Follow());
}

// At midnight there are new ones.
Routine LableLimitVideo_UI::Follow() {
    for (;; co_await Seconds(1)) RefeshUI();
}

void LableLimitVideo_UI::RefeshUI() {
    if (!lblLimitVideo) return;
    auto text = Localization::Get(localizeID);
    // Without a count the text stands alone; with 3 left and a limit of 5 it gains " (3/5)".
    if (const auto left = AdHelper::DiamondVideosLeft())
        text += Format(" ({0}/{1})", *left, config::ConfigManager::Instance()->configsFrb->limitWatchVideoReward);
    lblLimitVideo->SetText(text);
}

}  // namespace ads
