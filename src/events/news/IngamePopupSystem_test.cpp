// The rules of news, and their carousel by fingers.
#include "events/news/IngamePopupSystem.h"

#include "analytics/store/SQLiteTableLocalNotification.h"
#include "analytics/testing/SentEvents.h"
#include "analytics/testing/StoreTest.h"
#include "app/MessageBus.h"
#include "config/device/TimeManager.h"
#include "engine/data/Settings.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "events/news/CarouselViewController.h"
#include "events/news/CommunicationEventTracking.h"
#include "events/news/IngamePopupItem.h"
#include "social/notifications/NotificationsSettingHandler.h"

namespace events {
namespace {

// Runs the news component at a set game time, from noon on 3 May 2030. Pieces are passed in as
// JSON through Add, Swipe plays the finger, and Told gives what analytics was sent.
class News : public analytics::StoreTest {
protected:
    News() {
        app::MessageBus::Instance()->Initialize();
        Start(DateTime(2030, 5, 3, 12));
    }
    void Start(DateTime now) {
        // The old component has to go first, because OnCreate removes a second one while the first
        // still holds the place. The saved settings stay, so this acts as a new run of the game.
        if (news) DestroyNow(news->Object());
        config::TimeManager::Instance()->SetGameTime(now);
        news = app.Instantiate<IngamePopupSystem>("services/news");
        carousel = news->carousel;
    }
    // Its picture is a packaged one.
    void Add(const std::string& id, const std::string& more = "", const std::string& picture = "fur-elise.png") {
        // Goes round the download. The text in more follows the last field and so begins with a
        // comma.
        news->ParseConfigToList(R"({"popupId": ")" + id + R"(", "backgroundImageUrl": "https://songs.invalid/)" +
                                picture + R"(", "limitPerDay": 1, "showCloseButton": true)" + more + "}");
        // Gives the picture time to come or fail, as Show drops what is still without one.
        app.RunSeconds(0.3);
    }
    // A negative distance leads to the next piece. The closing wait lets the slide come to rest.
    void Swipe(float by) {
        app.Press({270, 700});
        app.Step();
        app.Move({270 + by, 700});
        app.RunSeconds(0.1);
        app.Release();
        app.RunSeconds(0.6);
    }
    std::string Told() {
        app.RunSeconds(0.1);
        std::vector<std::string> told;
        // The exchange empties the list, so each call tells what was sent since the last one.
        for (auto& event : std::exchange(sent.All(), {}))
            if (event.name != "igpopup_ready" && event.parameters.Has("id"))
                told.push_back(event.name + ":" + event.parameters["id"].ToText());
        return Join(told, " ");
    }

    Ref<IngamePopupSystem> news;
    Ref<CarouselViewController> carousel;
    analytics::SentEvents sent;
};

TEST_F(News, WindowsAndConditions) {
    // At noon a start of 13:00 is still to come. An unreadable start counts as none, so the window
    // ending at 11:00 is over; an end before the start is ignored.
    const struct {
        const char *begin, *end;
        bool isIn;
    } windows[] = {{"", "", true},
                   {"2030-05-03T11:00:00", "2030-05-03T13:00:00", true},
                   {"2030-05-03T13:00:00", "", false},
                   {"rubbish", "2030-05-03T11:00:00", false},
                   {"2030-05-02", "2030-05-01", true}};
    for (const auto& [begin, end, isIn] : windows)
        EXPECT_EQ(news->IsReadyToShow({.dateTimeBegin = begin, .dateTimeEnd = end, .isRecipientTimeZone = true}), isIn)
            << begin << " to " << end;

    // In winter, a start in summer still has the offset of summer.
    WallClock::Use({[] { return DateTime(2030, 12, 1).As(DateTime::Kind::Utc); }, WallClock::Zone("Europe/Berlin")});
    config::TimeManager::Instance()->SetUtcGameTime(DateTime(2030, 12, 1, 10, 30));
    // The summer start adds two hours: 10:30 becomes 12:30, past the end at 12:00. The November
    // start below adds one, and 11:30 is still inside.
    EXPECT_FALSE(IngamePopupSystem::IsMatchedTimeToShow(DateTime(2030, 7, 1), DateTime(2030, 12, 1, 12), false));
    EXPECT_TRUE(IngamePopupSystem::IsMatchedTimeToShow(DateTime(2030, 11, 1), DateTime(2030, 12, 1, 12), false));
    WallClock::Use({});

    analytics::SQLiteService::ExecuteNonQuery("create table t (a)");
    // The table has no rows, so the select from it runs without giving a 0, and that counts as
    // ended. A drop neither opens as a begin nor closes as an end.
    const struct {
        const char *begin, *end;
        bool isMet;
    } conditions[] = {{"", "", true},
                      {"select 1", "select 0", true},
                      {"select 2", "", false},
                      {"", "select 5", false},
                      {"", "select a from t", false},
                      {"drop table t", "", false},
                      {"", "drop table t", true}};
    for (const auto& [begin, end, isMet] : conditions)
        EXPECT_EQ(IngamePopupSystem::IsMatchedConditionToShow(begin, end), isMet) << begin << " until " << end;
}

TEST_F(News, EachComesOnceADayAndOnlyWithItsPicture) {
    const auto shown = [&](DateTime now) {
        Start(now);
        Add("a");
        Add("blind", "", "none.png");
        news->ParseConfigToList("{");
        news->Show();
        return carousel->PopupsCount();
    };
    Settings::SetText(IngamePopupSystem::PREF_INGAME_POPUP, "[rubbish");
    EXPECT_EQ(shown(DateTime(2030, 5, 3, 12)), 1);
    // The piece a has had its one showing of the day. The piece blind was never counted, so the
    // limit lets it through, but its picture fails again.
    EXPECT_EQ(shown(DateTime(2030, 5, 3, 23)), 0);
    // A minute past midnight is another day, and the count goes back to 0.
    EXPECT_EQ(shown(DateTime(2030, 5, 4, 0, 1)), 1);
    // The first of the three runs saves a readable record over the rubbish.
    EXPECT_EQ(log.Count("InitializeIngamePopupPrefList error"), 1);
}

TEST_F(News, TheCarouselGoesByPriorityAndCountsEachOnce) {
    Add("low", R"(, "priority": 1)");
    Add("first", R"(, "priority": 5)");
    // Equal priorities keep the order in which they were added.
    Add("second", R"(, "priority": 5)");
    news->Show();
    EXPECT_EQ(Told(), "igpopup_imp:first");
    for (const float by : {100.0f, -30.0f}) Swipe(by);  // beyond the end, and too short
    EXPECT_EQ(carousel->CurrentIndex(), 0);
    // Goes to 1, 0, 1, 2 and stays at 2. Coming back to a piece sends no second impression.
    for (const float by : {-100.0f, 100.0f, -100.0f, -100.0f, -100.0f}) Swipe(by);
    EXPECT_EQ(Told(), "igpopup_imp:second igpopup_imp:low");
    EXPECT_EQ(carousel->Current()->GetComponent<RectTransform>()->AnchoredPosition().x, 0);
    const auto arrows = Scenes::FindFirst<CarouselIndicator>();
    arrows->ButtonArrowLeft_OnClick();
    EXPECT_EQ(carousel->CurrentIndex(), 1);
    for (int tap = 0; tap < 2; ++tap) arrows->ButtonArrowRight_OnClick();
    EXPECT_EQ(carousel->CurrentIndex(), 2);

    carousel->Current()->ButtonClose_OnClick();
    // After the last piece in the row is closed, the carousel goes on with the first.
    EXPECT_EQ(carousel->Current()->popupId(), "first");
    carousel->Current()->ButtonConfirm_OnClick();  // it has no action
    EXPECT_EQ(Told(), "igpopup_close:low igpopup_click:first");
    // One piece is left, so the carousel still shows but has no arrows.
    EXPECT_FALSE(Scenes::FindFirst<CarouselIndicator>());
    EXPECT_TRUE(*IngamePopupSystem::IsShowing);
    app::MessageBus::AnnouceHighPriorityMessage({app::MessageBusType::OnChangeScene});
    EXPECT_FALSE(*IngamePopupSystem::IsShowing);
}

TEST_F(News, ThePreviewTellsWhatIsWrongAndLaysOutTheBody) {
    const auto preview = [&](const std::string& json) {
        std::string answer;
        news->TestShow(json, {news, [&](std::string result) { answer = result; }});
        app.RunSeconds(0.1);
        return answer;
    };
    // Valid JSON that says nothing leaves no problem text, hence the general answer.
    EXPECT_EQ(preview("null"), "json syntax error");
    EXPECT_THAT(preview("{"), testing::Not(testing::AnyOf("success", "json syntax error", "")));
    EXPECT_EQ(preview(R"({"contentHeight": 400, "contentTopPadding": 100, "content": "short"})"), "success");
    // 400 does not fit under a padding of 100: 485 - 100 leaves 385.
    EXPECT_EQ(carousel->Current()->contentScrollRect->Height(), 385);
    EXPECT_EQ(carousel->Current()->contentScrollRect->AnchoredPosition().y, -100);
    EXPECT_FALSE(carousel->Current()->contentScroll->vertical);
    // Three lines need more than 30, so the text scrolls. The count of 1 shows that a new preview
    // takes the place of the former.
    preview(R"({"contentHeight": 30, "content": "one\ntwo\nthree"})");
    EXPECT_EQ(carousel->PopupsCount(), 1);
    EXPECT_TRUE(carousel->Current()->contentScroll->vertical);
    EXPECT_EQ(IngamePopupItem::GetTextAlignmentOption(1024 + 4), Alignment::LowerRight);
    EXPECT_EQ(IngamePopupItem::GetTextAlignmentOption(3), Alignment::UpperLeft);
}

TEST_F(News, ANotificationThatWasNeverShownIsReportedOnce) {
    using Table = analytics::SQLiteTableLocalNotification;
    const auto now = DateTime::UtcNow().UnixMs();
    // This one is due and was not received, so it is reported. The next is due but received and is
    // marked without an event; the third is still to come and stays unlogged.
    Table::InsertOrUpdateIfExist({.notificationId = "missed", .expectedShowTimeUnix = now - 60'000});
    Table::InsertOrUpdateIfExist(
        {.notificationId = "seen", .expectedShowTimeUnix = now - 60'000, .receiveTimeUnix = now});
    Table::InsertOrUpdateIfExist({.notificationId = "later", .expectedShowTimeUnix = now + 3'600'000});
    // With notifications off nothing would be reported, and the test would fail for another
    // reason.
    ASSERT_TRUE(social::NotificationsSettingHandler::IsNotificationOn());
    // The second round finds the missed one marked and does not report it again.
    for (int check = 0; check < 2; ++check) {
        app.RunSeconds(0.1);
        CommunicationEventTracking::CheckLogNotificationReady();
    }
    EXPECT_EQ(Told(), "ln_not_show:missed");
    EXPECT_EQ(Table::GetAllUnloggedNotification().size(), 1u);
}

TEST_F(News, NotificationsAreToldWithTheirCounts) {
    using Tracking = CommunicationEventTracking;
    Tracking::LogNotificationReceive("a");
    Tracking::LogNotificationClick("a");
    Tracking::LogNotificationReady({.notificationId = "a"});
    for (const char* id : {"a", " ", "b"}) Tracking::LogNotificationOpen(id, "home");
    EXPECT_EQ(Told(), "ln_receive:a ln_click:a ln_ready:a ln_open:a ln_open:b");
    // The count starts at 1 and the blank id does not add to it, so the other two make it 3.
    EXPECT_EQ(IngamePopupSystem::GetAccumulatedCount("ln_open"), 3);
}

}  // namespace
}  // namespace events
