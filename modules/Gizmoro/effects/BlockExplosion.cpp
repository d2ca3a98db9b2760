/*
 * Bursts a smashed block into 27 small pieces that fly apart, fall and shrink. Explode plays the
 * sound, notes the time for JustNow and takes an object from the pool; Burst resets its pieces,
 * and OnFrame moves them until the object goes back.
 */
#include "modules/Gizmoro/effects/BlockExplosion.h"

#include "engine/core/Fields.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Gizmoro/effects/PaintSplatter.h"
#include "modules/Gizmoro/game/ObjectPool.h"
#include "modules/Gizmoro/map/World.h"
#include "modules/Gizmoro/sounds/Sounds.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Gizmoro {

constexpr float kShard = 0.3f;  // of a block

// Lies in the past, so that JustNow reports no burst before the first one.
static Toolkit::PerVisit<double> lastExplosion{-100};
bool BlockExplosion::JustNow(float seconds) {
  // The second test drops a stamp that lies ahead of the clock: its negative difference would pass
  // as recent.
  return Time::Now() - lastExplosion < seconds && Time::Now() >= lastExplosion;
}

void BlockExplosion::OnCreate() {
  for (float x : {-kShard, 0.f, kShard})
    for (float y : {0.05f, 0.35f, 0.65f})
      for (float z : {-kShard, 0.f, kShard})
        shards_.push_back({Instantiate(shard, &Owner()), {x, y, z}, {}, {}});
}

void BlockExplosion::Explode(const Vector3& place, const Block& block) {
  if (!block.type) return;
  static int blockSoundIndex = 0;
  blockSoundIndex = (blockSoundIndex + 1) % 3;
  AudioManager::Play("blockBreak" + std::to_string(blockSoundIndex));
  lastExplosion = Time::Now();
  Ref<SceneObject> object = ObjectPool::Instance()->GetObjectForType("ShatteredBlock");
  object->SetPosition(place);
  // Type 0 is an empty block, so type 1 has colour 0.
  Color color = World::Instance()->colorForBlockType(block.type - 1);
  object->Get<BlockExplosion>()->Burst(color);
  PaintSplatter::Play("BlockDust", place + Vector3(0, 1, 0), color);
}

void BlockExplosion::Burst(const Color& color) {
  PropertyBlock paint;
  paint.SetColor("_Color", color);
  scale_ = 1;
  for (Shard& one : shards_) {
    one.object->SetLocalPosition(one.home);
    one.object->SetLocalRotation(Quaternion());
    one.object->Get<Renderer>()->SetPropertyBlock(paint);
    // Outward from a point 0.2 above the lower side. The piece at (0.3, 0.65, 0.3) gets (2.7,
    // 4.05, 2.7), then 3 more upward, before the random part.
    Vector3 out = Vector3(one.home.x, one.home.y - 0.2f, one.home.z) * 9 + Random::InsideSphere() * 2;
    one.velocity = out + Vector3(0, 3, 0);
    one.spin = Random::InsideSphere() * 500;
  }
}

void BlockExplosion::OnFrame() {
  float seconds = Time::DeltaTime();
  scale_ -= seconds;
  // The scale loses 1 a second, so a burst lasts about 0.99 seconds.
  if (scale_ <= 0.01f) return ObjectPool::Instance()->PoolObject(Owner());
  for (Shard& one : shards_) {
    one.velocity.y -= 18 * seconds;
    one.object->Translate(one.velocity * seconds, true);
    one.object->Rotate(one.spin * seconds);
    one.object->SetLocalScale(kShard * scale_);
  }
}

}  // namespace Gizmoro
