/*
 * Fills chat lines and bubbles and fits them to their text. Both measure the label, limit its
 * width, take the height that the text needs at that width, and size the background around it. A
 * line also chooses between two looks and passes its height on to its own rectangle, while a
 * bubble has a greatest height and a smallest background.
 */
#include "battle/chat/ChatLines.h"

#include "battle/players/PlayerPictures.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"

namespace battle {

void ChatContentItem::AddChat(const std::string& meSid, const ServerPlayerView& playerView,
                              const std::string& content) {
    // Serves as index into the paired lists: 0 is the own look, 1 that of the others.
    const bool isOther = playerView.sid != meSid;
    if (isOther && !PlayerPictures::IsGuest(playerView)) DownLoadAvatar(playerView.user_id);
    userChatName->SetText(playerView.user_name);
    // The text must be set before ShowAs, which measures it.
    contentChat[isOther]->SetText(content);
    ShowAs(isOther);
}

void ChatContentItem::DownLoadAvatar(const std::string& id) { avatar->DownloadFacebookAvatar(id); }

void ChatContentItem::ShowAs(bool isOther) {
    whoObj[0]->SetActive(!isOther);
    whoObj[1]->SetActive(isOther);
    // The sign is set anew from the absolute value, so switching looks repeatedly is harmless: -17
    // for the own look, 17 for the others.
    posTextChat.x = isOther ? std::abs(posTextChat.x) : -std::abs(posTextChat.x);
    SetLayOut(contentChat[isOther], contentChatBoder[isOther]);
}

void ChatContentItem::SetLayOut(const Ref<Label>& text, const Ref<Image>& background) {
    const auto rect = text->Transform();
    const float width = std::min(text->PreferredWidth(), maxWidth);
    // The height never falls below what the label already has, so a short text keeps the designed
    // height.
    rect->SetSize({width, std::max(rect->Height(), text->PreferredHeight(width))});
    rect->SetAnchoredPosition(posTextChat);
    const float border = 2 * std::abs(posTextChat.x);
    background->Transform()->SetSize(rect->Size() + Vector2{border, border});
    mineRect->SetHeight(rect->Height() + border);
}

void ChatContentItem::Describe(TypeBuilder<ChatContentItem>& t) {
    using C = ChatContentItem;
    t.Base<Component>();
    t.Fields<&C::whoObj, &C::contentChat, &C::contentChatBoder, &C::avatar, &C::userChatName, &C::mineRect,
             &C::maxWidth, &C::posTextChat>();
    t.Operations<&C::Test, &C::Test1>();
}
REGISTER_COMPONENT(ChatContentItem);

void ChatInPlayerItem::InitChatShow(const std::string& content) {
    lbContent->SetText(content);
    SetLayOut();
}

// A text of 60 by 20 would need 77 by 37 with the border, so the background takes its minimum of
// 120 by 45. At the limits of 233 by 130 it grows to 250 by 147.
void ChatInPlayerItem::SetLayOut() {
    const float width = std::min(lbContent->PreferredWidth(), maxWidth);
    const float height = std::min(lbContent->PreferredHeight(width), maxHeight);
    lbContent->Transform()->SetSize({width, height});
    bg->Transform()->SetSize(
        {std::max(width + addMoreBoder, limmitImgSize.x), std::max(height + addMoreBoder, limmitImgSize.y)});
    lbContent->Transform()->SetAnchoredPosition({});
    bg->Transform()->SetAnchoredPosition({});
}

void ChatInPlayerItem::Describe(TypeBuilder<ChatInPlayerItem>& t) {
    using C = ChatInPlayerItem;
    t.Base<Component>();
    t.Fields<&C::lbContent, &C::bg, &C::maxWidth, &C::maxHeight, &C::addMoreBoder, &C::limmitImgSize>();
}
REGISTER_COMPONENT(ChatInPlayerItem);

}  // namespace battle
