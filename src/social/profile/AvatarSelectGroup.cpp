/*
 * Builds the avatar picker out of cells, two grids and a group that leads them. The group counts
 * the avatars of the active sets, turns them into one list of ids and gives each grid its number
 * of cells. The grids make their cells over several frames and raise an event when done; once both
 * are whole, the group fills the cells in list order and selects the player's own avatar. A tap on
 * a cell goes back to the group, which moves the selection and tells its listeners.
 */
#include "social/profile/AvatarSelectGroup.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "assets/loading/AddressableAssetsDatabase.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/base/Format.h"
#include "engine/data/Settings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/UserProfileServices.h"

namespace social {

using assets::AddressableAssetsDatabase;

REGISTER_COMPONENT(AvatarSelectItem);
REGISTER_COMPONENT(AvatarGrid);
REGISTER_COMPONENT(AvatarSelectGroup);

namespace {
constexpr int FreeAvatars = player::UserProfileServices::FreeAvatarCount;
}

void Describe(EnumBuilder<UnlockType>& e) { e.Values<UnlockType::Free, UnlockType::RewardedAd>(); }

// Both parameters are taken by value, because the routine goes on after the caller has returned.
// The image may be gone when the sprite arrives, hence the test after the wait.
Task<> ShowAvatar(Ref<Image> image, std::string avatarId) {
    const auto sprite = co_await AddressableAssetsDatabase::GetAvatar(avatarId);
    if (!image) co_return;
    image->sprite = sprite;
    image->SetEnabled(bool(sprite));
}

// ---- a cell

void AvatarSelectItem::Describe(TypeBuilder<AvatarSelectItem>& t) {
    using A = AvatarSelectItem;
    t.Base<Component>();
    t.Fields<&A::baseUnlockType, &A::avatar, &A::check, &A::lockedIcon, &A::lockedOverlay, &A::highlight>();
}

void AvatarSelectItem::OnCreate() { GetComponent<Button>()->OnClick.Add(this, &AvatarSelectItem::OnTap); }

void AvatarSelectItem::OnTap() {
    analytics::AnalyticsHelper::LogNormalAnalytic("avatar_shop_click", "avatar_name", avatarId);
    OnClick.Raise(Ref<AvatarSelectItem>(this));
}

void AvatarSelectItem::SetSelected(bool selected) {
    isSelected = selected;
    RefreshUI();
}

// Looked up once and then kept in unlockType. A cell is free if it was set up so or if the
// settings say so under its avatar's id; a missing entry counts as locked.
UnlockType AvatarSelectItem::GetUnlockType() {
    if (!unlockType) {
        const bool isFree =
            baseUnlockType == UnlockType::Free || Settings::GetText(avatarId) == ToText(UnlockType::Free);
        unlockType = isFree ? UnlockType::Free : UnlockType::RewardedAd;
    }
    return *unlockType;
}

// Replaces both the kept value and the stored one, but does not flush: callers do that, so that
// filling many cells writes out once.
void AvatarSelectItem::SetUnlockType(UnlockType type) {
    unlockType = type;
    Settings::SetText(avatarId, ToText(type));
    RefreshUI();
}

void AvatarSelectItem::RefreshUI() {
    const bool isLocked = GetUnlockType() == UnlockType::RewardedAd;
    ShowAvatar(avatar, avatarId);
    // A locked cell can be selected, to be unlocked: it then has the highlight but not the check
    // mark.
    Show(check, isSelected && !isLocked);
    Show(highlight, isSelected);
    // Cells without the lock pictures are allowed.
    if (!lockedIcon || !lockedOverlay) return;
    lockedIcon->SetActive(isLocked);
    lockedOverlay->SetActive(isLocked);
}

// ---- a grid

void AvatarGrid::Describe(TypeBuilder<AvatarGrid>& t) {
    t.Base<Component>();
    t.Fields<&AvatarGrid::_gridLayout, &AvatarGrid::_cell>();
}

// Hiding has ended its routines, wherever they stood.
void AvatarGrid::OnEnable() {
    Initialize();
    // A grid hidden halfway still has IsRenderUICompleted false, so its cells are made again from
    // the start.
    if (_count > 0 && !IsRenderUICompleted) SetCount(_count);
}

void AvatarGrid::SetCount(int count) {
    _count = count;
    // The count alone is not enough: RenderUI notes it at its start, so a run that was cut short
    // would pass for a finished one.
    if (IsRenderUICompleted && count == _previousCount) return;
    rendering.Stop();
    // With nothing to make or remove the grid is done at once, and the event is raised inside this
    // call. A count of zero with cells left still runs the routine, which clears them.
    IsRenderUICompleted = count == 0 && _items.empty();
    if (IsRenderUICompleted) return OnRenderUICompleted.Raise();
    rendering = RunRoutine(RenderUI());
}

Routine AvatarGrid::RenderUI() {
    _previousCount = _count;
    _items.clear();
    const auto holder = _gridLayout->Object();
    for (const auto& old : holder->Children()) {
        // Hidden as well as destroyed, so that the old cells do not show beside the new ones while
        // they are being removed.
        old->SetActive(false);
        Destroy(old);
    }
    for (int place = 0; place < _count; ++place) {
        _items.push_back(Instantiate(_cell, holder)->GetComponent<AvatarSelectItem>());
        // Waits after places 0, 10, 20 and so on. For 25 cells the frames make 1, 10, 10 and 4.
        if (place % 10 == 0) co_await NextFrame();
    }
    IsRenderUICompleted = true;
    OnRenderUICompleted.Raise();
}

Routine AvatarGrid::SetGridLayoutProperties() {
    // The width is read a frame later and after a forced layout, as it may not be settled when the
    // grid has just been enabled.
    co_await NextFrame();
    const auto rect = _gridLayout->GetComponent<RectTransform>();
    rect->LayoutNow();
    // Four square cells in a row with three gaps between them: a width of 430 and a spacing of 10
    // give (430 - 30) / 4 = 100.
    const float side = (rect->Width() - 3 * _gridLayout->spacing.x) / 4;
    app::LogV2::Log(Format("SetGridLayoutProperties gridWidth: {0}, cellSize: {1}", rect->Width(), side));
    _gridLayout->cellSize = {side, side};
}

// ---- the group

void AvatarSelectGroup::Describe(TypeBuilder<AvatarSelectGroup>& t) {
    t.Base<Component>();
    t.Fields<&AvatarSelectGroup::_basicSet, &AvatarSelectGroup::_specialSet>();
}

// Sets of 3 without prefix, 2 with "x_" and 2 without prefix give avatar_1 to avatar_3,
// x_avatar_1, x_avatar_2, avatar_4 and avatar_5. Which ones are free depends on the place in the
// whole list, not in the set, so the order of the sets matters.
std::vector<AvatarSelectGroup::AvatarData> AvatarSelectGroup::AvatarsOf(const std::vector<Set>& sets) {
    std::vector<AvatarData> avatars;
    int running = 0;
    for (const auto& [prefix, count] : sets)
        for (int place = 1; place <= count; ++place)
            avatars.push_back({Format("{0}avatar_{1}", prefix, prefix.empty() ? ++running : place),
                               std::ssize(avatars) < FreeAvatars ? UnlockType::Free : UnlockType::RewardedAd});
    return avatars;
}

Task<> AvatarSelectGroup::Build() {
    const auto active = AddressableAssetsDatabase::GetActiveAvatarSets();
    std::vector<Task<int>> counts;
    for (const auto set : active)
        counts.push_back(AddressableAssetsDatabase::GetItemCountAsync(AddressableAssetsDatabase::Label(set)));
    std::vector<Set> sets;
    for (size_t i = 0; i < active.size(); ++i) {
        const int count = co_await counts[i].With(LifeToken());
        sets.push_back(
            {app::Singleton::GameConfigManager()->GameInfo()->AvatarSetTable().Get(active[i]).Prefix, count});
    }
    _avatarDataList = AvatarsOf(sets);
    // Has to come before SetCount, since a grid with a count of zero raises the event during that
    // call.
    for (const auto& grid : {_basicSet, _specialSet})
        grid->OnRenderUICompleted.AddOnce(this, &AvatarSelectGroup::FillCells);
    _basicSet->SetCount(FreeAvatars);
    // With seven free avatars, ten in all leave 3 for this grid, and five leave 0 instead of -2.
    _specialSet->SetCount(std::max(int(_avatarDataList.size()) - FreeAvatars, 0));
}

void AvatarSelectGroup::Refresh() {
    // Before the first fill there is nothing to renew; that fill will read the profile as it is
    // then.
    if (!_avatarSelectItems.empty()) FillCells();
}

void AvatarSelectGroup::FillCells() {
    // Each grid's event leads here, and the one that finishes first finds the other incomplete and
    // leaves the work to the later call.
    if (!_basicSet->IsRenderUICompleted || !_specialSet->IsRenderUICompleted) return;
    const auto profile = player::PlayerDataService::Instance()->GetPlayerData();
    _avatarSelectItems.clear();
    for (const auto& grid : {_basicSet, _specialSet}) {
        grid->OnRenderUICompleted.Remove(this, &AvatarSelectGroup::FillCells);
        for (const auto& cell : grid->Items()) {
            if (_avatarSelectItems.size() == _avatarDataList.size()) break;
            // The number of cells filled so far is the index into the list, and it runs on from
            // the first grid into the second.
            const auto& [id, unlockType] = _avatarDataList[_avatarSelectItems.size()];
            cell->SetAvatarId(id);
            // The profile and the list decide here, not the settings: an avatar missing from the
            // profile's unlocked ones has its stored entry overwritten with the list's type.
            cell->SetUnlockType(profile->unlockedAvatars.Has(id) ? UnlockType::Free : unlockType);
            cell->OnClick.AddOnce(this, &AvatarSelectGroup::SelectAvatar);
            _avatarSelectItems.push_back(cell);
        }
    }
    Settings::Flush();
    if (_avatarSelectItems.empty()) return;
    const auto own = std::ranges::find_if(_avatarSelectItems,
                                          [&](const auto& cell) { return cell->AvatarId() == profile->avatarId; });
    SelectAvatar(own == _avatarSelectItems.end() ? _avatarSelectItems.front() : *own);
}

void AvatarSelectGroup::SelectAvatar(Ref<AvatarSelectItem> item) {
    if (!item) return;
    // The old cell is cleared before the new one is marked, so that tapping the selected cell
    // again leaves it selected.
    if (_selectedItem) _selectedItem->SetSelected(false);
    item->SetSelected(true);
    _selectedItem = item;
    OnItemSelected.Raise(item);
}

}  // namespace social
