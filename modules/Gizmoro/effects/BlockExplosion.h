#pragma once
// A smashed block: its pieces fly apart and shrink away.
#include <vector>

#include "engine/scene/Component.h"
#include "modules/Gizmoro/map/VoxelChunks.h"

namespace Gizmoro {

class BlockExplosion : public engine::Component {
 public:
  // Nothing for an empty block. The place is the middle of its lower side.
  static void Explode(const engine::Vector3& place, const Block& block);
  // A photo isn't taken while blocks burst.
  static bool JustNow(float seconds);
  void OnFrame() override;

 private:
  struct Shard {
    engine::Ref<engine::SceneObject> object;
    engine::Vector3 velocity, spin;
  };
  std::vector<Shard> shards_;
  float scale_ = 1;
};

}  // namespace Gizmoro
