/*
 * Reads the packaged .glsl files into Shader objects, once, at the first call of All. Find
 * searches that list and hands out pointers into it, which stay valid because it is not changed
 * afterwards.
 */
#include "engine/draw/Shader.h"

#include <sstream>

#include "engine/data/Files.h"

namespace engine {

// Lines such as "//! color _FlashColor 1 1 1 1" say what the shader takes.
std::optional<Shader> Shader::Read(const std::string& text) {
    Shader shader;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        if (!line.starts_with("//!")) continue;
        std::istringstream words(line.substr(3));
        std::string kind, name;
        words >> kind >> name;
        if (kind == "name") {
            shader.name = name;
            continue;
        }
        // Any kind other than "name", "color" and "texture" counts as a number.
        Property property{.name = name, .kind = Kind::Number, .initial = {}};
        if (kind == "color") property.kind = Kind::Color;
        if (kind == "texture") {
            property.kind = Kind::Texture;
            property.initial = {0, 0, 1, 1};
            // Textures are numbered apart from the properties: in the order color, texture,
            // texture they get 0 and 1, though their places are 1 and 2.
            property.texture = shader.textures++;
        } else {
            // Where the line ends early, the remaining parts keep their initial value.
            words >> property.initial.x >> property.initial.y >> property.initial.z >> property.initial.w;
        }
        shader.properties.push_back(property);
    }
    if (shader.name.empty()) return std::nullopt;
    // The whole text is kept, since to GLSL the "//!" lines are plain comments.
    shader.body = text;
    return shader;
}

const std::vector<Shader>& Shader::All() {
    static const std::vector<Shader> all = [] {
        std::vector<Shader> found;
        for (const std::string& name : Files::PackagedBelow("shaders")) {
            const std::string path = Files::Packaged(name);
            if (!path.ends_with(".glsl")) continue;
            if (auto shader = Read(Files::Read(path).bytes)) {
                found.push_back(std::move(*shader));
            } else {
                Log::Error(path + ": no line \"//! name ...\"");
            }
        }
        return found;
    }();
    return all;
}

const Shader* Shader::Find(std::string_view name) {
    // If two files bear the same name, the one listed first is found.
    for (const Shader& shader : All())
        if (shader.name == name) return &shader;
    return nullptr;
}

int Shader::IndexOf(std::string_view property) const {
    for (size_t i = 0; i < properties.size(); ++i)
        if (properties[i].name == property) return static_cast<int>(i);
    return -1;
}

}  // namespace engine
