/*
 * Lets containers grow onto the table and gives out the ingredients that wait in them. The base
 * class scales a container by two clocks, one started by PlayIntro and one set back by a squash.
 * The ingredient container keeps an ingredient waiting at each starting position. A press picks a
 * position, its ingredient is passed to the touch controller for dragging, and the position is
 * filled again from the pool at once. Until PlayIntro has been called, presses are ignored.
 */
#include "modules/Creakhall/laboratory/LabContainers.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/game/LevelManager.h"
#include "modules/Creakhall/laboratory/Laboratory.h"

using namespace engine;

namespace Creakhall {

void LabBaseIngredientContainer::Fields(FieldVisitor& f) {
  f("introEffect", introEffect), f("introductionCurve", introductionCurve), f("touchedCurve", touchedCurve);
  f("appearScaleCurve", appearScaleCurve);
}

void LabBaseIngredientContainer::Setup() {
  // Read before the container is shrunk, because Tick multiplies this scale by the curves.
  scale_ = Owner().LocalScale();
  Owner().SetLocalScale(0.001f);
}

void LabBaseIngredientContainer::PlayIntro() {
  introTime_ = 0;
  // During a level transition only the sound is left out; the container still grows.
  if (!LevelManager::Instance()->IsTransitioning()) AudioManager::PlayEffect(introEffect, Owner().Position());
}

void LabBaseIngredientContainer::Tick() {
  // Starts at 10, well past the default curve's end at 0.4, so an untouched container has its
  // plain shape.
  touchedTime_ += Time::DeltaTime();
  // A negative time means PlayIntro hasn't been called, and the container stays tiny.
  if (introTime_ < 0) return;
  introTime_ += Time::DeltaTime();
  // What it gains in height it loses in width, which roughly keeps its volume: a squash of 0.1
  // gives 0.95, 1.1 and 0.95.
  const float size = std::max(0.001f, introductionCurve(introTime_)), squash = touchedCurve(touchedTime_);
  Owner().SetLocalScale(engine::Scale(scale_, Vector3(1 - squash / 2, 1 + squash, 1 - squash / 2)) * size);
}

// --- Skull, plant and jar

void IngredientStartingPosition::Fields(FieldVisitor& f) {
  f("transforms", transforms), f("throwExtraPushFactor", throwExtraPushFactor);
  f("meshVariantIndex", meshVariantIndex), f("touchedPart", touchedPart);
}

void LabIngredientContainer::Fields(FieldVisitor& f) {
  LabBaseIngredientContainer::Fields(f);
  f("ingredientTemplate", ingredientTemplate), f("interactionCollider", interactionCollider);
  f("startingPositions", startingPositions);
}

void LabIngredientContainer::Setup() {
  LabBaseIngredientContainer::Setup();
  // The ingredients get the address of hitParticles_, not its value, so they may be made before it
  // is filled in below. The container must stay at its address for this.
  ingredientPool_ = std::make_unique<Toolkit::ReusePool<LabIngredient>>(1, [this] {
    const Ref<LabIngredient> one = Instantiate(ingredientTemplate)->Get<LabIngredient>();
    one->container = this;
    one->particles = &hitParticles_;
    one->Owner().SetActive(false);
    return &*one;
  });
  // Has to come before the particles are chosen, since these go by the ingredient waiting at the
  // first position. There must be at least one position.
  for (IngredientStartingPosition& position : startingPositions) SpawnNew(position);
  hitParticles_ = Laboratory::Here()
                      .particlesHub
                      ->GetHitParticlesForComponent(
                          startingPositions.front().currentIngredient->GetMixItem().componentType)
                      .CreateInstance("Hit Particles");
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &LabIngredientContainer::OnTouch},
                                                     STTouchPriority::LAB_CONTAINERS);
}

void LabIngredientContainer::RecycleThing(LabThing& thing) {
  // The cast isn't checked: only a LabIngredient may be handed in.
  ingredientPool_->ForceRecycle(static_cast<LabIngredient&>(thing));
}

void LabIngredientContainer::SpawnNew(IngredientStartingPosition& position) {
  position.currentIngredient = &ingredientPool_->GetRetainedReusable();
  // Used as an index, so a position needs at least one transform.
  const auto place = static_cast<size_t>(Random::Range(0, static_cast<int>(position.transforms.size())));
  position.currentIngredient->WaitAt(*position.transforms[place], position.throwExtraPushFactor,
                                     position.meshVariantIndex);
}

void LabIngredientContainer::OnTouch(const Toolkit::TouchList& touches) {
  for (STTouch* touch : touches) {
    if (touch->Used || touch->State != Toolkit::STTouchState::Press || !IsThere()) continue;
    IngredientStartingPosition* found = FindTouched(*touch);
    if (!found) continue;
    touch->Used = true;
    PlayPull(*found);
    // Held here because SpawnNew puts a new ingredient into currentIngredient.
    const Ref<LabIngredient> pulled = found->currentIngredient;
    // Off its parent first, so that it no longer moves or scales with it while it is dragged.
    pulled->Owner().SetParent(nullptr);
    pulled->SetState(LabIngredient::StateEnum::Pulling);
    Laboratory::Here().touchController->StartDraggingObject(pulled->Owner(), *touch);
    SpawnNew(*found);
  }
}

void LabIngredientContainer::PlayPull(const IngredientStartingPosition& position) {
  if (!position.touchedPart) return Squash();
  // Back to the start, so that a quick second pull shows the whole movement again.
  position.touchedPart->Rewind();
  position.touchedPart->Play();
}

// What is under the finger; of a touched container, any.
IngredientStartingPosition* LabIngredientContainer::FindTouched(const STTouch& touch) {
  // Waiting ingredients go before the container around them, and the first one interested wins.
  for (IngredientStartingPosition& position : startingPositions)
    if (position.currentIngredient->IsInterestedInTouch(touch)) return &position;
  RaycastHit3D hit;
  if (!interactionCollider->Raycast(touch.ToRay(), 100, hit)) return nullptr;
  return &startingPositions[static_cast<size_t>(
      Random::Range(0, static_cast<int>(startingPositions.size())))];
}

}  // namespace Creakhall
