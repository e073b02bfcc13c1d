// What a player has said: as a line of the chat box, and as a bubble over his seat. Both take the size of their text,
// which is never read as markup.
#pragma once
#include "battle/client/ServerPlayerView.h"
#include "engine/scene/Component.h"

namespace engine {
class Image;
class Label;
class RectTransform;
}  // namespace engine

namespace battle {

class PlayerPictures;

class ChatContentItem : public Component {
public:
    // Two of each: the own look, and that of other players.
    std::vector<Ref<SceneObject>> whoObj;
    std::vector<Ref<Label>> contentChat;
    std::vector<Ref<Image>> contentChatBoder;
    Ref<PlayerPictures> avatar;
    Ref<Label> userChatName;
    Ref<RectTransform> mineRect;
    float maxWidth = 320;
    Vector2 posTextChat{-17, 0};

    void AddChat(const std::string& meSid, const ServerPlayerView& playerView, const std::string& content);
    void DownLoadAvatar(const std::string& id);  // by the social id
    void SetLayOut(const Ref<Label>& text, const Ref<Image>& background);
    // For whoever designs the line: the text that it has, in the own look and in the others'.
    void Test() { ShowAs(false); }
    void Test1() { ShowAs(true); }

    static void Describe(TypeBuilder<ChatContentItem>& t);

private:
    void ShowAs(bool isOther);
};

class ChatInPlayerItem : public Component {
public:
    Ref<Label> lbContent;
    Ref<Image> bg;
    float maxWidth = 233;
    float maxHeight = 130;  // a longer text ends in "…"; the box has all of it
    float addMoreBoder = 17;
    Vector2 limmitImgSize{120, 45};  // the smallest

    void InitChatShow(const std::string& content);
    static void Describe(TypeBuilder<ChatInPlayerItem>& t);

private:
    void SetLayOut();
};

}  // namespace battle
