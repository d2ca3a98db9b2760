/*
 * Passes a world's contacts and filter questions on to whoever signed up with its module. Init()
 * hooks the module to the world; then OnContactBegin() finds listeners by the bodies' numbers, and
 * ShouldCollide() asks the OnContactFilter event.
 */
#include "toolkit/physics2d/B2DModule.h"

#include "toolkit/physics2d/B2DWorld.h"

namespace Toolkit {

B2DModule& B2DModule::Periodo() {
  static B2DModule module(Rule::kTouch, false);
  return module;
}
B2DModule& B2DModule::Simmerly() {
  static B2DModule module(Rule::kKeepApart, true);
  return module;
}

void B2DModule::Init(WorldHandle world) {
  // Periodo's listeners have to sign up again after each Init(); Simmerly's stay.
  if (!keepsListeners_) listeners_.clear();
  B2D::SetContactListener(world, this);
  CreateContactFilter(world);
}
void B2DModule::CreateContactFilter(WorldHandle world) { B2D::SetContactFilter(world, this); }
void B2DModule::Remove(WorldHandle world) { B2D::SetContactListener(world, nullptr); }

void B2DModule::AddOnCollisionListener(int index, B2DCollisionListener* listener) {
  auto& taken = listeners_[index];
  if (taken.Empty()) taken.Add(listener, &B2DCollisionListener::OnCollisionBegin);
}

void B2DModule::OnContactBegin(B2DCollisionData& contact) {
  int a = B2D::GetUserData(contact.thisBody), b = B2D::GetUserData(contact.otherBody);
  if (a == b) return;
  if (auto found = listeners_.find(a); found != listeners_.end()) found->second(a, b, contact);
  // Each listener finds its own body in thisBody: numbers 1 and 2 are told as (1, 2), then as (2,
  // 1).
  std::swap(contact.thisBody, contact.otherBody);
  if (auto found = listeners_.find(b); found != listeners_.end()) found->second(b, a, contact);
}

bool B2DModule::ShouldCollide(FixtureHandle a, FixtureHandle b) {
  // Yes for Periodo and no for Simmerly, which stands when nobody sets it.
  bool answer = unfiltered_ == Rule::kTouch;
  OnContactFilter(a, b, answer);
  return answer || AllowFoodInnerCollision;
}

}  // namespace Toolkit
