/*
 * Shows asset requests as rows of a list, and one web request above them that is followed live.
 * The page draws from the shared list of R2_Log and asks for rows by index, and each row keeps its
 * record so that its buttons can log or copy it later. A flag on R2_Log tells the page when to
 * count again. The web request is polled in each frame until it ends.
 */
#include "devtools/screens/RequestRows.h"

#include "config/GameConst.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Time.h"
#include "engine/device/Device.h"
#include "engine/scene/Assets.h"

namespace devtools {

using assets::R2_Log;
using assets::R2_LogStatus;

REGISTER_COMPONENT(R2_LogRow);
REGISTER_COMPONENT(R2_WWWMonitor);
REGISTER_COMPONENT(RequestsPage);

DEVELOPER_ENTRY("Tools/Asset requests", From::Anywhere, [] { ShowPage("developer/requests"); });

Asset<Sprite> R2_Icon::Of(assets::R2_LogLocation location) {
    // Indexed by the number of the location, so the order must follow that enum. The empty first
    // name only fills the place of None, which returns before anything is loaded.
    constexpr std::array names{"", "icons/home", "icons/play", "icons/folder", "icons/download", "icons/gift"};
    if (location == assets::R2_LogLocation::None) return nullptr;
    return Assets::Load<Sprite>(names.at(static_cast<int>(location)));
}

Asset<Sprite> R2_Icon::Of(R2_LogStatus status) {
    // Relies on the enum's order: what comes before COMPLETE has not ended yet, and what comes
    // after it gets the warning.
    if (status < R2_LogStatus::COMPLETE) return nullptr;
    return Assets::Load<Sprite>(status == R2_LogStatus::COMPLETE ? "icons/check" : "icons/warning");
}

// Compares a child before going below it, and never the parent itself. Where a name occurs twice,
// the first one met wins.
Ref<SceneObject> R2_Utils::FindChild(const Ref<SceneObject>& parent, std::string_view name) {
    for (const auto& child : parent->Children()) {
        if (child->Name() == name) return child;
        if (const auto below = FindChild(child, name)) return below;
    }
    return nullptr;
}

// ---- a record

void R2_LogRow::Describe(TypeBuilder<R2_LogRow>& t) {
    using R = R2_LogRow;
    t.Base<Component>();
    t.Fields<&R::background, &R::locationIcon, &R::statusIcon, &R::idText, &R::typeText>();
    t.Operations<&R::LogRecord, &R::LogError, &R::CopyClipboard>();
}

void R2_LogRow::Draw(const Shared<R2_Log>& record) {
    // One tint for each status by its number, from clear over green and blue to red. A fifth
    // status would make at() throw until it has a tint here.
    constexpr std::array<Color, 4> tints{{{0, 0, 0, 0}, {0, 1, 0, 0.1f}, {0, 0, 1, 0.1f}, {1, 0, 0, 0.1f}}};
    shown = record;
    background->color = tints.at(static_cast<int>(record->status));
    locationIcon->sprite = R2_Icon::Of(record->location);
    statusIcon->sprite = R2_Icon::Of(record->status);
    // Rows are drawn with or without icons, so the alpha is set both ways. An image without a
    // sprite is hidden instead of showing as a blank.
    for (const auto& icon : {locationIcon, statusIcon}) icon->SetAlpha(icon->sprite ? 1 : 0);
    idText->SetText(record->id);
    typeText->SetText(record->typeT);
}

void R2_LogRow::LogRecord() { Log::Info(shown->ToString()); }

void R2_LogRow::LogError() {
    if (!shown->errorMessage.empty()) Log::Warning(shown->errorMessage);
}

void R2_LogRow::CopyClipboard() {
    CopyToClipboard(shown->url);
    Log::Info(shown->url);
}

// ---- a web request

void Describe(EnumBuilder<WWWStatus>& e) { e.Values<WWWStatus::Downloading, WWWStatus::Completed, WWWStatus::Error>(); }

// The url is read from the member, as the parameter has been moved from by then. This works
// because www is declared before url.
WWWInfo::WWWInfo(assets::WWW request) : www(std::move(request)), url(www.url()), stTime(float(Time::Real())) {}

void WWWInfo::Draw(const Ref<SceneObject>& row) {
    try {
        // Once the status has left Downloading the request is not asked again, so the progress and
        // the duration keep their last values.
        if (status == WWWStatus::Downloading) progress = www.progress();
        if (status == WWWStatus::Downloading && www.isDone()) {
            duration = float(Time::Real()) - stTime;
            status = www.error().empty() ? WWWStatus::Completed : WWWStatus::Error;
        }
    } catch (const std::exception& failure) {
        // A request that throws counts as ended, which also keeps the warning from being repeated
        // in each frame.
        status = WWWStatus::Error;
        Log::Warning(failure.what());
    }
    const auto write = [&](const char* name, const std::string& text) {
        // The row must have all three labels below it, as the result of the search is used
        // unchecked.
        R2_Utils::FindChild(row, name)->GetComponent<Label>()->SetText(text);
    };
    write("Status", status == WWWStatus::Downloading ? Format("{0} %", RoundToInt(progress * 100)) : ToText(status));
    // Rounded to hundredths, so 1.2345 shows as 1.23. It stays 0 while the request runs.
    write("Duration", Format("{0} s", Round(duration * 100) / 100));
    write("Url", url);
}

// ---- the page

void RequestsPage::Describe(TypeBuilder<RequestsPage>& t) {
    t.Base<Component>();
    t.Fields<&RequestsPage::list, &RequestsPage::webRow>();
}

void RequestsPage::OnStart() {
    sample.emplace(assets::WWW(config::GameConst::APP_ICON_URL()));
    list->SetUp(int(R2_Log::logs->size()), {this, &RequestsPage::MakeRow});
}

void RequestsPage::OnFrame() {
    sample->Draw(webRow);
    // Reads and clears the flag in one go, so several changes between two frames lead to one new
    // count.
    if (std::exchange(*R2_Log::needSort, false)) list->SetCount(int(R2_Log::logs->size()));
}

Ref<ListRow> RequestsPage::MakeRow(int index) {
    const auto row = list->NewRow();
    // Records are stored oldest first and shown newest first: of 5 records, row 0 shows the one at
    // 4 and row 4 the one at 0.
    row->GetComponent<R2_LogRow>()->Draw(R2_Log::logs->at(R2_Log::logs->size() - 1 - index));
    return row;
}

}  // namespace devtools
