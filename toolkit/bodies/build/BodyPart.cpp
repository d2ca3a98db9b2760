/*
 * Reads one part of a figure from its words, makes it ready, and answers how far a place is from
 * its surface. Prepare turns the written numbers into what the distances use: the turn and its
 * inverse, a tube's curve and links, and a sphere around the part. Distances are negative inside,
 * and places are first brought to the part's own side and frame. Moved uses the same frames to
 * carry a place from this part to a changed version of it.
 */
#include "toolkit/bodies/build/BodyPart.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace Toolkit::BodyBuild {

using namespace engine;

// --- Reading

static BodyPart::Form FormNamed(const std::string& word) {
  if (word == "ball") return BodyPart::Form::kBall;
  if (word == "box") return BodyPart::Form::kBox;
  if (word == "tube") return BodyPart::Form::kTube;
  if (word == "ring") return BodyPart::Form::kRing;
  throw std::invalid_argument("a part is a ball, box, tube or ring, no " + word);
}

BodyPart BodyPart::Read(std::string_view text) {
  Words words(text);
  BodyPart part;
  part.form = FormNamed(words.Next());
  // The name may be left out: a colour right after the form means there is none.
  if (!words.MoreColors()) part.name = words.Next();
  part.color = words.Color();
  part.ReadWords(words);
  return part;
}

// One to three; the rest is 0.
static size_t ReadNumbers(Words& words, Vector3& numbers) {
  std::vector<float> written = words.Numbers(1, 3);
  numbers = {};
  for (size_t i = 0; i < written.size(); ++i) numbers[static_cast<int>(i)] = written[i];
  return written.size();
}

// Words work in the order they are written, each on what is there already. "size 1 times 2" gives
// 2, but "times 2 size 1" gives 1.
void BodyPart::ReadWords(Words& words) {
  while (words.More()) {
    const std::string& word = words.Next();
    Vector3 numbers;
    if (word == "on") {
      bone = words.Next();
    } else if (word == "at") {
      // Two numbers give only x and y; z is 0 and the part is marked as onBody.
      onBody = ReadNumbers(words, at) == 2;
    } else if (word == "size") {
      // One number serves all three sides. With two, the depth stays 0, which Prepare reads as a
      // stamp for paint and fills in for other kinds.
      if (ReadNumbers(words, size) == 1) size = Vector3(1, 1, 1) * size.x;
    } else if (word == "by") {
      ReadNumbers(words, numbers);
      at += numbers;
      // A tube's shape lies in its joints, not in at, so they move along.
      for (Vector3& joint : line) joint += numbers;
    } else if (word == "times") {
      if (ReadNumbers(words, numbers) == 1) numbers = Vector3(1, 1, 1) * numbers.x;
      // "times 2 3" leaves z at 0, which would flatten the part; 1 keeps its depth. A tube's radii
      // follow the first number alone.
      if (numbers.z == 0) numbers.z = 1;
      size = Scale(size, numbers);
      for (float& radius : wide) radius *= numbers.x;
    } else if (word == "shut") {
      // "shut" without a number means fully shut.
      shut = words.MoreNumbers() ? words.Number() : 1;
    } else if (word == "stripes") {
      stripeColor = words.Color();
      stripe = words.Number();
    } else if (word == "out") {
      out = words.Number();
      lifted = true;
    } else if (word == "along") {
      line = words.Triples();
    } else if (word == "wide") {
      wide = words.List();
    } else if (word == "turn") {
      turn = words.Triple();
    } else if (word == "deep") {
      deep = words.Number();
    } else if (word == "blend") {
      blend = words.Number();
    } else if (word == "round") {
      round = words.Number();
    } else if (word == "soft") {
      soft = words.Number();
    } else if (word == "flat") {
      flat = words.Number();
    } else if (word == "bow") {
      bow = words.Number();
    } else if (word == "top") {
      top = words.Number();
    } else if (word == "shift") {
      stripeShift = words.Number();
    } else if (word == "mirror") {
      mirror = true;
    } else if (word == "same") {
      same = true;
    } else if (word == "paint") {
      kind = Kind::kPainted;
    } else if (word == "carve") {
      kind = Kind::kCarved;
    } else if (word == "apart") {
      kind = Kind::kApart;
    } else if (word == "inside") {
      inside = true;
      kind = Kind::kPainted;
    } else {
      throw std::invalid_argument("a part can't be \"" + word + "\"");
    }
  }
}

// --- Making ready

void BodyPart::Prepare() {
  SetTurn(Quaternion::Euler(turn));
  front_ = turned * Vector3(0, 0, 1);
  // Must be settled before the next line fills in a missing depth, or no paint would be a stamp.
  stamp = kind == Kind::kPainted && size.z == 0;
  if (!stamp && size.z == 0) size.z = std::min(size.x, size.y) * 0.5f;
  // Size and bow are overwritten, so a second Prepare would shut the part further. Fully shut, an
  // eye 0.1 wide becomes 0.104 wide and about 0.018 high, and its bow drops the ends by about
  // 0.022 below the middle.
  if (shut > 0) {  // an eye closes to a bow
    float width = size.x * LerpUnclamped(1, 1.04f, shut);
    size = {width, LerpUnclamped(size.y, width * 0.17f, shut),
            LerpUnclamped(size.z, std::max(size.z * 0.5f, width * 0.17f), shut)};
    bow -= 0.85f / width * shut;
  }
  if (form == Form::kTube) {
    // The links are measured on the curve, and the reach below on the box around it, so this order
    // is needed.
    MakeCurve();
    MeasureLinks();
  }
  MeasureReach();
}

void BodyPart::SetTurn(const Quaternion& to) {
  turned = to;
  back_ = to.Inverse();
  straight_ = to == Quaternion();
}

// Finds a sphere that holds the part. Half the longest side is enough for a ball; a cube's corner
// lies 0.87 of a side from its middle. The bow adds what it shifts the ends by, bow * (x / 2)².
void BodyPart::MeasureReach() {
  Bounds box = Box();
  middle_ = box.center;
  if (form == Form::kTube)
    reach_ = box.extents.Length();
  else
    reach_ = std::max({size.x, size.y, size.z}) * (form == Form::kBox ? 0.87f : 0.5f) +
             std::abs(bow) * size.x * size.x / 4;
  // A stamp goes on without end in front, so no small sphere could hold it.
  if (stamp) reach_ = 1e4f;
}

// A smooth line through the joints, and the radii between theirs.
void BodyPart::MakeCurve() {
  // A Catmull-Rom curve, which passes through each joint. It needs at least two joints; two give a
  // straight line in one step, three give 2 * 6 + 1 = 13 spots.
  curve_.clear();
  int joints = static_cast<int>(line.size());
  auto joint = [&](int i) {
    // The curve needs a neighbour beyond each end, so the next joint is mirrored through the end
    // one.
    if (i < 0) return line[0] * 2 - line[1];
    return i < joints ? line[i] : line[joints - 1] * 2 - line[joints - 2];
  };
  auto radius = [&](int i) {
    // With fewer radii than joints the last one goes on, so a single number makes an even tube.
    return wide[Clamp(i, 0, static_cast<int>(std::min(wide.size(), line.size())) - 1)];
  };
  int steps = joints > 2 ? 6 : 1;
  for (int i = 0; i + 1 < joints; ++i) {
    for (int step = 0; step < steps + (i + 2 == joints); ++step) {
      float t = static_cast<float>(step) / static_cast<float>(steps), t2 = t * t, t3 = t2 * t;
      auto between = [&](auto a, auto b, auto c, auto d) {
        return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * t2 + (b * 3 - a - c * 3 + d) * t3) * 0.5f;
      };
      // Between very different radii the curve can swing below zero, hence the least radius.
      curve_.push_back({between(joint(i - 1), joint(i), joint(i + 1), joint(i + 2)),
                        std::max(0.004f, between(radius(i - 1), radius(i), radius(i + 1), radius(i + 2)))});
    }
  }
}

// Keeps for each link its squared length and a sphere around it, so that TubeDistance can pass
// over distant links cheaply.
void BodyPart::MeasureLinks() {
  links_.clear();
  for (size_t i = 0; i + 1 < curve_.size(); ++i) {
    Vector3 way = curve_[i + 1].place - curve_[i].place;
    links_.push_back({way, curve_[i].place + way * 0.5f, way.SqrLength(),
                      way.Length() / 2 + std::max(curve_[i].radius, curve_[i + 1].radius)});
  }
}

Bounds BodyPart::Box() const {
  if (form != Form::kTube) {
    float half = size.Length() / 2;
    // Half the diagonal in every direction holds the part however it is turned.
    return {Side(at), turn.SqrLength() > 0 ? Vector3(half, half, half) : size * 0.5f};
  }
  Bounds all{Side(curve_[0].place), Vector3(1, 1, 1) * curve_[0].radius};
  for (const Spot& spot : curve_) all.Encapsulate(Bounds{Side(spot.place), Vector3(1, 1, 1) * spot.radius});
  return all;
}

// Compares shape and place, not colour. For tubes the curves are compared, so both parts must have
// been prepared.
bool BodyPart::LooksLike(const BodyPart& o) const {
  if (form == Form::kTube) {
    return std::equal(
        curve_.begin(), curve_.end(), o.curve_.begin(), o.curve_.end(),
        [](const Spot& a, const Spot& b) { return a.place == b.place && a.radius == b.radius; });
  }
  return at == o.at && size == o.size && turn == o.turn && top == o.top && round == o.round && bow == o.bow &&
         shut == o.shut && partOfHolder == o.partOfHolder && sizeOfHolder == o.sizeOfHolder;
}

// --- Distances

Vector3 BodyPart::Straight(Vector3 p) const {
  // Undoes place, turn and bow, in the reverse of the order in which Moved puts them on.
  p -= at;
  if (!straight_) p = back_ * p;
  p.y -= bow * p.x * p.x;
  return p;
}

float BodyPart::DistanceOnSide(const Vector3& p) const {
  float along;
  switch (form) {
    case Form::kBall:
      return BallDistance(Straight(p));
    case Form::kBox:
      return BoxDistance(Straight(p));
    case Form::kRing:
      // A ring takes no bow, so it doesn't go through Straight.
      return RingDistance(back_ * (p - at));
    case Form::kTube:
      return TubeDistance(p, along);
  }
  return 0;
}

// Cut off above, with a rounded edge.
float BodyPart::CutTop(float distance, float y, float radius) const {
  if (top >= 1) return distance;
  // The top is a share of the half height: 0.5 on a radius of 0.04 cuts at y = 0.02. Near the cut
  // the two distances blend, adding at most a quarter of soft, which rounds the edge.
  float above = y - top * radius, soft = round * 2;
  float blended = std::max(soft - std::abs(distance - above), 0.0f) / soft;
  return std::max(distance, above) + blended * blended * soft / 4;
}

// Exact for a sphere and an estimate for uneven sizes. With radius 0.1 and a place 0.15 out,
// length is 1.5 and slope 15, so 1.5 * 0.5 / 15 = 0.05.
float BodyPart::BallDistance(const Vector3& q) const {
  Vector3 r = size * 0.5f;
  Vector3 a(q.x / r.x, q.y / r.y, stamp ? 0 : q.z / r.z);
  Vector3 b(a.x / r.x, a.y / r.y, stamp ? 0 : a.z / r.z);
  float length = a.Length(), slope = b.Length();
  float least = stamp ? std::min(r.x, r.y) : std::min({r.x, r.y, r.z});
  // At the very centre the slope is 0 and can't divide; the smallest radius is the depth there.
  float distance = CutTop(slope < 1e-6f ? -least : length * (length - 1) / slope, q.y, r.y);
  // Depth doesn't count for a stamp, but it works only forwards: behind its plane everything is
  // outside.
  return stamp ? std::max(distance, -q.z) : distance;
}

float BodyPart::BoxDistance(const Vector3& q) const {
  // The box is shrunk by the rounding, which is taken off the distance again at the end. The large
  // negative z keeps depth from ever deciding for a stamp.
  Vector3 e(std::abs(q.x) - size.x / 2 + round, std::abs(q.y) - size.y / 2 + round,
            stamp ? -1e3f : std::abs(q.z) - size.z / 2 + round);
  Vector3 outside(std::max(e.x, 0.0f), std::max(e.y, 0.0f), std::max(e.z, 0.0f));
  float distance = outside.Length() + std::min(std::max({e.x, e.y, e.z}), 0.0f) - round;
  return stamp ? std::max(distance, -q.z) : distance;
}

float BodyPart::RingDistance(const Vector3& q) const {
  float z = size.z > 0 ? q.z * size.x / size.z : q.z;
  float radius = size.y / 2, across = std::sqrt(q.x * q.x + z * z) - (size.x / 2 - radius);
  return std::sqrt(across * across + q.y * q.y) - radius;
}

// Also gives where along the curve the nearest spot lies, from 0 to 1, counted in links rather
// than length.
float BodyPart::TubeDistance(const Vector3& p, float& along) const {
  float nearest = 1e9f;
  for (size_t i = 0; i < links_.size(); ++i) {
    const Link& link = links_[i];
    float least = nearest + link.reach;
    // A place farther from the link's middle than this can't be nearer to it than to the best so
    // far. A negative sum would lose its sign when squared, so such a link is simply measured.
    if (least > 0 && (p - link.middle).SqrLength() > least * least) continue;
    const Spot &from = curve_[i], &to = curve_[i + 1];
    const Vector3& way = link.way;
    Vector3 offset = p - from.place;
    // Clamping gives the links round ends; a link without length counts as its first spot.
    float length = link.length, share = length > 0 ? Clamp01(Dot(offset, way) / length) : 0;
    offset -= way * share;
    float radius = LerpUnclamped(from.radius, to.radius, share), distance;
    if (flat < 1) {  // a plate with round edges
      // The plate faces the part's front, less whatever of it runs along the link. Radius 0.05
      // with flat 0.2 gives a half thickness of 0.01, flat out to 0.04 and rounded from there.
      Vector3 normal = (front_ - way * (Dot(front_, way) / std::max(length, 1e-9f))).Normalized();
      float height = Dot(offset, normal), thickness = std::max(radius * flat, std::min(radius, round));
      float across = std::sqrt(std::max(offset.SqrLength() - height * height, 0.0f));
      float edge = std::max(across - (radius - thickness), 0.0f);
      distance = std::sqrt(edge * edge + height * height) - thickness;
    } else {
      distance = offset.Length() - radius;
    }
    if (distance >= nearest) continue;
    nearest = distance;
    along = (static_cast<float>(i) + share) / static_cast<float>(curve_.size() - 1);
  }
  return nearest;
}

// Bands are counted along a tube from its start, or upwards from the bottom of other forms. With
// stripes of 0.02, a way of 0.03 is in band 1 and striped, 0.05 in band 2 and not. Nothing is
// striped before the start.
bool BodyPart::Striped(const Vector3& place) const {
  if (stripe <= 0) return false;
  Vector3 p = Side(place);
  float way;
  if (form == Form::kTube) {
    float along = 0, length = 0;
    TubeDistance(p, along);
    for (size_t i = 0; i + 1 < curve_.size(); ++i) length += (curve_[i].place - curve_[i + 1].place).Length();
    way = along * length;
  } else {
    way = Local(p).y + size.y / 2;
  }
  way += stripeShift;
  return way >= 0 && (FloorToInt(way / stripe) & 1) != 0;
}

// --- Changing

BodyPart::Spot BodyPart::OnCurve(float along) const {
  float place = along * static_cast<float>(curve_.size() - 1);
  // At the very end, place is the last spot's index; staying one link back gives a share of 1
  // instead of reading past the curve.
  size_t i = std::min(static_cast<size_t>(place), curve_.size() - 2);
  float share = place - static_cast<float>(i);
  return {curve_[i].place + (curve_[i + 1].place - curve_[i].place) * share,
          LerpUnclamped(curve_[i].radius, curve_[i + 1].radius, share)};
}

// Tubes match by the same share along both curves, and the offset grows with the radius. Other
// forms are scaled in the straight frame, then get the new bow, turn and place.
Vector3 BodyPart::Moved(const Vector3& place, const BodyPart& to) const {
  Vector3 p = Side(place);
  if (form == Form::kTube) {
    float along = 0;
    TubeDistance(p, along);
    Spot from = OnCurve(along), target = to.OnCurve(along);
    return Side(target.place + (p - from.place) * (target.radius / from.radius));
  }
  Vector3 q = Straight(p);
  if (stamp) {
    // MovedStamp puts the bow on itself, so it isn't added here as it is below.
    q = MovedStamp(q, to);
  } else {
    q = {q.x * to.size.x / size.x, q.y * to.size.y / size.y, q.z * to.size.z / size.z};
    q.y += to.bow * q.x * q.x;
  }
  return Side(to.turned * q + to.at);
}

// The middle of what the cut top leaves: height 0.08 and top 0.5 reach from -0.04 to 0.02, so
// -0.01.
Vector3 BodyPart::StampCentre() const { return {0, (std::min(top, 1.0f) - 1) * size.y / 4, 0}; }

// Halves the span twelve times between a place inside and one outside, so from must lie inside.
// The 1 in z keeps the search in front of the stamp's plane, where only the outline decides.
float BodyPart::Outline(const Vector3& from, const Vector3& direction) const {
  float inside_ = 0, outside = std::max(size.x, size.y);
  for (int i = 0; i < 12; ++i) {
    float middle = (inside_ + outside) / 2;
    Vector3 q = from + direction * middle + Vector3(0, 0, 1);
    ((form == Form::kBox ? BoxDistance(q) : BallDistance(q)) < 0 ? inside_ : outside) = middle;
  }
  return inside_;
}

// From outline to outline; what is outside goes with the nearest of it.
Vector3 BodyPart::MovedStamp(const Vector3& q, const BodyPart& to) const {
  Vector3 centre = StampCentre(), direction(q.x - centre.x, q.y - centre.y, 0);
  float length = direction.Length(), outline = 1e9f;
  if (length > 1e-5f) direction = direction / length;
  // A ball with the same cut and rounding changes only in size, so plain scaling will do and
  // places well inside need no outline.
  bool evenly = top == to.top && round == to.round && form == Form::kBall;
  bool isOutside = (form == Form::kBox ? BoxDistance(q) : BallDistance(q)) > -0.004f;
  if (isOutside || !evenly) outline = Outline(centre, direction);
  // A place beyond the outline is stood in for by the outline's spot in its direction; inside, it
  // stands for itself.
  Vector3 from = length > outline ? centre + direction * outline : Vector3(q.x, q.y, 0), goal;
  if (evenly) {
    goal = {from.x * to.size.x / size.x, from.y * to.size.y / size.y, 0};
  } else {
    Vector3 start = to.StampCentre();
    // The share of the way to the outline is kept: halfway out before is halfway out after.
    float share = std::min(length, outline) / std::max(outline, 1e-4f);
    goal = start + direction * (share * to.Outline(start, direction));
  }
  // Bows the place as it was, then adds the step from the old bowed spot to the new one. What lies
  // outside thus shifts with the outline without being stretched.
  return {q.x + goal.x - from.x,
          q.y + bow * q.x * q.x + goal.y + to.bow * goal.x * goal.x - from.y - bow * from.x * from.x, q.z};
}

}  // namespace Toolkit::BodyBuild
