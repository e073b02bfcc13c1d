// A mission's row: its name, how far it has come, and a button that leads to where it can be done.
#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "player/quests/QuestRules.h"
#include "ui/home/Room.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/navigation/widgets/texts/MoveTextBox.h"

namespace home {

class QuestItemView : public Component {
public:
    Callback<std::string, Ref<RectTransform>> showDesc;  // with the button that has asked

    void Set(const player::Quest& newQuest);
    void ButtonDirect();
    void ShowInfo() { showDesc(player::GetDescription(*quest), infoBtnRect); }

    void OnEnable() override;
    static void Describe(TypeBuilder<QuestItemView>& t);

private:
    Ref<navigation::VisualState> backgroundState;  // running, complete
    Ref<navigation::VisualState> imageState;       // songs, duels, feats
    Ref<navigation::MoveTextBox> textQuestName, textQuestDesc;
    Ref<Label> textCounter;
    Ref<Slider> sliderProgress;
    Ref<RectTransform> infoBtnRect;
    Ref<SceneObject> snow;
    std::optional<player::Quest> quest;
};

}  // namespace home
