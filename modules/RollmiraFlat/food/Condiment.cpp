/*
 * Turns finger movement into shakes, and shakes into drops that season food. The touch handlers
 * set the target and start shakes; Tick moves and tilts the bottle and, partway through a shake,
 * calls Pour, which schedules one Land for each drop. Land seasons the topmost food at that point,
 * or hands the colour to the selected station when there is none.
 */
#include "modules/RollmiraFlat/food/Condiment.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/RollmiraFlat/food/Food.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/game/ParticleEffectsManager.h"
#include "modules/RollmiraFlat/stations/StationManager.h"

using namespace engine;

namespace RollmiraFlat {

static constexpr float kPouring = 150, kShake = 0.42f;     // degrees, seconds
static constexpr float kFall = 0.6f, kFallSeconds = 0.2f;  // of a drop

std::span<const EnumName> EnumNames(CondimentType) {
  static constexpr EnumName names[] = {
      {"None", 0},    {"Salt", 1},           {"Pepper", 2},    {"SoySauce", 3},      {"Wasabi", 4},
      {"Ketchup", 5}, {"Sprinkles", 6},      {"Mayo", 7},      {"SesamSeeds", 8},    {"Lemon", 9},
      {"Roe", 10},    {"ChoclateSause", 11}, {"HotSauce", 12}, {"DressingSauce", 13}};
  return names;
}

void Condiment::Fields(FieldVisitor& f) {
  f("type", type), f("colors", colors), f("splat", splat), f("foodAffectances", foodAffectances),
      f("emitCount", emitCount), f("emitRadius", emitRadius);
}

Ref<Touchable> Condiment::TakeTouch(Vector2 at) {
  Vector2 away = at - Owner().Position().XY();
  if (std::abs(away.x) > 0.42f || std::abs(away.y) > 0.95f) return nullptr;
  held_ = true;
  heldTime_ = 0;
  // Starting at 1.2 of the 1.6 seconds makes the first shake of a still finger come after about
  // 0.4 seconds; Shake resets this to 0, so later ones take the full time.
  stillTime_ = 1.2f;
  target_ = at;
  Get<SpriteRenderer>()->SetSortingOrder(Order::kBottle);
  jelly_.Push(-3);
  Game::Play(Sound::Take);
  return this;
}

// A turn from down to up shakes it.
void Condiment::MoveTouch(Vector2 from, Vector2 to) {
  // Tilted by 150 degrees and scaled by 1.15, the mouth lies about (-0.49, -0.85) from the
  // bottle's middle. The offset cancels that, and kFall adds the drop's way down.
  target_ = to + Vector2(0.49f, 0.85f + kFall);  // so that it pours where the finger is
  float move = to.y - from.y;
  stillTime_ = (to - from).Length() < 0.01f ? stillTime_ + Time::DeltaTime() : stillTime_;
  if (heldTime_ > 0.25f && ((move > 0.01f && lastMove_ < -0.005f) || stillTime_ > 1.6f)) Shake();
  // Smaller moves leave the last direction alone, so a finger that goes down, rests and comes up
  // can still count as a shake.
  if (std::abs(move) > 0.002f) lastMove_ = move;
}

void Condiment::EndTouch(Vector2) {
  held_ = false;
  Game::Play(Sound::Place);
}

void Condiment::Shake() {
  if (shakeTime_ >= 0) return;
  shakeTime_ = 0;
  stillTime_ = 0;
}

void Condiment::Pour() {
  Vector2 mouth = Owner().TransformPoint({0, 0.85f}).XY();
  for (int i = 0; i < emitCount; ++i) {
    Vector2 at = mouth + Random::InsideCircle() * emitRadius;
    const Color& color = colors[static_cast<size_t>(Random::Range(0, static_cast<int>(colors.size())))];
    ParticleEffectsManager::Emit(EffectType::Drops, at, 1, color);
    // The food is looked up when the drop lands, not when it leaves the mouth, so what moves in or
    // out during those 0.2 seconds matters.
    CallAfter(kFallSeconds, [this, at, color] { Land(at - Vector2(0, kFall), color); });
  }
  Game::Play(Sound::Pour, Random::Range(0.9f, 1.15f));
}

void Condiment::Land(Vector2 at, const Color& color) {
  if (Ref<Food> food = Food::TopAt(at))
    food->Season(splat, color, foodAffectances, at);
  else
    Game::Instance()->stationManager->Selected()->OnCondimentParticleEnter(color, at);
}

void Condiment::Tick() {
  heldTime_ += Time::DeltaTime();
  float before = shakeTime_, swing = 0;
  if (shakeTime_ >= 0) {
    shakeTime_ += Time::DeltaTime();
    swing = static_cast<float>(std::sin(shakeTime_ / kShake * 2 * kPi)) * 0.28f;
    // Comparing the time before and after this frame pours once a shake, at about 0.27 seconds,
    // even if a long frame jumps past the end.
    if (before < kShake * 0.65f && shakeTime_ >= kShake * 0.65f) Pour();
    if (shakeTime_ >= kShake) shakeTime_ = -1;
  }
  tilt_ = Lerp(tilt_, held_ ? kPouring : 0, Share(9));
  Owner().SetLocalEulerAngles({0, 0, tilt_ + swing * 30});
  if (held_) {
    Owner().SetPosition(Lerp(Owner().Position(), Vector3(target_ + Vector2(0, swing)), Share(18)));
  } else {
    Owner().SetLocalPosition(Lerp(Owner().LocalPosition(), Vector3(home_), Share(9)));
    // It keeps its high order until it is nearly home, so it doesn't slip behind other things on
    // the way back.
    if (Distance(Owner().LocalPosition().XY(), home_) < 0.1f)
      Get<SpriteRenderer>()->SetSortingOrder(Order::kTrayFood);
  }
  Squash(Owner(), held_ ? 1.15f : 1, jelly_.Step());
}

}  // namespace RollmiraFlat
