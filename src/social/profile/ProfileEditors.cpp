/*
 * Holds the popups in which the player changes his avatar or his name, and the one that leads to
 * them. Both editors work alike: a save is sent to UserProfileServices behind a loading screen,
 * and only when it reports no error is the local profile changed, stored and announced on the
 * MessageBus, after which the popup closes. A flag in each keeps a second save from starting while
 * one is under way. Errors appear in a status line and leave the popup open for another try.
 */
#include "social/profile/ProfileEditors.h"

#include "ads/AdHelper.h"
#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "assets/download/ResourceLoaderManager.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/UserProfileServices.h"
#include "rankings/rows/PlayerPictures.h"
#include "ui/navigation/SceneManager.h"

namespace social {

using analytics::AnalyticsHelper;
using app::MessageBus;
using app::MessageBusType;
using navigation::SceneManager;
using player::PlayerDataService;
using player::UserProfileServices;

REGISTER_COMPONENT(EditAvatarPopUp);
REGISTER_COMPONENT(EditUserProfilePopUp);
REGISTER_COMPONENT(UserProfilePopUp);

DEVELOPER_ENTRY("Menus/Profile buttons", From::Home,
                [] { SceneManager::Instance()->OpenPopup(navigation::Scenes::UserProfilePopUp); });

namespace {

constexpr Color Good = Color::FromBytes(0x14, 0x6E, 0x5E), Bad = Color::FromBytes(0xC0, 0x2A, 0x45);

void ShowStatus(const Ref<Label>& line, const std::string& text, Color color = Bad) {
    line->SetText(text);
    line->color = color;
    // The parent is switched, not just the label, so anything around the text vanishes with it
    // when the text is empty.
    line->Object()->Parent()->SetActive(!text.empty());
}

// The service's own words; it has none when it could not be reached.
std::string ReasonOf(const std::string& error) {
    app::LogV2::Log("Error: " + error);
    return error.empty() ? Localization::Get("405") : Shorten(error, 120);
}

// Popups show one at a time, so the one that leads on has to make room.
void ChangePopup(navigation::SVView& from, navigation::Scenes to) {
    // Only a view of type POPUP is closed; another kind stays open beneath the new popup.
    if (from.typeView == navigation::TypeView::POPUP) from.OnClose();
    SceneManager::Instance()->OpenPopup(to);
}

void OpenAvatarPicker(navigation::SVView& from) {
    AnalyticsHelper::LogNormalAnalytic("avatar_profile_click");
    ChangePopup(from, navigation::Scenes::EditAvatarPopUp);
}

}  // namespace

// ---- the avatar

void EditAvatarPopUp::Describe(TypeBuilder<EditAvatarPopUp>& t) {
    using E = EditAvatarPopUp;
    t.Base<SVView>();
    t.Fields<&E::txtError, &E::btnUnlock, &E::avatarSelectGroup>();
    t.Operations<&E::OnUnlockClick, &E::OnSaveClicked>();
}

// The popup is kept, and the profile may have changed since it was open.
void EditAvatarPopUp::OnSet(const Value& opened) {
    SVView::OnSet(opened);
    avatarSelectGroup->Refresh();
}

void EditAvatarPopUp::OnEnable() {
    SVView::OnEnable();
    ShowStatus(txtError, "");
    MessageBus::Subscribe(MessageBusType::UnlockAvatar, {this, &EditAvatarPopUp::OnUnlockAvatar});
    avatarSelectGroup->OnItemSelected.AddOnce(this, &EditAvatarPopUp::OnItemSelected);
}

void EditAvatarPopUp::OnDisable() {
    // Undoes the subscription made in OnEnable, so that a hidden popup does not unlock whatever
    // was last selected in it.
    MessageBus::Unsubscribe(MessageBusType::UnlockAvatar, {this, &EditAvatarPopUp::OnUnlockAvatar});
    // If the popup is hidden during a save, the next opening must not find saving blocked.
    _isSaving = false;
}

void EditAvatarPopUp::OnItemSelected(Ref<AvatarSelectItem> item) {
    btnUnlock->SetActive(item->GetUnlockType() == UnlockType::RewardedAd);
}

void EditAvatarPopUp::OnUnlockClick() {
    // Nothing is unlocked here. That waits for the UnlockAvatar message, which OnUnlockAvatar
    // handles.
    ads::AdHelper::ShowRewardedVideoAds(ads::TypeReward::avatar_unlock, "EditAvatarPopUp", "edit_avatar_popup");
}

// The message's content is not read: the avatar selected at this moment is the one unlocked.
void EditAvatarPopUp::OnUnlockAvatar(const app::Message&) {
    const auto item = avatarSelectGroup->SelectedItem();
    if (!item) return;
    item->SetUnlockType(UnlockType::Free);
    Settings::Flush();
    // The selection itself has not changed, so the group raises no event; this call takes the
    // unlock button away.
    OnItemSelected(item);
    AnalyticsHelper::LogNormalAnalytic("avatar_shop_unlock", "avatar_name", item->AvatarId());
    // The profile has to know it too, because FillCells goes by the profile and would lock the
    // cell again at the next refresh.
    PlayerDataService::Instance()->GetPlayerData()->AddUnlockAvatar(item->AvatarId());
    PlayerDataService::Instance()->ForceSave(true);
}

void EditAvatarPopUp::OnSaveClicked() {
    const auto item = avatarSelectGroup->SelectedItem();
    // Leaves without a word if a save is running, nothing is selected or the avatar is already the
    // player's.
    if (_isSaving || !item || item->AvatarId() == PlayerDataService::Instance()->GetPlayerData()->avatarId) return;
    ShowStatus(txtError, "");
    SceneManager::Instance()->SetLoadingVisible();
    _isSaving = true;
    // Each editor passes "" for the part that it does not change, here the name. The id is copied
    // into the answer's handler, since the selection may have moved by the time it comes.
    UserProfileServices::Instance()->UpdateUser(
        "", item->AvatarId(),
        {this, [this, id = item->AvatarId()](const std::optional<std::string>& error) { OnSaved(id, error); }});
}

void EditAvatarPopUp::OnSaved(const std::string& avatarId, const std::optional<std::string>& error) {
    // Both are reset before the outcome is looked at, so that a failed save can be tried again.
    _isSaving = false;
    SceneManager::Instance()->SetLoadingVisible(false);
    if (error) return ShowStatus(txtError, ReasonOf(*error));
    ShowStatus(txtError, Localization::Get("avatar.updated"), Good);
    const auto profile = PlayerDataService::Instance()->GetPlayerData();
    profile->SetAvatarId(avatarId);
    PlayerDataService::Instance()->ForceSave(true);
    // The picture of the device's own account is this avatar.
    assets::ResourceLoaderManager::Instance()->RemoveTexture(rankings::SocialPictureUrl(profile->facebook_id));
    // Comes after the profile is set and the old texture dropped: an Avatar in sight reloads on
    // this message and would otherwise find the former picture.
    MessageBus::Announce({MessageBusType::SetUserAvatar});
    AnalyticsHelper::LogNormalAnalytic("avatar_shop_save", "avatar_name", avatarId);
    OnClose();
}

// ---- the name

void EditUserProfilePopUp::Describe(TypeBuilder<EditUserProfilePopUp>& t) {
    using E = EditUserProfilePopUp;
    t.Base<SVView>();
    t.Fields<&E::_usernameText, &E::_usernameTextInput, &E::_avatar, &E::_errorText>();
    t.Operations<&E::OnSaveClicked, &E::OnEditAvatarClicked>();
}

void EditUserProfilePopUp::OnEnable() {
    SVView::OnEnable();
    _isProcessing = false;
    const auto profile = PlayerDataService::Instance()->GetPlayerData();
    // This label is optional, while the input field has to be there.
    if (_usernameText) _usernameText->SetText(profile->username);
    _usernameTextInput->SetText(profile->username);
    ShowAvatar(_avatar, profile->avatarId);
    ShowStatus(_errorText, "");
}

// Refuses a blank anywhere in the name, not only at its ends, and counts characters instead of
// bytes: 16 Cyrillic letters pass although they take 32 bytes. An empty name passes, so the caller
// has to test for that itself.
bool EditUserProfilePopUp::IsValidUsername(std::string_view name) {
    for (size_t next = 0; next < name.size();) {
        const size_t begin = next;
        // Moves next on to the following character, which is why the loop has no step of its own.
        NextCodePoint(name, next);
        if (IsBlank(name.substr(begin, next - begin))) return false;
    }
    return CharacterCount(name) <= 16;
}

void EditUserProfilePopUp::OnEditAvatarClicked() { OpenAvatarPicker(*this); }

void EditUserProfilePopUp::OnSaveClicked() {
    if (_isProcessing) return;
    const auto name = _usernameTextInput->Text();
    if (name.empty()) return ShowStatus(_errorText, Localization::Get("name.missing"));
    if (!IsValidUsername(name)) return ShowStatus(_errorText, Localization::Get("name.invalid"));
    // The name has passed its checks by now; set any earlier, the flag would stay on after a
    // refused name and block later saves.
    _isProcessing = true;
    ShowStatus(_errorText, "");
    SceneManager::Instance()->SetLoadingVisible();
    UserProfileServices::Instance()->UpdateUser(
        name, "", {this, [this, name](const std::optional<std::string>& error) { OnSaved(name, error); }});
}

void EditUserProfilePopUp::OnSaved(const std::string& name, const std::optional<std::string>& error) {
    SceneManager::Instance()->SetLoadingVisible(false);
    _isProcessing = false;
    if (error) {
        // Worked out even if the name is merely taken, because ReasonOf also writes the error to
        // the log.
        const auto reason = ReasonOf(*error);
        // "duplicate key" is how a database words a breach of uniqueness; the player is told that
        // the name is taken instead.
        return ShowStatus(_errorText,
                          error->find("duplicate key") != error->npos ? Localization::Get("name.taken") : reason);
    }
    // Set before the announcement, so that listeners who read the profile get the new name.
    PlayerDataService::Instance()->GetPlayerData()->SetUsername(name);
    PlayerDataService::Instance()->ForceSave(true);
    MessageBus::Announce({MessageBusType::SetUsername});
    OnClose();
}

// ---- the ways to them

void UserProfilePopUp::Describe(TypeBuilder<UserProfilePopUp>& t) {
    using U = UserProfilePopUp;
    t.Base<SVView>();
    t.Operations<&U::OnEditProfileClicked, &U::OnEditAvatarClicked, &U::OnChooseLanguageClicked>();
}

void UserProfilePopUp::OnEditProfileClicked() { ChangePopup(*this, navigation::Scenes::EditUserProfilePopUp); }
void UserProfilePopUp::OnEditAvatarClicked() { OpenAvatarPicker(*this); }
void UserProfilePopUp::OnChooseLanguageClicked() { ChangePopup(*this, navigation::Scenes::ChooseLanguagePopUp); }

}  // namespace social
