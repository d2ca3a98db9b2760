/*
 * Paints one posed puppet into a mesh as flat, coloured triangles. The constructor works out where
 * figure, body and head are; Paint then sets the mesh, shift, facing and depth that the drawing
 * methods share, and PaintFigure goes through the parts from back to front. Shapes, limbs and
 * faces become outlines or lines, which Fill, Band and Tube turn into vertices by way of Add and
 * Triangle. Colours are stored halved in the normals, where Fade changes them afterwards.
 */
#include "toolkit/pictures/flipbooks/puppet/PuppetPainter.h"

#include <cmath>
#include <numbers>

using namespace engine;

namespace Toolkit {

namespace {

constexpr int kTorch = 1, kToothbrush = 2;
constexpr float kLayer = 0.00002f;  // between two shapes
constexpr float kRadians = std::numbers::pi_v<float> / 180;
const Color kInk = Color32(0x2B, 0x24, 0x40), kTongue = Color32(0xFF, 0x7D, 0x6B),
            kWarm = Color32(0xFF, 0xC8, 0x45);
const Color kRed = Color32(0xE4, 0x48, 0x3C), kBeam = Color32(0xFF, 0xE9, 0xA8),
            kDrop = Color32(0x9B, 0xDD, 0xFF);

// Straight down at 0 and to the right at 90, which is ahead, as puppets face right.
Vector2 Down(float degrees) { return {std::sin(degrees * kRadians), -std::cos(degrees * kRadians)}; }

// A rubber hose from one end to the other through the middle.
std::vector<Vector2> Hose(Vector2 from, Vector2 through, Vector2 to) {
  std::vector<Vector2> line;
  // The curve itself only comes near this point, so it is set far enough out for the middle of the
  // curve to meet "through". From 0,0 to 10,0 through 5,4 it is 5,8.
  Vector2 pull = through * 2.0f - (from + to) * 0.5f;
  for (int i = 0; i <= 6; ++i) {
    float t = static_cast<float>(i) / 6, s = 1 - t;
    line.push_back(from * (s * s) + pull * (2 * s * t) + to * (t * t));
  }
  return line;
}

// The same line with more points, none farther than that from the next.
std::vector<Vector2> InShortSteps(const std::vector<Vector2>& line, float step) {
  std::vector<Vector2> points = {line.front()};
  for (size_t i = 1; i < line.size(); ++i) {
    // A piece of length 10 with steps of 4 is cut into 3. At least one piece keeps the end of the
    // line even where two points coincide.
    int pieces = std::max(1, static_cast<int>(std::ceil(Distance(line[i - 1], line[i]) / step)));
    for (int piece = 1; piece <= pieces; ++piece)
      points.push_back(Lerp(line[i - 1], line[i], static_cast<float>(piece) / static_cast<float>(pieces)));
  }
  return points;
}

// Moonlight falls from the left: what it reaches is paler, what it doesn't is darker and bluer.
const Color kDarkSide{0.84f, 0.78f, 0.88f}, kFoot{0.88f, 0.83f, 0.92f};
constexpr float kSolid = 12;  // with a darker side as wide as this, it has a lit one, too
// The factors that turn one colour into the other: 0.4 out of 0.8 gives 0.5. The lower limit keeps
// a channel that is 0 from dividing by zero.
Color Shares(const Color& of, const Color& whole) {
  auto share = [](float part, float all) { return part / std::max(all, 1 / 255.0f); };
  return {share(of.r, whole.r), share(of.g, whole.g), share(of.b, whole.b)};
}
Color Lit(const Color& color) { return Lerp(color, Color(1, 0.97f, 0.92f), 0.2f); }

}  // namespace

// Counterclockwise for positive degrees. Hence the minus at Lean and Nod, which tip forward, to
// the right, when positive.
PuppetPainter::Place PuppetPainter::Place::Turned(float degrees) const {
  float c = std::cos(degrees * kRadians), s = std::sin(degrees * kRadians);
  return {right * c + up * s, up * c - right * s, at};
}

PuppetPainter::PuppetPainter(const Puppet& puppet, const PuppetPose& pose, PuppetLayer layer)
    : puppet_(puppet), pose_(pose), layer_(layer) {
  // The limit keeps the root below from dividing by zero.
  float stretch = std::max(pose[PuppetJoint::Stretch], 0.1f);
  Vector2 hips{0, puppet.m_Legs.y}, middle{0, puppet.m_Middle};
  // Furniture is drawn 180 units a unit, people as large as they are.
  float seat = pose[PuppetJoint::Seat] / (180 * puppet.m_Scale),
        lift = std::max(0.0f, seat - hips.y - pose[PuppetJoint::Hips]);
  constexpr float kPillow = 104;  // from the middle of the bed
  // How far the head is above the point that the figure turns about. With the default measures it
  // is 182, so a tilt of 90 lays the head 182 to the left; Lie then shifts the figure by 182 - 104
  // = 78, and the head comes to the pillow.
  float head = hips.y + puppet.m_Neck.y + puppet.m_HeadHeight - puppet.m_Middle;
  float lies = pose[PuppetJoint::Lie] * (head - kPillow / (180 * puppet.m_Scale));
  // Moving to the middle, turning and moving back makes the figure tilt about its middle instead
  // of its feet.
  figure_ = Place()
                .Moved(Vector2(pose[PuppetJoint::X] + lies, pose[PuppetJoint::Y] + lift) + middle)
                .Turned(pose[PuppetJoint::Tilt])
                .Moved(-middle);
  // What gets taller gets thinner: a stretch of 1.21 makes it 0.91 as wide. It comes after the
  // move back, so it is measured from the ground and the feet stay there.
  figure_ = figure_.Scaled(1 / std::sqrt(stretch), stretch);
  // The head hangs on the body and the body on the figure, so a lean takes the head along. Legs
  // hang on the figure and don't lean.
  body_ = figure_.Moved(hips + Vector2(0, pose[PuppetJoint::Hips])).Turned(-pose[PuppetJoint::Lean]);
  head_ = body_.Moved(puppet.m_Neck + Vector2(pose[PuppetJoint::HeadX], pose[PuppetJoint::HeadY]))
              .Turned(-pose[PuppetJoint::Nod]);
  // Moved up only after the turn, so that a nod swings the head about the neck.
  head_ = head_.Moved({0, puppet.m_HeadHeight});
}

void PuppetPainter::Paint(Mesh& mesh, Vector2 at, bool facesLeft) {
  mesh_ = &mesh;
  shift_ = at;
  way_ = facesLeft ? -1 : 1;
  // Goes on from the depth of the last vertex, so a second puppet in the same mesh lies in front
  // of the first.
  depth_ = mesh.positions.empty() ? 0 : mesh.positions.back().z;
  PaintFigure();
  mesh.RecalculateBounds();
}

void PuppetPainter::PaintFigure() {
  if (Has(PuppetLayer::kBody)) {
    bool sits = pose_[PuppetJoint::Seat] > 0;  // then its thighs lie before the body
    // The far arm has three places in the order: behind everything from the side, between body and
    // head from the front, and on top from behind.
    if (Sideways()) PaintArm(Side::kFar);
    if (!sits) PaintLegs();
    PaintShapes(PuppetShape::Place::kBehind, head_);
    PaintShapes(PuppetShape::Place::kBody, body_);
    if (sits) PaintLegs();
    if (!Sideways() && !FromBehind()) PaintArm(Side::kFar);
    PaintShapes(PuppetShape::Place::kHead, head_);
  }
  if (Has(PuppetLayer::kFace)) {
    if (!FromBehind() && pose_[PuppetJoint::Eyes] > 0) PaintFace();
    PaintSweat();
  }
  if (Has(PuppetLayer::kBody)) PaintShapes(PuppetShape::Place::kFront, body_);
  // The light layer passes through here as well, because the arm's pose decides where the torch
  // points.
  if (Has(PuppetLayer::kBody) || layer_ == PuppetLayer::kLight) PaintArm(Side::kNear);
  if (Has(PuppetLayer::kBody) && !Sideways() && FromBehind()) PaintArm(Side::kFar);
  if (layer_ == PuppetLayer::kLight) PaintGlow();
}

// Paints the shapes of one place in the order of the puppet's list, so the farthest must come
// first there.
void PuppetPainter::PaintShapes(PuppetShape::Place which, const Place& place) {
  for (const PuppetShape& shape : puppet_.m_Shapes) {
    if (shape.place != which || !shape.IsSeen(pose_)) continue;
    float open = pose_[PuppetJoint::Open];
    Place there =
        place.Moved(Vector2(shape.turn * pose_[PuppetJoint::Turn], 0) + shape.slide * open + shape.hinge);
    // Moving to the hinge and back keeps that point still while the shape swings and narrows. With
    // a squeeze of 0.2 and Open at 0.5 it is 0.6 as wide.
    there =
        there.Turned(shape.swing * open).Scaled(LerpUnclamped(1, shape.squeeze, open), 1).Moved(-shape.hinge);
    Line outline = shape.Outline(pose_[PuppetJoint::Wave]);
    for (int i = 0; i < static_cast<int>(shape.repeat); ++i) {
      // Remembers where this shape begins, so that the fade below covers its shaded sides along
      // with its fill.
      size_t first = mesh_->normals.size();
      Fill(outline, there, shape.color);
      if (shape.shade > 0) {
        // The sign of way_ swaps the side when the figure is mirrored, so the dark side stays on
        // the right of the picture.
        Shade(outline, there, shape.color * kDarkSide, shape.shade * way_);
        if (shape.shade >= kSolid) Shade(outline, there, Lit(shape.color), -0.3f * shape.shade * way_);
      }
      if (shape.fade.a > 0)
        Fade(first, Shares(shape.fade, shape.color));
      else if (shape.shade >= kSolid)
        Fade(first, kFoot);
      // Steps add up: the third copy is two steps away from the first.
      there = there.Moved(shape.step);
    }
  }
}

// --- Limbs

void PuppetPainter::PaintLegs() {
  if (puppet_.m_LegWidth <= 0) return;
  PaintLeg(Side::kFar);
  PaintLeg(Side::kNear);
}

void PuppetPainter::PaintLeg(Side side) {
  bool near = side == Side::kNear;
  float turn = pose_[PuppetJoint::Turn],
        apart = (near ? 1.0f : -1.0f) * puppet_.m_Legs.x * (1 - 0.75f * turn);
  // A sinking hip shortens the span to the foot, which stays where it is; that is what bends the
  // knee.
  Vector2 hip{apart, puppet_.m_Legs.y + pose_[PuppetJoint::Hips]};
  float lift = pose_[near ? PuppetJoint::NearFootY : PuppetJoint::FarFootY];
  Vector2 foot{apart + pose_[near ? PuppetJoint::NearFootX : PuppetJoint::FarFootX] * puppet_.m_Stride,
               9 + lift};
  // A leg that has too little room bends its knee forward, or out.
  float length = puppet_.m_Legs.y - 7, span = Distance(hip, foot);
  // Half the leg and half the span make a right triangle, whose third side is how far the knee
  // sticks out. A leg of 57 with a span of 55 bends by 7.5; one that is pulled longer is straight.
  float bend = span < length ? std::sqrt(length * length - span * span) * 0.5f : 0;
  Vector2 along = (foot - hip).Normalized(),
          ahead = Vector2(-along.y, along.x) * (turn > 0.3f || near ? 1.0f : -1.0f);
  float width = puppet_.m_LegWidth;
  Color color = near ? puppet_.m_LegColor : puppet_.m_LegColor * Color(0.86f, 0.82f, 0.9f);
  Tube(Hose(hip, (hip + foot) * 0.5f + ahead * bend, foot), width, figure_, color);
  // The toe points ahead, and down while the foot is in the air.
  float toe = (near ? 1.0f : -1.0f) * (1 - turn) * 3 + turn * 9;
  // At full turn a foot lifted by 60 or more points down by 42 degrees; from the front it stays
  // level.
  Place shoe = figure_.Moved(foot).Turned(-std::min(lift, 60.0f) * 0.7f * turn);
  Line sole;
  for (int i = 0; i <= 12; ++i) {
    float angle = 180 * kRadians * static_cast<float>(i) / 12;
    // Half an oval with its flat side 9 below the ankle. The ankle stands at 9, so the sole of a
    // resting foot is on the ground.
    sole.push_back({toe - std::cos(angle) * width * (0.75f + 0.2f * turn), -9 + std::sin(angle) * 19});
  }
  Fill(sole, shoe, near ? puppet_.m_ShoeColor : puppet_.m_ShoeColor * Color(0.86f, 0.82f, 0.9f));
}

void PuppetPainter::PaintArm(Side side) {
  if (puppet_.m_ArmWidth <= 0) return;
  bool near = side == Side::kNear;
  // From the front or behind, the far arm is mirrored, so that a positive angle takes both arms
  // outward. From the side both swing the same way.
  float turn = pose_[PuppetJoint::Turn], out = near || Sideways() ? 1.0f : -1.0f;
  Vector2 shoulder{(near ? 1.0f : -1.0f) * puppet_.m_Arms.x * (1 - 0.7f * turn), puppet_.m_Arms.y};
  float upper = pose_[near ? PuppetJoint::NearArm : PuppetJoint::FarArm];
  // The elbow's angle adds to the upper arm's: 30 and 60 make the lower arm point straight ahead.
  float lower = upper + pose_[near ? PuppetJoint::NearElbow : PuppetJoint::FarElbow];
  Vector2 elbow = shoulder + Down(upper * out) * (puppet_.m_ArmLength / 2);
  Vector2 hand = elbow + Down(lower * out) * (puppet_.m_ArmLength / 2);
  // Turns the hand's own right along the lower arm, so held things are drawn from left to right,
  // whatever the arm does.
  Place palm = body_.Moved(hand).Turned(lower * out - 90);
  int holds = near ? RoundToInt(pose_[PuppetJoint::Holds]) : 0;
  // This layer takes only the beam from the arm; the arm itself belongs to the body.
  if (layer_ == PuppetLayer::kLight) {
    if (holds == kTorch) PaintLight(palm);
    return;
  }
  // Held things come before the hand, so that the hand closes over them, and the sleeve covers the
  // wrist last.
  if (holds == kTorch) PaintTorch(palm);
  if (holds == kToothbrush) PaintToothbrush(palm);
  Color sleeve =
      puppet_.m_SleeveColor * (near || !Sideways() ? Color(0.9f, 0.86f, 0.92f) : Color(0.8f, 0.74f, 0.84f));
  Oval({0, 0}, {puppet_.m_ArmWidth * 0.56f, puppet_.m_ArmWidth * 0.56f}, palm, puppet_.m_SkinColor);
  // The sleeve ends 15 percent of the lower arm short of the hand, which leaves the hand showing.
  Tube(Hose(shoulder, elbow, hand + (elbow - hand) * 0.15f), puppet_.m_ArmWidth, body_, sleeve);
}

void PuppetPainter::PaintTorch(const Place& hand) {
  Fill({{-8, -7}, {-8, 7}, {30, 7}, {30, -7}}, hand, kRed);
  Fill({{28, -8}, {28, 8}, {42, 16}, {42, -16}}, hand, kWarm);
}

void PuppetPainter::PaintToothbrush(const Place& hand) {
  Fill({{-10, -3}, {-10, 3}, {46, 3}, {46, -3}}, hand, kDrop);
  Fill({{30, 3}, {30, 12}, {46, 12}, {46, 3}}, hand, Color::White());
}

// A cone that fades with the distance.
void PuppetPainter::PaintLight(const Place& hand) {
  // One source and kSteps + 1 points on the rim make kBeamPoints vertices. LitOutline cuts that
  // many off the end of the mesh, so nothing else may be added here.
  constexpr int kSteps = kBeamPoints - 2;
  uint32_t source = Add(hand({40, 0}), kBeam);
  for (int i = 0; i <= kSteps; ++i) {
    float angle = Lerp(-20, 20, static_cast<float>(i) / kSteps) * kRadians;
    uint32_t rim = Add(hand({40 + 380 * std::cos(angle), 380 * std::sin(angle)}), kBeam.WithAlpha(0));
    // The angles rise counterclockwise, so the newer point goes first to make the triangle
    // clockwise like the others.
    if (i > 0) Triangle(source, rim, rim - 1);
  }
}

void PuppetPainter::PaintGlow() {
  const Vector3& glow = puppet_.m_Glow;
  // The same threshold as for shapes that show when on, so the glow and they switch in the same
  // frame.
  if (glow.z <= 0 || pose_[PuppetJoint::On] < 0.5f) return;
  constexpr uint32_t kSides = 32;
  uint32_t middle = Add(body_(glow.XY()), kBeam);
  for (uint32_t i = 0; i < kSides; ++i) {
    float angle = 360 * kRadians * static_cast<float>(i) / kSides;
    Add(body_(glow.XY() + Vector2(std::sin(angle), std::cos(angle)) * glow.z), kBeam.WithAlpha(0));
  }
  // The remainder leads the last triangle back to the first point of the rim.
  for (uint32_t i = 0; i < kSides; ++i) Triangle(middle, middle + 1 + i, middle + 1 + (i + 1) % kSides);
}

// --- Faces

void PuppetPainter::PaintFace() {
  float turn = pose_[PuppetJoint::Turn], size = puppet_.m_EyeSize * pose_[PuppetJoint::Eyes];
  // The face slides ahead as the head turns, and the mouth a fifth farther than the eyes.
  Vector2 middle{puppet_.m_FaceTurn * turn, puppet_.m_Eyes.y};
  float apart = puppet_.m_Eyes.x;
  PaintEye(middle + Vector2(apart, 0), size * (1 - 0.08f * turn));
  PaintEye(middle - Vector2(apart, 0), size);
  PaintMouth(puppet_.m_Mouth + Vector2(middle.x * 1.2f, 0));
  if (puppet_.m_BrowColor.a > 0) PaintBrows(middle, apart, size);
  PaintShapes(PuppetShape::Place::kFace, head_);
}

void PuppetPainter::PaintBrows(Vector2 middle, float apart, float size) {
  for (float side : {-1.0f, 1.0f}) {
    Vector2 at = middle + Vector2(apart * side, size + 9 + pose_[PuppetJoint::Brows]);
    // The sign mirrors the two brows: a positive angle raises both inner ends, a negative one
    // lowers them.
    Place brow = head_.Moved(at).Turned(-pose_[PuppetJoint::Frown] * side);
    Tube(Hose({-size * 0.7f, -2}, {0, 3}, {size * 0.7f, -2}), 6, brow, puppet_.m_BrowColor);
  }
}

void PuppetPainter::PaintEye(Vector2 at, float size) {
  float open = 1 - pose_[PuppetJoint::Lids];
  Place eye = head_.Moved(at);
  // An eye nearly shut is a curved line, as the flattened oval would be a mere sliver. That starts
  // when Lids is above 0.85.
  if (open < 0.15f) return Tube(Hose({-size * 0.8f, 1}, {0, -4}, {size * 0.8f, 1}), 4.5f, eye, kInk);
  eye = eye.Scaled(1, open);
  Oval({0, 0}, {size, size}, eye, Color::White());
  float pupil =
      puppet_.m_EyeSize * 0.58f;  // stays as it is when the eye grows: that is what fright looks like
  Vector2 look{pose_[PuppetJoint::LookX] + 0.2f * pose_[PuppetJoint::Turn], pose_[PuppetJoint::LookY]};
  // Cutting the look to a length of 1 keeps the pupil within the white: at a size of 15 the pupil
  // is 8.7 and moves by 6.3 at most, where it touches the rim.
  look = look * (1 / std::max(1.0f, look.Length())) * (size - pupil);
  Oval(look, {pupil, pupil}, eye, kInk);
  Oval(look + Vector2(pupil * 0.35f, pupil * 0.38f), {pupil * 0.31f, pupil * 0.31f}, eye, Color::White());
}

void PuppetPainter::PaintMouth(Vector2 at) {
  float size = puppet_.m_MouthSize * pose_[PuppetJoint::Wide], open = pose_[PuppetJoint::Mouth],
        smile = pose_[PuppetJoint::Smile];
  // It opens downward, so that it doesn't cover the eyes.
  Place mouth = head_.Moved(at - Vector2(0, std::max(0.0f, open - 0.7f) * size * 1.1f));
  if (open < 0.08f) {
    // Below zero the line arches up: a smile of 1 bends it down by 0.8 of the size, and one of -1
    // bends it up by 0.2.
    float bend = size * (0.3f + 0.5f * smile);
    return Tube(Hose({-size * 0.75f, 0}, {0, -bend}, {size * 0.75f, 0}), 4.5f, mouth, kInk);
  }
  // From round to a broad grin, whose upper lip is flat.
  float height = size * 1.3f * open, flat = Clamp01(smile);
  Line lips, tongue;
  // A scream stretches the jaw with it.
  if (puppet_.m_Chin > 0 && puppet_.m_Chin + at.y < height + 12 && !FromBehind())
    Oval({0, 0}, {std::max(size * 2, 26.0f), height + 12}, mouth, puppet_.m_SkinColor);
  for (int i = 0; i < 20; ++i) {
    float angle = 18 * kRadians * static_cast<float>(i);
    Vector2 p{std::sin(angle) * size * (1 + 0.35f * flat), std::cos(angle) * height};
    // Only the upper lip flattens, to a quarter of its height at a full smile.
    if (p.y > 0) p.y *= 1 - 0.75f * flat;
    lips.push_back(p);
  }
  Fill(lips, mouth, kInk);
  // It lies in the lower lip and bulges up.
  float width = size * (1 + 0.35f * flat) * 0.86f;
  // The lower edge, clockwise from the right over the bottom to the left. The loop after it
  // returns along the top; its arc starts and ends near 0.82 of the width and -0.53 of the height,
  // where this one does, so the two close into one outline.
  for (int i = 0; i <= 8; ++i) {
    float angle = (125 + 13.75f * static_cast<float>(i)) * kRadians;
    tongue.push_back({std::sin(angle) * width, std::cos(angle) * height * 0.92f});
  }
  for (int i = 1; i <= 7; ++i) {
    float angle = 22.5f * static_cast<float>(i) * kRadians;
    tongue.push_back({-std::cos(angle) * width * 0.82f, height * (0.28f * std::sin(angle) - 0.53f)});
  }
  Fill(tongue, mouth, kTongue);
}

void PuppetPainter::PaintSweat() {
  float drop = pose_[PuppetJoint::Sweat];
  if (drop <= 0) return;
  for (float side : {-1.0f, 1.0f}) {
    // The two drops are half a round apart: at 0.25 the left one is at 0.25 and the right one at
    // 0.75. The sine makes them grow from nothing and shrink to nothing, so starting again doesn't
    // show.
    float fall = Repeat(drop + (side > 0 ? 0.5f : 0), 1), size = 11 * std::sin(fall * 180 * kRadians);
    Place at = head_.Moved({side * (58 + fall * 14), 40 - fall * 60});
    Oval({0, 0}, {size, size * 1.3f}, at, kDrop);
  }
}

// --- Triangles

uint32_t PuppetPainter::Add(Vector2 point, const Color& color) {
  // What flies trails its foot behind it.
  float height = std::max(0.0f, puppet_.m_Legs.y + puppet_.m_Neck.y + puppet_.m_HeadHeight - point.y) / 100;
  // Grows with the square of the distance below the head. With the default measures the ground is
  // 2.46 hundreds below, so a trail of 10 moves it back by about 60. It comes before the
  // mirroring, and so points backward whichever way the figure faces.
  point.x -= pose_[PuppetJoint::Trail] * height * height;
  Vector2 placed = Vector2(point.x * way_, point.y) * puppet_.m_Scale + shift_;
  mesh_->positions.emplace_back(placed.x, placed.y, depth_);
  // Positions and normals grow together, so an index into one fits the other; Fade counts on it.
  mesh_->normals.emplace_back(color.r / 2, color.g / 2, color.b / 2);
  if (layer_ == PuppetLayer::kLight) mesh_->colors.emplace_back(Color(1, 1, 1, color.a));
  return static_cast<uint32_t>(mesh_->positions.size() - 1);
}

void PuppetPainter::Triangle(uint32_t a, uint32_t b, uint32_t c) {
  std::vector<uint32_t>& triangles = mesh_->triangles[0];
  // Mirroring turns a triangle's direction round, and swapping two of its corners turns it back.
  triangles.insert(triangles.end(), {a, way_ > 0 ? b : c, way_ > 0 ? c : b});
}

// Later shapes lie a little nearer.
void PuppetPainter::Fill(const Line& outline, const Place& place, const Color& color) {
  depth_ -= kLayer;
  Vector2 middle;
  for (Vector2 point : outline) middle += point / static_cast<float>(outline.size());
  uint32_t centre = Add(place(middle), color), count = static_cast<uint32_t>(outline.size());
  for (Vector2 point : outline) Add(place(point), color);
  for (uint32_t i = 0; i < count; ++i) Triangle(centre, centre + 1 + i, centre + 1 + (i + 1) % count);
}

void PuppetPainter::Oval(Vector2 middle, Vector2 radii, const Place& place, const Color& color) {
  PuppetShape shape;
  shape.points = {middle, radii};
  Fill(shape.Outline(0), place, color);
}

// Joins two lines of equal length point by point. Vertices alternate between them, so a - 2 and b
// - 2 are the pair before.
void PuppetPainter::Band(const Line& one, const Line& other, const Place& place, const Color& color) {
  depth_ -= kLayer;
  for (size_t i = 0; i < one.size(); ++i) {
    uint32_t a = Add(place(one[i]), color), b = Add(place(other[i]), color);
    if (i > 0) {
      Triangle(a - 2, a, b - 2);
      Triangle(b - 2, a, b);
    }
  }
}

// What was drawn from that vertex on changes toward its foot by these shares of its colours.
void PuppetPainter::Fade(size_t first, const Color& foot) {
  // Takes the highest and lowest vertex as they lie in the mesh, so the fade runs down the picture
  // even when the shape is turned. There must be at least one vertex from "first" on.
  auto [low, high] =
      std::minmax_element(mesh_->positions.begin() + static_cast<long>(first), mesh_->positions.end(),
                          [](const Vector3& a, const Vector3& b) { return a.y < b.y; });
  float from = high->y, to = low->y;
  for (size_t i = first; i < mesh_->positions.size(); ++i) {
    // White at the top leaves the colour as it is; halfway down, a share of 0.88 at the foot makes
    // 0.94.
    Color share = Lerp(Color::White(), foot, InverseLerp(from, to, mesh_->positions[i].y));
    Vector3& color = mesh_->normals[i];
    color = {color.x * share.r, color.y * share.g, color.z * share.b};
  }
}

// Does the outline turn sharply there, from a side into an edge that lies flat?
static bool IsBoxCorner(Vector2 before, Vector2 corner, Vector2 after) {
  Vector2 side = corner - before, edge = (after - corner).Normalized();
  return std::abs(side.Normalized().y) > 0.7f && std::abs(edge.y) < 0.3f && std::abs(edge.x) > 0.9f;
}

// A strip along the right side or the left one, from the top down. It ends in a point on round things, and
// is as wide as ever at the corners of a box.
void PuppetPainter::Shade(const Line& outline, const Place& place, const Color& color, float width) {
  // Splits the outline at its top and bottom into two sides, takes the one that lies farther the
  // wanted way, and lays a band along the inside of it. The sign of width chooses the side.
  float way = width > 0 ? 1 : -1;  // to the right
  size_t count = outline.size(), top = 0, bottom = 0;
  for (size_t i = 0; i < count; ++i) {
    auto isFarther = [&](size_t than) { return (outline[i].x - outline[than].x) * way > 0; };
    float above = outline[i].y - outline[top].y, below = outline[bottom].y - outline[i].y;
    // Among points of equal height the one farther to that side wins, so on a box the strip starts
    // at its corner and not across the top edge.
    if (above > 0 || (above == 0 && isFarther(top))) top = i;
    if (below > 0 || (below == 0 && isFarther(bottom))) bottom = i;
  }
  auto walk = [&](size_t step) {
    Line line;
    // A step of count - 1 is one step back round the outline, so the same loop walks both ways.
    for (size_t i = top; i != bottom; i = (i + step) % count) line.push_back(outline[i]);
    line.push_back(outline[bottom]);
    return line;
  };
  auto reach = [way](const Line& line) {
    float sum = 0;
    for (Vector2 point : line) sum += way * point.x / static_cast<float>(line.size());
    return sum;
  };
  Line outer = walk(1), other = walk(count - 1), inner;
  if (reach(other) > reach(outer)) std::swap(outer, other);
  // Top and bottom are the same point here, which leaves no side to shade.
  if (outer.size() < 2 || other.size() < 2) return;
  bool boxAbove = IsBoxCorner(outer[1], outer.front(), other[1]),
       boxBelow = IsBoxCorner(outer[outer.size() - 2], outer.back(), other[other.size() - 2]);
  float height = std::max(outer.front().y - outer.back().y, 1.0f);
  // Long straight sides have points only at their ends; the extra ones give the width places to
  // change.
  outer = InShortSteps(outer, height / 12);
  for (Vector2 point : outer) {
    float share = Clamp01((outer.front().y - point.y) / height);
    bool isWide = share < 0.5f ? boxAbove : boxBelow;
    // On round things the width is 0 at the top, 0.71 of the whole after a sixth of the height and
    // full halfway. The 0.999 keeps rounding from making the sine negative at the bottom, where
    // the root would be no number.
    inner.push_back(
        point - Vector2(isWide ? width : width * std::sqrt(std::sin(share * 180 * kRadians * 0.999f)), 0));
  }
  Band(outer, inner, place, color);
}

void PuppetPainter::Tube(const Line& line, float width, const Place& place, const Color& color) {
  Line left, right;
  for (size_t i = 0; i < line.size(); ++i) {
    // The direction at a point comes from its neighbours on both sides, which keeps the width even
    // round a bend; at the ends the point itself stands in for the missing one.
    Vector2 along = (line[std::min(i + 1, line.size() - 1)] - line[i > 0 ? i - 1 : 0]).Normalized();
    Vector2 side = Vector2(-along.y, along.x) * (width / 2);
    left.push_back(line[i] + side);
    right.push_back(line[i] - side);
  }
  Band(left, right, place, color);
  // Round ends close the tube and cover the cut where limbs meet hands, shoes or the body.
  for (Vector2 end : {line.front(), line.back()}) Oval(end, {width / 2, width / 2}, place, color);
}

}  // namespace Toolkit
