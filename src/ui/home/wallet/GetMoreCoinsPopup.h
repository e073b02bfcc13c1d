// Offers coins for a video. The wallet pays them when the video has ended, long after this has closed.
#pragma once
#include "ui/home/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Label;
}

namespace home {

class GetMoreCoinsPopup : public navigation::SVView {
public:
    static constexpr const char* REWARD_AD_PLACEMENT_ID = "out_of_coins";
    static constexpr const char* POPUP_NAME = "get_more_coin";

    void OnGetCoinButtonClicked();
    void OnCloseButtonClicked();

    void OnSet(const Value& data) override;
    void OnKeyBack() override { OnCloseButtonClicked(); }
    static void Describe(TypeBuilder<GetMoreCoinsPopup>& t);

private:
    bool Answer(const std::string& option);  // false for a second tap

    Ref<Label> _receivedCoinAmountText;
    bool isAnswered = false;
};

}  // namespace home
