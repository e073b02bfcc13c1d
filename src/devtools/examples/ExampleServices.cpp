/*
 * Services that write their own names to the log, and scene components that call them, so the log
 * shows what was injected where. The Describe methods name the constructor parameters and fields
 * the container has to fill, which must be done before OnStart uses them. Messages go through the
 * injected ILogger, except in MonoServiceB, which needs no injection and writes to the log
 * directly.
 */
#include "devtools/examples/ExampleServices.h"

namespace devtools::injection {

REGISTER_COMPONENT(MonoServiceA);
REGISTER_COMPONENT(MonoServiceB);
REGISTER_COMPONENT(MonoServiceC);
REGISTER_COMPONENT(ExampleViewA);
REGISTER_COMPONENT(ExampleViewB);
REGISTER_COMPONENT(MonoScripExample);

void ExampleLogger::LogInfo(const std::string& message) {
    Log::Info("<b><color=#00FF00>[ExampleLogger]</color></b> " + message);
}

void ExampleLogger::LogError(const std::string& message) {
    Log::Error("<b><color=#FF0000>[ExampleLogger]</color></b> " + message);
}

// Drawn once for each instance, so a number that comes back in the log hints at the same instance.
// It is no proof, since two instances may draw the same one.
NumberedService::NumberedService(Ref<ILogger> logger, int lowestNumber)
    : logger(std::move(logger)), number(Random::Int(lowestNumber, lowestNumber + 100)) {}

void NumberedService::LogClassServiceName() {
    logger->LogInfo(Format("Example class service name: {0} | Number: {1}", ClassName(), number));
}

void TestLogic::Describe(TypeBuilder<TestLogic>& t) {
    t.Constructor<Ref<IExampleClassService>, Ref<ILogger>>({"service", "logger"});
}

// In the body the parameters hide the members of the same name. They are copied, not moved,
// because the line below still uses them.
TestLogic::TestLogic(Ref<IExampleClassService> service, Ref<ILogger> logger) : service(service), logger(logger) {
    logger->LogInfo("Injected service: " + service->ClassName());
}

void TestLogic::Test() const {
    logger->LogInfo("Test injecting into specific class!");
    service->LogClassServiceName();
}

void MonoServiceA::Describe(TypeBuilder<MonoServiceA>& t) {
    t.Base<ExampleServiceMono>();
    t.Inject<&MonoServiceA::_logger>();
}

void MonoServiceA::LogMonoServiceName() { _logger->LogInfo("Example monobehaviour service name: MonoServiceA"); }

void MonoServiceB::LogMonoServiceName() { Log::Info("Example monobehaviour service name: MonoServiceB"); }

void MonoServiceC::Describe(TypeBuilder<MonoServiceC>& t) {
    t.Base<ExampleServiceMono>();
    t.Inject<&MonoServiceC::_logger>();
}

void MonoServiceC::LogMonoServiceName() { _logger->LogInfo("Example monobehaviour service name: MonoServiceC"); }

void ExampleViewA::Describe(TypeBuilder<ExampleViewA>& t) {
    t.Base<Component>();
    t.Inject<&ExampleViewA::_service>();
    t.Inject<&ExampleViewA::_logger>();
    t.Inject<&ExampleViewA::_testLogic>();
}

// The two calls can name different classes: the first asks the view's own service, the second the
// one that TestLogic was given.
void ExampleViewA::OnStart() {
    _service->LogClassServiceName();
    _testLogic->Test();
}

void ExampleViewB::Describe(TypeBuilder<ExampleViewB>& t) {
    t.Base<Component>();
    t.Inject<&ExampleViewB::_service>();
}

void MonoScripExample::Describe(TypeBuilder<MonoScripExample>& t) {
    t.Base<Component>();
    t.InjectOptional<&MonoScripExample::_exampleMonoService>();
    t.InjectOptional<&MonoScripExample::_exampleClassService>();
}

// Both services are injected as optional, so either may be null here.
void MonoScripExample::OnStart() {
    if (_exampleMonoService) _exampleMonoService->LogMonoServiceName();
    if (_exampleClassService) _exampleClassService->LogClassServiceName();
}

}  // namespace devtools::injection
