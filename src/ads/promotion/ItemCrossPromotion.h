// Cells that each recommend one app: they show its picture, open its link at a tap, and log an event for the tap and
// one for every time that they come into view.
#pragma once
#include "ads/promotion/CrossPromotionsManager.h"
#include "app/Message.h"
#include "ui/songs/ItemInSongList.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace ads {

// With the wide banner.
class ItemCrossPromotion_UI : public songcards::ItemInSongList {
public:
    // False for an entry with too few fields; nothing has changed then.
    virtual bool Init(const std::string& entry);
    void OnClickPlay() override;

    void OnFrame() override;
    void OnDisable() override { viewInScene = false; }
    static void Describe(TypeBuilder<ItemCrossPromotion_UI>& t);

protected:
    void Take(const std::vector<std::string>& fields, CrossField picture, CrossField impression);
    virtual void OnPicture() {}

    Ref<Image> img;
    std::string link, customEvent, customEventImp;

private:
    std::string pictureUrl;
    bool inited = false, viewInScene = false;
};

// The cell of the popup, tinted until its picture has come.
class ItemCrossPromotion : public ItemCrossPromotion_UI {
public:
    static void Describe(TypeBuilder<ItemCrossPromotion>& t);

private:
    void OnPicture() override;
};

// With icon and title, like a song. It chooses an app by itself when it is enabled, and another after a tap.
class ItemCrossPromotionSongList_UI : public ItemCrossPromotion_UI {
public:
    bool RanCross();     // of the apps that were not tapped; false when there is none, and the cell should be hidden
    bool RanAllCross();  // of all
    bool Init(const std::string& entry) override;
    void OnClickPlay() override;

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<ItemCrossPromotionSongList_UI>& t);

private:
    bool ShowOneOf(const std::vector<std::string>& entries);
    void OnLanguageChanged(const app::Message&);

    Ref<Label> lblTitle;
    std::string locallizeTitle;
};

}  // namespace ads
