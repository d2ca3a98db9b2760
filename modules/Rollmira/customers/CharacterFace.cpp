#include "modules/Rollmira/customers/CharacterFace.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"

using namespace engine;

namespace Rollmira {

void CharacterFace::OnStart() {
  skin_ = GetBelow<SkinnedMeshRenderer>(Inactive::kInclude);
  animator_ = Get<Animator>();
  weights_.assign(skin_->SharedMesh()->blendShapes.size(), 0);
}

static Ref<FoodInstance> HeldFood() {
  Ref<FoodDragger> dragger = TheGame().foodDraggerController->GetLastInteractedFoodDragger();
  return dragger && !dragger->IsAvailable() ? dragger->GetFoodInstance() : Ref<FoodInstance>();
}

// A bored face reacts to the food that a finger holds.
const CharacterFace::Look& CharacterFace::Shown() const {
  static const Look kBored{"", "", 0}, kYuck{"", "Dislike", 100}, kOh{"", "Open", 60},
      kDrool{"", "Drink", 100};
  static const Look kLooks[] = {{"Chew", "Chew", 100},
                                {"Open", "Open", 100},
                                {"Glad", "Like", 100},
                                {"Flat", "Dislike", 30},
                                {"Oh", "Open", 60},
                                {"Drool", "Drink", 100},
                                {"Confused", "Confused", 100},
                                {"Asleep", "Blink", 100},
                                {"Love", "Like", 100, Color(1, 0.86f, 0.9f)},
                                {"Yuck", "Dislike", 100},
                                {"Hate", "Hate", 100, Color(0.72f, 1, 0.55f)},
                                {"Hot", "Hot", 100, Color(1, 0.45f, 0.38f)}};
  AnimatorStateInfo state = animator_->InTransition() ? animator_->Next() : animator_->Current();
  for (const Look& look : kLooks)
    if (state.IsTag(look.tag))
      return look.tag == "Chew" && std::fmod(Time::Now(), 0.3) > 0.15 ? kLooks[3] : look;
  Ref<FoodInstance> held = HeldFood();
  if (!held) return kBored;
  FoodPreferenceValue value = tastePreference->GetFoodPreference(held->blueprint->type);
  if (value >= FoodPreferenceValue::DontLike) return kYuck;
  return value == FoodPreferenceValue::Neutral ? kOh : kDrool;
}

void CharacterFace::LookAround() {
  Ref<FoodInstance> held = HeldFood();
  Ref<SceneObject> food = held ? held->transform : Ref<SceneObject>();
  const SceneObject& camera = TheGame().cameraManager->mainCamera->Owner();
  constexpr float kFar = 9;  // the tray is elsewhere
  bool isNear = food && Distance(food->Position(), Owner().Position()) < kFar;
  body->LookAt(isNear ? food->Position() : camera.Position());
}

void CharacterFace::OnFrame() {
  LookAround();
  tint_ = Lerp(tint_, Shown().tint, 5 * Time::DeltaTime());
  PropertyBlock block;
  block.SetColor("_Color", tint_);
  skin_->SetPropertyBlock(block);
}

// Over what its moves do with the face.
void CharacterFace::OnLateFrame() {
  const Look& wanted = Shown();
  const std::vector<BlendShape>& shapes = skin_->SharedMesh()->blendShapes;
  for (size_t i = 0; i < shapes.size(); ++i) {
    float weight = shapes[i].name == wanted.shape ? wanted.weight : 0;
    weights_[i] = Lerp(weights_[i], weight, 18 * Time::DeltaTime());
    if (weights_[i] > 0.5f)
      skin_->SetBlendShapeWeight(static_cast<int>(i), weights_[i]);
    else if (shapes[i].name != "Blink")
      skin_->SetBlendShapeWeight(static_cast<int>(i), 0);
  }
}

}  // namespace Rollmira
