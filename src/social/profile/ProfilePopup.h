// The player in short, as the level bar of the older menus opens it: level and the way to the next, crowns and stars.
#pragma once
#include "social/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace social {

class ProfilePopup : public navigation::SVView {
public:
    void setProgress(float fraction);
    void CloseThisPopUp() { OnClose(); }
    void OnBattleRankingSeasonAvatarPopup();
    static std::string GetUrlAvatar();

    void OnEnableFS() override;
    static void Describe(TypeBuilder<ProfilePopup>& t);

private:
    void Fill();
    Routine SizeBar(float fraction);

    Ref<Label> lblName, lblLevel, lblExp, lblrank, lblCrown, lblStar;
    Ref<Image> expBar;
    Ref<SceneObject> x2ExpObj;
};

}  // namespace social
