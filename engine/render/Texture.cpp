#include "engine/render/Texture.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/render/Gpu.h"
#include "engine/render/ImageFile.h"

namespace engine {

namespace {

int textures = 0;

struct Level {
  int width, height;
  std::vector<Color32> pixels;
};

// The colour of four neighbours, each counting as much as it can be seen.
Color32 Mix(const Color32* const texels[4]) {
  int alpha = 0, r = 0, g = 0, b = 0;
  for (int i = 0; i < 4; ++i) {
    const Color32& t = *texels[i];
    alpha += t.a, r += t.r * t.a, g += t.g * t.a, b += t.b * t.a;
  }
  if (alpha == 0) return {0, 0, 0, 0};
  int half = alpha / 2;
  return Color32((r + half) / alpha, (g + half) / alpha, (b + half) / alpha, (alpha + 2) / 4);
}

Level Halve(const Color32* from, int width, int height) {
  Level to{std::max(1, width / 2), std::max(1, height / 2), {}};
  to.pixels.resize(static_cast<size_t>(to.width) * to.height);
  for (int y = 0; y < to.height; ++y) {
    const Color32* low = from + static_cast<size_t>(2 * y) * width;
    const Color32* high = 2 * y + 1 < height ? low + width : low;
    for (int x = 0; x < to.width; ++x) {
      int a = 2 * x, b = std::min(a + 1, width - 1);
      const Color32* const texels[4] = {low + a, low + b, high + a, high + b};
      to.pixels[static_cast<size_t>(y) * to.width + x] = Mix(texels);
    }
  }
  return to;
}

// Pixels that can't be seen take the colour of what is near them: filtering mixes it into the edges.
void FillUnseen(Color32* pixels, int width, int height, const Level& smaller) {
  for (int y = 0; y < height; ++y) {
    const Color32* from = &smaller.pixels[static_cast<size_t>(std::min(y / 2, smaller.height - 1)) * smaller.width];
    for (int x = 0; x < width; ++x, ++pixels)
      if (pixels->a == 0) {
        *pixels = from[std::min(x / 2, smaller.width - 1)];
        pixels->a = 0;
      }
  }
}

void SendLevel(int level, int width, int height, const Color32* pixels) {
  glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
}

void SendWithMipmaps(std::vector<Color32> pixels, int width, int height) {
  std::vector<Level> levels;
  levels.push_back({width, height, std::move(pixels)});
  while (levels.back().width > 1 || levels.back().height > 1)
    levels.push_back(Halve(levels.back().pixels.data(), levels.back().width, levels.back().height));
  for (size_t i = levels.size() - 1; i-- > 0;)
    FillUnseen(levels[i].pixels.data(), levels[i].width, levels[i].height, levels[i + 1]);
  for (size_t i = 0; i < levels.size(); ++i)
    SendLevel(static_cast<int>(i), levels[i].width, levels[i].height, levels[i].pixels.data());
}

}  // namespace

Texture::Texture() { ++textures; }

Texture::Texture(int width, int height, Color32 fill) : Texture() {
  Resize(width, height);
  std::fill(pixels_.begin(), pixels_.end(), fill);
}

Ref<Texture> Texture::FromBytes(std::string bytes) {
  auto texture = MakeAsset<Texture>();
  ImageFile::ReadSize(bytes, texture->width_, texture->height_);
  texture->encoded_ = std::move(bytes);
  texture->mipmaps_ = true;
  texture->ChangedAll();
  return texture;
}

Texture::~Texture() {
  --textures;
  if (gpu_ && gpuContext_ == GpuContext()) glDeleteTextures(1, &gpu_);
}

int Texture::Count() { return textures; }

void Texture::Decode() const {
  if (!pixels_.empty() || encoded_.empty()) return;
  try {
    pixels_ = ImageFile::Decode(encoded_, width_, height_);
  } catch (const std::exception& e) {
    Log::Error(std::string(e.what()) + (AssetPath().empty() ? "" : " (" + AssetPath() + ")"), this);
    pixels_.assign(static_cast<size_t>(width_) * height_, Color32(0, 0, 0, 0));
  }
  if (cells_.empty()) FindCells();
}

void Texture::FindCells() const {
  int columns = (width_ + kCell - 1) / kCell, rows = (height_ + kCell - 1) / kCell;
  cells_.assign(static_cast<size_t>(columns) * rows, false);
  solidCells_.assign(static_cast<size_t>(columns + 1) * (rows + 1), 0);
  for (int row = 0; row < rows; ++row)
    for (int column = 0; column < columns; ++column) {
      uint8_t least = 255, most = 0;
      for (int y = row * kCell; y < std::min(height_, (row + 1) * kCell); ++y) {
        const Color32* line = &pixels_[static_cast<size_t>(y) * width_];
        for (int x = column * kCell; x < std::min(width_, (column + 1) * kCell); ++x)
          least = std::min(least, line[x].a), most = std::max(most, line[x].a);
      }
      cells_[static_cast<size_t>(row) * columns + column] = most > 0;
      uint32_t* corner = &solidCells_[static_cast<size_t>(row + 1) * (columns + 1) + column + 1];
      corner[0] = corner[-1] + corner[-columns - 1] - corner[-columns - 2] + (least == 255);
    }
}

bool Texture::IsSolid(const Rect& pixels) const {
  if (encoded_.empty()) return false;
  if (cells_.empty()) Decode();
  // Filtering looks a little farther.
  int columns = (width_ + kCell - 1) / kCell, rows = (height_ + kCell - 1) / kCell;
  int left = Clamp(FloorToInt(pixels.x / kCell) - 1, 0, columns), right = Clamp(CeilToInt(pixels.XMax() / kCell) + 1, 0, columns);
  int bottom = Clamp(FloorToInt(pixels.y / kCell) - 1, 0, rows), top = Clamp(CeilToInt(pixels.YMax() / kCell) + 1, 0, rows);
  auto at = [&](int column, int row) { return solidCells_[static_cast<size_t>(row) * (columns + 1) + column]; };
  uint32_t solid = at(right, top) - at(left, top) - at(right, bottom) + at(left, bottom);
  return left < right && bottom < top && solid == static_cast<uint32_t>((right - left) * (top - bottom));
}

bool Texture::CellVisible(int column, int row) const {
  if (encoded_.empty()) return true;
  if (cells_.empty()) Decode();
  int columns = (width_ + kCell - 1) / kCell;
  size_t index = static_cast<size_t>(row) * columns + column;
  return column >= 0 && column < columns && row >= 0 && index < cells_.size() && cells_[index];
}

Color32 Texture::Pixel(int x, int y) const {
  const std::vector<Color32>& pixels = Pixels();
  if (pixels.empty()) return {0, 0, 0, 0};
  return pixels[static_cast<size_t>(Clamp(y, 0, height_ - 1)) * width_ + Clamp(x, 0, width_ - 1)];
}

const std::vector<Color32>& Texture::Pixels() const {
  Decode();
  return pixels_;
}

std::vector<Color32>& Texture::EditPixels() {
  Decode();
  encoded_.clear();
  cells_.clear();
  ChangedAll();
  return pixels_;
}

void Texture::SetPixel(int x, int y, Color32 color) { SetPixels(x, y, 1, 1, &color); }

void Texture::SetPixels(int x, int y, int width, int height, const Color32* pixels) {
  int left = std::max(x, 0), right = std::min(x + width, width_);
  int bottom = std::max(y, 0), top = std::min(y + height, height_);
  if (left >= right || bottom >= top) return;
  if (!encoded_.empty()) EditPixels();
  for (int row = bottom; row < top; ++row) {
    const Color32* from = pixels + static_cast<size_t>(row - y) * width + (left - x);
    std::copy(from, from + (right - left), pixels_.begin() + static_cast<size_t>(row) * width_ + left);
  }
  bool none = changedFrom_ == changedTo_;
  changedFrom_ = none ? bottom : std::min(changedFrom_, bottom);
  changedTo_ = none ? top : std::max(changedTo_, top);
}

void Texture::Resize(int width, int height) {
  width_ = std::max(0, width), height_ = std::max(0, height);
  encoded_.clear();
  cells_.clear();
  pixels_.assign(static_cast<size_t>(width_) * height_, Color32(0, 0, 0, 0));
  ChangedAll();
}

void Texture::Apply() { applied_ = true; }

std::string Texture::EncodePng() const { return ImageFile::EncodePng(Pixels(), width_, height_); }

unsigned Texture::GpuTexture() const {
  if (!GpuContext() || width_ == 0 || height_ == 0) return 0;
  bool fresh = !gpu_ || gpuContext_ != GpuContext();
  if (fresh || (applied_ && changedFrom_ != changedTo_)) Upload();
  if (settingsChanged_) ApplySettings(gpu_);
  return gpu_;
}

void Texture::Upload() const {
  bool onlyForUpload = pixels_.empty() && !encoded_.empty();
  Decode();
  bool fresh = !gpu_ || gpuContext_ != GpuContext();
  if (fresh) {
    glGenTextures(1, &gpu_);
    gpuContext_ = GpuContext();
    settingsChanged_ = true;
  }
  glActiveTexture(GL_TEXTURE0 + kUploadUnit);
  glBindTexture(GL_TEXTURE_2D, gpu_);
  if (mipmaps_)
    SendWithMipmaps(onlyForUpload ? std::move(pixels_) : pixels_, width_, height_);
  else if (fresh || gpuWidth_ != width_ || gpuHeight_ != height_)
    SendLevel(0, width_, height_, pixels_.data());
  else
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, changedFrom_, width_, changedTo_ - changedFrom_, GL_RGBA, GL_UNSIGNED_BYTE,
                    &pixels_[static_cast<size_t>(changedFrom_) * width_]);
  gpuWidth_ = width_, gpuHeight_ = height_;
  changedFrom_ = changedTo_ = 0;
  applied_ = false;
  if (onlyForUpload) pixels_ = {};  // the file has them
}

void Texture::ApplySettings(unsigned gpuTexture) const {
  glActiveTexture(GL_TEXTURE0 + kUploadUnit);
  glBindTexture(GL_TEXTURE_2D, gpuTexture);
  static constexpr GLint wraps[] = {GL_REPEAT, GL_CLAMP_TO_EDGE, GL_MIRRORED_REPEAT};
  GLint shrink = filter_ == FilterMode::kPoint       ? GL_NEAREST
                 : !mipmaps_                         ? GL_LINEAR
                 : filter_ == FilterMode::kTrilinear ? GL_LINEAR_MIPMAP_LINEAR
                                                     : GL_LINEAR_MIPMAP_NEAREST;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, shrink);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter_ == FilterMode::kPoint ? GL_NEAREST : GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wraps[static_cast<int>(wrap_)]);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wraps[static_cast<int>(wrap_)]);
  settingsChanged_ = false;
}

}  // namespace engine
