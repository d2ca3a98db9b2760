/*
 * Wears down the ice around a frozen blob and sets the blob free once it is gone. Drags and
 * collisions arrive at the physics body, which passes them to the block as damage. The block turns
 * its remaining hit points into a mesh and a crack value; at zero it waits for the end of the
 * frame, bursts and tells the blob controller. Reset makes it whole again.
 */
#include "modules/Periodo/blob/BlobIceBlock.h"

#include "engine/core/Random.h"
#include "engine/render/Renderer.h"
#include "modules/Periodo/Toy.h"
#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/effects/EffectGroup.h"
#include "modules/Periodo/game/Load.h"
#include "modules/Periodo/sounds/AudioManager.h"

using namespace engine;

namespace Periodo {

void B2DIceBlob::Reset() { Get<BlobIceBlock>()->Reset(); }

void B2DIceBlob::BuildMeshBlob(const Vector3& at) {
  Toolkit::BodyDef def(Toolkit::BodyType::DYNAMIC_BODY);
  def.position = at.XY();
  def.userData = CollisionTag::Blob;
  Toolkit::ShapeDef shape(MaxDensity);
  shape.restitution = 0.1f;
  Build(*CollisionMesh, 1, def, shape);
}

void B2DIceBlob::OnDragged(Vector2 at) {
  Get<BlobIceBlock>()->Hit(Vector3(at), 1);
  B2D::ApplyForceToCenter(centerBody_, {0, 20});
}

void B2DIceBlob::OnCollsion(const Toolkit::B2DCollisionData& contact) {
  const Vector2 at = contact.WorldManifold.pointA;
  // A contact point that is practically the origin is dropped. Other contacts cost half as much as
  // a drag.
  if (at.SqrLength() > 1e-10f) Get<BlobIceBlock>()->Hit(Vector3(at), 0.5f);
}

void BlobIceBlock::Fields(FieldVisitor& f) {
  f("MaxHp", MaxHp), f("iceMeshes", iceMeshes), f("HitEffect", HitEffect), f("DieEffect", DieEffect);
}

void BlobIceBlock::OnCreate() {
  if (Ref<BlobController> blob = BlobController::Instance()) {
    Owner().SetParent(&blob->Owner(), KeepPose::kLocal);
  }
  for (int i = 0; i < 10; ++i) hitEffects_.push_back(Make(HitEffect));
  dieEffect_ = Make(DieEffect);
  Reset();
  for (const char* sound : {"iceCrack1", "iceCrack2", "iceCrack3", "iceCrack4", "iceBreak"})
    AudioManager::PreLoad(sound);
}

void BlobIceBlock::Reset() {
  Ref<MeshRenderer> renderer = Get<MeshRenderer>();
  // The list of meshes must not be empty: its first entry is the whole block.
  renderer->SetSharedMesh(iceMeshes.front());
  renderer->SetEnabled(true);
  renderer->OwnMaterial().SetFloat("_Cracks", 0);
  hp_ = MaxHp;
}

void BlobIceBlock::Hit(const Vector3& at, float damage) {
  hp_ = std::max(hp_ - damage, 0.0f);
  const int last = static_cast<int>(iceMeshes.size()) - 1;
  // With five meshes and 7 of 10 points left, 2.8 rounds to 3, so mesh 4 - 3 = 1 is shown. At zero
  // points it is the last one.
  const int whole = RoundToInt(hp_ / MaxHp * static_cast<float>(last));
  Get<MeshRenderer>()->SetSharedMesh(iceMeshes[static_cast<size_t>(last - whole)]);
  Get<MeshRenderer>()->OwnMaterial().SetFloat("_Cracks", static_cast<float>(last - whole));
  if (hp_ > 0) {
    AudioManager::Play("iceCrack" + std::to_string(Random::Range(1, 5)), Random::Range(0.8f, 1.2f));
  } else {
    StartRoutine(UnfrezzNextFrame());
    AudioManager::Play("iceBreak");
  }
  // The effects take turns, so quick hits do not restart the one that is still playing.
  nextHitEffect_ = (nextHitEffect_ + 1) % hitEffects_.size();
  PlayAt(hitEffects_[nextHitEffect_], {at.x, at.y, Owner().Position().z + 0.2f});
}

Routine BlobIceBlock::UnfrezzNextFrame() {
  // Hit can be called from a collision, so the blob is changed after the frame and not in the
  // middle of it.
  co_await EndOfFrame();
  Burst();
  BlobController::Instance()->Unfrezz();
}

void BlobIceBlock::Burst() {
  PlayAt(dieEffect_, Owner().Position());
  Get<MeshRenderer>()->SetEnabled(false);
}

}  // namespace Periodo
