/*
 * Shows a song's cover in one of two images: coverNormal, fed by a link, or coverNewMat, fed by a
 * local file and shown with its mask. LoadCoverIMG chooses the way and remembers the song. Loads
 * from a file may finish later, so ShowContentCover compares their lykID with the remembered song
 * before it shows anything.
 */
#include "battle/choice/SongCover.h"

#include "assets/loading/Resources2.h"
#include "content/LykHelper.h"
#include "content/client/Utils.h"
#include "content/rows/SongRowConverter.h"
#include "content/stores/CacheSongService.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"

namespace battle {

using content::LykHelper;
using navigation::ImageFactory;

namespace {

// "" while the device has none.
std::string CoverFileOf(const std::string& lykId) {
    const auto& slot = LykHelper::Instance()->CurrentSongImgSlotId;
    const auto file = LykHelper::GetCacheSongData().GetLocalFileNameBySongIdAndSlotId(lykId, slot, "");
    return file.empty() ? "" : content::Utils::ToSavablePath(file);
}

}  // namespace

void SongCover::LoadCoverIMG(const Shared<songs::ConfigSongDataItem>& song) {
    songModel = song;
    if (song && *LykHelper::UseRVD && song->coverUrl.empty()) {
        LoadCoverManual();  // not the last song's, meanwhile
        if (LoadContentCover()) return;
        // Reached only when no file was found and no load is running. The link is read again
        // below, so one that the song has by then is used.
        content::SongRowConverter::CheckValidSongCover(song);
    }
    LoadCoverManual();
}

bool SongCover::LoadContentCover() {
    const auto lykId = songModel->lykID;
    // The key is the file name: "covers/a.png" gives "a.png". Without a slash, npos + 1 wraps to 0
    // and the whole path is the key.
    const auto keyOf = [](const std::string& path) { return path.substr(path.rfind('/') + 1); };
    if (ImageFactory::IsLoadingLykCover(lykId)) {
        // The path is looked up when the callback runs, not now, because the file may not be there
        // until the load ends.
        ImageFactory::AddLoadingCallback(lykId,
                                         {this, [=, this] { ShowContentCover(lykId, keyOf(CoverFileOf(lykId))); }});
        return true;
    }
    const auto path = CoverFileOf(lykId), key = keyOf(path);
    if (path.empty()) return false;
    // Captures copies of lykId and key, as it can run after this method has returned. Without a
    // texture nothing is added under the key.
    const auto arrive = [=, this](const Asset<Texture>& texture) {
        if (texture) ImageFactory::TryGetSprite(key, texture);
        ShowContentCover(lykId, key);
    };
    if (ImageFactory::Contains(key))
        ShowContentCover(lykId, key);
    else
        assets::Resources2::Load_Local<Texture>(path).Set_GlobalId(path).Set_OnComplete({this, arrive});
    return true;
}

void SongCover::ShowContentCover(const std::string& lykId, const std::string& key) {
    // A row may have moved on to another song during the load; without this test it would show the
    // wrong cover. The key is tested too, because the sprite is then fetched without a check.
    if (!songModel || songModel->lykID != lykId || !ImageFactory::Contains(key)) return;
    coverNewMat->sprite = ImageFactory::GetWithoutCheck(key);
    UseNewMaterial(true);
}

void SongCover::LoadCoverManual() {
    UseNewMaterial(false);
    coverNormal->UpdateImageURL(songModel ? songModel->coverUrl : "");
}

// Exactly one of the two covers is enabled, and the mask parts go with coverNewMat.
void SongCover::UseNewMaterial(bool isUse) {
    coverNormal->GetImage()->SetEnabled(!isUse);
    coverNewMat->SetEnabled(isUse);
    maskImage->SetEnabled(isUse);
    maskForCover->SetEnabled(isUse);
}

void SongCover::Describe(TypeBuilder<SongCover>& t) {
    using S = SongCover;
    t.Base<Component>();
    t.Fields<&S::coverNormal, &S::coverNewMat, &S::maskImage, &S::maskForCover>();
}
REGISTER_COMPONENT(SongCover);

}  // namespace battle
