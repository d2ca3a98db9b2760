#include "modules/Rollmira/stations/SlicingTool.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Particle.h"
#include "modules/Rollmira/stations/Station.h"

using namespace engine;

namespace Rollmira {

static constexpr float kStep = 0.08f;       // a fast finger doesn't jump over food
static constexpr Vector2 kBlade{0, 0.95f};  // from the knife's middle to its tip

void SlicingTool::Setup() { home_ = target_ = Owner().LocalPosition().XY(); }

Ref<Touchable> SlicingTool::TakeTouch(Vector2 at) {
  Vector2 away = at - Owner().Position().XY();
  bool onKnife = std::abs(away.x) < 0.5f && std::abs(away.y) < 1.3f;
  if (!onKnife && !board->IsAt(at)) return nullptr;
  held_ = true;
  started_.clear();
  Get<SpriteRenderer>()->SetSortingOrder(1 << 19);
  return this;
}

void SlicingTool::MoveTouch(Vector2 from, Vector2 to) {
  target_ = board->Owner().InverseTransformPoint(to - kBlade).XY();
  int steps = 1 + static_cast<int>(Distance(from, to) / kStep);
  for (int i = 0; i < steps; ++i)
    Pass(Lerp(from, to, static_cast<float>(i) / steps), Lerp(from, to, static_cast<float>(i + 1) / steps));
}

void SlicingTool::Pass(Vector2 from, Vector2 to) {
  for (const Ref<Food>& food : board->GetAllBelow<Food>()) {
    auto entry =
        std::find_if(started_.begin(), started_.end(), [&](const Started& one) { return one.food == food; });
    bool inside = food->Covers(to);
    if (inside == (entry != started_.end())) continue;
    if (inside) {
      started_.push_back({food, from});
    } else {
      Vector2 start = entry->at;
      started_.erase(entry);
      Slice(*food, start, to);
    }
  }
}

void SlicingTool::Slice(Food& food, Vector2 from, Vector2 to) {
  if (Distance(from, to) < 0.2f || !food.CutInTwo(from, to)) return;
  Game::Play(Sound::Cut, Random::Range(0.9f, 1.2f));
  for (int i = 0; i < 7; ++i) {
    Flight flight{.picture = crumb,
                  .color = Color(1, 0.95f, 0.82f),
                  .speed = {Random::Range(-2.f, 2.f), Random::Range(1.f, 3.5f)},
                  .gravity = 12,
                  .seconds = 0.45f,
                  .toSize = 0.4f,
                  .turn = 400};
    Particle::Throw(flight, Lerp(from, to, Random::Value()));
  }
}

void SlicingTool::EndTouch(Vector2) {
  held_ = false;
  target_ = home_;
  Get<SpriteRenderer>()->SetSortingOrder(24);
}

void SlicingTool::Tick() {
  float share = 1 - std::exp(-(held_ ? 40.f : 10.f) * Time::DeltaTime());
  Owner().SetLocalPosition(Lerp(Owner().LocalPosition(), Vector3(target_), share));
}

}  // namespace Rollmira
