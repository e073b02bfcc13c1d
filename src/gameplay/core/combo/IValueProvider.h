// A number that a bar shows. The bar asks for it now and then, and is told of no change.
#pragma once

namespace gameplay {

class IValueProvider {
public:
    virtual ~IValueProvider() = default;
    virtual float Value() const = 0;
    virtual void SetValue(float value) = 0;
};

}  // namespace gameplay
