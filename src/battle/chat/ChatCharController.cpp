/*
 * Opens the chat box, sends what is typed and keeps the list of lines. Opening goes from
 * CheckShowChat through the terms to OnShowChat, which asks for the ban and then toggles the box.
 * SubmitChat limits the pace, censors the text and hands it to the client handler; lines enter the
 * box separately, through AddChatItemToBox. The ban and the list of bad words are shared state
 * outside this component.
 */
#include "battle/chat/ChatCharController.h"

#include "app/BadWordFilterService.h"
#include "app/kit/GenericObjectPool.h"
#include "battle/chat/ChatLines.h"
#include "battle/chat/ChatPopups.h"
#include "battle/chat/Emoji.h"
#include "battle/client/RoomBoxes.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/data/Files.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "player/profile/PlayerDataService.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace battle {

using app::BadWordFilterService;
using navigation::PopupID;
using navigation::SV_Root;

namespace {

// Brings the ban up to date and returns what is left; zero or less means none, as does a missing
// user. timeSinceLoginBM marks the time up to which the ban has been counted and moves on by what
// is subtracted: with a ban of 10 and 3.7 seconds passed, 7 remain and the mark moves by 3.
int SecondsOfBan() {
    const auto service = player::PlayerDataService::Instance();
    const auto user = service->CurrentBattleUser;
    if (!user) return 0;
    // By whole seconds; what is left of the last one counts when he tries again.
    if (const int passed = int(float(Time::Real()) - service->timeSinceLoginBM); passed > 0) {
        // A ban that has run out restarts from 0, so negative rests do not add up from call to
        // call.
        user->banTime = std::max(user->banTime, 0) - passed;
        service->timeSinceLoginBM += float(passed);
    }
    return user->banTime;
}

}  // namespace

void ChatCharController::OnCreate() {
    inputText->OnSubmit.Add(this, &ChatCharController::OnEnter);
    // The list is shared, so only the first controller to find it empty reads the file, which has
    // one entry per line.
    auto& words = *BadWordFilterService::badWords;
    if (!words.empty()) return;
    for (const auto& line : Split(Files::Read(Files::Packaged("bad_words")).bytes, '\n'))
        if (!IsBlank(line)) words.emplace_back(Trim(line));
}

void ChatCharController::OnDisable() {
    // OnShowChat toggles, hence the check that the box is open. It also needs the player service
    // for the ban, which may already be gone when the scene ends.
    if (onShowChatBox && player::PlayerDataService::IsInstanceValid()) OnShowChat();
}

// ---- the box

void ChatCharController::CheckShowChat() {
    if (Settings::GetInt(TERMS_ACCEPTED) != 0) return OnShowChat();
    const auto accept = [this] {
        Settings::SetInt(TERMS_ACCEPTED, 1);
        // Written out at once, so that the consent is kept even if the app ends soon after.
        Settings::Flush();
        OnShowChat();
    };
    SV_Root::Instance()->LoadPopup(
        PopupID::AcceptTermsChatPopUp,
        AcceptTermsChatPopupData{
            .title = Localization::Get("1076"), .content = Localization::Get("1077"), .OnConfirm = {this, accept}});
}

void ChatCharController::OnShowChat() {
    if (!blogForChatShow) return;
    if (const int ban = SecondsOfBan(); ban >= 1)
        return SV_Root::Instance()->LoadPopup(PopupID::WarningChatFeaturePopup, ban);
    // SubmitChat takes 0 as "no attempt yet", so the first message after opening is not refused as
    // too fast.
    timeChat = 0;
    ShowBox(!onShowChatBox);
}

void ChatCharController::ShowBox(bool on) {
    onShowChatBox = on;
    blogForChatShow->SetActive(on);
    // A fade still running would go on changing the alpha that is set next. Closing has no fade:
    // the box is already inactive.
    KillTweens(tweenBoderChat);
    tweenBoderChat->alpha = 0;
    if (!on) return;
    FadeTo(tweenBoderChat, 1, 0.15f);
    ResetScroll();
}

void ChatCharController::OnCompletedTweenEmojiGrid() {
    if (onShowEmojiGrid && gridEmoji) gridEmoji->InitAllEmojiToGrid();
}

// ---- sending

void ChatCharController::SubmitChat() {
    // Each attempt restarts the second, also a refused or an empty one: of attempts at 10.0, 10.6
    // and 11.2 only the first passes. A refused text stays in the field, since Clear comes later.
    const double before = std::exchange(timeChat, Time::Real());
    if (before > 0.1 && timeChat - before < 1) return ShowNotice("1080", "1081");
    const auto text = inputText->Text();
    if (text.empty()) return;
    inputText->Clear();
    handler->Chat(BadWordFilterService::CensorBadWords(text, BadWordFilterService::GetBadWords(text)));
}

// The argument is ignored, as SubmitChat reads the field itself; Enter and the button thus share
// one path.
void ChatCharController::OnEnter(std::string) { SubmitChat(); }

// ---- the lines

void ChatCharController::AddChatItemToBox(const std::string& meSid, const Shared<ServerPlayerView>& playerView,
                                          const std::string& content) {
    // Makes room before adding: with a limit of 100, the 101st line removes the oldest.
    if (std::ssize(cacheChatBox) >= limmitHistoryChat) {
        DestroyNow(cacheChatBox.front()->Object());
        cacheChatBox.pop_front();
    }
    const auto line = app::GenericObjectPool::Spawn(lineTemplate, parent->Object());
    // The width is set here because AddChat sets only the line's height.
    line->mineRect->SetWidth(viewportRect->Width() - 8);
    cacheChatBox.push_back(line);
    line->AddChat(meSid, *playerView, content);
    // A player who is dragging through older lines is not pulled away from them. A closed box is
    // scrolled when ShowBox opens it.
    if (onShowChatBox && !scroll->IsDragged()) ResetScroll();
}

void ChatCharController::ClearChat() {
    // The list is emptied first, so it holds no line that is being destroyed.
    for (const auto& line : std::exchange(cacheChatBox, {})) Destroy(line->Object());
}

void ChatCharController::ResetScroll() {
    // The position is relative to the content's height, so the new line must be laid out before
    // scrolling to the bottom.
    parent->LayoutNow();
    scroll->SetNormalizedPosition({0, 0});
}

void ChatCharController::Describe(TypeBuilder<ChatCharController>& t) {
    using C = ChatCharController;
    t.Base<Component>();
    t.Fields<&C::blogForChatShow, &C::tweenBoderChat, &C::inputText, &C::scroll, &C::viewportRect, &C::parent,
             &C::lineTemplate, &C::handler, &C::gridEmoji, &C::limmitHistoryChat, &C::onShowEmojiGrid>();
    t.Operations<&C::CheckShowChat, &C::SubmitChat, &C::OnCompletedTweenEmojiGrid, &C::OnCompletedTweenChatBoxShow,
                 &C::InitEmojiToChat, &C::ShowEmojiGrid>();
}
REGISTER_COMPONENT(ChatCharController);

}  // namespace battle
