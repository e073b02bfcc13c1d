// The cards on which a new player marks the artists they like; a page of the IntroPopup.
#pragma once
#include "engine/base/Event.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace navigation {

class VisualState;

struct SingerItemData {
    std::string name;
    Asset<Sprite> avatar;
    static void Describe(TypeBuilder<SingerItemData>& t);
};

class SingerItemDataAsset : public SettingsAsset {
public:
    std::vector<SingerItemData> Value;
    static void Describe(TypeBuilder<SingerItemDataAsset>& t);
};

class SingerItem : public Component {
public:
    Event<Ref<SingerItem>> OnItemSelected;  // picked, or no longer

    void Init(const SingerItemData& data);
    void OnItemClicked();
    bool IsPicked() const;
    static void Describe(TypeBuilder<SingerItem>& t);

private:
    Ref<Image> singerImage;
    Ref<Label> singerName;
    Ref<VisualState> itemVS;  // 1: picked
    std::optional<SingerItemData> itemData;
};

class SingerList : public Component {
public:
    Event<Ref<SingerItem>> OnItemSelected;
    std::vector<Ref<SingerItem>> items;

    void Refresh();  // none is picked then
    int NumberOfPickedItem() const;

    void OnEnable() override { Refresh(); }
    static void Describe(TypeBuilder<SingerList>& t);

private:
    void Forward(Ref<SingerItem> item) { OnItemSelected.Raise(item); }

    Asset<SingerItemDataAsset> dataAsset;
};

}  // namespace navigation
