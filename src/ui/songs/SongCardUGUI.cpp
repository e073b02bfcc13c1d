/*
 * Draws a song's card and starts the song. Lists come in through Refresh and other owners through
 * SetConfigSongModel, and both end in RefreshItemView, which rebuilds texts, cover, lock and best
 * score from the song and the profile. News of purchases, unlocks and synced data leads there too.
 * The play button goes through OnBtnUnlockAds, which checks the lock again and may ask for a
 * difficulty or for files, to Play, which fills the session and then changes the scene. The time
 * of the last start is shared by all cards.
 */
#include "ui/songs/SongCardUGUI.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/MenuSignals.h"
#include "app/signals/ProjectSignals.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "content/LykHelper.h"
#include "content/rows/SongRowConverter.h"
#include "devtools/screens/ApprovalProcessPopup.h"
#include "devtools/screens/GMApprovalProcess.h"
#include "engine/base/Time.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/scene/Container.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "player/wallet/CurrencyServiceInstaller.h"
#include "songs/LykAnalyticsHelper.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "songs/own/LocalSong.h"
#include "songs/unlock/SongUtilities.h"
#include "ui/home/songlist/UGUI_Home.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"
#include "ui/songs/ChooseDifficultyPopup.h"
#include "ui/songs/DifficultyTag.h"
#include "ui/songs/SongCardFileSelection.h"
#include "ui/songs/SongTagScript.h"
#include "ui/songs/StarGroupUI.h"
#include "ui/songs/buttons/SongCardUnlockButton.h"

namespace songcards {

using analytics::AnalyticsHelper;
using player::GlobalService;
using songs::SongUtilities;

REGISTER_COMPONENT(SongCardUGUI);

namespace {

constexpr double secondsToBoard = 3;

// Holds the record found when the card was drawn, so a record created later shows only after the
// next redraw. Without a record all three values are 0.
class RecordModel : public ISongModel {
public:
    explicit RecordModel(const SongCardUGUI::Song& song) {
        // A local song is looked up in its own store first, and in the profile if nothing is found
        // there.
        if (song->typeData == songs::ItemSongType::LOCAL_SONG) record = songs::LocalSong::GetSongData(song->id);
        if (!record) record = player::PlayerDataService::Instance()->GetSongData(song);
    }
    int Star() const override { return record ? record->star : 0; }
    int Crown() const override { return record ? record->crown : 0; }
    // A negative score reads as 0, which UpdatePlayedInfoUI takes for not played.
    int Score() const override { return record ? std::max(record->score, 0) : 0; }

private:
    Shared<player::PlayerSongModel> record;
};

}  // namespace

void SongCardUGUI::Describe(TypeBuilder<SongCardUGUI>& t) {
    using S = SongCardUGUI;
    t.Base<CellView>();
    t.Fields<&S::from, &S::gamePlayMode, &S::cover, &S::title, &S::artist, &S::lockText, &S::highScore, &S::difficulty,
             &S::tags, &S::stars, &S::lock, &S::details, &S::buttonContainer>();
    t.Operation<&S::OnBtnUnlockAds>();
    t.ConstructOptional<&S::Construct>();
}

void SongCardUGUI::Construct(const Ref<Container>& resolver, const Ref<app::SignalBus>& signalBus) {
    _resolver = resolver;
    _signalBus = signalBus;
    // What the news says is not looked at: a card with a song redraws on any of it, and an empty
    // card waits for its song.
    const auto redraw = [this](const auto&) {
        if (configSongModel) RefreshItemView();
    };
    if (_signalBus) _signalBus->Subscribe<app::SongUnlockSignal>({this, redraw});
    using enum app::MessageBusType;
    for (const auto news : {OnBuySong, UnlockNewSong, PlayerDataSyncFinished})
        app::MessageBus::Subscribe(news, {this, redraw});
}

bool SongCardUGUI::CheckSongUnlock(const Song& song) { return SongUtilities::IsSongUnlock(song); }

// ---- what it shows

void SongCardUGUI::Refresh() {
    const auto cell = data.As<navigation::DataCellSong>();
    tempPos = txtIndex = dataIndex;
    const auto song = cell ? cell->configSongDataItem : nullptr;
    // Compared before the new song replaces the old one. The same song may fold or unfold with a
    // fade, while a cell reused for another song takes its final state at once.
    const bool isOther = song != configSongModel;
    SetConfigSongModel(song);
    ShowDetails(!isOther);
}

void SongCardUGUI::SetConfigSongModel(Song song) {
    configSongModel = std::move(song);
    RefreshItemView();
}

// Works without a song too: the model becomes none and the texts empty. OnRefreshed comes last, so
// its listeners find the card fully drawn.
void SongCardUGUI::RefreshItemView() {
    const auto& song = configSongModel;
    model = song ? MakeShared<RecordModel>(song) : nullptr;
    if (title) title->SetText(song ? song->songName : "");
    if (artist) artist->SetText(song ? song->singerName : "");
    if (difficulty) difficulty->Initialize(song);
    if (tags) {
        // SubSongs lacks the song itself, so it is put in front: a song with two sub-songs hands
        // three to the tags.
        auto difficulties = song ? song->SubSongs : std::vector<Song>();
        if (song) difficulties.insert(difficulties.begin(), song);
        tags->UpdateUI(difficulties);
    }
    ShowCover();
    const bool isUnlocked = CheckSongUnlock(song);
    ShowLock(isUnlocked);
    UpdatePlayedInfoUI(isUnlocked, model);
    OnRefreshed.Raise();
}

void SongCardUGUI::ShowCover() {
    if (!cover) return;
    content::SongRowConverter::CheckValidSongCover(configSongModel);
    const auto info = app::Singleton::GameConfigManager()->GameInfo();
    const bool isSquare = info && info->UseSquareSongCover();
    cover->UpdateImageURL(!configSongModel ? "" : isSquare ? configSongModel->squareCover : configSongModel->coverUrl);
}

void SongCardUGUI::ShowLock(bool isUnlocked) {
    // All buttons go dark first, because OfferUnlock lights the one that it wants. An unlocked
    // song never gets that far and keeps none of them.
    for (const auto& [type, button] : buttons) button->Object()->SetActive(false);
    const bool isOffered = !isUnlocked && OfferUnlock();
    // Set after OfferUnlock, which may already have put the look of its button on the lock; this
    // state replaces it.
    if (lock) lock->SetState(isUnlocked ? "Open" : isOffered ? "Offered" : "Locked");
    if (!lockText || isUnlocked || !configSongModel) return;
    const int level = configSongModel->levelUnlock;
    // A level of 99 reads "Opens at level 99". Zero and the negative codes name no level and get
    // the general text.
    if (level > 0)
        lockText->SetText(Format(Localization::Get("card.opens_at"), level));
    else
        lockText->SetTextKey("card.locked");
}

void SongCardUGUI::UpdatePlayedInfoUI(bool show, const Shared<ISongModel>& played) {
    // An unlocked song with a score of 0 still shows its stars but reads as not played; a locked
    // one shows the way to open it, whatever its score.
    const bool isPlayed = show && played && played->Score() > 0;
    if (stars) {
        stars->Object()->SetActive(show && played);
        if (played) stars->SetupStarIcons(played->Star(), played->Crown());
    }
    if (!highScore) return;
    if (isPlayed)
        highScore->SetText(Format(Localization::Get("card.best"), Format("{0:N0}", played->Score())));
    else
        highScore->SetTextKey(show ? "card.not_played" : WayToOpen());
}

std::string SongCardUGUI::WayToOpen() const {
    // The album code is asked first, so such a song names its album even if it is also for coins.
    if (configSongModel && configSongModel->levelUnlock == -2) return "card.album_opens";
    const bool isForSale = gamePlayMode != player::GAME_PLAY_MODE::SONG_CHALLENGE && configSongModel &&
                           SongUtilities::IsForCoins(*configSongModel);
    return isForSale ? "card.for_sale" : "card.how_to_open";
}

void SongCardUGUI::ShowDetails(bool isAnimated) {
    const bool isExpanded = IsExpanded();
    // The exchange stands left of isAnimated so that the new state is remembered on unanimated
    // calls too. Only an animated call without a change ends here; an unanimated one always sets
    // the state afresh.
    if (!details || (std::exchange(wasExpanded, isExpanded) == isExpanded && isAnimated)) return;
    const auto object = details->Object();
    // A tap during a fade would otherwise leave two tweens pulling at the same alpha.
    KillTweens(details);
    // While folding, the object has to stay active or the fade could not be seen; the end of the
    // fade switches it off.
    object->SetActive(isExpanded || isAnimated);
    // An animated change starts from the opposite end: unfolding from 0, folding from 1. Without
    // animation this is already the final value.
    details->alpha = isAnimated ? !isExpanded : isExpanded;
    if (!isAnimated) return;
    FadeTo(details, isExpanded, isExpanded ? 0.25f : 0.1f).OnComplete(this, [object, isExpanded] {
        object->SetActive(isExpanded);
    });
}

void SongCardUGUI::PlayUnlockAnimation(Callback<> onComplete) {
    // Drawn anew before the tween, so the card that springs from 0.9 to full size already shows
    // the open song.
    RefreshItemView();
    ScaleTo(Object(), 1, 0.42f).With(Ease::OutBack).From(0.9f).OnKill(this, [onComplete] { onComplete(); });
}

// ---- buttons

std::vector<SongCardButtonType> SongCardUGUI::SongCardButtonKeys() const {
    std::vector<SongCardButtonType> types;
    for (const auto& [type, button] : buttons) types.push_back(type);
    return types;
}

void SongCardUGUI::AddSongCardButon(SongCardButtonType type, const Ref<SongCardButton>& button) {
    // The first button of a type stays. A second one is neither stored nor moved under the
    // container, so it remains with the caller.
    if (buttons.Has(type)) return;
    buttons.Set(type, button);
    button->Object()->SetParent(buttonContainer, Keep::Local);
    if (const auto playButton = button.As<ButtonPlaySongCard>()) playButton->SetUp(this);
}

void SongCardUGUI::SetSongCardButton(SongCardButtonType type, int state, const Value& buttonData) {
    // OfferUnlock adds its button before it calls this. If it did not, a locked song would go
    // round without end from here through RefreshItemView and ShowLock back to OfferUnlock.
    if (!buttons.Has(type)) return RefreshItemView();
    for (const auto& [other, button] : buttons) button->Object()->SetActive(other == type);
    buttons[type]->SetSate(state, buttonData);
    // A button without a look of its own leaves the lock as it is.
    if (const auto look = buttons[type]->CardLook(); lock && !look.empty()) lock->SetState(look);
}

// False for a song that cannot be had from its card, such as one that waits for a level.
bool SongCardUGUI::OfferUnlock() {
    using enum SongCardButtonType;
    if (!configSongModel || !buttonContainer || !_resolver) return false;
    const auto wallet = _resolver->TryResolve<player::CurrencyServiceAssetConfig>();
    const int code = configSongModel->levelUnlock;
    // The codes -4 and -5 count only with a price above 0; without one the song needs another way
    // to be offered.
    const bool isPriced = (code == -4 || code == -5) && SongCardUnlockButton::DiamondPrice(configSongModel) > 0;
    if (!SongUtilities::IsForCoins(*configSongModel) && code != -2 && !isPriced) return false;

    // The order decides where several apply. Code -4 with a price gives Diamond, code -2 gives
    // Album, and a song for coins gives Coin, or Video where no wallet can be resolved.
    const auto type = isPriced ? Diamond : code == -2 ? Album : wallet ? Coin : Video;
    if (!buttons.Has(type)) {
        // The coin button comes from the wallet's settings; the other types share one template and
        // differ by the state set below.
        const auto original = type == Coin ? wallet->SongCardCoinButton : Assets::Load<Template>("home/unlock_button");
        AddSongCardButon(type,
                         _resolver->Instantiate(original->Root(), buttonContainer)->GetComponent<SongCardButton>());
    }
    SetSongCardButton(type, static_cast<int>(type));
    return true;
}

// ---- what it does

void SongCardUGUI::OnClickButtonCard() {
    if (!configSongModel) return;
    songs::PlaySongPreviewManager::Instance()->StopPreviewById(configSongModel->id, configSongModel->lykID);
    SetExpanded(!IsExpanded());
    Guarded([&] { AnalyticsHelper::LogSongCardClick(configSongModel, "normal"); });
    // Fired after SetExpanded, so the signal carries the new state: a tap on a folded card reports
    // true.
    if (_signalBus) _signalBus->Fire(app::OnClickSongCardSignal{configSongModel->id, IsExpanded()});
}

// In the approval mode the song begins once its files have been chosen.
static void AskReviewer(const Shared<songs::ConfigSongDataItem>& song, const Callback<>& play) {
    const auto session = GlobalService::Instance();
    const auto onChosen = [session, play](std::string audio, std::string level) {
        // The song is started first because Play stores the ids of the card's own choosers, or
        // empty ones, in the session. The files chosen in the popup would be overwritten if they
        // were set before it.
        play();
        session->CurrentBGMContentId = std::move(audio);
        session->CurrentLevelDataContentId = std::move(level);
    };
    navigation::SV_Root::Instance()->LoadScreen(
        navigation::PopupID::ApprovalProcessPopup,
        devtools::ApprovalProcessData{.songId = song->lykID,
                                      .mp3SlotId = content::LykHelper::BGM_SlotID_Test,
                                      .levelDesignSlotId = content::LykHelper::LEVELDATA_SlotID_Test,
                                      .onBtnPlayClicked = {session, onChosen}});
}

void SongCardUGUI::OnBtnUnlockAds() {
    const auto session = GlobalService::Instance();
    // A song of the day may have closed while its card was in sight.
    if (!CheckSongUnlock(configSongModel)) return RefreshItemView();
    if (session->CheckConditionPlaySongWithJapan()) return;
    // Shared by both ways below, so a difficulty chosen in the popup passes the same approval
    // question as a song without sub-songs.
    const auto play = [this](Song song) {
        const bool isReviewing = Settings::GetInt(devtools::GMApprovalProcess::GM_TOOL_APPROVAL_PROCESS) == 1;
        isReviewing ? AskReviewer(song, {this, [this, song] { Play(song); }}) : Play(song);
    };
    if (configSongModel->SubSongs.empty()) return play(configSongModel);
    navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::ChooseDifficultyPopup,
                                               ChooseDifficultyData{configSongModel, {this, play}}, false);
}

static void LogChoice(AnalyticsHelper::Song song) {
    const auto profile = player::PlayerDataService::Instance();
    const bool isNormal = song->levelUnlock != -1;  // else it is a special one, for a video
    AnalyticsHelper::LogSongClick(song, "normal");
    AnalyticsHelper::LogSongReplay3StarsMM(song);
    AnalyticsHelper::LogSongStartUnique(isNormal, song);
    AnalyticsHelper::LogSongReplayMM(isNormal, song->indexSong, song);
    // Of the first steps after the tutorial only one is logged: the count has to be exactly 1.
    if (profile->IsNewUser() && profile->isTutorialDone() &&
        AnalyticsHelper::GetAccumulatedCount(AnalyticsHelper::EVENT_FUNNEL_KESH_SONG_NEXT_TUTORIAL, 1) == 1)
        AnalyticsHelper::LogSongNextOnboarding(song);
}

// Of songs in Discover, how they are had and which tab of the home list is chosen.
static void LogDiscovered(AnalyticsHelper::Song song) {
    using enum songs::SongTypes;
    constexpr std::array told{LEVEL, RUBY, COIN, UNLOCK_BY_VIDEO, PACK_DIAMOND, PACK_COIN, PACK_VIDEO};
    if (const auto type = song->Types_S(); std::ranges::count(told, type))
        songs::LykAnalyticsHelper::SongClick(song->songName, ToText(type), *home::UGUI_Home::selectedSongTab);
}

void SongCardUGUI::Play(Song song) {
    // A start at 10 seconds blocks every card until 13: a tap at 12.9 does nothing. LetPlay sets
    // the time back to -1000, so the next tap passes at once.
    if (Time::Real() - lastPlay < secondsToBoard) return;
    lastPlay = Time::Real();
    const auto session = GlobalService::Instance();
    app::MessageBus::Announce(app::MessageBusType::ReleaseGameplayCore);  // of a duel that may lie below
    OnSongPlayClicked.Raise();
    // Listeners and callBefore run while the session still has its former song, mode and files.
    callBefore(song);
    std::string level, audio;
    // With any number of choosers but two, both ids stay empty.
    if (const auto choosers = Object()->GetAllInChildren<SongCardFileSelection>(); choosers.size() == 2) {
        level = choosers[0]->ChosenContentId();
        audio = choosers[1]->ChosenContentId();
    }
    session->detailedSongLocation = session->GetDetailSongLoc(tempPos, from);
    Guarded([&] { LogChoice(song); });
    session->SetSongToPlay(song, song->ActionPhase, gamePlayMode, from, "");
    if (from == "discovery") Guarded([&] { LogDiscovered(song); });
    // Written even when empty, so files chosen for an earlier song do not carry over to this one.
    session->CurrentLevelDataContentId = std::move(level);
    session->CurrentBGMContentId = std::move(audio);
    // Comes last, when the session already holds the song, its mode and its files.
    navigation::SceneManager::Instance()->SetSmoothChangeToMainGame();
}

}  // namespace songcards
