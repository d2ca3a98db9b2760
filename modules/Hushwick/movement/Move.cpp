/*
 * Moves things through the picture in two ways. DoMove visits places one axis at a time, while
 * DoPathMove follows the straight legs between path points and walks on beyond the last until it
 * is stopped. Both move by way of Place and report through optional delegates. Raising stamp_
 * tells a routine that wakes up that its walk is over. PathFinder builds a path between two doors
 * from the active room's points, in the form DoPathMove takes.
 */
#include "modules/Hushwick/movement/Move.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <map>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"

using namespace engine;

namespace Hushwick {

void PathPoint::Fields(FieldVisitor& f) {
  f("myDoor", myDoor), f("points", points), f("pantingPoint", pantingPoint);
}

void Walker::Fields(FieldVisitor& f) {
  f("moveDir", moveDir), f("moveSpeed", moveSpeed), f("timeScale", timeScale);
}
// The time scale belongs to the whole engine, so this changes the pace of more than this walker.
void Walker::OnStart() { Time::SetTimeScale(timeScale); }
void Walker::OnFrame() {
  Owner().SetPosition(Owner().Position() + moveDir * (moveSpeed * Time::DeltaTime()));
}

static bool Near(float a, float b) {
  // The tolerance grows with the numbers: around 100 it is 0.0001, and around 0 the two must be
  // all but equal.
  return std::abs(a - b) <= 1e-6f * std::max({std::abs(a), std::abs(b), 1e-30f});
}
// Expects a direction of length 1. A way of (1, 3) has y = 0.95 and counts as vertical; (3, 4) has
// 0.8 and counts as sideways.
static bool IsVertical(Vector2 direction) { return std::abs(direction.y) > 0.9f; }
static Vector2 DirectionOf(Vector2 way) {
  float length = way.Length();
  // Too short a way gives the zero vector rather than a division by almost nothing; FacePath then
  // finds no heading in it.
  return length < 1e-5f ? Vector2() : way / length;
}

void Move::Place(Vector2 at) {
  // Keeps z, since that is where DepthHandler puts the drawing order.
  myTransform->SetPosition({at.x, at.y, myTransform->Position().z});
  if (Moving) Moving(myTransform->Position());
}

float Move::Speed(Axis axis) const {
  return (axis == kX ? moveSpeedX * moveSpeedMultiplierX : moveSpeedY * moveSpeedMultiplierY) *
         curSpeedMultiplier_;
}

void Move::Face(Axis axis, float direction) {
  dirMultiplier_ = axis == kX ? moveSpeedMultiplierX : moveSpeedMultiplierY;
  const MoveDelegate& told =
      axis == kX ? (direction > 0 ? MovingRight : MovingLeft) : (direction > 0 ? MovingUp : MovingDown);
  if (told) told(dirMultiplier_ * curSpeedMultiplier_);
}

bool Move::Step(Axis axis, float target, float direction) {
  Vector2 at = At();
  float& value = axis == kX ? at.x : at.y;
  value += direction * Speed(axis) * Time::DeltaTime();
  // From 2.9 towards 3, a step of 0.2 would reach 3.1, so it is set back to 3 and the leg is done.
  // Landing exactly on the target isn't yet passing it and takes one more step.
  bool passed = direction > 0 ? target < value : target > value;
  if (passed) value = target;
  Place(at);
  return passed;
}

void Move::OverrideSpeedMultiplier(float speedMultiplier) {
  curSpeedMultiplier_ = speedMultiplier;
  if (ChangeSpeedMultiplierDelegate) ChangeSpeedMultiplierDelegate(dirMultiplier_ * speedMultiplier);
}

void Move::StopMoving() {
  // Each line stops something else: the loop over the places, the leg under way, and a path walk
  // or callback that compares stamps.
  stopIterating_ = true;
  isMoving_ = isPathMoving_ = false;
  ++stamp_;
}

// --- To places: back to the floor line first, then sideways, then up or down

Routine Move::DoMove(std::vector<Vector2> destinations, float speedMultiplier) {
  if (destinations.empty()) co_return;
  stopIterating_ = false;
  bool onFloor = !fixedY, arrived = false;
  OverrideSpeedMultiplier(speedMultiplier);
  // Already at the last place, so nothing is walked, but each place on the way is still reported
  // for those who count on it.
  if ((At() - destinations.back()).SqrLength() < 1e-10f) {
    for (Vector2 destination : destinations)
      if (OnSubGoalReached) OnSubGoalReached(destination);
    arrived = true;
  }
  for (size_t i = 0; i < destinations.size() && !stopIterating_ && !arrived; ++i) {
    Vector2 to = destinations[i];
    isMoving_ = true;
    // With the floor line at -2, a way from (0, 1) to (4, 0) goes down to -2, across to 4 and up
    // to 0. The first leg falls away when the walker is on the line, or level with or straight
    // above or below the place.
    onFloor = onFloor || At().y == fixedYValue || Near(At().y, to.y) || At().x == to.x;
    // The floor line, then x, then y.
    struct Leg {
      Axis axis;
      float target;
      bool needed;
    } legs[] = {{kY, fixedYValue, !onFloor}, {kX, to.x, true}, {kY, to.y, true}};
    for (const Leg& leg : legs) {
      float at = leg.axis == kX ? At().x : At().y;
      if (!leg.needed || !isMoving_ || Near(at, leg.target)) continue;
      float direction = leg.target > at ? 1.0f : -1.0f;
      Face(leg.axis, direction);
      while (isMoving_ && !Step(leg.axis, leg.target, direction)) co_await NextFrame();
    }
    onFloor = true;
    // The flag is cleared before the callback, so that the callback finds the walker at rest.
    if (!std::exchange(isMoving_, false)) co_return;  // stopped on the way
    // StopMoving and DoPathMove raise the stamp, so a change shows that the callback called one of
    // them.
    int stamp = stamp_;
    if (OnSubGoalReached) OnSubGoalReached(to);
    if (stamp != stamp_) co_return;  // sent elsewhere from there
    if (i + 1 == destinations.size()) arrived = true;
  }
  if (!arrived) co_return;
  if (shouldSendReachedMessage) Bus::Broadcast(Events::Reached, destinations.back());
  if (ReachedDestination) ReachedDestination();
}

// --- Along a path

float Move::TimeDist(Vector2 from, Vector2 to) const {
  float speed = IsVertical(DirectionOf(to - from)) ? moveSpeedY : moveSpeedX;
  // Six units sideways at a moveSpeedX of 2 and a current multiplier of 1.5 take 2 seconds. The
  // lower limit prevents division by zero.
  return (to - from).Length() / std::max(speed * curSpeedMultiplier_, 1e-6f);
}

float Move::GetTimeLeftOnPath() const {
  // Past the last point the answer is zero or negative: three seconds after reaching it, -3.
  if (pathIndex_ >= path_.size()) return static_cast<float>(leftRoomTime_ - Time::Now());
  float time = TimeDist(At(), path_[pathIndex_]->At());
  for (size_t i = pathIndex_ + 1; i < path_.size(); ++i) time += TimeDist(path_[i - 1]->At(), path_[i]->At());
  return time;
}

size_t Move::Begin(float timeBase) {
  auto place = [&](Vector2 at) { myTransform->SetPosition({at.x, at.y, 0}); };
  // The result is the index of the point to walk to next, and the walker is placed to suit it.
  if (path_.empty()) return 0;
  if (timeBase == 0 || path_.size() < 2) {
    myTransform->SetPosition(path_[0]->Owner().Position());
    return 1;
  }
  if (timeBase < 0) {
    Vector2 direction = DirectionOf(path_[1]->At() - path_[0]->At());
    // A negative time starts the walker before the first point, on the first leg drawn backwards.
    // With -1.5 seconds and a speed of 2, that is 3 units short of it.
    place(path_[0]->At() + direction * (timeBase * (IsVertical(direction) ? moveSpeedY : moveSpeedX)));
    return 0;
  }
  for (size_t i = 1; i < path_.size(); ++i) {
    Vector2 from = path_[i - 1]->At(), to = path_[i]->At();
    float leg = TimeDist(from, to);
    // With legs of 2 and 4 seconds, a time of 3 uses up the first and leaves 1, a quarter of the
    // second, so the next point is 2. The time left stays above zero, so a leg of no length is
    // never divided by.
    if (timeBase <= leg) {
      place(from + (to - from) * Clamp01(timeBase / leg));
      return i;
    }
    timeBase -= leg;
  }
  // The time is longer than the whole path; a tenth of the last leg is left, so the end is still
  // reached by walking.
  Vector2 from = path_[path_.size() - 2]->At(), to = path_.back()->At();
  place(from + (to - from) * 0.9f);
  return path_.size() - 1;
}

// Legs in the same direction are told of once.
bool Move::FacePath(Vector2 direction) {
  bool vertical = IsVertical(direction);
  const MoveDelegate* heading = vertical          ? (direction.y < 0 ? &MovingDown : &MovingUp)
                                : direction.x < 0 ? &MovingLeft
                                : direction.x > 0 ? &MovingRight
                                                  : nullptr;
  dirMultiplier_ = vertical ? moveSpeedMultiplierY : moveSpeedMultiplierX;
  // The delegates' addresses serve as the heading, so clearing heading_ makes the next leg be told
  // again even if the direction is the same.
  if (heading && *heading && heading != heading_) {
    heading_ = heading;
    (*heading)(dirMultiplier_ * curSpeedMultiplier_);
  }
  return vertical;
}

Routine Move::DoPathMove(float timeBase, Path destinations, float speedMultiplier) {
  // Raising the stamp takes over from an earlier path walk, which returns when it next wakes.
  int stamp = ++stamp_;
  isPathMoving_ = true;
  heading_ = nullptr;
  path_ = std::move(destinations);
  OverrideSpeedMultiplier(speedMultiplier);
  Vector2 direction;
  float speed = 0;
  // The index is a member because GetTimeLeftOnPath reads it during the walk. An empty entry ends
  // the path early, as if it were the last.
  for (pathIndex_ = Begin(timeBase); pathIndex_ < path_.size() && path_[pathIndex_]; ++pathIndex_) {
    Vector2 from = At(), to = path_[pathIndex_]->At();
    direction = DirectionOf(to - from);
    speed = FacePath(direction) ? moveSpeedY : moveSpeedX;
    // Keeps the division below from failing when two points coincide.
    float length = std::max((to - from).Length(), 1e-5f);
    for (float progress = 0; progress < 1;) {
      progress = std::min(
          progress + speed / length * Time::DeltaTime() * curSpeedMultiplier_ * dirMultiplier_, 1.0f);
      Place(from + (to - from) * progress);
      co_await NextFrame();
      // Checked straight after the wait, because path_ and pathIndex_ may belong to a newer walk
      // by now.
      if (stamp != stamp_) co_return;
    }
    if (RoomsHandler::isLowMemoryDevice || !path_[pathIndex_]->pantingPoint ||
        Random::Value() >= pantingChance)
      continue;
    // After the pause the heading has to be told afresh, even if the next leg goes the same way.
    heading_ = nullptr;
    panting_ = true;
    if (PantingDelegate) PantingDelegate();
    co_await While([this] { return panting_; });
    if (stamp != stamp_) co_return;
  }
  // Set before the callback, so that GetTimeLeftOnPath already counts from here if the callback
  // asks.
  leftRoomTime_ = Time::Now();
  if (ReachedFinalPathPoint) ReachedFinalPathPoint();
  // Goes on in the direction of the last leg until StopMoving or a new path raises the stamp; if
  // the callback did so, not a step is taken.
  while (stamp == stamp_) {
    Place(At() + direction * (speed * Time::DeltaTime() * curSpeedMultiplier_ * dirMultiplier_));
    co_await NextFrame();
  }
}

// --- Finding the way

static Path PointsOfRoom() {
  Path points;
  for (const Ref<PathPoint>& point : World::FindAll<PathPoint>())
    if (RoomsHandler::activeRoom && point->Owner().IsBelow(RoomsHandler::activeRoom->Owner()))
      points.push_back(point);
  return points;
}

bool PathFinder::HasPoints() { return !PointsOfRoom().empty(); }

static Ref<PathPoint> FindPointByDoorName(const Path& points, const std::string& doorName) {
  // Without a LevelOfDoor function no point matches, and the search ends with an empty path.
  for (const Ref<PathPoint>& point : points)
    if (point->myDoor && PathFinder::LevelOfDoor && PathFinder::LevelOfDoor(*point->myDoor) == doorName)
      return point;
  return nullptr;
}

Path PathFinder::GetPathAndSetDistance(const std::string& fromDoorName, const std::string& toDoorName) {
  Path points = PointsOfRoom();
  Ref<PathPoint> start = FindPointByDoorName(points, fromDoorName),
                 end = FindPointByDoorName(points, toDoorName);
  if (!start) Log::Error("No startpoint for path zomg D:");
  if (!end) Log::Error("No endpoint for path zomg D:");
  if (!start || !end) return {};
  struct Mark {
    float cost = std::numeric_limits<float>::infinity();
    PathPoint* before = nullptr;
  };
  std::map<PathPoint*, Mark> marks;
  marks[start.Get()].cost = 0;
  std::vector<PathPoint*> open{start.Get()};
  // Works in waves: a point is taken up again whenever a cheaper way to it turns up, and the
  // search ends when none does. The list is swapped out first because the loop fills it anew.
  while (!open.empty())
    for (PathPoint* from : std::exchange(open, {}))
      for (const Ref<PathPoint>& to : from->points) {
        if (!to) continue;
        // Adds up squared lengths, which favours many short legs: a direct leg of 4 costs 16,
        // while two legs of 2 cost 8 and win.
        float cost = marks[from].cost + (to->Owner().Position() - from->Owner().Position()).SqrLength();
        if (marks[to.Get()].cost <= cost) continue;
        marks[to.Get()] = {cost, from};
        open.push_back(to.Get());
      }
  if (start != end && !marks[end.Get()].before) return {};  // he stays, rather than jump to the far door
  Path path;
  // Follows the marks from the end back to the start, whose own mark has nothing before it, since
  // no way can cost less than its 0.
  for (PathPoint* point = end.Get(); point; point = marks[point].before)
    path.insert(path.begin(), Ref<PathPoint>(point));
  return path;
}

}  // namespace Hushwick
