// The graphics card's side of shaders: what Painter draws with. Made anew with each window.
#pragma once
#include <GLES3/gl3.h>

#include "engine/draw/Shader.h"

namespace engine {

struct Program {
    GLuint id = 0;
    GLint scale = -1;   // pixels to the card's -1..1
    GLint fade = -1;    // of one edge of the clip, see Painter::Fade
    GLint values = -1;  // the shader's properties, one vec4 each
};

// The places that corners are handed over in, alike in all programs.
enum CornerPart : GLuint { CornerPosition, CornerSheetPart, CornerShare, CornerTint };

class Programs {
public:
    // Compiles all, the game's shaders too.
    Programs();
    ~Programs();

    // A shader that does not compile gives the picture's, so that the shape is still seen.
    const Program& Of(const Shader* shader) const;

    Program picture;   // the sheet's colours in the shape's tint
    Program plain;     // the tint alone, which costs half
    Program mask;      // nothing where the sheet is less than half opaque
    GLuint white = 0;  // stands in for a missing sheet

private:
    std::unordered_map<const Shader*, Program> programs;
};

}  // namespace engine
