// The cells of the avatar picker: a grid with the seven free avatars, and one with all others, each of which a video
// unlocks for good. Cells are made a few in a frame, and filled when both grids are whole.
#pragma once
#include "engine/scene/Component.h"
#include "social/Room.h"

namespace engine {
class GridLayout;
class Image;
}  // namespace engine

namespace social {

enum class UnlockType : int { Free = 0, RewardedAd = 1 };
void Describe(EnumBuilder<UnlockType>& e);

class AvatarSelectItem : public Component {
public:
    const std::string& AvatarId() const { return avatarId; }
    void SetAvatarId(std::string id) { avatarId = std::move(id); }
    bool IsSelected() const { return isSelected; }
    void SetSelected(bool selected);
    // Kept in the settings under the avatar's id.
    UnlockType GetUnlockType();
    void SetUnlockType(UnlockType type);
    void RefreshUI();

    Event<Ref<AvatarSelectItem>> OnClick;

    void OnCreate() override;
    static void Describe(TypeBuilder<AvatarSelectItem>& t);

private:
    void OnTap();

    std::string avatarId;
    bool isSelected = false;
    UnlockType baseUnlockType = UnlockType::RewardedAd;
    std::optional<UnlockType> unlockType;
    Ref<Image> avatar;
    Ref<SceneObject> check, lockedIcon, lockedOverlay, highlight;
};

class AvatarGrid : public Component {
public:
    int Count() const { return _count; }
    void SetCount(int count);  // the same again makes nothing anew
    const std::vector<Ref<AvatarSelectItem>>& Items() const { return _items; }
    void Initialize() { RunRoutine(SetGridLayoutProperties()); }

    bool IsRenderUICompleted = false;
    Event<> OnRenderUICompleted;

    void OnEnable() override;
    static void Describe(TypeBuilder<AvatarGrid>& t);

private:
    Routine RenderUI();
    Routine SetGridLayoutProperties();

    Ref<GridLayout> _gridLayout;
    Ref<SceneObject> _cell;
    int _count = 0, _previousCount = 0;
    std::vector<Ref<AvatarSelectItem>> _items;
    RoutineHandle rendering;
};

class AvatarSelectGroup : public Component {
public:
    struct AvatarData {
        std::string AvatarId;
        social::UnlockType UnlockType;
    };
    struct Set {
        std::string prefix;
        int count = 0;
    };
    // Sets without a prefix share one numbering.
    static std::vector<AvatarData> AvatarsOf(const std::vector<Set>& sets);

    const Ref<AvatarSelectItem>& SelectedItem() const { return _selectedItem; }  // none while there is no avatar
    void SelectAvatar(Ref<AvatarSelectItem> item);
    void Refresh();  // to what the profile holds by now
    Event<Ref<AvatarSelectItem>> OnItemSelected;

    void OnStart() override { Build(); }
    static void Describe(TypeBuilder<AvatarSelectGroup>& t);

private:
    Task<> Build();
    void FillCells();

    Ref<AvatarGrid> _basicSet, _specialSet;
    std::vector<Ref<AvatarSelectItem>> _avatarSelectItems;
    std::vector<AvatarData> _avatarDataList;
    Ref<AvatarSelectItem> _selectedItem;
};

// For images that show an avatar by its id; one that cannot be found leaves the image empty.
Task<> ShowAvatar(Ref<Image> image, std::string avatarId);

}  // namespace social
