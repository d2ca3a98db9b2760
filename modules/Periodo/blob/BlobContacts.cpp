// How the blob meets the room. All of it happens in the middle of a physics step.
#include "engine/core/Random.h"
#include "modules/Periodo/Toy.h"
#include "modules/Periodo/blob/B2DBlob.h"
#include "modules/Periodo/blob/B2DMeshBlob.h"
#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/blob/BlobDrag.h"
#include "modules/Periodo/blob/BlobFaceController.h"
#include "modules/Periodo/blob/BlobIceBlock.h"
#include "modules/Periodo/effects/BlobSplat.h"

using namespace engine;

namespace Periodo {

void BlobController::OnCollisionBegin(int, int other, const Toolkit::B2DCollisionData& contact) {
  // isMerging_ is set while the bounce after an evolution or a return runs, so contacts have no
  // effect until it ends.
  if (!Owner().IsActive() || !currentB2Blob_ || isMerging_) return;
  if (contact.WorldManifold.pointA.SqrLength() < 1e-10f) return;
  const float strength = currentB2Blob_->LastFrameVelocity.Length();
  // Comes before the strength test, so even a very slow touch can stick.
  Stick(other, contact, strength);
  if (strength >= 0.01f) {
    if (SplatController && CollisionTag::IsRoom(other)) SplatController->OnCollsion(contact, strength);
    bounceHits_ = blobDrag_->Draging ? 0 : bounceHits_ + 1;
  }
  // OnStep sets collsionReady_ and Land clears it, so several contacts within one step make a
  // single landing. collsionWait_ then holds off the next for 0.1 seconds, counted down in
  // FollowBody.
  if (collsionReady_ && collsionWait_ <= 0 && !blobDrag_->Draging && CollisionTag::IsRoom(other))
    Land(contact, strength);
}

void BlobController::Stick(int other, const Toolkit::B2DCollisionData& contact, float strength) {
  if (MainDescription->StickyStrength == 0 || !(currentB2Blob_ == b2Blob_.Get())) return;
  if (other == CollisionTag::Blob || other == CollisionTag::BlobTrigger) return;
  b2Blob_->OnStickyHit(contact);
  // Concerns the sound alone; the hit has been passed on by now. The cooldown keeps a blob that
  // touches many times from repeating it.
  if (strength < 0.15f || stickySoundCooldown_ > 0) return;
  AudioManager::Play("elementSticks", Random::Range(0.8f, 1.1f), strength + 0.1f);
  stickySoundCooldown_ = Random::Range(1.0f, 1.8f);
}

void BlobController::Land(const Toolkit::B2DCollisionData& contact, float strength) {
  const Vector2 way = currentB2Blob_->LastFrameVelocity.Normalized();
  const Vector3 at(contact.WorldManifold.pointA);
  OnBlobNormalCollision(strength, way, at);
  if (strength >= 0.05f && currentB2Blob_ == b2IceBlob_.Get()) b2IceBlob_->OnCollsion(contact);
  PlayLanding(strength, way, at);
  if (strength > 0.25f) face_->Hit();
  collsionReady_ = false;
  collsionWait_ = 0.1f;
}

void BlobController::PlayLanding(float strength, const Vector2& way, const Vector3& at) {
  // A strength of 0.35 gives volume 0.5 and pitch 1; up to 0.1 it is silent, and from 0.6 on it
  // stays at volume 1 and pitch 1.2.
  const float volume = Clamp01((strength - 0.1f) * 2), pitch = 0.8f + 0.4f * volume;
  if (currentB2Blob_ == b2Blob_.Get() && strength > 0.05f) {
    AudioManager::Play("elementSoftLands", pitch, volume);
  } else if (currentB2Blob_ == b2MeshBlob_.Get() && strength > 0.01f) {
    // Without a listener for heavy collisions, even a heavy element sounds like a hard one.
    const bool isHeavy = MainDescription->SuperHeavyness != 0 && !OnBlobHeavyCollision.Empty();
    if (isHeavy) OnBlobHeavyCollision(strength * MainDescription->SuperHeavyness, way, at);
    AudioManager::Play(isHeavy ? "elementHeavyLands" : "elementHardLands", pitch, volume);
  }
}

}  // namespace Periodo
