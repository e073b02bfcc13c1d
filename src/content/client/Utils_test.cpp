/*
 * Pins the exact output of the content client's helpers for addresses, headers, masked texts and
 * digests, and the way replies and responses are read. The first test compares a table of made and
 * expected texts; the second feeds JSON to the records and counts the log lines that contradictory
 * responses cause.
 */
#include "content/client/Utils.h"

#include "content/client/ApiRecords.h"
#include "content/client/LykConstant.h"
#include "engine/testing/TestApp.h"

namespace content {
namespace {

TEST(ContentUtils, MakeTextsOfAddressesAndSecrets) {
    TestApp app;
    LogLines lines;
    using Query = LykExtensionMethods;
    // Some rows join several results, so one text checks them together: the extensions of
    // "a.b.ogg", ".hidden" and "a." give "ogg", since the last two have none. Masking doesn't keep
    // the length: twelve letters with two shown at both ends become "ab****kl", with four stars
    // for eight hidden letters, and a request to show nine is cut to four. In the colour row, 0.2
    // * 255 = 51, which is 33 in hex.
    const std::pair<std::string, std::string> cases[] = {
        {Query::AddQuery("u", {{"a", "1&b=2"}, {"b", ""}, {"c", "é"}}), "u?a=1%26b%3D2&c=%C3%A9"},
        {Utils::GetCDNInformation("https://me@Songs.example:8080/a/b.ogg?x"), "https://songs.example"},
        {Utils::GetHost("no address"), ""},
        {Utils::GetDataSet("https://content-qc.invalid/other"), "ms-rvd-qc"},
        {Utils::GetDataSet(LykConstant::API_BASE_URL) + Utils::GetDataSet("?"), "ms-rvdms-rvd-dev"},
        {Utils::GetFileExtension("a.b.ogg") + Utils::GetFileExtension(".hidden") + Utils::GetFileExtension("a."),
         "ogg"},
        {Utils::MaskingString("abcdefghijkl", 2, 2), "ab****kl"},
        {Utils::MaskingString("abcdefghijkl", 0, 3), "****jkl"},
        {Utils::MaskingString("abcdefghijkl", 9, 0), "abcd****"},
        {Utils::MaskingString("abcdef", 0, 0), "abcd**"},
        {Utils::MaskingString("abc", 1, 1), "a**"},
        {Utils::MaskingString("a", 0, 0), "a"},
        {Utils::GetHashSHA("abc").substr(0, 8) + Utils::GetHashSHA(""), "BA7816BF"},
        {Utils::ArrayToString({"a", "b"}, ';', true) + Utils::ArrayToString({}, ';', false), "[a;b]"},
        {ToText(Utils::IsValidEndpoint(LykConstant::API_BASE_URL)) + ToText(Utils::IsValidEndpoint("https://a")),
         "TrueFalse"},
        {Utils::GetHoneycombKey(LykConstant::API_BASE_URL), ""},
        {LykVersion::ToString(), "4.2.4"},
        {StringExtension::ToColor("x", {1, 0, 0.2f, 1}), "<color=#FF0033FF>x</color>"},
    };
    for (const auto& [made, expected] : cases) EXPECT_EQ(made, expected);
    // Pairs alternate between letters and digits, so three of them give two letters, two digits
    // and two letters.
    EXPECT_THAT(Utils::RandomCode(1) + "-" + Utils::RandomCode(3),
                testing::MatchesRegex("[A-Z][0-9]-[A-Z]{2}[0-9]{2}[A-Z]{2}"));

    Utils::InvokeCallback(std::function<void()>());
    // The exception has to end inside InvokeCallback; if it came through, the test would fail
    // here.
    Utils::InvokeCallback(std::function<void()>([] { throw std::runtime_error("oh"); }));
    EXPECT_EQ(lines.Count("Your Game has an error, please check it: oh"), 1);
}

TEST(ContentRecords, AreReadByTheirExactNamesAndKnowTheirOutcome) {
    LogLines lines;
    SearchSongResponse found;
    // Names must match exactly: "bitRates" doesn't fill bit_rates, which stays 0, and a null in a
    // list doesn't stop the reading.
    ReadReply(R"({"total": 1, "new": 1, "data": [{"artist": [{"name": "A"}], "bitRates": 9, "song_params": [null]}]})",
              found);
    EXPECT_EQ(found.data.at(0).artist.at(0).name, "A");
    EXPECT_EQ(found.data[0].bit_rates, 0);
    EXPECT_THROW(ReadReply("[]", found), std::runtime_error);
    TopicResponse topics;
    ReadReply(R"({"data": ["calm"]})", topics);
    NoteBotApiResponse charts;
    ReadReply(R"({"code": 1, "data": [{"songname": "A", "mid": "a.mid"}]})", charts);
    EXPECT_EQ(topics.data.at(0) + charts.data.at(0).mid, "calma.mid");
    // Drops what the reads above may have logged, so that the counts below belong to the
    // responses.
    lines.Clear();

    EXPECT_TRUE(SdkResponse<Paging>(ResultCode::Success, Paging()).IsSuccess);
    EXPECT_FALSE(SdkResponse<Paging>(ResultCode::ExceptionFlow, "why").IsSuccess);
    EXPECT_EQ(lines.Count("Something wrong"), 0);
    // The code alone decides IsSuccess. Success with a message and ExceptionFlow with data
    // contradict themselves, and the two together add two log lines.
    EXPECT_TRUE(SdkResponse<Paging>(ResultCode::Success, "why").IsSuccess);
    EXPECT_FALSE(SdkResponse<Paging>(ResultCode::ExceptionFlow, Paging()).IsSuccess);
    EXPECT_EQ(lines.Count("Something wrong"), 2);
}

}  // namespace
}  // namespace content
