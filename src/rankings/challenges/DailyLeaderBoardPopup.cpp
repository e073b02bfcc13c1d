/*
 * Fills the daily board of one challenge. Each time the popup is enabled, or the Facebook login
 * changes, HandleLeaderBoard clears the rows, asks the cloud and turns the answer into entries,
 * which the rows then draw. Entries are shared between the popup and its rows, and a row's picture
 * may arrive long after its text. Both the request and the download can therefore be overtaken by
 * a newer one, and each checks for that before it draws.
 */
#include "rankings/challenges/DailyLeaderBoardPopup.h"

#include "app/LogV2.h"
#include "assets/download/ResourceLoaderManager.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/device/CloudFunctions.h"
#include "rankings/challenges/ChallengeListView.h"

namespace rankings {

REGISTER_COMPONENT(DailyLeaderBoardItem_UI);
REGISTER_COMPONENT(DailyLeaderBoardItem);
REGISTER_COMPONENT(DailyLeaderBoardPopup);

// ---- rows

void DailyRow::Describe(TypeBuilder<DailyRow>& t) {
    t.Base<PlayerRow>();
    t.Fields<&DailyRow::lblUserName, &DailyRow::lblScore>();
}

void DailyRow::InitUI(int rank, const DailyEntry& entry) {
    Object()->SetActive(true);
    // A rank below 1 switches the row on but leaves its contents as they were.
    if (rank < 1) return;
    ShowRank(rank);
    // Stored even when null, so that a picture still on its way for the former entry no longer
    // matches and is not drawn.
    if (!(shown = entry)) return;
    if (entry->userName.empty()) entry->userName = "Unknown";
    lblUserName->SetText(entry->userName);
    lblScore->SetText(Format("{0:N0}", entry->score));
    AddFlag(entry->country);
    avatar->sprite = defaultAvatar;
    // Captures the entry by value, which keeps it alive until the download ends, even if the popup
    // has dropped its list by then.
    const auto take = [=, this](const Asset<Sprite>& picture) {
        entry->avatar = picture;
        // The row may show another player by now. The picture is then kept in its own entry but
        // not drawn here.
        if (picture && shown == entry) avatar->sprite = picture;
    };
    // The address is another player's, and must not name a file of this device.
    if (entry->linlAvatar.starts_with("http"))
        assets::ResourceLoaderManager::Instance()->DownloadSprite(entry->linlAvatar, {this, take});
}

void DailyLeaderBoardItem_UI::Describe(TypeBuilder<DailyLeaderBoardItem_UI>& t) {
    using D = DailyLeaderBoardItem_UI;
    t.Base<DailyRow>();
    t.Fields<&D::topLogo, &D::imgBGIndex, &D::lblIndexNormal>();
}

void DailyLeaderBoardItem_UI::ShowRank(int rank) {
    lblIndexNormal->SetText(rank);
    topLogo->sprite = BadgeOfRank(imgBGIndex, rank);
}

void DailyLeaderBoardItem::Describe(TypeBuilder<DailyLeaderBoardItem>& t) {
    t.Base<DailyRow>();
    t.Field<&DailyLeaderBoardItem::place>();
}

// ---- the popup

void DailyLeaderBoardPopup::Describe(TypeBuilder<DailyLeaderBoardPopup>& t) {
    using D = DailyLeaderBoardPopup;
    t.Base<SVView>();
    t.Fields<&D::listTopRank, &D::messWaiting, &D::loadingAnm, &D::lblTitle, &D::default_avatar>();
    t.Operation<&D::CloseThisPopUp>();
}

void DailyLeaderBoardPopup::OnEnable() {
    SVView::OnEnable();
    HandleLeaderBoard();
}

Task<> DailyLeaderBoardPopup::HandleLeaderBoard() {
    // InitUI switches on just the rows that it fills, so a shorter board leaves no old rows
    // behind.
    for (const auto& row : listTopRank) row->Object()->SetActive(false);
    app::LogV2::Log("HandleLeaderBoard");
    // Switched off first so that it is enabled afresh even when an earlier request left it on.
    loadingAnm->SetActive(false);
    loadingAnm->SetActive(true);
    messWaiting->SetActive(false);

    const int request = ++requests;
    const auto list = *ChallengeListView::Instance;
    // A copy, since keyChallenge may change during the wait, and the answer has to be read under
    // the key that was sent.
    const auto challenge = list ? list->keyChallenge : "";
    const auto parameters = Json::Object({{"challengeTypes", Json::List({challenge})}});
    const auto answer = co_await CloudFunctions::Current().Call("GetChallengeLeader", parameters).With(LifeToken());
    // If a login starts request 2 while request 1 is pending, the first answer finds 1 against 2
    // and leaves without touching the rows.
    if (request != requests) co_return;
    app::LogV2::Log(Shorten(answer.result.Write(), 200));
    // An error does not end the method: the steps below still switch off the loading mark, and
    // messWaiting appears if no entries were read.
    if (!answer.error.empty()) app::LogV2::LogError("AddScore error");

    ShowTimeLeft(answer.result["leftDay"].Text());
    m_topUser = Read(answer.result[challenge]);
    // Nothing is sorted here, so the order of the answer is the ranking: its first record gets
    // rank 1.
    for (int i = 0; i < std::min(std::ssize(listTopRank), std::ssize(m_topUser)); ++i)
        listTopRank[i]->InitUI(i + 1, m_topUser[i]);
    loadingAnm->SetActive(false);
    messWaiting->SetActive(m_topUser.empty());
}

void DailyLeaderBoardPopup::ShowTimeLeft(const std::string& leftDay) {
    const auto parts = Split(leftDay, '-');
    const auto title = Localization::Get("201");
    // A leftDay of "5-12" puts 5 and 12 into the title's two places. With fewer than two parts, or
    // a title without a place for them, the label keeps its text.
    if (parts.size() >= 2 && title.find('{') != title.npos) lblTitle->SetText(Format(title, parts[0], parts[1]));
}

std::vector<DailyEntry> DailyLeaderBoardPopup::Read(const Json& records) const {
    std::vector<DailyEntry> entries;
    for (const auto& record : records.Items()) {
        const auto score = ParseInt(record["score"].ToText());
        if (!score) return {};
        // A record without fbAvatar carries default_avatar in its entry; the others start with no
        // picture until a download brings one.
        entries.push_back(MakeShared<config::UserCollectChallengeModel>(
            config::UserCollectChallengeModel{.fbId = record["facebook_id"].Text(),
                                              .userName = record["fbUsername"].Text(),
                                              .score = *score,
                                              .linlAvatar = record["fbAvatar"].Text(),
                                              .avatar = record.Has("fbAvatar") ? nullptr : default_avatar}));
    }
    return entries;
}

}  // namespace rankings
