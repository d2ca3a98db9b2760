#include "modules/Gizmoro/effects/BlockExplosion.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "framework/mirelnavigation/SceneObjectUtil.h"
#include "modules/Gizmoro/effects/CraneBlock.h"
#include "modules/Gizmoro/map/Sounds.h"

using namespace engine;

namespace Gizmoro {

static double lastExplosion = -100;
bool BlockExplosion::JustNow(float seconds) {
  return Time::Now() - lastExplosion < seconds && Time::Now() >= lastExplosion;
}

void BlockExplosion::Explode(const Vector3& place, const Block& block) {
  if (!block.type) return;
  static int sound = 0;
  sound = (sound + 1) % 3;
  Sounds::Play("blockBreak" + std::to_string(sound));
  lastExplosion = Time::Now();
  Ref<SceneObject> object = MirelNavigation::SceneObjectUtil::CreateGameObject("ShatteredBlock");
  object->SetPosition(place);
  Ref<BlockExplosion> explosion = object->Add<BlockExplosion>();
  for (float x : {-0.3f, 0.f, 0.3f})
    for (float y : {0.05f, 0.35f, 0.65f})
      for (float z : {-0.3f, 0.f, 0.3f}) {
        Ref<SceneObject> shard = CraneBlock::MakeModel(block.type, false, *object);
        shard->SetLocalPosition({x, y, z});
        shard->SetLocalScale(0.3f);
        Vector3 out = Vector3(x, y - 0.2f, z) * 9 + Random::InsideSphere() * 2;
        explosion->shards_.push_back({shard, out + Vector3(0, 3, 0), Random::InsideSphere() * 500});
      }
}

void BlockExplosion::OnFrame() {
  float seconds = Time::DeltaTime();
  scale_ -= seconds;
  if (scale_ <= 0.01f) return Destroy(&Owner());
  for (Shard& shard : shards_) {
    shard.velocity.y -= 18 * seconds;
    shard.object->Translate(shard.velocity * seconds, true);
    shard.object->Rotate(shard.spin * seconds);
    shard.object->SetLocalScale(0.3f * scale_);
  }
}

}  // namespace Gizmoro
