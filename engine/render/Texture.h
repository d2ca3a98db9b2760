#pragma once
// Pictures that can be drawn. Rows go from the bottom up.
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/SharedBytes.h"
#include "engine/scene/Asset.h"

namespace engine {

enum class FilterMode : uint8_t { kPoint, kBilinear, kTrilinear };
enum class WrapMode : uint8_t { kRepeat, kClamp, kMirror };

class Texture : public Asset {
 public:
  Texture();
  Texture(int width, int height, Color32 fill = {0, 0, 0, 0});
  // PNG or JPEG, decoded when first needed. Throws std::runtime_error when the bytes are no such picture.
  static Ref<Texture> FromBytes(SharedBytes bytes);
  ~Texture() override;

  virtual int Width() const { return width_; }
  virtual int Height() const { return height_; }
  FilterMode Filter() const { return filter_; }
  void SetFilter(FilterMode filter) {
    filter_ = filter;
    settingsChanged_ = true;
  }
  WrapMode Wrap() const { return wrap_; }
  void SetWrap(WrapMode wrap) {
    wrap_ = wrap;
    settingsChanged_ = true;
  }

  // Colours are straight (not multiplied by alpha). Outside positions read as the edge and write nothing.
  Color32 Pixel(int x, int y) const;
  void SetPixel(int x, int y, Color32 color);
  const std::vector<Color32>& Pixels() const;
  std::vector<Color32>& EditPixels();  // Apply() when done
  void SetPixels(int x, int y, int width, int height, const Color32* pixels);
  void Resize(int width, int height);
  virtual void Apply();  // the GPU sees the changes from now on
  std::string EncodePng() const;

  // Whether anything can be seen in cells of 8 x 8 pixels, for drawing pictures without their empty parts.
  static constexpr int kCell = 8;
  bool CellVisible(int column, int row) const;
  // Whether nothing can be seen through a part, however it is filtered. False for textures made in play.
  bool IsSolid(const Rect& pixels) const;

  // For the renderer: the GPU's name, uploaded when first needed.
  virtual unsigned GpuTexture() const;
  static int Count();  // all that exist, for tests that look for leaks
  // Takes the pictures of files off the GPU that were drawn longest ago, until the others fit. They come back
  // when they are drawn again.
  static void FitGpuMemory(size_t bytes);
  bool IsFromFile() const { return !encoded_.empty(); }  // and wasn't changed since

 protected:
  void ApplySettings(unsigned gpuTexture) const;
  int width_ = 0, height_ = 0;
  FilterMode filter_ = FilterMode::kBilinear;
  WrapMode wrap_ = WrapMode::kClamp;
  bool mipmaps_ =
      false;  // smaller copies for drawing it scaled down: files have them, what play makes doesn't
  mutable bool settingsChanged_ = true;

 private:
  void ChangedAll() {
    changedFrom_ = 0;
    changedTo_ = height_;
  }
  void Decode() const;
  void FindCells() const;
  void Upload() const;
  size_t GpuBytes() const { return static_cast<size_t>(gpuWidth_) * gpuHeight_ * (mipmaps_ ? 16 : 12) / 3; }
  void FreeGpu() const;
  mutable std::vector<Color32> pixels_;
  mutable std::vector<bool> cells_;
  mutable std::vector<uint32_t>
      solidCells_;       // how many there are to the left of and below each corner of the cells
  SharedBytes encoded_;  // the file; the pixels can be had from it again
  mutable int changedFrom_ = 0, changedTo_ = 0;  // rows that the GPU hasn't seen, once applied
  mutable bool applied_ = true;
  mutable bool read_ = false;  // play reads the pixels: they are kept
  mutable int64_t drawnInFrame_ = 0;
  mutable unsigned gpu_ = 0;
  mutable int gpuContext_ = 0, gpuWidth_ = 0, gpuHeight_ = 0;
};

// A texture that cameras draw into.
class RenderTexture : public Texture {
 public:
  RenderTexture(int width, int height, bool depth = true, int samples = 1);
  ~RenderTexture() override;
  // Keeps colours above 1, for pictures of light. Before it is first drawn into. They read back as 1.
  void KeepBright() { bright_ = true; }
  // Copies what was drawn to a readable texture.
  Ref<Texture> Read() const;
  Color32 ReadPixel(int x, int y) const;
  // A part of it to a place of the target, which must be applied afterwards. What lies outside of either is
  // left out.
  void ReadInto(Texture& target, const Rect& part, int x, int y) const;
  void Clear(const Color& color) const;  // depth and stencil, too
  unsigned GpuTexture() const override;

  // For the renderer.
  unsigned Framebuffer() const;  // 0 without a display
  void BindForReading() const;   // what was drawn so far
  // Before something is drawn that writes depth or looks at stencils. Flat pictures do without that memory.
  void NeedDepth() const;

 private:
  void Make() const;
  void Free() const;
  void Resolve() const;
  int Samples() const;
  mutable unsigned framebuffer_ = 0, depthBuffer_ = 0, texture_ = 0;
  mutable unsigned sampledFramebuffer_ = 0,
                   sampledColors_ = 0;  // drawn into first when there are several samples
  mutable int context_ = 0;
  mutable bool unresolved_ = false;
  mutable bool bright_ = false;
  bool depth_;
  int samples_;
};

}  // namespace engine
