/*
 * Keeps each customer's own routes and standing places, and moves the customer along them. A walk
 * starts with StartWalking; Tick then advances a spline time from its start value towards 1 by the
 * distance covered, and at the end lets go of the path. Without a path the body glides to the
 * place given by SetPosition. Times past 1 can occur on the last step, so positions are read at 1
 * at most.
 */
#include "modules/Rollmira/customers/PathManager.h"

#include "modules/Rollmira/customers/Character.h"
#include "modules/Rollmira/game/Game.h"

using namespace engine;

namespace Rollmira {

void CharacterPath::Fields(FieldVisitor& f) {
  f("splinePath_characterA", splinePath_characterA), f("splinePath_characterB", splinePath_characterB);
  f("splinePath_characterC", splinePath_characterC);
}

Toolkit::RudizazevaSpline& CharacterPath::GetSpline(const Character& character) const {
  return *OwnOf(character, splinePath_characterA, splinePath_characterB, splinePath_characterC);
}

float CharacterPath::GetNextTbyLenght(const Character& character, float start, float lenght,
                                      float steplenght) const {
  Toolkit::RudizazevaSpline& spline = GetSpline(character);
  Vector3 here = spline.GetPoint(start);
  // Equal steps in spline time don't cover equal distances, so small steps are added until their
  // lengths make up the way. To go 0.04 where a step covers 0.015 takes three steps, a little too
  // far. A way of 0 returns the start unchanged.
  for (float way = 0; start < 1 && way < lenght;) {
    start += steplenght;
    Vector3 next = spline.GetPoint(std::min(start, 1.f));
    way += Distance(here, next);
    here = next;
  }
  return start;
}

Vector3 CharacterPath::GetPosition(const Character& character, float time) const {
  return GetSpline(character).GetPoint(std::min(time, 1.f));
}
Quaternion CharacterPath::GetRotation(const Character& character, float time) const {
  return Quaternion::LookRotation(GetSpline(character).GetDirection(time, true));
}

void CharacterPosition::Fields(FieldVisitor& f) {
  f("position_characterA", position_characterA), f("position_characterB", position_characterB);
  f("position_characterC", position_characterC), f("magicWallJoint", magicWallJoint);
  f("keepMagicWallOffset", keepMagicWallOffset);
}

void CharacterPosition::Setup() {
  // The distance at the start is what Tick keeps when the place moves with the wall.
  if (magicWallJoint) magicWallOffset_ = Owner().Position() - magicWallJoint->Position();
}
void CharacterPosition::Tick() {
  if (keepMagicWallOffset && magicWallJoint)
    Owner().SetPosition(magicWallJoint->Position() + magicWallOffset_);
}

const CharacterPosition::Place& CharacterPosition::GetPosistion(const Character& character) const {
  return OwnOf(character, position_characterA, position_characterB, position_characterC);
}

void PathManager::Fields(FieldVisitor& f) {
  f("enterPath", enterPath), f("walkingToServingPath", walkingToServingPath);
  f("exitPath", exitPath), f("exitedPath", exitedPath), f("fridgePosition", fridgePosition);
  f("servingPosition", servingPosition), f("exitPosition", exitPosition);
}

// --- Walking

void CharacterLocoMotion::SetPositionOfPath() {
  Character& character = TheCharacter();
  character.Owner().SetPosition(currentPath_->GetPosition(character, walkTime_));
  Turn(currentPath_->GetRotation(character, walkTime_));
}

// Round the corner, not at once.
void CharacterLocoMotion::Turn(const Quaternion& rotation) {
  SceneObject& body = TheCharacter().Owner();
  // Takes a share of the remaining turn: 16% in a frame of 0.02 seconds, all of it from 0.125
  // seconds on.
  body.SetRotation(Slerp(body.Rotation(), rotation, Clamp01(8 * Game::deltaTime)));
}

void CharacterLocoMotion::StartWalking(const Ref<CharacterPath>& path, float startTime) {
  // Forgets the old place, or the body would be drawn back to it after the walk. A place to stand
  // at afterwards must therefore be set after this call.
  currentPosition_ = nullptr;
  currentPath_ = path;
  walkTime_ = startTime;
  isWalking_ = true;
  TheCharacter().characterAnimator.SetBool("isWalking", true);
  SetPositionOfPath();
}

// Moves nothing yet: during a walk the place just waits, and Tick glides there once the path is
// done.
void CharacterLocoMotion::SetPosition(const Place& position) { currentPosition_ = position; }

// walkTime_ keeps its last value, so GetWalkTime still answers afterwards.
void CharacterLocoMotion::StopWalking() {
  isWalking_ = false;
  currentPath_ = nullptr;
}

void CharacterLocoMotion::Tick() {
  constexpr float kStep = 0.0005f, kHop = 9;
  // Cleared first, so that the end of a walk is reported until the next Tick and no longer.
  isWalkingComplete_ = false;
  if (isWalking_ && currentPath_) {
    Character& character = TheCharacter();
    walkTime_ = currentPath_->GetNextTbyLenght(character, walkTime_, walkingSpeed * Game::deltaTime, kStep);
    SetPositionOfPath();
    // Still on the way, so the glide below must not pull at the body.
    if (walkTime_ < 1) return;
    StopWalking();
    isWalkingComplete_ = true;
  }
  isWalking_ = false;
  if (!currentPosition_) return;
  SceneObject& body = TheCharacter().Owner();
  body.SetPosition(Lerp(body.Position(), currentPosition_->Position(), Clamp01(kHop * Game::deltaTime)));
  Turn(currentPosition_->Rotation());
}

}  // namespace Rollmira
