/*
 * Turns emoji names into sprites, fills a grid with them and runs a bar in which tapped icons
 * gather into a message. In the bar an emoji's name travels as the name of its scene object:
 * OnStart gives it to the icons to pick from, a tap copies it to an icon of the message, and
 * SubmitChat joins the names into the text for Chat. Both rows of icons are made by AddIcon and
 * differ only in parent and tap handler.
 */
#include "battle/chat/Emoji.h"

#include "app/LogV2.h"
#include "app/kit/GenericObjectPool.h"
#include "engine/base/Number.h"
#include "engine/scene/Assets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

namespace battle {
namespace {

// "e1" and "e01" are the same picture: the first of the duels' emoticons.
Asset<Sprite> EmojiNamed(const std::string& name) {
    static const std::array faces{"laugh", "come_on", "cry", "angry"};
    // Skips the leading letter, so the name must not be empty: substr(1) throws on an empty
    // string. "e02" gives 2 and faces[1], "come_on"; "e9" or "ex" gives no sprite.
    const int number = ParseInt(name.substr(1)).value_or(0);
    if (number < 1 || number > std::ssize(faces)) return nullptr;
    return Assets::Load<Sprite>(std::string("ui/duel/emote_") + faces[number - 1]);
}

}  // namespace

// ---- the grid

void EmojiItemGrid::InitEmojiForGrid(const std::string& name) {
    sp->sprite = EmojiNamed(name);
    DeplayShow();
}

void EmojiItemGrid::DeplayShow() { sp->SetEnabled(true); }

void EmojiItemGrid::Describe(TypeBuilder<EmojiItemGrid>& t) {
    t.Base<Component>();
    t.Field<&EmojiItemGrid::sp>();
    t.Operation<&EmojiItemGrid::SubmitEmoji>();
}
REGISTER_COMPONENT(EmojiItemGrid);

void InitEmojiToGrid::InitAllEmojiToGrid() {
    // The flag is raised before the search, so a first call that finds no items still uses up the
    // only run.
    if (std::exchange(isInit, true)) return;
    const auto items = Object()->GetAllInChildren<EmojiItemGrid>();
    app::LogV2::Log(ToText(int(items.size())));
    for (int number = 0; const auto& item : items) item->InitEmojiForGrid(Format("e{0:00}", ++number));
}

void InitEmojiToGrid::Describe(TypeBuilder<InitEmojiToGrid>& t) {
    t.Base<Component>();
    t.Operation<&InitEmojiToGrid::InitAllEmojiToGrid>();
}
REGISTER_COMPONENT(InitEmojiToGrid);

void EmotionShowInBoxChat::Describe(TypeBuilder<EmotionShowInBoxChat>& t) {
    t.Base<Component>();
    t.Field<&EmotionShowInBoxChat::spr>();
}
REGISTER_COMPONENT(EmotionShowInBoxChat);

// ---- the bar

void ChatItem::OnStart() { name = icon->Object()->Name(); }

void ChatItem::Describe(TypeBuilder<ChatItem>& t) {
    t.Base<Component>();
    t.Field<&ChatItem::icon>();
}
REGISTER_COMPONENT(ChatItem);

void ChatControllerCor::OnStart() {
    for (int i = 1; i <= iconNumber; ++i) AddIcon("e" + ToText(i), tableIcon, &ChatControllerCor::ToChat);
}

Ref<ChatItem> ChatControllerCor::AddIcon(const std::string& name, const Ref<SceneObject>& place, OnTap onTap) {
    const auto item = app::GenericObjectPool::Spawn(iconChat, place);
    // Name, sprite and handler are set on every spawn, since an icon from the pool may have served
    // before.
    item->Object()->SetName(name);
    item->icon->sprite = EmojiNamed(name);
    item->GetComponent<Button>()->OnClick.Assign(this, [=, this] { (this->*onTap)(item); });
    return item;
}

void ChatControllerCor::ToChat(const Ref<ChatItem>& icon) {
    // A tap on a full message does nothing. The same emoji may be added twice, each time as an
    // icon of its own.
    if (std::ssize(message) < MostIcons)
        message.push_back(AddIcon(icon->Object()->Name(), gridObj, &ChatControllerCor::RemoveChat));
}

void ChatControllerCor::RemoveChat(const Ref<ChatItem>& icon) {
    // Compares the icons, not their names, so of two "e3" only the tapped one goes.
    std::erase(message, icon);
    app::GenericObjectPool::Recycle(icon);
}

void ChatControllerCor::SubmitChat() {
    if (message.empty()) return;
    std::string chatText;
    // The exchange empties the message before the loop, so it keeps no icon that has gone back to
    // the pool. Each name is read before its icon is recycled.
    for (const auto& icon : std::exchange(message, {})) {
        chatText += icon->Object()->Name() + ";";
        app::GenericObjectPool::Recycle(icon);
    }
    Chat(chatText);
}

void ChatControllerCor::Describe(TypeBuilder<ChatControllerCor>& t) {
    using C = ChatControllerCor;
    t.Base<ClientHandler>();
    t.Fields<&C::tableIcon, &C::gridObj, &C::iconChat, &C::iconNumber>();
    t.Operations<&C::SubmitChat, &C::JoinChat, &C::OutChat>();
}
REGISTER_COMPONENT(ChatControllerCor);

}  // namespace battle
