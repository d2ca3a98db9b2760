#include "modules/Creakhall/basement/BasementMonsterAnimation.h"

#include <cmath>

#include "engine/core/Random.h"
#include "modules/Creakhall/basement/BasementMonster.h"

using namespace engine;

namespace Creakhall {

static constexpr Vector2 kFoot{0, -4.55f};

void BasementMonsterAnimation::WakeUp() {
  asleep_ = false;
  scream_ = 1.3f;
  squash_.speed = -5;
}

Vector2 BasementMonsterAnimation::ToWorld(Vector2 place) const {
  Vector2 up = (place - kFoot) * Vector2(1 + squash_.value, 1 - squash_.value);
  return kFoot + up + Vector2(lean_ * up.y, hop_);
}

Vector2 BasementMonsterAnimation::FromWorld(Vector2 point) const {
  Vector2 up = point - kFoot - Vector2(0, hop_);
  up.x -= lean_ * up.y;
  return kFoot + up * Vector2(1 / (1 + squash_.value), 1 / (1 - squash_.value));
}

void BasementMonsterAnimation::Tick(const BasementMonster& monster, float beat, int song, float seconds) {
  time_ += seconds;
  for (float* left : {&giggle_, &dizzy_, &singing_, &scream_, &wink_, &face_})
    *left = std::max(0.0f, *left - seconds);
  tint_ = Clamp01(tint_ + (asleep_ ? 2 : -1) * seconds);
  dance_ += ((asleep_ || scream_ > 0 ? 0.0f : 1.0f) - dance_) * Clamp01(3 * seconds);
  Dance(beat, song);
  const float breath = 0.025f * std::sin(time_ * 1.7f) * tint_;
  squash_.Tick(breath + dance_ * 0.045f * std::cos(2 * kPi * beat), seconds);
  Blink(seconds);
  Idle(monster, seconds);
  mouth_.Tick(asleep_ ? 0 : scream_ > 0 ? 1.25f : 1, seconds, {160, 12});
  tongue_.Tick(face_ > 0 ? 1 : 0, seconds);
  brows_.Tick(scream_ > 0 || singing_ > 0 ? 1 : 0, seconds);
  const Vector2 nose = monster.nose.Offset();
  turnX_.Tick(0.16f * nose.x + 0.06f * look_.x, seconds);
  turnY_.Tick(0.12f * nose.y + 0.04f * look_.y, seconds);
}

// The first song makes it nod, the second one sway, the third one jump.
void BasementMonsterAnimation::Dance(float beat, int song) {
  const float up = std::abs(std::sin(kPi * beat)), side = std::sin(kPi * beat);
  static constexpr struct { float hop, lean; } kMoves[] = {{0.1f, 0.012f}, {0.06f, 0.055f}, {0.38f, 0.03f}};
  const auto& move = kMoves[std::min(song, 2)];
  hop_ = dance_ * move.hop * up;
  lean_ = dance_ * move.lean * side;
  jaw_ = dance_ * 0.12f * up + (singing_ > 0 ? 0.08f : 0);
  if (giggle_ > 0) {
    hop_ += 0.07f * std::abs(std::sin(time_ * 24));
    lean_ += 0.012f * std::sin(time_ * 31);
  }
  if (dizzy_ > 0) lean_ += 0.04f * std::sin(time_ * 9);
}

void BasementMonsterAnimation::Blink(float seconds) {
  if ((untilBlink_ -= seconds) > 0) return;
  untilBlink_ = Random::Range(2.0f, 5.0f);
  if (++blinks_ % 6 == 0) wink_ = 0.5f;
}

// Its eyes follow what is played; alone, it looks around, and then pulls a face.
void BasementMonsterAnimation::Idle(const BasementMonster& monster, float seconds) {
  const InteractionInstrument* held = monster.HeldPart();
  if (held || singing_ > 0 || asleep_) untilFace_ = std::max(untilFace_, 3.0f);
  if ((untilFace_ -= seconds) < 0) {
    untilFace_ = Random::Range(9.0f, 16.0f);
    face_ = 1.8f;
  }
  if ((untilGlance_ -= seconds) < 0) {
    untilGlance_ = Random::Range(0.8f, 2.5f);
    wantedLook_ = Random::InsideCircle() * 0.8f;
  }
  const Vector2 eyes(0, 0.1f), way = held ? (held->At() - eyes) / 3 : wantedLook_;
  look_ += (way / std::max(1.0f, way.Length()) - look_) * Clamp01(9 * seconds);
  squints_ = face_ > 0 || (monster.leftEar.IsHeld() && monster.rightEar.IsHeld()) || monster.nose.IsHeld();
}

float BasementMonsterAnimation::EyeOpen(bool left) const {
  if (asleep_) return 0.06f;
  if (scream_ > 0) return 1.12f;
  if (wink_ > 0 && left) return 0.1f;
  return untilBlink_ < 0.13f ? 0.08f : 1;
}

Vector2 BasementMonsterAnimation::Look(bool left) const {
  const float side = left ? 1.0f : -1.0f;  // inwards
  if (dizzy_ > 0) return Vector2(std::cos(time_ * 14), side * std::sin(time_ * 14)) * 0.9f;
  if (squints_) return {0.9f * side, -0.35f};
  return look_;
}

float BasementMonsterAnimation::Snore() const {
  return asleep_ ? std::max(0.0f, std::sin(time_ * 1.7f - 0.6f)) : 0;
}

}  // namespace Creakhall
