// News that are not part of the build: remote config lists their files. Once the game has loaded they are fetched and
// judged, once a run, by tutorial, time window and daily limit; the first home shows those that pass in the carousel.
// Whatever fails on the way costs its own piece of news, and the player never hears of it.
#pragma once
#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "events/news/IngamePopup.h"

namespace events {

class CarouselViewController;

class IngamePopupSystem : public Component {
public:
    using Popups = std::vector<Shared<IngamePopup>>;
    static constexpr const char* PREF_INGAME_POPUP = IngamePopupPrefList::PREF_INGAME_POPUP;
    static constexpr const char* PREF_TEST_IG_POPUP = "PREF_TEST_IG_POPUP";

    static Ref<IngamePopupSystem> Instance() { return *instance; }  // none in a game without it
    static inline Static<bool> IsReserved{false};  // a notification leads the player elsewhere: home shows no news
    static inline Static<bool> HasShownThisSession{false};
    static inline Static<bool> IsShowing{false};

    // For the first home of a run: gives the pictures some seconds, lets popups and guided steps pass, then shows.
    static Routine ShowAtHome();
    // Those whose picture has come; each call counts as a showing of them.
    void Show();
    // For developers: without rules or record. Answers "success", or what is wrong with the text.
    void TestShow(const std::string& jsonConfig, Callback<std::string> showResult = {});
    void OnKeyBack();

    static bool isInTestMode();
    static std::vector<std::string> GetConfigs();
    void ParseConfigToList(std::string config);

    bool IsReadyToShow(const IngamePopup& popup);
    static bool IsPassedTutorial(bool requirePassTutorial);
    static bool IsMatchedTimeToShow(std::optional<DateTime> begin, std::optional<DateTime> end,
                                    bool isRecipientTimeZone);
    bool IsReachLimitShowPerDay(const std::string& popupId, int limitPerDay);
    static bool IsMatchedConditionToShow(const std::string& conditionBegin, const std::string& conditionEnd);
    static int GetAccumulatedCount(const std::string& name);

    Ref<CarouselViewController> carousel;  // may be none
    Popups ingamePopups;                   // those that have qualified

    void OnCreate() override;
    void OnStart() override { RunRoutine(Initialize()); }
    static void Describe(TypeBuilder<IngamePopupSystem>& t);

private:
    Routine Initialize();
    // Read at the first use, when the counts of earlier days go back to 0.
    IngamePopupPrefList& InitializeIngamePopupPrefList();
    void SaveIngamePopupPref(const std::string& popupId);
    void ShowCarousel(const Popups& list);

    static inline Static<Ref<IngamePopupSystem>> instance;
    std::optional<IngamePopupPrefList> ingamePopupPrefList;
    std::optional<int> awaited;  // files whose picture has neither come nor failed; none before they are asked for
};

}  // namespace events
