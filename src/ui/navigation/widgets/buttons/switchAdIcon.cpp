/*
 * Picks one of two icons once, at creation, by a flag of the remote config, and hands a text to
 * the labels of both lists.
 */
#include "ui/navigation/widgets/buttons/switchAdIcon.h"

#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/ui/Label.h"

namespace navigation {

REGISTER_COMPONENT(switchAdIcon);

void switchAdIcon::Describe(TypeBuilder<switchAdIcon>& t) {
    using S = switchAdIcon;
    t.Base<Component>();
    t.Fields<&S::_lbTexts, &S::_lbTextsTMP, &S::oldAd, &S::newAd, &S::isEnabled>();
    t.Operation<&S::ChangeButtonText>();
}

void switchAdIcon::OnCreate() {
    if (!isEnabled) return;
    const bool isNew = config::ConfigManager::Instance()->configsFrb->IconPlayAdsWithoutAdsLabel;
    // Needs newAd to be set whenever isEnabled is on; only oldAd is optional.
    newAd->SetActive(isNew);
    Show(oldAd, !isNew);
}

void switchAdIcon::ChangeButtonText(const std::string& text) {
    for (const auto* labels : {&_lbTexts, &_lbTextsTMP})
        for (const auto& label : *labels) label->SetText(text);
}

}  // namespace navigation
