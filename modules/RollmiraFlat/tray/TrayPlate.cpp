/*
 * Keeps a plate's food stacked and makes the plate react to it. A piece that arrives is laid on
 * the plate and shakes it; each tick then collects the food below the plate's object, stacks it
 * anew and eases the plate's size and glow.
 */
#include "modules/RollmiraFlat/tray/TrayPlate.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/RollmiraFlat/game/Game.h"

using namespace engine;

namespace RollmiraFlat {

void TrayPlate::ReceiveFood(Food& food, Vector2 at) {
  food.LieOn(*this, Owner(), at);
  food.Hop(0.7f);
  jelly_.Push(2.5f);
}

// The upper ones lie beside the middle, so that all can be seen.
void TrayPlate::Pile(const std::vector<Ref<Food>>& foods) const {
  constexpr float kRoom = 1.15f;
  for (size_t i = 0; i < foods.size(); ++i) {
    // Odd pieces lean to one side, even ones to the other. Piece 3 lies at x 0.21, y 0.38 and is
    // turned by 21 degrees; the spread stops growing at piece 4, the height at piece 8.
    float level = static_cast<float>(i), side = i % 2 ? 1.f : -1.f, spread = std::min(level, 4.f);
    Vector2 size = foods[i]->Size();
    float scale = std::min(1.f, kRoom / std::max(size.x, size.y * 1.2f));
    foods[i]->RestAt({side * 0.07f * spread, 0.08f + 0.1f * std::min(level, 8.f)}, side * 7 * spread, scale);
  }
}

bool TrayPlate::IsHoveredBy(const Ref<Food>& food) const {
  return food && Distance(food->Owner().Position().XY(), Owner().Position().XY()) < 0.9f;
}

void TrayPlate::Tick() {
  std::vector<Ref<Food>> foods = GetFoods();
  Pile(foods);
  // Only an empty temporal plate shrinks away; the floor of 0.01 below keeps its scale above zero.
  size_ = Lerp(size_, !isTemporal || !foods.empty() ? 1 : 0, Share(10));
  Squash(Owner(), std::max(size_, 0.01f), jelly_.Step());
  glow_ = Lerp(glow_, IsHoveredBy(Food::Held()) ? 1 : 0, Share(12));
  highlight->SetColor(Color(1, 0.9f, 0.45f, glow_ * 0.8f));
  highlight->Owner().SetLocalScale(0.9f + 0.15f * glow_ +
                                   0.03f * static_cast<float>(std::sin(Time::Now() * 7)));
}

}  // namespace RollmiraFlat
