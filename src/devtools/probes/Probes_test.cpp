/*
 * Runs both probes in a drawing test app: one exports a camera's picture twice and the file is
 * read back, the other is fed good and bad counts.
 */
#include "devtools/probes/RenderTextureExporter.h"
#include "devtools/probes/TestPerformance.h"
#include "engine/data/Files.h"
#include "engine/draw/Camera.h"
#include "engine/testing/TestApp.h"

namespace devtools {
namespace {

TEST(Probes, AnExportHoldsTheLastPictureAndALoadTakesOnlyWholeNumbers) {
    TestApp app({.drawing = true});
    const auto object = SceneObject::Make("Capture");
    const auto camera = object->AddComponent<Camera>();
    const auto exporter = object->AddComponent<RenderTextureExporter>();
    // The first colour is transparent red and the second opaque green, both written to the same
    // file, so the second must replace the first.
    for (const Color color : {Color{1, 0, 0, 0}, Color{0, 1, 0, 1}}) {
        camera->backgroundColor = color;
        app.Step();
        exporter->ExportToPNG("capture.png");
    }
    const auto picture = ReadPicture(Files::Read(Files::Persistent("capture.png")).bytes);
    EXPECT_EQ(picture.width, 540);
    EXPECT_EQ(picture.At(3, 3), (Color{0, 1, 0, 1}));

    const auto load = object->AddComponent<TestPerformance>();
    // Only 25 parses; the two later texts must leave it standing.
    for (const char* typed : {"25", "2.5", ""}) load->OnChangeCount(typed);
    app.Step();
    EXPECT_EQ(load->count, 25);
}

}  // namespace
}  // namespace devtools
