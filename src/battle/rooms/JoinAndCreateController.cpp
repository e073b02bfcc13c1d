/*
 * Runs the form for creating a room, joining one by number, or giving a password. Open passes a
 * request, OnSet resets the fields and picks the layout for its type, and RequestServer checks the
 * input and hands it to the request's own callbacks. The form itself does not talk to the server.
 * isOpen ties this together: OnSet raises it, RequestServer needs it, and OnClose clears it so
 * that the closing happens once.
 */
#include "battle/rooms/JoinAndCreateController.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "battle/rooms/MessageOnline.h"
#include "config/AbtestController.h"
#include "config/LocalizationConstant.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace battle {
namespace {

constexpr auto formScene = navigation::Scenes::JoinAndCreateRoomPopUp;

// Blank parts are dropped and the others trimmed, so a stray separator or line break in the text
// makes no empty name. A blank text gives an empty list.
std::vector<std::string> NamesOf(std::string_view textKey) {
    std::vector<std::string> names;
    for (const auto& part : Split(Localization::Get(textKey), JoinAndCreateController::SEPERATOR))
        if (!IsBlank(part)) names.emplace_back(Trim(part));
    return names;
}

}  // namespace

void JoinAndCreateController::Open(RequestJoinAndCreate request) {
    navigation::SceneManager::Instance()->OpenPopup(formScene, std::move(request));
}

void JoinAndCreateController::CloseIfOpen() {
    if (const auto form = Scenes::FindFirst<JoinAndCreateController>()) form->OnClose();
}

void JoinAndCreateController::OnEnable() {
    SSController::OnEnable();
    OfferNames();
}

void JoinAndCreateController::OfferNames() {
    // A copy, so taking out the zero characters leaves the name in the profile as it was.
    auto own = player::PlayerDataService::Instance()->GetPlayerData()->facebook_name;
    std::erase(own, '\0');
    std::vector<std::string> names;
    if (!own.empty())
        for (const auto& pattern : NamesOf("1095")) names.push_back(Format(pattern, own));
    // Drawn before the general names join the list, so the range covers only those made from the
    // player's own name. Without such a name, entry 0 of the general ones is chosen.
    const int first = names.empty() ? 0 : Random::Int(0, int(names.size()));
    std::ranges::move(NamesOf(config::LocalizationConstant::CUSTOM_MATCH_ROOM_NAME), std::back_inserter(names));
    dropDownInputName->SetOptions(std::move(names));
    dropDownInputName->SetQuiet(first);
}

void JoinAndCreateController::OnSet(const Value& data) {
    // Raised before the request is tested, because OnClose does nothing while it is false, and a
    // form without a request could not close itself.
    isOpen = true;
    const auto request = data.Get<RequestJoinAndCreate>();
    if (!request) return OnClose();
    analytics::AnalyticsHelper::LogTutorialPopupShown(analytics::FeatureScreen::password_room);
    req = *request;
    inputName->Clear();
    // ShowJoin narrows the field to digits and sets it again where it is needed; the other types
    // must not inherit that.
    inputName->contentType = ContentType::Standard;
    inputPassword->Clear();
    inputPassword->interactable = true;
    // A new room takes its name from the dropdown and a join types a number. INPUT_PASS shows
    // neither field.
    dropDownInputName->Object()->SetActive(req.type == TYPE::CREATE);
    inputName->Object()->SetActive(req.type == TYPE::JOIN);

    // Goes before the A/B test: a request for a password needs its field whichever group the
    // player is in.
    if (req.type == TYPE::INPUT_PASS) return ShowPassword();
    const bool withPassword = config::AbtestController::IsIn(config::ABName::AB_PASSWORD_ROOM);
    stateUI->SetState(withPassword ? 1 : 0, true);
    req.type == TYPE::CREATE ? ShowCreate(withPassword) : ShowJoin(withPassword);
}

void JoinAndCreateController::ShowCreate(bool withPassword) {
    inputName->characterLimit = 99;
    lbAction->SetTextKey("414");
    lbTitle->SetTextKey("410");
    lbTips->SetTextKey("412");
    titleNameTxt->SetTextKey("423");
    titlePassTxt->SetTextKey(withPassword ? "816" : "808");
    if (withPassword) lbTipPass->SetTextKey("821");
}

void JoinAndCreateController::ShowJoin(bool withPassword) {
    inputName->characterLimit = 30;
    inputName->contentType = ContentType::IntegerNumber;
    // A tap makes room for another number; where none is typed, the last room's comes back.
    const auto recent = player::PlayerDataService::Instance()->RecentRoomNum();
    inputName->SetText(recent);
    // Both handlers run long after this method has returned, so they hold `recent` by value. A tap
    // clears the field only while it still shows that suggestion; a number the player typed
    // himself stays.
    inputName->OnFocused.Add(this, [=, this] {
        if (inputName->Text() == recent) inputName->Clear();
    });
    inputName->OnEndEdit.Add(this, [=, this](const std::string& text) {
        if (text.empty()) inputName->SetText(recent);
    });
    lbAction->SetTextKey("415");
    lbTitle->SetTextKey("411");
    lbTips->SetTextKey("434");
    // The remaining texts belong to the layout with a password field.
    if (!withPassword) return;
    titleNameTxt->SetTextKey("817");
    titlePassTxt->SetTextKey("821");
    lbTipPass->SetTextKey("821");
}

void JoinAndCreateController::ShowPassword() {
    stateUI->SetState(2, true);
    lbAction->SetTextKey("415");
    lbTitle->SetTextKey("818");
    lbTipPass->SetTextKey("821");
}

void JoinAndCreateController::RequestServer() {
    if (!isOpen || pressLock.IsPending()) return;
    // An empty timer that serves as a lock: for three seconds further presses are ignored, also
    // after a refused input, when the form stays open.
    pressLock = After(this, 3, [] {});
    analytics::AnalyticsHelper::LogTutorialButtonClick(analytics::FeatureScreen::password_room);
    if (HandOver()) OnClose();
}

// Returns true once a callback has been given the input. On false the form stays open with what
// was typed.
bool JoinAndCreateController::HandOver() {
    if (req.type == TYPE::CREATE) {
        // With no names in the list there is nothing to choose, and no room is asked for.
        if (dropDownInputName->Options().empty()) return false;
        req.eventCreatRoom(dropDownInputName->Chosen(), inputPassword->Text());
        return true;
    }
    // INPUT_PASS asks for no number and passes 0, so it cannot fail the test below.
    const auto number = req.type == TYPE::INPUT_PASS ? 0 : ParseInt(inputName->Text());
    const bool isEmpty = req.type == TYPE::JOIN && inputName->Text().empty();
    if (isEmpty || (req.eventJoinRoom && !number)) {
        // An empty field and an unreadable number get different texts, "820" and "493"; the empty
        // case is tested first because it fails to parse as well.
        MessageOnline::Tell(isEmpty ? "820" : "493");
        return false;
    }
    req.eventJoinRoom(number.value_or(0), inputPassword->Text());
    return true;
}

// By its name: a message may lie in front of it.
void JoinAndCreateController::OnClose() {
    // Several paths lead here: CloseIfOpen, a missing request and a successful hand-over. Only the
    // first of them announces, closes and logs.
    if (!std::exchange(isOpen, false)) return;
    app::MessageBus::Announce({app::MessageBusType::OnPopupClose});
    navigation::SceneManager::Instance()->ClosePopupWithName(GetName(formScene));
    analytics::AnalyticsHelper::LogTutorialExitClick(analytics::FeatureScreen::password_room);
}

void JoinAndCreateController::Describe(TypeBuilder<JoinAndCreateController>& t) {
    using J = JoinAndCreateController;
    t.Base<SSController>();
    t.Fields<&J::inputName, &J::dropDownInputName, &J::inputPassword, &J::lbTitle, &J::lbAction, &J::lbTips,
             &J::lbTipPass, &J::titleNameTxt, &J::titlePassTxt, &J::stateUI>();
    t.Operation<&J::RequestServer>();
}
REGISTER_COMPONENT(JoinAndCreateController);

}  // namespace battle
