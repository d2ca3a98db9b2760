#pragma once
// A smashed block: its pieces fly apart and shrink away.
#include <vector>

#include "engine/render/Renderer.h"
#include "modules/Gizmoro/map/VoxelChunks.h"

namespace Gizmoro {

class BlockExplosion : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("shard", shard); }
  void OnCreate() override;
  void OnFrame() override;
  // Nothing for an empty block. The place is the middle of its lower side.
  static void Explode(const engine::Vector3& place, const Block& block);
  // Photos wait until the blocks have burst, and so does the way out.
  static bool JustNow(float seconds);

 private:
  void Burst(const engine::Color& color);
  struct Shard {
    engine::Ref<engine::SceneObject> object;
    engine::Vector3 home, velocity, spin;
  };
  engine::Ref<engine::SceneObject> shard;
  std::vector<Shard> shards_;
  float scale_ = 0;
};

}  // namespace Gizmoro
