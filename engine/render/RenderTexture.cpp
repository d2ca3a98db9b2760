/*
 * A picture on the GPU that can be drawn into, then shown or read back. Its GPU objects are made
 * at first use, and again when the context is another one. With several samples, drawing goes to
 * sampledFramebuffer_, and Resolve brings the result into the texture before anyone reads it.
 * Framebuffer sets unresolved_ and Resolve takes it back, so whoever draws has to get the
 * framebuffer there each time.
 */
#include <SDL.h>

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/render/Gpu.h"
#include "engine/render/PixelVersions.h"
#include "engine/render/Texture.h"

namespace engine {

namespace {

GLuint MakeBuffer(GLenum format, int width, int height, int samples) {
  GLuint buffer;
  glGenRenderbuffers(1, &buffer);
  glBindRenderbuffer(GL_RENDERBUFFER, buffer);
  // Colour and depth buffers of one framebuffer need the same number of samples, so both callers
  // pass what Samples returns.
  glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? samples : 0, format, width, height);
  return buffer;
}

// Leaves the bindings of whoever is drawing as they were.
class KeepFramebuffers {
 public:
  KeepFramebuffers() {
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &draw_);
    glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &read_);
  }
  ~KeepFramebuffers() {
    // Only the two framebuffer bindings are put back. Scissor, masks and clear colour stay as the
    // methods below set them, and the count tells that something was changed.
    ++GpuDisturbances();
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, draw_);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, read_);
  }

 private:
  GLint draw_, read_;
};

}  // namespace

RenderTexture::RenderTexture(int width, int height, bool depth, int samples)
    : depth_(depth), samples_(samples) {
  width_ = std::max(1, width);
  height_ = std::max(1, height);
}

RenderTexture::~RenderTexture() { Free(); }

void RenderTexture::Free() const {
  // Names belong to the context that made them; in another one they could be those of foreign
  // objects. Deleting 0 does nothing, so parts that were never made need no check.
  if (context_ && context_ == GpuContext()) {
    GLuint framebuffers[] = {framebuffer_, sampledFramebuffer_}, buffers[] = {depthBuffer_, sampledColors_};
    glDeleteFramebuffers(2, framebuffers);
    glDeleteRenderbuffers(2, buffers);
    glDeleteTextures(1, &texture_);
  }
  framebuffer_ = sampledFramebuffer_ = depthBuffer_ = sampledColors_ = texture_ = 0;
  // Makes the next Framebuffer or GpuTexture build everything anew.
  context_ = 0;
}

int RenderTexture::Samples() const {
  GLint most = 1;
  glGetIntegerv(GL_MAX_SAMPLES, &most);
  return std::min(samples_, static_cast<int>(most));
}

void RenderTexture::Make() const {
  KeepFramebuffers keep;
  // Has to be set before the Clear at the end: that calls Framebuffer, which would otherwise call
  // Make again without end.
  context_ = GpuContext();
  settingsChanged_ = true;
  int samples = Samples();

  glGenTextures(1, &texture_);
  glActiveTexture(GL_TEXTURE0 + kUploadUnit);
  glBindTexture(GL_TEXTURE_2D, texture_);
  static const bool canBeBright = SDL_GL_ExtensionSupported("GL_EXT_color_buffer_half_float") ||
                                  SDL_GL_ExtensionSupported("GL_EXT_color_buffer_float");
  // Without the extension the picture falls back to 8 bits for good, and ReadInto then reads bytes
  // as well.
  bright_ = bright_ && canBeBright;
  GLenum format = bright_ ? GL_RGBA16F : GL_RGBA8;
  glTexStorage2D(GL_TEXTURE_2D, 1, format, width_, height_);
  glGenFramebuffers(1, &framebuffer_);
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture_, 0);
  if (samples > 1) {
    sampledColors_ = MakeBuffer(format, width_, height_, samples);
    glGenFramebuffers(1, &sampledFramebuffer_);
    glBindFramebuffer(GL_FRAMEBUFFER, sampledFramebuffer_);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, sampledColors_);
  }
  // Checks the framebuffer bound last, which is the one that gets drawn into. A failure is logged
  // and the rest still runs.
  if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
    Log::Error(
        "A picture of " + std::to_string(width_) + " x " + std::to_string(height_) + " can't be drawn into.",
        this);
  // New storage has undefined content until it is cleared.
  Clear({0, 0, 0, 0});
}

unsigned RenderTexture::Framebuffer() const {
  if (!GpuContext()) return 0;
  if (context_ != GpuContext()) Make();
  unresolved_ = sampledFramebuffer_ != 0;
  PixelVersions::Grow(*this);
  return sampledFramebuffer_ ? sampledFramebuffer_ : framebuffer_;
}

void RenderTexture::NeedDepth() const {
  // The depth buffer is made only when a draw first needs it, and not at all for a picture created
  // without depth.
  if (!depth_ || depthBuffer_ || !Framebuffer()) return;
  KeepFramebuffers keep;
  glBindFramebuffer(GL_FRAMEBUFFER, Framebuffer());
  depthBuffer_ = MakeBuffer(GL_DEPTH24_STENCIL8, width_, height_, Samples());
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depthBuffer_);
  // glClear heeds the scissor and the write masks, so leftovers of an earlier draw could keep
  // parts of the new buffer undefined.
  glDisable(GL_SCISSOR_TEST);
  glDepthMask(GL_TRUE);
  glStencilMask(0xff);
  glClear(GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void RenderTexture::Resolve() const {
  if (!unresolved_ || context_ != GpuContext()) return;
  KeepFramebuffers keep;
  // The scissor would cut off the blit too.
  glDisable(GL_SCISSOR_TEST);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, sampledFramebuffer_);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, framebuffer_);
  glBlitFramebuffer(0, 0, width_, height_, 0, 0, width_, height_, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  unresolved_ = false;
}

unsigned RenderTexture::GpuTexture() const {
  if (!GpuContext()) return 0;
  if (context_ != GpuContext()) Make();
  // Comes before the texture is handed out, as samples drawn since the last time aren't in it yet.
  Resolve();
  if (settingsChanged_) ApplySettings(texture_);
  return texture_;
}

void RenderTexture::BindForReading() const {
  GpuTexture();  // resolved
  // Not the sampled one, from which glReadPixels can't read. The binding stays changed; ReadInto
  // restores it through its KeepFramebuffers.
  glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer_);
}

void RenderTexture::Clear(const Color& color) const {
  if (!GpuContext()) return;
  KeepFramebuffers keep;
  glBindFramebuffer(GL_FRAMEBUFFER, Framebuffer());
  glDisable(GL_SCISSOR_TEST);
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
  glDepthMask(GL_TRUE);
  glStencilMask(0xff);
  glClearColor(color.r, color.g, color.b, color.a);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

Ref<Texture> RenderTexture::Read() const {
  auto copy = MakeAsset<Texture>(width_, height_);
  ReadInto(*copy, {0, 0, static_cast<float>(width_), static_cast<float>(height_)}, 0, 0);
  copy->Apply();
  return copy;
}

Color32 RenderTexture::ReadPixel(int x, int y) const {
  Texture pixel(1, 1);
  ReadInto(pixel, {static_cast<float>(x), static_cast<float>(y), 1, 1}, 0, 0);
  return pixel.Pixel(0, 0);
}

void RenderTexture::ReadInto(Texture& target, const Rect& part, int x, int y) const {
  if (!GpuContext()) return;
  int left = std::max(0, RoundToInt(part.x)), right = std::min(width_, RoundToInt(part.XMax()));
  int bottom = std::max(0, RoundToInt(part.y)), top = std::min(height_, RoundToInt(part.YMax()));
  if (left >= right || bottom >= top) return;
  constexpr int kRows = 64;  // at a time, to need no second picture
  // What is cut off on the left or below shifts the target: with part.x = -2 and x = 0, column 0
  // of the picture lands in column 2.
  int width = right - left, toX = x + left - RoundToInt(part.x), toY = y - RoundToInt(part.y);
  std::vector<Color32> pixels(static_cast<size_t>(width) * kRows);
  std::vector<Color> colors(bright_ ? pixels.size() : 0);
  KeepFramebuffers keep;
  BindForReading();
  for (int row = bottom; row < top; row += kRows) {
    int rows = std::min(kRows, top - row);
    if (bright_) {
      // Float pictures are read as floats; the copy below turns each Color into a Color32.
      glReadPixels(left, row, width, rows, GL_RGBA, GL_FLOAT, colors.data());
      std::copy(colors.begin(), colors.end(), pixels.begin());
    } else {
      glReadPixels(left, row, width, rows, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    }
    // The target gets no Apply here; Read does that itself.
    target.SetPixels(toX, toY + row, width, rows, pixels.data());
  }
}

}  // namespace engine
