// One cell of the theme strip: the theme's picture, with a rim and a tick when it is the one on the board, and a shade
// that shrinks while it loads. Cells are used again, so a picture that comes late is only shown if it is still meant.
#pragma once
#include "engine/base/Event.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "themes/Room.h"

namespace engine {
class Image;
}

namespace themes {

class ThemeShopItem;

enum class ThemeShopItemState : int { NONE = 0, UNLOCKED = 1 };

struct ThemeShopItemData {
    std::string themeId;
    ThemeShopItemState state = ThemeShopItemState::NONE;
    Callback<Ref<ThemeShopItem>> OnClick;
    bool isSelected = false;
    std::string coverUrl;  // of template themes; the others have an icon
    bool isLoading = false;
    float progress = 0;  // 0 to 1
};

class ThemeItemHelper {
public:
    // Without an icon of that id nobody is called.
    static Task<> LoadCoverManual(std::string themeId, Callback<Asset<Sprite>> onComplete);
};

class ThemeShopItem : public Component {
public:
    Ref<Image> borderLine, checkIcon, downloadProgress, bgImageIcon;
    Ref<SceneObject> adIcon;  // may be none

    void Init(const Shared<ThemeShopItemData>& entry);
    const std::string& ThemeID() const { return data->themeId; }
    void OnClickTheme();
    void SetState(ThemeShopItemState state);
    void UpdateState() const;
    void UpdateOnProgress(float progress) const;

    static void Describe(TypeBuilder<ThemeShopItem>& t);

private:
    void UpdateBackground();
    void LoadCoverManualFromUrl();
    void ShowCover(const Asset<Sprite>& cover) const;

    Shared<ThemeShopItemData> data;
};

// A row of up to two cells.
class ThemeShopDoubleItem : public Component {
public:
    std::vector<Ref<ThemeShopItem>> themeShopItems;

    void SetUp(const std::vector<Shared<ThemeShopItemData>>& entries) const;
    Ref<ThemeShopItem> GetItemAtIndex(int index) const;  // none outside the row

    static void Describe(TypeBuilder<ThemeShopDoubleItem>& t);
};

}  // namespace themes
