#include "modules/Rollmira/customers/Character.h"

#include <cmath>
#include <numbers>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Particle.h"
#include "modules/Rollmira/stations/ServingStation.h"

using namespace engine;
using Normal = Rollmira::CharacterFoodNormalReaction;

namespace Rollmira {

void Character::Fields(FieldVisitor& f) {
  f("taste", taste), f("body", body), f("mouth", mouth), f("eyes", eyes), f("pupils", pupils),
      f("mouths", mouths);
  f("heart", heart), f("flame", flame), f("puff", puff), f("crumb", crumb), f("seat", seat), f("door", door),
      f("voicePitch", voicePitch);
  f("bellyLimit", bellyLimit), f("plateLimit", plateLimit);
}

void Character::Show(Expression expression) { mouth->SetSprite(mouths[static_cast<size_t>(expression)]); }

// --- A visit

Routine Character::Visit(Ref<ServingStation> serving) {
  itemsInBelly_ = plates_ = 0;
  Show(Expression::Smile);
  co_await WalkTo(seat);
  Game::Play(Sound::Hello, voicePitch);
  co_await Move(0.5f, 0.25f, 0);
  while (!IsBellyFull()) {
    waiting_ = true;
    while (!serving->IsServed()) co_await NextFrame();
    waiting_ = false;
    co_await Eat(serving);
  }
  Game::Play(Sound::Bye, voicePitch);
  co_await Move(0.6f, 0.3f, 0);
  co_await WalkTo(door);
}

Routine Character::WalkTo(float x) {
  constexpr float kSpeed = 4;
  while (std::abs(Owner().LocalPosition().x - x) > 0.01f) {
    Vector3 place = Owner().LocalPosition();
    float step = kSpeed * Time::DeltaTime();
    place.x += Clamp(x - place.x, -step, step);
    place.y = 0.16f * std::abs(std::sin(place.x * 2.6f));
    Owner().SetLocalPosition(place);
    co_await NextFrame();
  }
  Owner().SetLocalPosition({x, 0});
}

static std::vector<Morsel> Taste(const std::vector<Ref<Food>>& foods) {
  std::vector<Morsel> morsels;
  for (const Ref<Food>& food : foods)
    morsels.push_back({food->Blueprint()->type, food->FoodAffectances(), food->RememberedFoodTypes()});
  return morsels;
}

void Character::ShowPlateReaction(CharacterPlateReaction reaction) {
  Show(reaction == CharacterPlateReaction::Happy    ? Expression::Grin
       : reaction == CharacterPlateReaction::Unsure ? Expression::Flat
                                                    : Expression::Smile);
}

Routine Character::Eat(Ref<ServingStation> serving) {
  ShowPlateReaction(taste->GetPlateReaction(Taste(serving->GetFoods())));
  co_await Seconds(0.7f);
  std::vector<Ref<Food>> stack = serving->GetPlatingFoodStack();
  while (!stack.empty()) {
    co_await EatStack(stack);
    stack = serving->GetPlatingFoodStack();
  }
  ++plates_;
  serving->TakeBack();
}

Routine Character::EatStack(std::vector<Ref<Food>> stack) {
  CharacterFoodReactions reactions = taste->GetReactions(Taste(stack));
  itemsInBelly_ += static_cast<int>(stack.size());
  Show(Expression::Open);
  co_await Seconds(0.2f);
  for (const Ref<Food>& food : stack) food->FlyTo(Mouth());
  co_await Seconds(0.45f);
  chewing_ = true;
  for (float time = 0; time < reactions.chewingTime; time += 0.3f) {
    Game::Play(Sound::Munch, voicePitch);
    Scatter(crumb, 2, Color(1, 0.93f, 0.78f), 1.4f);
    co_await Seconds(0.3f);
  }
  chewing_ = false;
  if (reactions.isSpicy) co_await BreatheFire();
  co_await React(reactions.normalReaction);
  Show(Expression::Smile);
}

// --- How it tastes

Routine Character::React(Normal reaction) {
  switch (reaction) {
    case Normal::Love:
      Show(Expression::Grin);
      Game::Play(Sound::Love, voicePitch);
      Scatter(heart, 12, Color::White(), 3);
      co_await Move(1.5f, 0.5f, 0);
      break;
    case Normal::Like:
      Show(Expression::Grin);
      Game::Play(Sound::Like, voicePitch);
      co_await Move(0.8f, 0.18f, 0);
      break;
    case Normal::Dislike:
      Show(Expression::Yuck);
      Game::Play(Sound::Dislike, voicePitch);
      co_await Move(1.1f, 0, 0.14f);
      break;
    case Normal::Hate:
      Show(Expression::Yuck);
      tint_ = Color(0.72f, 1, 0.55f);
      Game::Play(Sound::Hate, voicePitch);
      Scatter(puff, 8, Color(0.6f, 0.8f, 0.35f, 0.8f), 2);
      co_await Move(1.9f, 0, 0.3f);
      break;
    case Normal::None:
      break;
  }
  tint_ = Color::White();
}

Routine Character::BreatheFire() {
  tint_ = Color(1, 0.45f, 0.38f);
  Show(Expression::Flat);
  Game::Play(Sound::Hot, voicePitch);
  co_await Move(0.9f, 0, 0.06f);
  Show(Expression::Open);
  Game::Play(Sound::Fire);
  for (int i = 0; i < 45; ++i) {
    Flight flight{.picture = flame,
                  .speed = {Random::Range(-5.5f, -3.f), Random::Range(-1.2f, 1.2f)},
                  .gravity = -2,
                  .seconds = 0.7f,
                  .fromSize = 0.35f,
                  .toSize = Random::Range(1.2f, 2.f),
                  .turn = Random::Range(-90.f, 90.f)};
    Particle::Throw(flight, Mouth());
    co_await Seconds(0.035f);
  }
  tint_ = Color::White();
  Show(Expression::Chew);
  Scatter(puff, 6, Color(1, 1, 1, 0.7f), 1);
  co_await Seconds(0.6f);
}

// Hops and shakes, an even number of times, and is back at its place.
Routine Character::Move(float seconds, float hop, float shake) {
  float beats = std::round(seconds / 0.35f);
  for (float time = 0; time < seconds; time += Time::DeltaTime()) {
    float angle = time / seconds * beats * std::numbers::pi_v<float>;
    Owner().SetLocalPosition({seat + shake * std::sin(2 * angle), hop * std::abs(std::sin(angle))});
    co_await NextFrame();
  }
  Owner().SetLocalPosition({seat, 0});
}

void Character::Scatter(const Ref<Sprite>& picture, int count, const Color& color, float speed) {
  for (int i = 0; i < count; ++i) {
    Vector2 way = Random::InsideCircle() * speed + Vector2(0, speed * 0.8f);
    Flight flight{.picture = picture,
                  .color = color,
                  .speed = way,
                  .gravity = speed,
                  .seconds = Random::Range(0.7f, 1.4f),
                  .fromSize = 0.5f};
    Particle::Throw(flight, Mouth());
  }
}

// --- Always

Ref<Touchable> Character::TakeTouch(Vector2 at) {
  Vector2 away = at - Owner().Position().XY();
  if (!waiting_ || std::abs(away.x) > 1.5f || away.y < 0 || away.y > 3.4f) return nullptr;
  Game::Play(Sound::Poke, voicePitch);
  Scatter(heart, 1, Color::White(), 2);
  untilBlink_ = 0;
  return this;
}

void Character::Tick() {
  float step = Time::DeltaTime();
  untilBlink_ -= step;
  float open = untilBlink_ > 0 ? 1 : 0.08f;
  if (untilBlink_ < -0.13f) untilBlink_ = Random::Range(1.5f, 4.5f);
  for (const Ref<SceneObject>& eye : eyes)
    eye->SetLocalScale({1, Lerp(eye->LocalScale().y, open, 25 * step), 1});
  for (const Ref<SceneObject>& pupil : pupils) {
    Vector2 way = Game::Instance()->Finger() - pupil->Parent()->Position().XY();
    Vector2 look = way.Normalized() * std::min(0.16f, way.Length() * 0.1f);
    pupil->SetLocalPosition(Lerp(pupil->LocalPosition(), Vector3(look), 10 * step));
  }
  body->SetColor(Lerp(body->GetColor(), tint_, 5 * step));
  if (chewing_) Show(std::fmod(Time::Now(), 0.3) < 0.15 ? Expression::Chew : Expression::Flat);
}

}  // namespace Rollmira
