/*
 * Switches the shop's two tabs, decides whether a menu has a shop at all, and handles the moment
 * after a song was bought. BuySongPopUpInShop receives the song through Open and OnSet and then
 * either starts the game with it or closes. In the second case it announces PlayEffectShopBuySong,
 * which is its only link to EffectMoveInSonglist, so the effect is seen only where such a
 * component is enabled at that time.
 */
#include "ui/home/legacy/ShopTabController.h"

#include "config/ABTestManager.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "engine/motion/Animator.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "player/session/GlobalService.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/stack/SSSceneManager.h"
#include "ui/songs/legacy/SongRowActions.h"
#include "ui/songs/legacy/WrapSongList.h"

namespace home {

using app::MessageBus;
using app::MessageBusType;
using navigation::SceneManager;

REGISTER_COMPONENT(ShopTabController);
REGISTER_COMPONENT(SongControllerInShop);
REGISTER_COMPONENT(HandleShopShowHideController);
REGISTER_COMPONENT(BuySongPopUpInShop);
REGISTER_COMPONENT(EffectMoveInSonglist);

void ShopTabController::Describe(TypeBuilder<ShopTabController>& t) {
    using S = ShopTabController;
    t.Base<ObjecSceneType>();
    t.Fields<&S::songsTab, &S::tabSongsObj, &S::tabItemsObj>();
    t.Operations<&S::TabSong, &S::TabItems>();
}

void ShopTabController::OnSet(const Value& tab) {
    if (tab) songsTab->Set(true);
    SwitchTab(tab.Get<int>(0));
}

// currTab starts at -1, so the first call takes effect even for tab 0. After that, asking for the
// tab in front changes nothing.
void ShopTabController::SwitchTab(int tab) {
    if (std::exchange(currTab, tab) == tab) return;
    tabSongsObj->SetActive(tab == 0);
    tabItemsObj->SetActive(tab != 0);
}

void SongControllerInShop::Describe(TypeBuilder<SongControllerInShop>& t) {
    t.Base<Component>();
    t.Fields<&SongControllerInShop::wrap, &SongControllerInShop::listItemShop>();
}

void SongControllerInShop::OnEnable() {
    wrap->onInitializeItem.AddOnce(this, &SongControllerInShop::OnRowNeeded);
    // A first index above the last makes an empty range, so the list has no rows to fill. The rows
    // that already exist are hidden one by one below.
    wrap->minIndex = 1;
    wrap->maxIndex = 0;
    for (const auto& row : listItemShop) row->SetActive(false);
}

void HandleShopShowHideController::Describe(TypeBuilder<HandleShopShowHideController>& t) {
    t.Base<Component>();
    t.Fields<&HandleShopShowHideController::groupShop, &HandleShopShowHideController::groupCurrent>();
}

// Exactly one of the two groups is shown, and option 0 means no shop. This is settled once at
// creation, so a later change of the option does not reach an existing menu.
void HandleShopShowHideController::OnCreate() {
    const bool hasShop = config::ABTestManager::Instance()->OptionABShop() != 0;
    groupCurrent->SetActive(!hasShop);
    groupShop->SetActive(hasShop);
}

// ---- after a purchase

void BuySongPopUpInShop::Describe(TypeBuilder<BuySongPopUpInShop>& t) {
    using B = BuySongPopUpInShop;
    t.Base<SSController>();
    t.Field<&B::lbSongName>();
    t.Operations<&B::PlaySongNow, &B::LaterPlay>();
}

void BuySongPopUpInShop::Open(const Shared<songs::ConfigSongDataItem>& song) {
    (*navigation::SSSceneManager::m_Instance)->PopUp("BuySongPopUpInShop", song);
    ++SceneManager::Instance()->popUpActive;  // CloseScene counts it down
}

// Without a song the label keeps its text and PlaySongNow has nothing to start.
void BuySongPopUpInShop::OnSet(const Value& song) {
    model = song.Get<Shared<songs::ConfigSongDataItem>>();
    if (model) lbSongName->SetText(Format(Localization::Get("373"), model->songName));
}

// The song is given up inside the callback and not at the tap, so a tap whose callback never comes
// leaves it for another try. It is handed to GlobalService before GamePlay opens, because the
// scene is opened without any data of its own.
void BuySongPopUpInShop::PlaySongNow() {
    songcards::WithStoragePermission({this, [this] {
                                          const auto song = std::exchange(model, nullptr);  // once
                                          if (!song) return;
                                          player::GlobalService::Instance()->SetSongToPlay(
                                              song, song->ActionPhase, player::GAME_PLAY_MODE::NORMAL, "");
                                          SceneManager::Instance()->OpenScene(navigation::Scenes::GamePlay);
                                      }});
}

void BuySongPopUpInShop::LaterPlay() {
    SceneManager::Instance()->CloseScene();
    MessageBus::Announce({MessageBusType::PlayEffectShopBuySong});
}

void EffectMoveInSonglist::Describe(TypeBuilder<EffectMoveInSonglist>& t) {
    t.Base<Component>();
    t.Fields<&EffectMoveInSonglist::anim, &EffectMoveInSonglist::au>();
}

void EffectMoveInSonglist::OnEnable() {
    MessageBus::Subscribe(MessageBusType::PlayEffectShopBuySong, {this, &EffectMoveInSonglist::Play});
}

void EffectMoveInSonglist::OnDisable() {
    MessageBus::Unsubscribe(MessageBusType::PlayEffectShopBuySong, {this, &EffectMoveInSonglist::Play});
}

// The animator decides: without it there is no sound either, while a missing sound does not stop
// the motion.
void EffectMoveInSonglist::Play(const app::Message&) {
    if (!anim) return;
    if (au) au->Play();
    anim->SetTrigger("run");
}

}  // namespace home
