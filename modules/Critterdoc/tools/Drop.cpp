/*
 * A drop falls, turns its sprite along the fall and bursts on the first thing it touches. The
 * splash outlives the drop, and an eye or a wound that was hit answers whether it was the last
 * one, which picks the sound.
 */
#include "modules/Critterdoc/tools/Drop.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "framework/play/navigation/SceneObjectUtil.h"
#include "modules/Critterdoc/tools/Eye.h"

using namespace engine;

namespace Critterdoc {

void Drop::Fields(FieldVisitor& f) {
  f("outForce", outForce), f("lastSoundVolume", lastSoundVolume), f("dropSounds", dropSounds),
      f("lastDropSound", lastDropSound);
}

void Drop::OnStart() {
  constexpr float kLife = 6;
  dropAnim_ = GetBelow<SpriteAnimsHelper>();
  myRB2D_ = Get<Rigidbody2D>();
  dropAnim_->Play("Drop");
  myRB2D_->AddForce(dropAnim_->Owner().Up().XY() * -outForce);
  DestroyAfter(&Owner(), kLife);
}

// Its head goes first.
void Drop::OnFrame() {
  Vector2 way = myRB2D_->Velocity().Normalized();
  if (way.SqrLength() > 0) dropAnim_->Owner().SetRotation(Quaternion::LookRotation({0, 0, 1}, {-way, 0}));
}

void Drop::OnContactBegin(const Contact2D& contact) {
  // One drop counts once: dropAnim_ is empty after the first contact, so a second one is passed
  // over.
  if (Owner().Destroyed() || !dropAnim_) return;
  SceneObject& splash = dropAnim_->Owner();
  // Taken out of the drop, which is destroyed below and would take the splash along.
  splash.SetParent(MirelNavigation::SceneObjectUtil::RootTransform());
  dropAnim_->Play("Splat");
  SceneObject& hit = contact.other->Owner();
  Ref<Eye> eye = hit.GetBelow<Eye>();
  Ref<Wound> wound = hit.GetBelow<Wound>();
  bool wasLast = (eye && eye->HitMe()) || (wound && wound->HitMe());
  Ref<AudioSource> source = splash.Get<AudioSource>();
  if (source && wasLast) source->SetVolume(lastSoundVolume);
  Ref<AudioClip> sound = wasLast ? lastDropSound : OneOf(dropSounds);
  Say(source, sound);
  DestroyAfter(&splash, std::max(LengthOf(sound), dropAnim_->GetLengthSeconds()));
  dropAnim_ = nullptr;
  Destroy(&Owner());
}

// With three stages the first two drops each show the next one and give false; the third closes
// the wound and gives what CorrectCallback answers. Without a CorrectCallback the last stage
// stays.
bool Wound::HitMe() {
  if (!std::exchange(firstHit_, true)) FirstHitCallback();
  if (curIndex_ + 1 < Wounds.size()) {
    Wounds[curIndex_]->SetActive(false);
    Wounds[++curIndex_]->SetActive(true);
    return false;
  }
  if (!CorrectCallback) return false;
  Wounds[curIndex_]->SetActive(false);
  Destroy(Get<Collider2D>());
  return CorrectCallback();
}

}  // namespace Critterdoc
