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
  dropAnim = GetBelow<SpriteAnimsHelper>();
  myRB2D = Get<Rigidbody2D>();
  dropAnim->Play("Drop");
  myRB2D->AddForce(dropAnim->Owner().Up().XY() * -outForce);
  DestroyAfter(&Owner(), kLife);
}

// Its head goes first.
void Drop::OnFrame() {
  Vector2 way = myRB2D->Velocity().Normalized();
  if (way.SqrLength() > 0) dropAnim->Owner().SetRotation(Quaternion::LookRotation({0, 0, 1}, {-way, 0}));
}

void Drop::OnContactBegin(const Contact2D& contact) {
  if (Owner().Destroyed() || !dropAnim) return;
  SceneObject& splash = dropAnim->Owner();
  splash.SetParent(MirelNavigation::SceneObjectUtil::RootTransform());
  dropAnim->Play("Splat");
  SceneObject& hit = contact.other->Owner();
  Ref<Eye> eye = hit.GetBelow<Eye>();
  Ref<Wound> wound = hit.GetBelow<Wound>();
  bool wasLast = (eye && eye->HitMe()) || (wound && wound->HitMe());
  Ref<AudioSource> source = splash.Get<AudioSource>();
  if (source && wasLast) source->SetVolume(lastSoundVolume);
  Ref<AudioClip> sound = wasLast ? lastDropSound : OneOf(dropSounds);
  Say(source, sound);
  DestroyAfter(&splash, std::max(LengthOf(sound), dropAnim->GetLengthSeconds()));
  dropAnim = nullptr;
  Destroy(&Owner());
}

bool Wound::HitMe() {
  if (!std::exchange(firstHit, true)) FirstHitCallback();
  if (curIndex + 1 < Wounds.size()) {
    Wounds[curIndex]->SetActive(false);
    Wounds[++curIndex]->SetActive(true);
    return false;
  }
  if (!CorrectCallback) return false;
  Wounds[curIndex]->SetActive(false);
  Destroy(Get<Collider2D>());
  return CorrectCallback();
}

}  // namespace Critterdoc
