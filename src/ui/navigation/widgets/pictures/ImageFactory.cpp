/*
 * Keeps sprites by id in one static map, and in a second one the callbacks that wait for covers
 * still loading. A lookup comes first and a sprite is made only on a miss. A flush ends all
 * waiting, then empties the sprite map if it has outgrown a limit drawn from the device's memory.
 */
#include "ui/navigation/widgets/pictures/ImageFactory.h"

#include "assets/loading/Resources2.h"
#include "engine/base/Number.h"
#include "engine/device/Device.h"

namespace navigation {

REGISTER_COMPONENT(ImageFactory);

void ImageFactory::Describe(TypeBuilder<ImageFactory>& t) {
    t.Base<MonoSingleton>();
    t.Field<&ImageFactory::rewardSprites>();
}

// With 2000 MB the limit is 450, so a flush clears from 316 sprites on.
void ImageFactory::OnCreate() { limitFlush = RoundToInt(static_cast<float>(Device().memoryMegabytes) * 0.15f * 1.5f); }

// ---- sprites

bool ImageFactory::Contains(const std::string& id) { return GetWithoutCheck(id) != nullptr; }

Asset<Sprite> ImageFactory::GetWithoutCheck(const std::string& id) {
    const auto known = cachedSprites->find(id);
    return known == cachedSprites->end() ? nullptr : known->second;
}

Asset<Sprite> ImageFactory::TryGetSprite(const std::string& id, const Asset<Texture>& texture) {
    const auto known = GetWithoutCheck(id);
    return known ? known : CreateWithoutCheck(id, texture);
}

// Replaces a sprite already kept under this id; without a texture the map stays as it was.
Asset<Sprite> ImageFactory::CreateWithoutCheck(const std::string& id, const Asset<Texture>& texture) {
    if (!texture) return nullptr;
    texture->OnSheet()->Send();  // now, not in the middle of a list that scrolls
    return (*cachedSprites)[id] = CreateSprite(texture);
}

Asset<Sprite> ImageFactory::CreateSprite(const Asset<Texture>& texture, Vector2 pivot, const SpriteBorder& border) {
    return Sprite::Make(texture, pivot, border);
}

// ---- covers on their way

bool ImageFactory::IsLoadingLykCover(const std::string& id) { return loadingCover->contains(id); }

void ImageFactory::AddToLoadingLyk(const std::string& id) { loadingCover->try_emplace(id); }

// Creates the entry if there is none, so the id counts as loading from here on.
void ImageFactory::AddLoadingCallback(const std::string& id, Callback<> callback) {
    (*loadingCover)[id].push_back(std::move(callback));
}

// The entry leaves the map before the callbacks run, so that one of them may ask for the same id
// again without changing the list being walked.
void ImageFactory::RemoveLoadingLyk(const std::string& id) {
    const auto load = loadingCover->extract(id);
    if (!load) return;
    for (const auto& callback : load.mapped()) Guarded([&] { callback(); });
}

// ---- letting go

void ImageFactory::FlushMemory() {
    while (!loadingCover->empty()) RemoveLoadingLyk(std::string(loadingCover->begin()->first));
    // The limit belongs to the instance; without one the sprites stay, though those who waited
    // have been told.
    const auto factory = Instance();
    if (!factory) return;
    if (std::ssize(*cachedSprites) > RoundToInt(static_cast<float>(factory->limitFlush) * 0.7f)) ClearTextureData();
}

void ImageFactory::ClearTextureData() {
    cachedSprites->clear();
    assets::Resources2::ClearGlobalList();
}

}  // namespace navigation
