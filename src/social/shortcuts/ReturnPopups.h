// The popups of a shortcut's gift and mission. They decide nothing: each shows its model and, once it has gone, in
// whatever way, tells the model's onClose whether the player has asked to play.
#pragma once
#include "engine/draw/Sprite.h"
#include "social/Room.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Button;
class Image;
class Label;
}  // namespace engine

namespace social {

struct GiftRewardPopupModel {
    Callback<bool> onClose;
    std::string rewardIconUrl, rewardName;
    Shared<songs::ConfigSongDataItem> song;
};

struct MissionPopupModel {
    Callback<bool> onClose;
    int oldValue = 0, newValue = 0, targetValue = 0;
    bool showRewardPopup = false;  // the mission is done: the popup takes no answer, and closes itself
};

struct MissionRewardPopupModel {
    Callback<bool> onClose;
    std::string rewardIconUrl, rewardTitle;
    Shared<songs::ConfigSongDataItem> song;
};

class ReturnPopup : public navigation::SVView {
public:
    void OnPlayButtonClick();
    void OnCloseButtonClick() { OnClose(); }

    void Init() override;
    void OnAfterHide() override { std::exchange(onClose, {})(_userWantToPlay); }
    void OnHide() override;
    static void Describe(TypeBuilder<ReturnPopup>& t);

protected:
    void Await(Callback<bool> answer);
    void ShowCover(const std::string& url, const char* complaint);

    Ref<Button> _playButton, _closeButton;
    Ref<Image> _rewardIcon;
    Asset<Sprite> _defaultIcon;

private:
    Callback<bool> onClose;
    std::string coverUrl;
    bool _userWantToPlay = false;
};

class GiftRewardPopup : public ReturnPopup {
public:
    void OnSet(const Value& data) override;
    static void Describe(TypeBuilder<GiftRewardPopup>& t);

private:
    Ref<Label> _titleText;
};

class MissionPopup : public ReturnPopup {
public:
    void OnSet(const Value& data) override;
    void OnAfterShow() override;
    static void Describe(TypeBuilder<MissionPopup>& t);

private:
    Routine Advance();
    void ShowProgress(float value) const;

    Ref<Label> _taglineText, _progressText;
    Ref<RectTransform> _progressBar;
    float _totalRect = 500;  // the bar's full width
    MissionPopupModel _model;
};

class MissionRewardPopup : public ReturnPopup {
public:
    void OnClaimButtonClick() { OnClose(); }  // the song is the player's already

    void Init() override;
    void OnSet(const Value& data) override;
    static void Describe(TypeBuilder<MissionRewardPopup>& t);

private:
    Ref<Button> _claimButton;
    Ref<Label> _rewardTitle;
};

}  // namespace social
