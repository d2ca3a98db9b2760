/*
 * Animates a face made of sprites: eyes that blink and follow a target, a mouth and a tint. Others
 * set the mood through the setters, and Tick turns it into pictures by easing towards it. Chewing
 * goes before everything else, and held food counts only while the face is awake and shows its
 * plain Smile.
 */
#include "modules/Rollmira/customers/Face.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/ParticleEffectsManager.h"

using namespace engine;

namespace Rollmira {

void Face::Fields(FieldVisitor& f) {
  f("taste", taste), f("voicePitch", voicePitch), f("body", body), f("mouth", mouth), f("eyes", eyes),
      f("pupils", pupils), f("mouths", mouths);
}

void Face::LookLike(const Face& other) {
  body->SetSprite(other.body->GetSprite());
  taste = other.taste;
  voicePitch = other.voicePitch;
}

// A bored face reacts to the food that a finger holds.
Expression Face::Felt() {
  if (chewing_) return std::fmod(Time::Now(), 0.3) < 0.15 ? Expression::Chew : Expression::Flat;
  const Ref<Food>& held = Food::Held();
  if (expression_ != Expression::Smile || !held || asleep_) return expression_;
  FoodPreferenceValue value = taste->GetFoodPreference(held->Blueprint()->type);
  if (value >= FoodPreferenceValue::DontLike) return Expression::Yuck;
  if (value == FoodPreferenceValue::Neutral) return Expression::Oh;
  // Runs only while it drools, so the first drop falls at once and later ones at least 0.35
  // seconds apart.
  untilDrop_ -= Time::DeltaTime();
  if (untilDrop_ < 0) {
    untilDrop_ = 0.35f;
    ParticleEffectsManager::Emit(EffectType::Drool, Mouth() + Vector2(0.2f, -0.15f));
  }
  return Expression::Drool;
}

void Face::MoveEyes() {
  untilBlink_ -= Time::DeltaTime();
  // The eyes close when the timer reaches 0 and stay so until it passes -0.13; then the next blink
  // is drawn. Asleep they stay nearly shut.
  float open = asleep_ || untilBlink_ <= 0 ? 0.08f : 1;
  if (untilBlink_ < -0.13f) untilBlink_ = Random::Range(1.5f, 4.5f);
  for (const Ref<SceneObject>& eye : eyes)
    eye->SetLocalScale({1, Lerp(eye->LocalScale().y, open, Share(25)), 1});
  const Ref<Food>& held = Food::Held();
  Vector2 target = held ? held->Owner().Position().XY() : Game::Instance()->Finger();
  for (const Ref<SceneObject>& pupil : pupils) {
    Vector2 way = target - pupil->Parent()->Position().XY();
    // A tenth of the distance, at most 0.16 so that the pupil stays in the eye: 1 away gives 0.1,
    // 5 away gives 0.16.
    Vector2 look = way.Normalized() * std::min(0.16f, way.Length() * 0.1f);
    pupil->SetLocalPosition(Lerp(pupil->LocalPosition(), Vector3(look), Share(10)));
    pupil->SetLocalScale(Lerp(pupil->LocalScale().x, held ? 1.2f : 1, Share(8)));
  }
}

void Face::Tick() {
  MoveEyes();
  // Felt also counts down to the next drop, so call it once a tick. The mouths need a sprite for
  // each Expression, in its order.
  mouth->SetSprite(mouths[static_cast<size_t>(Felt())]);
  body->SetColor(Lerp(body->GetColor(), tint_, Share(5)));
}

}  // namespace Rollmira
