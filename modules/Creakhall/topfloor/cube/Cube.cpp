#include "modules/Creakhall/topfloor/cube/Cube.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"
#include "modules/Creakhall/utils/Utils.h"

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
  for (TopFloorCubePuzzle* puzzle : {&inflateCube, &jumpCube, &unfoldCube, &rythmCube, &knockCube})
    InitSubComponent(*puzzle);
  InitSubComponent(endingSequence);
}

void TopFloorCube::OnShowMagicObject() {
  TopFloorMagicObject::OnShowMagicObject();
  graphicsPivot->SetActive(true);
}

void TopFloorCube::OnHideMagicObject() {
  TopFloorMagicObject::OnHideMagicObject();
  TopFloor::Here().cubeFoodManager->ResetObjects();
}

// --- Its puzzles

void TopFloorCubePuzzle::OnActivated() {
  magicObject->graphicsPivot->SetActive(false);
  puzzleBase->Owner().SetActive(true);
  puzzleBase->OnActivated();
}

void TopFloorCubePuzzle::ActiveTick() {
  puzzleBase->ActiveTick();
  if (puzzleBase->IsCompleted()) Complete();
}

void TopFloorCubePuzzle::OnCompleted() {
  puzzleBase->Owner().SetActive(false);
  puzzleBase->OnCompleted();
}

void TopFloorCubePuzzle::OnResetMagicObject() {
  puzzleBase->Owner().SetActive(false);
  puzzleBase->ResetPuzzle();
}

// The last of them stays on the table until it is carried away.
void TopFloorCubeEndingSequence::OnActivated() {
  TopFloor::Here().cube->knockCube.puzzleBase->Owner().SetActive(true);
  TopFloor::Here().cubeFoodManager->PutFoodOnPlates();
  TopFloorEndingSequenciableSubComponent::OnActivated();
}

void TopFloorCubePuzzleBase::PlayConfettiAt(const Vector3& place) {
  TopFloorParticlesHub::PlayAt(TopFloor::Here().particlesHub->confettiBurst, place);
  AudioManager::PlayEffect(CubeSound(&Fx::confettiEffect), place);
}

bool TopFloorCubePuzzleBase::IsNear(const STTouch& touch, const Vector3& place, float radius) {
  return Distance(TouchAtZ(touch, place.z), place) < radius;
}

}  // namespace Creakhall
