/*
 * Keeps a picture only in a GL texture and asks its source for pixels when the texture is wanted.
 * Changed() merely notes areas; GpuTexture() makes the texture if the current context has none,
 * sends the noted areas and empties the list.
 */
#include "engine/render/OnDemandTexture.h"

#include <algorithm>

#include "engine/render/Gpu.h"
#include "engine/render/PixelVersions.h"

namespace engine {

OnDemandTexture::OnDemandTexture(int width, int height, Source source) : source_(std::move(source)) {
  width_ = width;
  height_ = height;
}

OnDemandTexture::~OnDemandTexture() {
  // A texture's name means something only in the context that made it; in another one it could be
  // somebody else's texture.
  if (gpu_ && gpuContext_ == GpuContext()) glDeleteTextures(1, &gpu_);
}

void OnDemandTexture::Changed(const PixelArea& area) {
  constexpr size_t kMost = 16;  // it isn't drawn: then all of it will do
  if (changed_.size() < kMost)
    changed_.push_back(area);
  else
    changed_.back() = {0, 0, width_, height_};
  PixelVersions::Grow(*this);
}

unsigned OnDemandTexture::GpuTexture() const {
  if (!GpuContext() || width_ == 0 || height_ == 0) return 0;
  const bool fresh = !gpu_ || gpuContext_ != GpuContext();
  if (!fresh && changed_.empty() && !settingsChanged_) return gpu_;
  if (fresh) {
    glGenTextures(1, &gpu_);
    gpuContext_ = GpuContext();
    // A new texture has no contents yet, so the whole picture replaces whatever areas were
    // waiting.
    changed_ = {{0, 0, width_, height_}};
    settingsChanged_ = true;
  }
  glActiveTexture(GL_TEXTURE0 + kUploadUnit);
  glBindTexture(GL_TEXTURE_2D, gpu_);
  if (fresh) glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width_, height_, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  for (const PixelArea& area : changed_) Send(area);
  changed_.clear();
  if (settingsChanged_) ApplySettings(gpu_);
  return gpu_;
}

// A few rows at a time: all of it would need as much memory as is saved.
void OnDemandTexture::Send(const PixelArea& area) const {
  constexpr int kRows = 128;
  for (int row = 0; row < area.height; row += kRows) {
    // An area of 300 rows goes in parts of 128, 128 and 44.
    const PixelArea part{area.x, area.y + row, area.width, std::min(kRows, area.height - row)};
    glTexSubImage2D(GL_TEXTURE_2D, 0, part.x, part.y, part.width, part.height, GL_RGBA, GL_UNSIGNED_BYTE,
                    source_(part).data());
  }
}

}  // namespace engine
