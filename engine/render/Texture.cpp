#include "engine/render/Texture.h"

#include <algorithm>
#include <unordered_map>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/render/Gpu.h"
#include "engine/render/ImageFile.h"
#include "engine/render/PixelVersions.h"

namespace engine {

namespace {

int textures = 0;
// Few ever change. Not destroyed: textures may go later.
auto& pixelVersions = *new std::unordered_map<const Texture*, uint32_t>;
std::vector<const Texture*> onGpu;

// Pictures of files whose pixels are in memory; some are only asked where they are solid, and never drawn.
struct Decoded {
  const Texture* texture;
  int64_t frame;
};
auto& decoded = *new std::vector<Decoded>;
constexpr int kSpareFrames = 30;  // until what nobody uses is given back
constexpr int kForgottenFrames = 600;

// Room for the smaller copies of a picture. Kept from one to the next: getting fresh memory takes longer than
// the work itself.
std::vector<Color32>& copies = *new std::vector<Color32>;
int64_t copiesFrame = 0;

// An assignment of {} keeps the memory.
void Free(std::vector<Color32>& pixels) { std::vector<Color32>().swap(pixels); }

struct Level {
  int width, height;
  Color32* pixels;
};

// The colour of four neighbours, each counting as much as it can be seen.
Color32 Mix(const Color32& p, const Color32& q, const Color32& r, const Color32& s) {
  int alpha = p.a + q.a + r.a + s.a;
  if (alpha == 4 * 255)
    return Color32((p.r + q.r + r.r + s.r + 2) / 4, (p.g + q.g + r.g + s.g + 2) / 4,
                   (p.b + q.b + r.b + s.b + 2) / 4, 255);
  if (alpha == 0) return {0, 0, 0, 0};
  auto mixed = [&](uint8_t Color32::*part) {
    return static_cast<uint8_t>((p.*part * p.a + q.*part * q.a + r.*part * r.a + s.*part * s.a + alpha / 2) /
                                alpha);
  };
  return Color32(mixed(&Color32::r), mixed(&Color32::g), mixed(&Color32::b),
                 static_cast<uint8_t>((alpha + 2) / 4));
}

void Halve(const Level& from, const Level& to) {
  for (int y = 0; y < to.height; ++y) {
    const Color32* low = from.pixels + static_cast<size_t>(2 * y) * from.width;
    const Color32* high = 2 * y + 1 < from.height ? low + from.width : low;
    Color32* out = to.pixels + static_cast<size_t>(y) * to.width;
    int next = from.width > 1 ? 1 : 0;
    for (int x = 0; x < to.width; ++x, low += 2, high += 2)
      out[x] = Mix(low[0], low[next], high[0], high[next]);
  }
}

// Pixels that can't be seen take the colour of what is near them: filtering mixes it into the edges.
void FillUnseen(const Level& level, const Level& smaller) {
  for (int y = 0; y < level.height; ++y) {
    Color32* pixels = level.pixels + static_cast<size_t>(y) * level.width;
    const Color32* from =
        smaller.pixels + static_cast<size_t>(std::min(y / 2, smaller.height - 1)) * smaller.width;
    for (int x = 0; x < level.width; ++x) {
      if (pixels[x].a != 0) continue;
      pixels[x] = from[std::min(x / 2, smaller.width - 1)];
      pixels[x].a = 0;
    }
  }
}

void SendLevel(int level, int width, int height, const Color32* pixels) {
  glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
}

void SendWithMipmaps(std::vector<Color32> pixels, int width, int height) {
  if (copies.size() < pixels.size()) copies.resize(pixels.size());
  copiesFrame = Time::FrameCount();
  std::vector<Level> levels{{width, height, pixels.data()}};
  Color32* next = copies.data();
  while (levels.back().width > 1 || levels.back().height > 1) {
    Level level{std::max(1, levels.back().width / 2), std::max(1, levels.back().height / 2), next};
    next += static_cast<size_t>(level.width) * level.height;
    Halve(levels.back(), level);
    levels.push_back(level);
  }
  for (size_t i = levels.size() - 1; i-- > 0;) FillUnseen(levels[i], levels[i + 1]);
  for (size_t i = 0; i < levels.size(); ++i)
    SendLevel(static_cast<int>(i), levels[i].width, levels[i].height, levels[i].pixels);
}

}  // namespace

void PixelVersions::Grow(const Texture& texture) { ++pixelVersions[&texture]; }
uint32_t PixelVersions::Of(const Texture& texture) {
  const auto known = pixelVersions.find(&texture);
  return known == pixelVersions.end() ? 0 : known->second;
}
void PixelVersions::Forget(const Texture& texture) { pixelVersions.erase(&texture); }

Texture::Texture() { ++textures; }

Texture::Texture(int width, int height, Color32 fill) : Texture() {
  Resize(width, height);
  std::fill(pixels_.begin(), pixels_.end(), fill);
}

Ref<Texture> Texture::FromBytes(std::string bytes) {
  auto texture = MakeAsset<Texture>();
  ImageFile::ReadSize(bytes, texture->width_, texture->height_);
  ImageFile::Settings settings = ImageFile::ReadSettings(bytes);
  if (settings.filter <= static_cast<uint8_t>(FilterMode::kTrilinear))
    texture->filter_ = static_cast<FilterMode>(settings.filter);
  if (settings.wrap <= static_cast<uint8_t>(WrapMode::kMirror))
    texture->wrap_ = static_cast<WrapMode>(settings.wrap);
  texture->encoded_ = std::move(bytes);
  texture->mipmaps_ = true;
  texture->ChangedAll();
  return texture;
}

Texture::~Texture() {
  --textures;
  PixelVersions::Forget(*this);
  std::erase_if(decoded, [this](const Decoded& d) { return d.texture == this; });
  FreeGpu();
}

void Texture::FreeGpu() const {
  if (!gpu_) return;
  if (gpuContext_ == GpuContext()) glDeleteTextures(1, &gpu_);
  gpu_ = 0;
  std::erase(onGpu, this);
}

void Texture::FitGpuMemory(size_t bytes) {
  const int64_t old = Time::FrameCount() - kSpareFrames;
  if (copiesFrame < old) Free(copies);
  std::erase_if(decoded, [old](const Decoded& d) {
    if (d.frame >= old) return false;
    if (d.texture->IsFromFile() && !d.texture->read_) Free(d.texture->pixels_);
    return true;
  });
  // Without a graphics processor it is the app's own memory: what hasn't been seen for long goes in any case.
  const int64_t forgotten = GpuIsSoftware() ? Time::FrameCount() - kForgottenFrames : -1;
  size_t sum = 0;
  bool isTooMuch = false;
  for (const Texture* texture : onGpu) {
    sum += texture->GpuBytes();
    isTooMuch = isTooMuch || (texture->drawnInFrame_ < forgotten && texture->IsFromFile());
  }
  if (sum <= bytes && !isTooMuch) return;
  std::vector<const Texture*> oldest = onGpu;
  std::sort(oldest.begin(), oldest.end(), [](auto a, auto b) { return a->drawnInFrame_ < b->drawnInFrame_; });
  for (const Texture* texture : oldest) {
    if (sum <= bytes && texture->drawnInFrame_ >= forgotten) return;
    if (texture->drawnInFrame_ >= Time::FrameCount() - 1) return;
    if (!texture->IsFromFile()) continue;
    sum -= texture->GpuBytes();
    texture->FreeGpu();
  }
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
  decoded.push_back({this, Time::FrameCount()});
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
        for (int x = column * kCell; x < std::min(width_, (column + 1) * kCell); ++x) {
          least = std::min(least, line[x].a);
          most = std::max(most, line[x].a);
        }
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
  int left = Clamp(FloorToInt(pixels.x / kCell) - 1, 0, columns),
      right = Clamp(CeilToInt(pixels.XMax() / kCell) + 1, 0, columns);
  int bottom = Clamp(FloorToInt(pixels.y / kCell) - 1, 0, rows),
      top = Clamp(CeilToInt(pixels.YMax() / kCell) + 1, 0, rows);
  auto at = [&](int column, int row) {
    return solidCells_[static_cast<size_t>(row) * (columns + 1) + column];
  };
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
  read_ = true;
  Decode();
  return pixels_;
}

std::vector<Color32>& Texture::EditPixels() {
  PixelVersions::Grow(*this);
  Decode();
  if (IsFromFile()) {
    encoded_.clear();
    cells_.clear();
    mipmaps_ = false;  // making them takes longer than most changes
    settingsChanged_ = true;
  }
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
  PixelVersions::Grow(*this);
  width_ = std::max(0, width);
  height_ = std::max(0, height);
  encoded_.clear();
  cells_.clear();
  pixels_.assign(static_cast<size_t>(width_) * height_, Color32(0, 0, 0, 0));
  ChangedAll();
}

void Texture::Apply() {
  applied_ = true;
  PixelVersions::Grow(*this);
}

std::string Texture::EncodePng() const { return ImageFile::EncodePng(Pixels(), width_, height_); }

unsigned Texture::GpuTexture() const {
  if (!GpuContext() || width_ == 0 || height_ == 0) return 0;
  bool fresh = !gpu_ || gpuContext_ != GpuContext();
  if (fresh || (applied_ && changedFrom_ != changedTo_)) Upload();
  if (settingsChanged_) ApplySettings(gpu_);
  drawnInFrame_ = Time::FrameCount();
  return gpu_;
}

void Texture::Upload() const {
  Decode();
  bool fresh = !gpu_ || gpuContext_ != GpuContext();
  if (fresh) {
    if (!gpu_) onGpu.push_back(this);
    glGenTextures(1, &gpu_);
    gpuContext_ = GpuContext();
    settingsChanged_ = true;
  }
  glActiveTexture(GL_TEXTURE0 + kUploadUnit);
  glBindTexture(GL_TEXTURE_2D, gpu_);
  bool spare = !encoded_.empty() && !read_;  // the file has them, and nobody else wanted them
  if (mipmaps_)
    SendWithMipmaps(spare ? std::move(pixels_) : pixels_, width_, height_);
  else if (fresh || gpuWidth_ != width_ || gpuHeight_ != height_)
    SendLevel(0, width_, height_, pixels_.data());
  else
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, changedFrom_, width_, changedTo_ - changedFrom_, GL_RGBA,
                    GL_UNSIGNED_BYTE, &pixels_[static_cast<size_t>(changedFrom_) * width_]);
  gpuWidth_ = width_;
  gpuHeight_ = height_;
  changedFrom_ = changedTo_ = 0;
  applied_ = false;
  if (spare) Free(pixels_);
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
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER,
                  filter_ == FilterMode::kPoint ? GL_NEAREST : GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wraps[static_cast<int>(wrap_)]);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wraps[static_cast<int>(wrap_)]);
  settingsChanged_ = false;
}

}  // namespace engine
