/*
 * Dresses the board in a theme and changes its background with the mood. OnCreate subscribes and,
 * if there is a core, sets up lines, background and snow; OnStart then swaps the perfect line for
 * an area and remembers the first sprite. A mood message waits for a while, is mapped to a
 * background index and ends in AnnounceBackground, which passes the index and its colour on by
 * message. Fever either tints that same background or swaps the normal lines for a second set.
 */
#include "themes/core/ThemeController.h"

#include "app/LogV2.h"
#include "app/MessagePayloads.h"
#include "app/SignalBus.h"
#include "app/kit/CorHelpers.h"
#include "app/kit/ExtendedGameObject.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/ConfigManager.h"
#include "config/GameSettingInitial.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/tables/ConfigABThemeSelection.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Container.h"
#include "gameplay/core/FeverModeController.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/effects/PerfectArea.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/start/TileStart.h"
#include "player/session/GlobalService.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/navigation/widgets/layout/ScaleToFill.h"

namespace themes {

using app::CorHelpers;
using app::MessageBus;
using app::MessageBusType;
using gameplay::GamePlayCore;

namespace {

// One fewer than the lanes, since the lines stand between them and not at the outer edges.
constexpr int LinesBetweenLanes = GamePlayCore::MAX_LANE - 1;
constexpr int Snowflakes = 5;
constexpr int BehindEverything = -150;

int Any(std::size_t count) { return Random::Int(0, static_cast<int>(count)); }
bool IsIn(int index, std::size_t count) { return index >= 0 && index < static_cast<int>(count); }

// As somebody who draws a theme sends them.
void SendDrawings() {
    const auto sky = [](int mood) { return Assets::Load<Sprite>(Format("skies/fair_{0}", mood)); };
    MessageBus::Announce({MessageBusType::CreativeThemeChange,
                          app::CreativeThemeChangeEventData{.tileShortSprite = Assets::Load<Sprite>("lamps/ribbed"),
                                                            .background_0 = sky(0),
                                                            .background_1 = sky(1),
                                                            .background_2 = sky(2),
                                                            .background_3 = sky(3),
                                                            .background_4 = sky(4)}});
}

}  // namespace

DEVELOPER_ENTRY("Board/Another theme's drawings", From::Play, &SendDrawings);  // heard in developer mode

void ThemeController::OnCreate() {
    // Subscribed once, at creation, unlike the messages in Listeners, which come and go with
    // OnEnable and OnDisable.
    MessageBus::Subscribe(MessageBusType::MoodChange, {this, &ThemeController::OnMoodChange});
    if (config::GameSettingInitial::Instance()->bDevMode)
        MessageBus::Subscribe(MessageBusType::CreativeThemeChange, {this, &ThemeController::OnCreativeThemeChange});
    if (_signalBus) _signalBus->Subscribe<app::ReplaySignal>({this, &ThemeController::OnReplay});
    InitThemeVisual();
}

void ThemeController::OnStart() {
    ReplacePerfectAreaVisual();
    if (bgSprite) _spriteBgInitial = bgSprite->sprite;
}

MessageBus::Listeners ThemeController::Listeners() {
    // One list serves both subscribing and unsubscribing, so the two cannot drift apart.
    return {{MessageBusType::FeverModeColor, {this, &ThemeController::OnFeverModeActivate}},
            {MessageBusType::ActionPhaseBG, {this, &ThemeController::OnChangeActionPhase}},
            {MessageBusType::SyncLineChanged, {this, &ThemeController::OnSyncLineChanged}}};
}

void ThemeController::OnEnable() { MessageBus::Subscribe(Listeners()); }

void ThemeController::OnDisable() { MessageBus::Unsubscribe(Listeners()); }

const gameplay::TileSet& ThemeController::GetTileSet() {
    // Made at the first call and then kept, so the drawings must be in place before anybody asks
    // for the set.
    if (!tileSet) tileSet = {.icon = icon, .tiles = tiles, .tileStart = tileStart, .tileLose = spriteLose};
    return *tileSet;
}

// --- it is set up

void ThemeController::InitThemeVisual() {
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    // The lanes may not be measured yet. PlaceLines therefore runs below with what is known, and
    // once more when the sizes arrive.
    core->OnLaneSizeCalculated.AddOnce(this, &ThemeController::PlaceLines);
    if (laneLine && !IsLaneSeparatorsHidden()) MakeLines(normalLine, laneLine);
    FitBackground();
    if (perfectImg && core->perfectLine) CorHelpers::SetY(perfectImg, core->perfectLine->Position().y);
    // Comes before PlaceLines so that the fever lines are placed along with the normal ones.
    MakeFeverLines();
    PlaceLines();
    LetItSnow();

    using config::ConfigABThemeSelection;
    if (ConfigABThemeSelection::RunSelectionTheme() && ConfigABThemeSelection::RunOnlySongListAndThemeDefault()) {
        if (stateEffect) stateEffect->SetState(1);
        OnSetupThemeComplese.Raise(scale ? scale->sizeViewPort.x : 0);
    }
    if (bgSprite) {
        bgSprite->sortingOrder = BehindEverything;
        bgSprite->Object()->SetLocalPosition(Vector3::Zero);
    }
    // The colours must be there first, because the call after this one announces one of them.
    SetupMoodChangeColors();
    ChangeBgMainSprite(0);
}

bool ThemeController::IsLaneSeparatorsHidden() const {
    const auto& flag = app::Singleton::FeatureConfig()->LaneTapEffect;
    return flag.IsEnabled() && flag.Config().LaneSeparatorsHidden;
}

Ref<SceneObject> ThemeController::Copy(const Ref<SceneObject>& original, const Ref<SceneObject>& parent) const {
    return app::ExtendedGameObject::InstantiateWith(_resolver, original, parent);
}

void ThemeController::MakeLines(std::vector<Ref<SceneObject>>& lines, const Ref<SceneObject>& original) {
    // Fever lines too go under the parent of laneLine, so both kinds share one space.
    for (int i = 0; i < LinesBetweenLanes; ++i) lines.push_back(Copy(original, laneLine->Parent()));
}

void ThemeController::PlaceLines() {
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    for (const auto* lines : {&normalLine, &feverLine})
        for (std::size_t i = 0; i < lines->size(); ++i) {
            const auto& line = (*lines)[i];
            if (!line) continue;
            // Line i stands on the border after lane i: with left at -3 and tiles 1.5 wide, i = 0,
            // 1 and 2 give -1.5, 0 and 1.5.
            if (core->left)
                CorHelpers::SetX(line, core->left->Position().x + core->tileSizeX * static_cast<float>(i + 1));
            if (core->cam) CorHelpers::SetY(line, core->cam->Object()->Position().y);
        }
}

void ThemeController::FitBackground() {
    if (!scale) return;
    scale->mainCam = GamePlayCore::Instance()->cam;
    scale->Scale();
    // A sprite set by the theme wins; the child is looked up where that was left empty.
    if (bgSprite) return;
    if (const auto found = scale->Object()->FindChild(BG_MAIN)) bgSprite = found->GetComponent<SpriteRenderer>();
}

void ThemeController::MakeFeverLines() {
    // The player's fever variant overrules the theme's own setting; without a variant that setting
    // holds.
    if (const auto fever = gameplay::FeverModeController::VariantOfPlayer()) shouldSwitchLine = !fever->needSliceAnim;
    const auto original = shouldSwitchLine && laneLine ? Assets::Load<Template>("GridLight") : nullptr;
    if (!original) return;
    MakeLines(feverLine, original->Root());
    // The first line alone gets the rate of its sparks by chance, from 10 to 100; the others keep
    // that of the template.
    if (const auto sparks = feverLine.front()->GetInChildren<ParticleSystem>(true))
        sparks->rate = Random::Float(10, 100);
    for (const auto& line : feverLine) {
        line->SetLocalScale(Vector3{98, 8000, 1});
        line->SetActive(false);
    }
}

void ThemeController::LetItSnow() {
    if (!config::ConfigManager::Instance()->configsFrb->showXmasSnow2) return;
    if (snowLayer) snowLayer->SetActive(true);
    const auto core = GamePlayCore::Instance();
    for (int i = 0; snowflake && i < Snowflakes; ++i) {
        const auto flake = app::ExtendedGameObject::Instantiate(snowflake, perfectLineObject);
        // The first flake falls on the left edge itself, where PlaceLines begins one tile further
        // in.
        if (core->left) CorHelpers::SetX(flake, core->left->Position().x + core->tileSizeX * static_cast<float>(i));
        if (core->perfectLine) CorHelpers::SetY(flake, core->perfectLine->Position().y);
        flake->SetLocalScale(Vector3{0.02713381f, 0.4665702f, 1});
        flake->SetActive(true);
    }
}

void ThemeController::ReplacePerfectAreaVisual() {
    if (!perfectImg) return;
    const auto& zone = app::Singleton::FeatureConfig()->PerfectZone;
    // With any other type of zone the line goes and no area takes its place.
    if (zone.IsEnabled() && zone.Config().Type != config::PerfectZoneType::Area) return Destroy(perfectImg);
    const auto original = Assets::Load<Template>(PERFECT_AREA);
    if (!original) return;

    // The line was drawn for a parent that is scaled; the area is not.
    const auto parent = perfectImg->Parent();
    const bool isParentScaled = parent && std::abs(parent->LocalScale().y - 1) > 0.00001f;
    const auto reference = !parent || isParentScaled ? parent : parent->Parent();
    const float scaled = reference ? reference->LocalScale().y : 1;
    // A scale of 1 or 0 leaves the area as it is, which also avoids a division by zero. A parent
    // scaled to 0.5 gives 50, so the area shrinks to a fiftieth. Under an unscaled parent the next
    // one up counts: if that has 2, the factor is 200.
    const float factor = scaled == 1 || scaled == 0 ? 1 : scaled * 100;

    const auto area = Copy(original->Root(), parent);
    area->SetLocalPosition(perfectImg->LocalPosition());
    area->SetLocalScale(area->LocalScale() / factor);
    if (const auto look = area->GetComponent<gameplay::PerfectArea>()) {
        // SetupPerfectLine still needs the old line, so this must run before that is destroyed.
        zone.IsEnabled() ? look->SetupPerfectZone(moodChangeBgs) : look->SetupPerfectLine(perfectImg, moodChangeBgs);
    }
    Destroy(perfectImg);
    perfectImg = area;
}

// --- moods

// The colour that each background has as a whole, a little brighter.
void ThemeController::SetupMoodChangeColors() {
    _moodChangeColors.clear();
    for (const auto& picture : moodChangeBgs) {
        if (!picture || !picture->GetTexture()) continue;
        using app::Texture2DExtensions;
        const auto color = Texture2DExtensions::SampleColor(picture->GetTexture(), app::ColorSampleType::Dominant);
        const auto [hue, saturation, value] = color.ToHsv();
        // Hue and saturation stay, and the value becomes 0.9 whatever it was: a dark 0.4 rises, a
        // full 1 falls a little.
        _moodChangeColors.push_back(Color::FromHsv(hue, saturation, 0.9f));
    }
}

void ThemeController::OnMoodChange(const app::Message& message) {
    // A message without a number is ignored. Each change runs in a routine of its own, so a second
    // one does not cancel the first: both pictures are shown in turn.
    if (const auto mood = message.data.Get<int>()) RunRoutine(DelayChangeBG(timeChangeBg, *mood));
}

Routine ThemeController::DelayChangeBG(float seconds, int index) {
    co_await Seconds(seconds);
    ChangeBgMainSprite(index);
}

void ThemeController::ChangeBgMainSprite(int mood) {
    // Nothing is announced in this case, so bgIdxMoodChange and the listeners keep what they had.
    if (!bgSprite || moodChangeBgs.empty()) return app::LogV2::Log("No Background in this theme");
    const int index = ValidateMoodIndex(mood);
    bgSprite->sprite = moodChangeBgs[static_cast<std::size_t>(index)];
    AnnounceBackground(index);
}

void ThemeController::AnnounceBackground(int index) {
    // Stored before the messages go out, so that their listeners already find the new index here.
    player::GlobalService::Instance()->bgIdxMoodChange = index;
    MessageBus::Announce({MessageBusType::ChangeSprite, index});
    ChangeMoodColor(index);
}

void ThemeController::ChangeMoodColor(int index) {
    if (IsIn(index, _moodChangeColors.size()))
        MessageBus::Announce({MessageBusType::MoodColorChange, _moodChangeColors[static_cast<std::size_t>(index)]});
}

int ThemeController::ValidateMoodIndex(int mood) const { return MapMood(mood, moodChangeBgs.size()); }

// Turns a mood into an index below count, which must not be zero; ChangeBgMainSprite tests that
// first. With the map {0, 2, 1}, mood 1 gives background 2; were there just two backgrounds, 2
// would lie outside and chance would decide. A mood outside the map takes a random entry of it,
// and an empty map gives -1, which again leaves the choice to chance.
int ThemeController::MapMood(int mood, std::size_t count) const {
    if (!IsIn(mood, mapIndexForBg.size())) mood = Any(mapIndexForBg.size());
    const int index = mapIndexForBg.empty() ? -1 : mapIndexForBg[static_cast<std::size_t>(mood)];
    return IsIn(index, count) ? index : Any(count);
}

void ThemeController::OnReplay(const app::ReplaySignal&) {
    // Goes back to the sprite kept in OnStart, which mood changes do not touch.
    if (bgSprite && _spriteBgInitial) bgSprite->sprite = _spriteBgInitial;
}

void ThemeController::OnFeverModeActivate(const app::Message& message) {
    if (message.data.IsNone()) return;
    if (!shouldSwitchLine) {
        // Without lines to switch, fever tints the background; data that is no colour leaves the
        // tint as it is.
        if (bgSprite) bgSprite->color = message.data.Get<Color>(bgSprite->color);
        return;
    }
    if (feverLine.empty()) return;
    // The data is not read here: whether fever begins or ends is told from the scene. If the first
    // normal line is visible it begins, otherwise it ends, so one message swaps the two sets and
    // the next swaps them back. Without normal lines the fever lines stay hidden.
    const bool isFever = !normalLine.empty() && normalLine.front() && normalLine.front()->IsActiveInScene();
    for (const auto& line : feverLine) line->SetActive(isFever);
    for (const auto& line : normalLine) line->SetActive(!isFever);
}

void ThemeController::OnSyncLineChanged(const app::Message&) {
    const auto core = GamePlayCore::Instance();
    if (core && perfectImg && core->perfectLine) CorHelpers::SetY(perfectImg, core->perfectLine->Position().y);
}

// This copy of the theme alone takes the new drawings.
void ThemeController::OnCreativeThemeChange(const app::Message& message) {
    const auto drawings = message.data.Get<app::CreativeThemeChangeEventData>();
    if (!drawings) return;
    const Asset<Sprite> given[] = {drawings->background_0, drawings->background_1, drawings->background_2,
                                   drawings->background_3, drawings->background_4};
    // Stops at the end of the shorter list, so the number of backgrounds does not change. A
    // drawing that was not sent leaves the old one in place.
    for (std::size_t i = 0; i < std::min(std::size(given), moodChangeBgs.size()); ++i)
        if (given[i]) moodChangeBgs[i] = given[i];
    ChangeBgMainSprite(player::GlobalService::Instance()->bgIdxMoodChange);
}

void ThemeController::Describe(TypeBuilder<ThemeController>& t) {
    using T = ThemeController;
    t.Base<Component>();
    t.Fields<&T::isDark, &T::tiles, &T::tileStart, &T::spriteLose, &T::icon, &T::canSwitchTileSet, &T::isSelectTheme,
             &T::chorusId, &T::usingChorusTile, &T::bgSprite, &T::moodChangeBgs, &T::mapIndexForBg, &T::timeChangeBg,
             &T::scale, &T::perfectImg, &T::stateEffect, &T::customMoodObject, &T::_themeConfig, &T::laneLine,
             &T::shouldSwitchLine, &T::snowLayer, &T::snowflake, &T::perfectLineObject, &T::fadeOutDuration,
             &T::perfectSpriteRenderer, &T::perfectAnimation, &T::size>();
    // Both may stay empty, which is why OnCreate tests the bus before it subscribes to the replay.
    t.InjectOptional<&T::_signalBus>();
    t.InjectOptional<&T::_resolver>();
}
REGISTER_COMPONENT(ThemeController);

}  // namespace themes
