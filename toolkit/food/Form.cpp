/*
 * Tells how far a place lies from a ball, box, tube or ring; below 0 is inside. Read() takes in
 * the words of a text, Prepare() checks them and derives the turn, the smoothed line and the
 * bounds, and Distance() works from those. So Prepare() has to run after a change to the written
 * fields, before Distance() or Turned() is used.
 */
#include "toolkit/food/Form.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Toolkit {

Form::Kind Form::ReadKind(Words& words) {
  // The index in this list becomes the enum's value, so the names must keep the order of Kind.
  static const std::vector<std::string> kinds = {"ball", "box", "tube", "ring"};
  auto found = std::find(kinds.begin(), kinds.end(), words.Next());
  if (found == kinds.end()) throw std::invalid_argument("a part begins with ball, box, tube or ring");
  return static_cast<Kind>(found - kinds.begin());
}

// False means that the word isn't known here and nothing more was taken from `words`, so the
// caller can try it elsewhere.
bool Form::Read(const std::string& word, Words& words) {
  if (word == "at")
    at = words.Triple();
  else if (word == "size")
    size = words.Size();
  else if (word == "turn")
    turn = words.Triple();
  else if (word == "along")
    along = words.Triples();
  else if (word == "wide")
    wide = words.List();
  else if (word == "round")
    round = words.Number();
  else if (word == "flat")
    flat = words.Number();
  else if (word == "top")
    top = words.Number();
  else if (word == "bow")
    bow = words.Number();
  else if (word == "blend")
    blend = words.Number();
  else if (word == "carve")
    carves = true;
  else
    return false;
  return true;
}

void Form::Prepare() {
  if (kind == Kind::kTube && (along.size() < 2 || wide.empty()))
    throw std::invalid_argument("a tube needs \"along\" with two places or more, and \"wide\"");
  if (std::min({size.x, size.y, size.z}) <= 0) throw std::invalid_argument("a size is greater than 0");
  turn_ = Quaternion::Euler(turn);
  back_ = turn_.Inverse();
  if (kind == Kind::kTube) {
    SmoothLine();
    box_ = {line_[0], Vector3(1, 1, 1) * radii_[0]};
    for (size_t i = 1; i < line_.size(); ++i)
      box_.Encapsulate(Bounds{line_[i], Vector3(1, 1, 1) * radii_[i]});
    middle_ = box_.center;
    reach_ = box_.extents.Length();
    return;
  }
  // How far the bow shifts the ends, where x is half of size.x: a bow of 0.5 and a size of 2 give
  // 0.5.
  float bend = std::abs(bow) * size.x * size.x / 4;
  middle_ = at;
  reach_ = (kind == Kind::kBox ? size.Length() : std::max({size.x, size.y, size.z})) / 2 + bend;
  bool straight = turn == Vector3() && bow == 0;
  box_ = {at, straight ? size / 2 : Vector3(1, 1, 1) * reach_};
}

Form Form::Turned(const Quaternion& by) const {
  Form other = *this;
  other.at = by * at;
  for (Vector3& place : other.along) place = by * place;
  other.turn = (by * turn_).EulerAngles();
  other.Prepare();
  return other;
}

Vector3 Form::Inwards(const Vector3& place) const {
  // Undoes place, turn and bow in this order, so that the distances below can treat the form as
  // straight and centred.
  Vector3 p = back_ * (place - at);
  p.y -= bow * p.x * p.x;
  return p;
}

float Form::Distance(const Vector3& place) const {
  switch (kind) {
    case Kind::kBall:
      return BallDistance(Inwards(place));
    case Kind::kBox:
      return BoxDistance(Inwards(place));
    case Kind::kRing:
      return RingDistance(Inwards(place));
    // The line lies in the same space as `place`, so `at` isn't used; `turn` only tells which way
    // a flat tube faces.
    case Kind::kTube:
      return TubeDistance(place);
  }
  return 0;
}

float Form::BallDistance(Vector3 p) const {
  Vector3 r = size / 2, once(p.x / r.x, p.y / r.y, p.z / r.z),
          twice(once.x / r.x, once.y / r.y, once.z / r.z);
  float k = once.Length(), l = twice.Length();
  // Exact for a round ball, near enough for others: with a size of 1, a place 1 from the middle
  // gives 2 * (2 - 1) / 4 = 0.5. In the very middle `l` is 0 and can't divide, so the smallest
  // radius is taken.
  float distance = l < 1e-6f ? -std::min({r.x, r.y, r.z}) : k * (k - 1) / l;
  if (top >= 1) return distance;
  float above = p.y - top * r.y, edge = round * 2;
  float near = std::max(edge - std::abs(distance - above), 0.0f) / edge;
  return std::max(distance, above) + near * near * edge / 4;
}

float Form::BoxDistance(Vector3 p) const {
  // Measures a box that is smaller by `round` on each side and swells it again at the end, which
  // rounds its edges. With size 1 and round 0.1, a place 0.8 out along x gives 0.4 - 0.1 = 0.3.
  Vector3 beyond(std::abs(p.x) - size.x / 2 + round, std::abs(p.y) - size.y / 2 + round,
                 std::abs(p.z) - size.z / 2 + round);
  Vector3 out(std::max(beyond.x, 0.0f), std::max(beyond.y, 0.0f), std::max(beyond.z, 0.0f));
  return out.Length() + std::min(std::max({beyond.x, beyond.y, beyond.z}), 0.0f) - round;
}

// Lies flat: across, thickness, across.
float Form::RingDistance(Vector3 p) const {
  p.z *= size.x / size.z;
  float thick = size.y / 2, off = std::sqrt(p.x * p.x + p.z * p.z) - (size.x / 2 - thick);
  return std::sqrt(off * off + p.y * p.y) - thick;
}

float Form::TubeDistance(const Vector3& place) const {
  float nearest = 1e9f;
  for (size_t i = 0; i + 1 < line_.size(); ++i) {
    Vector3 way = line_[i + 1] - line_[i], from = place - line_[i];
    float length = way.SqrLength(), share = length > 0 ? Clamp01(Dot(from, way) / length) : 0;
    Vector3 off = from - way * share;
    float radius = LerpUnclamped(radii_[i], radii_[i + 1], share);
    if (flat >= 1) {
      nearest = std::min(nearest, off.Length() - radius);
      continue;
    }
    // A plate with round edges.
    Vector3 face = turn_ * Vector3(0, 0, 1);
    face = (face - way * (Dot(face, way) / std::max(length, 1e-9f))).Normalized();
    // Half the thickness: a radius of 0.1 with flat 0.3 and round 0.05 gives 0.05. The rounding
    // can thicken the plate, but not beyond the radius.
    float out = Dot(off, face), thick = std::max(radius * flat, std::min(radius, round));
    float in = std::sqrt(std::max(off.SqrLength() - out * out, 0.0f)) - (radius - thick);
    in = std::max(in, 0.0f);
    nearest = std::min(nearest, std::sqrt(in * in + out * out) - thick);
  }
  return nearest;
}

template <class T>
static T Between(const T& before, const T& a, const T& b, const T& after, float t) {
  // A Catmull-Rom curve: it passes through `a` at 0 and `b` at 1, and the neighbours only bend it.
  return (a * 2 + (b - before) * t + (before * 2 - a * 5 + b * 4 - after) * (t * t) +
          (a * 3 - before - b * 3 + after) * (t * t * t)) *
         0.5f;
}

void Form::SmoothLine() {
  const int count = static_cast<int>(along.size()), steps = count > 2 ? 6 : 1;
  auto place = [&](int i) {
    if (i < 0) return along[0] * 2 - along[1];
    return i < count ? along[i] : along[count - 1] * 2 - along[count - 2];
  };
  // Missing widths repeat the last one, so a single number is enough for a whole tube.
  auto width = [&](int i) { return wide[Clamp(i, 0, std::min(count, static_cast<int>(wide.size())) - 1)]; };
  line_.clear();
  radii_.clear();
  auto add = [&](int i, float t) {
    line_.push_back(Between(place(i - 1), place(i), place(i + 1), place(i + 2), t));
    // Between its points the curve can dip below the widths it was given, so a least radius keeps
    // it above 0.
    radii_.push_back(std::max(0.004f, Between(width(i - 1), width(i), width(i + 1), width(i + 2), t)));
  };
  for (int i = 0; i + 1 < count; ++i)
    for (int step = 0; step < steps; ++step) add(i, static_cast<float>(step) / static_cast<float>(steps));
  // The loop stops short of the last place, which is added here: three places make 2 * 6 + 1 = 13
  // points.
  add(count - 2, 1);
}

}  // namespace Toolkit
