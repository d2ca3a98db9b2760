/*
 * Runs the cube as a chain of steps, each of which hands its work to a puzzle object of its own. A
 * step's start hides the closed cube and wakes the puzzle; each active tick then drives the puzzle
 * and ends the step once IsCompleted is true; a reset puts the object to sleep again. The base
 * class looks after what the puzzles share: a shadow that is asked for again when lost, and a
 * confetti sound that runs on its own timer.
 */
#include "modules/Creakhall/topfloor/cube/Cube.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"

using namespace engine;
using Fx = Creakhall::TopFloorCubeAudioHub;

namespace Creakhall {

// --- The cube

void TopFloorCube::Fields(FieldVisitor& f) {
  TopFloorMagicObject::Fields(f);
  f("graphicsPivot", graphicsPivot), f("inflateCube", inflateCube), f("jumpCube", jumpCube);
  f("unfoldCube", unfoldCube), f("rythmCube", rythmCube);
  f("knockCube", knockCube), f("endingSequence", endingSequence);
}

void TopFloorCube::Init() {
  // Pointers, so that the members themselves are set up and not copies of them.
  for (TopFloorCubePuzzle* puzzle : {&inflateCube, &jumpCube, &unfoldCube, &rythmCube, &knockCube})
    InitSubComponent(*puzzle);
  InitSubComponent(endingSequence);
}

void TopFloorCube::OnShowMagicObject() {
  TopFloorMagicObject::OnShowMagicObject();
  if (!IsActive()) graphicsPivot->SetActive(true);
}

void TopFloorCube::OnHideMagicObject() {
  TopFloorMagicObject::OnHideMagicObject();
  TopFloor::Here().cubeFoodManager->ResetObjects();
}

// --- Its puzzles

void TopFloorCubePuzzle::OnActivated() {
  magicObject->graphicsPivot->SetActive(false);
  puzzleBase->_OnActivated();
}

void TopFloorCubePuzzle::ActiveTick() {
  puzzleBase->ActiveTick();
  // Asked after the tick, so a puzzle that finishes in this frame also ends its step in this
  // frame.
  if (puzzleBase->IsCompleted()) Complete();
}

// The last of them stays on the table until it is carried away.
void TopFloorCubeEndingSequence::OnActivated() {
  // Set active directly, as _OnActivated would also start the puzzle anew.
  TopFloor::Here().cube->knockCube.puzzleBase->Owner().SetActive(true);
  TopFloor::Here().cubeFoodManager->PutFoodOnPlates(true);
  TopFloorEndingSequenciableSubComponent::OnActivated();
}

void TopFloorCubeEndingSequence::OnResetMagicObject() {
  TopFloorEndingSequenciableSubComponent::OnResetMagicObject();
  TopFloor::Here().plateManager->SetWaitingForObjects(false);
}

void TopFloorCubePuzzleBase::Fields(FieldVisitor& f) {
  f("shadowPivot", shadowPivot), f("shadowScale", shadowScale);
  f("shadowBoundsScaleCorrection", shadowBoundsScaleCorrection);
  f("destroyShadowOnCompletion", destroyShadowOnCompletion);
}

void TopFloorCubePuzzleBase::_OnActivated() {
  // Awake before its own start runs, because LateSetup and _OnReset leave it inactive.
  Owner().SetActive(true);
  OnActivated();
}

// What was hidden in between has lost its shadow.
void TopFloorCubePuzzleBase::LateTick() {
  // A completed puzzle gets no new shadow, or the one _OnCompleted took away would soon be back.
  if (!shadowPivot || !shadowPivot->IsActive() || IsCompleted()) return;
  if (!shadow_ || !shadow_->IsOf(*shadowPivot)) shadow_ = DoShadowFor(*shadowPivot);
}

void TopFloorCubePuzzleBase::_OnCompleted() {
  if (destroyShadowOnCompletion) DestroyShadow(true);
  OnCompleted();
}

void TopFloorCubePuzzleBase::_OnReset() {
  Owner().SetActive(false);
  DestroyShadow(false);
  ResetPuzzle();
}

// Confetti goes on sounding when the puzzle is gone.
void TopFloorCubePuzzleBase::_Tick() {
  MasterBehaviour::_Tick();
  // PlayConfettiAt sets one second; until it has run out the loop is asked for anew each frame,
  // with its last source handed back.
  if (confettiTimer_ <= 0) return;
  confettiTimer_ -= Time::DeltaTime();
  confettiLoopSource_ = AudioManager::PlayLoop(Sound(&TopFloorAudioHub::confettiLoop), confettiLoopSource_);
}

// As large as what is seen, and turned as that is.
static std::vector<Ref<Renderer>> SolidBelow(const SceneObject& pivot) {
  std::vector<Ref<Renderer>> solid;
  for (const Ref<MeshRenderer>& renderer : pivot.GetAllBelow<MeshRenderer>()) solid.push_back(renderer);
  return solid;
}

Toolkit::Shadow* TopFloorCubePuzzleBase::DoShadowFor(SceneObject& pivot) const {
  using Toolkit::ShadowManager;
  Toolkit::Shadow* shadow = ShadowManager::DoShadowFor(
      pivot, {shadowScale, shadowBoundsScaleCorrection.y, shadowScale}, ShadowManager::ShadowShapeEnum::Cube);
  if (!shadow) return nullptr;
  shadow->LockShadowPlane(TopFloor::ShadowPlane());
  shadow->FollowRotation();
  std::vector<Ref<Renderer>> solid = SolidBelow(pivot);
  // With no mesh to measure, it keeps the fixed scale given above.
  if (solid.empty()) return shadow;
  shadow->FollowRendererBounds(std::move(solid));
  shadow->SetRendererBoundsScaleCorrection(shadowBoundsScaleCorrection);
  return shadow;
}

void TopFloorCubePuzzleBase::RefitShadow() {
  if (shadow_ && shadow_->IsOf(*shadowPivot)) shadow_->FollowRendererBounds(SolidBelow(*shadowPivot));
}

void TopFloorCubePuzzleBase::DestroyShadow(bool animate) {
  // Cleared first, so the reset that follows a completion finds nothing left to destroy.
  Toolkit::Shadow* shadow = std::exchange(shadow_, nullptr);
  if (!shadow || !shadow->IsOf(*shadowPivot)) return;
  animate ? shadow->DestroyWithAnimation() : shadow->Destroy();
}

void TopFloorCubePuzzleBase::PlayConfettiAt(const Vector3& place) {
  TopFloorParticlesHub::PlayAt(TopFloor::Here().particlesHub->cubeParticles.confettiBurst, place);
  AudioManager::PlayEffect(Sound(&TopFloorAudioHub::confettiEffect));
  confettiTimer_ = 1;
}

bool TopFloorCubePuzzleBase::IsNear(const STTouch& touch, const Vector3& place, float radius) {
  // The finger is taken at the depth of the place, so depth adds nothing to the distance.
  return Distance(TouchAtZ(touch, place.z), place) < radius;
}

}  // namespace Creakhall
