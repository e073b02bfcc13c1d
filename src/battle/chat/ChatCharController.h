// The chat of a custom room: a box with the last hundred lines and a field to write in. It opens once its terms have
// been accepted, and not during a ban. What is sent has its bad words starred, and comes back from the server like
// everybody's lines. Its lines are laid out for a width of 588, under a parent that scales them to the screen.
#pragma once
#include "battle/client/ServerPlayerView.h"
#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
class InputField;
class RectTransform;
class ScrollView;
}  // namespace engine

namespace battle {

class ChatContentItem;
class ClientHandler;
class InitEmojiToGrid;

class ChatCharController : public Component {
public:
    static constexpr auto TERMS_ACCEPTED = "Accept_Terms_Chat";  // a key of the settings

    Ref<SceneObject> blogForChatShow;  // the box
    Ref<CanvasGroup> tweenBoderChat;   // fades with it
    Ref<InputField> inputText;
    Ref<ScrollView> scroll;
    Ref<RectTransform> viewportRect, parent;  // of the lines
    Ref<ChatContentItem> lineTemplate;
    Ref<ClientHandler> handler;
    Ref<InitEmojiToGrid> gridEmoji;  // optional
    int limmitHistoryChat = 100;
    bool onShowEmojiGrid = false;

    std::deque<Ref<ChatContentItem>> cacheChatBox;  // the oldest first

    // Opens or closes the box; the first time it asks for the terms.
    void CheckShowChat();
    void OnShowChat();
    void HideChatHistory() { ShowBox(false); }
    // Within a second of the last attempt it only says that this is too fast.
    void SubmitChat();

    void AddChatItemToBox(const std::string& meSid, const Shared<ServerPlayerView>& playerView,
                          const std::string& content);
    void ClearChat();
    void ResetScroll();  // to the newest line

    // For a scene with an emoji grid, which only shows its pictures.
    void OnCompletedTweenEmojiGrid();
    void OnCompletedTweenChatBoxShow() {}
    void InitEmojiToChat(const std::string& /*emojiName*/) {}
    void ShowEmojiGrid() {}

    void OnCreate() override;
    void OnEnable() override { ClearChat(); }
    void OnDisable() override;
    static void Describe(TypeBuilder<ChatCharController>& t);

private:
    void ShowBox(bool on);
    void OnEnter(std::string);

    bool onShowChatBox = false;
    double timeChat = 0;  // of the last attempt to send, by Time::Real; 0 after opening
};

}  // namespace battle
