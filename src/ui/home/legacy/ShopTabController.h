// The shop panel of the oldest menus, whose song tab is empty since every premium song is open, and what follows the
// purchase of a song in the older list.
#pragma once
#include "app/MessageBus.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/home/shell/ObjecSceneType.h"
#include "ui/navigation/SSController.h"

namespace engine {
class AudioSource;
class Label;
class Toggle;
}  // namespace engine
namespace songcards {
class WrapSongList;
}

namespace home {

class ShopTabController : public ObjecSceneType {
public:
    void OnSet(const Value& tab) override;
    void SwitchTab(int tab);  // 0 songs, any other items
    void TabSong() { SwitchTab(0); }
    void TabItems() { SwitchTab(1); }
    static void Describe(TypeBuilder<ShopTabController>& t);

private:
    Ref<Toggle> songsTab;
    Ref<SceneObject> tabSongsObj, tabItemsObj;
    int currTab = -1;
};

class SongControllerInShop : public Component {
public:
    void OnEnable() override;
    static void Describe(TypeBuilder<SongControllerInShop>& t);

private:
    void OnRowNeeded(Ref<SceneObject> row, int, int) { row->SetActive(false); }

    Ref<songcards::WrapSongList> wrap;
    std::vector<Ref<SceneObject>> listItemShop;
};

class HandleShopShowHideController : public Component {
public:
    void OnCreate() override;
    static void Describe(TypeBuilder<HandleShopShowHideController>& t);

private:
    Ref<SceneObject> groupShop, groupCurrent;
};

// Offers to play the song that was bought, now or later.
class BuySongPopUpInShop : public navigation::SSController {
public:
    static void Open(const Shared<songs::ConfigSongDataItem>& song);
    void PlaySongNow();
    void LaterPlay();

    void OnSet(const Value& song) override;
    static void Describe(TypeBuilder<BuySongPopUpInShop>& t);

private:
    Shared<songs::ConfigSongDataItem> model;
    Ref<Label> lbSongName;
};

// On the song list's button: shows where the song waits after "later".
class EffectMoveInSonglist : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<EffectMoveInSonglist>& t);

private:
    void Play(const app::Message&);

    Ref<Animator> anim;
    Ref<AudioSource> au;
};

}  // namespace home
