/*
 * Turns SVG text into texels with librsvg and cairo, and reads and writes files for the rest of
 * the tool. A Drawing parses and checks its text when made, so Bake can count on a valid handle
 * and a size above 0. Pixels hold red, green, blue, alpha by the byte, while cairo packs a texel
 * into one 32-bit number: Bake unpacks these, and WritePng packs them again before cairo encodes
 * the file.
 */
#include "Drawing.h"

#include <cairo.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <regex>
#include <set>
#include <sstream>

namespace pictures {
namespace {

std::string Place(const std::string& file, const std::string& text, size_t position) {
    return file + ":" + std::to_string(1 + std::count(text.begin(), text.begin() + static_cast<long>(position), '\n'));
}

// Blanked out, comments can't hide or fake a name, and lines keep their numbers.
std::string WithoutComments(std::string text) {
    for (size_t from = 0; (from = text.find("<!--", from)) != text.npos;) {
        // A comment that is never closed is blanked to the end of the text. The closing mark
        // itself stays, which neither pattern below can match.
        const size_t end = std::min(text.find("-->", from), text.size());
        std::replace_if(
            text.begin() + static_cast<long>(from), text.begin() + static_cast<long>(end),
            [](char c) { return c != '\n'; }, ' ');
        from = end;
    }
    return text;
}

void CheckReferences(const std::string& file, const std::string& source) {
    const std::string text = WithoutComments(source);
    static const std::regex name(R"re(\sid\s*=\s*["']([^"']*)["'])re");
    // The first group holds the target of url(...), the second that of href, with or without a
    // prefix such as xlink. Only one of them matches at a time.
    static const std::regex reference(R"re(url\(\s*["']?([^)"']*)["']?\s*\)|href\s*=\s*["']([^"']*)["'])re");
    const std::sregex_iterator end;

    // All names are gathered before the first reference is looked up, since a drawing may use an
    // element above the place that defines it.
    std::set<std::string> names;
    for (std::sregex_iterator i(text.begin(), text.end(), name); i != end; ++i)
        if (!names.insert((*i)[1]).second)
            throw Fault(Place(file, text, static_cast<size_t>(i->position())) + ": two elements are called \"" +
                        (*i)[1].str() + "\"");
    for (std::sregex_iterator i(text.begin(), text.end(), reference); i != end; ++i) {
        const std::string target = (*i)[1].matched ? (*i)[1] : (*i)[2];
        const std::string place = Place(file, text, static_cast<size_t>(i->position()));
        // Data embedded in the drawing needs no name to point to.
        if (target.starts_with("data:")) continue;
        if (!target.starts_with("#")) throw Fault(place + ": \"" + target + "\" lies outside of this file");
        if (!names.contains(target.substr(1)))
            throw Fault(place + ": nothing here is called \"" + target.substr(1) + "\"");
    }
}

// Takes over the error: the message is copied into the fault before the error is freed. Null is
// allowed and gives the general message.
Fault Failed(const std::string& file, GError* error) {
    Fault fault(file + ": " + (error ? error->message : "can't be drawn"));
    g_clear_error(&error);
    return fault;
}

}  // namespace

struct Drawing::Source {
    RsvgHandle* handle = nullptr;
    ~Source() {
        if (handle) g_object_unref(handle);
    }
};

// Stands here because unique_ptr can only delete a Source whose definition is known, and the
// header merely declares it.
Drawing::~Drawing() = default;

Drawing::Drawing(std::string name, const std::string& text)
    : source(std::make_unique<Source>()), file(std::move(name)) {
    GError* error = nullptr;
    // Parsing comes first, so broken XML is told by the parser and not as a missing name. If a
    // later check throws, the member `source` still releases the handle.
    source->handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error);
    if (!source->handle) throw Failed(file, error);
    CheckReferences(file, text);
    if (!rsvg_handle_get_intrinsic_size_in_pixels(source->handle, &width, &height) || width <= 0 || height <= 0)
        throw Fault(file + ":1: the drawing needs a width and a height in pixels");
}

Pixels Drawing::Bake(int texelsWide, int texelsHigh, const std::string& color) {
    GError* error = nullptr;
    // Set on the root element, from which the elements inside inherit it.
    const std::string style = "svg { color: " + color + "; }";
    if (!rsvg_handle_set_stylesheet(source->handle, reinterpret_cast<const guint8*>(style.data()), style.size(),
                                    &error))
        throw Failed(file, error);

    const std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface(
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, texelsWide, texelsHigh), cairo_surface_destroy);
    const std::unique_ptr<cairo_t, decltype(&cairo_destroy)> context(cairo_create(surface.get()), cairo_destroy);
    // Each direction has its own factor, so the drawing is stretched to the texels asked for: 10
    // pixels on 5 texels give 0.5. The viewport below can thus stay in the drawing's own pixels.
    cairo_scale(context.get(), texelsWide / width, texelsHigh / height);
    const RsvgRectangle whole{0, 0, width, height};
    if (!rsvg_handle_render_document(source->handle, context.get(), &whole, &error)) throw Failed(file, error);
    cairo_surface_flush(surface.get());

    Pixels pixels{texelsWide, texelsHigh, std::vector<uint8_t>(static_cast<size_t>(texelsWide) * texelsHigh * 4)};
    const unsigned char* data = cairo_image_surface_get_data(surface.get());
    const int stride = cairo_image_surface_get_stride(surface.get());
    for (int y = 0; y < texelsHigh; ++y) {
        // Rows are found by the stride, which cairo may make longer than the texels need.
        const auto* row = reinterpret_cast<const uint32_t*>(data + static_cast<ptrdiff_t>(y) * stride);
        for (int x = 0; x < texelsWide; ++x) {
            uint8_t* out = pixels.At(x, y);
            // Cairo keeps alpha in the highest byte of a number in the machine's own byte order,
            // so shifts are right on any machine where picking bytes would not be. Colours are
            // already multiplied by alpha.
            out[0] = static_cast<uint8_t>(row[x] >> 16);
            out[1] = static_cast<uint8_t>(row[x] >> 8);
            out[2] = static_cast<uint8_t>(row[x]);
            out[3] = static_cast<uint8_t>(row[x] >> 24);
        }
    }
    return pixels;
}

std::string ReadFile(const std::string& path) {
    std::ifstream in(path, std::ios::binary);
    if (!in) throw Fault(path + ": can't be read");
    std::ostringstream text;
    text << in.rdbuf();
    return std::move(text).str();
}

void WriteFile(const std::string& path, const void* data, size_t size) {
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    const std::string temporary = path + ".new";
    {
        std::ofstream out(temporary, std::ios::binary);
        out.write(static_cast<const char*>(data), static_cast<std::streamsize>(size));
        // Closing writes out what is still buffered, so a full disk may show only now. The check
        // below must follow it, and also catches a file that couldn't be opened.
        out.close();
        if (!out) throw Fault(temporary + ": can't be written");
    }
    std::filesystem::rename(temporary, path);
}

void WritePng(const std::string& path, const Pixels& pixels) {
    const std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface(
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, pixels.width, pixels.height), cairo_surface_destroy);
    unsigned char* data = cairo_image_surface_get_data(surface.get());
    const int stride = cairo_image_surface_get_stride(surface.get());
    for (int y = 0; y < pixels.height; ++y) {
        auto* row = reinterpret_cast<uint32_t*>(data + static_cast<ptrdiff_t>(y) * stride);
        for (int x = 0; x < pixels.width; ++x) {
            const uint8_t* in = pixels.At(x, y);
            row[x] = uint32_t{in[3]} << 24 | uint32_t{in[0]} << 16 | uint32_t{in[1]} << 8 | in[2];
        }
    }
    // Cairo has to be told that the texels were changed without its drawing calls.
    cairo_surface_mark_dirty(surface.get());
    // The PNG is gathered in memory, so that it reaches the disk through WriteFile, with its
    // folders made and its temporary name.
    std::string png;
    const auto append = [](void* to, const unsigned char* bytes, unsigned length) {
        static_cast<std::string*>(to)->append(reinterpret_cast<const char*>(bytes), length);
        return CAIRO_STATUS_SUCCESS;
    };
    if (cairo_surface_write_to_png_stream(surface.get(), append, &png) != CAIRO_STATUS_SUCCESS)
        throw Fault(path + ": can't be written");
    WriteFile(path, png.data(), png.size());
}

}  // namespace pictures
