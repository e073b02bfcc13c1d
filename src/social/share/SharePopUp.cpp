/*
 * Shows a shared picture in a popup of its own and gives it back when the popup is disabled. OnSet
 * keeps the shared record, and OnDisable passes it to SocialPost::Release, which also ends the
 * share.
 */
#include "social/share/SharePopUp.h"

#include "engine/ui/Image.h"
#include "social/share/SocialPost.h"
#include "ui/navigation/stack/SSSceneManager.h"

namespace social {

REGISTER_COMPONENT(SharePopUp);

void SharePopUp::Describe(TypeBuilder<SharePopUp>& t) {
    t.Base<SSController>();
    t.Field<&SharePopUp::picture>();
    t.Operation<&SharePopUp::ClosePopUpShare>();
}

void SharePopUp::OnSet(const Value& data) {
    response = data.Get<Shared<IResultShareRequest>>();
    if (response && response->texture) picture->sprite = Sprite::Make(response->texture);
}

void SharePopUp::ClosePopUpShare() {
    const Ref<navigation::SSSceneManager> stack = *navigation::SSSceneManager::m_Instance;
    if (stack && stack->M_IsBusy()) return;  // a second tap would close what lies below
    OnClose();
}

void SharePopUp::OnDisable() {
    // Taking the record out first means that a repeated disable releases nothing twice.
    const auto shown = std::exchange(response, {});
    if (!shown || !Playing()) return;
    picture->sprite = {};
    SocialPost::Instance()->Release(*shown);
}

}  // namespace social
