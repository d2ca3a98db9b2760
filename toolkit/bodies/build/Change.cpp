#include "toolkit/bodies/build/Change.h"

#include <algorithm>
#include <cmath>

namespace Toolkit::BodyBuild {

using namespace engine;

Change::Change(const BodyParts& from, const BodyParts& to, const std::vector<int>& piece)
    : from_(from), to_(to), piece_(piece), changes_(from.size()) {
  for (int i : piece_) {
    changes_[i] = !from_[i].LooksLike(to_[i]);
    any_ = any_ || changes_[i];
  }
}

// 1 within a part, 0 from `reach` on.
static float Nearness(const BodyPart& part, const Vector3& p, float reach) {
  return SmoothStep(0, 1, Clamp01(1 - std::max(part.Distance(p), 0.0f) / reach));
}

Vector3 Change::Way(const Vector3& p) const {
  if (!any_) return {};
  return from_[piece_[0]].kind == BodyPart::Kind::kApart ? WayApart(p) : WayOfBody(p);
}

// --- The body

float Change::Reach(const BodyPart& from, const BodyPart& to) {
  if (!from.IsPainted()) return 0.08f;
  Vector3 grown = to.size - from.size, moved = to.at - from.at;
  return std::max(0.08f, 1.5f * std::max(std::abs(grown.x) / 2 + std::abs(moved.x),
                                         std::abs(grown.y) / 2 + std::abs(moved.y)));
}

Vector3 Change::Pushed(const Vector3& p, int except) const {
  Vector3 sum;
  float all = 0;
  for (int i : piece_) {
    const BodyPart& part = from_[i];
    if (i == except || part.inside || !Changes(i)) continue;
    float reach = Reach(part, to_[i]);
    if (part.LeastDistance(p) > reach) continue;
    float share = Nearness(part, p, reach);
    if (share > 0 && part.Distance(p) > 0)
      for (int j : piece_)  // what is painted elsewhere and changes, too, goes its own way
        if (j != i && j != except && from_[j].IsPainted() && !from_[j].inside && Changes(j))
          share *= 1 - Nearness(from_[j], p, 0.05f);
    if (share <= 0) continue;
    sum += (part.Moved(p, to_[i]) - p) * share;
    all += share;
  }
  return all > 0 ? sum / std::max(all, 1.0f) : Vector3();
}

Vector3 Change::WayOfBody(const Vector3& p) const {
  Vector3 way = Pushed(p, -1);
  if (way.SqrLength() > 1e-8f) {
    for (int i : piece_) {  // small painted things near it move whole
      const BodyPart& part = from_[i];
      bool small = part.stamp && !part.inside && std::max(part.size.x, part.size.y) <= 0.3f;
      if (!small || Changes(i)) continue;
      float share = Nearness(part, p, 0.05f);
      if (share > 0) way = Lerp(way, Pushed({part.Side(part.at).x, part.at.y, p.z}, i), share);
    }
  }
  for (int i : piece_) {  // a tongue keeps its form, but stays with the lip
    const BodyPart& part = from_[i];
    if (!part.inside || !Changes(i)) continue;
    float within = SmoothStep(0, 1, Clamp01(-from_[part.holder].Distance(p) / 0.04f));
    float share = Nearness(part, p, 0.04f) * within;
    if (share > 0) way += (part.Moved(p, to_[i]) - p - way) * share;
  }
  return way;
}

// --- What stands apart: its paint moves first, then it moves whole. `unit` is a place in parts of its size.

static float Brightness(const BodyPart& part) { return part.color.r + part.color.g + part.color.b; }

Vector3 Change::WayApart(const Vector3& p) const {
  const BodyPart &from = from_[piece_[0]], &to = to_[piece_[0]];
  Vector3 local = from.Local(from.Side(p));
  Vector3 start(local.x / from.size.x, local.y / from.size.y, local.z / from.size.z);
  Vector3 unit = WithPainted(start);
  if (to.shut > 0 && piece_.size() > 1 && Brightness(from_[piece_[1]]) < Brightness(from))
    unit = Hidden(unit);
  Vector3 moved = unit == start ? p : from.Side(from.turned * Scale(unit, from.size) + from.at);
  return from.Moved(moved, to) - p;
}

Vector3 Change::WithPainted(Vector3 unit) const {
  const BodyPart& whole = from_[piece_[0]];
  for (size_t i = 1; i < piece_.size(); ++i) {
    const BodyPart &from = from_[piece_[i]], &to = to_[piece_[i]];
    if (from.partOfHolder == to.partOfHolder && from.sizeOfHolder == to.sizeOfHolder) continue;
    Vector3 place = whole.Side(whole.turned * Scale(unit, whole.size) + whole.at);
    Vector3 goal(to.partOfHolder.x + (unit.x - from.partOfHolder.x) * to.sizeOfHolder.x / from.sizeOfHolder.x,
                 to.partOfHolder.y + (unit.y - from.partOfHolder.y) * to.sizeOfHolder.y / from.sizeOfHolder.y,
                 unit.z);
    goal = unit + (goal - unit) * Nearness(from, place, 0.12f * whole.size.x);
    if (whole.form == BodyPart::Form::kBall) {  // stays on the ball
      constexpr float kEdge = 0.249f;
      float across = goal.x * goal.x + goal.y * goal.y;
      if (across > kEdge) {
        goal.x *= std::sqrt(kEdge / across);
        goal.y *= std::sqrt(kEdge / across);
        across = kEdge;
      }
      goal.z = std::sqrt(0.25f - across) * (unit.z < 0 ? -1.0f : 1.0f);
    }
    unit = goal;
  }
  return unit;
}

// The white of a closed eye goes behind.
Vector3 Change::Hidden(const Vector3& unit) const {
  Vector3 u = unit * 2;
  float across = std::sqrt(u.x * u.x + u.y * u.y);
  if (across <= 1e-5f) return unit;
  float angle = std::atan2(across, u.z);
  float edge = std::asin(Clamp(from_[piece_[1]].sizeOfHolder.x * 0.8f, 0.1f, 0.99f));
  constexpr float kBehind = 1.75f;
  float hidden =
      angle < edge ? angle * kBehind / edge : kBehind + (angle - edge) * (kPi - kBehind) / (kPi - edge);
  float goal = LerpUnclamped(angle, hidden, to_[piece_[0]].shut);
  return Vector3(u.x / across * std::sin(goal), u.y / across * std::sin(goal), std::cos(goal)) * 0.5f;
}

}  // namespace Toolkit::BodyBuild
