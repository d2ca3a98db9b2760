/*
 * Shows one block by shifting its texture, and lets it sink one unit over ten frames before
 * handing it to the world and going to sleep.
 */
#include "modules/Gizmoro/spare/SingleBlock.h"

#include <algorithm>

#include "engine/render/Renderer.h"
#include "modules/Gizmoro/map/World.h"

using namespace engine;

namespace Gizmoro {

void SingleBlock::SetBlock(const Block& block) {
  block_ = block;
  // Types 1 to 8 have a look, others take the nearest: type 4 is look 3, at corner (0.5, -0.5).
  const int look = std::clamp(block.type - 1, 0, 7);
  const Vector2 corner{0.5f * static_cast<float>(look % 2), -0.25f * static_cast<float>(3 - look / 2)};
  rendererObject->Get<Renderer>()->OwnMaterial().SetTextureOffset("_MainTex", corner);
}

Routine SingleBlock::Sink(int level) {
  constexpr int kSteps = 10, kLanded = 3;
  for (int i = 0; i < kSteps; ++i) {
    Owner().SetPosition(Owner().Position() - Vector3(0, 1.f / kSteps, 0));
    co_await NextFrame();
  }
  block_.type = kLanded;
  World::Instance()->Blocks().addBlockAtPosition(Owner().Position(), block_, level);
  Owner().SetActive(false);
}

}  // namespace Gizmoro
