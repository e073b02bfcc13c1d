// One way of painting a shape, beyond showing its picture in a tint: flash, grey-out, gradient.
// Each is a file data/shaders/NAME.glsl, which tells its name and properties in its first lines and
// then computes the colour; see flash.glsl there. All are compiled and drawn once at start, for a
// first use in the middle of a song would be seen.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

class Shader {
public:
    enum class Kind { Number, Color, Texture };
    struct Property {
        std::string name;
        Kind kind;
        Vector4 initial;
        int texture = 0;  // its place among the shader's textures
    };

    // None for a name that no file bears.
    static const Shader* Find(std::string_view name);
    static const std::vector<Shader>& All();

    const std::string& Name() const { return name; }
    const std::vector<Property>& Properties() const { return properties; }
    // The place of a property among them, or -1.
    int IndexOf(std::string_view property) const;
    int TextureCount() const { return textures; }
    const std::string& Body() const { return body; }

private:
    static std::optional<Shader> Read(const std::string& text);

    std::string name;
    std::vector<Property> properties;
    int textures = 0;
    std::string body;
};

}  // namespace engine
