/*
 * Paints a look of a face piece into a square texture, shape by shape, later ones over earlier
 * ones. A shape's numbers become an outline of points, a placing carries these from face units to
 * pixels, and FreeType turns them into a coverage of one byte per pixel. That coverage is cut by
 * the shapes around it and laid over the picture in the shape's colour. Placings and cutting
 * coverages are worked out when first needed and kept for one painting. Shapes and their numbers
 * in the look belong together by index.
 */
#include "toolkit/pictures/faces/FacePainter.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <algorithm>
#include <cmath>
#include <numbers>
#include <optional>
#include <stdexcept>

using namespace engine;

namespace Pictures {

namespace {

using Points = std::vector<Vector2>;
using Coverage = std::vector<uint8_t>;  // by pixel, from the bottom up

// Turned, scaled and moved.
struct Placing {
  // Where the two unit axes go, and where the origin goes.
  Vector2 x{1, 0}, y{0, 1}, at;
  Vector2 operator()(Vector2 p) const { return x * p.x + y * p.y + at; }
  // The inner placing is applied first, then this one; the order matters as soon as one turns and
  // the other moves.
  Placing Of(const Placing& inner) const {
    return {x * inner.x.x + y * inner.x.y, x * inner.y.x + y * inner.y.y, (*this)(inner.at)};
  }
  static Placing About(Vector2 middle, Vector2 size, float degrees, Vector2 by) {
    float angle = degrees * std::numbers::pi_v<float> / 180, c = std::cos(angle), s = std::sin(angle);
    Placing placing{{c * size.x, s * size.x}, {-s * size.y, c * size.y}, {}};
    // Chosen so that the middle lands on middle + by. With middle (10, 0), size 2, no turn and by
    // (0, 5), `at` becomes (-10, 5): the middle goes to (10, 5), and (11, 0) to (12, 5).
    placing.at = middle + by - placing(middle);
    return placing;
  }
};

// --- Outlines

// Smooth through its points, but for the corners.
Points Smooth(const FaceNumbers& numbers, bool closed) {
  constexpr int kSteps = 6;
  const Points& points = numbers.points;
  auto count = static_cast<int>(points.size());
  auto at = [&](int i) {
    // A closed line goes around; an open one repeats its end points, so the tangent there comes
    // from the one neighbour.
    return points[static_cast<size_t>(closed ? (i + count) % count : std::clamp(i, 0, count - 1))];
  };
  auto tangent = [&](int i) {
    float corner = numbers.corners[static_cast<size_t>((i + count) % count)];
    // A corner of 1 leaves no tangent and gives a sharp bend, 0 a smooth one. Looks that are mixed
    // also have values between.
    return (at(i + 1) - at(i - 1)) * (1 - corner) / 2;
  };
  Points line;
  for (int i = 0; i < (closed ? count : count - 1); ++i) {
    Vector2 a = at(i), b = at(i + 1), ta = tangent(i), tb = tangent(i + 1);
    for (int step = 0; step < kSteps; ++step) {
      float t = static_cast<float>(step) / kSteps, t2 = t * t, t3 = t2 * t;
      // A cubic Hermite curve from a to b. Its end, at t = 1, is left to the next piece, so no
      // point comes twice: four points give 24 when closed, and 19 when open with the last one
      // added below.
      line.push_back(a * (2 * t3 - 3 * t2 + 1) + ta * (t3 - 2 * t2 + t) + b * (3 * t2 - 2 * t3) +
                     tb * (t3 - t2));
    }
  }
  if (!closed && count) line.push_back(points.back());
  return line;
}

// The first point of an oval is its middle, the second its half width and half height; u goes from
// -1 at the left end to 1 at the right. Fully open it is an ellipse: with halves of 40 and 20, u =
// 0.6 lies 16 above the middle. Less open or sharper, the power grows and the ends get more
// pointed. A negative opening bends the rim to the other side.
Vector2 RimPoint(const FaceNumbers& oval, bool upper, float u) {
  float open = upper ? oval.open.x : oval.open.y;
  float power = 0.5f + 0.5f * std::max(0.f, 1 - std::abs(open)) + oval.sharp;
  float high = oval.points[1].y * open * std::pow(std::max(0.f, 1 - u * u), power);
  return oval.points[0] + Vector2(u * oval.points[1].x, upper ? high : -high);
}

Points Rim(const FaceNumbers& oval, bool upper, Vector2 span) {
  constexpr int kSteps = 24;
  Points line;
  for (int i = 0; i <= kSteps; ++i) {
    // Close together where it is steep.
    float share = 0.5f - 0.5f * std::cos(std::numbers::pi_v<float> * static_cast<float>(i) / kSteps);
    line.push_back(RimPoint(oval, upper, Lerp(span.x, span.y, share)));
  }
  return line;
}

Points Oval(const FaceNumbers& numbers) {
  // Along the top to the right and back below to the left. Both rims meet at the ends, so the
  // lower one gives up its first and last point: 25 + 23 = 48 points.
  Points outline = Rim(numbers, true, {-1, 1}), lower = Rim(numbers, false, {1, -1});
  outline.insert(outline.end(), lower.begin() + 1, lower.end() - 1);
  return outline;
}

Points Box(const FaceNumbers& numbers) {
  constexpr int kSteps = 5;
  Vector2 half = numbers.points[1];
  // A larger radius than half the shorter side would turn the inner corners inside out.
  float round = std::min({numbers.round, half.x, half.y});
  Points outline;
  for (int corner = 0; corner < 4; ++corner)
    for (int i = 0; i <= kSteps; ++i) {
      // A quarter circle for each corner, counterclockwise from the upper right. The straight
      // sides come about by themselves between the end of one and the start of the next.
      float angle =
          (static_cast<float>(corner) + static_cast<float>(i) / kSteps) * std::numbers::pi_v<float> / 2;
      Vector2 inner{(half.x - round) * (corner == 0 || corner == 3 ? 1.f : -1.f),
                    (half.y - round) * (corner < 2 ? 1.f : -1.f)};
      outline.push_back(numbers.points[0] + inner + Vector2(std::cos(angle), std::sin(angle)) * round);
    }
  return outline;
}

// --- Pixels

class Raster {
 public:
  Raster() {
    if (FT_Init_FreeType(&library_) || FT_Stroker_New(library_, &stroker_))
      throw std::runtime_error("FreeType can't be used.");
  }
  ~Raster() {
    FT_Stroker_Done(stroker_);
    FT_Done_FreeType(library_);
  }
  // It owns the FreeType handles; a copy would free them twice.
  Raster(const Raster&) = delete;

  void Fill(const Points& outline, const Placing& placing, int pixels, Coverage& into) {
    if (outline.size() < 3) return;
    Outline shape(library_, outline.size(), 1);
    for (const Vector2& point : outline) shape.Add(placing(point));
    shape.EndLine();
    Render(shape.outline, pixels, into);
  }

  // With round ends and corners.
  void Stroke(const Points& line, bool closed, float wide, const Placing& placing, int pixels,
              Coverage& into) {
    if (line.size() < 2 || wide <= 0) return;
    // The stroke is made in the shape's own units and placed afterwards, so its width is scaled
    // and turned along with the shape. Setting the stroker also rewinds it, which lets one serve
    // for all lines.
    FT_Stroker_Set(stroker_, Fixed(wide / 2), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Vector start = ToVector(line[0]);
    FT_Stroker_BeginSubPath(stroker_, &start, !closed);
    for (size_t i = 1; i < line.size(); ++i) {
      FT_Vector to = ToVector(line[i]);
      FT_Stroker_LineTo(stroker_, &to);
    }
    FT_Stroker_EndSubPath(stroker_);
    FT_UInt points = 0, contours = 0;
    FT_Stroker_GetCounts(stroker_, &points, &contours);
    Outline shape(library_, points, contours);
    // Export appends after the points that are counted already, and a new outline counts all that
    // it has room for.
    shape.outline.n_points = shape.outline.n_contours = 0;
    FT_Stroker_Export(stroker_, &shape.outline);
    for (int i = 0; i < shape.outline.n_points; ++i) {
      FT_Vector& point = shape.outline.points[i];
      point = ToVector(placing({static_cast<float>(point.x) / kUnit, static_cast<float>(point.y) / kUnit}));
    }
    Render(shape.outline, pixels, into);
  }

 private:
  static constexpr float kUnit = 64;
  // FreeType counts in 64ths: 1.5 becomes 96.
  static FT_Pos Fixed(float value) { return std::lround(value * kUnit); }
  static FT_Vector ToVector(Vector2 point) { return {Fixed(point.x), Fixed(point.y)}; }

  struct Outline {
    Outline(FT_Library library, size_t points, size_t contours) : library(library) {
      if (FT_Outline_New(library, static_cast<FT_UInt>(points), static_cast<FT_Int>(contours), &outline))
        throw std::runtime_error("An outline has too many points.");
      outline.n_points = 0;
    }
    ~Outline() { FT_Outline_Done(library, &outline); }
    Outline(const Outline&) = delete;
    void Add(Vector2 point) {
      outline.tags[outline.n_points] = FT_CURVE_TAG_ON;
      outline.points[outline.n_points++] = ToVector(point);
    }
    // A contour is given by the index of its last point; without it FreeType would not know where
    // the outline ends.
    void EndLine() { outline.contours[0] = static_cast<short>(outline.n_points - 1); }
    FT_Library library;
    FT_Outline outline{};
  };

  // What is there already stays covered.
  void Render(FT_Outline& outline, int pixels, Coverage& into) {
    // Kept between calls to save allocations, so it has to be cleared each time.
    static Coverage fresh;
    fresh.assign(into.size(), 0);
    FT_Bitmap bitmap{};
    bitmap.width = bitmap.rows = static_cast<unsigned>(pixels);
    bitmap.pitch = -pixels;  // from the bottom up
    bitmap.buffer = fresh.data();
    bitmap.num_grays = 256;
    bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
    FT_Outline_Get_Bitmap(library_, &outline, &bitmap);
    // The larger one, not the sum: a border overlaps the fill of its own shape, and an edge pixel
    // that both cover with 128 stays at 128.
    for (size_t i = 0; i < into.size(); ++i) into[i] = std::max(into[i], fresh[i]);
  }
  FT_Library library_ = nullptr;
  FT_Stroker stroker_ = nullptr;
};

Raster& TheRaster() {
  // Made at the first call. When FreeType fails it throws there, and the next call tries again.
  static Raster raster;
  return raster;
}

// --- A look

class Painting {
 public:
  // Keeps references to the piece and the look, which must outlive it. With 256 pixels the scale
  // is 0.8, and the unit point (100, 0) lands on (208, 128). A tilt of 10 turns the left side by
  // 10 degrees and the right one by -10.
  Painting(const FacePiece& piece, const FaceLook& look, float side, int pixels)
      : piece_(piece),
        look_(look),
        pixels_(pixels),
        placings_(piece.shapes.size()),
        insides_(piece.shapes.size()) {
    float scale = static_cast<float>(pixels) / kFaceFrame;
    Vector2 middle = Vector2(1, 1) * static_cast<float>(pixels) / 2;
    Placing toPixels{{scale, 0}, {0, scale}, middle};
    const FaceNumbers& whole = look.whole;
    whole_ = toPixels.Of(Placing::About({}, whole.size, whole.turn - look.tilt * side, whole.by));
  }

  void Paint(std::vector<Color32>& picture) {
    for (size_t i = 0; i < piece_.shapes.size(); ++i) {
      const FaceNumbers& now = look_.shapes[i];
      constexpr float kTooSmall = 0.12f;
      // A shape squeezed nearly flat is not drawn, but others can still be in it or hang on it.
      // The absolute value lets mirrored ones through.
      if (std::abs(now.size.x) < kTooSmall || std::abs(now.size.y) < kTooSmall) continue;
      Coverage covered = Covered(i, true);
      Cut(i, covered);
      if (now.shade > 0) {
        // The whole shape in a darker tint first; then its own colour covers all but a strip at
        // the right. A shade of 10 units is 8 pixels wide in a picture of 256.
        Lay(covered, Lerp(now.color, Color(0.17f, 0.14f, 0.25f), 0.22f), picture);
        Shift(covered, static_cast<int>(std::lround(now.shade * static_cast<float>(pixels_) / kFaceFrame)));
      }
      Lay(covered, now.color, picture);
    }
  }

 private:
  const FaceShape& Shape(size_t i) const { return piece_.shapes[i]; }
  static size_t Index(int i) { return static_cast<size_t>(i); }

  // Still in face units, without the placing of the whole. A rim takes over that of its oval, a
  // hanging shape gets only a position from its host, and a shape inside another moves, turns and
  // scales with it. Shapes must not refer to each other in a circle, or this would not end.
  Placing PlacingOf(size_t i) {
    if (placings_[i]) return *placings_[i];
    const FaceShape& shape = Shape(i);
    const FaceNumbers& now = look_.shapes[i];
    Placing placing;
    if (shape.rim >= 0) {
      placing = PlacingOf(Index(shape.rim));
    } else if (shape.host >= 0) {
      placing = Placing::About({}, now.size, now.turn, HangsAt(shape, now.along) + now.by);
    } else {
      placing = Placing::About(shape.middle, now.size, now.turn, now.by);
      if (shape.inside >= 0) placing = PlacingOf(Index(shape.inside)).Of(placing);
    }
    placings_[i] = placing;
    return placing;
  }

  Vector2 HangsAt(const FaceShape& shape, float along) {
    size_t host = Index(shape.host);
    const FaceNumbers& now = look_.shapes[host];
    Placing placing = PlacingOf(host);
    // On an oval `along` is u, from -1 to 1. On other hosts it goes from 0 to 1.
    if (Shape(host).form == FaceShape::Form::kOval) return placing(RimPoint(now, !shape.hangsBelow, along));
    Points line = OutlineOf(host);
    float place = Clamp01(along) * static_cast<float>(line.size() - 1);
    // By count of points, not by length: 0.5 on a line of 19 is its tenth. At 1 the last pair is
    // used with a share of 1, which is the last point itself. The host needs at least two points.
    auto before = std::min(static_cast<size_t>(place), line.size() - 2);
    return placing(Lerp(line[before], line[before + 1], place - static_cast<float>(before)));
  }

  Points OutlineOf(size_t i) const {
    using enum FaceShape::Form;
    const FaceNumbers& now = look_.shapes[i];
    switch (Shape(i).form) {
      case kOval:
        return Oval(now);
      case kBox:
        return Box(now);
      case kBlob:
        return Smooth(now, true);
      case kLine:
        return Smooth(now, false);
      default:
        // Built from the oval's numbers in this look, so a rim follows when the oval opens or
        // closes; only the span is its own.
        return Rim(look_.shapes[Index(Shape(i).rim)], Shape(i).form == kUpperRim, now.span);
    }
  }

  Coverage Covered(size_t i, bool grown) {
    using enum FaceShape::Form;
    Coverage covered(static_cast<size_t>(pixels_) * static_cast<size_t>(pixels_));
    bool filled = Shape(i).form == kOval || Shape(i).form == kBox || Shape(i).form == kBlob;
    Placing placing = whole_.Of(PlacingOf(i));
    Points outline = OutlineOf(i);
    if (filled) TheRaster().Fill(outline, placing, pixels_, covered);
    // Lines and rims consist of nothing but their stroke. Filled shapes get theirs when grown;
    // without it, they cut others at their bare outline.
    if (!filled || grown)
      TheRaster().Stroke(outline, filled, look_.shapes[i].wide, placing, pixels_, covered);
    return covered;
  }

  // By the shape that it is in, and by what that one is in.
  void Cut(size_t i, Coverage& covered) {
    if (Shape(i).inside < 0) return;
    size_t inside = Index(Shape(i).inside);
    if (insides_[inside].empty()) {
      insides_[inside] = Covered(inside, false);
      // Cut in turn before it is kept, so a shape three deep is limited by both around it.
      Cut(inside, insides_[inside]);
    }
    const Coverage& left = insides_[inside];
    // Soft edges multiply: half covered in a half covered place leaves about a quarter.
    for (size_t k = 0; k < covered.size(); ++k) covered[k] = static_cast<uint8_t>(covered[k] * left[k] / 255);
  }

  // Only what is also covered so far to the right stays.
  void Shift(Coverage& covered, int by) const {
    for (int row = 0; row < pixels_; ++row)
      for (int column = 0; column < pixels_; ++column) {
        size_t at = Index(row * pixels_ + column);
        // Reads ahead in the row, where nothing is changed yet, so it can work in place from left
        // to right. With columns 10 to 19 covered and a shift of 3, 10 to 16 stay. `by` must not
        // be negative.
        covered[at] = std::min(covered[at], column + by < pixels_ ? covered[at + Index(by)] : uint8_t{0});
      }
  }

  static void Lay(const Coverage& covered, const Color& color, std::vector<Color32>& picture) {
    Color32 ink(color);
    for (size_t i = 0; i < covered.size(); ++i) {
      int over = covered[i];
      if (over == 0) continue;
      Color32& under = picture[i];
      // Colours are weighted by what each contributes to the alpha. Coverage of 128 over an opaque
      // pixel gives 128 + 127 = 255; over an empty one the ink stays pure with an alpha of 128. As
      // uncovered pixels were skipped, `all` is at least 1.
      int rest = under.a * (255 - over) / 255, all = over + rest;
      auto mix = [&](int a, int b) { return static_cast<uint8_t>((a * over + b * rest) / all); };
      under = {mix(ink.r, under.r), mix(ink.g, under.g), mix(ink.b, under.b), static_cast<uint8_t>(all)};
    }
  }

  const FacePiece& piece_;
  const FaceLook& look_;
  int pixels_;
  Placing whole_;
  std::vector<std::optional<Placing>> placings_;
  std::vector<Coverage> insides_;  // of the shapes that others are in
};

// Filtering mixes in what can't be seen: it takes the colour of its neighbours.
void Bleed(std::vector<Color32>& picture, int pixels) {
  // To the right, to the left, then up and down. Alpha stays 0, so nothing new is seen, and a
  // pixel coloured here does not pass its colour on: it gets just one pixel far.
  for (size_t i = 1; i < picture.size(); ++i)
    if (picture[i].a == 0 && picture[i - 1].a != 0)
      picture[i] = {picture[i - 1].r, picture[i - 1].g, picture[i - 1].b, 0};
  for (size_t i = picture.size() - 1; i > 0; --i)
    if (picture[i - 1].a == 0 && picture[i].a != 0)
      picture[i - 1] = {picture[i].r, picture[i].g, picture[i].b, 0};
  auto row = static_cast<size_t>(pixels);
  for (size_t i = row; i < picture.size(); ++i) {
    Color32 &low = picture[i - row], &high = picture[i];
    if (high.a == 0 && low.a != 0) high = {low.r, low.g, low.b, 0};
    if (low.a == 0 && high.a != 0) low = {high.r, high.g, high.b, 0};
  }
}

}  // namespace

void PaintFace(const FacePiece& piece, const FaceLook& look, float side, Texture& picture) {
  std::vector<Color32>& pixels = picture.EditPixels();
  // Laying mixes with what is there, so the last look has to go first. The texture must be square,
  // as its width serves for both sides.
  std::fill(pixels.begin(), pixels.end(), Color32{0, 0, 0, 0});
  Painting(piece, look, side, picture.Width()).Paint(pixels);
  Bleed(pixels, picture.Width());
  picture.Apply();
}

}  // namespace Pictures
