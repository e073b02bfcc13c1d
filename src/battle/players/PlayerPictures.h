// Draws a player of a room: avatar, ranked frame, medal, flag and season rank. Seats, badges, waiting slots and result
// rows each have one (the template "battle/portrait") and call Show as often as they like.
//
// Defaults stand until a download arrives, and stay when it fails. A picture that arrives after another player has
// taken the place is kept for whoever wants it next, and not shown.
#pragma once
#include "battle/client/ServerPlayerView.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace battle {

class PlayerPictures : public Component {
public:
    Ref<Image> avatarSprite, frame, medal;
    Ref<Image> flagIcon;  // optional; its parent is shown for any country, also one without a flag
    Ref<Label> rank;      // optional; its parent is hidden for a player without a rank
    Asset<Sprite> defaultAvatarMe, defaultAvatarOther, defaultFrame;
    bool tintsOwnFrame = false;  // green, unless it is a ranked one

    // Without an account: others see no picture of his own.
    static bool IsGuest(const ServerPlayerView& player) { return player.user_id.find("UserId_") != std::string::npos; }

    void Show(const ServerPlayerView& player, bool isMe);
    // Only the avatar, and only from the social network: for chat and profile.
    void ShowSocialPicture(const ServerPlayerView& player);
    // In place of the player's own, until the next Show.
    void SetFrame(const Asset<Sprite>& sprite);

    void DownloadAvatar(const std::string& avatarId);
    void DownloadFacebookAvatar(const std::string& userId);
    void DownloadFrame(const std::string& frameId);
    void DownloadSubFrame(const std::string& frameId);
    void AddFlag(const std::string& country);

    static void Describe(TypeBuilder<PlayerPictures>& t);

private:
    void Download(const Ref<Image>& image, std::string& wanted, const std::string& link);

    std::string wantedAvatar, wantedFrame, wantedMedal;  // links or a social id; "" where no download is to be shown
    std::set<std::string> asked;                         // on their way or failed; badges are redrawn all the time
};

}  // namespace battle
