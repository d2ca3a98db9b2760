/*
 * Lets the player carry food to the healed animal, which eats it bite by bite and then falls
 * asleep. OnFrame watches the distance of each food to the mouth and starts OfferFood, which holds
 * busyEating_ until the bite is over. The last bite leads into GoToCharSel and back to the waiting
 * rooms.
 */
#include "modules/Critterdoc/before/Feeding.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Critterdoc/before/Game_Controller.h"
#include "modules/Critterdoc/before/Spark.h"

using namespace engine;

namespace Before {

void Food::OnFrame() {
  Vector3 place = Owner().Position();
  if (held_)
    return Owner().SetPosition(Lerp(place, {finger_.x, finger_.y + 0.3f, place.z}, 14 * Time::DeltaTime()));
  speed_ -= 25 * Time::DeltaTime();
  place.y += speed_ * Time::DeltaTime();
  if (place.y < floor_) {
    place.y = floor_;
    // A landing at -10 bounces up with 4, the next at about -4 with 1.6, and the one after that
    // rests.
    speed_ = speed_ < -3 ? -0.4f * speed_ : 0;
  }
  Owner().SetPosition(place);
}

bool Food::EatFood() {
  // The child at bites_ is the one that shows; with three children the third bite returns true.
  Owner().Child(bites_).SetActive(false);
  if (++bites_ == Owner().ChildCount()) return true;
  Owner().Child(bites_).SetActive(true);
  return false;
}

void Feed_Scene::Fields(FieldVisitor& f) {
  f("animals", animals), f("foods", foods), f("crumb", crumb), f("biteSound", biteSound),
      f("happySound", happySound), f("sleepySound", sleepySound);
}

void Feed_Scene::OnStart() {
  const std::string& name = Game_Controller::SelectedCharacter;
  if (auto known = Game_Controller::HealedAnimal.find(name); known != Game_Controller::HealedAnimal.end())
    known->second = true;
  auto found = std::find_if(animals.begin(), animals.end(),
                            [&](const Ref<SceneObject>& one) { return one->Name() == name; });
  // A name that no animal has falls back to the first, so the list mustn't be empty.
  animal_ = Instantiate(found == animals.end() ? animals[0] : *found, &Owner())->Get<Puppet>();
  animal_->ShowAilment(false);
  animal_->PlayFor("Happy", 1.2f, "Idle");
}

void Feed_Scene::OnFrame() {
  if (busyEating_ || foods.empty() || VirtualTouch::inputBusy) return;
  bool offered = false;
  for (const Ref<Food>& food : foods) {
    float distance = Distance(food->Owner().Position().XY(), animal_->Mouth());
    offered = offered || (food->IsHeld() && distance < 3);
    if (distance > 0.9f) continue;
    StartRoutine(OfferFood(food));
    return;
  }
  if (offered != offered_) animal_->Play(offered ? "Offer" : "Idle");
  offered_ = offered;
}

Routine Feed_Scene::OfferFood(Ref<Food> food) {
  busyEating_ = true;
  animal_->Play("Eat");
  Play(biteSound);
  co_await Seconds(0.2f);
  Spark::Burst(crumb, animal_->Mouth(), 7);
  if (food->EatFood()) {
    // Leaves the list before it is destroyed, as OnFrame walks the list; food is the routine's own
    // Ref and outlasts the erase.
    std::erase(foods, food);
    Destroy(&food->Owner());
    animal_->Hop();
    if (foods.empty()) VirtualTouch::inputBusy = true;
  }
  co_await Seconds(0.4f);
  if (foods.empty()) {
    // busyEating_ stays true from here on, so OnFrame can't change the mood during the farewell.
    co_await GoToCharSel();
    co_return;
  }
  animal_->Play("Idle");
  busyEating_ = offered_ = false;
}

Routine Feed_Scene::GoToCharSel() {
  animal_->Play("Happy");
  animal_->Hop();
  Play(happySound);
  co_await Seconds(1.2f);
  animal_->Play("Sleepy");
  Play(sleepySound);
  co_await Seconds(1.5f);
  Game_Controller::SwitchScene("_CharacterSelect");
}

}  // namespace Before
