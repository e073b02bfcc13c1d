/*
 * Checks clips, their events and the animator from the written JSON to what arrives at an object.
 * The fixture writes files to a temporary data folder and sets up a puppet with a player and a
 * hand; the tests then move time on frame by frame, 0.1 seconds unless they say otherwise. Events
 * call the puppet's operations, whose words gather in `heard`.
 */
#include <filesystem>

#include "engine/data/Files.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Assets.h"
#include "engine/testing/MotionForTests.h"

namespace engine {
namespace {

std::string heard;

// Has a color, a text and a number for the tracks to change, and operations for events to call:
// one that leaves a trace and three that take the object away in different ways.
class Puppet : public Component {
public:
    Color color = Color::White;
    std::string mood;
    float height = 0;

    void Say(std::string word) { heard += word + " "; }
    void Leave() { Destroy(Object()); }
    void LeaveNow() { DestroyNow(Object()); }
    void Hide() { Object()->SetActive(false); }
    static void Describe(TypeBuilder<Puppet>& t) {
        t.Base<Component>();
        t.Fields<&Puppet::color, &Puppet::mood, &Puppet::height>();
        t.Operations<&Puppet::Say, &Puppet::Leave, &Puppet::LeaveNow, &Puppet::Hide>();
    }
};
REGISTER_COMPONENT(Puppet);

class ClipTest : public MotionTest {
protected:
    ClipTest() {
        folder = Files::Temporary("clip-test");
        std::filesystem::create_directories(folder + "/clips");
        setenv("GAME_DATA", folder.c_str(), 1);
        object = SceneObject::Make("puppet");
        puppet = object->AddComponent<Puppet>();
        player = object->AddComponent<ClipPlayer>();
        SceneObject::Make("hand", object);
        heard.clear();
    }
    // The objects go before the assets they use. The files are looked up again at the end, when
    // the variable and the folder are gone, so that nothing of this test is found by the next.
    ~ClipTest() override {
        World::Get().TearDown();
        Assets::Clear();
        unsetenv("GAME_DATA");
        Files::Delete(folder);
        Files::FindPackagedAgain();
    }
    void File(const std::string& name, const std::string& text) {
        Files::Write(folder + "/clips/" + name + ".json", text);
        Files::FindPackagedAgain();
    }
    // A new name for each clip keeps one from overwriting the file of another in the same test.
    Asset<AnimationClip> Clip(const std::string& text) {
        const auto name = "clip" + std::to_string(++clips);
        File(name, text);
        return Assets::Load<AnimationClip>(name);
    }
    // Empties the record as well, so a check sees just the words since the last one.
    std::string Heard() { return std::exchange(heard, ""); }

    std::string folder;
    int clips = 0;
    Ref<SceneObject> object;
    Ref<Puppet> puppet;
    Ref<ClipPlayer> player;
};

TEST_F(ClipTest, ShowsFieldsOfAllKinds) {
    // Stands before the clip is loaded, since the messages counted below come from loading and
    // from binding.
    const LogLines lines;
    const auto clip = Clip(R"({ "tracks": [
        { "field": "scale", "keys": [ [0, 1], [1, 3, "Linear"] ] },
        { "path": "hand", "field": "position", "keys": [ [0, [0, 0], "Linear"], [1, [4, 8], "Linear"] ] },
        { "field": "color.a", "keys": [ [0, 0], [1, 1, "Linear"] ] },
        { "component": "Puppet", "field": "mood", "keys": [ [0, "calm"], [0.5, "glad"] ] },
        { "path": "hand", "field": "active", "keys": [ [0, true], [0.75, false, "Linear"] ] },
        { "field": "height", "keys": [ [0.5, 2], [1, "high"], [0, 1, 2, 3] ] },
        { "path": "foot", "field": "scale", "keys": [ [0, 1] ] } ] })");
    player->PlayClip(clip);
    EXPECT_EQ(puppet->color, Color(1, 1, 1, 0)) << "the beginning shows at once";
    Frames(5);
    // Half way after 0.5 seconds: 1 + (3 - 1) * 0.5 = 2, and the single number of the key goes to
    // all three parts. The hand's keys have two numbers, so its z stays 0.
    EXPECT_EQ(object->LocalScale(), Vector3(2, 2, 2));
    const auto hand = object->FindChild("hand");
    EXPECT_EQ(hand->LocalPosition(), Vector3(2, 4, 0));
    EXPECT_FLOAT_EQ(puppet->color.a, 0.5f);
    EXPECT_EQ(puppet->mood, "glad");
    // True and false do not blend here: the first key holds until 0.75 is reached, though the
    // second names an ease.
    EXPECT_TRUE(hand->IsActive());
    player->SetTime(0.75f);
    EXPECT_FALSE(hand->IsActive());
    EXPECT_EQ(lines.Count("is no key"), 1);
    // The two blanks come from the empty component name between the path and the field.
    EXPECT_EQ(lines.Count("puppet has no foot:  scale"), 1);
    EXPECT_EQ(lines.Count("puppet has no  height"), 1) << "a text is no height";
}

TEST_F(ClipTest, EventsComeInOrderAndAlwaysAlsoAtTheEnd) {
    // The event without a time belongs to the end of the clip, though it stands first in the list.
    player->clip = Clip(R"({ "length": 0.3, "loop": true, "events": [
        { "call": "Say", "argument": "end" }, { "time": 0, "call": "Say", "argument": "begin" },
        { "time": 0.2, "call": "Say", "argument": "middle" } ] })");
    EXPECT_FLOAT_EQ(player->Length(), 0.3f);
    player->Play();
    Frame();
    EXPECT_EQ(Heard(), "begin ");
    Frames(2);
    // From 0.1 to 0.3: the middle at 0.2, then the end, after which the clip stands at 0 again
    // with its first event still to come.
    EXPECT_EQ(Heard(), "middle end ");
    Frame(0.2);
    EXPECT_EQ(Heard(), "begin middle ");
    Frame(0.25);
    // The clip stood at 0.2. The first 0.1 seconds reach the end, and the other 0.15 lead into a
    // new pass, past the event at 0 but not up to the one at 0.2.
    EXPECT_EQ(Heard(), "end begin ");
    player->Stop();
    player->SetTime(0.3f);
    Frame();
    EXPECT_EQ(Heard(), "");

    player->PlayClip(Clip(R"({ "events": [ { "call": "Say", "argument": "only" } ] })"));
    // Any step reaches the end of a clip of length 0, so its event runs and the player stops.
    Frame(0.001);
    EXPECT_EQ(Heard(), "only ") << "also of a clip without length";
    EXPECT_FALSE(player->IsPlaying());
}

TEST_F(ClipTest, EventsMayEndTheirOwnObject) {
    for (const std::string call : {"Hide", "Leave", "LeaveNow"}) {
        // A copy for each way of leaving, because the object does not outlast some of them.
        const auto copy = Instantiate(object);
        copy->GetComponent<ClipPlayer>()->PlayClip(
            Clip(R"({ "length": 0.2, "loop": true, "tracks": [
            { "field": "height", "keys": [ [0, 0], [1, 1] ] } ], "events": [ { "time": 0.1, "call": ")" +
                 call + R"(" }, { "time": 0.1, "call": "Say", "argument": "no" } ] })"));
        // Time for two and a half passes of the clip. The second event stands at the same moment
        // as the call and must be dropped with it, and a hidden or destroyed object must not begin
        // another pass.
        Frames(5);
        EXPECT_EQ(Heard(), "") << call;
    }
}

TEST_F(ClipTest, AnimatorChangesStates) {
    // Each clip puts its own name into the mood and that name's length into the height, so idle
    // gives 4, cheer and sleep 5, and says its name at the end.
    for (const std::string name : {"idle", "cheer", "sleep"})
        File(name, R"({ "length": 0.2, "tracks": [ { "field": "mood", "keys": [ [0, ")" + name + R"("] ] },
            { "field": "height", "keys": [ [0, )" +
                       std::to_string(name.size()) + R"(] ] } ],
            "events": [ { "call": "Say", "argument": ")" +
                       name + R"(" } ] })");
    File("puppet", R"({ "states": { "Idle": { "clip": "idle" }, "Cheer": { "clip": "cheer", "speed": 0.5 },
                                    "Sleep": { "clip": "sleep" } },
        "changes": [ { "from": "Idle", "to": "Cheer", "when": "cheer" }, { "from": "Cheer", "to": "Idle" },
                     { "to": "Sleep", "when": "tired > 0.5", "seconds": 0.2 },
                     { "from": "Sleep", "to": "Idle", "when": "!isNight" } ] })");
    // Hidden until the states are set, as the animator enters its first state when the object
    // appears.
    object->SetActive(false);
    const auto animator = object->AddComponent<Animator>();
    animator->states = Assets::Load<AnimatorStates>("puppet");
    object->SetActive(true);
    EXPECT_TRUE(animator->IsIn("Idle"));
    EXPECT_EQ(puppet->mood, "idle");
    EXPECT_FLOAT_EQ(animator->Length(), 0.2f);

    animator->SetTrigger("cheer");
    Frame();
    EXPECT_EQ(puppet->mood, "cheer");
    // At speed 0.5 the 0.2 seconds of the clip take 0.4, so three frames do not reach its end. Two
    // more do, and the change without "when" leads back to Idle.
    Frames(3);
    EXPECT_EQ(Heard(), "") << "at half the speed";
    Frames(2);
    EXPECT_EQ(Heard(), "cheer ");
    EXPECT_TRUE(animator->IsIn("Idle"));

    // Must be on before the puppet gets tired, or "!isNight" would lead out of Sleep again.
    animator->SetBool("isNight", true);
    animator->SetFloat("tired", 1);
    Frame();
    EXPECT_TRUE(animator->InTransition());
    // The change has just begun, so the height is still that of idle. After 0.1 of its 0.2 seconds
    // it is 4 + (5 - 4) * 0.5 = 4.5, and one frame later 5.
    EXPECT_FLOAT_EQ(puppet->height, 4);
    Frame();
    EXPECT_FLOAT_EQ(puppet->height, 4.5f) << "half way from idle to sleep";
    Frame();
    EXPECT_FALSE(animator->InTransition());
    EXPECT_FLOAT_EQ(puppet->height, 5);

    // Play shows the beginning of a state even at speed 0, but the steps that follow are 0 seconds
    // long, so neither the end nor its event comes.
    animator->speed = 0;
    animator->SetFloat("tired", 0);
    animator->Play("Cheer");
    // Throws away what the frames before have said.
    Heard();
    Frames(10);
    EXPECT_EQ(puppet->mood, "cheer");
    EXPECT_EQ(animator->Time(), 0);
    EXPECT_EQ(Heard(), "");
    const LogLines lines;
    animator->Play("Fly");
    EXPECT_EQ(lines.Count("has no state Fly"), 1);
}

}  // namespace
}  // namespace engine
