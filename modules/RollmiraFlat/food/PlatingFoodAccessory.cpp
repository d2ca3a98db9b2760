/*
 * Lets a finger draw stickers out of a box and put them on food. The box makes a sticker once the
 * finger has moved far enough and passes the touch to it. From then on the sticker is held,
 * attached or flying, and Tick acts on that: held it runs after the finger, attached it only
 * wobbles with its food as parent, and flying it falls, shrinks and destroys itself.
 */
#include "modules/RollmiraFlat/food/PlatingFoodAccessory.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/RollmiraFlat/game/Game.h"

using namespace engine;

namespace RollmiraFlat {

Ref<PlatingFoodAccessory> PlatingFoodAccessory::Make(const Ref<Sprite>& picture, Vector2 at) {
  Ref<SceneObject> object = SceneObject::Create("Sticker");
  object->SetPosition(at);
  object->Add<SpriteRenderer>()->SetSprite(picture);
  return object->Add<PlatingFoodAccessory>();
}

int PlatingFoodAccessory::TouchOrder() const { return Get<SpriteRenderer>()->SortingOrder(); }

Ref<Touchable> PlatingFoodAccessory::TakeTouch(Vector2 at) {
  // Small stickers can still be caught within 0.288, as if their size were 0.8. One on food that
  // is not free stays where it is.
  if (flies_ || Distance(at, Owner().Position().XY()) > 0.36f * std::max(size_, 0.8f) ||
      (attachedToFood_ && !attachedToFood_->IsFree()))
    return nullptr;
  if (attachedToFood_) attachedToFood_->Detach(Owner());
  attachedToFood_ = nullptr;
  Owner().SetParent(nullptr);
  // Read back from the scene, because the food may have turned the sticker since angle_ was last
  // used.
  angle_ = Owner().EulerAngles().z;
  Get<SpriteRenderer>()->SetSortingOrder(Order::kHeld);
  taken_ = target_ = at;
  held_ = true;
  Game::Play(Sound::Take, 1.4f);
  return this;
}

void PlatingFoodAccessory::MoveTouch(Vector2, Vector2 to) { target_ = to; }

void PlatingFoodAccessory::Turn(float degrees, float growth) {
  angle_ += degrees;
  size_ = Clamp(size_ * growth, 0.5f, 1.5f);
}

void PlatingFoodAccessory::EndTouch(Vector2 at) {
  held_ = false;
  // Let go within 0.1 of where it was taken, a sticker counts as tapped and goes away, even above
  // food.
  Ref<Food> food = Distance(taken_, at) < 0.1f ? nullptr : Food::TopAt(at);
  if (!food || !food->IsFree() || food->CountAttached() >= kMostOnFood) return Disappear();
  // The sticker lags behind the finger, so it is put at the exact place before the food takes hold
  // of it.
  Owner().SetPosition(at);
  food->Attach(Owner(), {});
  food->Wobble(2);
  attachedToFood_ = food;
  jelly_.Push(5);
  Game::Play(Sound::Place, 1.4f);
}

void PlatingFoodAccessory::Disappear() {
  // Not reset again, so a sticker that flies can no longer be taken.
  flies_ = true;
  velocity_ = {Random::Range(-1.f, 1.f), 4};
  Game::Play(Sound::Slide, 1.5f);
}

void PlatingFoodAccessory::Tick() {
  // Place and turn now come from the food, so the rest, which sets them in the world, must be left
  // out.
  if (attachedToFood_) return Squash(Owner(), size_, jelly_.Step());
  if (held_) Owner().SetPosition(Lerp(Owner().Position(), Vector3(target_), Share(25)));
  Owner().SetEulerAngles({0, 0, angle_});
  Owner().SetLocalScale(size_ * 1.2f);
  if (!flies_) return;
  velocity_.y -= 14 * Time::DeltaTime();
  angle_ += 400 * Time::DeltaTime();
  // A sticker of size 1 is gone after about 0.7 seconds.
  size_ -= 1.4f * Time::DeltaTime();
  Owner().Translate(Vector3(velocity_ * Time::DeltaTime()), true);
  if (size_ < 0.05f) Destroy(&Owner());
}

// --- The box

void PlatingFoodAccessoryBox::Fields(FieldVisitor& f) {
  f("accessoryList", accessoryList), f("shown", shown), f("lid", lid);
}

Ref<Touchable> PlatingFoodAccessoryBox::TakeTouch(Vector2 at) {
  Vector2 away = at - Owner().Position().XY();
  if (std::abs(away.x) > 0.75f || away.y < -0.65f || away.y > 1.2f) return nullptr;
  jelly_.Push(4);
  taken_ = at;
  Game::Play(Sound::Take, 1.2f);
  return this;
}

void PlatingFoodAccessoryBox::CycleToNextAccessory() {
  // Starts over after the last one. accessoryList must not be empty, as its size is the divisor
  // here and Tick reads an entry each frame.
  currentAccessoryIndex_ = (currentAccessoryIndex_ + 1) % accessoryList.size();
  rise_ = 0;
}

void PlatingFoodAccessoryBox::MoveTouch(Vector2, Vector2 to) {
  if (!isOpen_ || Distance(to, taken_) < 0.35f) return;
  // Made before the box moves on, so the finger gets the picture that was shown.
  Ref<PlatingFoodAccessory> sticker = PlatingFoodAccessory::Make(accessoryList[currentAccessoryIndex_], to);
  CycleToNextAccessory();
  Game::Instance()->PassTouch(*this, *sticker, to);
}

void PlatingFoodAccessoryBox::EndTouch(Vector2) {
  // A tap on the open box only leafs to the next picture.
  if (isOpen_) CycleToNextAccessory();
}

void PlatingFoodAccessoryBox::Tick() {
  lidOpen_ = Lerp(lidOpen_, isOpen_ ? 1 : 0, Share(8));
  lid->SetLocalPosition({0.6f * lidOpen_, 0.4f - 0.3f * lidOpen_});
  lid->SetLocalEulerAngles({0, 0, -95 * lidOpen_});
  // Set to 0 by each change, so the next picture grows and rises out of the box anew; with the box
  // closed it sinks back.
  rise_ = Lerp(rise_, isOpen_ ? 1 : 0, Share(7));
  shown->Get<SpriteRenderer>()->SetSprite(accessoryList[currentAccessoryIndex_]);
  shown->SetLocalPosition({0, 0.15f + 0.5f * rise_ + 0.04f * static_cast<float>(std::sin(Time::Now() * 3))});
  shown->SetLocalScale(rise_);
  Squash(Owner(), 1, jelly_.Step());
}

}  // namespace RollmiraFlat
