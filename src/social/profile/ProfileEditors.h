// The popups in which the player changes his name and his avatar. The profile service has to agree first: when it
// refuses or does not answer, the popup says so and the saved profile stays as it was.
#pragma once
#include "app/Message.h"
#include "social/profile/AvatarSelectGroup.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class InputField;
class Label;
}  // namespace engine

namespace social {

class EditAvatarPopUp : public navigation::SVView {
public:
    void OnUnlockClick();
    void OnSaveClicked();  // also takes a locked one: the unlock button lies over this one

    void OnSet(const Value& opened) override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<EditAvatarPopUp>& t);

private:
    void OnItemSelected(Ref<AvatarSelectItem> item);
    void OnUnlockAvatar(const app::Message&);
    void OnSaved(const std::string& avatarId, const std::optional<std::string>& error);

    Ref<Label> txtError;  // its parent is seen while it has a text
    Ref<SceneObject> btnUnlock;
    Ref<AvatarSelectGroup> avatarSelectGroup;
    bool _isSaving = false;
};

class EditUserProfilePopUp : public navigation::SVView {
public:
    static bool IsValidUsername(std::string_view name);

    void OnSaveClicked();
    void OnEditAvatarClicked();

    void OnEnable() override;
    static void Describe(TypeBuilder<EditUserProfilePopUp>& t);

private:
    void OnSaved(const std::string& name, const std::optional<std::string>& error);

    Ref<InputField> _usernameText, _usernameTextInput;  // the first is optional; the second is what is saved
    Ref<Image> _avatar;
    Ref<Label> _errorText;  // its parent is seen while it has a text
    bool _isProcessing = false;
};

// The ways to both, and to the choice of language, for the older menus.
class UserProfilePopUp : public navigation::SVView {
public:
    void OnEditProfileClicked();
    void OnEditAvatarClicked();
    void OnChooseLanguageClicked();

    static void Describe(TypeBuilder<UserProfilePopUp>& t);
};

}  // namespace social
