// Two older ways to chat in pictures, which no room holds; the scene "BattleWidgets" shows them. The grid only shows
// its emoji. The bar sends up to four of them, by their names: "e2;e1;".
#pragma once
#include "battle/client/ClientHandler.h"

namespace engine {
class Image;
}

namespace battle {

class EmojiItemGrid : public Component {
public:
    Ref<Image> sp;

    void InitEmojiForGrid(const std::string& name);  // "e01"
    void DeplayShow();
    void SubmitEmoji() {}
    static void Describe(TypeBuilder<EmojiItemGrid>& t);
};

class InitEmojiToGrid : public Component {
public:
    // Names the items below it by their order; only the first call counts.
    void InitAllEmojiToGrid();
    static void Describe(TypeBuilder<InitEmojiToGrid>& t);

private:
    bool isInit = false;
};

class EmotionShowInBoxChat : public Component {
public:
    Ref<Image> spr;

    void InitIcon() {}
    static void Describe(TypeBuilder<EmotionShowInBoxChat>& t);
};

// An emoji of the bar.
class ChatItem : public Component {
public:
    Ref<Image> icon;
    std::string name;

    void PressThisIcon() {}
    void OnStart() override;
    static void Describe(TypeBuilder<ChatItem>& t);
};

class ChatControllerCor : public ClientHandler {
public:
    static constexpr int MostIcons = 4;

    Ref<SceneObject> tableIcon, gridObj;  // those to pick from, and the message; both lay their children out
    Ref<ChatItem> iconChat;
    int iconNumber = 0;

    void ToChat(const Ref<ChatItem>& icon);
    void RemoveChat(const Ref<ChatItem>& icon);
    void SubmitChat();
    void JoinChat() { Object()->SetActive(true); }
    void OutChat() { Object()->SetActive(false); }

    void OnStart() override;
    static void Describe(TypeBuilder<ChatControllerCor>& t);

private:
    using OnTap = void (ChatControllerCor::*)(const Ref<ChatItem>&);
    Ref<ChatItem> AddIcon(const std::string& name, const Ref<SceneObject>& place, OnTap onTap);

    std::vector<Ref<ChatItem>> message;
};

}  // namespace battle
