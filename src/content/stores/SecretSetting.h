// A saved setting that cannot be read from the settings file: it is enciphered with a key of this installation, which
// lies in a file that only its owner may read. For the tokens of the content service.
#pragma once
#include "content/Room.h"

namespace content {

class SecretSetting {
public:
    explicit SecretSetting(std::string name);

    // "" when there is none, or when the key is lost.
    const std::string& Get() const { return value; }
    // Written with the next flush. Where no key can be kept, it lasts for this run only.
    void Set(std::string secret);

private:
    std::string name, value;
};

}  // namespace content
