/*
 * Takes food in with a flight to the mouth and remembers it only as an amount and as colours in
 * the pile inside. Each tick works out from trash mode, the last meal and the held food whether
 * the can is awake, and moves lid, face and background to match. Trash mode changes only when a
 * touch both begins and ends on the can.
 */
#include "modules/RollmiraFlat/tray/TrayTrashCan.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/game/ParticleEffectsManager.h"

using namespace engine;

namespace RollmiraFlat {

static constexpr float kMostFood = 15, kFoodPerBit = 3;

void TrayTrashCan::Fields(FieldVisitor& f) {
  f("lid", lid), f("bin", bin), f("mouth", mouth), f("face", face), f("background", background),
      f("asleep", asleep), f("happy", happy), f("insideBits", insideBits);
}

bool TrayTrashCan::IsAt(Vector2 at) const {
  Vector2 away = at - Owner().Position().XY();
  return std::abs(away.x) < 0.85f && away.y > -1.1f && away.y < 1.5f;
}

void TrayTrashCan::ReceiveFood(Food& food, Vector2) {
  Color color = food.Blueprint()->particleColor;
  food.FlyTo(mouth->Position().XY());
  food.Hop(0.8f);
  // Goes from the top down, so that each bit takes the colour below it before that one is
  // overwritten; the newest colour enters at the bottom.
  for (size_t i = insideBits.size(); i-- > 1;) insideBits[i]->SetColor(insideBits[i - 1]->GetColor());
  insideBits[0]->SetColor(color);
  foodCount_ = std::min(foodCount_ + 1, kMostFood);
  untilClosed_ = 0.6f;
  // Waits while the food is in flight. The colour is captured by value, so the callback needs
  // nothing from the food; the lid's 0.6 seconds outlast this delay.
  CallAfter(0.25f, [this, color] {
    jelly_.Push(5);
    ParticleEffectsManager::Emit(EffectType::TrashCanThrowFood, mouth->Position().XY(), 7, color);
    Game::Play(Sound::Trash);
  });
}

Ref<Touchable> TrayTrashCan::TakeTouch(Vector2 at) {
  if (!IsAt(at)) return nullptr;
  jelly_.Push(4);
  Game::Play(Sound::Poke, 0.6f);
  return this;
}

void TrayTrashCan::EndTouch(Vector2 at) {
  if (IsAt(at)) trashMode = !trashMode;
}

// It digests a piece every five seconds.
void TrayTrashCan::ShowInside() {
  foodCount_ = std::max(0.f, foodCount_ - Time::DeltaTime() / 5);
  for (size_t i = 0; i < insideBits.size(); ++i) {
    SceneObject& bit = insideBits[i]->Owner();
    // Bit i shows once the amount exceeds 3 * i: at 4 the first two are shown, and the third needs
    // more than 6.
    bool shown = foodCount_ > static_cast<float>(i) * kFoodPerBit;
    bit.SetLocalScale(Lerp(bit.LocalScale().x, shown ? 1 : 0, Share(8)));
  }
}

void TrayTrashCan::Tick() {
  const Ref<Food>& held = Food::Held();
  untilClosed_ -= Time::DeltaTime();
  bool awake = trashMode || untilClosed_ > 0 || (held && IsAt(held->Owner().Position().XY()));
  open_ = Lerp(open_, awake ? 1 : 0, Share(awake ? 14 : 7));
  float wobble = open_ * 4 * static_cast<float>(std::sin(Time::Now() * 12));
  lid->SetLocalPosition({0.1f * open_, 0.62f + 0.38f * open_});
  lid->SetLocalEulerAngles({0, 0, -24 * open_ + wobble});
  face->SetSprite(awake ? happy : asleep);
  background->SetColor(Color(1, 0.42f, 0.36f, 0.9f * (trashMode ? open_ : 0)));
  float breath = awake ? 0 : 0.02f * static_cast<float>(std::sin(Time::Now() * 2));
  Squash(*bin, 1, jelly_.Step() + breath);
  ShowInside();
}

}  // namespace RollmiraFlat
