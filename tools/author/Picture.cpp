/*
 * Turns a picture file into the bytes that the app loads. A .svg is drawn through librsvg and
 * cairo at a scale taken from the settings or from its size; other files are decoded and keep
 * their own size, with scale 1. Both ways end in Pack(), which adds filter and wrap. The scale
 * goes back with the bytes, so that lengths in drawing units can be turned into pixels.
 */
#include "tools/author/Picture.h"

#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <stdexcept>
#include <vector>

#include "engine/render/ImageFile.h"
#include "engine/render/PackedPicture.h"
#include "tools/author/WholeFile.h"

namespace author {

using namespace engine;

namespace {

constexpr double kSharp = 2, kLongestSide = 2400;

// The drawing library multiplies colours by their alpha; the app doesn't.
Color32 Straight(uint32_t pixel) {
  uint32_t a = pixel >> 24;
  // A clear pixel has no colour to restore, and the division below needs an alpha above 0.
  if (a == 0) return {0, 0, 0, 0};
  auto part = [&](int shift) {
    // Rounded to the nearest: 64 stored at alpha 128 gives (64 * 255 + 64) / 128 = 128.
    return static_cast<uint8_t>(std::min(255u, ((pixel >> shift & 255) * 255 + a / 2) / a));
  };
  return {part(16), part(8), part(0), static_cast<uint8_t>(a)};
}

std::string Pack(const std::vector<Color32>& pixels, int width, int height, const PictureSettings& settings) {
  return PackedPicture::Write(pixels, width, height, static_cast<uint8_t>(settings.filter),
                              static_cast<uint8_t>(settings.wrap));
}

}  // namespace

static Picture DrawSvg(const std::string& path, const PictureSettings& settings) {
  GError* error = nullptr;
  std::unique_ptr<RsvgHandle, void (*)(void*)> drawing(rsvg_handle_new_from_file(path.c_str(), &error),
                                                       &g_object_unref);
  if (!drawing) {
    std::string reason = error ? error->message : "unknown reason";
    g_clear_error(&error);
    throw std::runtime_error("The drawing can't be read: " + reason + ".");
  }
  double width = 0, height = 0;
  if (!rsvg_handle_get_intrinsic_size_in_pixels(drawing.get(), &width, &height) || width < 1 || height < 1)
    throw std::runtime_error("The drawing needs a width and a height in pixels.");
  // Without a scale in the settings it is 2, or less where the longer side would pass 2400 pixels,
  // but not below 1: 600 units give 2, 1600 give 1.5 and 3000 give 1.
  double factor =
      settings.scale > 0 ? settings.scale : std::clamp(kLongestSide / std::max(width, height), 1.0, kSharp);
  int columns = static_cast<int>(std::lround(width * factor)),
      lines = static_cast<int>(std::lround(height * factor));
  std::unique_ptr<cairo_surface_t, void (*)(cairo_surface_t*)> surface(
      cairo_image_surface_create(CAIRO_FORMAT_ARGB32, columns, lines), &cairo_surface_destroy);
  std::unique_ptr<cairo_t, void (*)(cairo_t*)> pen(cairo_create(surface.get()), &cairo_destroy);
  RsvgRectangle whole{0, 0, static_cast<double>(columns), static_cast<double>(lines)};
  if (!rsvg_handle_render_document(drawing.get(), pen.get(), &whole, &error)) {
    g_clear_error(&error);
    throw std::runtime_error("The drawing can't be drawn.");
  }
  // cairo may hold back drawing until the flush, which has to come before the pixels are read.
  cairo_surface_flush(surface.get());
  const unsigned char* rows = cairo_image_surface_get_data(surface.get());
  int stride = cairo_image_surface_get_stride(surface.get());
  std::vector<Color32> pixels;
  pixels.reserve(static_cast<size_t>(columns) * lines);
  // From the last line up, so the first pixel is the bottom left one. Rows are reached by the
  // stride, which may be longer than the pixels need.
  for (int y = lines - 1; y >= 0; --y) {
    auto row = reinterpret_cast<const uint32_t*>(rows + static_cast<size_t>(y) * stride);
    for (int x = 0; x < columns; ++x) pixels.push_back(Straight(row[x]));
  }
  return {Pack(pixels, columns, lines, settings), static_cast<float>(factor)};
}

Picture ReadPicture(const std::string& path, const PictureSettings& settings) {
  if (path.ends_with(".svg")) return DrawSvg(path, settings);
  std::string file = ReadWholeFile(path);
  int width, height;
  ImageFile::ReadSize(file, width, height);
  return {Pack(ImageFile::Decode(file, width, height), width, height, settings), 1};
}

}  // namespace author
