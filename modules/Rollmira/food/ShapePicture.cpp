/*
 * Paints new sprites pixel by pixel from the middle of a food's picture. FillShape cuts the food
 * to the outline and shading of a shape and sizes the sprite to a wanted area, while PaintBar
 * draws a rounded, optionally twisted bar. Both fill a fresh texture, then set mipmaps and apply
 * it before making the sprite.
 */
#include "modules/Rollmira/food/ShapePicture.h"

#include <algorithm>
#include <cmath>

#include "modules/Rollmira/food/Outline.h"

using namespace engine;

namespace Rollmira {

static constexpr float kInner = 0.62f;  // the part of the food's height that is surely food

static Color32 Shaded(Color32 color, Color32 shade) {
  // Multiplies as if 255 were 1: 200 shaded by 128 gives 100, and 255 changes nothing. Alpha comes
  // from the shade alone, so the shape decides the outline.
  auto times = [](int a, int b) { return static_cast<uint8_t>(a * b / 255); };
  return {times(color.r, shade.r), times(color.g, shade.g), times(color.b, shade.b), shade.a};
}

Ref<Sprite> FillShape(const Sprite& shape, const Sprite& food, float area) {
  Rect from = food.PixelRect(), to = shape.PixelRect();
  // The sampled square is centred: a food of 100 by 80 pixels gives a side of 49.6.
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
      // Where the food is not fully opaque, its centre pixel fills in, so gaps in the food don't
      // become holes in the shape.
      if (color.a < 255) color = pixel(food, middle);
      texture->SetPixel(
          x, y, Shaded(color, pixel(shape, {to.x + static_cast<float>(x), to.y + static_cast<float>(y)})));
    }
  }
  texture->SetMipmaps(true);
  texture->Apply();
  // Area grows with the square of the scale, hence the root. Wanting 4 where the hull has 1 gives
  // 2, and halving the pixels per unit doubles both sides.
  float grows = std::sqrt(area / AreaOf(HullOf(shape)));
  return MakeAsset<Sprite>(texture, Rect(), shape.pivot, shape.pixelsPerUnit / grows);
}

// Light above and dark below make it round.
static Color32 OnBar(Color32 food, float height, float wound) {
  // Height runs from -1 at the top to 1 at the bottom: light is 0.92 at the top edge, 1.06 in the
  // middle and 0.52 at the bottom. It can pass 1, so the result is clamped.
  float light = 1.06f - 0.34f * height * height - 0.2f * height + (wound > 0.75f ? -0.13f : 0);
  auto lit = [&](uint8_t part) {
    return static_cast<uint8_t>(Clamp(static_cast<float>(part) * light, 0.f, 255.f));
  };
  return {lit(food.r), lit(food.g), lit(food.b), 255};
}

Ref<Sprite> PaintBar(const Sprite& food, float length, float girth, float twist) {
  constexpr float kPixels = 80;  // a unit
  int width = static_cast<int>(length * kPixels), height = static_cast<int>(girth * kPixels);
  Rect from = food.PixelRect();
  Vector2 middle(from.x + from.width / 2, from.y + from.height / 2);
  Ref<Texture> texture = MakeAsset<Texture>(width, height);
  for (int x = 0; x < width; ++x) {
    float along = static_cast<float>(x) / kPixels;
    // A full twist makes the half thickness wave between 1 and 0.76; no twist leaves it at 1.
    float thick = 1 - 0.12f * twist * (1 + std::sin(along * 9)),
          ends = std::min(along, length - along) / 0.12f;
    // Rounds the last 0.12 units at both ends, down to about 0.71 of the thickness at the tip.
    if (ends < 1) thick *= std::sqrt(1 - (1 - ends) * (1 - ends) * 0.5f);
    for (int y = 0; y < height; ++y) {
      float down = 1 - 2 * (static_cast<float>(y) + 0.5f) / static_cast<float>(height);
      if (std::abs(down) > thick) continue;
      Vector2 at = middle + Vector2(std::sin(along * 3) * 0.2f * from.width, -down * 0.2f * from.height);
      Color32 color = food.texture->Pixel(static_cast<int>(at.x), static_cast<int>(at.y));
      // Dividing by thick fits the shading to the narrowed bar. Dark bands need a value above
      // 0.75, so a twist up to 0.75 narrows the bar but shows no bands.
      texture->SetPixel(x, y, OnBar(color, down / thick, twist * Repeat(along * 1.4f + down * 0.3f, 1)));
    }
  }
  texture->SetMipmaps(true);
  texture->Apply();
  return MakeAsset<Sprite>(texture, Rect(), Vector2(0.5f, 0.5f), kPixels);
}

}  // namespace Rollmira
