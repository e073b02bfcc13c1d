#include "engine/draw/Painter.h"

#include "engine/draw/ProgramsPrivate.h"
#include "engine/draw/Screen.h"

namespace engine {

namespace {

constexpr int mostMasks = 7;
constexpr uint8_t spriteMaskBit = 0x80;

uint16_t Share(float value) { return static_cast<uint16_t>(Clamp01(value) * 65535 + 0.5f); }

}  // namespace

Tint::Tint(Color color) {
    const float alpha = Clamp01(color.a);
    const auto byte = [](float value) { return static_cast<uint32_t>(Clamp01(value) * 255 + 0.5f); };
    bytes = byte(color.r * alpha) | byte(color.g * alpha) << 8 | byte(color.b * alpha) << 16 | byte(alpha) << 24;
}

Painter::Painter() = default;

Painter::~Painter() {
    if (!vertexArray || !Screen::IsOpen()) return;
    glDeleteVertexArrays(1, &vertexArray);
    glDeleteBuffers(1, &cornerBuffer);
    glDeleteBuffers(1, &indexBuffer);
}

void Painter::Begin(int width, int height) { Begin(width, height, nullptr); }
void Painter::Begin(Sheet& target) { Begin(target.Width(), target.Height(), &target); }

void Painter::Begin(int newWidth, int newHeight, Sheet* newTarget) {
    width = newWidth;
    height = newHeight;
    target = newTarget;
    cornersUsed = indicesUsed = 0;
    runs.clear();
    values.clear();
    sheets.clear();
    clips.clear();
    look = {};
    masks = 0;
    makingMask = makingSpriteMasks = outsideMask = false;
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
        const bool same = std::equal(newValues.begin(), newValues.end(), values.begin() + look.values) &&
                          std::equal(newSheets.begin(), newSheets.end(), sheets.begin() + look.moreSheets);
        if (same) return;
    }
    look.shader = shader;
    look.values = static_cast<uint32_t>(values.size());
    look.moreSheets = static_cast<uint32_t>(sheets.size());
    lookChanged = true;
    if (!shader) return;
    values.insert(values.end(), newValues.begin(), newValues.end());
    values.resize(look.values + shader->Properties().size());
    sheets.insert(sheets.end(), newSheets.begin(), newSheets.end());
    sheets.resize(look.moreSheets + static_cast<size_t>(shader->TextureCount()));
}

Painter::Packed* Painter::Room(size_t newCorners, size_t newIndices) {
    if (lookChanged) {
        lookChanged = false;
        if (runs.empty() || runs.back().wipedBits || runs.back().clearColor || runs.back().look != look)
            runs.push_back({.look = look, .firstIndex = static_cast<uint32_t>(indicesUsed)});
    }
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
    const auto first = static_cast<uint32_t>(cornersUsed);
    Packed* corner = Room(4, 6);
    const Vector2 lowerLeft = place.Point(rect.Min()), right = place.x * rect.width, up = place.y * rect.height;
    const uint16_t left = Share(share.x), low = Share(share.y);
    const uint16_t far = Share(share.x + share.width), high = Share(share.y + share.height);
    const float partRight = part.x + part.width, partBottom = part.y + part.height;
    corner[0] = {lowerLeft, {part.x, partBottom}, {left, low}, tint.bytes};
    corner[1] = {lowerLeft + right, {partRight, partBottom}, {far, low}, tint.bytes};
    corner[2] = {lowerLeft + right + up, {partRight, part.y}, {far, high}, tint.bytes};
    corner[3] = {lowerLeft + up, {part.x, part.y}, {left, high}, tint.bytes};
    uint32_t* index = &indices[indicesUsed - 6];
    index[0] = first;
    index[1] = first + 1;
    index[2] = first + 2;
    index[3] = first + 2;
    index[4] = first + 3;
    index[5] = first;
}

void Painter::Triangles(std::span<const Corner> newCorners, std::span<const uint32_t> newIndices) {
    if (newCorners.empty() || newIndices.empty()) return;
    const auto first = static_cast<uint32_t>(cornersUsed);
    Packed* packed = Room(newCorners.size(), newIndices.size());
    for (const Corner& corner : newCorners)
        *packed++ = {corner.position, corner.part, {Share(corner.share.x), Share(corner.share.y)}, corner.tint.bytes};
    uint32_t* index = &indices[indicesUsed - newIndices.size()];
    for (const uint32_t each : newIndices) {
        assert(each < newCorners.size());
        *index++ = first + each;
    }
}

void Painter::PushClip(const Rect& area) {
    clips.push_back(clips.empty() ? area : clips.back().Intersection(area));
    ChangeClip();
}

void Painter::PopClip() {
    if (clips.size() < 2) return;  // the whole picture stays
    clips.pop_back();
    ChangeClip();
}

void Painter::ChangeClip() {
    const Vector2 low = clips.back().Min(), high = clips.back().Max();
    const int left = RoundToInt(low.x), bottom = RoundToInt(low.y);
    look.clip = {left, bottom, RoundToInt(high.x) - left, RoundToInt(high.y) - bottom};
    lookChanged = true;
}

void Painter::Clear(Color color) {
    runs.push_back({.look = look, .clearColor = color});
    lookChanged = true;
}

void Painter::Wipe(uint8_t stencilBits) {
    runs.push_back({.look = look, .wipedBits = stencilBits});
    lookChanged = true;
}

// Each mask within masks has a bit of the stencil of its own, so that it goes by wiping that bit.
void Painter::ChangeStencil() {
    const auto all = static_cast<uint8_t>((1 << std::min(masks, mostMasks)) - 1);
    Stencil& stencil = look.stencil;
    stencil = {.read = all, .value = all, .write = 0};
    if (makingSpriteMasks) {
        stencil.value |= spriteMaskBit;
        stencil.write = spriteMaskBit;
    } else if (makingMask) {
        stencil.write = masks < mostMasks ? static_cast<uint8_t>(1 << masks) : 0;
        stencil.value |= stencil.write;
    } else {
        if (outsideMask) stencil.value &= static_cast<uint8_t>(all >> 1);
        if (spriteMask != SpriteMask::Ignore) stencil.read |= spriteMaskBit;
        if (spriteMask == SpriteMask::Inside) stencil.value |= spriteMaskBit;
    }
    lookChanged = true;
}

void Painter::BeginMask() {
    makingMask = true;
    ChangeStencil();
}

void Painter::EndMask() {
    makingMask = false;
    ++masks;
    ChangeStencil();
}

void Painter::DropMask() {
    if (masks == 0) return;
    --masks;
    outsideMask = false;
    if (masks < mostMasks) Wipe(static_cast<uint8_t>(1 << masks));
    ChangeStencil();
}

void Painter::ShowOutsideMask(bool outside) {
    outsideMask = outside;
    ChangeStencil();
}

void Painter::BeginSpriteMasks() {
    Wipe(spriteMaskBit);
    makingSpriteMasks = true;
    ChangeStencil();
}

void Painter::EndSpriteMasks() {
    makingSpriteMasks = false;
    ChangeStencil();
}

void Painter::UseSpriteMask(SpriteMask mask) {
    if (spriteMask == mask) return;
    spriteMask = mask;
    ChangeStencil();
}

void Painter::Send() {
    if (!vertexArray) {
        glGenVertexArrays(1, &vertexArray);
        glGenBuffers(1, &cornerBuffer);
        glGenBuffers(1, &indexBuffer);
        glBindVertexArray(vertexArray);
        glBindBuffer(GL_ARRAY_BUFFER, cornerBuffer);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
        const auto part = [](CornerPart place, GLint count, GLenum type, size_t offset) {
            glEnableVertexAttribArray(place);
            glVertexAttribPointer(place, count, type, type != GL_FLOAT, sizeof(Packed),
                                  reinterpret_cast<const void*>(offset));
        };
        part(CornerPosition, 2, GL_FLOAT, offsetof(Packed, position));
        part(CornerSheetPart, 2, GL_FLOAT, offsetof(Packed, part));
        part(CornerShare, 2, GL_UNSIGNED_SHORT, offsetof(Packed, share));
        part(CornerTint, 4, GL_UNSIGNED_BYTE, offsetof(Packed, tint));
    }
    glBindVertexArray(vertexArray);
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
    // First of all, for sending binds textures and frames of its own.
    for (const Run& run : runs)
        if (run.look.sheet) run.look.sheet->Send();
    for (Sheet* sheet : sheets)
        if (sheet) sheet->Send();

    if (!target) target = Screen::Target();
    if (target) target->Send();
    glBindFramebuffer(GL_FRAMEBUFFER, target ? target->names.frame : 0);
    glViewport(0, 0, width, height);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glEnable(GL_SCISSOR_TEST);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    if (std::any_of(runs.begin(), runs.end(), [](const Run& run) { return run.look.stencil != Stencil(); })) {
        glDisable(GL_SCISSOR_TEST);
        glStencilMask(0xFF);
        glClear(GL_STENCIL_BUFFER_BIT);
        glEnable(GL_SCISSOR_TEST);
    }
    Send();
    usedProgram = usedTexture = 0;
    const Run* former = nullptr;
    for (const Run& run : runs) {
        Draw(run, former);
        former = &run;
    }
    glDisable(GL_STENCIL_TEST);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glBindVertexArray(0);
}

// `former` is what the graphics card is set to, none at the start.
void Painter::Draw(const Run& run, const Run* former) {
    const Look& now = run.look;
    if (!former || former->look.clip != now.clip)
        glScissor(now.clip[0], target ? height - now.clip[1] - now.clip[3] : now.clip[1], now.clip[2], now.clip[3]);
    if (run.clearColor) {
        const Color& c = *run.clearColor;
        glClearColor(c.r * c.a, c.g * c.a, c.b * c.a, c.a);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    if (run.wipedBits) {
        glStencilMask(run.wipedBits);
        glClear(GL_STENCIL_BUFFER_BIT);
        glStencilMask(now.stencil.write);
    }
    if (!former || former->look.stencil != now.stencil) {
        if (now.stencil == Stencil()) {
            glDisable(GL_STENCIL_TEST);
        } else {
            glEnable(GL_STENCIL_TEST);
            glStencilFunc(GL_EQUAL, now.stencil.value, now.stencil.read);
            glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
            glStencilMask(now.stencil.write);
        }
        const GLboolean seen = now.stencil.write == 0;
        glColorMask(seen, seen, seen, seen);
    }
    if (run.count == 0) return;

    const Programs& programs = Screen::ThePrograms();
    const Program& program = now.stencil.write ? programs.mask
                             : now.shader      ? programs.Of(now.shader)
                             : now.sheet       ? programs.picture
                                               : programs.plain;
    if (program.id != usedProgram) {
        usedProgram = program.id;
        glUseProgram(program.id);
        // Pictures drawn into are mirrored, so that their top row comes first, as in every other sheet.
        const float up = target ? -1.0f : 1.0f;
        glUniform4f(program.scale, 2.0f / width, up * 2 / height, -1, -up);
    }
    if (now.shader && program.values >= 0)
        glUniform4fv(program.values, static_cast<GLsizei>(now.shader->Properties().size()), &values[now.values].x);
    for (int i = 0; now.shader && i < now.shader->TextureCount(); ++i) {
        const Sheet* sheet = sheets[now.moreSheets + static_cast<size_t>(i)];
        glActiveTexture(GL_TEXTURE1 + static_cast<GLenum>(i));
        glBindTexture(GL_TEXTURE_2D, sheet && sheet->names.texture ? sheet->names.texture : programs.white);
        glActiveTexture(GL_TEXTURE0);
    }
    const unsigned texture = now.sheet && now.sheet->names.texture ? now.sheet->names.texture : programs.white;
    if (texture != usedTexture) glBindTexture(GL_TEXTURE_2D, usedTexture = texture);

    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(run.count), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(run.firstIndex * sizeof(uint32_t)));
    ++callsMade;
    trianglesDrawn += static_cast<int>(run.count / 3);
}

}  // namespace engine
