/*
 * Sends device descriptions to the detector and checks what its listeners hear, what it answers
 * about headsets and when it looks again.
 */
#include "songs/audio/AudioDeviceDetector.h"

#include "engine/base/Log.h"
#include "engine/device/AudioDevices.h"
#include "engine/device/Device.h"
#include "engine/testing/TestApp.h"

namespace songs {
namespace {

class AudioDeviceTest : public ::testing::Test {
protected:
    AudioDeviceTest() {
        detector->OnAudioDeviceAdded.Add(game.Owner(),
                                         [this](const AudioDeviceInfo& info) { heard += "+" + info.ToString(); });
        detector->OnAudioDeviceRemoved.Add(game.Owner(),
                                           [this](const AudioDeviceInfo& info) { heard += "-" + info.deviceName; });
    }

    TestApp game;
    const LogLines lines;
    AudioDevicesStandIn& devices = dynamic_cast<AudioDevicesStandIn&>(AudioDevices::Current());
    const Ref<AudioDeviceDetector> detector = AudioDeviceDetector::Instance();
    // Both events write here, with + for added and - for removed, so one string shows their order
    // too.
    std::string heard;
};

TEST_F(AudioDeviceTest, TellsOfDevicesThatAreNotBuiltIn) {
    detector->RegisterAudioDeviceEvents();
    EXPECT_THAT(devices.calls, ::testing::ElementsAre("Watch"));
    EXPECT_EQ(detector->GetInfo()->deviceName, Device().model);
    // Each row has a description, what is heard over plugging it in and out, and whether it counts
    // as a headset in between. An unknown type is told to listeners but is no headset.
    const std::tuple<const char*, const char*, bool> cases[] = {
        {"Buds 🎧é;TYPE_BLUETOOTH_A2DP", "+type: bluetooth rawType:TYPE_BLUETOOTH_A2DP name:Buds ?é-Buds ?é", true},
        {"X;TYPE_USB_HEADSET", "+type: wire rawType:TYPE_USB_HEADSET name:X-X", true},
        {"X;type_wired_headset", "+type: unknown rawType:type_wired_headset name:X-X", false},
        {"X;TYPE_BUILTIN_EARPIECE", "", false},
        {"A;B;TYPE_WIRED_HEADSET", "", false},
        {"TYPE_WIRED_HEADSET", "", false},
    };
    for (const auto& [description, told, isHeadset] : cases) {
        heard.clear();
        devices.PlugIn(description);
        EXPECT_EQ(AudioDeviceDetector::HasHeadset(), isHeadset) << description;
        devices.Unplug(description);
        EXPECT_FALSE(AudioDeviceDetector::HasHeadset());
        EXPECT_EQ(heard, told);
    }
    // Two of the rows can't be read, and each is sent twice, in and out. HasHeadset adds no
    // further lines, because the reading from the row before is still kept.
    EXPECT_EQ(lines.Count("[AudioDeviceInfo] cant parse param: "), 4);
}

TEST_F(AudioDeviceTest, LooksAgainASecondAfterTheLastMessage) {
    detector->OnAudioDeviceAddedAndroid("Buds;TYPE_BLE_HEADSET");
    game.RunSeconds(0.7);
    detector->OnAudioDeviceAddedAndroid("unreadable");
    devices.plugged = {"Buds;TYPE_BLE_HEADSET"};  // only now the sound goes there
    game.RunSeconds(0.7);
    // This is 1.4 seconds in. The first wait would have ended at 1 second and found the headset,
    // but the message at 0.7 began a new one that ends at 1.7.
    EXPECT_FALSE(AudioDeviceDetector::HasHeadset());
    game.RunSeconds(0.4);
    EXPECT_TRUE(AudioDeviceDetector::HasHeadset());
}

}  // namespace
}  // namespace songs
