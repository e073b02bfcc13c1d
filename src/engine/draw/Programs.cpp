/*
 * Builds the shader programs that drawing chooses from: one for pictures, one for masks, one for
 * plain colour and one for each registered Shader. They share one vertex shader. Except for the
 * plain one, a fragment shader is put together from a common head, a body that defines Paint, and
 * a common end that calls it. Programs needs a current OpenGL context when it is made and when it
 * is destroyed.
 */
#include <string>

#include "engine/base/Log.h"
#include "engine/draw/ProgramsPrivate.h"

namespace engine {

namespace {

// The text starts right behind the bracket because #version must stand on the first line. `inside`
// falls along the direction in fade.yz; the fragment shaders clamp it to 0..1, which makes a soft
// edge.
constexpr const char* cornerSource = R"(#version 300 es
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 cornerPart;
layout(location = 2) in vec2 cornerShare;
layout(location = 3) in vec4 cornerTint;
uniform vec4 scale;
uniform vec3 fade;
out vec2 part;
out vec2 share;
out vec4 tint;
out float inside;
void main() {
    inside = fade.x - dot(position, fade.yz);
    part = cornerPart;
    share = cornerShare;
    tint = cornerTint;
    gl_Position = vec4(position * scale.xy + scale.zw, 0.0, 1.0);
})";

constexpr const char* paintSource = R"(#version 300 es
precision highp float;
precision highp int;
in vec2 part;
in vec2 share;
in vec4 tint;
in float inside;
out vec4 seen;
uniform sampler2D sheet;
)";

constexpr const char* paintEnd = R"(
void main() { seen = Paint(texture(sheet, part)) * clamp(inside, 0.0, 1.0); }
)";

constexpr const char* pictureBody = "vec4 Paint(vec4 picture) { return picture * tint; }";
// Drops what is less than half covered: 0.8 at a tint of 0.6 is 0.48 and goes, 0.9 gives 0.54 and
// stays.
constexpr const char* maskBody = R"(vec4 Paint(vec4 picture) {
    if (picture.a * tint.a < 0.5) discard;
    return picture;
})";

GLuint Compile(GLenum kind, const std::string& source, const std::string& name) {
    const GLuint shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint done = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    if (!done) {
        char message[2048] = "";
        glGetShaderInfoLog(shader, sizeof message, nullptr, message);
        Log::Error("shader " + name + ": " + message);
    }
    // Returned even if it did not compile; linking then fails, and Link gives an empty program.
    return shader;
}

Program Link(const std::string& paint, const std::string& name) {
    const GLuint corner = Compile(GL_VERTEX_SHADER, cornerSource, name);
    const GLuint fragment = Compile(GL_FRAGMENT_SHADER, paint, name);
    Program program;
    program.id = glCreateProgram();
    glAttachShader(program.id, corner);
    glAttachShader(program.id, fragment);
    glLinkProgram(program.id);
    // Only marks them: they stay attached and go when the program is deleted.
    glDeleteShader(corner);
    glDeleteShader(fragment);
    GLint done = 0;
    glGetProgramiv(program.id, GL_LINK_STATUS, &done);
    if (!done) {
        glDeleteProgram(program.id);
        return {};
    }
    // glUniform1i acts on the program in use, so this comes first. It is still in use on return,
    // which the constructor relies on for its further samplers.
    glUseProgram(program.id);
    program.scale = glGetUniformLocation(program.id, "scale");
    program.fade = glGetUniformLocation(program.id, "fade");
    // A uniform that the program lacks gets -1, and setting that is silently ignored.
    program.values = glGetUniformLocation(program.id, "values");
    glUniform1i(glGetUniformLocation(program.id, "sheet"), 0);
    return program;
}

// Properties reach the card as one list of vec4, so that a change of them is a single call.
std::string Declarations(const Shader& shader) {
    const auto& properties = shader.Properties();
    std::string text;
    // GLSL allows no array of length zero, so without properties there is no declaration.
    if (!properties.empty()) text += "uniform vec4 values[" + std::to_string(properties.size()) + "];\n";
    for (size_t i = 0; i < properties.size(); ++i) {
        const std::string value = "values[" + std::to_string(i) + "]";
        const std::string& name = properties[i].name;
        if (properties[i].kind == Shader::Kind::Texture) {  // called with a place 0..1 from the lower left
            const std::string sampler = "more" + std::to_string(properties[i].texture);
            // A Number `glow` at the front becomes "#define glow values[0].x". A texture becomes a
            // function instead: its value holds the corner and size of its part of the sheet, and
            // y is turned over because rows are stored from the top.
            text += "uniform sampler2D " + sampler + ";\nvec4 " + name + "(vec2 at) { return texture(" + sampler +
                    ", " + value + ".xy + vec2(at.x, 1.0 - at.y) * " + value + ".zw); }\n";
        } else {
            text += "#define " + name + " " + value + (properties[i].kind == Shader::Kind::Number ? ".x\n" : "\n");
        }
    }
    // Makes the compiler count lines from the start of the shader's own body, so that logged
    // messages fit it.
    return text + "#line 1\n";
}

}  // namespace

Programs::Programs() {
    picture = Link(std::string(paintSource) + pictureBody + paintEnd, "picture");
    mask = Link(std::string(paintSource) + maskBody + paintEnd, "mask");
    plain = Link(std::string(paintSource) + "void main() { seen = tint * clamp(inside, 0.0, 1.0); }", "plain");
    for (const Shader& shader : Shader::All()) {
        Program program = Link(paintSource + Declarations(shader) + shader.Body() + paintEnd, shader.Name());
        // One that failed is left out of the map, and Of then answers with the picture program.
        if (!program.id) continue;
        // Unit 0 belongs to `sheet`, so "more0" reads unit 1, "more1" unit 2 and so on.
        for (int i = 0; i < shader.TextureCount(); ++i)
            glUniform1i(glGetUniformLocation(program.id, ("more" + std::to_string(i)).c_str()), i + 1);
        programs[&shader] = program;
    }
    glGenTextures(1, &white);
    glBindTexture(GL_TEXTURE_2D, white);
    // A single white pixel: multiplied by the tint it gives the tint itself.
    const uint32_t pixel = 0xFFFFFFFF;
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
}

Programs::~Programs() {
    // Programs that failed to link need no test, as deleting 0 does nothing.
    for (const Program& program : {picture, plain, mask}) glDeleteProgram(program.id);
    for (const auto& [shader, program] : programs) glDeleteProgram(program.id);
    glDeleteTextures(1, &white);
}

// Null is not in the map either and gives the picture program. The reference points into this
// object and lives no longer than it.
const Program& Programs::Of(const Shader* shader) const {
    const auto found = programs.find(shader);
    return found == programs.end() ? picture : found->second;
}

}  // namespace engine
