/*
 * Follows a small tree of spans from start to end and checks what the manager is handed, in which
 * order and with which shared values. It then looks at the attributes made from a record, at the
 * queue for a tracing client and at the share of traces that sampling keeps.
 */
#include "content/testing/ContentForTests.h"

namespace content {
namespace {

using Spans = ContentTest;

TEST_F(Spans, ATreeSharesItsTraceAndEndsFromItsRoot) {
    const auto manager = Sdk()->HoneycombManager();
    std::vector<TraceData> sent;
    manager->OnSpanFinished.Add(app->Owner(), [&](const TraceData& record) { sent.push_back(record); });

    const auto root = Activity::Start("root", 250), child = root->CreateChild("child"),
               leaf = child->CreateChild("leaf");
    // A killed span is neither open nor sent, so three remain below and three are heard of.
    root->CreateChild("killed")->KillEvent();
    root->PresamplingWithValue(1).SetAttribute("mine", "first").SetAttribute("mine", "second");
    // Set on the leaf, yet expected on all three spans.
    leaf->SetCDNName("flex");
    // This goes up and not down: the root shows 404 too, and the leaf has no code, hence the two
    // blanks after its name in the expected text.
    child->SetStatusCode(404);
    EXPECT_EQ(manager->OpenActivities().size(), 3u);
    app->RunSeconds(1);
    root->FinishSpan("it broke");
    root->FinishSpan("again");
    EXPECT_TRUE(root->CreateChild("late")->IsFinished());
    EXPECT_EQ(manager->OpenActivities().size(), 0u);

    std::string told;
    for (const auto& span : sent) {
        told += Format("{0} {1} {2}; ", span.name, span.status_code, !span.errorStackTrace.empty());
        EXPECT_EQ(std::tie(span.trace_id, span.download_cdn_name, span.errorMessage, span.deltaTimestamp),
                  std::tuple(root->TraceId(), "flex", "it broke", 250));
        EXPECT_TRUE(span.samplingStatus && span.error);
    }
    EXPECT_EQ(told, "leaf  False; child 404 False; root 404 True; ");
    EXPECT_EQ(leaf->Trace().parent_id, child->Trace().span_id);
    // The place is this test's own, because the default argument is evaluated where FinishSpan is
    // called.
    EXPECT_THAT(root->Trace().errorStackTrace, testing::MatchesRegex("Activity_test.cpp:.*:TestBody:[0-9]+"));

    // Enabled first, so that setting up and queueing each write one line, two in all.
    manager->_logger.Enable = true;
    manager->InitLibDotNET("a-write-key", "set", false);
    manager->Send_ByLibDotNET(root->Trace().Attributes(), 1, 0);
    const auto& attributes = manager->Queue().at(0).attributes;
    EXPECT_EQ(attributes["error.message "].Text() + attributes["mine"].Text() + attributes["app.identifier"].Text(),
              "it brokefirstcom.lampfall.game");
    EXPECT_TRUE(attributes.Has("device.processor_count"));
    EXPECT_EQ(lines.Count("ILogger: "), 2);
    EXPECT_EQ(lines.Count("a-write-key"), 0);

    const auto download = Activity::Start("download");
    download->SetReason("why").SetDownloadResult("none").SetSearchResultFromCache(true);
    download->SetAppPauseTime(1, 2).SetAppResumeTime(5, 6, 4).SetAppResumeTime(9, 9, 3);
    const auto facts = download->Trace().Attributes();
    EXPECT_EQ(facts["download.reason"].Text() + facts["download.result"].Text(), "whynone");
    // The two pauses of 4 and 3 are added.
    EXPECT_EQ(facts["app.pause_duration_ms"], 7);
    EXPECT_EQ(facts["app.user_minimized"], true);
    download->KillEvent();
}

TEST(SpanSampling, KeepsOneTraceInSoMany) {
    int kept = 0;
    for (int id = 0; id < 4000; ++id) kept += Activity::PreSampling(4, ToText(id));
    // One in four of 4000 ids is 1000. The hash spreads them only roughly, hence the margin.
    EXPECT_NEAR(kept, 1000, 100);
    EXPECT_FALSE(Activity::PreSampling(0, "any"));
}

}  // namespace
}  // namespace content
