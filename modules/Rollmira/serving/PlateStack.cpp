#include "modules/Rollmira/serving/PlateStack.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/Managers.h"

using namespace engine;

namespace Rollmira {

static const Toolkit::Vector3AnimationCurve& StackCurve(const char* name) {
  return (*Curves().plateStack)[name];
}
static const ServingSounds& Sounds() { return TheGame().restaurantAudioHub->serving; }

void PlateStack::Fields(FieldVisitor& f) {
  f("stackEndPos", stackEndPos), f("stackMaxHeight", stackMaxHeight), f("plateHeight", plateHeight);
  f("plateScale", plateScale);
}

void PlateStack::Setup() { home_ = Owner().Position(); }

// From the fourth on they lie askew.
void PlateStack::AddPlateToStack(const Plate& plate, std::vector<Meal::Stack> foodStacks) {
  SceneObject& object = plate->Owner();
  for (Meal::Stack& stack : foodStacks) {
    if (stack.empty()) continue;
    stack.front()->Owner().SetParent(&object);
    foodStacks_.push_back(std::move(stack));
  }
  object.SetParent(&Owner());
  Piled piled;
  piled.plate = plate;
  piled.height = object.LocalPosition().y;
  if (plates_.size() >= 3) piled.rotation = Quaternion::AngleAxis(Random::Range(-45.f, 45.f), {0, 1, 0});
  plates_.push_back(piled);
}

void PlateStack::ClearStack() {
  if (plates_.empty()) return;
  clearingTime_ = 0;
  if (TheGame().stationManager->IsAt(StationType::Serving))
    Toolkit::AudioManager::PlayEffect(Sounds().servingTrayOut, home_);
}

void PlateStack::TickPlate(Piled& one, int above) {
  constexpr float kFall = 18, kFrequency = 20;
  float seconds = Time::DeltaTime(), rest = 0.03f + plateHeight * static_cast<float>(above);
  SceneObject& object = one.plate->Owner();
  if (!one.landed) {
    one.speed += kFall * seconds;
    one.height -= one.speed * seconds;
    if (one.height <= rest) {
      one.height = rest;
      one.landed = true;
      for (Piled& other : plates_) other.wobble = 1;
      bool isWooden = one.plate->plateType == PlateType::Wood;
      Toolkit::AudioManager::PlayEffect(isWooden ? Sounds().plateImpactWood : Sounds().plateImpactPorcelain,
                                        home_);
    }
  }
  one.wobble = std::max(one.wobble - 1.5f * seconds, 0.f);
  float angle = 2.5f * one.wobble * one.wobble,
        phase = kFrequency * static_cast<float>(Time::Now()) + static_cast<float>(above);
  Vector3 place = object.LocalPosition();
  object.SetLocalPosition(
      Vector3(Lerp(place.x, 0, 12 * seconds), one.height, Lerp(place.z, 0, 12 * seconds)));
  object.SetLocalRotation(Quaternion::Euler(std::sin(phase) * angle, 0, std::cos(phase) * angle) *
                          one.rotation);
  object.SetLocalScale(Lerp(object.LocalScale(), Vector3(1, 1, 1) * plateScale, 12 * seconds));
}

void PlateStack::Empty() {
  for (const Meal::Stack& stack : foodStacks_)
    for (size_t i = stack.size(); i-- > 0;)
      if (!stack[i]->Destroyed()) TheGame().foodManager->DestroyFoodInstance(stack[i]->foodInstance);
  foodStacks_.clear();
  for (const Piled& one : plates_) Destroy(&one.plate->Owner());
  plates_.clear();
}

void PlateStack::TickClearing() {
  const Toolkit::Vector3AnimationCurve& way = StackCurve("stackClearingMovement");
  if (clearingTime_ >= 0) {
    clearingTime_ += Time::DeltaTime();
    Owner().SetPosition(Lerp(home_, stackEndPos->Position(), way.x(clearingTime_)) +
                        Vector3(0, way.y(clearingTime_), 0));
    if (clearingTime_ < way.Duration()) return;
    Empty();
    clearingTime_ = -1;
    returnTime_ = way.Duration();
    if (TheGame().stationManager->IsAt(StationType::Serving))
      Toolkit::AudioManager::PlayEffect(Sounds().servingTrayIn, home_);
  } else if (returnTime_ >= 0) {
    returnTime_ -= Time::DeltaTime();
    float time = std::max(returnTime_, 0.f);
    Owner().SetPosition(Lerp(home_, stackEndPos->Position(), way.x(time)) + Vector3(0, way.y(time), 0));
  }
}

void PlateStack::Tick() {
  for (size_t i = 0; i < plates_.size(); ++i) TickPlate(plates_[i], static_cast<int>(i));
  TickClearing();
}

}  // namespace Rollmira
