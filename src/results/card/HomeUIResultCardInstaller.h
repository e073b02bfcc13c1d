// What the home needs to show results itself: the looks of its cards, and the adapter that gives a card its data and
// the look of its difficulty.
#pragma once
#include "app/scopes/Installers.h"
#include "engine/base/Dictionary.h"
#include "engine/base/Event.h"
#include "results/Room.h"
#include "results/card/HomeUISongResultCardView.h"

namespace results {

enum class ResultCardType { Level1 = 0, Level2 = 1, Level3 = 2 };
void Describe(EnumBuilder<ResultCardType>& e);

class ISongResultCardAdapter {
public:
    virtual ~ISongResultCardAdapter() = default;
    virtual void SetupCardData(const SongResultCardData& data) = 0;
    virtual void PlayCardAnimation() = 0;  // once for each set-up

    Callback<> OnCardAnimationComplete;
};

class HomeUIResultCardInstaller : public app::ScriptableObjectInstaller {
public:
    static ResultCardType CardTypeOf(std::string_view difficulty);
    HomeUISongResultCardConfig GetResultCardConfig(std::string_view difficulty) const;

    static void Describe(TypeBuilder<HomeUIResultCardInstaller>& t);

private:
    Dictionary<ResultCardType, HomeUISongResultCardConfig> _songResultCardConfigs;
};

class HomeUISongResultCardAdapter : public Tracked, public ISongResultCardAdapter {
public:
    HomeUISongResultCardAdapter(HomeUISongResultCardConfig config, const Ref<HomeUISongResultCardView>& view);

    void SetupCardData(const SongResultCardData& data) override;
    void PlayCardAnimation() override;

private:
    HomeUISongResultCardConfig _cardConfig;
    Ref<HomeUISongResultCardView> _cardView;
    bool _isActivated = false;
};

}  // namespace results
