// What a function in the cloud answers. An error text means that there is no result.
#pragma once
#include <string>

namespace app {

template <class T>
struct CloudResultData {
    int code = 0;
    std::string error;
    T result{};
};

}  // namespace app
