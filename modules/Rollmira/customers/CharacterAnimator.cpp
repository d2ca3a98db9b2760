#include "modules/Rollmira/customers/CharacterAnimator.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/Managers.h"

using namespace engine;

namespace Rollmira {

void CharacterAnimator::OnStart() {
  mouth_ = Owner().FindBelow("mouthPivot");
  hand_ = Owner().FindBelow("foodPivot");
  skin_ = GetBelow<SkinnedMeshRenderer>(Inactive::kInclude);
  weights_.assign(skin_->SharedMesh()->blendShapes.size(), 0);
  facing_ = Owner().Rotation();
}

void CharacterAnimator::Rest(const std::string& clip) {
  if (rest_ == clip) return;
  rest_ = clip;
  body->Play(clip);
}

std::vector<Ref<SceneObject>> CharacterAnimator::Ears() const {
  std::vector<Ref<SceneObject>> ears;
  for (const char* name : {"LeftEar", "RightEar"})
    if (Ref<SceneObject> ear = Owner().FindBelow(name)) ears.push_back(ear);
  return ears;
}

static Ref<FoodInstance> HeldFood() {
  Ref<FoodDragger> dragger = TheGame().foodDraggerController->GetLastInteractedFoodDragger();
  return dragger && !dragger->IsAvailable() ? dragger->GetFoodInstance() : Ref<FoodInstance>();
}

// A bored face reacts to the food that a finger holds.
Expression CharacterAnimator::Felt() const {
  if (chewing_) return std::fmod(Time::Now(), 0.3) < 0.15 ? Expression::Chew : Expression::Flat;
  if (expression_ != Expression::Smile || asleep_) return expression_;
  Ref<FoodInstance> held = HeldFood();
  if (!held) return expression_;
  FoodPreferenceValue value = tastePreference->GetFoodPreference(held->blueprint->type);
  if (value >= FoodPreferenceValue::DontLike) return Expression::Yuck;
  return value == FoodPreferenceValue::Neutral ? Expression::Oh : Expression::Drool;
}

void CharacterAnimator::LookAround() {
  Ref<FoodInstance> held = HeldFood();
  Ref<SceneObject> food = held ? held->transform : Ref<SceneObject>();
  const SceneObject& camera = TheGame().cameraManager->mainCamera->Owner();
  constexpr float kFar = 9;  // the tray is elsewhere
  bool isNear = food && Distance(food->Position(), Owner().Position()) < kFar;
  body->LookAt(isNear ? food->Position() : camera.Position());
}

void CharacterAnimator::OnFrame() {
  LookAround();
  Owner().SetRotation(Slerp(Owner().Rotation(), facing_, 7 * Time::DeltaTime()));
  shown_ = Lerp(shown_, tint_, 5 * Time::DeltaTime());
  PropertyBlock block;
  block.SetColor("_Color", shown_);
  skin_->SetPropertyBlock(block);
}

// Over what its moves do with the face.
void CharacterAnimator::OnLateFrame() {
  struct Shape {
    std::string_view name;
    float weight;
  };
  static constexpr Shape kShapes[] = {{"", 0},       {"Dislike", 30},  {"Open", 100},    {"Chew", 100},
                                      {"Like", 100}, {"Dislike", 100}, {"Open", 60},     {"Drink", 100},
                                      {"Hate", 100}, {"Hot", 100},     {"Confused", 100}};
  const Shape& wanted = kShapes[static_cast<size_t>(Felt())];
  const std::vector<BlendShape>& shapes = skin_->SharedMesh()->blendShapes;
  for (size_t i = 0; i < shapes.size(); ++i) {
    float weight = shapes[i].name == wanted.name ? wanted.weight : 0;
    if (shapes[i].name == "Blink" && asleep_) weight = 100;
    weights_[i] = Lerp(weights_[i], weight, 18 * Time::DeltaTime());
    if (weights_[i] > 0.5f)
      skin_->SetBlendShapeWeight(static_cast<int>(i), weights_[i]);
    else if (shapes[i].name != "Blink")
      skin_->SetBlendShapeWeight(static_cast<int>(i), 0);
  }
}

}  // namespace Rollmira
