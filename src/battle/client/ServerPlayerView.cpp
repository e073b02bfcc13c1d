/*
 * Copies a player's record from the room server's JSON into the struct and back. Reading merges
 * into what is there, so a push that carries a few values changes those few. Writing skips zeros
 * and empty texts, which keeps requests small but means that a zero cannot be told from a value
 * that was not set. The reading, writing and field lists are kept by hand and differ on purpose,
 * so a new field has to be placed in each list it belongs to.
 */
#include "battle/client/ServerPlayerView.h"

#include "battle/client/WireValues.h"

namespace battle {

// Merges rather than replaces: a record with score 40 and level 7 that reads {"score": 55} ends
// with 55 and 7.
void ServerPlayerView::AppendJsonObject(const Json& json) {
    wire::Take(json["result_code"], result_code);
    wire::Take(json["banTime"], banTime);
    wire::Take(json["sid"], sid);
    wire::Take(json["user_id"], user_id);
    wire::Take(json["user_name"], user_name);
    wire::Take(json["score"], score);
    wire::Take(json["status"], status);
    wire::Take(json["room_id"], room_id);
    wire::Take(json["win"], win);
    wire::Take(json["lose"], lose);
    wire::Take(json["crown"], crown);
    wire::Take(json["level"], level);
    wire::Take(json["elo"], elo);
    wire::Take(json["rank"], rank);
    wire::Take(json["battleRank"], battleRank);
    // These four go through TakeSegment, which turns a text with a slash, a "%" or ".." into "".
    // Such a text therefore erases the old value, while a value that is no text leaves it.
    wire::TakeSegment(json["country"], country);
    wire::TakeSegment(json["avatarType"], avatarType);
    wire::TakeSegment(json["avatarFrameType"], avatarFrameType);
    wire::TakeSegment(json["avatarFrameSubType"], avatarFrameSubType);
    wire::Take(json["device_id"], device_id);
}

// Merging this object into a filled record cannot reset anything: where the other side has win 3
// and this one win 0, "win" is left out and the 3 stays.
Json ServerPlayerView::ToJsonObject() const {
    const Json::Member all[] = {{"type", type},
                                {"sid", sid},
                                {"user_id", user_id},
                                {"user_name", user_name},
                                {"score", score},
                                {"status", status},
                                {"room_id", room_id},
                                {"win", win},
                                {"lose", lose},
                                {"crown", crown},
                                {"level", level},
                                {"elo", elo},
                                {"battleRank", battleRank},
                                {"country", country},
                                {"avatarType", avatarType},
                                {"avatarFrameType", avatarFrameType},
                                {"avatarFrameSubType", avatarFrameSubType},
                                {"device_id", device_id},
                                {"banTime", banTime},
                                {"maxReport", maxReport},
                                {"version", version}};
    auto json = Json::Object();
    // One test serves numbers and texts: a value passes with a number other than 0 or with a text
    // that is not empty. So win = 0 and sid = "" are dropped, and -1 is kept.
    for (const auto& [name, value] : all)
        if (value.Int() != 0 || !value.TextView().empty()) json.Set(name, value);
    return json;
}

// Separate from the two JSON methods: a field listed here does not reach the wire by that, as
// platform shows.
void ServerPlayerView::Describe(TypeBuilder<ServerPlayerView>& t) {
    using V = ServerPlayerView;
    t.Fields<&V::type, &V::sid, &V::user_id, &V::user_name, &V::score, &V::status, &V::room_id, &V::win, &V::lose,
             &V::crown, &V::level, &V::elo, &V::country, &V::rank, &V::battleRank, &V::avatarType, &V::avatarFrameType,
             &V::avatarFrameSubType, &V::platform, &V::device_id, &V::maxReport, &V::version, &V::result_code,
             &V::banTime>();
}

}  // namespace battle
