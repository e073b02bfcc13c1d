/*
 * Fills one mission row from a quest and leads the player to the place where that quest can be
 * advanced. Set keeps a copy of the quest, which OnEnable draws again and which ButtonDirect and
 * ShowInfo read, so Set has to come before a tap on either button. The kind of the quest decides
 * both the picture and the destination.
 */
#include "ui/home/quests/QuestItemView.h"

#include "analytics/AnalyticsHelper.h"
#include "app/actions/ActionSystem.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/QuestRules.h"
#include "ui/home/shell/ContentSceneController.h"
#include "ui/navigation/MergeSceneType.h"

namespace home {

using player::QuestType;

namespace {

// Relies on the duel kinds standing next to each other in the enum: a kind inserted between
// PlayQuickMatch and PlayCustomMatch would count as a duel, too.
bool IsAboutDuels(QuestType type) { return type >= QuestType::PlayQuickMatch && type <= QuestType::PlayCustomMatch; }

bool IsAboutSongs(QuestType type) {
    using enum QuestType;
    return std::ranges::count(std::array{PlaySong, PlaySongCrown, PlayNewSong, ReachAny3Stars, HaveSongsInArtistAlbum,
                                         Wishlist, PlayNewSongInDays, PlayHotTagSong, PlayNewTagSong},
                              type) > 0;
}

}  // namespace

REGISTER_COMPONENT(QuestItemView);

void QuestItemView::Describe(TypeBuilder<QuestItemView>& t) {
    using Q = QuestItemView;
    t.Base<Component>();
    t.Fields<&Q::backgroundState, &Q::imageState, &Q::textQuestName, &Q::textQuestDesc, &Q::textCounter,
             &Q::sliderProgress, &Q::infoBtnRect, &Q::snow>();
    t.Operations<&Q::ButtonDirect, &Q::ShowInfo>();
}

void QuestItemView::OnEnable() {
    // A row can be enabled before it has been given a quest; it is then left as it is.
    if (quest) Set(*quest);
}

void QuestItemView::Set(const player::Quest& newQuest) {
    quest = newQuest;
    const auto type = quest->questType;
    const bool isComplete = player::IsCompleted(*quest);
    snow->SetActive(config::ConfigManager::Instance()->configsFrb->showXmasHat2);
    textQuestName->SetText(player::GetName(*quest, true));
    textQuestDesc->SetText(player::GetDescription(*quest));
    textCounter->SetText(player::GetProgressText(*quest));
    sliderProgress->SetQuiet(player::GetProgress(*quest));
    // A song kind gives state 0, a duel 1 and the rest 2. An INVALID kind keeps the picture the
    // row already had.
    if (type != QuestType::INVALID) imageState->SetState(IsAboutSongs(type) ? 0 : IsAboutDuels(type) ? 1 : 2);
    backgroundState->SetState(isComplete ? 1 : 0);
    textQuestName->GetComponent<RectTransform>()->SetAnchoredPosition({0, isComplete ? -8.0f : 0.0f});
    textQuestDesc->Object()->SetActive(!isComplete);
}

void QuestItemView::ButtonDirect() {
    using analytics::AnalyticsHelper;
    using navigation::MergeSceneType;
    // The copy keeps the log at the end on the quest that was tapped, even if the navigation leads
    // to a new Set on this row.
    const auto shown = *quest;
    std::string category = "Discovery";
    if (shown.questType == QuestType::HaveSongsInArtistAlbum) {
        const auto param = Json::Object({{"path", "DISCOVERY/ARTIST/" + shown.valueForQuest}});
        app::ActionSystem::ExecuteAction(Json::Object({{"type", "Navigate"}, {"param", param}}).Write());
    } else {
        const bool isDuel = IsAboutDuels(shown.questType);
        category = isDuel ? "Onlinemode" : "Mainmenu";
        Scenes::FindFirst<ContentSceneController>()->SetCurrentSceneType(isDuel ? MergeSceneType::ONLINE
                                                                                : MergeSceneType::HOME);
    }
    // The logged pack number is one higher than the cycle: cycle 0 is logged as pack 1.
    const int pack = player::PlayerDataService::Instance()->GetPlayerData()->questCycle + 1;
    AnalyticsHelper::LogQuestClick(int(shown.questType), pack, category, player::GetProgress(shown));
}

}  // namespace home
