/*
 * Takes food dropped at its mouth and, after a short munching, lays a reshaped one on the tray.
 * ReceiveFood creates the new food at once but hidden, and the Shape routine reveals it; the dial
 * chooses the shape for later food, and Tick animates the body, dial and eyes.
 */
#include "modules/Rollmira/stations/ShapeMachine.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/game/Game.h"

using namespace engine;

namespace Rollmira {

void ShapeMachine::Fields(FieldVisitor& f) {
  Station::Fields(f);
  f("shapes", shapes), f("body", body), f("mouth", mouth), f("tray", tray), f("dial", dial),
      f("shown", shown), f("pupils", pupils);
}

void ShapeMachine::PutOnTray(Food& food) {
  food.LieOn(*this, Owner(), tray->Position().XY() + Random::InsideCircle() * 0.3f);
}

void ShapeMachine::ReceiveFood(Food& food, Vector2 at) {
  if (Distance(at, mouth->Position().XY()) > 1.3f) return PutOnTray(food);
  // The shape is fixed at the drop, so turning the dial during the munching doesn't change this
  // food.
  Ref<Food> shaped = food.Reshaped(shapes[selected_], mouth->Position().XY());
  shaped->Owner().SetActive(false);
  food.FlyTo(mouth->Position().XY());
  StartRoutine(Shape(shaped));
}

Routine ShapeMachine::Shape(Ref<Food> shaped) {
  // A count, not a flag: with two foods inside, the body goes on shaking until the second is done.
  ++working_;
  for (int i = 0; i < 4; ++i) {
    Game::Play(Sound::Munch, 0.8f + 0.1f * static_cast<float>(i));
    // Four rounds of 0.22 make 0.88 seconds before the food appears.
    co_await Seconds(0.22f);
  }
  --working_;
  shaped->Owner().SetActive(true);
  shaped->Owner().SetPosition(mouth->Position());
  PutOnTray(*shaped);
  Game::Play(Sound::Rolled);
}

Ref<Touchable> ShapeMachine::TakeTouch(Vector2 at) {
  if (Distance(at, dial->Position().XY()) > 0.75f) return nullptr;
  selected_ = (selected_ + 1) % shapes.size();
  dial->SetLocalScale(0.75f);
  Game::Play(Sound::Take);
  return this;
}

void ShapeMachine::Tick() {
  float share = 1 - std::exp(-10 * Time::DeltaTime());
  shown->SetSprite(shapes[selected_]);
  dial->SetLocalScale(Lerp(dial->LocalScale().x, 1, share));
  float shake = working_ > 0 ? 0.035f * static_cast<float>(std::sin(Time::Now() * 60)) : 0;
  body->SetLocalPosition({0.4f + shake, -std::abs(shake)});
  for (const Ref<SceneObject>& pupil : pupils) {
    // Only the direction to the finger matters; normalizing keeps the pupil's goal 0.16 from its
    // centre however far away the finger is.
    Vector2 way = Game::Instance()->Finger() - pupil->Parent()->Position().XY();
    pupil->SetLocalPosition(Lerp(pupil->LocalPosition(), Vector3(way.Normalized() * 0.16f), share));
  }
}

}  // namespace Rollmira
