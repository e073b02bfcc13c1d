// The services and views of the scene "InjectionExample", which shows how scopes, installers and injection are meant to
// be used. Each says in the log who it is; no game code uses them. ExampleInstallers.h registers them.
#pragma once
#include "devtools/Room.h"
#include "engine/scene/Container.h"

namespace devtools::injection {

class ILogger {
public:
    virtual ~ILogger() = default;
    virtual void LogInfo(const std::string& message) = 0;
    virtual void LogError(const std::string& message) = 0;
};

class ExampleLogger : public Tracked, public ILogger {
public:
    void LogInfo(const std::string& message) override;
    void LogError(const std::string& message) override;
};

// ---- plain classes, which the container makes by their constructors

class IExampleClassService {
public:
    virtual ~IExampleClassService() = default;
    virtual std::string ClassName() const = 0;
    virtual void LogClassServiceName() = 0;
};

// Its number tells one instance from another.
class NumberedService : public Tracked, public IExampleClassService {
public:
    NumberedService(Ref<ILogger> logger, int lowestNumber);
    void LogClassServiceName() override;

private:
    Ref<ILogger> logger;
    int number;
};

class ExampleClassServiceB : public NumberedService {
public:
    // Nobody registers this one: a nested class is another service than the one of its name outside.
    class ExampleClassServiceC : public NumberedService {
    public:
        explicit ExampleClassServiceC(Ref<ILogger> logger) : NumberedService(std::move(logger), 100) {}
        std::string ClassName() const override { return "ExampleClassServiceC"; }
    };

    explicit ExampleClassServiceB(Ref<ILogger> logger) : NumberedService(std::move(logger), 100) {}
    std::string ClassName() const override { return "ExampleClassServiceB"; }
    static void Describe(TypeBuilder<ExampleClassServiceB>& t) { t.Constructor<Ref<ILogger>>({"logger"}); }
};

class ExampleClassServiceC : public NumberedService {
public:
    explicit ExampleClassServiceC(Ref<ILogger> logger) : NumberedService(std::move(logger), 0) {}
    std::string ClassName() const override { return "ExampleClassServiceC"; }
    static void Describe(TypeBuilder<ExampleClassServiceC>& t) { t.Constructor<Ref<ILogger>>({"logger"}); }
};

// Gets a service that was chosen for it alone.
class TestLogic : public Tracked {
public:
    TestLogic(Ref<IExampleClassService> service, Ref<ILogger> logger);
    void Test() const;
    static void Describe(TypeBuilder<TestLogic>& t);

private:
    Ref<IExampleClassService> service;
    Ref<ILogger> logger;
};

// ---- services that are components

class ExampleServiceMono : public Component {
public:
    virtual void LogMonoServiceName() = 0;
    static void Describe(TypeBuilder<ExampleServiceMono>& t) { t.Base<Component>(); }
};

class MonoServiceA : public ExampleServiceMono {
public:
    void LogMonoServiceName() override;
    static void Describe(TypeBuilder<MonoServiceA>& t);

private:
    Ref<ILogger> _logger;
};

class MonoServiceB : public ExampleServiceMono {
public:
    void LogMonoServiceName() override;
    static void Describe(TypeBuilder<MonoServiceB>& t) { t.Base<ExampleServiceMono>(); }
};

class MonoServiceC : public ExampleServiceMono {
public:
    void LogMonoServiceName() override;
    static void Describe(TypeBuilder<MonoServiceC>& t);

private:
    Ref<ILogger> _logger;
};

// ---- components of the scene, which use them at their start

class ExampleViewA : public Component {
public:
    void OnStart() override;
    static void Describe(TypeBuilder<ExampleViewA>& t);

private:
    Ref<IExampleClassService> _service;
    Ref<ILogger> _logger;
    Ref<TestLogic> _testLogic;
};

class ExampleViewB : public Component {
public:
    void OnStart() override { _service->LogClassServiceName(); }
    static void Describe(TypeBuilder<ExampleViewB>& t);

private:
    Ref<IExampleClassService> _service;
};

class MonoScripExample : public Component {
public:
    void OnStart() override;
    static void Describe(TypeBuilder<MonoScripExample>& t);

private:
    Ref<ExampleServiceMono> _exampleMonoService;
    Ref<IExampleClassService> _exampleClassService;
};

}  // namespace devtools::injection
