// Draws everything that is seen. Callers place flat shapes, in the order in which they lie on each
// other, and Painter gathers neighbours that need the same sheet, shader and mask into one call to the
// graphics card; a board or a screen thus takes a handful.
//
//     painter.Begin(Screen::Width(), Screen::Height());
//     painter.UseSheet(atlas);
//     painter.Quad(place, {0, 0, 2, 1}, part, Color::White);
//     painter.End();
//
// Positions are pixels of the picture, counted from the lower left; Affine brings other units there.
#pragma once
#include <array>
#include <optional>
#include <span>
#include <vector>

#include "engine/base/Affine.h"
#include "engine/base/Color.h"
#include "engine/draw/Sheet.h"

namespace engine {

class Shader;

// A colour as the graphics card takes it: multiplied by its own opacity.
struct Tint {
    uint32_t bytes;

    Tint(Color color);
    // Light: it only ever brightens what lies behind it.
    static Tint Light(Color color) { return Tint(Tint(color).bytes & 0xFFFFFF); }
    explicit constexpr Tint(uint32_t bytes) : bytes(bytes) {}
};

// One corner of a shape. `part` is a place on the sheet, 0..1 with v = 0 above; `share` a place within
// the whole shape, 0..1 from the lower left, over which gradients and fills run.
struct Corner {
    Vector2 position;
    Vector2 part;
    Vector2 share;
    Tint tint;
};

class Painter {
public:
    Painter();
    ~Painter();
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;

    // Between the two everything is gathered; End draws. Without a window it draws nothing, nor where the same picture
    // was drawn last: a menu that stands still costs next to nothing.
    void Begin(int width, int height);
    void Begin(Sheet& target);
    void End();
    // Fills the area of the present clip.
    void Clear(Color color);

    // What the next shapes show. Without a sheet they are plain areas; a sheet has to live until End.
    void UseSheet(Sheet* sheet);
    // How they are painted: none for the sheet in the shape's own tint. `moreSheets` are those of the
    // shader's further textures, in their order.
    void UseShader(const Shader* shader, std::span<const Vector4> values = {}, std::span<Sheet* const> moreSheets = {});

    // A rectangle of the caller's space; `part` as in Corner, but given by its upper left corner.
    void Quad(const Affine& place, const Rect& rect, const Rect& part, Tint tint, const Rect& share = {0, 0, 1, 1});
    void Quad(const Affine& place, const Rect& rect, Tint tint) { Quad(place, rect, {0, 0, 1, 1}, tint); }
    // Three indices a triangle; any winding.
    void Triangles(std::span<const Corner> corners, std::span<const uint32_t> indices);

    // Nothing is drawn outside `area` until PopClip; clips within clips shrink it further. What passes its upper edge
    // fades over `softTop` pixels below that, or what passes its right one over `softRight` pixels.
    void PushClip(const Rect& area, float softTop = 0, float softRight = 0);
    void PopClip();
    const Rect& Clip() const { return clips.back(); }

    // Shapes between BeginMask and EndMask are not seen themselves: what follows shows only where they are
    // at least half opaque, until DropMask. Masks lie within each other.
    void BeginMask();
    void EndMask();
    void DropMask();
    // Turns the innermost mask inside out: the next shapes show only outside it.
    void ShowOutsideMask(bool outside);

    // A further mask that does not nest, for sprites of the world: all its shapes come first, then each
    // sprite says how it goes by it.
    enum class SpriteMask : uint8_t { Ignore, Inside, Outside };
    void BeginSpriteMasks();
    void EndSpriteMasks();
    void UseSpriteMask(SpriteMask mask);

    // How many calls to the graphics card the last picture took, and how many triangles.
    int CallsMade() const { return callsMade; }
    int TrianglesDrawn() const { return trianglesDrawn; }

private:
    // Corner, packed for the graphics card.
    struct Packed {
        Vector2 position;
        Vector2 part;
        uint16_t share[2];
        uint32_t tint;
    };
    // How a shape goes by the stencil, which counts the masks that a pixel lies in; its highest bit is for sprites.
    // Few kinds, since the software renderer builds its shaders anew for each.
    enum class Stencil : uint8_t { None, MakeMask, Masked, DropMask, MakeSpriteMask, BySpriteMask };
    // How much of a shape is seen at a place: share - x * slope.x - y * slope.y, at most all of it.
    struct Fade {
        float share = 1;
        Vector2 slope;
        bool operator==(const Fade&) const = default;
    };
    // All that neighbours must have in common to be drawn together.
    struct Look {
        Sheet* sheet = nullptr;
        const Shader* shader = nullptr;
        uint32_t values = 0;      // where they begin in `values`
        uint32_t moreSheets = 0;  // likewise
        Stencil stencil = Stencil::None;
        uint8_t stencilValue = 0;
        std::array<int, 4> clip{};
        Fade fade;
        bool operator==(const Look&) const = default;
    };
    struct Run {
        Look look;
        uint32_t firstIndex = 0;
        uint32_t count = 0;
        std::optional<Color> clearColor = std::nullopt;  // then nothing is drawn
    };

    void Begin(int width, int height, Sheet* target);
    Packed* Room(size_t corners, size_t indices);
    void ChangeClip();
    void ChangeStencil();
    void SetStencil(Stencil stencil, int value);
    uint64_t Version() const;
    void Send();
    void Draw(const Run& run, const Run* former);

    std::vector<Packed> corners;
    std::vector<uint32_t> indices;
    size_t cornersUsed = 0, indicesUsed = 0;
    std::vector<Run> runs;
    std::vector<Vector4> values;
    std::vector<Sheet*> sheets;
    std::vector<Rect> clips;
    std::vector<Fade> fades;  // one for each clip

    Look look;
    bool lookChanged = true;
    int masks = 0;
    bool makingMask = false, outsideMask = false, hasSpriteMasks = false;
    size_t firstMaskCorner = 0;
    std::vector<Rect> maskAreas;
    SpriteMask spriteMask = SpriteMask::Ignore;

    int width = 0, height = 0;
    Sheet* target = nullptr;
    unsigned vertexArray = 0, cornerBuffer = 0, indexBuffer = 0;
    unsigned usedProgram = 0, usedTexture = 0;  // while drawing
    int callsMade = 0, trianglesDrawn = 0;
};

}  // namespace engine
