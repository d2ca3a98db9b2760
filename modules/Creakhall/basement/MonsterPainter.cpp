/*
 * Turns the monster's present state into flat shapes, laid one over another so that what is
 * painted later hides what came before. Paint runs the whole sequence and changes nothing in the
 * monster: the parts tell where they are and how large, the animation gives turn, jaw, eyelids and
 * darkness. Apart from the shadow, shapes are given in the monster's own units, and the place
 * function set on the painter carries them into the world. Parts of the face shift by different
 * shares of the same turn, which gives a flat picture its depth.
 */
#include "modules/Creakhall/basement/MonsterPainter.h"

#include <cmath>

using namespace engine;

namespace Creakhall {

using namespace Shapes;

static constexpr Color kSkin{0.58f, 0.38f, 0.83f, 1}, kDarkSkin{0.43f, 0.26f, 0.67f, 1},
    kCoral{1, 0.49f, 0.42f, 1}, kPink{1, 0.62f, 0.78f, 1}, kDarkPink{0.86f, 0.4f, 0.6f, 1},
    kInside{0.36f, 0.1f, 0.26f, 1}, kTooth{1, 0.96f, 0.86f, 1}, kGold{1, 0.78f, 0.27f, 1};
// The skull is open here when its lid is off.
static constexpr float kRim = 1.45f, kRimWidth = 2.6f, kRimDepth = 0.3f;
static constexpr Vector2 kFace{0, -1.2f}, kFaceRadii{3.5f, 3.3f};
static constexpr float kFacePower = 2.7f, kRimDegrees = 48;
static constexpr Vector2 kMouth{0, -2.58f};

// A tint of 1 takes a colour 58 percent of the way to dark blue and leaves its alpha alone.
// Colours painted without this, such as the brain's, stay bright in the dark.
Color MonsterPainter::Lit(const Color& color) const {
  return Lerp(color, Color(0.1f, 0.08f, 0.24f, color.a), 0.58f * moves_.Tint());
}

void MonsterPainter::Paint() {
  PaintShadow();
  painter_.SetPlace([this](Vector2 place) { return moves_.ToWorld(place); });
  PaintEar(monster_.leftEar, -1);
  PaintEar(monster_.rightEar, 1);
  // The hollow goes first, so that the brain lies on it and the head, painted after both, covers
  // the brain's lower part.
  Box(painter_, {0, kRim}, {kRimWidth, kRimDepth}, 2, Lit(kInside));
  if (monster_.topHead.Lift() > 0.05f) PaintBrain();
  PaintHead();
  PaintLid();
  PaintThreads();
  PaintMouth();
  PaintCheek(monster_.leftMouthSide);
  PaintCheek(monster_.rightMouthSide);
  // The one that is held lies over the other.
  const bool leftLast = monster_.leftEye.IsHeld();
  PaintEye(leftLast ? monster_.rightEye : monster_.leftEye, !leftLast);
  PaintEye(leftLast ? monster_.leftEye : monster_.rightEye, leftLast);
  PaintNose();
}

void MonsterPainter::PaintShadow() {
  const Vector2 foot = moves_.ToWorld({0, -4.5f});
  // With the foot at -4.5 the width is 3.7; lifted by 1 it shrinks to 2.9. Only x follows the
  // foot, so the shadow stays on the floor during a jump.
  const float width = 3.7f - 0.8f * (foot.y + 4.5f);
  painter_.Disc({foot.x, -4.5f}, {width, 0.42f}, {0.06f, 0.04f, 0.14f, 0.45f}, 0, 40);
}

// Each ear ends in a tip that a finger pulls; the farther, the thinner it gets.
void MonsterPainter::PaintEar(const InteractionInstrumentDrag& ear, float side) {
  // The turn is taken away here while the face adds it, so the ears move the other way and seem to
  // sit behind the head.
  const Vector2 foot(side * 2.7f, 0.35f), way = ear.At() + moves_.Turn() * -0.5f - foot;
  // The added 0.85 carries the petal past the held point and keeps the length above zero, even
  // with the tip pulled onto the foot. At scale 1 a length of 3 gives a width of 2.5, and a length
  // of 6 about 1.77.
  const float degrees = std::atan2(way.y, way.x) * kRadToDeg, length = way.Length() + 0.85f,
              width = ear.Scale() * 2.5f / std::sqrt(length / 3);
  Petal(painter_, foot, degrees, {length, width}, Lit(kSkin));
  Petal(painter_, foot + way * 0.2f, degrees, {length * 0.72f, width * 0.6f}, Lit(kPink));
  const Vector2 ring = foot + way * 1.12f;
  painter_.Disc(ring + Vector2(0, -0.32f), {0.2f, 0.24f}, Lit(kGold), 0, 16);
}

// --- The skull

void MonsterPainter::PaintBrainFold(float longitude) {
  // Longitude 0 faces the viewer. The sine places the fold across the ball and the cosine thins it
  // towards the edge; past about 83 degrees it is left out, as is the whole far side.
  const float x = std::sin(longitude * kDegToRad), near = std::cos(longitude * kDegToRad);
  if (near < 0.12f) return;
  const float width = 0.13f * near;
  Vector2 before(x * 1.25f, 0.78f);
  for (int i = 1; i <= 5; ++i) {
    // Five steps go down from 0.78 to -0.72, swinging right on odd ones and left on even ones, and
    // bulging most at middle height.
    const float height = 0.78f - 0.3f * static_cast<float>(i),
                round = std::sqrt(1.05f - 0.3f * height * height);
    const Vector2 next((x + (i % 2 == 1 ? 0.07f : -0.04f) * near) * 1.95f * round, height);
    painter_.Line(before, next, width, width, kDarkPink);
    before = next;
  }
}

// It turns like a ball; it has a face of its own.
void MonsterPainter::PaintBrain() {
  const Vector2 at(0, kRim + 0.15f + monster_.topHead.BrainLift());
  const float size = monster_.brain.Scale(), turn = monster_.brain.Angle();
  // Brain shapes are given around its own middle, then scaled, lifted and carried into the world
  // by the monster's place.
  painter_.SetPlace([=, this](Vector2 place) { return moves_.ToWorld(at + place * size); });
  for (int i = 0; i < 9; ++i) {
    const float degrees = 22.5f * static_cast<float>(i);
    painter_.Disc(RoundBox(degrees, {1.9f, 0.85f}, 2), {0.5f, 0.45f}, kPink, 0, 18);
  }
  painter_.Disc({}, {2.15f, 1.05f}, kPink, 0, 36);
  // Folds stand every 45 degrees; the one at 0 is left out because the face is there.
  for (int i = 1; i < 8; ++i) PaintBrainFold(turn + 45 * static_cast<float>(i));
  for (float side : {-1.0f, 1.0f}) {
    const float longitude = (turn + side * 13) * kDegToRad;
    if (std::cos(longitude) < 0.2f) continue;
    painter_.Disc({2 * std::sin(longitude), 0.3f}, {0.19f * std::cos(longitude), 0.24f}, kWhite, 0, 16);
    painter_.Disc({2 * std::sin(longitude), 0.3f}, {0.11f * std::cos(longitude), 0.14f}, kInk, 0, 12);
  }
  if (std::cos(turn * kDegToRad) > 0.2f)
    painter_.Bowl({2 * std::sin(turn * kDegToRad), 0.02f}, {0.17f * std::cos(turn * kDegToRad), 0.16f}, kInk);
  // The monster's own place must come back, or the head and all after it would be painted in the
  // brain's.
  painter_.SetPlace([this](Vector2 place) { return moves_.ToWorld(place); });
}

// Adds the front edge of the opening from left to right, dipping by kRimDepth in the middle. The
// corners at -1 and 1 are left out, so the outline before it must already end at the left corner
// and start at the right one.
static void AddRim(std::vector<Vector2>& outline, float lift) {
  for (int i = 1; i < 24; ++i) {
    const float x = -1 + static_cast<float>(i) / 12;
    outline.push_back({x * kRimWidth, kRim + lift - kRimDepth * std::sqrt(1 - x * x)});
  }
}

void MonsterPainter::PaintHead() {
  // Runs clockwise from the right corner of the rim, under the chin, to the left corner, where
  // AddRim takes over and closes the outline.
  std::vector<Vector2> outline = RoundBoxArc(kFace, kFaceRadii, kFacePower, kRimDegrees, -180 - kRimDegrees);
  for (Vector2& point : outline)
    if (point.y < kMouth.y) point.y -= 0.7f * moves_.Jaw();
  AddRim(outline, 0);
  painter_.Round(kFace, outline, Lit(kSkin));
  for (auto [x, y, size] : {std::tuple(-2.6f, -0.6f, 0.2f),
                            {-2.95f, -1.05f, 0.13f},
                            {2.7f, -0.7f, 0.17f},
                            {2.35f, -0.95f, 0.1f},
                            {-1.9f, -4.0f, 0.16f},
                            {2.1f, -3.95f, 0.2f}})
    painter_.Disc({x, y}, {size, size * 0.85f}, Lit(kDarkSkin), 0, 14);
}

void MonsterPainter::PaintLid() {
  // A lift below zero counts as closed, so the lid can't sink into the head.
  const float lift = std::max(0.0f, monster_.topHead.Lift()), size = monster_.topHead.Scale();
  std::vector<Vector2> outline = RoundBoxArc({0, kRim + lift}, {kRimWidth, 1.45f * size}, 2.3f, 0, 180);
  const Vector2 top(0, kRim + lift + 1.4f * size);
  // The tuft is painted before the dome, which then hides the feet of its leaves.
  for (float way : {-32.0f, 30.0f, 0.0f})
    painter_.Leaf(top - Vector2(0, 0.15f), 90 + way + 60 * moves_.Turn().x, 0.95f, 0.5f, Lit(kGold));
  AddRim(outline, lift);
  painter_.Round({0, kRim + lift + 0.5f}, outline, Lit(kSkin));
  painter_.Disc({-1.3f, kRim + lift + 0.85f}, {0.4f, 0.2f}, Lit(Lerp(kSkin, kWhite, 0.3f)), 28, 18);
}

// Stitches hold the lid; goo holds the brain, until it spins.
void MonsterPainter::PaintThreads() {
  const float lift = std::max(0.0f, monster_.topHead.Lift());
  // Once torn, each stitch is painted as two short ends, one left on the head and one going up
  // with the lid.
  const bool open = monster_.topHead.IsDislocated(), torn = open || lift > 0.6f;
  std::vector<Vector2> seam;
  AddRim(seam, 0);
  for (size_t i = 1; i < seam.size(); ++i) painter_.Line(seam[i - 1], seam[i], 0.05f, 0.05f, Lit(kDarkSkin));
  for (int i = -3; i <= 3; ++i) {
    // The outermost stitches are at 2.4, inside the rim's 2.6, which keeps the root's argument
    // above zero.
    const float x = static_cast<float>(i) * 0.8f,
                edge = kRim - kRimDepth * std::sqrt(1 - x * x / kRimWidth / kRimWidth);
    const Vector2 low(x, edge - 0.2f), high(x + 0.06f, edge + 0.2f + lift);
    painter_.Line(low, torn ? low + Vector2(0, 0.16f) : high, 0.09f, 0.09f, Lit(kInk));
    if (torn) painter_.Line(high, high - Vector2(0, 0.16f), 0.09f, 0.09f, Lit(kInk));
  }
  if (!open || monster_.brain.IsSpinning()) return;
  for (float x : {-1.5f, -0.6f, 0.7f, 1.6f})
    painter_.Line({x, kRim + monster_.topHead.BrainLift() + 0.6f}, {x * 1.1f, kRim + lift}, 0.16f, 0.1f,
                  {0.61f, 0.88f, 0.35f, 0.9f});
}

// --- The face

void MonsterPainter::PaintMouth() {
  // The jaw counts only as far as the mouth is open, and the cheek that is pulled more decides the
  // width.
  const float open = std::max(0.0f, moves_.Mouth()), jaw = moves_.Jaw() * open,
              wide = 0.5f * std::max(monster_.leftMouthSide.Value(), monster_.rightMouthSide.Value());
  // The middle sinks by half the jaw and the half height grows by the same, so the upper lip stays
  // in place and the lower one drops by the full jaw.
  const Vector2 middle = kMouth + moves_.Turn() * 0.4f - Vector2(0, jaw / 2);
  std::vector<Vector2> lips =
      RoundBoxArc(middle, {2.55f + wide, 0.09f + 1.03f * open + jaw / 2}, 3.2f, 0, 360);
  for (Vector2& point : lips) point.y += TeethPlayer::Smile(point.x);
  painter_.Round(middle, lips, Lit(kInk));
  // Nearly closed, the mouth shows two fixed teeth in place of the playable ones, and no tongue.
  if (open < 0.25f) {
    for (float x : {-1.1f, 1.1f}) Box(painter_, middle + Vector2(x, 0.2f), {0.24f, 0.25f}, 3, Lit(kTooth));
    return;
  }
  const float out = moves_.Tongue();
  painter_.Disc(middle - Vector2(0, 0.5f * open), {1.3f, 0.42f * open}, kDarkPink, 0, 26);
  for (const TeethPlayer::PlayableTooth& tooth : monster_.teethPlayer.Teeth()) PaintTooth(tooth);
  if (out < 0.05f) return;
  Box(painter_, middle - Vector2(0, 0.35f + 0.75f * out), {0.85f, 0.2f + 0.8f * out}, 2.6f, kCoral);
  painter_.Line(middle - Vector2(0, 0.3f), middle - Vector2(0, 0.4f + 1.1f * out), 0.07f, 0.07f, kDarkPink);
}

// A pressed one tips back and shines.
void MonsterPainter::PaintTooth(const TeethPlayer::PlayableTooth& tooth) {
  // The gum end stays fixed while the tooth shortens towards it: with the mouth fully open, a half
  // height of 0.4 becomes 0.28 when pressed all the way.
  const float open = Clamp01(moves_.Mouth()), side = tooth.upper ? 1.0f : -1.0f,
              gum = tooth.at.y + side * tooth.half.y,
              height = tooth.half.y * open * (1 - 0.3f * tooth.pressed);
  // Only lower teeth ride on the jaw.
  const Vector2 jaw(0, tooth.upper ? 0 : -moves_.Jaw()),
      at = Vector2(tooth.at.x, gum - side * height) + moves_.Turn() * 0.4f + jaw;
  Box(painter_, at, {tooth.half.x - 0.035f, height}, 4, Lerp(Lit(kTooth), kGold, tooth.pressed));
  Box(painter_, at + Vector2(-0.1f, -0.25f * side * height), {0.08f, 0.28f * height}, 3, {1, 1, 1, 0.7f});
}

void MonsterPainter::PaintCheek(const InteractionInstrumentDrag& cheek) {
  const float size = 0.44f * cheek.Scale();
  painter_.Disc(cheek.At() + moves_.Turn() * 0.3f, {size, size * 0.8f}, Lit(kPink), 0, 22);
}

void MonsterPainter::PaintEye(const InteractionInstrumentEye& eye, bool left) {
  // In its socket the eye drags the socket along by 0.6 of the pull; popped out, by just 0.1, so
  // the string visibly stretches between them.
  const Vector2 turn = moves_.Turn() * 0.5f, pull = eye.At() - eye.Home(),
                socket = eye.Home() + turn + pull * (eye.HasPoppedOut() ? 0.1f : 0.6f), at = eye.At() + turn;
  const float size = 0.9f * eye.Scale(), open = moves_.EyeOpen(left);
  painter_.Disc(socket, {1.04f, 1.04f}, Lit(kDarkSkin), 0, 30);
  if (eye.HasPoppedOut()) {
    painter_.Disc(socket, {0.78f, 0.78f}, kInside, 0, 24);
    painter_.Line(socket, at, 0.34f, 0.2f, kCoral);
  }
  if (moves_.IsGiggling() && !eye.IsHeld()) {  // two happy arcs
    painter_.Disc(at, {size, size}, Lit(kSkin), 0, 26);
    for (float side : {-1.0f, 1.0f})
      painter_.Line(at + Vector2(side * 0.55f, -0.12f), at + Vector2(0, 0.3f), 0.15f, 0.15f, kInk);
    return;
  }
  // Here 1 is open and below 0.5 is closed. A held or hanging eye stays open whatever the
  // animation says, and values above 1 make the eye larger.
  const float shut = eye.IsHeld() || eye.HasPoppedOut() ? 1 : open;
  painter_.Disc(at, {size, size}, Lit(shut < 0.5f ? kSkin : kWhite), 0, 30);
  if (shut < 0.5f)
    painter_.Line(at + Vector2(-0.6f, -0.15f), at + Vector2(0.6f, -0.15f), 0.12f, 0.12f, Lit(kInk));
  else
    Eye(painter_, at, size * std::max(1.0f, shut),
        eye.HasPoppedOut() ? pull / pull.Length() : moves_.Look(left));
  // Raised brows lift the lid's edge; from about 0.87 the height reaches 1 and Cap paints nothing.
  if (shut >= 0.5f && !eye.IsHeld() && !eye.HasPoppedOut())
    Cap(painter_, at, size * 1.03f, 0.74f + 0.3f * moves_.Brows(), Lit(kDarkSkin));
}

void MonsterPainter::PaintNose() {
  const InteractionInstrumentNose& nose = monster_.nose;
  // The tip takes more of the turn than the foot does, so the nose seems to stick out of the face.
  const Vector2 foot = nose.Home() + moves_.Turn() * 0.5f, tip = nose.At() + moves_.Turn() * 0.9f;
  const float size = nose.Scale();
  painter_.Line(foot, tip, 1.0f, 1.1f * size, Lit(kCoral));
  painter_.Disc(tip, {0.72f * size, 0.58f * size}, Lit(kCoral), 0, 28);
  for (float side : {-1.0f, 1.0f})
    painter_.Disc(tip + Vector2(side * 0.25f, -0.24f) * size, {0.12f, 0.09f}, Lit(kInside), 0, 12);
  painter_.Disc(tip + Vector2(-0.24f, 0.24f) * size, {0.17f, 0.1f}, Lit({1, 0.8f, 0.75f, 1}), 30, 14);
  if (const float bubble = moves_.Snore(); bubble > 0.02f) {
    // The bubble moves away from the nostril as it grows, so it seems to stay attached there.
    painter_.Disc(tip + Vector2(0.35f, -0.35f) + Vector2(0.5f, -0.3f) * bubble,
                  {0.75f * bubble, 0.75f * bubble}, {0.7f, 0.95f, 1, 0.5f}, 0, 28);
    painter_.Disc(tip + Vector2(0.15f, -0.2f) + Vector2(0.45f, -0.05f) * bubble,
                  {0.14f * bubble, 0.1f * bubble}, {1, 1, 1, 0.8f}, 30, 12);
  }
}

}  // namespace Creakhall
