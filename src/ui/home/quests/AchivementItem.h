// A row of the daily quests: what is asked, how far it has come and what it pays. Its button starts a song while the
// quest runs, and pays once it is finished. A quest for one certain song shows that song instead.
#pragma once
#include "app/Message.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "player/quests/DailyQuestModel.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/home/Room.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace home {

class AchivementItem : public Component {
public:
    using Song = Shared<songs::ConfigSongDataItem>;

    Event<> OnTrainingQuest;  // the player is sent to play

    void ResetUI(const player::QuestElementModel& data, int index);
    void SetLit(bool isLit);  // only the first row that can be claimed has the lit button
    void ClaimQuest();
    void setProgress(float progress);
    void RefreshState();
    void UpdateSongState();
    void OffABLogic();  // the other layout, which shows the reward only once it is earned

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;
    static void Describe(TypeBuilder<AchivementItem>& t);

private:
    void TrainingQuest();
    void ProgressDataClaimed();
    void PlaySong(const Song& song);
    void PlayRandomSong(const std::vector<Song>& candidates);
    void PlayDifferentSong();
    void PlaySongOnline();
    void CheckAndPlaySong();
    void LoadCoverIMG(const Song& song);
    void OnUnlockSongWithVideo(const app::Message& message);
    Song SongOfQuest() const;
    std::string StateName() const;

    Ref<Label> title, expText, rubyText, progressText, detailText;
    Ref<Slider> progressFill;
    Ref<SceneObject> objLock, objRunning, objFinished, objClaimed, objRuby;
    Ref<navigation::VisualState> stateOnOffAb, stateAbOp1, claimLook;
    std::vector<Ref<Button>> buttons;
    Asset<AudioClip> claimSound;

    Ref<Image> songCover;
    Ref<Label> songTitle, songSinger, songDescription, songExp, songRuby;
    Ref<navigation::VisualState> songPlayBtnVS;

    Shared<config::ConfigDailyQuestItem> quest;
    player::QuestElementModel qModel;
    int m_index = 0;
    std::optional<float> comingFill;
};

}  // namespace home
