/*
 * Turns a skinned figure's animator state into a face, a fur colour and a gaze. OnStart must come
 * first: it gives the figure its own mesh, makes room for the shape weights and picks out the fur.
 * In OnFrame the body looks at held food or the camera and the fur eases towards its blush;
 * OnLateFrame then eases the blend shapes. Colour and shapes both take their target from Shown.
 */
#include "modules/Rollmira/customers/CharacterFace.h"

#include <cmath>
#include <map>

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
  // One eased weight per blend shape, under the same index, which OnLateFrame relies on.
  weights_.assign(skin_->SharedMesh()->blendShapes.size(), 0);
  FindFur();
}

// The colour that most of it has.
void CharacterFace::FindFur() {
  // Blush writes into the vertex colours, so the figure needs a mesh of its own; otherwise others
  // sharing the mesh would change colour too.
  Ref<Mesh> mesh = skin_->SharedMesh()->Copy();
  skin_->SetSharedMesh(mesh);
  auto code = [](Color32 color) { return color.r << 16 | color.g << 8 | color.b; };
  std::map<int, std::vector<uint32_t>> found;
  for (uint32_t i = 0; i < mesh->colors.size(); ++i) found[code(mesh->colors[i])].push_back(i);
  // On a tie the lower colour code wins, since the map runs upwards and a later group must be
  // larger. A mesh without colours leaves the fur empty.
  for (auto& [color, vertices] : found)
    if (vertices.size() > fur_.size()) fur_ = std::move(vertices);
  if (!fur_.empty()) ownColor_ = color_ = Color(mesh->colors[fur_.front()]);
}

// Its eyes and teeth stay white.
void CharacterFace::Blush() {
  const Color& blush = Shown().blush;
  Color32 before(color_);
  // The alpha of the blush says how far the fur goes: 0.1 for Love is a tenth of the way to pink.
  // At alpha 0 the target is its own colour, so a blush fades by itself.
  color_ = Lerp(color_, Lerp(ownColor_, blush.WithAlpha(1), blush.a), 5 * Time::DeltaTime());
  Color32 now(color_);
  // Compared in whole colour steps, as the mesh stores them, so unchanged vertices aren't
  // rewritten. Smaller progress still adds up in color_.
  if (now == before) return;
  Mesh& mesh = *skin_->SharedMesh();
  for (uint32_t vertex : fur_) mesh.colors[vertex] = now;
  mesh.Changed();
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
                                {"Love", "Like", 100, Color(1, 0.6f, 0.75f, 0.1f)},
                                {"Yuck", "Dislike", 100},
                                {"Hate", "Hate", 100, Color(0.6f, 0.85f, 0.25f, 0.65f)},
                                {"Hot", "Hot", 100, Color(0.95f, 0.25f, 0.18f, 0.8f)}};
  // In a transition the state being entered counts, so the face changes as the blend begins.
  AnimatorStateInfo state = animator_->InTransition() ? animator_->Next() : animator_->Current();
  // Chewing swaps faces every 0.15 seconds: at time 10.0 the remainder is 0.1 and shows Chew, at
  // 10.1 it is 0.2 and shows Flat. Flat is found by its place, so index 3 must stay Flat.
  for (const Look& look : kLooks)
    if (state.IsTag(look.tag))
      return look.tag == "Chew" && std::fmod(Time::Now(), 0.3) > 0.15 ? kLooks[3] : look;
  Ref<FoodInstance> held = HeldFood();
  if (!held || !tastePreference) return kBored;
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
  Blush();
}

// Over what its moves do with the face.
void CharacterFace::OnLateFrame() {
  const Look& wanted = Shown();
  const std::vector<BlendShape>& shapes = skin_->SharedMesh()->blendShapes;
  for (size_t i = 0; i < shapes.size(); ++i) {
    float weight = shapes[i].name == wanted.shape ? wanted.weight : 0;
    weights_[i] = Lerp(weights_[i], weight, 18 * Time::DeltaTime());
    // Blink isn't set back to 0 here, so a blink driven from elsewhere survives.
    if (weights_[i] > 0.5f)
      skin_->SetBlendShapeWeight(static_cast<int>(i), weights_[i]);
    else if (shapes[i].name != "Blink")
      skin_->SetBlendShapeWeight(static_cast<int>(i), 0);
  }
}

}  // namespace Rollmira
