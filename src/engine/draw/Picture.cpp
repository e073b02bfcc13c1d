/*
 * Turns the bytes of PNG and JPEG files into rows of red, green, blue and alpha with the colours
 * multiplied by alpha, and turns such rows back into PNG. ReadPicture picks the decoder by the
 * first bytes; each decoder checks the size with Fits before it allocates the picture. Both
 * libraries report faults by jumping back to a setjmp, so the functions that call them only free
 * the library's structures there and return false, and their callers turn that into an empty
 * result.
 */
#include "engine/draw/Picture.h"

#include <png.h>

#include <csetjmp>
#include <cstdio>  // before jpeglib.h, which wants FILE

#include <jerror.h>
#include <jpeglib.h>

namespace engine {

namespace {

// A bound on the area that holds beside the one on the sides: with a largestSide of 8192, 8192 x
// 2048 still passes and 8192 x 2049 does not.
constexpr int64_t mostPixels = 4096 * 4096;

// Divides the product by 255 with rounding but without a division, for factors of 0..255. 128 and
// 128: 16384 + 128 = 16512, plus 64 is 16576, shifted 64; 255 and 255 give 255 again, so full
// alpha changes nothing.
uint8_t Multiply(int a, int b) {
    const int product = a * b + 128;
    return static_cast<uint8_t>((product + (product >> 8)) >> 8);
}

void MultiplyByAlpha(std::vector<uint8_t>& pixels) {
    for (size_t i = 0; i < pixels.size(); i += 4) {
        const int alpha = pixels[i + 3];
        if (alpha == 255) continue;
        for (int c = 0; c < 3; ++c) pixels[i + c] = Multiply(pixels[i + c], alpha);
    }
}

// Takes 64 bits, so that neither the unsigned sizes of the libraries nor their product can
// overflow before they are compared.
bool Fits(int64_t width, int64_t height, int largestSide) {
    return width > 0 && height > 0 && width <= largestSide && height <= largestSide && width * height <= mostPixels;
}

// With the full interface: libpng's simple one scrambles interlaced files of 16 bits, and takes those without a gamma
// for linear. Everything that owns memory belongs to the caller: a jump back runs no destructors.
bool ReadPng(std::string_view& rest, int largestSide, Picture& picture) {
    const auto ignore = [](png_structp, png_const_charp) {};
    // Stands in the place of the error handler, which must not return; warnings go to `ignore` and
    // reading continues.
    const auto leave = [](png_structp self, png_const_charp) { png_longjmp(self, 1); };
    png_structp png = png_create_read_struct(PNG_LIBPNG_VER_STRING, nullptr, leave, ignore);
    png_infop info = png ? png_create_info_struct(png) : nullptr;
    // Faults in any call below land here a second time. `png` and `info` are not assigned after
    // this point, so they still hold what must be freed.
    if (!info || setjmp(png_jmpbuf(png))) {
        png_destroy_read_struct(&png, &info, nullptr);
        return false;
    }
    // Takes from the front of the caller's view. Asking for more than is left is a fault, so a
    // file that was cut off ends at the setjmp.
    png_set_read_fn(png, &rest, [](png_structp self, png_bytep data, size_t size) {
        auto& left = *static_cast<std::string_view*>(png_get_io_ptr(self));
        if (size > left.size()) png_error(self, "cut short");
        std::copy_n(left.data(), size, data);
        left.remove_prefix(size);
    });
    png_set_keep_unknown_chunks(png, PNG_HANDLE_CHUNK_NEVER, nullptr, -1);  // packed texts could fill the memory
    // Those two are needed again after the line above, since they tell how the colours are to be
    // converted. Each name in the list takes five bytes, four letters and a zero; the last zero is
    // the literal's own.
    png_set_keep_unknown_chunks(png, PNG_HANDLE_CHUNK_AS_DEFAULT, reinterpret_cast<png_const_bytep>("gAMA\0sRGB"), 2);
    png_read_info(png, info);
    const auto width = png_get_image_width(png, info), height = png_get_image_height(png, info);
    if (!Fits(width, height, largestSide)) png_error(png, "too large");
    // From here to png_read_update_info each kind of file is brought to four bytes a pixel, which
    // is what Row counts on: palettes and small greys are widened, 16 bits become 8, grey becomes
    // three colours, and missing alpha is filled with 255.
    png_set_expand(png);
    png_set_scale_16(png);
    png_set_gray_to_rgb(png);
    png_set_add_alpha(png, 255, PNG_FILLER_AFTER);
    // Keeps alpha apart from the colours and asks for sRGB; files that name no gamma are taken to
    // be sRGB already.
    png_set_alpha_mode(png, PNG_ALPHA_PNG, PNG_DEFAULT_sRGB);
    const int passes = png_set_interlace_handling(png);
    png_read_update_info(png, info);
    picture = Picture(static_cast<int>(width), static_cast<int>(height));
    // Interlaced files need seven passes, others one. Each pass adds pixels to the same rows, so
    // these must keep what the earlier passes left.
    for (int pass = 0; pass < passes; ++pass)
        for (int y = 0; y < picture.height; ++y) png_read_row(png, picture.Row(y), nullptr);
    png_destroy_read_struct(&png, &info, nullptr);
    MultiplyByAlpha(picture.pixels);
    return true;
}

// libjpeg reports faults by a call that must not return.
struct JpegFaults {
    // Must stay the first member: LeaveJpeg gets a pointer to it and casts that to the whole
    // struct.
    jpeg_error_mgr manager;
    std::jmp_buf back;
};

void LeaveJpeg(j_common_ptr jpeg) { std::longjmp(reinterpret_cast<JpegFaults*>(jpeg->err)->back, 1); }

// Half a cover is worse than none, which is asked for anew; other warnings are harmless.
void WarnOfJpeg(j_common_ptr jpeg, int level) {
    if (level < 0 && jpeg->err->msg_code == JWRN_JPEG_EOF) LeaveJpeg(jpeg);
}

// A small file can ask for thousands of passes over a large picture.
void BoundJpegPasses(j_common_ptr jpeg) {
    if (reinterpret_cast<j_decompress_ptr>(jpeg)->input_scan_number > 100) LeaveJpeg(jpeg);
}

// Everything that owns memory belongs to the caller: a jump back runs no destructors.
bool ReadJpeg(std::string_view bytes, int largestSide, Picture& picture) {
    // Zeroed, because the jump may come before jpeg_create_decompress has set up anything, and
    // jpeg_destroy_decompress must then find nothing to free.
    jpeg_decompress_struct jpeg = {};
    JpegFaults faults = {};
    jpeg_progress_mgr progress = {};
    jpeg.err = jpeg_std_error(&faults.manager);
    faults.manager.error_exit = LeaveJpeg;
    faults.manager.emit_message = WarnOfJpeg;
    progress.progress_monitor = BoundJpegPasses;
    if (setjmp(faults.back)) {
        jpeg_destroy_decompress(&jpeg);
        return false;
    }
    jpeg_create_decompress(&jpeg);
    // Only after the creation, which clears the struct except for a few fields such as `err`.
    jpeg.progress = &progress;
    jpeg.mem->max_memory_to_use = 256 << 20;
    jpeg_mem_src(&jpeg, reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size());
    jpeg_read_header(&jpeg, TRUE);
    if (!Fits(jpeg.image_width, jpeg.image_height, largestSide)) LeaveJpeg(reinterpret_cast<j_common_ptr>(&jpeg));

    // The library turns YCCK into CMYK but neither into RGB, so these are converted by hand below.
    // Both outputs have four bytes a pixel and fill the same rows.
    const bool printed = jpeg.jpeg_color_space == JCS_CMYK || jpeg.jpeg_color_space == JCS_YCCK;
    jpeg.out_color_space = printed ? JCS_CMYK : JCS_EXT_RGBA;
    jpeg_start_decompress(&jpeg);
    picture = Picture(static_cast<int>(jpeg.output_width), static_cast<int>(jpeg.output_height));
    while (jpeg.output_scanline < jpeg.output_height) {
        uint8_t* row = picture.Row(static_cast<int>(jpeg.output_scanline));
        jpeg_read_scanlines(&jpeg, &row, 1);
    }
    if (printed) {  // stored inverted, as all programs that write such files do
        for (size_t i = 0; i < picture.pixels.size(); i += 4) {
            // As 255 means no ink here, a colour is its own byte times the black one: 200 and 128
            // give 100. The fourth byte is needed for all three, and only then becomes alpha.
            for (int c = 0; c < 3; ++c) picture.pixels[i + c] = Multiply(picture.pixels[i + c], picture.pixels[i + 3]);
            picture.pixels[i + 3] = 255;
        }
    }
    // Reads on to the end marker, so a fault met there still gives no picture.
    jpeg_finish_decompress(&jpeg);
    jpeg_destroy_decompress(&jpeg);
    return true;
}

// The row and the bytes come from the caller, as a jump back would skip their destructors.
bool WritePng(const Picture& picture, std::vector<uint8_t>& row, std::string& bytes) {
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    png_infop info = png ? png_create_info_struct(png) : nullptr;
    if (!info || setjmp(png_jmpbuf(png))) {
        png_destroy_write_struct(&png, &info);
        return false;
    }
    png_set_write_fn(
        png, &bytes,
        [](png_structp self, png_bytep data, size_t size) {
            static_cast<std::string*>(png_get_io_ptr(self))->append(reinterpret_cast<const char*>(data), size);
        },
        nullptr);
    // Twenty times as fast as the best compression, and hardly larger.
    png_set_compression_level(png, 1);
    png_set_filter(png, 0, PNG_FILTER_SUB);
    png_set_IHDR(png, info, static_cast<png_uint_32>(picture.width), static_cast<png_uint_32>(picture.height), 8,
                 PNG_COLOR_TYPE_RGBA, PNG_INTERLACE_NONE, PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
    png_write_info(png, info);
    for (int y = 0; y < picture.height; ++y) {
        const uint8_t* from = picture.Row(y);
        for (size_t i = 0; i < row.size(); i += 4) {
            const int alpha = from[i + 3];
            for (size_t c = i; c < i + 3; ++c)
                row[c] = alpha ? static_cast<uint8_t>(std::min(255, (from[c] * 255 + alpha / 2) / alpha)) : 0;
            row[i + 3] = static_cast<uint8_t>(alpha);
        }
        png_write_row(png, row.data());
    }
    png_write_end(png, info);
    png_destroy_write_struct(&png, &info);
    return true;
}

}  // namespace

Picture::Picture(int width, int height)
    : width(width), height(height), pixels(static_cast<size_t>(width) * static_cast<size_t>(height) * 4) {}

Color Picture::At(int x, int y) const {
    if (x < 0 || y < 0 || x >= width || y >= height) return {0, 0, 0, 0};
    const uint8_t* pixel = Row(height - 1 - y) + x * 4;
    const float alpha = pixel[3];
    if (alpha == 0) return {0, 0, 0, 0};
    return {pixel[0] / alpha, pixel[1] / alpha, pixel[2] / alpha, alpha / 255};
}

Picture ReadPicture(std::string_view bytes, int largestSide) {
    Picture picture;
    // A decoder may have sized the picture before it failed, so a fresh one is returned instead of
    // half-filled rows.
    if (bytes.starts_with("\x89PNG")) return ReadPng(bytes, largestSide, picture) ? std::move(picture) : Picture();
    if (bytes.starts_with("\xFF\xD8") && !ReadJpeg(bytes, largestSide, picture)) return {};
    return picture;
}

std::string WritePng(const Picture& picture) {
    std::string bytes;
    std::vector<uint8_t> row(static_cast<size_t>(picture.width) * 4);
    if (!picture || !WritePng(picture, row, bytes)) return {};
    return bytes;
}

}  // namespace engine
