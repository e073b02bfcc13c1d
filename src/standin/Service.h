// One of the servers that the stand-in plays. It lies in a folder of its own and registers itself:
//
//     class Ranking : public standin::Service {
//         void Routes(Router& r) override {
//             r.Get("/top/{song}", [this](const Call& call) { return Answer::Of(Top(call.Part("song"))); });
//         }
//     };
//     REGISTER_SERVICE("ranking", Ranking);      // answers for https://ranking.invalid/
//
// Several classes may bear one name, and their routes add up; a class with several names is still one object.
// Everything runs on one thread, and a handler that throws answers 500. A service knows only the wire: it includes no
// header of the game and uses no Static, task or save folder. Its database may be gone at any start.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Random.h"
#include "engine/data/Database.h"
#include "standin/Router.h"

namespace standin {

class Server;

class Service {
public:
    virtual ~Service() = default;

    // "<service>.db" in the server's home, opened at the first use.
    Database& Db();

protected:
    // Once for each of its names, when all services have been made. A constructor may use nothing of this class.
    virtual void Routes(Router& r) = 0;
    // When the database has been opened: the place for CREATE TABLE IF NOT EXISTS.
    virtual void Prepare(Database&) {}

    // The date, in UTC; in tests it is WallClock's.
    static DateTime Now() { return DateTime::UtcNow(); }
    // The clock of After, from no particular start; in tests the frames move it.
    double Seconds() const;
    void After(double seconds, std::function<void()> action);
    // Its own; in tests the same numbers in every run.
    RandomSource& Random() { return random; }
    template <class T>
    T& Other() {
        return static_cast<T&>(Other(typeid(T)));
    }

private:
    friend Server;
    Service& Other(std::type_index type);

    Server* server = nullptr;
    std::string serviceName;  // the first
    std::unique_ptr<Database> database;
    RandomSource random{0};
};

struct ServiceEntry {
    std::string name;
    std::type_index type;
    std::function<std::unique_ptr<Service>()> make;

    template <class T>
    static ServiceEntry Of(std::string name) {
        return {std::move(name), typeid(T), [] { return std::make_unique<T>(); }};
    }
    static std::vector<ServiceEntry>& Registered();
};

}  // namespace standin

#define STANDIN_JOIN_(a, b) a##b
#define STANDIN_JOIN(a, b) STANDIN_JOIN_(a, b)
#define REGISTER_SERVICE(name, Class)                                                 \
    [[maybe_unused]] static const bool STANDIN_JOIN(registeredService, __COUNTER__) = \
        (::standin::ServiceEntry::Registered().push_back(::standin::ServiceEntry::Of<Class>(name)), true)
