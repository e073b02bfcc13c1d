// Small records that screens are opened with, or make their rows from.
#pragma once
#include "config/Room.h"
#include "engine/base/Event.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/SceneObject.h"

namespace config {

// A friend in the ranking of crowns.
struct UserCollectGrownModel {
    std::string fbId;
    std::string userName;
    int totalGrown = 0;  // crowns
    int totalStar = 0;
    std::string linlAvatar;  // an address
    std::string country;
    Asset<Sprite> avatar;
};

// A player on the board of the day.
struct UserCollectChallengeModel {
    std::string fbId;
    std::string userName = "guest";
    int score = 0;
    std::string linlAvatar;  // an address
    std::string country;
    Asset<Sprite> avatar;
};

struct FeedbackDataModel {
    std::string title;
    std::string subtitle;
    std::string buttonLabel;
    std::string type;
    int ratingStar = 0;
};

struct InvitableFriendModel {
    std::string fbID;
    std::string fbName;
};

// A message that points at something on the screen.
struct MsgTransformPos {
    Ref<SceneObject> transform;
    bool ValueYN = false;
    Callback<> CallbackYes;
    Callback<> CallbackNo;
    std::string ValueString;
    std::string Title;
    std::string Content_;
    std::string YesTxt;
    std::string NoTxt;
};

}  // namespace config
