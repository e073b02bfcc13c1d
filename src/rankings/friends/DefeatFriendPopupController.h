// Tells the player that he has passed a friend, whose OnePlayerRankingData is its data: the scene "DefeatFriendPopup".
// The result opens it in place of the rank-up.
#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "rankings/songs/RankingRecords.h"
#include "ui/navigation/SSController.h"

namespace rankings {

struct ResultRequestPush {
    int result_code = 0;
    std::string extra;
};

class DefeatFriendPopupController : public navigation::SSController {
public:
    void OnViewClick();
    void OnShareClick();
    static void DownloadFacebookAvatar(const std::string& id, const Ref<Image>& image);

    void OnSet(const Value& data) override;
    void OnClose() override;
    void OnKeyBack() override;
    static void Describe(TypeBuilder<DefeatFriendPopupController>& t);

private:
    Ref<Label> myCrown, myLv, friendCrown, friendLv, myName, friendName, myRank, friendRank;
    Shared<OnePlayerRankingData> youBeatPlayer;
    int meRank = 0;
};

}  // namespace rankings
