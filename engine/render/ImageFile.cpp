/*
 * Tells picture files apart by their first bytes, decodes them into 32-bit pixels and writes
 * pixels as PNG. Callers first take the size from ReadSize, which also limits it, and then pass
 * that same width and height to Decode, which makes its buffer from them. Small wrappers own the
 * state of libpng and libjpeg, so that it is freed also when an exception leaves the function. In
 * memory the rows run from the bottom up.
 */
#include "engine/render/ImageFile.h"

#include <jpeglib.h>
#include <png.h>

#include <csetjmp>
#include <cstdio>
#include <memory>
#include <stdexcept>

#include "engine/render/PackedPicture.h"

namespace engine {

namespace {

// At this limit a picture takes 16384 * 16384 * 4 bytes, which is 1 GiB, and the bytes of one row
// still fit easily in an int.
constexpr int kLargestSide = 16384;

struct PngImage : png_image {
  // libpng wants the struct zeroed and its version set before the first call.
  PngImage() : png_image{} { version = PNG_IMAGE_VERSION; }
  // Does nothing when libpng holds no state for the image, so it also fits after a read that has
  // finished.
  ~PngImage() { png_image_free(this); }
  [[noreturn]] void Fail() const {
    throw std::runtime_error(std::string("The PNG picture can't be read: ") + message);
  }
};

void BeginRead(PngImage& image, std::string_view file) {
  if (!png_image_begin_read_from_memory(&image, file.data(), file.size())) image.Fail();
}

// libjpeg reports errors by a call that must not return.
struct JpegReader {
  jpeg_decompress_struct info{};
  jpeg_error_mgr errors{};
  // Begin and Read each set it anew, because a jump into a function that has already returned is
  // undefined.
  std::jmp_buf failed;
  char message[JMSG_LENGTH_MAX] = "";

  JpegReader() {
    // Comes before jpeg_create_decompress, which clears the struct but keeps err and client_data.
    info.err = jpeg_std_error(&errors);
    info.client_data = this;
    errors.error_exit = [](j_common_ptr common) {
      auto self = static_cast<JpegReader*>(common->client_data);
      common->err->format_message(common, self->message);
      std::longjmp(self->failed, 1);
    };
    errors.output_message = [](j_common_ptr) {};
    jpeg_create_decompress(&info);
  }
  ~JpegReader() { jpeg_destroy_decompress(&info); }
  // False when the file is damaged. Nothing with a destructor may live in here.
  bool Begin(std::string_view file) {
    // setjmp gives 0 at first and 1 when error_exit jumps back here; by then the message is filled
    // in for Fail.
    if (setjmp(failed)) return false;
    jpeg_mem_src(&info, reinterpret_cast<const unsigned char*>(file.data()), file.size());
    return jpeg_read_header(&info, TRUE) == JPEG_HEADER_OK;
  }
  // Needs a Begin that returned true, since it goes on from the header read there.
  bool Read(Color32* pixels, int width, int height) {
    if (setjmp(failed)) return false;
    // Four bytes a pixel with full alpha, to match Color32. It has to stand after the header,
    // which sets the default, and before the start.
    info.out_color_space = JCS_EXT_RGBA;
    jpeg_start_decompress(&info);
    while (info.output_scanline < info.output_height) {
      auto row = reinterpret_cast<unsigned char*>(
          pixels + static_cast<size_t>(height - 1 - info.output_scanline) * width);
      jpeg_read_scanlines(&info, &row, 1);
    }
    jpeg_finish_decompress(&info);
    return true;
  }
  [[noreturn]] void Fail() const {
    throw std::runtime_error(std::string("The JPEG picture can't be read: ") + message);
  }
};

bool IsPng(std::string_view file) { return file.starts_with("\x89PNG\r\n\x1a\n"); }
bool IsJpeg(std::string_view file) { return file.starts_with("\xff\xd8\xff"); }

}  // namespace

void ImageFile::ReadSize(std::string_view file, int& width, int& height) {
  if (IsPng(file)) {
    PngImage image;
    BeginRead(image, file);
    width = image.width;
    height = image.height;
  } else if (IsJpeg(file)) {
    JpegReader reader;
    if (!reader.Begin(file)) reader.Fail();
    width = reader.info.image_width;
    height = reader.info.image_height;
  } else if (PackedPicture::Is(file)) {
    const PackedPicture picture(file);
    width = picture.Width();
    height = picture.Height();
  } else {
    throw std::runtime_error("The file is neither a PNG nor a JPEG picture.");
  }
  // An unsigned size too large for an int arrives here as a negative one, so the lower limit
  // catches it too.
  if (width <= 0 || height <= 0 || width > kLargestSide || height > kLargestSide)
    throw std::runtime_error("The picture has an impossible size: " + std::to_string(width) + " x " +
                             std::to_string(height));
}

std::vector<Color32> ImageFile::Decode(std::string_view file, int width, int height) {
  std::vector<Color32> pixels(static_cast<size_t>(width) * height);
  if (IsPng(file)) {
    PngImage image;
    BeginRead(image, file);
    image.format = PNG_FORMAT_RGBA;
    // A negative stride gives the rows from the bottom up.
    if (!png_image_finish_read(&image, nullptr, pixels.data(), -width * 4, nullptr)) image.Fail();
  } else if (PackedPicture::Is(file)) {
    PackedPicture(file).Read(0, pixels.data());
  } else {
    JpegReader reader;
    if (!reader.Begin(file) || !reader.Read(pixels.data(), width, height)) reader.Fail();
  }
  return pixels;
}

std::string ImageFile::EncodePng(const std::vector<Color32>& pixels, int width, int height) {
  PngImage image;
  image.width = width;
  image.height = height;
  image.format = PNG_FORMAT_RGBA;
  image.flags = PNG_IMAGE_FLAG_FAST;
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  std::string file(size, '\0');
  if (width <= 0 || height <= 0 ||
      !png_image_write_to_memory(&image, file.data(), &size, 0, pixels.data(), -width * 4, nullptr))
    throw std::runtime_error(std::string("The picture can't be written as PNG: ") + image.message);
  // The string was made for the largest possible result; size now holds the bytes really written.
  file.resize(size);
  return file;
}

}  // namespace engine
