/*
 * Makes an animal a bird that flies between trees and perches in them. SetTargetTree owns the
 * claim on a tree: it gives the old one back, asks for a placement in the new one and keeps tree
 * and placement set or empty together. StopInTree starts the approach, and any switch into MOVE
 * from another state passes through FlyOffTree, which drops the claim. So a new tree must be
 * chosen after the switch, not before it.
 */
#include "modules/Wildmere/animals/FlyerBehaviour.h"

#include <limits>

#include "modules/Wildmere/animals/FlyerSteps.h"
#include "modules/Wildmere/land/NatureController.h"
#include "toolkit/sound/VezaraVeved.h"

using namespace engine;

namespace Wildmere {

FlyerBehaviour::FlyerBehaviour() {
  runAnimationName = walkAnimationName = "Fly";
  sleepAnimationName.clear();
}

void FlyerBehaviour::Fields(FieldVisitor& f) {
  AnimalBehaviour::Fields(f);
  f("PeckAnimations", PeckAnimations), f("GlideAnimation", GlideAnimation),
      f("FlyOffAnimation", FlyOffAnimation), f("FlyingHeightInterval", FlyingHeightInterval);
  f("PeckInterval", PeckInterval), f("GlideInterval", GlideInterval),
      f("FlyToTreeProbability", FlyToTreeProbability);
}

void FlyerBehaviour::SetBehaviours() {
  // The base goes first, so that the two flying steps are what remains in these slots.
  AnimalBehaviour::SetBehaviours();
  moveBehaviour = std::make_unique<FlyerMoveBehaviour>(*this);
  idleBehaviour = std::make_unique<FlyerIdleBehaviour>(*this);
}

void FlyerBehaviour::OnStart() {
  Get<Movement>()->isFlying = true;  // before its first step
  // Drawn before the first switch of state, since FlyOffTree already uses it as the height to fly
  // at.
  flyingHeight_ = Draw(FlyingHeightInterval);
  AnimalBehaviour::OnStart();
  SwitchState(AnimationState::MOVE);
  // No time in a state can exceed infinity, so comparisons with this limit don't end a flight.
  maxTimeInState = std::numeric_limits<float>::infinity();
  FlyToNearestTree();
  Mover().StandingAltitude = flyingHeight_;
  flyingState = FlyingState::FLYING;
}

// Birds are never stuck.
void FlyerBehaviour::OnFrame() {
  stuck = false;
  AnimalBehaviour::OnFrame();
}

void FlyerBehaviour::OnLateFrame() {
  AnimalBehaviour::OnLateFrame();
  Animal().DropShadow();
}

// --- Trees

void FlyerBehaviour::SetTargetTree(TreeObjectInstance* tree) {
  // Asking for the same tree again keeps the placement it already has.
  if (tree == targetTree_) return;
  if (targetTree_) targetTree_->UnsubscribeBirdInterest(*this);
  targetTree_ = tree;
  birdPlacement_ = tree ? tree->SubscribeBirdInterest(*this) : nullptr;
  // A tree can refuse by giving no placement. The nested call then unsubscribes and empties both
  // members, and it ends there, because null asks for nothing. Code that finds a targetTree_ can
  // therefore count on a birdPlacement_.
  if (tree && !birdPlacement_) SetTargetTree(nullptr);
}

Quaternion FlyerBehaviour::PerchRotation() const {
  return targetTree_->InverseTransformRotation(Quaternion::Euler(birdPlacement_->rotation));
}
void FlyerBehaviour::StandAsHighAsPerch() {
  if (targetTree_) Mover().StandingAltitude = targetTree_->GetBirdPlacementAltitude(birdPlacement_->position);
}

Vector3 FlyerBehaviour::GetPositionInRange(float range, float minDist, bool fromBiosphere) {
  const Ref<TreeController>& treeController = TreeController::Instance();
  // If no tree is available, an earlier target stays and its perch is used. With no target at all
  // the bird goes where other animals would.
  if (TreeObjectInstance* tree =
          treeController ? treeController->NearestAvailableTree(OnMap(Mover().position)) : nullptr)
    SetTargetTree(tree);
  return targetTree_ ? Perch() : AnimalBehaviour::GetPositionInRange(range, minDist, fromBiosphere);
}

void FlyerBehaviour::SwitchState(AnimationState next) {
  // Must be read before the base call, which changes the state. A switch from MOVE to MOVE doesn't
  // count as a start, so it leaves the target tree alone.
  const bool begins = next == AnimationState::MOVE && State() != AnimationState::MOVE;
  AnimalBehaviour::SwitchState(next);
  if (begins) FlyOffTree();
}

void FlyerBehaviour::FlyToNearestTree() {
  // The switch comes first: if it starts the move, FlyOffTree clears the target and sets its own
  // course, which the next line then replaces.
  SwitchState(AnimationState::MOVE);
  Mover().RunTo(GetPositionInRange(2, 2, true));
}
void FlyerBehaviour::FlyAround() {
  SwitchState(AnimationState::MOVE);
  // Naming the base class skips the search for a tree, so this flight claims no perch.
  Mover().RunTo(AnimalBehaviour::GetPositionInRange(2, 2, true));
}

void FlyerBehaviour::StopInTree(TreeObjectInstance& tree) {
  SetTargetTree(&tree);
  // Refused by the tree: the bird keeps its present course and flyingState.
  if (!targetTree_) return;
  // Kept apart from targetTree_, because FlyOffTree needs the place after it has let go of the
  // tree.
  treePosition_ = InWorld(tree.CollisionPosition);
  // A point 5 units behind the perch, seen the way the bird will sit, so that it comes in facing
  // forward.
  originalTarget = Perch() - (PerchRotation() * Vector3(0, 0, 1)).Normalized() * 5;
  StandAsHighAsPerch();
  flyingState = FlyingState::FLYING_IN;
}

void FlyerBehaviour::FlyOffTree() {
  if (State() != AnimationState::MOVE) return SwitchState(AnimationState::MOVE);  // comes back here
  SetTargetTree(nullptr);
  // The land goes, too, when the visit ends.
  if (!NatureController::Instance() || !Toolkit::VezaraVeved::Instance()) return;
  StopAnimation();
  // The height is left out, so the direction is level. From a tree at x 0 and a bird at x 3 with
  // equal z it is (1, 0, 0); the target lies 5 units further out, shifted 2 to the bird's left.
  const Vector3 here = Mover().position,
                away = Vector3(here.x - treePosition_.x, 0, here.z - treePosition_.z).Normalized();
  Mover().RunTo(here + away * 5 - Owner().Right() * 2);
  Mover().StandingAltitude = flyingHeight_;
  flyingState = FlyingState::FLYING;
  Toolkit::VezaraVeved::Instance()->PlayEffect(Animal().AnimalAudioHub->FlyOff);
}

}  // namespace Wildmere
