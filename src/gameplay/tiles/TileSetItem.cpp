/*
 * A button for one tile set. Setup gives it the set and makes its own hidden copies of the start
 * tile and the lose mark. A click is only passed on through OnClick; the button does not frame
 * itself, so Select and UnSelect have to be called from outside. A message about an unlocked set
 * reaches each button, and the one concerned shows its new state.
 */
#include "gameplay/tiles/TileSetItem.h"

#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/kit/ExtendedGameObject.h"
#include "config/tables/ConfigABThemeSelection.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "gameplay/tiles/start/TileStart.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/navigation/widgets/buttons/EffectButtonCtrl.h"

namespace gameplay {

void TileSetItem::OnCreate() {
    if (imgSelected) imgSelected->Object()->SetActive(false);
    Object()->GetOrAddComponent<navigation::EffectButtonCtrl>();
    app::MessageBus::Subscribe(app::MessageBusType::UnlockSelectionThemeV2, {this, &TileSetItem::OnUnlocked});
}

void TileSetItem::Setup(const TileSet& set, const Ref<SceneObject>& parent) {
    // Checked before anything is changed, so a refused set leaves the button as it was.
    if (!parent || !set.tileStart || !set.tileLose) return;
    _tileSet = set;
    // Replaces the template in the button's own copy of the set; the caller's set keeps the
    // original.
    _tileSet.tileStart = app::ExtendedGameObject::Instantiate(set.tileStart, parent);
    _tileSet.tileStart->Object()->SetName(set.name + "_tilestart");
    _tileSet.tileLose = app::ExtendedGameObject::Instantiate(set.tileLose, parent);
    _tileSet.tileLose->Object()->SetName(set.name + "_tileLose");
    _tileSet.tileStart->Object()->SetActive(false);  // until this set is chosen
    _tileSet.tileLose->Object()->SetActive(false);
    if (icon) icon->sprite = set.icon;
    // Comes last, as it reads the state from _tileSet.
    SetupV2();
}

void TileSetItem::SetupV2() {
    if (stateTypeSelectionTheme && config::ConfigABThemeSelection::RunSelectionThemeV2())
        stateTypeSelectionTheme->SetState(static_cast<int>(_tileSet.selectionThemeV2Data.type), false);
}

void TileSetItem::OnUnlocked(const app::Message& message) {
    // Unlock is given the name from the message, and only when it returns true is the state shown
    // anew. A message without text counts as an empty name.
    if (_tileSet.selectionThemeV2Data.Unlock(message.data.Get<std::string>(""))) SetupV2();
}

void TileSetItem::OnClick_Item() {
    app::LogV2::Log("OnClick_Item: " + Object()->Name());
    OnClick.Raise(this);
}

void TileSetItem::Select() {
    if (!imgSelected) return;
    // A fade begun by UnSelect would switch the frame off at its end, even after a new Select, so
    // it is stopped first.
    KillTweens(imgSelected);
    imgSelected->Object()->SetActive(true);
    FadeTo(imgSelected, 1, 0.5f).From(0);
}

void TileSetItem::UnSelect() {
    if (!imgSelected) return;
    KillTweens(imgSelected);
    // The frame stays active until it has faded out, or the fade would not be seen.
    FadeTo(imgSelected, 0, 0.5f).From(1).OnComplete(this, [this] { imgSelected->Object()->SetActive(false); });
}

void TileSetItem::Describe(TypeBuilder<TileSetItem>& t) {
    t.Base<Component>();
    // _tileSet is not among the fields, because Setup fills it at run time.
    t.Fields<&TileSetItem::icon, &TileSetItem::imgSelected, &TileSetItem::stateTypeSelectionTheme>();
    t.Operation<&TileSetItem::OnClick_Item>();
}
REGISTER_COMPONENT(TileSetItem);

void TileSetData::Describe(TypeBuilder<TileSetData>& t) {
    t.Base<Component>();
    t.Field<&TileSetData::tileSet>();
}
REGISTER_COMPONENT(TileSetData);

}  // namespace gameplay
