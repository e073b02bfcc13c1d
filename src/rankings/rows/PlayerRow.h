// The base of rows that show a player's social picture and flag. The picture is asked for once the row has shown him
// for half a second, and dropped when the row has been given to somebody else by the time that it comes.
#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "rankings/Room.h"

namespace rankings {

class PlayerRow : public Component {
public:
    Routine DownloadFacebookAvatar(std::string playerId);
    void AddFlag(const std::string& country);

    void OnEnable() override;
    static void Describe(TypeBuilder<PlayerRow>& t);

protected:
    void ShowPictureOf(const std::string& playerId);

    Ref<Image> avatar, flagIcon;
    Asset<Sprite> defaultAvatar;
    Ref<SceneObject> flagParent;  // optional: what is hidden in the flag's place
    std::string currentID;

private:
    bool loadAvatar = false;  // it has not come yet
};

// For ranks 1 to 3 their own, for all others the last.
const Asset<Sprite>& BadgeOfRank(const std::vector<Asset<Sprite>>& badges, int rank);
// At once, for pictures whose place is never given to another player.
void LoadSocialPicture(const std::string& socialId, const Ref<Image>& image);

}  // namespace rankings
