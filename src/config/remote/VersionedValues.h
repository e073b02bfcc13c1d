// Values that differ by the version of the game.
#pragma once
#include "config/Room.h"

namespace config {

struct BoolByVersion {
    int version = 0;  // without dots: 1.2.3 is 123
    bool value = false;
    static void Describe(TypeBuilder<BoolByVersion>& t);
};

struct BoolConfigByVersion {
    std::vector<BoolByVersion> configs;

    // The value of the newest entry that is not above the version, found once.
    bool GetValueGreaterEqualTo(const std::string& version);
    void SetValue(bool value);
    bool isDirty = true;
    bool currentValue = false;
    static void Describe(TypeBuilder<BoolConfigByVersion>& t);
};

struct IntByVersion {
    int version = 0;
    int value = 0;
    static void Describe(TypeBuilder<IntByVersion>& t);
};

struct IntConfigByVersion {
    std::vector<IntByVersion> configs;

    int GetValueGreaterEqualTo(const std::string& version);
    void SetValue(int value);
    bool isDirty = true;
    int currentValue = -1;
    static void Describe(TypeBuilder<IntConfigByVersion>& t);
};

}  // namespace config
