#pragma once
// Walks somebody through a room: along the floor to a list of places, or along a chain of path points from
// door to door.
#include <string>
#include <vector>

#include "engine/core/Routine.h"
#include "modules/Hushwick/game/Container.h"

namespace Hushwick {

class DoorContainer;

// A node of a room's walking graph.
class PathPoint : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Ref<engine::SceneObject> myDoor;     // the door that it stands at
  std::vector<engine::Ref<PathPoint>> points;  // where one may walk from here
  bool pantingPoint = false;
  engine::Vector2 At() const { return Owner().Position().XY(); }
};
using Path = std::vector<engine::Ref<PathPoint>>;

// Goes straight on, with all clocks faster or slower: to try out how a scene moves.
class Walker : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  engine::Vector3 moveDir;
  float moveSpeed = 0, timeScale = 1;
};

class Move : public LightComponentBase {
 public:
  using ReachDelegate = engine::Delegate<void()>;
  using MoveDelegate = engine::Delegate<void(float)>;  // how much faster than usual
  Move(engine::SceneObject* transform, float speedX, float speedY, float speedXMultiplier,
       float speedYMultiplier)
      : LightComponentBase(transform),
        moveSpeedX(speedX),
        moveSpeedY(speedY),
        moveSpeedMultiplierX(speedXMultiplier),
        moveSpeedMultiplierY(speedYMultiplier) {}
  // Returns to a floor line before it walks sideways.
  Move(engine::SceneObject* transform, float speedX, float speedY, float speedXMultiplier,
       float speedYMultiplier, bool fixedYPos, float pantingChance)
      : Move(transform, speedX, speedY, speedXMultiplier, speedYMultiplier) {
    fixedY = fixedYPos;
    this->pantingChance = pantingChance;
  }

  // Units a second, and factors; in the order sideways, up and down.
  float moveSpeedX = 1, moveSpeedY = 1, moveSpeedMultiplierX = 1, moveSpeedMultiplierY = 1;
  bool fixedY = false;
  float fixedYValue = 0, pantingChance = 0;
  bool shouldSendReachedMessage = false;  // "Reached" with the last place

  ReachDelegate ReachedDestination, ReachedFinalPathPoint, PantingDelegate;
  MoveDelegate MovingRight, MovingLeft, MovingUp, MovingDown, ChangeSpeedMultiplierDelegate;
  engine::Delegate<void(engine::Vector3)> Moving;  // after each step
  engine::Delegate<void(engine::Vector2)> OnSubGoalReached;

  // Both run on the owner; one at a time.
  engine::Routine DoMove(std::vector<engine::Vector2> destinations, float speedMultiplier);
  // Begins so many seconds into the path (before it, when negative), and walks on straight when it is over.
  engine::Routine DoPathMove(float timeBase, Path destinations, float speedMultiplier);
  void StopMoving();
  bool IsMoving() const { return isMoving_ || isPathMoving_; }
  void OverrideSpeedMultiplier(float speedMultiplier);
  void SetPanting(bool panting) { panting_ = panting; }
  float TimeDist(engine::Vector2 from, engine::Vector2 to) const;
  float GetTimeLeftOnPath() const;  // at the end: how long ago, negated

 private:
  enum Axis { kX, kY };
  engine::Vector2 At() const { return myTransform->Position().XY(); }
  void Place(engine::Vector2 at);
  float Speed(Axis axis) const;
  void Face(Axis axis, float direction);
  // One step along an axis; true when it has arrived there.
  bool Step(Axis axis, float target, float direction);
  bool FacePath(engine::Vector2 direction);  // true when it goes up or down
  size_t Begin(float timeBase);
  bool stopIterating_ = false, isMoving_ = false, isPathMoving_ = false, panting_ = false;
  int stamp_ = 0;
  const MoveDelegate* heading_ = nullptr;
  float dirMultiplier_ = 1, curSpeedMultiplier_ = 1;
  Path path_;
  size_t pathIndex_ = 0;
  double leftRoomTime_ = 0;
};

class PathFinder {
 public:
  // From the door to one room to the door to another, over the active room's points. Many short legs are
  // cheaper than a long one.
  static Path GetPathAndSetDistance(const std::string& fromDoorName, const std::string& toDoorName);
  static bool HasPoints();
  // Which room a door leads to; set by the doors.
  static inline engine::Delegate<std::string(const engine::SceneObject&)> LevelOfDoor;
};

}  // namespace Hushwick
