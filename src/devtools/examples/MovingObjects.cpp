/*
 * Moves objects to their right, puts them back and starts over, and fills spawners with such
 * objects. MovingObject asks its logic for a tween and hangs the next round on the end of it; the
 * logic takes speed and duration from an injected model. One spawner asks a factory for a given
 * kind, the other calls an injected function that takes no argument.
 */
#include "devtools/examples/MovingObjects.h"

#include "engine/motion/ObjectTweens.h"

namespace devtools::injection {

REGISTER_TYPE(SineMovementModel);
REGISTER_TYPE(LinearMovementModel);
REGISTER_COMPONENT(MovingObject);
REGISTER_COMPONENT(SpawnerWithNormalFactory);
REGISTER_COMPONENT(SpawnerWithLambdaFactory);

namespace {

// The way is speed times duration, turned by the target's rotation: speed 1 for 2 seconds gives 2
// units along its own right. Linear easing keeps the speed even.
Tween MoveRight(const Ref<SceneObject>& target, const MoveLogicModel& model) {
    const Vector2 way = Rotate({model.Speed * model.MoveDuration, 0}, target->Rotation());
    return MoveTo(target, target->Position().XY() + way, model.MoveDuration).With(Ease::Linear);
}

// Objects stand 2 units apart, so place 2 is at a height of 4. This has to come before
// MovingObject::OnStart, which remembers the position to jump back to.
void Stack(const Ref<MovingObject>& made, const Ref<SceneObject>& spawner, int place) {
    made->Object()->SetParent(spawner, Keep::Local);
    made->Object()->SetLocalPosition(Vector3{0, 2 * float(place), 0});
}

}  // namespace

void MoveLogicModel::Describe(TypeBuilder<MoveLogicModel>& t) {
    t.Base<SettingsAsset>();
    t.Fields<&MoveLogicModel::Speed, &MoveLogicModel::MoveDuration, &MoveLogicModel::DelayResetTime>();
}

void SineMovementModel::Describe(TypeBuilder<SineMovementModel>& t) {
    t.Base<MoveLogicModel>();
    t.Fields<&SineMovementModel::Frequency, &SineMovementModel::Intensity>();
}

Tween LinearMoveLogic::Move(const Ref<SceneObject>& target) { return MoveRight(target, *_model); }

Tween SineWaveMoveLogic::Move(const Ref<SceneObject>& target) {
    const auto straight = MoveRight(target, *_model);
    // Move is called again for each round, and the wave of the last round would otherwise go on
    // beside the new one.
    wave.Kill();
    wave = MoveLocalYTo(target, target->Position().y + 2, 0.25f).With(Ease::InOutSine).Loop(-1, Loops::BackAndForth);
    // The straight move is returned, not the looping wave, because the caller starts the next
    // round when it completes.
    return straight;
}

void MovingObject::Describe(TypeBuilder<MovingObject>& t) {
    t.Base<Component>();
    t.Inject<&MovingObject::_moveLogic>();
    t.Inject<&MovingObject::_logger>();
}

void MovingObject::OnStart() {
    startPosition = Object()->Position();
    Move();
}

void MovingObject::Move() { _moveLogic->Move(Object()).OnComplete(this, &MovingObject::OnMoveComplete); }

void MovingObject::OnMoveComplete() {
    // Going back comes first, since Move measures its way from the current position; otherwise the
    // object would drift further each round.
    Object()->SetPosition(startPosition);
    Move();
}

// ---- factories

void Describe(EnumBuilder<MovingObjectType>& e) { e.Values<MovingObjectType::SineWave, MovingObjectType::Linear>(); }

void MovingObjectFactory::Describe(TypeBuilder<MovingObjectFactory>& t) {
    t.Constructor<Ref<MovingObject>, Ref<Container>, Ref<ILogger>>({"prefab", "resolver", "logger"});
}

Ref<MovingObject> MovingObjectFactory::Create(MovingObjectType context) {
    const auto made = resolver->Instantiate(prefab);
    // Replaces the logic that was injected into the new object. A value that is neither kind would
    // leave the injected one in place.
    if (context == MovingObjectType::SineWave) made->InitMoveLogic(resolver->Resolve<SineWaveMoveLogic>());
    if (context == MovingObjectType::Linear) made->InitMoveLogic(resolver->Resolve<LinearMoveLogic>());
    logger->LogInfo("MovingObject created using MovingObjectFactory");
    return made;
}

// Create must not be called after this, as it needs both.
void MovingObjectFactory::Dispose() {
    prefab = nullptr;
    resolver = nullptr;
}

void SpawnerWithNormalFactory::Describe(TypeBuilder<SpawnerWithNormalFactory>& t) {
    using S = SpawnerWithNormalFactory;
    t.Base<Component>();
    t.Fields<&S::_count, &S::_randomMoveLogic, &S::_movingObjectType>();
    t.InjectOptional<&S::_factory>();
}

void SpawnerWithNormalFactory::OnStart() {
    // Without a factory nothing is made. The cast needs the kinds to stay numbered from 0 without
    // gaps.
    for (int i = 0; _factory && i < _count; ++i)
        Stack(_factory->Create(_randomMoveLogic ? MovingObjectType(Random::Int(0, 2)) : _movingObjectType), Object(),
              i);
}

void SpawnerWithLambdaFactory::Describe(TypeBuilder<SpawnerWithLambdaFactory>& t) {
    t.Base<Component>();
    t.Field<&SpawnerWithLambdaFactory::_count>();
    t.Inject<&SpawnerWithLambdaFactory::Factory>();
}

void SpawnerWithLambdaFactory::OnStart() {
    for (int i = 0; i < _count; ++i) Stack(Factory(), Object(), i);
}

}  // namespace devtools::injection
