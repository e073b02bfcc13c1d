/*
 * Tries out run-time type descriptions, values of mixed kinds, references to objects that go away,
 * events and resettable statics. The small classes at the top describe their members to a builder,
 * and the first test reads those members back by name and calls them through untyped pointers. The
 * event test has its handlers append words to one text, so an expected string shows both which
 * handlers ran and in what order.
 */
#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/base/Value.h"

namespace engine {
namespace {

// Calm is 0 and Warm is 4, so 3 serves below as a number without a name.
enum class Mood : short { Calm, Warm = 4 };
void Describe(EnumBuilder<Mood>& e) { e.Values<Mood::Calm, Mood::Warm>(); }

// RiverLamp does not mention this base in its Describe, yet Is and Cast are expected to find it.
struct Named {
    virtual ~Named() = default;
    virtual std::string TheName() const = 0;
};

class Lamp : public Tracked {
public:
    void Light(float strength) { light += strength; }
    void Off() { light = 0; }
    float Half() const { return light / 2; }
    void SetHalf(float half) { light = half * 2; }

    static void Describe(TypeBuilder<Lamp>& t) {
        t.Fields<&Lamp::light, &Lamp::mood>();
        // The name given to Json leaves the field's own name alone: the list of fields below still
        // says "names".
        t.Field<&Lamp::names>().Json("all_names").Replaced();
        // A property is read and written through methods: light 1 reads as half 0.5.
        t.Property<&Lamp::Half, &Lamp::SetHalf>("half");
        t.Operations<&Lamp::Light, &Lamp::Off>();
    }

    float light = 1;
    Mood mood = Mood::Warm;
    std::vector<std::string> names;
};

class RiverLamp : public Lamp, public Named {
public:
    std::string TheName() const override { return "river"; }
    int place = 3;
    static void Describe(TypeBuilder<RiverLamp>& t) {
        // Members of the base come first, then place, as the expected list of names shows.
        t.Base<Lamp>();
        t.Field<&RiverLamp::place>();
    }
};
REGISTER_TYPE(RiverLamp);

TEST(Type, DescribesMembersOfBasesAndItsOwn) {
    const Type* type = Type::Find("RiverLamp");
    ASSERT_TRUE(type);
    std::string names;
    for (const auto& field : type->Fields()) names += std::string(field.name) + " ";
    EXPECT_EQ(names, "light mood names half place ");

    RiverLamp lamp;
    float half = 0;
    // The getter writes through the second pointer, which must point to a float here.
    type->FindField("half")->get(&lamp, &half);
    EXPECT_EQ(half, 0.5f);
    EXPECT_EQ(*static_cast<int*>(type->FindField("place")->In(&lamp)), 3);
    const float more = 4;
    // The argument goes in by address: light 1 plus 4 gives 5.
    type->FindOperation("Light")->call(&lamp, &more);
    EXPECT_EQ(lamp.light, 5);

    EXPECT_TRUE(type->Is(TypeOf<Lamp>()));
    EXPECT_TRUE(type->Is(typeid(Named)));
    // Named is the second base, so its part usually lies at another address than the lamp itself;
    // Cast has to adjust the pointer.
    EXPECT_EQ(static_cast<Named*>(type->Cast(&lamp, typeid(Named))), static_cast<Named*>(&lamp));
    EXPECT_EQ(TypeOf<Mood>().NameOf(4), "Warm");
    EXPECT_EQ(TypeOf<Mood>().NameOf(3), "3");
}

TEST(Value, KeepsItsKindAndConvertsOnlyWhatIsAlike) {
    EXPECT_EQ(Value("text").Get<std::string>(), "text");
    EXPECT_FALSE(Value("text").Is<bool>());
    EXPECT_EQ(Value(4).Get<Mood>(), Mood::Warm);
    EXPECT_EQ(Value(Mood::Warm).Get<int64_t>(), 4);
    // A short ends at 32767, so the number is refused instead of cut.
    EXPECT_FALSE(Value(70000).Get<short>());
    // Whole numbers and floats do not convert into each other, even where nothing would be lost.
    EXPECT_FALSE(Value(4).Get<float>());
    EXPECT_EQ(Value(4.0f).Get<int>(7), 7);
    EXPECT_EQ(Value(true).ToText() + Value(0.1f).ToText() + Value(Mood::Calm).ToText() + Value().ToText(),
              "True0.1Calm");

    RiverLamp lamp;
    const Value held = Ref<RiverLamp>(&lamp);
    EXPECT_EQ(held.Get<Ref<Lamp>>(), &lamp);
    EXPECT_EQ(held.Get<Ref<Named>>()->TheName(), "river");
    Lamp unnamed;
    // A plain Lamp has no Named part, so the reference comes out as none.
    EXPECT_FALSE(Value(Ref<Lamp>(&unnamed)).Get<Ref<Named>>());

    const auto record = MakeShared<std::string>("same");
    EXPECT_EQ(Value(record).Get<Shared<std::string>>(), record);
    EXPECT_EQ(Value(std::vector<Value>{1, "two"}).Get<std::vector<Value>>()->at(1), Value("two"));
    EXPECT_EQ(
        Value::From(ValueTypeOf<std::string>(), &lamp.names.emplace_back("a long text that needs the heap")).ToText(),
        "a long text that needs the heap");
}

TEST(Ref, ReadsAsNoneOnceTheObjectHasGone) {
    auto lamp = std::make_unique<RiverLamp>();
    Ref<Lamp> ref = lamp.get();
    const Ref<Named> named = lamp.get();
    // The set is filled while the lamp lives and searched after it has gone, so hash and equality
    // must not change in between.
    std::unordered_set<Ref<Lamp>> set{ref};
    EXPECT_TRUE(ref && named && ref == lamp.get());
    lamp.reset();
    EXPECT_TRUE(!ref && !named && ref == nullptr);
    EXPECT_TRUE(set.contains(ref)) << "identity lasts";
    EXPECT_THROW(ref->Off(), DeadReference);
}

struct Listener : Tracked {
    std::string heard;
    Event<int>* event = nullptr;
    void Show() { heard += "show "; }
    void Show(int n) { heard += "show" + std::to_string(n) + " "; }
    // Removes itself while the event is being raised; the handlers after it must still get their
    // turn.
    void Leaves(int) {
        heard += "leaves ";
        event->Remove(this, &Listener::Leaves);
    }
    // Last still runs in the raise that removes it and is missing from the next one.
    void RemovesNext(int) {
        heard += "removes ";
        event->Remove(this, &Listener::Last);
    }
    void Adds(int) {
        heard += "adds ";
        event->AddOnce(this, &Listener::Last);
    }
    // The handlers after this one are expected to run in spite of the exception.
    void Throws(int) { throw std::runtime_error("on purpose"); }
    // Takes a long, so the event's int has to be converted for the call.
    void Last(long) { heard += "last "; }
};

TEST(Event, RaisesWhatWasThereWhenItBegan) {
    Event<int> event;
    Listener one;
    one.event = &event;
    event.Add(&one, &Listener::Show);
    event.Add(&one, &Listener::Leaves);
    event.Add(&one, &Listener::Throws);
    event.Add(&one, &Listener::RemovesNext);
    event.Add(&one, &Listener::Last);
    auto subscription = event.Add(&one, [&](int n) { one.heard += "lambda" + std::to_string(n) + " "; });
    {
        // Gone before the event is raised, so its lambda must stay silent.
        Listener other;
        event.Add(&other, [&](int) { one.heard += "dead"; });
    }
    event.Raise(1);
    EXPECT_EQ(one.heard, "show1 leaves removes last lambda1 ");
    one.heard.clear();
    subscription.End();
    event.Raise(2);
    EXPECT_EQ(one.heard, "show2 removes ");

    // Assign replaces the earlier handlers, and AddOnce finds Show already there, so it is heard
    // once.
    event.Assign(&one, &Listener::Show);
    event.AddOnce(&one, &Listener::Show);
    one.heard.clear();
    event.Raise(3);
    EXPECT_EQ(one.heard, "show3 ");

    event.Assign(&one, &Listener::Adds);
    auto doomed = std::make_unique<Listener>();
    // Destroys the owner of the next handler in the middle of a raise; that handler must then be
    // skipped.
    event.Add(&one, [&](int) { doomed.reset(); });
    event.Add(doomed.get(), [&](int) { one.heard += "dead "; });
    one.heard.clear();
    event.Raise(4);
    EXPECT_EQ(std::exchange(one.heard, ""), "adds ");
    event.Raise(5);
    EXPECT_EQ(one.heard, "adds last ") << "added once, though removed and added anew while it is raised";

    Event<std::string> texts;
    std::string text;
    texts.Add(&one, [&](const std::string& heard) { text = heard; });
    texts.Raise("by reference");
    EXPECT_EQ(text, "by reference");
}

TEST(Static, StartsEachTestWithItsFirstValue) {
    static Static<int> count{2};
    static Static<Ref<Lamp>> instance;
    Lamp lamp;
    // 2 + 3 gives 5, and ResetAll brings back the 2 and the empty reference.
    count = count + 3;
    instance = &lamp;
    instance->Off();
    EXPECT_EQ(count, 5);
    StaticBase::ResetAll();
    EXPECT_EQ(count, 2);
    EXPECT_FALSE(instance);
}

}  // namespace
}  // namespace engine
