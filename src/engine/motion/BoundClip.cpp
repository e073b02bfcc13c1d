#include "engine/motion/BoundClip.h"

#include "engine/base/Guard.h"
#include "engine/base/Log.h"
#include "engine/scene/Binding.h"

namespace engine {

namespace {

constexpr double Tolerance = 1e-6;  // of sums of frame times

// How many numbers a value has; 0 when it is none.
int PartsOf(const ValueType& type) {
    switch (type.kind) {
        case Kind::Bool:
        case Kind::Int:
        case Kind::Enum:
        case Kind::Float:
        case Kind::Double:
            return 1;
        case Kind::Vector2:
            return 2;
        case Kind::Vector3:
            return 3;
        case Kind::Vector4:
        case Kind::Color:
            return 4;
        default:
            return 0;
    }
}

TweenNumbers ReadNumbers(const ValueType& type, const void* value) {
    switch (type.kind) {
        case Kind::Bool:
            return *static_cast<const bool*>(value);
        case Kind::Int:
        case Kind::Enum:
            return WholeNumber(type, value);
        case Kind::Double:
            return *static_cast<const double*>(value);
        default: {  // floats, one after the other
            TweenNumbers numbers;
            for (int i = 0; i < PartsOf(type); ++i) numbers.at[i] = static_cast<const float*>(value)[i];
            return numbers;
        }
    }
}

void WriteNumbers(const ValueType& type, void* value, const TweenNumbers& numbers) {
    switch (type.kind) {
        case Kind::Bool:
            *static_cast<bool*>(value) = numbers.at[0] >= 0.5;
            break;
        case Kind::Int:
        case Kind::Enum:
            SetWholeNumber(type, value, static_cast<std::int64_t>(std::floor(numbers.at[0] + Tolerance)));
            break;
        case Kind::Double:
            *static_cast<double*>(value) = numbers.at[0];
            break;
        default:
            for (int i = 0; i < PartsOf(type); ++i) static_cast<float*>(value)[i] = static_cast<float>(numbers.at[i]);
    }
}

TweenNumbers Get(const Field& field, const void* object) {
    if (field.IsMember()) return ReadNumbers(*field.type, field.In(object));
    alignas(16) std::byte value[16];
    field.get(object, value);
    return ReadNumbers(*field.type, value);
}

void Set(const Field& field, void* object, const TweenNumbers& numbers) {
    if (field.IsMember()) {
        WriteNumbers(*field.type, field.In(object), numbers);
    } else {
        alignas(16) std::byte value[16]{};
        field.get(object, value);
        WriteNumbers(*field.type, value, numbers);
        field.set(object, value);
    }
}

// "color.a" is the fourth part of "color".
int PartNamed(std::string_view name) {
    if (name.size() != 1) return -1;
    if (const auto place = std::string_view("xyzw").find(name[0]); place != name.npos) return static_cast<int>(place);
    const auto place = std::string_view("rgba").find(name[0]);
    return place == name.npos ? -1 : static_cast<int>(place);
}

}  // namespace

void BoundClip::Bind(const Asset<AnimationClip>& newClip, const Ref<SceneObject>& newRoot) {
    const bool isSame = clip && clip == newClip && root == newRoot;
    ++changes;
    time = 0;
    hasBegun = false;
    if (!isSame) {
        clip = newClip;
        root = newRoot;
        tracks.clear();
        if (clip)
            for (const auto& track : clip->tracks)
                if (!track.keys.empty() && !BindTrack(track))
                    Log::Warning("clip " + clip->Name() + ": " + root->Path() + " has no " + track.path +
                                 (track.path.empty() ? "" : ": ") + track.component + " " + track.field);
    }
    for (auto& track : tracks)
        if (track.steps.empty() && track.object) track.before = Get(*track.field, track.place);
}

bool BoundClip::BindTrack(const ClipTrack& track) {
    const auto object = track.path.empty() ? root : root->FindChild(track.path);
    if (!object) return false;
    Track bound{.track = &track};
    const auto tryField = [&](Tracked* part, const Type& type, std::string_view name) {
        bound.field = type.FindField(name);
        if (!bound.field) return false;
        bound.object = part;
        bound.place = dynamic_cast<void*>(part);
        return true;
    };
    const auto tryAll = [&](std::string_view name) {
        if (track.component.empty() && tryField(object.Get(), TypeOf<SceneObject>(), name)) return true;
        const auto* wanted = track.component.empty() ? nullptr : Type::Find(track.component);
        if (!wanted && !track.component.empty()) return false;
        for (const auto& component : object->Components())
            if (!wanted || component->ComponentType().Is(*wanted))
                if (tryField(component.Get(), component->ComponentType(), name)) return true;
        return false;
    };
    if (!tryAll(track.field)) {
        const auto dot = track.field.rfind('.');
        if (dot == track.field.npos || !tryAll(track.field.substr(0, dot))) return false;
        bound.part = PartNamed(std::string_view(track.field).substr(dot + 1));
        if (bound.part < 0 || bound.part >= PartsOf(*bound.field->type)) return false;
    }
    if (PartsOf(*bound.field->type) == 0 || !track.IsNumeric()) {
        for (const auto& key : track.keys) {
            auto value = ReadConstant(key.value, *bound.field->type);
            if (!value) return false;
            bound.steps.push_back(std::move(*value));
        }
    }
    tracks.push_back(std::move(bound));
    return true;
}

void BoundClip::ShowTrack(const Track& bound, float share) const {
    const auto& keys = bound.track->keys;
    const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                       [](double at, const ClipTrack::Key& key) { return at < key.time; });
    const auto& to = next == keys.end() ? keys.back() : *next;
    const auto& from = next == keys.begin() ? to : *std::prev(next);

    if (!bound.steps.empty()) {
        const auto& value = bound.steps[static_cast<std::size_t>(&from - keys.data())];
        if (bound.field->IsMember()) {
            value.ConvertTo(*bound.field->type, bound.field->In(bound.place));
        } else {
            bound.field->set(bound.place, value.Data());
        }
        return;
    }

    float way = 1;
    if (&from != &to) way = Eased(to.ease, static_cast<float>((time - from.time) / (to.time - from.time)));
    auto now = Get(*bound.field, bound.place);
    const int first = std::max(bound.part, 0);
    const int last = bound.part >= 0 ? bound.part + 1 : PartsOf(*bound.field->type);
    for (int i = first; i < last; ++i) {
        const auto of = [&](const ClipTrack::Key& key) {
            if (bound.part >= 0 || key.count == 1) return key.numbers.at[0];
            return i < key.count ? key.numbers.at[i] : now.at[i];
        };
        const double value = way == 1 ? of(to) : of(from) + (of(to) - of(from)) * way;
        now.at[i] = share == 1 ? value : bound.before.at[i] + (value - bound.before.at[i]) * share;
    }
    Set(*bound.field, bound.place, now);
}

void BoundClip::Show(float share) {
    for (const auto& track : tracks)
        if (track.object.Hears()) Guarded([&] { ShowTrack(track, share); });
}

void BoundClip::SetTime(double newTime) {
    ++changes;
    time = std::clamp(newTime, 0.0, Length());
    hasBegun = true;
    Show();
}

void BoundClip::RunEvent(const ClipEvent& event) const {
    const auto object = event.path.empty() ? root : root->FindChild(event.path);
    Guarded([&] { Binding{.target = object, .call = event.call, .argument = event.argument, .object = {}}.Run(); });
}

bool BoundClip::Advance(double seconds, const Tracked& owner, float share) {
    const auto shown = clip;  // an event may put another one here
    if (!shown) return false;
    const int before = changes;
    const double length = shown->length;
    do {
        const double from = time;
        time = from + seconds >= length - Tolerance ? length : from + seconds;
        seconds -= time - from;
        Show(share);
        for (const auto& event : shown->events) {
            if (event.time > time + Tolerance || (hasBegun && event.time <= from + Tolerance)) continue;
            RunEvent(event);
            if (changes != before || !owner.TrackedLife().Hears()) return true;
        }
        hasBegun = true;
        if (time < length) return true;
        if (!shown->loop || length < 0.001) return false;
        time = 0;
        hasBegun = false;
    } while (seconds > Tolerance);
    return true;
}

}  // namespace engine
