/*
 * Keeps pictures as file bytes, as pixels and as a GPU texture, and makes the later forms only
 * when they are asked for. GpuTexture leads to Upload, which reads or decodes the file and sends
 * it; edits mark rows as changed, and Apply lets the next GpuTexture send them. FitGpuMemory gives
 * back what hasn't been used for some time, which works because a file's pixels can be made again.
 * The lists here hold plain pointers to textures, so the destructor has to take each texture out
 * of them.
 */
#include "engine/render/Texture.h"

#include <algorithm>
#include <unordered_map>
#include <utility>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/render/Forgotten.h"
#include "engine/render/Gpu.h"
#include "engine/render/ImageFile.h"
#include "engine/render/PackedPicture.h"
#include "engine/render/PictureCopies.h"
#include "engine/render/PixelVersions.h"
#include "engine/render/SentCopies.h"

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

void SendLevel(int level, int width, int height, const Color32* pixels) {
  glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
}

// The picture's copy and all smaller ones. Files of the engine's own kind hold them; of others they are made of
// the pixels.
std::vector<PictureCopies::Level> MakeCopies(std::string_view file, const std::vector<Color32>& pixels,
                                             int width, int height, int from) {
  std::vector<PictureCopies::Level> levels = PictureCopies::Sizes(width, height, from);
  const size_t count = PictureCopies::PixelCount(levels);
  // The levels returned point into this shared memory, so they must be sent before the next call.
  if (copies.size() < count) copies.resize(count);
  copiesFrame = Time::FrameCount();
  Color32* next = copies.data();
  for (PictureCopies::Level& level : levels) {
    level.pixels = next;
    next += static_cast<size_t>(level.width) * level.height;
  }
  if (PackedPicture::Is(file)) {
    const PackedPicture picture(file);
    for (const PictureCopies::Level& level : levels) picture.Read(from++, level.pixels);
  } else {
    // All the pixels go to the first level, so from has to be 0 for these files; Upload sees to
    // that.
    std::copy(pixels.begin(), pixels.end(), levels[0].pixels);
    for (size_t i = 1; i < levels.size(); ++i) PictureCopies::Halve(levels[i - 1], levels[i]);
  }
  PictureCopies::FillUnseen(levels);
  return levels;
}

}  // namespace

void PixelVersions::Grow(const Texture& texture) { ++pixelVersions[&texture]; }
uint32_t PixelVersions::Of(const Texture& texture) {
  const auto known = pixelVersions.find(&texture);
  return known == pixelVersions.end() ? 0 : known->second;
}
// The key is an address, which a later texture may get again.
void PixelVersions::Forget(const Texture& texture) { pixelVersions.erase(&texture); }

Texture::Texture() { ++textures; }

Texture::Texture(int width, int height, Color32 fill) : Texture() {
  Resize(width, height);
  std::fill(pixels_.begin(), pixels_.end(), fill);
}

Ref<Texture> Texture::FromBytes(SharedBytes bytes) {
  auto texture = MakeAsset<Texture>();
  ImageFile::ReadSize(bytes.View(), texture->width_, texture->height_);
  if (PackedPicture::Is(bytes.View())) {
    const PackedPicture picture(bytes.View());
    if (picture.Filter() <= static_cast<uint8_t>(FilterMode::kTrilinear))
      texture->filter_ = static_cast<FilterMode>(picture.Filter());
    // The file's byte is checked before the cast, because ApplySettings uses wrap_ as an index
    // into a table of three.
    if (picture.Wrap() <= static_cast<uint8_t>(WrapMode::kMirror))
      texture->wrap_ = static_cast<WrapMode>(picture.Wrap());
  }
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
  SentCopies::Forget(*this);
  if (!gpu_) return;
  // In another context the same number may belong to another texture, so there it is only
  // forgotten.
  if (gpuContext_ == GpuContext()) glDeleteTextures(1, &gpu_);
  gpu_ = 0;
  std::erase(onGpu, this);
}

void Texture::FitGpuMemory(size_t bytes) {
  const int64_t old = Time::FrameCount() - kSpareFrames;
  if (copiesFrame < old) Free(copies);
  std::erase_if(decoded, [old](Decoded& d) {
    // Reading since the last call sets a new term: noticed in frame 1000, the entry gets 1600, and
    // without more reading the pixels go after frame 1630. Pixels without a file lose only their
    // entry, since nothing could bring them back.
    if (std::exchange(d.texture->read_, false)) d.frame = Time::FrameCount() + kForgottenFrames;
    if (d.frame >= old) return false;
    if (d.texture->IsFromFile()) Free(d.texture->pixels_);
    return true;
  });
  // Without a graphics processor it is the app's own memory: what hasn't been seen for long goes in any case.
  const int64_t forgotten = GpuIsSoftware() ? ForgottenFrame() : -1;
  // drawnInFrame_ is never below 0, so the -1 above means that no picture counts as forgotten.
  size_t sum = 0;
  bool isTooMuch = false;
  const Texture* tooLarge = nullptr;
  for (const Texture* texture : onGpu) {
    // The smaller copies count as a third more: 256 x 256 pixels make 349,525 bytes with them and
    // 262,144 without.
    sum += texture->GpuBytes();
    if (SentCopies::IsTooMuch(*texture, kForgottenFrames)) tooLarge = texture;
    isTooMuch = isTooMuch || (texture->drawnInFrame_ < forgotten && texture->IsFromFile());
  }
  if (tooLarge) tooLarge->FreeGpu();  // the next picture sends less of it; one at a time
  if (sum <= bytes && !isTooMuch) return;
  // A copy, because FreeGpu takes textures out of onGpu while the loop below runs.
  std::vector<const Texture*> oldest = onGpu;
  std::sort(oldest.begin(), oldest.end(), [](auto a, auto b) { return a->drawnInFrame_ < b->drawnInFrame_; });
  for (const Texture* texture : oldest) {
    // The order is by age, so once the sum fits and this one isn't forgotten, the same holds for
    // the rest.
    if (sum <= bytes && texture->drawnInFrame_ >= forgotten) return;
    // What was drawn in this frame or the last stays, even if the sum is still too large.
    if (texture->drawnInFrame_ >= Time::FrameCount() - 1) return;
    if (!texture->IsFromFile()) continue;
    sum -= texture->GpuBytes();
    texture->FreeGpu();
  }
}

int Texture::Count() { return textures; }

// Does nothing when the pixels are there or no file is. A file that can't be read gives clear
// pixels of the expected size, so callers can index them as usual, and the error isn't logged
// again while they are kept.
void Texture::Decode() const {
  if (!pixels_.empty() || encoded_.empty()) return;
  try {
    pixels_ = ImageFile::Decode(encoded_.View(), width_, height_);
  } catch (const std::exception& e) {
    Log::Error(std::string(e.what()) + (AssetPath().empty() ? "" : " (" + AssetPath() + ")"), this);
    pixels_.assign(static_cast<size_t>(width_) * height_, Color32(0, 0, 0, 0));
  }
  std::erase_if(decoded, [this](const Decoded& d) { return d.texture == this; });
  decoded.push_back({this, Time::FrameCount()});
}

void Texture::FindCells() const {
  std::vector<uint8_t> cells;
  try {
    if (PackedPicture::Is(encoded_.View())) cells = PackedPicture(encoded_.View()).Cells();
  } catch (const std::exception&) {
    // Its pixels can't be read either, which the log will say.
  }
  if (cells.empty()) {
    Decode();
    cells = PackedPicture::FindCells(pixels_.data(), width_, height_);
  }
  const int columns = (width_ + kCell - 1) / kCell, rows = (height_ + kCell - 1) / kCell;
  cells_.resize(cells.size());
  // One more column and row of zeros, so that the sums below need no special case at the left and
  // bottom edges.
  solidCells_.assign(static_cast<size_t>(columns + 1) * (rows + 1), 0);
  for (int row = 0; row < rows; ++row)
    for (int column = 0; column < columns; ++column) {
      const size_t index = static_cast<size_t>(row) * columns + column;
      cells_[index] = cells[index] != PackedPicture::kEmpty;
      // A running sum in both directions: left plus below, minus the part counted in both, plus
      // this cell. With 2 x 2 solid cells the last corner is 2 + 2 - 1 + 1 = 4.
      uint32_t* corner = &solidCells_[static_cast<size_t>(row + 1) * (columns + 1) + column + 1];
      corner[0] =
          corner[-1] + corner[-columns - 1] - corner[-columns - 2] + (cells[index] == PackedPicture::kSolid);
    }
}

bool Texture::IsSolid(const Rect& pixels) const {
  if (encoded_.empty()) return false;
  if (cells_.empty()) FindCells();
  // Filtering looks a little farther.
  int columns = (width_ + kCell - 1) / kCell, rows = (height_ + kCell - 1) / kCell;
  // One cell more on each side, cut off at the picture's edge. Pixels 16 to 32 lie in cells 2 and
  // 3, and cells 1 to 4 have to be solid.
  int left = Clamp(FloorToInt(pixels.x / kCell) - 1, 0, columns),
      right = Clamp(CeilToInt(pixels.XMax() / kCell) + 1, 0, columns);
  int bottom = Clamp(FloorToInt(pixels.y / kCell) - 1, 0, rows),
      top = Clamp(CeilToInt(pixels.YMax() / kCell) + 1, 0, rows);
  auto at = [&](int column, int row) {
    return solidCells_[static_cast<size_t>(row) * (columns + 1) + column];
  };
  // The number of solid cells in the block, from its four corners; an unsigned wrap on the way
  // cancels out.
  uint32_t solid = at(right, top) - at(left, top) - at(right, bottom) + at(left, bottom);
  return left < right && bottom < top && solid == static_cast<uint32_t>((right - left) * (top - bottom));
}

bool Texture::CellVisible(int column, int row) const {
  if (encoded_.empty()) return true;
  if (cells_.empty()) FindCells();
  int columns = (width_ + kCell - 1) / kCell;
  size_t index = static_cast<size_t>(row) * columns + column;
  // A column past the end would otherwise be found in the next row. A negative row gives a wild
  // index, but is turned down before the index is used.
  return column >= 0 && column < columns && row >= 0 && index < cells_.size() && cells_[index];
}

Color32 Texture::Pixel(int x, int y) const {
  const std::vector<Color32>& pixels = Pixels();
  if (pixels.empty()) return {0, 0, 0, 0};
  return pixels[static_cast<size_t>(Clamp(y, 0, height_ - 1)) * width_ + Clamp(x, 0, width_ - 1)];
}

const std::vector<Color32>& Texture::Pixels() const {
  // Makes Upload keep the pixels. FitGpuMemory may still empty this vector long after the last
  // read, so the reference isn't for keeping.
  read_ = true;
  Decode();
  return pixels_;
}

std::vector<Color32>& Texture::EditPixels() {
  PixelVersions::Grow(*this);
  // Decoding has to come before the file is let go. From then on pixels_ is the only source, and
  // neither Upload nor FitGpuMemory frees it.
  Decode();
  if (IsFromFile()) {
    encoded_ = {};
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
    // Skips what was cut off: with x = -2, each source row is read from its third pixel.
    const Color32* from = pixels + static_cast<size_t>(row - y) * width + (left - x);
    std::copy(from, from + (right - left), pixels_.begin() + static_cast<size_t>(row) * width_ + left);
  }
  // One range covers all changes: rows 2 to 4 and then 10 to 12 become 2 to 12. An empty range is
  // replaced, or its 0 would drag the start down to the first row.
  bool none = changedFrom_ == changedTo_;
  changedFrom_ = none ? bottom : std::min(changedFrom_, bottom);
  changedTo_ = none ? top : std::max(changedTo_, top);
}

void Texture::Resize(int width, int height) {
  PixelVersions::Grow(*this);
  width_ = std::max(0, width);
  height_ = std::max(0, height);
  encoded_ = {};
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
  if (fresh || (applied_ && changedFrom_ != changedTo_) || (IsFromFile() && SentCopies::Lacks(*this)))
    Upload();
  // After Upload, because a new GPU name has no settings yet.
  if (settingsChanged_) ApplySettings(gpu_);
  drawnInFrame_ = Time::FrameCount();
  return gpu_;
}

void Texture::Upload() const {
  bool fresh = !gpu_ || gpuContext_ != GpuContext();
  if (fresh) {
    // A texture with a name from an earlier context is listed already.
    if (!gpu_) onGpu.push_back(this);
    glGenTextures(1, &gpu_);
    gpuContext_ = GpuContext();
    settingsChanged_ = true;
  }
  glActiveTexture(GL_TEXTURE0 + kUploadUnit);
  glBindTexture(GL_TEXTURE_2D, gpu_);
  if (mipmaps_) {
    const bool isPacked = PackedPicture::Is(encoded_.View());
    int from = isPacked ? SentCopies::Wanted(*this) : 0;
    if (!isPacked) Decode();
    std::vector<PictureCopies::Level> levels;
    try {
      levels = MakeCopies(encoded_.View(), pixels_, width_, height_, from);
    } catch (const std::exception&) {
      Decode();  // the log says what is wrong, and nothing is seen
      levels = MakeCopies({}, pixels_, width_, height_, from = 0);
    }
    // from is the wanted level unless the file had to be decoded whole; in that case all the
    // smaller ones go along.
    const bool andSmaller = from != SentCopies::Wanted(*this) || SentCopies::WantsSmaller(*this);
    if (!andSmaller) levels.resize(1);
    constexpr GLint kAll = 1000;
    // A filter that uses smaller copies needs all of them up to this level, or the texture is
    // incomplete. With 0 the single one is enough.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, andSmaller ? kAll : 0);
    for (size_t i = 0; i < levels.size(); ++i)
      SendLevel(static_cast<int>(i), levels[i].width, levels[i].height, levels[i].pixels);
    gpuWidth_ = levels[0].width;
    gpuHeight_ = levels[0].height;
    SentCopies::NoteSent(*this, from, andSmaller);
  } else {
    Decode();
    // Memory of the right size takes just the changed rows: 2 to 12 of a picture 64 wide are ten
    // rows, from pixel 128 on. After EditPixels the GPU may still hold a smaller copy, and then
    // everything is sent.
    if (fresh || gpuWidth_ != width_ || gpuHeight_ != height_)
      SendLevel(0, width_, height_, pixels_.data());
    else
      glTexSubImage2D(GL_TEXTURE_2D, 0, 0, changedFrom_, width_, changedTo_ - changedFrom_, GL_RGBA,
                      GL_UNSIGNED_BYTE, &pixels_[static_cast<size_t>(changedFrom_) * width_]);
    gpuWidth_ = width_;
    gpuHeight_ = height_;
  }
  changedFrom_ = changedTo_ = 0;
  applied_ = false;
  if (IsFromFile() && !read_) Free(pixels_);  // the file has them, and nobody else wanted them
}

void Texture::ApplySettings(unsigned gpuTexture) const {
  glActiveTexture(GL_TEXTURE0 + kUploadUnit);
  glBindTexture(GL_TEXTURE_2D, gpuTexture);
  static constexpr GLint wraps[] = {GL_REPEAT, GL_CLAMP_TO_EDGE, GL_MIRRORED_REPEAT};
  // With smaller copies, kBilinear takes the one nearest in size and kTrilinear blends two.
  // Without them, a filter that asks for them would leave the texture incomplete.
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
