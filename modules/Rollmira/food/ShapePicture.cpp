#include "modules/Rollmira/food/ShapePicture.h"

#include <algorithm>
#include <cmath>

#include "modules/Rollmira/food/Outline.h"

using namespace engine;

namespace Rollmira {

static constexpr float kInner = 0.62f;  // the part of the food's height that is surely food

static Color32 Shaded(Color32 color, Color32 shade) {
  auto times = [](int a, int b) { return static_cast<uint8_t>(a * b / 255); };
  return {times(color.r, shade.r), times(color.g, shade.g), times(color.b, shade.b), shade.a};
}

Ref<Sprite> FillShape(const Sprite& shape, const Sprite& food, float area) {
  Rect from = food.PixelRect(), to = shape.PixelRect();
  float side = std::min(from.width, from.height) * kInner;
  Vector2 middle(from.x + from.width / 2, from.y + from.height / 2);
  auto pixel = [](const Sprite& sprite, Vector2 at) {
    return sprite.texture->Pixel(static_cast<int>(at.x), static_cast<int>(at.y));
  };
  int width = static_cast<int>(to.width), height = static_cast<int>(to.height);
  Ref<Texture> texture = MakeAsset<Texture>(width, height);
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      Vector2 share((static_cast<float>(x) + 0.5f) / to.width, (static_cast<float>(y) + 0.5f) / to.height);
      Color32 color = pixel(food, middle + (share - Vector2(0.5f, 0.5f)) * side);
      if (color.a < 255) color = pixel(food, middle);
      texture->SetPixel(
          x, y, Shaded(color, pixel(shape, {to.x + static_cast<float>(x), to.y + static_cast<float>(y)})));
    }
  }
  texture->SetMipmaps(true);
  texture->Apply();
  std::vector<Vector2> points;
  for (const Vector3& point : shape.GetMesh()->positions) points.push_back(point.XY());
  float grows = std::sqrt(area / AreaOf(HullOf(points)));
  return MakeAsset<Sprite>(texture, Rect(), shape.pivot, shape.pixelsPerUnit / grows);
}

}  // namespace Rollmira
