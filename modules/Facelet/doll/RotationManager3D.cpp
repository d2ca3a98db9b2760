/*
 * Turns finger moves into a speed, and the speed into a turn in each frame. Drag sets rotateSpeed,
 * and OnFrame turns the doll by it and slows it down, until it is small enough to stop. A doll
 * marked as spinning reacts at that point; Stop ends a turn without this.
 */
#include "modules/Facelet/doll/RotationManager3D.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "modules/Facelet/doll/CharacterAnimation.h"
#include "modules/Facelet/sounds/Sounds.h"

using namespace engine;

namespace Facelet {

void RotationManager3D::Fields(FieldVisitor& f) {
  f("character", charAnim), f("rotateClips", rotateClips), f("slowForce", slowForce),
      f("rotationMultiplier", rotationMultiplier);
}

void RotationManager3D::Drag(float x) {
  constexpr float kSpins = 100, kMoves = 3;
  float deltaX = (oldXPos_ - x) / Pixels(1);
  oldXPos_ = x;
  if (std::abs(deltaX) > kSpins && !Game::IsZoomed() && !charAnim->isRotating) charAnim->PlayStartRotation();
  // Smaller moves leave the old speed as it is, so the turn coasts on.
  if (std::abs(deltaX) > kMoves) rotateSpeed = 0.2f * deltaX;
}

void RotationManager3D::Stop() {
  rotateSpeed = 0;
  charAnim->isRotating = false;
}

void RotationManager3D::PlaySound() {
  // soundTime_ counts turned speed down from 40, so a fast turn sounds more often.
  soundTime_ -= std::abs(rotateSpeed);
  if (soundTime_ > 0) return;
  soundTime_ = 40;
  PlayAny(rotateClips, 0.5f, std::max(0.8f, 1 - 1 / std::abs(rotateSpeed)));
}

bool RotationManager3D::CheckArmRotationLimits() {
  bool left = Game::gameState == GameState::ZoomedInLeftArm,
       right = Game::gameState == GameState::ZoomedInRightArm;
  if (!left && !right) return true;
  // From where to where the arm is behind the doll.
  float from = left ? 60 : 140, to = left ? 240 : 290;
  float yaw = charAnim->Owner().LocalEulerAngles().y;
  // A yaw of 50 with 14 to go makes 64, which is between 60 and 240 for the left arm, so the doll
  // is put at 60 and stops.
  float next = (yaw < 0 ? yaw + 360 : yaw) + rotationMultiplier * rotateSpeed;
  if (next <= from || next >= to) return true;
  charAnim->Owner().SetLocalEulerAngles({0, rotateSpeed > 0 ? from : to, 0});
  return false;
}

void RotationManager3D::OnFrame() {
  if (rotateSpeed == 0) return;
  if (!Game::IsZoomed()) PlaySound();
  if (std::abs(rotateSpeed) < 0.5f) {
    rotateSpeed = 0;
    if (charAnim->isRotating && !Game::IsZoomed()) charAnim->PlayRotationReaction();
    return;
  }
  if (!CheckArmRotationLimits()) {
    rotateSpeed = 0;
    return;
  }
  charAnim->Owner().Rotate({0, rotationMultiplier * rotateSpeed, 0});
  // Slow turns, and those to the right, end sooner.
  rotateSpeed -= rotateSpeed * slowForce * (rotateSpeed < 1 ? 2 : 1);
}

}  // namespace Facelet
