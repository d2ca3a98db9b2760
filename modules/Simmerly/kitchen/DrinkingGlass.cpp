/*
 * Carries a mixed drink from its place to the guest's mouth. Fill makes it full, and it grows into
 * view; a finger can then grip it, and while it is held the guest is asked to drink. Once the
 * guest agrees, the glass stays at the mouth while the level falls, and at 0 it shrinks away on
 * its way home.
 */
#include "modules/Simmerly/kitchen/DrinkingGlass.h"

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Simmerly/character/CharacterController.h"
#include "modules/Simmerly/food/FoodController.h"

using namespace engine;

namespace Simmerly {

void DrinkingGlass::OnStart() {
  home_ = Owner().Position().XY();
  // Nothing is in it yet, so it isn't seen until Fill.
  Owner().SetLocalScale(0);
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &DrinkingGlass::OnTouch}, TouchPriority::GLASS);
}

void DrinkingGlass::Fill(const std::vector<FoodInstance>& drink, const Color& color) {
  drink_ = drink;
  level_ = 1;
  drinking_ = false;
  liquid->SetColor(color);
}

void DrinkingGlass::OnTouch(const Toolkit::TouchList& touches) {
  if (GotDrink()) grip_.Update(touches, Owner().Position().XY(), {0.7f, 0.9f});
}

void DrinkingGlass::OnFrame() {
  Vector2 place = Owner().Position().XY();
  Ref<CharacterController> guest = CharacterController::Instance();
  // Asked again each frame while the glass is held, until the guest accepts. After that drinking_
  // stays set until the next Fill, so one drink isn't given twice.
  if (grip_.Holds() && !drinking_) drinking_ = guest->Drink(drink_, place);
  // Falls from 1 to 0 in kDrinkingTime seconds and stops at 0, on which GotDrink relies.
  if (drinking_) level_ = std::max(0.f, level_ - Time::DeltaTime() / CharacterController::kDrinkingTime);
  // An empty glass leaves the finger, or it would go on following it.
  if (!GotDrink()) grip_.Release();
  // The mouth goes before the finger: once the guest drinks, the glass can't be pulled away.
  Vector2 target = drinking_ && GotDrink() ? guest->MouthCenter() - Vector2(0, 0.75f)
                   : grip_.Holds()         ? grip_.Finger()
                                           : home_;
  Owner().SetPosition(Lerp(Owner().Position(), Vector3(target), 18 * Time::DeltaTime()));
  scale_ = Lerp(scale_, GotDrink() ? 1 : 0, 9 * Time::DeltaTime());
  Owner().SetLocalScale(scale_);
  liquid->Owner().SetLocalScale({1, level_, 1});
  liquid->SetEnabled(GotDrink());
}

}  // namespace Simmerly
