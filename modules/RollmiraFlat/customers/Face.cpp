/*
 * Turns a customer's mood into a living figure. Wear() makes the figure from a template and keeps
 * its parts for the other methods. Each frame Tick() sets gaze, turn and tint, then LateTick()
 * asks Felt() which expression wins and blends the shapes towards it.
 */
#include "modules/RollmiraFlat/customers/Face.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/RollmiraFlat/food/Food.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/game/ParticleEffectsManager.h"

using namespace engine;

namespace RollmiraFlat {

void Face::Fields(FieldVisitor& f) { f("taste", taste), f("voicePitch", voicePitch), f("figure", figure); }

// It stands behind everything else in the room.
void Face::Wear(const Ref<SceneObject>& which) {
  constexpr int kOrder = 10;
  // The peeker calls LookLike() again and again, so the same figure is kept rather than built
  // anew.
  if (body_ && worn_ == which) return;
  if (body_) Destroy(&body_->Owner());
  worn_ = which;
  Ref<SceneObject> object = Instantiate(&*which, &Owner());
  body_ = object->Get<Toolkit::LivingBody>();
  mouth_ = object->FindBelow("mouthPivot");
  skin_ = object->GetBelow<SkinnedMeshRenderer>(Inactive::kInclude);
  skin_->SetSortingOrder(kOrder);
  // One weight for each shape of this mesh, in the same order, as LateTick() needs it.
  weights_.assign(skin_->SharedMesh()->blendShapes.size(), 0);
}

void Face::LookLike(const Face& other) {
  Wear(other.figure);
  // The taste comes along, since Felt() uses it to react to the held food.
  taste = other.taste;
  voicePitch = other.voicePitch;
}

void Face::Walk(float way) {
  // WalkTo() calls this every frame, so a clip starts only at the change between standing and
  // walking.
  if (way != 0 && way_ == 0) body_->Play("Walk");
  if (way == 0 && way_ != 0) body_->Play("Idle");
  way_ = way;
}

// A bored face reacts to the food that a finger holds.
Expression Face::Felt() {
  // Chewing goes before everything else, and opens and shuts the mouth every 0.15 seconds.
  if (chewing_) return std::fmod(Time::Now(), 0.3) < 0.15 ? Expression::Chew : Expression::Flat;
  const Ref<Food>& held = Food::Held();
  // Just the plain smile gives way to the held food; a stronger expression or sleep stays.
  if (expression_ != Expression::Smile || !held || asleep_) return expression_;
  FoodPreferenceValue value = taste->GetFoodPreference(held->Blueprint()->type);
  if (value >= FoodPreferenceValue::DontLike) return Expression::Yuck;
  if (value == FoodPreferenceValue::Neutral) return Expression::Oh;
  untilDrop_ -= Time::DeltaTime();
  if (untilDrop_ < 0) {
    untilDrop_ = 0.35f;
    ParticleEffectsManager::Emit(EffectType::Drool, Mouth() + Vector2(0.2f, -0.15f));
  }
  return Expression::Drool;
}

void Face::Tick() {
  const Ref<Food>& held = Food::Held();
  constexpr float kFar = 4, kBefore = 11;  // so it never turns its face away
  Vector3 here = skin_->WorldBounds().center;
  Vector2 way = (held ? held->Owner().Position().XY() : Game::Instance()->Finger()) - here.XY();
  // A finger 10 away is drawn in to 4, and a nearer one is left as it is. The 0.01 avoids a
  // division by zero.
  way = way * std::min(1.f, kFar / std::max(way.Length(), 0.01f));
  body_->LookAt(here + Vector3(way.x, way.y * 0.3f, -kBefore));
  // A walk turns the figure by up to 65 degrees, whatever its length; standing eases it back to
  // the front.
  turned_ = Lerp(turned_, Clamp(way_, -1.f, 1.f) * 65, Share(7));
  body_->Owner().SetLocalEulerAngles({0, 180 - turned_, 0});
  shown_ = Lerp(shown_, tint_, Share(5));
  PropertyBlock block;
  block.SetColor("_Color", shown_);
  skin_->SetPropertyBlock(block);
}

// Over what its moves do with the face.
void Face::LateTick() {
  struct Shape {
    std::string_view name;
    float weight;
  };
  // Felt()'s result is the index, so the rows must keep the order of Expression. Flat and Yuck
  // share a shape at 30 and 100.
  static constexpr Shape kShapes[] = {{"", 0},       {"Dislike", 30},  {"Open", 100},    {"Chew", 100},
                                      {"Like", 100}, {"Dislike", 100}, {"Open", 60},     {"Drink", 100},
                                      {"Hate", 100}, {"Hot", 100},     {"Confused", 100}};
  const Shape& wanted = kShapes[static_cast<size_t>(Felt())];
  const std::vector<BlendShape>& shapes = skin_->SharedMesh()->blendShapes;
  for (size_t i = 0; i < shapes.size(); ++i) {
    float weight = shapes[i].name == wanted.name ? wanted.weight : 0;
    if (shapes[i].name == "Blink" && asleep_) weight = 100;
    weights_[i] = Lerp(weights_[i], weight, Share(18));
    // Small weights are written as 0, but "Blink" is then left alone, so that the figure's own
    // blinking isn't overwritten.
    if (weights_[i] > 0.5f)
      skin_->SetBlendShapeWeight(static_cast<int>(i), weights_[i]);
    else if (shapes[i].name != "Blink")
      skin_->SetBlendShapeWeight(static_cast<int>(i), 0);
  }
}

}  // namespace RollmiraFlat
