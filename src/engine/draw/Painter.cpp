/*
 * Gathers the shapes of a picture as corners and indices, then sends them to OpenGL together.
 * Calls for sheet, shader, clip and stencil only change the current look; Room starts a new run
 * when a shape arrives under a look other than the last run's. A picture goes from Begin, which
 * resets everything, to End, which uploads the buffers and draws run after run, and does neither
 * if the same picture was painted there last. Masks are kept in the stencil buffer, so the order
 * of the runs must be the order of the calls.
 */
#include "engine/draw/Painter.h"

#include "engine/draw/ProgramsPrivate.h"
#include "engine/draw/RenderScale.h"
#include "engine/draw/Screen.h"

namespace engine {

namespace {

// A byte of the stencil is shared: the lower seven bits count the masks that lie around a pixel,
// which allows 127 nested ones, and the top bit tells whether a sprite mask covers it. Neither use
// may write the other's bits.
constexpr GLuint maskCount = 0x7F, spriteMaskBit = 0x80;

// Rounds 0..1 to the full range of 16 bits, so 0.5 becomes 32768. Values beyond the ends are held
// there.
uint16_t Share(float value) { return static_cast<uint16_t>(Clamp01(value) * 65535 + 0.5f); }

// A number of 64 bits that stands for all that was added to it, in its order.
class Digest {
public:
    // Without gaps between the fields of T, for they may hold anything.
    template <class T>
    void Add(const T* values, size_t count) {
        const std::string_view bytes(reinterpret_cast<const char*>(values), count * sizeof(T));
        // Multiplying after each step makes the order count: the same parts added the other way
        // round give another sum.
        sum = (sum ^ std::hash<std::string_view>()(bytes)) * 0x9E3779B97F4A7C15;
    }
    void Add(std::initializer_list<uint64_t> values) { Add(values.begin(), values.size()); }
    uint64_t Sum() const { return sum; }

private:
    uint64_t sum = 0;
};

}  // namespace

Tint::Tint(Color color) {
    const float alpha = Clamp01(color.a);
    const auto byte = [](float value) { return static_cast<uint32_t>(Clamp01(value) * 255 + 0.5f); };
    bytes = byte(color.r * alpha) | byte(color.g * alpha) << 8 | byte(color.b * alpha) << 16 | byte(alpha) << 24;
}

Painter::Painter() = default;

Painter::~Painter() {
    // Once the screen is closed, no call to OpenGL is made and the names are just left.
    if (!vertexArray || !Screen::IsOpen()) return;
    glDeleteVertexArrays(1, &vertexArray);
    glDeleteBuffers(1, &cornerBuffer);
    glDeleteBuffers(1, &indexBuffer);
}

void Painter::Begin(int width, int height) { Begin(width, height, nullptr); }
void Painter::Begin(Sheet& target) { Begin(target.Width(), target.Height(), &target); }

// Sets the lists back but keeps their memory. The clip of the whole picture is pushed last: it
// marks the look as changed, so the first shape opens a run, without which Room would have none to
// add to.
void Painter::Begin(int newWidth, int newHeight, Sheet* newTarget) {
    width = newWidth;
    height = newHeight;
    target = newTarget;
    cornersUsed = indicesUsed = 0;
    runs.clear();
    values.clear();
    sheets.clear();
    clips.clear();
    fades.clear();
    look = {};
    masks = 0;
    makingMask = outsideMask = hasSpriteMasks = false;
    maskAreas.clear();
    spriteMask = SpriteMask::Ignore;
    PushClip({0, 0, static_cast<float>(width), static_cast<float>(height)});
}

void Painter::UseSheet(Sheet* sheet) {
    if (look.sheet == sheet) return;
    look.sheet = sheet;
    lookChanged = true;
}

void Painter::UseShader(const Shader* shader, std::span<const Vector4> newValues, std::span<Sheet* const> newSheets) {
    if (look.shader == shader) {
        if (!shader) return;
        // Setting the same shader with equal values again, as a row of like sprites does, must not
        // split the run.
        const bool same = std::equal(newValues.begin(), newValues.end(), values.begin() + look.values) &&
                          std::equal(newSheets.begin(), newSheets.end(), sheets.begin() + look.moreSheets);
        if (same) return;
    }
    look.shader = shader;
    // A look holds only where its values begin. They are appended and not overwritten, since
    // earlier runs still point to theirs.
    look.values = static_cast<uint32_t>(values.size());
    look.moreSheets = static_cast<uint32_t>(sheets.size());
    lookChanged = true;
    if (!shader) return;
    values.insert(values.end(), newValues.begin(), newValues.end());
    // Filled up to what the shader declares, because Draw reads that many from this place on.
    values.resize(look.values + shader->Properties().size());
    sheets.insert(sheets.end(), newSheets.begin(), newSheets.end());
    sheets.resize(look.moreSheets + static_cast<size_t>(shader->TextureCount()));
}

// Reserves space and counts it to the current run. The pointer holds only until the next call,
// which may move the list.
Painter::Packed* Painter::Room(size_t newCorners, size_t newIndices) {
    if (lookChanged) {
        lookChanged = false;
        // A look that was changed and changed back goes on with the same run. A run that clears
        // was given no first index, so shapes never join it.
        if (runs.empty() || runs.back().clearColor || runs.back().look != look)
            runs.push_back({.look = look, .firstIndex = static_cast<uint32_t>(indicesUsed)});
    }
    // Grows to twice the need, so that adding many small shapes seldom moves the list.
    if (cornersUsed + newCorners > corners.size())
        corners.resize(std::max<size_t>(4096, (cornersUsed + newCorners) * 2));
    if (indicesUsed + newIndices > indices.size())
        indices.resize(std::max<size_t>(6144, (indicesUsed + newIndices) * 2));
    runs.back().count += static_cast<uint32_t>(newIndices);
    Packed* room = &corners[cornersUsed];
    cornersUsed += newCorners;
    indicesUsed += newIndices;
    return room;
}

void Painter::Quad(const Affine& place, const Rect& rect, const Rect& part, Tint tint, const Rect& share) {
    // Taken before Room, which moves cornersUsed on past the new corners.
    const auto first = static_cast<uint32_t>(cornersUsed);
    Packed* corner = Room(4, 6);
    const Vector2 lowerLeft = place.Point(rect.Min()), right = place.x * rect.width, up = place.y * rect.height;
    const uint16_t left = Share(share.x), low = Share(share.y);
    const uint16_t far = Share(share.x + share.width), high = Share(share.y + share.height);
    const float partRight = part.x + part.width, partBottom = part.y + part.height;
    // Counterclockwise from the lower left. The part counts its rows from the top, so the lower
    // corners get its bottom.
    corner[0] = {lowerLeft, {part.x, partBottom}, {left, low}, tint.bytes};
    corner[1] = {lowerLeft + right, {partRight, partBottom}, {far, low}, tint.bytes};
    corner[2] = {lowerLeft + right + up, {partRight, part.y}, {far, high}, tint.bytes};
    corner[3] = {lowerLeft + up, {part.x, part.y}, {left, high}, tint.bytes};
    // Looked up after Room, which may have moved the indices.
    uint32_t* index = &indices[indicesUsed - 6];
    index[0] = first;
    index[1] = first + 1;
    index[2] = first + 2;
    index[3] = first + 2;
    index[4] = first + 3;
    index[5] = first;
}

void Painter::Triangles(std::span<const Corner> newCorners, std::span<const uint32_t> newIndices) {
    // Leaving before Room keeps a run from being opened for nothing.
    if (newCorners.empty() || newIndices.empty()) return;
    const auto first = static_cast<uint32_t>(cornersUsed);
    Packed* packed = Room(newCorners.size(), newIndices.size());
    for (const Corner& corner : newCorners)
        *packed++ = {corner.position, corner.part, {Share(corner.share.x), Share(corner.share.y)}, corner.tint.bytes};
    uint32_t* index = &indices[indicesUsed - newIndices.size()];
    for (const uint32_t each : newIndices) {
        // Indices count from the first corner of this call; with 8 corners already there, 2
        // becomes 10.
        assert(each < newCorners.size());
        *index++ = first + each;
    }
}

// Clips nest: each is cut by the one around it, so it can only narrow the view. There is one fade
// at a time; a clip without a soft edge keeps the one outside it, and with both edges soft the
// right one replaces the top one.
void Painter::PushClip(const Rect& area, float softTop, float softRight) {
    Fade fade = fades.empty() ? Fade() : fades.back();
    // Makes share - slope * y rise from 0 at the edge to 1 at softTop below it: with the top at
    // 100 and softTop 20, y 90 gives 5 - 4.5 = 0.5.
    if (softTop > 0) fade = {area.Max().y / softTop, {0, 1 / softTop}};
    if (softRight > 0) fade = {area.Max().x / softRight, {1 / softRight, 0}};
    fades.push_back(fade);
    clips.push_back(clips.empty() ? area : clips.back().Intersection(area));
    ChangeClip();
}

void Painter::PopClip() {
    if (clips.size() < 2) return;  // the whole picture stays
    clips.pop_back();
    fades.pop_back();
    ChangeClip();
}

void Painter::ChangeClip() {
    const Vector2 low = clips.back().Min(), high = clips.back().Max();
    const int left = RoundToInt(low.x), bottom = RoundToInt(low.y);
    // The edges are rounded, not the size, so that clips side by side meet without a gap: 10.4 to
    // 20.6 becomes 10 to 21, which is 11 wide, where the rounded width would be 10.
    look.clip = {left, bottom, RoundToInt(high.x) - left, RoundToInt(high.y) - bottom};
    look.fade = fades.back();
    lookChanged = true;
}

void Painter::Clear(Color color) {
    // Takes the current look for its clip, so only that area is cleared.
    runs.push_back({.look = look, .clearColor = color});
    lookChanged = true;
}

void Painter::SetStencil(Stencil stencil, int value) {
    look.stencil = stencil;
    look.stencilValue = static_cast<uint8_t>(value);
    lookChanged = true;
}

// The first case that holds decides: the making of a mask, then the masks around, then the sprite
// masks. Inside two masks just pixels with count 2 are painted; outside the inner one it is those
// with count 1, which still lie in the outer mask.
void Painter::ChangeStencil() {
    if (makingMask) return SetStencil(Stencil::MakeMask, masks);
    if (masks > 0) return SetStencil(Stencil::Masked, outsideMask ? masks - 1 : masks);
    if (spriteMask == SpriteMask::Ignore) return SetStencil(Stencil::None, 0);
    SetStencil(Stencil::BySpriteMask, spriteMask == SpriteMask::Inside ? spriteMaskBit : 0);
}

// Shapes from here to EndMask change only the stencil and show no colour. They raise the count
// where it equals the present depth, so a mask within a mask marks only what lies in both.
void Painter::BeginMask() {
    makingMask = true;
    firstMaskCorner = cornersUsed;
    ChangeStencil();
}

void Painter::EndMask() {
    makingMask = false;
    ++masks;
    // Starts turned inside out, so that corners pull it into shape. If none were added, the Max
    // below makes it an empty rectangle.
    Vector2 low = clips.back().Max(), high = clips.back().Min();
    for (size_t i = firstMaskCorner; i < cornersUsed; ++i) {
        low = Min(low, corners[i].position);
        high = Max(high, corners[i].position);
    }
    maskAreas.push_back(Rect::FromCorners(low, Max(low, high)));
    ChangeStencil();
}

// Depth goes down first, then a quad over the mask's box sets higher counts back to it: on leaving
// the second mask, 2 becomes 1, while 1 and 0 stay. The clip cuts this quad too, so it must still
// cover what the mask marked.
void Painter::DropMask() {
    if (masks == 0) return;
    --masks;
    outsideMask = false;
    const Look kept = look;
    look.sheet = nullptr;
    look.shader = nullptr;
    SetStencil(Stencil::DropMask, masks);
    Quad({}, maskAreas.back(), Color::White);
    maskAreas.pop_back();
    // Gives back sheet and shader; the stencil in kept is out of date, as masks has changed, and
    // is worked out anew.
    look = kept;
    ChangeStencil();
}

void Painter::ShowOutsideMask(bool outside) {
    outsideMask = outside;
    ChangeStencil();
}

// Those of the camera before go first.
void Painter::BeginSpriteMasks() {
    // The first time in a picture the bit is still clear, for End wipes the stencil. After that a
    // quad over the clip sets it to 0, without touching the counts of the other masks.
    if (std::exchange(hasSpriteMasks, true)) {
        const Look kept = look;
        look.sheet = nullptr;
        look.shader = nullptr;
        SetStencil(Stencil::MakeSpriteMask, 0);
        Quad({}, clips.back(), Color::White);
        look = kept;
    }
    SetStencil(Stencil::MakeSpriteMask, spriteMaskBit);
}

void Painter::EndSpriteMasks() { ChangeStencil(); }

void Painter::UseSpriteMask(SpriteMask mask) {
    if (spriteMask == mask) return;
    spriteMask = mask;
    ChangeStencil();
}

// As in Sheet: of the picture that these shapes make. It is a new one where they are painted over what is there.
uint64_t Painter::Version() const {
    // Only if the first run clears the whole picture does the result depend on nothing but the
    // runs. Otherwise it depends on what was there before, and a new version makes sure that it is
    // painted.
    const bool coversAll =
        !runs.empty() && runs[0].clearColor && runs[0].look.clip == std::array<int, 4>{0, 0, width, height};
    if (!coversAll) return Sheet::NewVersion();
    const auto versionOf = [](const Sheet* sheet) { return sheet ? sheet->version : 0; };
    Digest all;
    // The same shapes at another scale give other pixels.
    const Vector2 scale = RenderScale::Current();
    all.Add(&scale, 1);
    all.Add(corners.data(), cornersUsed);
    all.Add(indices.data(), indicesUsed);
    all.Add(values.data(), values.size());
    for (const Sheet* sheet : sheets) all.Add({versionOf(sheet)});
    // Sheets go in by their versions, not their addresses, so that a sheet with new content makes
    // a new sum although the shapes are the same.
    for (const Run& run : runs) {
        const Look& its = run.look;
        all.Add({run.firstIndex, run.count, versionOf(its.sheet), reinterpret_cast<uintptr_t>(its.shader), its.values,
                 its.moreSheets, static_cast<uint64_t>(its.stencil), its.stencilValue, run.clearColor.has_value()});
        all.Add(&its.clip, 1);
        all.Add(&its.fade, 1);
        if (run.clearColor) all.Add(&*run.clearColor, 1);
    }
    return all.Sum();
}

void Painter::Send() {
    // Done once, at the first picture. The vertex array remembers the layout of a corner and which
    // index buffer belongs to it.
    if (!vertexArray) {
        glGenVertexArrays(1, &vertexArray);
        glGenBuffers(1, &cornerBuffer);
        glGenBuffers(1, &indexBuffer);
        glBindVertexArray(vertexArray);
        glBindBuffer(GL_ARRAY_BUFFER, cornerBuffer);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
        const auto part = [](CornerPart place, GLint count, GLenum type, size_t offset) {
            glEnableVertexAttribArray(place);
            // Whole numbers are scaled to 0..1, so 65535 in a share and 255 in a tint arrive as 1;
            // floats go through as they are.
            glVertexAttribPointer(place, count, type, type != GL_FLOAT, sizeof(Packed),
                                  reinterpret_cast<const void*>(offset));
        };
        part(CornerPosition, 2, GL_FLOAT, offsetof(Packed, position));
        part(CornerSheetPart, 2, GL_FLOAT, offsetof(Packed, part));
        part(CornerShare, 2, GL_UNSIGNED_SHORT, offsetof(Packed, share));
        part(CornerTint, 4, GL_UNSIGNED_BYTE, offsetof(Packed, tint));
    }
    glBindVertexArray(vertexArray);
    // Bound anew each time, since the vertex array does not remember this binding, unlike that of
    // the indices.
    glBindBuffer(GL_ARRAY_BUFFER, cornerBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(cornersUsed * sizeof(Packed)), corners.data(),
                 GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indicesUsed * sizeof(uint32_t)), indices.data(),
                 GL_STREAM_DRAW);
}

void Painter::End() {
    callsMade = trianglesDrawn = 0;
    if (!Screen::IsOpen()) return;
    Sheet::FreeDropped();
    const uint64_t version = Version();
    // Stores the new version and compares it with the one before; when they are equal, the picture
    // is already there and nothing is drawn. This comes before target may be replaced below, so
    // the window's version is kept with the Screen.
    if (version == std::exchange(target ? target->version : Screen::PaintedVersion(), version)) return;
    // First of all, for sending binds textures and frames of its own.
    for (const Run& run : runs)
        if (run.look.sheet) run.look.sheet->Send();
    for (Sheet* sheet : sheets)
        if (sheet) sheet->Send();

    if (!target) target = Screen::Target();
    if (target) target->Send();
    glBindFramebuffer(GL_FRAMEBUFFER, target ? target->names.frame : 0);
    // The scale applies only to what goes to the screen, directly or by way of its picture; other
    // sheets are painted pixel for pixel.
    const auto share = target == Screen::Target() ? RenderScale::Current() : Vector2::One;
    glViewport(0, 0, RoundToInt(width * share.x), RoundToInt(height * share.y));
    glEnable(GL_BLEND);
    // Colours come already multiplied by their opacity, so they are added as they are.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glEnable(GL_SCISSOR_TEST);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    if (std::any_of(runs.begin(), runs.end(), [](const Run& run) { return run.look.stencil != Stencil::None; })) {
        // Clearing obeys the scissor and the stencil mask, and the former picture may have left
        // both narrow.
        glDisable(GL_SCISSOR_TEST);
        glStencilMask(0xFF);
        glClear(GL_STENCIL_BUFFER_BIT);
        glEnable(GL_SCISSOR_TEST);
    }
    // A mask that no other follows need not be wiped away.
    for (auto run = runs.rbegin(); run != runs.rend(); ++run) {
        if (run->look.stencil == Stencil::DropMask) run->count = 0;
        // Walking back from the end, runs without a stencil are passed over; the first one that
        // marks or tests it still needs the wipes before it.
        if (run->look.stencil != Stencil::None && run->look.stencil != Stencil::DropMask) break;
    }
    Send();
    // Sheets have bound textures of their own by now, so the first run has to set both.
    usedProgram = usedTexture = 0;
    const Run* former = nullptr;
    for (const Run& run : runs) {
        Draw(run, former);
        former = &run;
    }
    glDisable(GL_STENCIL_TEST);
    // The last run may have been a mask with colours switched off, which would also stop later
    // clearing.
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glBindVertexArray(0);
}

// `former` is what the graphics card is set to, none at the start.
void Painter::Draw(const Run& run, const Run* former) {
    const Look& now = run.look;
    if (!former || former->look.clip != now.clip) {
        const auto share = target == Screen::Target() ? RenderScale::Current() : Vector2::One;
        // Pictures are painted upside down, so the clip is counted from the other edge: in a
        // height of 100, one 30 high from 10 on begins at row 60.
        const int row = target ? height - now.clip[1] - now.clip[3] : now.clip[1];
        const int x = RoundToInt(now.clip[0] * share.x), y = RoundToInt(row * share.y);
        // Size is the difference of rounded edges, so that neighbouring clips still meet at a
        // broken scale.
        glScissor(x, y, RoundToInt((now.clip[0] + now.clip[2]) * share.x) - x,
                  RoundToInt((row + now.clip[3]) * share.y) - y);
    }
    // After the scissor is set, which limits the clearing to the clip.
    if (run.clearColor) {
        const Color& c = *run.clearColor;
        glClearColor(c.r * c.a, c.g * c.a, c.b * c.a, c.a);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    // What is left are the runs that make or drop a mask; these write the stencil and no colour.
    const bool hidden =
        now.stencil != Stencil::None && now.stencil != Stencil::Masked && now.stencil != Stencil::BySpriteMask;
    if (!former || former->look.stencil != now.stencil || former->look.stencilValue != now.stencilValue) {
        struct Way {
            GLenum test;
            GLuint read;
            GLenum change;
            GLuint write;
        };
        // Looked up by the value of Stencil, so the rows must keep its order. When a mask is made,
        // shapes that overlap count once: the first raises the pixel, which then no longer equals
        // the depth. GL_LESS passes where the given value is below the stored one, so dropping a
        // mask lowers only pixels above the new depth.
        constexpr std::array<Way, 6> ways{{{GL_ALWAYS, 0, GL_KEEP, 0},
                                           {GL_EQUAL, maskCount, GL_INCR, maskCount},
                                           {GL_EQUAL, maskCount, GL_KEEP, 0},
                                           {GL_LESS, maskCount, GL_REPLACE, maskCount},
                                           {GL_ALWAYS, 0, GL_REPLACE, spriteMaskBit},
                                           {GL_EQUAL, spriteMaskBit, GL_KEEP, 0}}};
        const Way& way = ways[static_cast<size_t>(now.stencil)];
        if (now.stencil == Stencil::None) {
            glDisable(GL_STENCIL_TEST);
        } else {
            glEnable(GL_STENCIL_TEST);
        }
        glStencilFunc(way.test, now.stencilValue, way.read);
        glStencilOp(GL_KEEP, GL_KEEP, way.change);
        glStencilMask(way.write);
        const GLboolean seen = !hidden;
        glColorMask(seen, seen, seen, seen);
    }
    // Clears and dropped masks end here, but with clip and stencil already set, for the next run
    // compares its own with theirs.
    if (run.count == 0) return;

    const Programs& programs = Screen::ThePrograms();
    // A run that only marks the stencil uses the mask program, whatever shader its look names.
    const Program& program = hidden       ? programs.mask
                             : now.shader ? programs.Of(now.shader)
                             : now.sheet  ? programs.picture
                                          : programs.plain;
    const bool isOther = program.id != usedProgram;
    if (isOther) {
        usedProgram = program.id;
        glUseProgram(program.id);
        // Pictures drawn into are mirrored, so that their top row comes first, as in every other sheet.
        const float up = target ? -1.0f : 1.0f;
        // A factor and an offset that bring pixels to -1..1: for a width of 200, x 0 goes to -1
        // and 200 to 1. For a sheet the signs of y turn, so 0 lands at the top end.
        glUniform4f(program.scale, 2.0f / width, up * 2 / height, -1, -up);
    }
    if (isOther || former->look.fade != now.fade)
        glUniform3f(program.fade, now.fade.share, now.fade.slope.x, now.fade.slope.y);
    if (now.shader && program.values >= 0)
        glUniform4fv(program.values, static_cast<GLsizei>(now.shader->Properties().size()), &values[now.values].x);
    // The shader's textures take the units from 1 on, as 0 belongs to the sheet. Unit 0 is made
    // active again, because the binding below relies on it.
    for (int i = 0; now.shader && i < now.shader->TextureCount(); ++i) {
        const Sheet* sheet = sheets[now.moreSheets + static_cast<size_t>(i)];
        glActiveTexture(GL_TEXTURE1 + static_cast<GLenum>(i));
        glBindTexture(GL_TEXTURE_2D, sheet && sheet->names.texture ? sheet->names.texture : programs.white);
        glActiveTexture(GL_TEXTURE0);
    }
    // A white texture takes the place of a sheet that is not set or has none yet.
    const unsigned texture = now.sheet && now.sheet->names.texture ? now.sheet->names.texture : programs.white;
    if (texture != usedTexture) glBindTexture(GL_TEXTURE_2D, usedTexture = texture);

    // With an index buffer bound, the last argument is an offset in bytes into it.
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(run.count), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(run.firstIndex * sizeof(uint32_t)));
    ++callsMade;
    trianglesDrawn += static_cast<int>(run.count / 3);
}

}  // namespace engine
