/*
 * Builds a whole face as one coloured mesh, anew in each late frame. OnLateFrame opens a FaceBrush
 * on the mesh, and the Paint methods add discs, areas and lines to it, where later shapes cover
 * earlier ones. Curves are functions of -1..1 that Along turns into points. The brush hands the
 * mesh over when it goes out of scope, so all painting has to happen during its life.
 */
#include "modules/Simmerly/character/CharacterFace.h"

#include <cmath>

#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Simmerly {

static constexpr Color kDark{0.17f, 0.14f, 0.25f, 1};

// Flat shapes with soft edges, each over those before it.
class FaceBrush {
 public:
  explicit FaceBrush(Mesh& mesh) : mesh_(mesh) {
    mesh_.Clear();
    // One empty list of triangles, which Triangle fills at index 0.
    mesh_.triangles = {{}};
  }
  // Bounds and change notice wait until here, when all points are in.
  ~FaceBrush() {
    mesh_.RecalculateBounds();
    mesh_.Changed();
  }

  // A fan around the centre, with a ring outside it that fades to alpha 0 over kSoft. The last of
  // the 29 steps lies on the first again and closes the circle.
  void Disc(Vector2 middle, Vector2 radii, const Color& color) {
    constexpr int kPieces = 28;
    uint32_t centre = Add(middle, color), before = 0;
    for (int i = 0; i <= kPieces; ++i) {
      float angle = 2 * kPi * static_cast<float>(i) / kPieces;
      Vector2 way(std::cos(angle), std::sin(angle));
      uint32_t rim = Add(middle + way * radii, color);
      Add(middle + way * (radii + Vector2(kSoft, kSoft)), color.WithAlpha(0));
      if (i > 0) {
        Triangle(centre, before, rim);
        // Each soft point is added right after its rim point, so it is always at the rim's index
        // plus one.
        Quad(before, before + 1, rim, rim + 1);
      }
      before = rim;
    }
  }

  // Between two lines of as many points.
  void Area(const std::vector<Vector2>& upper, const std::vector<Vector2>& lower, const Color& color) {
    uint32_t before = 0;
    for (size_t i = 0; i < upper.size(); ++i) {
      uint32_t at = Add(upper[i], color);
      Add(lower[i], color);
      if (i > 0) Quad(before, before + 1, at, at + 1);
      before = at;
    }
  }

  // Needs at least one point. Each gets four vertices across the line, which make a soft, a solid
  // and a soft band.
  void Line(const std::vector<Vector2>& points, float width, const Color& color) {
    uint32_t before = 0;
    for (size_t i = 0; i < points.size(); ++i) {
      // The direction runs from the point before to the point after, which smooths the bends. At
      // either end the point itself stands in for the missing neighbour.
      Vector2 along = (points[std::min(i + 1, points.size() - 1)] - points[i > 0 ? i - 1 : 0]).Normalized(),
              across(-along.y, along.x);
      uint32_t at = Add(points[i] + across * (width / 2 + kSoft), color.WithAlpha(0));
      Add(points[i] + across * (width / 2), color);
      Add(points[i] - across * (width / 2), color);
      Add(points[i] - across * (width / 2 + kSoft), color.WithAlpha(0));
      for (uint32_t k = 0; i > 0 && k < 3; ++k) Quad(before + k, before + k + 1, at + k, at + k + 1);
      before = at;
    }
    // Discs make the ends round.
    for (Vector2 end : {points.front(), points.back()}) Disc(end, {width / 2, width / 2}, color);
  }

 private:
  static constexpr float kSoft = 0.014f;
  uint32_t Add(Vector2 at, const Color& color) {
    mesh_.positions.push_back(at);
    mesh_.colors.push_back(color);
    return static_cast<uint32_t>(mesh_.positions.size() - 1);
  }
  void Triangle(uint32_t a, uint32_t b, uint32_t c) {
    mesh_.triangles[0].insert(mesh_.triangles[0].end(), {a, b, c});
  }
  // Here a and b are one edge and c and d the next, in the same order; the two triangles share the
  // diagonal from b to c.
  void Quad(uint32_t a, uint32_t b, uint32_t c, uint32_t d) {
    Triangle(a, b, c);
    Triangle(b, d, c);
  }
  Mesh& mesh_;
};

// Points along something that is told for -1..1.
template <class F>
static std::vector<Vector2> Along(F place) {
  // Always 23 points, so two curves made by Along fit together in Area.
  constexpr int kPieces = 22;
  std::vector<Vector2> points;
  for (int i = 0; i <= kPieces; ++i) points.push_back(place(2 * static_cast<float>(i) / kPieces - 1));
  return points;
}
// Height of a half circle over -1..1. The max keeps the root from a negative number where t lies a
// little outside.
static float Round(float t) { return std::sqrt(std::max(0.f, 1 - t * t)); }

void CharacterFace::Fields(FieldVisitor& f) {
  f("eyes", eyes), f("eyeSize", eyeSize), f("mouth", mouth), f("skin", skin), f("iris", iris),
      f("brow", brow), f("fang", fang), f("head", head);
  f("open", open), f("wide", wide), f("smile", smile), f("skew", skew), f("tongue", tongue), f("lid", lid),
      f("squint", squint), f("raise", raise), f("frown", frown), f("pupil", pupil), f("cross", cross),
      f("blush", blush), f("puff", puff);
}

// Each face has a mesh of its own, since the brush clears and refills it.
void CharacterFace::OnStart() { Get<MeshRenderer>()->SetSharedMesh(MakeAsset<Mesh>()); }

Color CharacterFace::Skin() const { return head ? skin * head->GetColor() : skin; }

Vector2 CharacterFace::Mouth() const {
  return Owner().TransformPoint(mouth + Vector2(skew, -0.2f * open)).XY();
}

void CharacterFace::OnLateFrame() {
  Ref<MeshRenderer> renderer = Get<MeshRenderer>();
  if (!renderer->SharedMesh()) return;
  FaceBrush brush(*renderer->SharedMesh());
  // Cheeks come first, so that eyes and mouth lie over them.
  PaintCheeks(brush);
  for (float side : {-1.f, 1.f}) {
    PaintEye(brush, side);
    PaintBrow(brush, side);
  }
  PaintMouth(brush);
}

void CharacterFace::PaintEye(FaceBrush& brush, float side) const {
  Vector2 eye(side * eyes.x, eyes.y), room = eyeSize * 0.42f;
  brush.Disc(eye, eyeSize, {1, 1, 1, 1});
  // With cross at 0 the eye follows look; at 1 each goes fully towards the nose, the right one to
  // -1 and the left one to 1, and looks neither up nor down.
  Vector2 seen(look.x * (1 - cross) - side * cross, look.y * (1 - cross));
  Vector2 at = eye + seen * room;
  // With pupil at 1, an iris moved fully sideways reaches 0.42 + 0.5 = 0.92 of the eye's half
  // width, so it stays within the white.
  float size = eyeSize.x * 0.5f * pupil;
  brush.Disc(at, {size, size * 1.08f}, iris);
  brush.Disc(at, {size * 0.62f, size * 0.68f}, kDark);
  // The glint sits at the upper left in both eyes and isn't mirrored, as if from one light.
  brush.Disc(at + Vector2(-0.3f, 0.36f) * size, {size * 0.3f, size * 0.3f}, {1, 1, 1, 1});
  PaintLid(brush, eye);
}

void CharacterFace::PaintLid(FaceBrush& brush, Vector2 eye) const {
  // A little larger than the eye, so that a lid covers its soft edge too.
  Vector2 reach = eyeSize * 1.07f;
  Color shade = Lerp(Skin(), {0.35f, 0.12f, 0.2f, 1}, 0.12f);
  // The more closed of lid and blink wins, so a blink never opens an eye that a clip has closed
  // further.
  float upper = Clamp01(std::max(lid, blink)), lower = Clamp01(squint) * 0.6f;
  auto cover = [&](float share, float way) {
    if (share < 0.02f) return;
    auto rim = [&](float t) { return eye + Vector2(t * reach.x, way * Round(t) * reach.y); };
    auto edge = [&](float t) {
      // The edge moves from the lid's own rim at share 0 over the middle at 0.5 to the opposite
      // rim at 1. The clamp keeps it inside the eye's outline.
      float y = way * (1 - 2 * share) * reach.y - 0.05f * way * Round(t) * (1 - share);
      return eye + Vector2(t * reach.x, Clamp(y, -Round(t) * reach.y, Round(t) * reach.y));
    };
    brush.Area(Along(rim), Along(edge), shade);
    if (way > 0) brush.Line(Along(edge), 0.05f, kDark);
  };
  cover(lower, -1);
  // The upper lid comes last and covers the lower one where they meet.
  cover(upper, 1);
  // Without an upper lid there is no dark edge, so a lash line along the top of the eye takes its
  // place.
  if (upper < 0.02f) {
    auto lash = [&](float t) {
      return eye + Vector2(t * 0.9f * eyeSize.x, Round(t * 0.9f) * eyeSize.y + 0.01f);
    };
    brush.Line(Along(lash), 0.045f, kDark.WithAlpha(0.85f));
  }
}

void CharacterFace::PaintBrow(FaceBrush& brush, float side) const {
  Vector2 middle(side * eyes.x, eyes.y + eyeSize.y + 0.2f + 0.28f * raise);
  auto place = [&](float t) {
    // Multiplying by side mirrors the slope: a positive frown lowers the inner end of both brows
    // and raises the outer one.
    return middle + Vector2(t * 0.34f, 0.07f * Round(t) + 0.2f * frown * t * side);
  };
  brush.Line(Along(place), 0.1f, brow);
}

void CharacterFace::PaintCheeks(FaceBrush& brush) const {
  for (float side : {-1.f, 1.f}) {
    Vector2 at(side * (eyes.x + 0.42f + 0.18f * puff), mouth.y + 0.32f - 0.12f * puff);
    // The root makes the area of the bulge, not its radius, grow evenly with puff.
    if (puff > 0.03f)
      brush.Disc(at, Vector2(0.62f, 0.52f) * std::sqrt(puff), Lerp(Skin(), {1, 1, 1, 1}, 0.08f));
    brush.Disc(at + Vector2(0, 0.02f), Vector2(0.27f, 0.18f) * (1 + 0.4f * puff),
               Color(1, 0.36f, 0.42f, 0.55f * blush));
  }
}

void CharacterFace::PaintMouth(FaceBrush& brush) const {
  Vector2 middle = mouth + Vector2(skew, 0);
  float half = 0.78f * wide, gape = std::max(0.f, open);
  // With smile at 1 the corners rise by 0.132 and the middle sinks by 0.108; a negative smile
  // turns this round.
  auto bend = [&](float t) { return smile * 0.24f * (t * t - 0.45f); };
  auto upper = [&](float t) { return middle + Vector2(t * half, bend(t) + 0.3f * gape * Round(t)); };
  auto lower = [&](float t) { return middle + Vector2(t * half, bend(t) - 0.95f * gape * Round(t)); };
  if (gape > 0.02f) {
    brush.Area(Along(upper), Along(lower), {0.36f, 0.08f, 0.18f, 1});
    auto tip = [&](float t) {
      // The tongue ends where t * t * 1.9 reaches 1, at about 0.73 to either side. Beyond that tip
      // equals lower and the area has no height.
      float rise = gape * (0.25f + 0.6f * tongue) * std::max(0.f, 1 - t * t * 1.9f);
      return Vector2(lower(t).x, std::min(lower(t).y + rise, upper(t).y));
    };
    brush.Area(Along(tip), Along(lower), {1, 0.45f, 0.52f, 1});
    auto teeth = [&](float t) {
      // Teeth grow with the gape up to 0.17, reached at about 0.49, and leave the corners of the
      // mouth free.
      float bite = std::min(0.17f, 0.35f * gape) * (std::abs(t) < 0.86f ? 1.f : 0.f);
      // Fangs keep only two peaks at -0.55 and 0.55. Each is 1.6 times as long there and shrinks
      // to about a fifth of that before it stops 0.16 away.
      if (fang > 0)
        bite *= std::abs(std::abs(t) - 0.55f) < 0.16f ? 1.6f - 8 * std::abs(std::abs(t) - 0.55f) : 0;
      return Vector2(upper(t).x, std::max(upper(t).y - bite, lower(t).y));
    };
    brush.Area(Along(upper), Along(teeth), {1, 0.99f, 0.94f, 1});
    brush.Line(Along(lower), 0.06f, kDark);
  }
  // Drawn even when the mouth is shut, where this line alone is the mouth.
  brush.Line(Along(upper), 0.065f, kDark);
}

}  // namespace Simmerly
