/*
 * Changes the plate to the next picture when the pile is tapped, while the station takes food. The
 * touch only moves the index and shrinks the pile; the tick then shows the pictures and lets it
 * grow back.
 */
#include "modules/Rollmira/stations/PlateSwitching.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/game/Game.h"

using namespace engine;

namespace Rollmira {

void PlateSwitching::Fields(FieldVisitor& f) {
  f("station", station), f("plate", plate), f("pile", pile), f("presentationPlates", presentationPlates);
}

Ref<Touchable> PlateSwitching::TakeTouch(Vector2 at) {
  Vector2 away = at - Owner().Position().XY();
  if (std::abs(away.x) > 0.75f || std::abs(away.y) > 0.6f || !station->TakesFood()) return nullptr;
  // Wraps round, from 2 to 0 with three pictures. The list must not be empty.
  selected_ = (selected_ + 1) % presentationPlates.size();
  scale_ = 0.7f;
  for (const Ref<Food>& food : station->GetFoods()) food->Jump();
  Game::Play(Sound::Place, 1.4f);
  return this;
}

void PlateSwitching::Tick() {
  scale_ = Lerp(scale_, 1, 1 - std::exp(-9 * Time::DeltaTime()));
  Owner().SetLocalScale(scale_);
  plate->SetSprite(presentationPlates[selected_]);
  // The pile begins with the plate that comes next: with 1 of three selected, it shows 2, 0, 1.
  for (size_t i = 0; i < pile.size(); ++i)
    pile[i]->SetSprite(presentationPlates[(selected_ + 1 + i) % presentationPlates.size()]);
}

}  // namespace Rollmira
