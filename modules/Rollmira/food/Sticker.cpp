/*
 * Lets stickers be pulled from a box, dragged about and stuck on food. The box makes a sticker and
 * at once passes the touch to it. From then on Tick eases the sticker towards the finger until
 * EndTouch either attaches it to the food beneath or throws it away as a particle. An attached
 * sticker remembers its food, so that it can be taken off again.
 */
#include "modules/Rollmira/food/Sticker.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Particle.h"

using namespace engine;

namespace Rollmira {

Ref<Sticker> Sticker::Make(const Ref<Sprite>& picture, Vector2 at) {
  Ref<SceneObject> object = SceneObject::Create("Sticker");
  object->SetPosition(at);
  object->Add<SpriteRenderer>()->SetSprite(picture);
  return object->Add<Sticker>();
}

// Uses the drawing order, so touch priority follows what is drawn on top.
int Sticker::TouchOrder() const { return Get<SpriteRenderer>()->SortingOrder(); }

Ref<Touchable> Sticker::TakeTouch(Vector2 at) {
  if (Distance(at, Owner().Position().XY()) > 0.36f || (attachedToFood_ && !attachedToFood_->IsFree()))
    return nullptr;
  // The food must let go before the parent is cleared and the sticker moves on its own.
  if (attachedToFood_) attachedToFood_->Detach(Owner());
  attachedToFood_ = nullptr;
  Owner().SetParent(nullptr);
  Get<SpriteRenderer>()->SetSortingOrder(1 << 19);
  taken_ = target_ = at;
  held_ = true;
  Game::Play(Sound::Take, 1.4f);
  return this;
}

void Sticker::MoveTouch(Vector2, Vector2 to) { target_ = to; }

void Sticker::EndTouch(Vector2 at) {
  held_ = false;
  // A release within 0.1 of where it was taken counts as a tap and finds no food, so tapping a
  // sticker removes it.
  Ref<Food> food = Distance(taken_, at) < 0.1f ? nullptr : Food::TopAt(at);
  if (!food || !food->IsFree()) return FlyOff();
  // The eased position trails the finger and the size may be near 1.25, so both are settled before
  // attaching.
  Owner().SetPosition(at);
  Owner().SetLocalScale(1);
  food->Attach(Owner(), {});
  attachedToFood_ = food;
  Game::Play(Sound::Place, 1.4f);
}

void Sticker::FlyOff() {
  Flight flight{.picture = Get<SpriteRenderer>()->GetSprite(),
                .speed = {Random::Range(-2.f, 2.f), 4},
                .gravity = 10,
                .seconds = 0.9f,
                .turn = 400};
  Particle::Throw(flight, Owner().Position().XY());
  Destroy(&Owner());
}

void Sticker::Tick() {
  if (!held_) return;
  // Makes the easing independent of frame rate: at 60 frames a second, each frame covers about 34%
  // of the remaining way.
  float share = 1 - std::exp(-25 * Time::DeltaTime());
  Owner().SetPosition(Lerp(Owner().Position(), Vector3(target_), share));
  Owner().SetLocalScale(Lerp(Owner().LocalScale().x, 1.25f, share));
}

Ref<Touchable> StickerBox::TakeTouch(Vector2 at) {
  Vector2 away = at - Owner().Position().XY();
  if (std::abs(away.x) > 0.78f || std::abs(away.y) > 0.62f) return nullptr;
  Ref<Sticker> sticker = Sticker::Make(stickers[next_], at);
  // Goes round the list, which must not be empty. The shown picture drops to nothing and Tick
  // grows the next one in.
  next_ = (next_ + 1) % stickers.size();
  shown->SetLocalScale(0);
  return sticker->TakeTouch(at);
}

void StickerBox::Tick() {
  shown->Get<SpriteRenderer>()->SetSprite(stickers[next_]);
  shown->SetLocalScale(Lerp(shown->LocalScale().x, 1, 1 - std::exp(-9 * Time::DeltaTime())));
}

}  // namespace Rollmira
