#pragma once
// Pictures that can be drawn. Rows go from the bottom up.
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/Asset.h"

namespace engine {

enum class FilterMode : uint8_t { kPoint, kBilinear, kTrilinear };
enum class WrapMode : uint8_t { kRepeat, kClamp, kMirror };

class Texture : public Asset {
 public:
  Texture() = default;
  Texture(int width, int height, Color32 fill = {0, 0, 0, 0});
  // PNG or JPEG. Throws std::runtime_error when the bytes are no such picture.
  static Ref<Texture> FromBytes(std::string bytes);
  ~Texture() override;

  virtual int Width() const { return width_; }
  virtual int Height() const { return height_; }
  FilterMode Filter() const { return filter_; }
  void SetFilter(FilterMode filter);
  WrapMode Wrap() const { return wrap_; }
  void SetWrap(WrapMode wrap);

  // Colours are straight (not multiplied by alpha). Outside positions read as the edge and write nothing.
  Color32 Pixel(int x, int y) const;
  void SetPixel(int x, int y, Color32 color);
  const std::vector<Color32>& Pixels() const;
  std::vector<Color32>& EditPixels();          // Apply() when done
  void SetPixels(int x, int y, int width, int height, const Color32* pixels);
  void Resize(int width, int height);
  virtual void Apply();                        // the GPU sees the changes from now on
  std::string EncodePng() const;

  // For the renderer: the GPU's name, uploaded when first needed.
  virtual unsigned GpuName() const;
  static int Count();                          // all that exist, for tests that look for leaks

 protected:
  int width_ = 0, height_ = 0;
  FilterMode filter_ = FilterMode::kBilinear;
  WrapMode wrap_ = WrapMode::kClamp;
  mutable std::vector<Color32> pixels_;
  mutable std::string encoded_;                // not yet decoded
  mutable unsigned gpu_ = 0;
  mutable bool changed_ = true;
};

// A texture that cameras draw into.
class RenderTexture : public Texture {
 public:
  RenderTexture(int width, int height, bool depth = true, int samples = 1);
  ~RenderTexture() override;
  // Copies what was drawn to a readable texture.
  Ref<Texture> Read() const;
  void ReadInto(Texture& target, const Rect& part, int x, int y) const;
  void Clear(const Color& color) const;
  unsigned GpuName() const override;
  unsigned Framebuffer() const;
  void Resolve() const;                        // after drawing with several samples

 private:
  mutable unsigned framebuffer_ = 0, depthBuffer_ = 0, sampled_ = 0;
  bool depth_;
  int samples_;
};

// A part of a texture, with its pivot and size in the world.
class Sprite : public Asset {
 public:
  Sprite() = default;
  Sprite(Ref<Texture> texture, const Rect& rect, Vector2 pivot = {0.5f, 0.5f}, float pixelsPerUnit = 100,
         Vector4 border = {});
  void Fields(FieldVisitor& f) override;

  Ref<Texture> texture;
  Rect rect;                                   // pixels, from the bottom left; empty: the whole texture
  Vector2 pivot{0.5f, 0.5f};                   // shares of the rect
  float pixelsPerUnit = 100;
  Vector4 border;                              // pixels that don't stretch: left, bottom, right, top

  Rect PixelRect() const;
  Vector2 Size() const;                        // world units
  Rect Uv() const;
};

}  // namespace engine
