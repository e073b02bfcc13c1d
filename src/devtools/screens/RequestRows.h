// What became of the requests of Resources2, and of a web request, as rows of a list. Their sizes are units of a
// screen 411 wide.
#pragma once
#include "assets/download/WWW.h"
#include "assets/loading/R2_Log.h"
#include "devtools/Room.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ListView.h"

namespace devtools {

struct R2_Icon {
    // None for a record that has no location, or no end, yet.
    static Asset<Sprite> Of(assets::R2_LogLocation location);
    static Asset<Sprite> Of(assets::R2_LogStatus status);
};

struct R2_Utils {
    // Depth first, in the children's order; or none.
    static Ref<SceneObject> FindChild(const Ref<SceneObject>& parent, std::string_view name);
};

// One record. Its icons and texts are buttons that tell more in the log.
class R2_LogRow : public Component {
public:
    Ref<Image> background, locationIcon, statusIcon;
    Ref<Label> idText, typeText;

    void Draw(const Shared<assets::R2_Log>& record);
    void LogRecord();
    void LogError();
    void CopyClipboard();  // its address

    static void Describe(TypeBuilder<R2_LogRow>& t);

private:
    Shared<assets::R2_Log> shown;
};

enum class WWWStatus { Downloading = 0, Completed = 1, Error = 2 };
void Describe(EnumBuilder<WWWStatus>& e);

struct WWWInfo {
    explicit WWWInfo(assets::WWW request);
    // Looks at the request, and fills the labels "Status", "Duration" and "Url" below the row.
    void Draw(const Ref<SceneObject>& row);

    assets::WWW www;
    std::string url;
    WWWStatus status = WWWStatus::Downloading;
    float progress = 0, stTime = 0, duration = 0;
};

class R2_WWWMonitor : public Component {
public:
    static void Describe(TypeBuilder<R2_WWWMonitor>& t) { t.Base<Component>(); }
};

// All records of this run, the newest first, below a web request that serves as a sample.
class RequestsPage : public Component {
public:
    Ref<ListView> list;
    Ref<SceneObject> webRow;

    void OnStart() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<RequestsPage>& t);

private:
    Ref<ListRow> MakeRow(int index);
    std::optional<WWWInfo> sample;
};

}  // namespace devtools
