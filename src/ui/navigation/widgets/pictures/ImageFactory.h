// Keeps the pictures that came from somewhere else, as sprites under their whole address, so that each is made once for
// all the cards that show it:
//
//     image->sprite = ImageFactory::TryGetSprite(link, texture);
//
// After each song it lets go of everything when it has become too much for the device; what is still shown stays.
#pragma once
#include "app/Singletons.h"
#include "engine/draw/Sprite.h"
#include "ui/navigation/Room.h"

namespace navigation {

class ImageFactory : public app::MonoSingleton<ImageFactory> {
public:
    static bool Contains(const std::string& id);
    static Asset<Sprite> GetWithoutCheck(const std::string& id);
    static Asset<Sprite> TryGetSprite(const std::string& id, const Asset<Texture>& texture);  // kept, else made
    static Asset<Sprite> CreateWithoutCheck(const std::string& id, const Asset<Texture>& texture);
    static Asset<Sprite> CreateSprite(const Asset<Texture>& texture, Vector2 pivot = {0.5f, 0.5f},
                                      const SpriteBorder& border = {});  // not kept

    // Covers that somebody is loading already: others wait for the same one.
    static bool IsLoadingLykCover(const std::string& id);
    static void AddToLoadingLyk(const std::string& id);
    static void AddLoadingCallback(const std::string& id, Callback<> callback);
    static void RemoveLoadingLyk(const std::string& id);  // tells all who wait

    static void FlushMemory();
    static void ClearTextureData();

    std::vector<Asset<Sprite>> rewardSprites;  // by kind of reward, which counts from 1
    int limitFlush = 435;                      // above 70 % of it a flush lets go

    void OnCreate() override;
    static void Describe(TypeBuilder<ImageFactory>& t);

private:
    static inline Static<std::unordered_map<std::string, Asset<Sprite>>> cachedSprites;
    static inline Static<std::unordered_map<std::string, std::vector<Callback<>>>> loadingCover;
};

}  // namespace navigation
