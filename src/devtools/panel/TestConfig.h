// The systems that the panel's test environment moves to their test definitions, from the next start on. Each flips its
// own state, so they move together only while they begin alike.
#pragma once
#include <memory>
#include <vector>

namespace devtools {

class TestConfig {
public:
    virtual ~TestConfig() = default;
    virtual void Switch() = 0;

    static std::vector<std::unique_ptr<TestConfig>> All();
};

}  // namespace devtools
