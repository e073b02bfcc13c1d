/*
 * Shows one daily quest and acts on its button according to the quest's status. ResetUI takes in
 * the quest and picks one of two looks, the song layout for a quest about one certain song and the
 * common layout otherwise. A press on a running quest leads to a song or the online scene, and on
 * a finished one to the payment. Payment goes through the quest service first, then to the
 * player's data, and is announced last so that listeners redraw from the stored state.
 */
#include "ui/home/quests/AchivementItem.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "assets/loading/Resources2.h"
#include "config/ConfigManager.h"
#include "config/remote/AbTestRecords.h"
#include "config/tables/ConfigUserLevel.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/DailyQuestService.h"
#include "player/session/GlobalService.h"
#include "player/session/LogActionService.h"
#include "songs/audio/AudioEffectManager.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/home/quests/QuestProgress.h"
#include "ui/navigation/SceneManager.h"

namespace home {

using analytics::AnalyticsHelper;
using app::MessageBus;
using app::MessageBusType;
using config::ConfigManager;
using config::DAILYQUEST_PARAM;
using player::DailyQuestService;
using player::DailyQuestStatus;

REGISTER_COMPONENT(AchivementItem);

void AchivementItem::Describe(TypeBuilder<AchivementItem>& t) {
    using A = AchivementItem;
    t.Base<Component>();
    t.Fields<&A::title, &A::expText, &A::rubyText, &A::progressText, &A::detailText, &A::progressFill, &A::objLock,
             &A::objRunning, &A::objFinished, &A::objClaimed, &A::objRuby, &A::stateOnOffAb, &A::stateAbOp1,
             &A::claimLook, &A::buttons, &A::claimSound>();
    t.Fields<&A::songCover, &A::songTitle, &A::songSinger, &A::songDescription, &A::songExp, &A::songRuby,
             &A::songPlayBtnVS>();
    t.Operation<&A::ClaimQuest>();
}

void AchivementItem::OnCreate() {
    // Every button does the same, as ClaimQuest chooses the action by the status at the time of
    // the press.
    for (const auto& button : buttons) button->OnClick.Add(this, &AchivementItem::ClaimQuest);
}

void AchivementItem::OnEnable() {
    MessageBus::Subscribe(MessageBusType::UnlockSongWithVideo, {this, &AchivementItem::OnUnlockSongWithVideo});
}

void AchivementItem::OnDisable() {
    MessageBus::Unsubscribe(MessageBusType::UnlockSongWithVideo, {this, &AchivementItem::OnUnlockSongWithVideo});
}

// ---- what it shows

void AchivementItem::ResetUI(const player::QuestElementModel& data, int index) {
    // The row keeps its own copy of the quest, so a later change in the service shows only after
    // another ResetUI.
    qModel = data;
    m_index = index;
    quest = data.Row();
    // A quest without a config row leaves the member null, and ClaimQuest then ignores the button.
    if (!quest) return Log::Error(Format("ConfigDailyQuestItem is null with ID: {0}", data.id));
    // The index counts from 0 and the player sees it from 1, so index 0 gives "1." before the
    // description.
    title->SetText(Format("<b>{0}. {1}</b>", index + 1, Localization::Get(quest->description)));
    // The labels of both layouts are filled here, before it is decided which layout is shown.
    for (const auto& label : {expText, songExp}) label->SetText(Format("<b>+{0}EXP</b>", quest->expReward));
    for (const auto& label : {rubyText, songRuby}) label->SetText(Format("<b>+{0}</b>", quest->rubyReward));
    const auto progress = QuestProgress::Of(data, *quest);
    setProgress(progress.Fill());
    progressText->SetText(Format("<b>{0}/{1}</b>", progress.value, progress.target));
    data.Measures(DAILYQUEST_PARAM::PLAY_SONG_STAR) ? UpdateSongState() : RefreshState();
}

void AchivementItem::SetLit(bool isLit) { claimLook->SetState(isLit ? "First" : "Further"); }

// Only stores the value, limited to 0 to 1, so 1.3 becomes 1. The slider gets it in OnLateFrame,
// and of several calls before that the last one counts.
void AchivementItem::setProgress(float progress) { comingFill = std::clamp(progress, 0.0f, 1.0f); }

void AchivementItem::OnLateFrame() {
    // The exchange empties the pending value, so the slider is written once per request and
    // otherwise left alone.
    if (const auto fill = std::exchange(comingFill, {})) progressFill->SetQuiet(*fill);
}

// These names must match the states set up in stateAbOp1 and songPlayBtnVS. Whatever is not
// running, finished or claimed is shown as locked.
std::string AchivementItem::StateName() const {
    if (qModel.status == DailyQuestStatus::Running) return "running";
    if (qModel.status == DailyQuestStatus::Finished) return "finished";
    return qModel.status == DailyQuestStatus::Claimed ? "claimed" : "lock";
}

void AchivementItem::RefreshState() {
    stateOnOffAb->SetState("on");
    stateAbOp1->SetState(StateName());
    stateAbOp1->SetState(stateAbOp1->state(), true);  // the other layout may have switched its parts
    objRunning->SetActive(qModel.status == DailyQuestStatus::Running);
    progressFill->Object()->SetActive(!qModel.IsDone());
    progressText->Object()->SetActive(!qModel.IsDone());
    detailText->Object()->SetActive(qModel.IsDone());
    // The text is set even while its label is hidden. That does no harm, as the label appears only
    // for a quest that is done.
    detailText->SetText(Localization::Get(qModel.status == DailyQuestStatus::Claimed ? "daily.claimed" : "daily.done"));
}

// Here single objects are switched by status, where RefreshState leaves that mostly to a named
// state. The reward and the progress exclude each other: while IsDone is false the bar and its
// text are visible, and once it is true the rubies and experience take their place.
void AchivementItem::OffABLogic() {
    stateOnOffAb->SetState("off");
    objRunning->SetActive(qModel.status == DailyQuestStatus::Running);
    objFinished->SetActive(qModel.status == DailyQuestStatus::Finished);
    objClaimed->SetActive(qModel.status == DailyQuestStatus::Claimed);
    objLock->SetActive(qModel.status == DailyQuestStatus::Lock);
    for (const auto& reward : {objRuby, expText->Object()}) reward->SetActive(qModel.IsDone());
    for (const auto& way : {progressFill->Object(), progressText->Object()}) way->SetActive(!qModel.IsDone());
    detailText->Object()->SetActive(false);
}

// The quest names its song by an id written as text in customData, so ids are compared as text.
// The result is null when no song matches. The quest member must be set, which ResetUI, ClaimQuest
// and OnUnlockSongWithVideo check before they get here.
AchivementItem::Song AchivementItem::SongOfQuest() const {
    for (const auto& song : *ConfigManager::Instance()->configSongData())
        if (ToText(song->id) == quest->customData) return song;
    return nullptr;
}

void AchivementItem::UpdateSongState() {
    stateOnOffAb->SetState("song");
    const auto song = SongOfQuest();
    if (!song) return;
    songTitle->SetText(song->songName);
    songSinger->SetText(song->singerName);
    // The second argument is the text to fall back on. With a paramValue of 3 it reads "Gain 3
    // stars with this song".
    songDescription->SetText(Replace(Localization::Get(quest->description, "Gain {0} stars with this song"), "{0}",
                                     ToText(quest->paramValue)));
    songPlayBtnVS->SetState(StateName());
    LoadCoverIMG(song);
}

void AchivementItem::LoadCoverIMG(const Song& song) {
    if (song->GetCoverUrl().empty()) return;
    // The cover arrives later through the callback, so the texts of the row do not wait for it.
    assets::Resources2::Load_WebCache<Texture>(song->GetCoverUrl())
        .Set_OnComplete({this, [this](const Asset<Texture>& cover) { songCover->sprite = Sprite::Make(cover); }});
}

// ---- its button

void AchivementItem::ClaimQuest() {
    // A locked or claimed quest falls through both branches, and the press does nothing.
    if (!quest) return;
    if (qModel.status == DailyQuestStatus::Running)
        TrainingQuest();
    else if (qModel.status == DailyQuestStatus::Finished)
        ProgressDataClaimed();
}

void AchivementItem::TrainingQuest() {
    // A headphone quest is not fulfilled by playing; AchivementInHomeItem reports it when a
    // headset is found.
    if (qModel.Measures(DAILYQUEST_PARAM::HEADPHONE)) return;
    // This branch leaves before the event is raised, because CheckAndPlaySong raises it itself,
    // and only once the song has been found. The sheet with the rows closes on that event, so it
    // stays open when the song is missing.
    if (qModel.Measures(DAILYQUEST_PARAM::PLAY_SONG_STAR)) return CheckAndPlaySong();
    OnTrainingQuest.Raise();
    if (qModel.Measures(DAILYQUEST_PARAM::BATTLE_WIN)) return PlaySongOnline();
    if (qModel.Measures(DAILYQUEST_PARAM::PLAY_SONG_DIFFERENT)) return PlayDifferentSong();
    // Quests of the remaining kinds are served by any song from the player's collection.
    PlayRandomSong(ConfigManager::Instance()->configSongData()->GetAllSongCollected());
}

void AchivementItem::PlaySongOnline() {
    navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3);
}

void AchivementItem::PlayDifferentSong() {
    const auto current = DailyQuestService::Instance()->GetCurrentQuest();
    if (!current) return;
    auto candidates = ConfigManager::Instance()->configSongData()->GetAllSongCollected();
    // The data of the current quest lists the ids already played, parted by commas. With "12,40"
    // the songs 12 and 40 are dropped, while song 1 stays, since whole ids are compared and not
    // parts of the text.
    const auto played = Split(current->data, ',');
    std::erase_if(candidates, [&](const Song& song) { return std::ranges::count(played, ToText(song->id)) > 0; });
    PlayRandomSong(candidates);
}

// The last of several is never drawn.
void AchivementItem::PlayRandomSong(const std::vector<Song>& candidates) {
    // An empty list starts nothing; without this check the index below would reach outside the
    // vector.
    if (candidates.empty()) return;
    PlaySong(candidates[candidates.size() > 1 ? Random::Int(0, int(candidates.size()) - 1) : 0]);
}

void AchivementItem::CheckAndPlaySong() {
    const auto song = SongOfQuest();
    if (!song) return;
    OnTrainingQuest.Raise();
    PlaySong(song);
}

void AchivementItem::OnUnlockSongWithVideo(const app::Message& message) {
    // The payload is checked for null before use. The message reaches each enabled row, so a row
    // reacts only if its own quest asks for exactly this song, and then goes straight on to play
    // it.
    const auto id = message.data.Get<int>();
    if (quest && id && qModel.Measures(DAILYQUEST_PARAM::PLAY_SONG_STAR) && ToText(*id) == quest->customData)
        CheckAndPlaySong();
}

void AchivementItem::PlaySong(const Song& song) {
    AnalyticsHelper::LogNormalAnalyticParamInt("dailyquest_playsong", "song_id", song->id);
    // The song and the mode are handed over before the change of scene is asked for, so that they
    // are set when the game begins.
    player::GlobalService::Instance()->SetSongToPlay(song, song->ActionPhase, player::GAME_PLAY_MODE::DAILY_QUEST,
                                                     "dailyquest", "");
    navigation::SceneManager::Instance()->SetSmoothChangeToMainGame();
}

// Claiming comes first because it decides whether anything is paid. When the service refuses, only
// the message goes out, and rows that show an outdated status are redrawn.
void AchivementItem::ProgressDataClaimed() {
    const auto quests = DailyQuestService::Instance();
    // A second tap, or one after midnight, pays nothing.
    if (!quests->OnClaim(qModel.id)) return MessageBus::Announce({MessageBusType::OnClaimQuest});
    const auto service = player::PlayerDataService::Instance();
    const auto holder = ConfigManager::Instance();
    // This is the quest's own reward. Rubies for new levels are added separately below and are not
    // part of the amount logged at the end.
    const int diamonds = quests->GetRubyReward(qModel.id);
    service->AddRuby(diamonds);
    // One reward can bring several levels, and each pays by its own row. If the list holds 5 and
    // 6, the rubies of both are added, while the level-up log names only 6.
    const auto levels = service->GetPlayerData()->AddExpLevel(quests->GetExpReward(qModel.id), false, false);
    if (const auto table = holder->configUserLevel)  // without one a level brings no diamonds
        for (const int level : levels)
            if (const auto row = table->GetConfigUserByLevel(level)) service->AddRuby(row->rewardRuby);
    // Saving waits until the rubies, the experience and the level rewards are all in, so one save
    // covers them together.
    service->ForceSave(true);
    if (!levels.empty() && holder->SongSuggestionOption().isRemoveLevel()) {
        AnalyticsHelper::LogLevelUp(ToText(levels.back()));
        AnalyticsHelper::LogNormalAnalyticParamInt("LevelUp_Claim", "level", levels.back());
    }
    AnalyticsHelper::LogNormalAnalyticParamInt("Quest_Claimed", "Quest_Claimed", m_index + 1);
    player::LogActionService::Instance()->logRubyReceive(diamonds, player::RubyReceiveType::From_Quest);
    // DailyAchivement and the entry at home redraw on this message, so it follows the payment and
    // the save.
    MessageBus::Announce({MessageBusType::OnClaimQuest});
    AnalyticsHelper::LogNormalAnalyticParamInt("dailyquest_claim", "quest_id", qModel.id);
    songs::AudioEffectManager::Instance()->PlaySoundOneShot(claimSound);
}

}  // namespace home
