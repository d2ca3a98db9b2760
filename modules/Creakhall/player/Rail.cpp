/*
 * Keeps a player on rails and moves him from one to another. RailManager picks the closest rail if
 * he has none and hands each step to it; the rail either walks him along its spline or leads him
 * over a connection to the next rail. The whole state of the walk is in the RailMovementInfo that
 * goes in and comes back changed, where transitionTime is either kWalking or the progress of a
 * crossing. Rails must have measured themselves in OnCreate before connection points ask them for
 * positions in OnStart.
 */
#include "modules/Creakhall/player/Rail.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/scene/World.h"

using namespace engine;
using Toolkit::RudizazevaSpline;

namespace Creakhall {

static constexpr float kRailEnd = 0.999f;

Vector3 RailConnectionInfo::GetPosition() const { return rail->GetPosition(time); }

// --- What a rail is

void Rail::Fields(FieldVisitor& f) {
  f("railDirection", railDirection), f("movementFactor", movementFactor);
  f("transitionMargin", transitionMargin);
}

void Rail::OnCreate() {
  spline_ = GetBelow<RudizazevaSpline>();
  GatherCameraPoints();
  // May run only once: it appends to segmentDistances_ and divides transitionMargin in place.
  MeasureSegments();
}

void Rail::GatherCameraPoints() {
  cameras_ = GetAllBelow<RailCameraPoint>();
  // GetRotation takes the first point later than its time, which works only in this order.
  std::ranges::stable_sort(cameras_, {}, [](const Ref<RailCameraPoint>& point) { return point->railTime; });
}

// Segments take the same share of the time, however long they are: time runs faster in the short ones.
void Rail::MeasureSegments() {
  static constexpr int kSteps = 19;
  const int count = spline_->NodeCount();
  std::vector<float> lengths;
  float total = 0;
  for (int i = 0; i < count; ++i) {
    const float from = static_cast<float>(i) / static_cast<float>(count),
                to = std::min(static_cast<float>(i + 1) / static_cast<float>(count), kRailEnd);
    float length = 0;
    for (int step = 0; step < kSteps; ++step)
      length += Distance(spline_->GetPoint(Lerp(from, to, static_cast<float>(step) / kSteps)),
                         spline_->GetPoint(Lerp(from, to, static_cast<float>(step + 1) / kSteps)));
    lengths.push_back(length);
    total += length;
  }
  // Two segments of 2 and 6 units get 8 / 2 = 4 and 8 / 6 = 1.33. Each takes half of the time, so
  // a second's movement of 1 with factor 1 adds 4 / 8 = 0.5 in the first, half a unit of time that
  // holds 2 units, and 0.167 in the second, also 2 units. The pace is the same in both.
  for (float length : lengths) segmentDistances_.push_back(total / length);
  movementMultiplier =
      (railDirection == RailDirection::Horizontal ? Vector2(movementFactor, 0) : Vector2(0, movementFactor)) /
      total;
  // From units to a share of the time, to be compared with times later: 0.4 on a rail of 8 units
  // becomes 0.05.
  transitionMargin /= total;
}

void Rail::RegisterConnectionPoint(RailConnectionPoint& point) {
  // A point with two connections on one rail registers twice but is kept once.
  if (std::ranges::find(connections_, Ref<RailConnectionPoint>(&point)) == connections_.end())
    connections_.push_back(&point);
}

float Rail::DistanceToPosition(const Vector3& position) const {
  return Distance(position, spline_->ClosestPointFromPosition(position));
}

float Rail::SpeedAt(float t) const {
  // With three segments, 0.6 gives index 1; times below 0 use the first segment, and 1 the last.
  const size_t count = segmentDistances_.size();
  return count == 0 ? 1
                    : segmentDistances_[std::min(
                          count - 1, static_cast<size_t>(std::max(0.0f, t) * static_cast<float>(count)))];
}

// Between the two points around that time; on a loop also between the last one and the first one.
Quaternion Rail::GetRotation(float t) const {
  if (cameras_.empty()) {
    Vector3 way = spline_->GetDirection(t);
    return way == Vector3() ? Quaternion() : Quaternion::LookRotation(way);
  }
  auto next =
      std::ranges::find_if(cameras_, [t](const Ref<RailCameraPoint>& point) { return t < point->railTime; });
  const bool outside = next == cameras_.begin() || next == cameras_.end();
  const RailCameraPoint &to = next == cameras_.end() ? *cameras_.front() : **next,
                        &from = outside ? *cameras_.back() : **std::prev(next);
  // Before the first point or after the last one, an open rail keeps that point's rotation.
  if (outside && !IsRailLooping()) return (next == cameras_.begin() ? to : from).Owner().Rotation();
  float way = to.railTime - from.railTime, gone = t - from.railTime;
  if (outside) {
    // The way leads over the seam of the loop. With points at 0.2 and 0.8 and a time of 0.1, way
    // is -0.6 + 1 = 0.4 and gone is -0.7 + 1 = 0.3, so three quarters of the turn are done.
    way += 1;
    gone += gone < 0 ? 1 : 0;
  }
  return Lerp(from.Owner().Rotation(), to.Owner().Rotation(), way > 0 ? gone / way : 0);
}

// --- Walking

RailMovementInfo Rail::ResolveRailMovement(RailMovementInfo info, Vector2 movement, const Vector3& forward) {
  float t = info.time;
  // Only the position is known, so the time is looked up and a crossing begun elsewhere is
  // dropped.
  if (t == RailMovementInfo::kUnknown) {
    t = spline_->ClosestTimeFromPoint(info.position);
    info.transitionTime = RailMovementInfo::kWalking;
  }
  // During a crossing the time stays where it began, so the lookup below finds the same connection
  // in each frame.
  if (info.transitionTime == RailMovementInfo::kWalking) {
    t += SpeedAt(t) * Time::DeltaTime() * Dot(movement, movementMultiplier);
    t = IsRailLooping() ? Repeat(t, 1) : Clamp(t, 0.0f, kRailEnd);
    info.time = t;
  }
  const RailConnectionPoint* point = GetConnectionPointAt(t);
  const RailConnectionInfo* next = point ? point->GetFollowingRail(*this) : nullptr;
  // StartsCrossing writes to info, so it is asked only while he walks; a crossing under way goes
  // straight on.
  if (next &&
      (info.transitionTime != RailMovementInfo::kWalking || StartsCrossing(info, *point, *next, movement)))
    Cross(info, *next, movement);
  else
    Walk(info, t, movement, forward);
  return info;
}

RailConnectionPoint* Rail::GetConnectionPointAt(float t) const {
  t = Clamp(t, 0.0f, kRailEnd);
  for (const Ref<RailConnectionPoint>& point : connections_)
    for (const RailConnectionInfo& info : point->connections)
      if (info.rail == this && std::abs(info.time - t) < transitionMargin) return point.Get();
  return nullptr;
}

// The place is the nearest one to where the step would lead.
void Rail::Walk(RailMovementInfo& info, float t, Vector2 movement, const Vector3& forward) const {
  info.transitionTime = RailMovementInfo::kWalking;
  info.rotation = GetRotation(t);
  // The sideways movement also counts as depth, so that it leads him on where the rail runs along
  // his view; the corridor decides the sign.
  const Vector3 step(movement.x, movement.y,
                     info.railProgressionIsHorizontalPositive ? movement.x : -movement.x);
  Toolkit::SplinePositionTime nearest =
      spline_->ClosestSplinePositionAndTime(info.position + Quaternion::LookRotation(forward) * step, 16);
  info.position = nearest.position;
  // Replaces the time that was worked out from the movement; that one has only chosen the
  // connection and the rotation.
  info.time = nearest.time;
}

// --- From rail to rail

bool Rail::StartsCrossing(RailMovementInfo& info, const RailConnectionPoint& point,
                          const RailConnectionInfo& next, Vector2 movement) const {
  const Vector2 way = point.movementMultiplier;
  const float along = Dot(movement, way), across = movement.y * way.x + movement.x * way.y;
  // Refuses a movement that goes more than twice as far across the connection as along it: 3
  // across and 1 along gives 1.5 > 1.
  if (0.5f * std::abs(across) > std::abs(along)) return false;
  // Seen from the current view, x tells whether the other end is to the right and z whether it is
  // ahead. These signs turn the connection's way so that movement towards that end counts as
  // positive.
  const Vector3 there = GetRotation(info.time).Inverse() * (next.GetPosition() - GetPosition(info.time));
  const Vector2 onward(way.x * (there.x >= 0 ? 1.0f : -1.0f), way.y * (there.z >= 0 ? 1.0f : -1.0f));
  if (Dot(movement, onward) <= 0) return false;  // away from it
  // Written only once the crossing is certain; a refusal leaves info as it was.
  info.transitionTime = 0;
  info.transitionStartTime = info.time;
  info.transitionMovementMultiplier = onward;
  return true;
}

// A finger that moves across the connection lets it settle at its nearer end.
void Rail::Cross(RailMovementInfo& info, const RailConnectionInfo& next, Vector2 movement) const {
  const Vector2 way = info.transitionMovementMultiplier;
  float& progress = info.transitionTime;
  progress += Time::DeltaTime() * Dot(movement, way);
  // In the middle, between 0.2 and 0.8, he stays where the finger left him.
  if (progress < 0.2f || progress > 0.8f)
    progress = MoveTowards(progress, progress < 0.2f ? 0 : 1,
                           Time::DeltaTime() * std::abs(movement.y * way.x + movement.x * way.y));
  info.position = Slerp(GetPosition(info.transitionStartTime), next.GetPosition(), progress);
  info.rotation = Slerp(GetRotation(info.transitionStartTime), next.rail->GetRotation(next.time), progress);
  // Past 1 he belongs to the next rail, at the time of its connection; back at 0 or below he walks
  // on along the old one.
  if (progress > 1) {
    info.rail = next.rail;
    info.time = next.time;
    progress = RailMovementInfo::kWalking;
  } else if (progress <= 0)
    progress = RailMovementInfo::kWalking;
}

void RailConnectionPoint::OnStart() {
  float length = 0;
  for (size_t i = 0; i < connections.size(); ++i) {
    if (connections[i].rail) connections[i].rail->RegisterConnectionPoint(*this);
    if (i > 0) length += Distance(connections[i - 1].GetPosition(), connections[i].GetPosition());
  }
  if (connections.empty()) return;
  movementMultiplier =
      connections[0].rail->railDirection == Rail::RailDirection::Horizontal ? Vector2(1, 0) : Vector2(0, -1);
  // Over a length of 4 the way becomes (0.5, 0), so a movement of 1 brings half of the crossing in
  // a second. Longer connections take more movement.
  if (length > 0) movementMultiplier = movementMultiplier / (length / 2);
}

const RailConnectionInfo* RailConnectionPoint::GetFollowingRail(const Rail& current) const {
  // The first entry on another rail wins, so the order of the list decides where several meet. The
  // result points into connections and is valid only as long as that list stays unchanged.
  auto next = std::ranges::find_if(
      connections, [&](const RailConnectionInfo& info) { return info.rail && info.rail != &current; });
  return next == connections.end() ? nullptr : &*next;
}

// --- All rails

void RailManager::OnStart() { rails_ = World::FindAll<Rail>(); }

Ref<Rail> RailManager::ClosestRailToPosition(const Vector3& position) const {
  auto nearest = std::ranges::min_element(
      rails_, {}, [&](const Ref<Rail>& rail) { return rail->DistanceToPosition(position); });
  return nearest == rails_.end() ? nullptr : *nearest;
}

RailMovementInfo RailManager::ResolveRailMovement(RailMovementInfo info, Vector2 movement,
                                                  const Vector3& forward) const {
  if (!info.rail) {
    info.rail = ClosestRailToPosition(info.position);
    if (!info.rail) return info;  // nowhere to walk
    // Makes the rail look up the time from the position, as an old time would mean nothing on a
    // new rail.
    info.time = RailMovementInfo::kUnknown;
    info.railIsLoop = info.rail->IsRailLooping();
  }
  return info.rail->ResolveRailMovement(info, movement, forward);
}

}  // namespace Creakhall
