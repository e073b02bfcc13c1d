// The day's best in the challenge that ChallengeListView names; its template is "DailyLeaderBoard". It asks the cloud
// each time that it appears, and shows as many as it has rows.
#pragma once
#include "app/Message.h"
#include "config/ViewRecords.h"
#include "engine/data/Json.h"
#include "rankings/songs/SongRankingRows.h"
#include "ui/navigation/viewstack/SVView.h"

namespace rankings {

using DailyEntry = Shared<config::UserCollectChallengeModel>;

// What the two kinds of row share. An entry keeps its picture, and is given a name where it has none.
class DailyRow : public PlayerRow {
public:
    void InitUI(int rank, const DailyEntry& entry);
    static void Describe(TypeBuilder<DailyRow>& t);

protected:
    virtual void ShowRank(int rank) = 0;

private:
    Ref<Label> lblUserName, lblScore;
    DailyEntry shown;
};

class DailyLeaderBoardItem_UI : public DailyRow {
public:
    static void Describe(TypeBuilder<DailyLeaderBoardItem_UI>& t);

private:
    void ShowRank(int rank) override;

    Ref<Image> topLogo;
    std::vector<Asset<Sprite>> imgBGIndex;
    Ref<Label> lblIndexNormal;
};

// The older row.
class DailyLeaderBoardItem : public DailyRow {
public:
    static void Describe(TypeBuilder<DailyLeaderBoardItem>& t);

private:
    void ShowRank(int rank) override { place.Show(rank); }

    MedalPlace place;
};

class DailyLeaderBoardPopup : public navigation::SVView {
public:
    Task<> HandleLeaderBoard();
    void CloseThisPopUp() { OnClose(); }
    void OnFacebookLoggedinStatusChanged(const app::Message&) { HandleLeaderBoard(); }

    void OnEnable() override;
    static void Describe(TypeBuilder<DailyLeaderBoardPopup>& t);

private:
    void ShowTimeLeft(const std::string& leftDay);
    std::vector<DailyEntry> Read(const Json& records) const;  // none at all when one is damaged

    std::vector<Ref<DailyLeaderBoardItem_UI>> listTopRank;
    Ref<SceneObject> messWaiting, loadingAnm;
    Ref<Label> lblTitle;
    Asset<Sprite> default_avatar;
    std::vector<DailyEntry> m_topUser;
    int requests = 0;  // only the answer to the last one counts
};

}  // namespace rankings
