// Two ways of making objects of a scene through the container: a factory that is told which kind, and a plain function.
// What they make moves without end, by a logic that is itself injected.
#pragma once
#include "devtools/examples/ExampleServices.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Assets.h"

namespace devtools::injection {

// Speed and duration together give the length of a round: the defaults make 2 units in 2 seconds.
class MoveLogicModel : public SettingsAsset {
public:
    float Speed = 1;         // units a second
    float MoveDuration = 2;  // seconds
    float DelayResetTime = 0;
    static void Describe(TypeBuilder<MoveLogicModel>& t);
};

class SineMovementModel : public MoveLogicModel {
public:
    int Frequency = 0, Intensity = 0;
    static void Describe(TypeBuilder<SineMovementModel>& t);
};

// Adds no fields, but as a type of its own it lets LinearMoveLogic ask for its model apart from
// the sine one.
class LinearMovementModel : public MoveLogicModel {
public:
    static void Describe(TypeBuilder<LinearMovementModel>& t) { t.Base<MoveLogicModel>(); }
};

class IMoveLogic {
public:
    virtual ~IMoveLogic() = default;
    // Starts the movement and returns the tween whose end closes the round. It has to complete, or
    // MovingObject never jumps back.
    virtual Tween Move(const Ref<SceneObject>& target) = 0;
};

class LinearMoveLogic : public Tracked, public IMoveLogic {
public:
    Tween Move(const Ref<SceneObject>& target) override;
    static void Describe(TypeBuilder<LinearMoveLogic>& t) { t.Inject<&LinearMoveLogic::_model>(); }

private:
    Asset<LinearMovementModel> _model;
};

class SineWaveMoveLogic : public Tracked, public IMoveLogic {
public:
    Tween Move(const Ref<SceneObject>& target) override;
    static void Describe(TypeBuilder<SineWaveMoveLogic>& t) { t.Inject<&SineWaveMoveLogic::_model>(); }

private:
    Asset<SineMovementModel> _model;
    // Kept so that the next Move can stop it. There is one for each logic, so two objects sharing
    // a logic would stop each other's waves.
    Tween wave;
};

// Goes its way, jumps back to where it started, and goes again.
class MovingObject : public Component {
public:
    // Call it before OnStart to have it count for the first round; later it takes effect when the
    // next round begins.
    void InitMoveLogic(Ref<IMoveLogic> moveLogic) { _moveLogic = std::move(moveLogic); }
    void OnStart() override;
    static void Describe(TypeBuilder<MovingObject>& t);

private:
    void Move();
    void OnMoveComplete();

    Ref<IMoveLogic> _moveLogic;
    Ref<ILogger> _logger;
    // Set once in OnStart, so moving the object from outside afterwards lasts only until the round
    // ends.
    Vector3 startPosition;
};

// ---- factories

enum class MovingObjectType : int { SineWave = 0, Linear = 1 };
void Describe(EnumBuilder<MovingObjectType>& e);

// TContext is what the caller passes to say which kind it wants, here a MovingObjectType.
template <class T, class TContext>
class IFactory : public Disposable {
public:
    virtual ~IFactory() = default;
    virtual Ref<T> Create(TContext context) = 0;
};

// Adds no members; SpawnerWithNormalFactory asks the container for this type and so doesn't depend
// on MovingObjectFactory.
template <class T, class TContext>
class IGameObjectFactory : public IFactory<T, TContext> {};

class MovingObjectFactory : public Tracked, public IGameObjectFactory<MovingObject, MovingObjectType> {
public:
    MovingObjectFactory(Ref<MovingObject> prefab, Ref<Container> resolver, Ref<ILogger> logger)
        : prefab(std::move(prefab)), resolver(std::move(resolver)), logger(std::move(logger)) {}

    Ref<MovingObject> Create(MovingObjectType context) override;
    void Dispose() override;
    static void Describe(TypeBuilder<MovingObjectFactory>& t);

private:
    Ref<MovingObject> prefab;
    // Kept beyond construction because each Create instantiates the prefab and resolves a logic
    // through it.
    Ref<Container> resolver;
    Ref<ILogger> logger;
};

class SpawnerWithNormalFactory : public Component {
public:
    void OnStart() override;
    static void Describe(TypeBuilder<SpawnerWithNormalFactory>& t);

private:
    // Zero or less makes no objects.
    int _count = 10;
    // When true, a kind is drawn for each object and _movingObjectType is ignored.
    bool _randomMoveLogic = false;
    MovingObjectType _movingObjectType = MovingObjectType::SineWave;
    // Injected as optional: where it is null, the spawner stays empty.
    Ref<IGameObjectFactory<MovingObject, MovingObjectType>> _factory;
};

class SpawnerWithLambdaFactory : public Component {
public:
    using Make = Handler<Ref<MovingObject>()>;

    void OnStart() override;
    static void Describe(TypeBuilder<SpawnerWithLambdaFactory>& t);

private:
    int _count = 10;
    // Not optional, unlike the factory of the other spawner: OnStart calls it without a check.
    Make Factory;
};

}  // namespace devtools::injection
