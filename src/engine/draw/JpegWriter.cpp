/*
 * Compresses a picture into memory with libjpeg, row by row, and returns the bytes as a string,
 * which stays empty when the library reports an error.
 */
#include "engine/draw/JpegWriter.h"

#include <csetjmp>
#include <cstdio>
#include <cstdlib>
// It needs <cstdio> before it.
#include <jpeglib.h>

namespace engine {
namespace {

// libjpeg reports faults by a call that must not return.
struct JpegWriting {
    // Must stay the first member: the error handler casts its address back to the whole struct.
    jpeg_error_mgr faults;
    std::jmp_buf back;
    jpeg_compress_struct jpeg;
    unsigned char* bytes;
    unsigned long size;
};

bool Compress(const Picture& picture, int quality, JpegWriting& writing) {
    auto& jpeg = writing.jpeg;
    jpeg.err = jpeg_std_error(&writing.faults);
    writing.faults.error_exit = [](j_common_ptr failed) {
        std::longjmp(reinterpret_cast<JpegWriting*>(failed->err)->back, 1);
    };
    // Set before the first library call that can fail, as the handler jumps back to here.
    if (setjmp(writing.back)) return false;
    jpeg_create_compress(&jpeg);
    // Given no buffer, libjpeg allocates one itself, which the caller has to free.
    jpeg_mem_dest(&jpeg, &writing.bytes, &writing.size);
    jpeg.image_width = JDIMENSION(picture.width);
    jpeg.image_height = JDIMENSION(picture.height);
    jpeg.input_components = 4;
    // Four bytes a pixel, of which the fourth is skipped.
    jpeg.in_color_space = JCS_EXT_RGBX;
    jpeg_set_defaults(&jpeg);
    jpeg_set_quality(&jpeg, quality, TRUE);
    jpeg_start_compress(&jpeg, TRUE);
    while (jpeg.next_scanline < jpeg.image_height) {
        auto* row = const_cast<uint8_t*>(picture.Row(int(jpeg.next_scanline)));
        jpeg_write_scanlines(&jpeg, &row, 1);
    }
    jpeg_finish_compress(&jpeg);
    return true;
}

}  // namespace

std::string WriteJpeg(const Picture& picture, int quality) {
    JpegWriting writing{};
    std::string file;
    if (picture && Compress(picture, quality, writing)) file.assign(writing.bytes, writing.bytes + writing.size);
    // Works even if nothing was begun, for the struct starts out zeroed.
    jpeg_destroy_compress(&writing.jpeg);
    std::free(writing.bytes);
    return file;
}

}  // namespace engine
