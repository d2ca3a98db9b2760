/*
 * Brings a pooled block to its cell and then writes it into the world. Fall and Slide are two ways
 * there: both get their target from Appear, which also starts the animation, and both end in Land,
 * which waits for that animation, adds the block and gives the object back.
 */
#include "modules/Gizmoro/effects/CraneBlock.h"

#include <cmath>

#include "engine/animation/Animation.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Gizmoro/game/ObjectPool.h"
#include "modules/Gizmoro/map/World.h"

using namespace engine;

namespace Gizmoro {

constexpr const char* kCreate = "BlockManCreateBlock";

Ref<CraneBlock> CraneBlock::Take(const Vector3& place, int type, int height, SceneObject* parent) {
  Ref<SceneObject> object = ObjectPool::Instance()->GetObjectForType("CraneBlock");
  if (parent) object->SetParent(parent, KeepPose::kLocal);
  object->SetPosition(place);
  object->SetLocalRotation(Quaternion());
  object->SetLocalScale(1);
  Ref<CraneBlock> taken = object->Get<CraneBlock>();
  // Must come before SetBlock, because the mesh is built differently at level 0.
  taken->height = height;
  Block block;
  block.type = static_cast<uint8_t>(type);
  taken->SetBlock(block);
  return taken;
}

void CraneBlock::GiveBack() {
  ObjectPool::Instance()->PoolObject(Owner());
  // Slide hides the block with this scale, so the next user of the object needs it back at 1.
  blockParent->Owner().SetLocalScale(1);
}

void CraneBlock::SetBlock(const Block& block) {
  block_ = block;
  MatchTextureToBlockType();
}
void CraneBlock::MatchTextureToBlockType() {
  BlockHelper helper(blockRenderer->OwnMesh());
  helper.AddBlock({0, 0, 0}, block_.type, height == 0);
  helper.Finish();
}

Vector3 CraneBlock::Appear() {
  Owner().SetLocalScale(1);
  blockParent->Rewind(kCreate);
  blockParent->Play(kCreate);
  const Vector3 corner = World::Instance()->Blocks().blockCoordinatesForWorldPosition(Owner().Position());
  // The middle of the cell's lower side: a corner at x 3 gives 3.5, while y is the level itself.
  return {corner.x + 0.5f, static_cast<float>(height), corner.z + 0.5f};
}

Routine CraneBlock::Fall() {
  constexpr float kNear = 0.02f, kDegrees = 10;
  const Vector3 target = Appear();
  // Down to a quarter turn: 100 degrees give 90, and 80 give 0.
  float yaw = std::floor(Owner().EulerAngles().y / 90) * 90;
  while ((Owner().Position() - target).Length() > kNear) {
    // A share of what is left, a twelfth at 60 frames a second, so it only nears the target and
    // kNear has to end the loop.
    Owner().SetPosition(Lerp(Owner().Position(), target, Clamp01(5 * Time::DeltaTime())));
    Owner().SetEulerAngles({0, MoveTowardsAngle(Owner().EulerAngles().y, yaw, kDegrees), 0});
    co_await EndOfFrame();
  }
  co_await Land();
}

Routine CraneBlock::Slide() {
  constexpr float kWait = 0.05f, kSlide = 0.15f;
  blockParent->Owner().SetLocalScale(0);
  co_await Seconds(kWait);
  const Vector3 target = Appear(), start{Owner().Position().x, target.y, Owner().Position().z};
  for (float time = 0; time < kSlide; time += Time::DeltaTime()) {
    Owner().SetPosition(Lerp(start, target, time / kSlide));
    co_await EndOfFrame();
  }
  // The loop ends before the share reaches 1, so the last bit is set here.
  Owner().SetPosition(target);
  co_await Land();
}

Routine CraneBlock::Land() {
  while (blockParent->IsPlaying(kCreate)) co_await EndOfFrame();
  Block landed;
  landed.type = static_cast<uint8_t>(World::Instance()->CurrentColor() + 1);
  World::Instance()->Blocks().addBlockAtPosition(Owner().Position(), landed, height);
  GiveBack();
}

}  // namespace Gizmoro
