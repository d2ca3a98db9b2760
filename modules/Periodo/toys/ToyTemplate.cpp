/*
 * Draws seven toys from plain shapes and lists them with the numbers that describe their bodies.
 * Each painter works around the origin and lays its shapes from back to front, so the order of the
 * calls decides what covers what. Eye and Face are shared and turn the ToyFace into open or shut
 * eyes and a calm or happy mouth. The table at the end ties each painter to its radius, outline,
 * weight, bounce and pitch.
 */
#include "modules/Periodo/toys/ToyTemplate.h"

#include <cmath>

using namespace engine;
using Pictures::Way;

namespace Periodo {

namespace {

constexpr Color kInk{0.17f, 0.14f, 0.25f}, kWhite{1, 1, 1}, kRed{0.95f, 0.33f, 0.36f},
    kYellow{1, 0.8f, 0.27f}, kBlue{0.27f, 0.6f, 0.95f}, kSteel{0.68f, 0.74f, 0.85f}, kShine{1, 1, 1, 0.7f};

void Eye(Painter& painter, Vector2 at, float radius, const ToyFace& face) {
  // There is no half-shut eye: below 0.2 it is a line, from 0.2 up it is fully drawn.
  if (face.open < 0.2f) return painter.Line({at - Vector2(radius, 0), at + Vector2(radius, 0)}, 0.05f, kInk);
  painter.Spot(at, radius, kWhite);
  painter.Spot(at, radius * 0.62f, kInk);
  // The glint's offset is scaled by the radius, so it stays up and to the left in the pupil at any
  // size.
  painter.Spot(at + Vector2(-0.2f, 0.24f) * radius, radius * 0.2f, kWhite);
}

void Face(Painter& painter, Vector2 at, float width, const ToyFace& face) {
  // Everything follows from the width: at 0.5 the eyes have a radius of 0.18 and sit 0.25 to
  // either side, and the mouth lies 0.26 below them.
  for (float side : {-1.0f, 1.0f}) Eye(painter, at + Vector2(side * width / 2, 0), 0.36f * width, face);
  const Vector2 mouth = at - Vector2(0, 0.52f * width);
  if (face.isHappy) return painter.Bowl(mouth, {0.3f * width, 0.34f * width}, kInk);
  // The ends lie 0.06 above the middle, which makes a slight smile. These heights and the line's
  // thickness don't grow with the width.
  painter.Line({mouth + Vector2(-0.2f * width, 0.04f), mouth - Vector2(0, 0.02f),
                mouth + Vector2(0.2f * width, 0.04f)},
               0.05f, kInk);
}

void PaintBall(Painter& painter, const ToyFace& face) {
  static constexpr float kRadius = 0.68f;
  painter.Disc({}, {kRadius, kRadius}, kWhite, 0, 40);
  const Color stripes[] = {kRed, kYellow, kBlue};
  for (int stripe = 0; stripe < 3; ++stripe) {
    std::vector<Vector2> piece{{}};
    // Each piece is a wedge from the centre, with 8 steps of 7.5 degrees, so 60 in all. As they
    // start 120 degrees apart, equal white gaps remain between them.
    for (int i = 0; i <= 8; ++i)
      piece.push_back(Way(120.0f * static_cast<float>(stripe) + 7.5f * static_cast<float>(i)) * kRadius);
    painter.Fill(piece, stripes[stripe], stripes[stripe]);
  }
  painter.Spot({-0.3f, 0.42f}, {0.14f, 0.08f}, kShine);
  Face(painter, {0, 0.06f}, 0.5f, face);
}

// Seen from the side, so it has one eye and doesn't use Face.
void PaintDuck(Painter& painter, const ToyFace& face) {
  const Color dark = Shade(kYellow, -0.16f), beak{1, 0.52f, 0.2f};
  painter.Fill({{-0.45f, 0.1f}, {-0.88f, 0.28f}, {-0.72f, -0.16f}, {-0.45f, -0.25f}}, kYellow,
               dark);  // its tail
  painter.Disc({-0.06f, -0.2f}, {0.68f, 0.42f}, kYellow, 0, 36);
  painter.Disc({0.26f, 0.34f}, {0.4f, 0.38f}, kYellow, 0, 36);
  painter.Spot({-0.2f, -0.14f}, {0.32f, 0.2f}, dark);
  painter.Spot({-0.24f, -0.1f}, {0.3f, 0.18f}, Shade(kYellow, 0.25f));
  // The lower half of the open beak goes first, so that the upper half covers the place where they
  // join.
  if (face.isHappy)
    painter.Fill({{0.56f, 0.24f}, {0.92f, 0.08f}, {0.6f, 0.1f}}, Shade(beak, -0.2f), Shade(beak, -0.2f));
  painter.Fill({{0.56f, 0.38f}, {0.78f, 0.36f}, {0.96f, 0.24f}, {0.58f, 0.2f}}, beak, beak);
  Eye(painter, {0.34f, 0.44f}, 0.14f, face);
}

void PaintDie(Painter& painter, const ToyFace& face) {
  const Color side{0.55f, 0.82f, 0.45f};
  painter.Box({}, {0.56f, 0.56f}, 0.15f, Shade(side, -0.2f));
  // Smaller than the dark box and shifted up and to the left, so more of the dark one shows below
  // and on the right, as an edge. The dots and the face are centred on the same x of -0.03.
  painter.Box({-0.03f, 0.04f}, {0.52f, 0.51f}, 0.14f, side);
  for (float x : {-0.36f, 0.3f}) painter.Spot({x, -0.3f}, 0.08f, kWhite);
  for (float x : {-0.36f, 0.3f}) painter.Spot({x, 0.38f}, 0.08f, kWhite);
  Face(painter, {-0.03f, 0.12f}, 0.42f, face);
}

void PaintRocket(Painter& painter, const ToyFace& face) {
  // One fin, mirrored by the sign of its x values. Fins and nozzle come before the hull, which
  // hides their roots.
  for (float side : {-1.0f, 1.0f})
    painter.Fill(
        {{0.26f * side, -0.05f}, {0.62f * side, -0.5f}, {0.56f * side, -0.72f}, {0.2f * side, -0.52f}}, kRed,
        Shade(kRed, -0.2f));
  painter.Box(Vector2(0, -0.62f), {0.2f, 0.12f}, 0.05f, kInk);
  painter.Disc({0, 0.02f}, {0.38f, 0.78f}, {0.93f, 0.95f, 1}, 0, 40);
  painter.Fill({{-0.29f, 0.52f}, {-0.17f, 0.72f}, {0, 0.86f}, {0.17f, 0.72f}, {0.29f, 0.52f}}, kRed, kRed);
  painter.Spot({0, 0.14f}, 0.27f, kBlue);
  Eye(painter, {0, 0.14f}, 0.2f, face);
  painter.Line({{-0.1f, -0.28f}, {0, -0.32f}, {0.1f, -0.28f}}, 0.05f, kInk);
}

void PaintMagnet(Painter& painter, const ToyFace& face) {
  // One open line: down the left arm, around the lower half circle from 180 to 360 degrees in
  // steps of 15, and up the right arm.
  std::vector<Vector2> bow{{-0.38f, 0.4f}};
  for (int i = 0; i <= 12; ++i)
    bow.push_back(Way(180 + 15.0f * static_cast<float>(i)) * 0.38f + Vector2(0, -0.12f));
  bow.push_back({0.38f, 0.4f});
  painter.Line(bow, 0.4f, Shade(kRed, -0.25f));
  // The same line, thinner by 0.06, leaves a dark rim of 0.03 on both sides.
  painter.Line(bow, 0.34f, kRed);
  for (float side : {-1.0f, 1.0f}) {
    painter.Box(Vector2(0.38f * side, 0.52f), {0.2f, 0.18f}, 0.04f, kSteel);
    Eye(painter, {0.38f * side, 0.1f}, 0.16f, face);
  }
  painter.Line({{-0.12f, -0.48f}, {0, -0.53f}, {0.12f, -0.48f}}, 0.05f, kInk);
}

void PaintNut(Painter& painter, const ToyFace& face) {
  std::vector<Vector2> edge, top;
  for (int i = 0; i < 6; ++i) {
    edge.push_back(Way(60.0f * static_cast<float>(i)) * 0.68f);
    // The smaller hexagon leaves the darker one visible as a bevel all around.
    top.push_back(edge.back() * 0.88f);
  }
  painter.Fill(edge, Shade(kSteel, -0.1f), Shade(kSteel, -0.3f));
  painter.Fill(top, Shade(kSteel, 0.3f), kSteel);
  painter.Spot({0, -0.12f}, face.isHappy ? 0.25f : 0.2f, kInk);  // the hole is its mouth
  painter.Spot({0, -0.22f}, {0.12f, 0.07f}, {1, 0.5f, 0.6f});
  for (float side : {-1.0f, 1.0f}) Eye(painter, {0.22f * side, 0.27f}, 0.15f, face);
}

void PaintStar(Painter& painter, const ToyFace& face) {
  const Color plush{0.72f, 0.5f, 0.95f};
  // Painted twice, the darker and larger star first, so that a rim of it remains.
  for (float size : {1.0f, 0.88f}) {
    std::vector<Vector2> star;
    // Ten points, 36 degrees apart, alternate between tip and notch: the first lies straight up at
    // 0.66, the next at 126 degrees and 0.42.
    for (int i = 0; i < 10; ++i)
      star.push_back(Way(90 + 36.0f * static_cast<float>(i)) * ((i % 2 ? 0.42f : 0.66f) * size));
    const Color color = Shade(plush, size == 1 ? -0.2f : 0.1f);
    painter.Fill(star, color, color);
    // Repeats the first point to close the outline, whose thick line in the same colour makes the
    // star plump.
    star.push_back(star[0]);
    painter.Line(star, 0.2f * size, color);
  }
  Face(painter, {0, 0.08f}, 0.36f, face);
}

}  // namespace

// The table is built on the first call and lives until the program ends, so the span stays valid.
// Ball and star have no corners and count as round. The other outlines are convex, run
// counter-clockwise and keep to the limit of 8 corners; that of the magnet also spans the gap
// between its poles. Only the last two entries, magnet and nut, are magnetic. Values follow the
// order of the fields in ToyTemplate, so a new field there shifts them.
std::span<const ToyTemplate> ToyTemplates() {
  static const ToyTemplate templates[] = {
      {0.68f, {}, 0.08f, 0.8f, false, 1.5f, PaintBall},
      {0.72f,
       {{-0.55f, -0.6f}, {0.45f, -0.6f}, {0.68f, -0.1f}, {0.6f, 0.55f}, {0.1f, 0.7f}, {-0.8f, 0.2f}},
       0.15f,
       0.35f,
       false,
       2.2f,
       PaintDuck},
      {0.62f,
       {{-0.56f, -0.56f}, {0.56f, -0.56f}, {0.56f, 0.56f}, {-0.56f, 0.56f}},
       0.3f,
       0.3f,
       false,
       1.1f,
       PaintDie},
      {0.75f,
       {{-0.55f, -0.72f}, {0.55f, -0.72f}, {0.34f, 0.4f}, {0, 0.84f}, {-0.34f, 0.4f}},
       0.25f,
       0.3f,
       false,
       1.3f,
       PaintRocket},
      {0.65f, {}, 0.12f, 0.5f, false, 1.8f, PaintStar},
      {0.68f,
       {{-0.58f, 0.7f}, {-0.58f, -0.2f}, {-0.3f, -0.66f}, {0.3f, -0.66f}, {0.58f, -0.2f}, {0.58f, 0.7f}},
       0.45f,
       0.2f,
       true,
       0.9f,
       PaintMagnet},
      {0.66f,
       {{0.68f, 0}, {0.34f, 0.59f}, {-0.34f, 0.59f}, {-0.68f, 0}, {-0.34f, -0.59f}, {0.34f, -0.59f}},
       0.45f,
       0.2f,
       true,
       0.8f,
       PaintNut},
  };
  return templates;
}

}  // namespace Periodo
