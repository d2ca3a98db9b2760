/*
 * Lets a finger drag a piece of food, and on release sends it flying to an eater or drops it. The
 * touch parser's callbacks drive it: a pick changes the scale, a move takes the rigid body away
 * and puts the food on the shared touchingFoods list, and a release takes it off again. That list
 * decides when the ghost is told to open or close its mouth. Whether body_ is set decides who
 * moves the food: physics when it is, movement_ when it isn't.
 */
#include "modules/Hushwick/ghost/FoodContainer.h"

#include <algorithm>

#include "engine/physics2d/Rigidbody2D.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Hushwick/ghost/GhostContainer.h"
#include "modules/Hushwick/movement/MoveSmooth.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"
#include "modules/Hushwick/touch/TouchInputParser.h"

using namespace engine;

namespace Hushwick {

FoodContainer::FoodContainer() = default;
// The list holds bare pointers. A dead food left on it would dangle, and would keep the list from
// ever getting empty, so CloseMouth would not go out.
FoodContainer::~FoodContainer() { std::erase(touchingFoods, this); }

void FoodContainer::Fields(FieldVisitor& f) {
  f("foodType", foodType), f("moveSpeed", moveSpeed), f("destinationReachedOffset", destinationReachedOffset);
  f("onHoldOffsetMax", onHoldOffsetMax), f("onHoldOffsetMin", onHoldOffsetMin),
      f("gravityScale", gravityScale);
  f("mass", mass), f("scaleOnTouchSpeed", scaleOnTouchSpeed), f("touchScale", touchScale),
      f("holdScale", holdScale);
  f("scaleBounceTime", scaleBounceTime);
}

void FoodContainer::OnEnable() {
  Listen(Events::SpotPosition, this, &FoodContainer::ForceReleaseWhenSpotted);
  for (const Message<>& event :
       {Events::VisibleBigGaspo, Events::HiddenBigGaspo, Events::OmNomNom, Events::Listen})
    Listen(event, this, &FoodContainer::ForceRelease);
}

void FoodContainer::OnDisable() {
  Container::OnDisable();
  std::erase(touchingFoods, this);
}

void FoodContainer::OnStart() {
  defaultScale = Owner().LocalScale();
  scaling_ = std::make_unique<ScaleOnTouch>(&Owner(), scaleOnTouchSpeed);
  feedingArea_ = GetCBArea("FeedArea");
  AddRigidBody();
  movement_ = std::make_unique<MoveSmooth>(&Owner(), moveSpeed, destinationReachedOffset, onHoldOffsetMax,
                                           onHoldOffsetMin, false);
  touch_ = Get<TouchInputParser>();
  // Without a parser the food still has its body and falls, but nothing can pick it up.
  if (!touch_) return;
  touch_->OnPick = {this, &FoodContainer::SetMaxScale};
  touch_->OnHold = touch_->OnMove = {this, &FoodContainer::TryMove};
  touch_->OnRelease = {this, &FoodContainer::OnNormalRelease};
  touch_->OnForceRelease = {this, &FoodContainer::OnForceRelease};
}

void FoodContainer::AddRigidBody() {
  if (body_) return;
  body_ = Owner().Add<Rigidbody2D>();
  body_->SetGravityScale(gravityScale);
  body_->SetMass(mass);
}

// --- In the hand

void FoodContainer::SetMaxScale(VTouch*, bool) {
  scaling_->SetScale(touchScale);
  StartRoutine(SetHoldScaleDelayed());
}
Routine FoodContainer::SetHoldScaleDelayed() {
  co_await Seconds(scaleBounceTime);
  scaling_->SetScale(holdScale);
}

void FoodContainer::TryMove(VTouch* touch, bool) {
  if (!touch || !movement_->TryMove(*touch)) return;
  // Sent before this food joins the list, so only the first food in the hand opens the mouth; a
  // second one finds the list filled.
  if (touchingFoods.empty()) Bus::Broadcast(Events::OpenMouth);
  if (std::find(touchingFoods.begin(), touchingFoods.end(), this) == touchingFoods.end())
    touchingFoods.push_back(this);
  // OnStep runs MoveLoop only while body_ is empty, so the body has to go before the food can
  // follow the finger.
  Destroy(body_);
  body_ = nullptr;
}

void FoodContainer::ForceRelease() {
  // The parser's forced release is wired to OnForceRelease, which ends in OnRelease(true): the
  // food drops and nobody eats it.
  if (touch_) touch_->ForceRelease();
}
void FoodContainer::ForceReleaseWhenSpotted(Ref<SceneObject>, float) { ForceRelease(); }

void FoodContainer::OnFrame() {
  Ref<Camera> camera = Camera::Main();
  Ref<Renderer> renderer = GetBelow<Renderer>();
  if (!camera || !renderer || camera->Sees(renderer->WorldBounds())) return;
  // Out of the camera's sight. The release comes first so that the list and the mouth are put
  // right before the object goes.
  OnRelease(true);
  Destroy(&Owner());
}

void FoodContainer::OnStep() {
  if (!movement_) return;
  scaling_->ScaleLoop();
  // A falling one goes where its weight takes it. One that arrives is eaten, and is no more.
  if (!body_) movement_->MoveLoop();
}

// --- Let go: into a mouth that is near, or down

void FoodContainer::OnRelease(bool forced) {
  std::erase(touchingFoods, this);
  if (touchingFoods.empty()) Bus::Broadcast(Events::CloseMouth);
  if (!movement_) return;
  Ref<GhostContainer> ghost = GhostContainer::instance;
  // FlyTo stands last because it already starts the flight when it succeeds. The ghost is asked
  // before the dog, and a forced release asks neither.
  if (!forced && ghost && ghost->IsEatReady() && FlyTo(ghost->Owner(), &FoodContainer::GetEaten)) {
    GhostContainer::listenReady = false;
    Bus::Broadcast(Events::StartEatingProcess);
    return;
  }
  if (!forced && RoomsHandler::CurrentRoomName() == "StairsWest")
    if (Ref<SceneObject> dog = World::FindWithTag("Dog"); dog && FlyTo(*dog, &FoodContainer::GetEatenByDog))
      return;
  AddRigidBody();
  scaling_->SetScale(defaultScale);
  // A flight that was broken off must not end in a meal later.
  movement_->OnDestinationKindOfReached = {};
}

bool FoodContainer::FlyTo(const SceneObject& eater, void (FoodContainer::*eaten)()) {
  // It is the eater's position that has to lie in the feeding area, not the food's. On false
  // nothing has changed, so the caller can try the next eater or let the food fall.
  if (!feedingArea_ || !feedingArea_->Contains(eater.Position())) return false;
  Destroy(body_);
  body_ = nullptr;
  movement_->ForceMovePos(eater.Position(), moveSpeed);
  movement_->OnDestinationKindOfReached = {this, eaten};
  return true;
}

void FoodContainer::GetEaten() {
  movement_->OnDestinationKindOfReached = {};  // swallowed once
  Bus::Broadcast(Events::EatIt, foodType);
  Destroy(&Owner());
}
void FoodContainer::GetEatenByDog() {
  movement_->OnDestinationKindOfReached = {};
  Bus::Broadcast(Events::DogTreat);
  Destroy(&Owner());
}

}  // namespace Hushwick
