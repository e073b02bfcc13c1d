/*
 * Loads a tab-separated table of drawings, lists its rows in a dropdown and brings the chosen
 * row's drawings into the running game. ReloadCreativeData downloads the table and fills the
 * options; ApplyCreativeTheme then starts the downloads of the pictures. These write into the
 * table's creativeThemeChangeEventData, which Announce sends out whole, so listeners get whatever
 * has arrived so far. The routines run on _runner, which SetUpCreativeTool must have set before a
 * reload or an apply.
 */
#include "devtools/tools/GMCreative.h"

#include "app/Helpers.h"
#include "assets/download/WWW.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Text.h"
#include "engine/data/Zip.h"
#include "engine/draw/Sprite.h"

namespace devtools {

DEVELOPER_ENTRY("Tools/Creative themes", From::Anywhere, [] { ShowPage("developer/creative"); });

// ---- the table

Shared<GMCreativeDataItem> GMCreativeDataItem::ReadData(std::vector<std::string> cells) {
    constexpr std::size_t Columns = 13;
    try {
        // One error for each cell too many: 15 cells give two. The row is still read, from its
        // first 13 cells.
        for (auto extra = Columns; extra < cells.size(); ++extra) Log::Error("not valid data column!!!");
        // Short rows are filled up with empty cells, so that the reads below may index up to 12.
        // Their texts become None and their numbers 0.
        cells.resize(Columns);
        const auto number = [&](int column) { return ParseInt(cells[column]).value_or(0); };
        const auto text = [&](int column) { return cells[column].empty() ? None : cells[column]; };
        return MakeShared<GMCreativeDataItem>(GMCreativeDataItem{number(0), cells[1], text(2), text(3), text(4),
                                                                 text(5), text(6), number(7) != 0, number(8) != 0,
                                                                 text(9), text(10), text(11), text(12)});
    } catch (const std::exception& failure) {
        Log::Error(std::string("Exception when read song data. \n") + failure.what());
        return nullptr;
    }
}

Routine GMCreativeData::ManualParseDataSequence(std::string text, Callback<bool> callback) {
    // A line end of "\r\n" becomes two line breaks, and the empty line between them is erased
    // along with real blank ones. The header is thus lines[0], even when blank lines stand above
    // it.
    auto lines = Split(Replace(text, "\r", "\n"), '\n');
    std::erase(lines, "");
    for (std::size_t i = 1; i < lines.size(); ++i) {
        if (const auto row = GMCreativeDataItem::ReadData(Split(lines[i], '\t')))
            records.push_back(row);
        else
            Log::Error("Error line = " + lines[i]);
        // The pause comes after rows 65, 130 and so on, which spreads a long table over several
        // frames.
        if (i % 65 == 0) co_await NextFrame();
    }
    co_await NextFrame();
    callback(!IsEmpty());
}

// ---- the tool

REGISTER_COMPONENT(GMCreative);

void GMCreative::Describe(TypeBuilder<GMCreative>& t) {
    using G = GMCreative;
    t.Base<Component>();
    t.Fields<&G::creativeURL, &G::_creativeOptionDropdown, &G::_applyCreativeThemeButton,
             &G::_reloadCreativeDataButton>();
}

void GMCreative::SetUpCreativeTool(const Ref<Component>& runner) {
    app::MessageBus::Subscribe(app::MessageBusType::TileSpawnEvent, {this, &GMCreative::OnTileSpawnEvent});
    _creativeOptionDropdown->OnChanged.AddOnce(this, &GMCreative::OnCreativeOptionValueChange);
    _applyCreativeThemeButton->OnClick.AddOnce(this, &GMCreative::ApplyCreativeTheme);
    _reloadCreativeDataButton->OnClick.AddOnce(this, &GMCreative::ReloadCreativeData);
    _runner = runner;
    ReloadCreativeData();
}

void GMCreative::Destroy() {
    // The pair of object and method has to match the one given to Subscribe.
    app::MessageBus::Unsubscribe(app::MessageBusType::TileSpawnEvent, {this, &GMCreative::OnTileSpawnEvent});
}

void GMCreative::ReloadCreativeData() {
    // The entry for no theme takes index 0, so the table's rows begin at 1, and
    // OnCreativeOptionValueChange counts on that shift.
    _creativeOptionDropdown->SetOptions({"No creative theme"});
    const auto take = [this](Shared<GMCreativeData> table, std::string) {
        // The new table starts with empty drawings, and the old one stays in use when the download
        // fails, since this runs only for a table with rows.
        creativeData = table;
        for (const auto& row : *table) {
            _creativeOptionDropdown->AddOption(Format("{0} - {1}", row->themeid, row->themeName));
            if (row->themeid == currentCreativeThemeId && _creativeOptionDropdown->Value() == 0)
                _creativeOptionDropdown->SetQuiet(std::ssize(_creativeOptionDropdown->Options()) - 1);
        }
    };
    const auto complain = [](const std::string& why, std::string) { Log::Warning("Creative themes: " + why); };
    // An earlier reload that is still on its way would otherwise add its rows to the same
    // dropdown.
    reloading.Stop();
    reloading = _runner->RunRoutine(DownloadLoadGMCreativeData(creativeURL, {this, take}, {this, complain}, true));
}

Routine GMCreative::DownloadLoadGMCreativeData(std::string url,
                                               Callback<Shared<GMCreativeData>, std::string> onComplete,
                                               Callback<std::string, std::string> onError, bool checkCompress) {
    constexpr std::size_t LongestTable = 8 << 20;
    std::string compression;
    // ProcessURL may change the address and fills in compression; when that is not empty, the
    // answer is unpacked as a zip below.
    if (checkCompress) url = app::Helpers::ProcessURL(url, compression);
    const auto request = WebRequest::Get(url);
    co_await request;
    if (request.Failure() != WebFailure::None) co_return onError("Load data error:\n" + url, "");

    auto text = request.Body();
    if (!compression.empty()) {
        const auto files = ReadZip(text, LongestTable, {.onlyFirst = true});
        // An archive that cannot be read, or holds no file, becomes an empty text. That gives no
        // rows, and so ends in onError like any other invalid table.
        text = files && !files->empty() ? files->front().bytes : "";
    }
    const auto table = MakeShared<GMCreativeData>();
    const auto onRead = [=](bool hasRows) {
        hasRows ? onComplete(table, "online") : onError("Data invalid:\n" + url, "online");
    };
    co_await table->ManualParseDataSequence(IsUtf8(text) ? text : "", {this, onRead});
}

void GMCreative::OnCreativeOptionValueChange(int index) {
    // Index 3 means records[2]. Index 0, or one beyond the table, takes the theme back to none and
    // drops its drawings.
    if (index <= 0 || index > creativeData->Count()) {
        currentCreativeThemeId = -1;
        return ForgetDrawings();
    }
    currentCreativeThemeId = creativeData->records[index - 1]->themeid;
}

// Also those on their way, which would land in the next theme.
void GMCreative::ForgetDrawings() {
    for (const auto& each : std::exchange(loading, {})) each.Stop();
    creativeData->creativeThemeChangeEventData = {};
}

void GMCreative::ApplyCreativeTheme() {
    if (currentCreativeThemeId == -1) return;
    ForgetDrawings();
    // The row is looked up by id, as the table may have been reloaded since the choice and its
    // order may differ. Of rows with the same id, the first is taken.
    const auto found = std::ranges::find(creativeData->records, currentCreativeThemeId,
                                         [](const auto& each) { return each->themeid; });
    if (found == creativeData->records.end()) return;
    const GMCreativeDataItem& row = **found;

    auto& drawings = creativeData->creativeThemeChangeEventData;
    // "a;b" gives two colours; a cell with None leaves the list empty, as ForgetDrawings has made
    // it.
    if (row.sliderTilecolor != row.None) drawings.sliderTileColor = Split(row.sliderTilecolor, ';');
    drawings.enableChorusMoodChange = row.enableChorusMoodChange;
    drawings.enableMoodChangeTransitionFX = row.enableMoodChangeTransitionFX;

    constexpr Vector2 foot{0.5f, 0}, middle{0.5f, 0.5f};
    // The pictures load side by side, and each is announced as it arrives. When all of these cells
    // are None, nothing is announced here, and the colours and switches go out with the next new
    // tiles.
    for (const auto& load : {LoadSprite(row.tileDefault, &Drawings::tileShortSprite, foot),
                             LoadSprite(row.longtileDefault, &Drawings::tileLongSprite, foot),
                             LoadSprite(row.longTileHoldEffectSprite, &Drawings::tileLongHoldEffectSprite, foot, 175),
                             LoadSprite(row.background_0, &Drawings::background_0, middle),
                             LoadSprite(row.background_1, &Drawings::background_1, middle),
                             LoadSprite(row.background_2, &Drawings::background_2, middle),
                             LoadSprite(row.background_3, &Drawings::background_3, middle),
                             LoadSprite(row.background_4, &Drawings::background_4, middle)})
        loading.push_back(_runner->RunRoutine(load));
}

Routine GMCreative::LoadSprite(std::string url, Asset<Sprite> Drawings::* field, Vector2 pivot, float topBorder) {
    if (url == GMCreativeDataItem::None) co_return;
    const assets::WWW picture(url, assets::WWWType::Texture);
    co_await picture;
    // A picture that did not come leaves its field empty and does not hold up the others.
    if (!picture.HasAnswer()) co_return;
    creativeData->creativeThemeChangeEventData.*field = Sprite::Make(picture.texture(), pivot, {.top = topBorder});
    Announce();
}

void GMCreative::OnTileSpawnEvent(const app::Message&) {
    // New tiles have missed the earlier announcements, so the drawings held now are sent again.
    if (currentCreativeThemeId != -1) Announce();
}

void GMCreative::Announce() {
    app::MessageBus::Announce({app::MessageBusType::CreativeThemeChange, creativeData->creativeThemeChangeEventData});
}

}  // namespace devtools
