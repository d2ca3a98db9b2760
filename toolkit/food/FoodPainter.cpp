/*
 * Paints the texture that FoodMap describes, for one way of cooking. Paint() fills the columns row
 * by row through PaintRow(), then the two pictures of the grain if a matter has one. Unless the
 * food stays raw, its colours pass through Browned(), Cooked() or Done(), and Stored() puts into
 * alpha how late a place browns. The random numbers start from the same seed for each texture, so
 * the grains of the raw and the cooked one lie in the same places.
 */
#include "toolkit/food/FoodPainter.h"

#include <algorithm>
#include <cmath>

#include "toolkit/food/FoodMap.h"

using namespace engine;

namespace Toolkit {

namespace {

float Brightness(const Color& c) { return c.r * 0.3f + c.g * 0.59f + c.b * 0.11f; }

// What heat makes of a colour right at the fire, and how strongly.
struct Browning {
  Color dark, light;  // of a dark and of a bright food
  float strength;
};
Browning BrowningOf(Cooking cooking) {
  switch (cooking) {
    case Cooking::kBaked:
      return {{0.42f, 0.24f, 0.12f}, {0.95f, 0.68f, 0.36f}, 0.55f};
    case Cooking::kDeepFried:
      return {{0.5f, 0.27f, 0.07f}, {1, 0.71f, 0.24f}, 0.78f};
    default:
      return {{0.35f, 0.2f, 0.1f}, {0.96f, 0.64f, 0.34f}, 0.62f};
  }
}
Color Browned(const Color& c, Cooking cooking) {
  Browning brown = BrowningOf(cooking);
  Color warm(c.r * 0.97f, c.g * 0.72f, c.b * 0.42f);
  // White, when fried: `warm` is (0.97, 0.72, 0.42), the bright tone is (0.96, 0.64, 0.34), and
  // 0.62 of the way between them gives about (0.96, 0.67, 0.37).
  return Lerp(warm, Lerp(brown.dark, brown.light, Brightness(c)), brown.strength);
}
// Further in it only gets warm through.
Color Done(const Color& c) {
  float l = Brightness(c);
  return Lerp(c, Color(l * 1.04f + 0.05f, l * 0.98f + 0.02f, l * 0.86f), 0.38f);
}

class FoodPainter {
 public:
  // Grain needs 512, for two pictures of 256 side by side; without it, 128 leaves 4 pixels to a
  // column.
  FoodPainter(const FoodColors& colors, Cooking cooking)
      : colors_(colors), cooking_(cooking), size_(colors.grained >= 0 ? 512 : 128) {}

  Ref<Texture> Paint() {
    texture_ = MakeAsset<Texture>(size_, size_, Color32(255, 255, 255, 255));
    int rows = size_ / 4;
    for (int column = 0; column < FoodMap::kColumns; ++column)
      for (int row = 0; row < rows; ++row) {
        bool bare = row >= rows / 2;
        // The reverse of InColumn(), counted anew for the bare half: with 16 rows in a half, the
        // first gets a depth of about 0.008 and the last 0.992.
        float v = (static_cast<float>(row % (rows / 2)) + 0.5f) / static_cast<float>(size_);
        PaintRow(column, row, Clamp01((v - FoodMap::kEdge) / (FoodMap::kBare - 2 * FoodMap::kEdge)), bare);
      }
    if (colors_.grained >= 0)
      for (int picture : {0, 1}) PaintGrain(picture);
    texture_->Apply();
    return texture_;
  }

 private:
  struct Shade {
    Color color;
    float late = 0;
  };

  void PaintRow(int column, int row, float depth, bool bare) {
    Shade shade;
    // Loose things count from the right, so column 31 holds the first. They are asked before the
    // skins and win a column that both lists reach.
    int skin = column - FoodMap::kFirstSkin, loose = FoodMap::kColumns - 1 - column;
    if (skin < 0) {
      if (column < static_cast<int>(colors_.matters.size()))
        shade = OfMatter(colors_.matters[column], depth, bare);
    } else if (loose < static_cast<int>(colors_.loose.size())) {
      Color color(colors_.loose[loose]);
      shade = {IsRaw() ? color : Browned(color, cooking_), 0};
    } else if (skin < static_cast<int>(colors_.skins.size())) {
      const FoodColors::Skin& one = colors_.skins[skin];
      shade = {IsRaw()            ? Color(one.color)
               : one.cooked.a > 0 ? Cooked(one.cooked)
                                  : Browned(Color(one.color), cooking_),
               depth * 0.75f};
    }
    int width = size_ / FoodMap::kColumns;
    for (int x = 0; x < width; ++x) texture_->SetPixel(column * width + x, row, Stored(shade));
  }

  bool IsRaw() const { return cooking_ == Cooking::kRaw; }
  Color32 Stored(const Shade& shade) const {
    Color color = shade.color;
    color.a = IsRaw() ? 1 : Clamp01(shade.late);
    return Color32(color);
  }
  // What a text says of frying, the other ways shift a little.
  Color Cooked(Color32 fried) const {
    Color color(fried);
    return cooking_ == Cooking::kFried ? color : Lerp(color, Browned(color, cooking_), 0.35f);
  }

  Shade OfMatter(const FoodColors::Matter& matter, float depth, bool bare) const {
    // Runs from where the matter begins to a depth of about 0.77, where the inner colour is
    // reached: from 0.2, a depth of 0.5 gives 0.3 / 0.57 = 0.53. The 0.05 keeps the divisor above
    // 0 for matters that begin deeper.
    float in = Clamp01((depth - matter.from) / std::max(0.05f, 1 / 1.3f - matter.from));
    Color raw = Lerp(Color(matter.color), Color(matter.inner), SmoothStep(0, 1, in));
    if (IsRaw()) return {raw, 0};
    bool told = matter.cooked.a > 0;
    Color done = told ? Cooked(matter.cooked) : Done(raw),
          brown = Browned(told ? Lerp(raw, Color(matter.cooked), 0.5f) : raw, cooking_);
    // Depth is measured in crusts here: with a deepest of 0.3 and a crust of 0.07, it is fully
    // brown down to 0.0175 and only done from 0.0875 on. A bare face is brown at any depth.
    float inwards = bare ? 0 : SmoothStep(0, 1, Clamp01(depth * colors_.deepest / colors_.crust - 0.25f));
    return {Lerp(brown, done, inwards), bare ? 0.1f : depth * 0.9f};
  }

  float Random() {
    // The seed wraps around at 32 bits. Its upper 24 fit a float exactly, so the result stays
    // below 1.
    seed_ = seed_ * 1664525 + 1013904223;
    return static_cast<float>(seed_ >> 8) / 16777216.0f;
  }

  // Ovals, strewn so that they touch but hardly cover each other.
  void PaintGrain(int picture) {
    const FoodColors::Matter& matter = colors_.matters[colors_.grained];
    Vector2 whole = colors_.pictureSizes[picture], grain = colors_.grainSize / 2;
    std::vector<float> cover(static_cast<size_t>(kPicture) * kPicture), tone(cover.size());
    // Enough ovals to cover the picture 2.2 times, since some find no room: a picture of 1 by 1
    // with grains of 0.1 by 0.04 gets 700 tries.
    int count = static_cast<int>(std::min(20000.0f, whole.x * whole.y / (grain.x * grain.y * kPi) * 2.2f));
    for (int i = 0; i < count; ++i) {
      Vector2 at(Random() * whole.x, Random() * whole.y);
      float angle = Random() * kPi, size = 0.8f + Random() * 0.4f, shade = Random();
      auto strew = [&](const auto& each) { return ForOval(whole, at, grain * size, angle, each); };
      // The first walk only looks. An oval is dropped if a covered pixel lies within 0.8, which is
      // squared and so means 0.89 of its radius; thus only its rim may overlap others.
      bool free = strew([&](size_t pixel, float out) { return cover[pixel] <= 0 || out >= 0.8f; });
      if (!free) continue;
      strew([&](size_t pixel, float out) {
        cover[pixel] = std::min(1.0f, (1 - out) * 3.5f);
        tone[pixel] = shade;
        return true;
      });
    }
    for (int y = 0; y < kPicture; ++y)
      for (int x = 0; x < kPicture; ++x) {
        size_t pixel = static_cast<size_t>(y) * kPicture + x;
        Color color =
            Lerp(Color(matter.color), Lerp(Color(colors_.grain), Color(matter.inner), tone[pixel] * 0.35f),
                 cover[pixel]);
        if (!IsRaw()) color = matter.cooked.a > 0 ? Lerp(color, Cooked(matter.cooked), 0.6f) : Done(color);
        texture_->SetPixel(picture * kPicture + x, kPicture + y, Stored({color, 0.55f}));
      }
  }

  // Each pixel of an oval and how far out it lies, squared; until one says no.
  template <class Each>
  static bool ForOval(Vector2 whole, Vector2 at, Vector2 half, float angle, const Each& each) {
    // The loops walk a square that holds the oval at any angle, cut off at the picture's edges.
    // `own` is the pixel in the oval's own axes, with length 1 at the rim.
    float c = std::cos(angle), s = std::sin(angle), reach = std::max(half.x, half.y);
    auto pixel = [](float place, float size) { return static_cast<int>(place / size * kPicture); };
    for (int y = std::max(0, pixel(at.y - reach, whole.y));
         y <= std::min(kPicture - 1, pixel(at.y + reach, whole.y)); ++y)
      for (int x = std::max(0, pixel(at.x - reach, whole.x));
           x <= std::min(kPicture - 1, pixel(at.x + reach, whole.x)); ++x) {
        Vector2 off((static_cast<float>(x) + 0.5f) / kPicture * whole.x - at.x,
                    (static_cast<float>(y) + 0.5f) / kPicture * whole.y - at.y);
        Vector2 own((off.x * c + off.y * s) / half.x, (off.y * c - off.x * s) / half.y);
        if (own.SqrLength() <= 1 && !each(static_cast<size_t>(y) * kPicture + x, own.SqrLength()))
          return false;
      }
    return true;
  }

  static constexpr int kPicture = 256;
  const FoodColors& colors_;
  Cooking cooking_;
  int size_;
  uint32_t seed_ = 7;
  Ref<Texture> texture_;
};

}  // namespace

Ref<Texture> PaintFood(const FoodColors& colors, Cooking cooking) {
  return FoodPainter(colors, cooking).Paint();
}

}  // namespace Toolkit
