/*
 * Leaves fading stains where the blob hits something, using two sets of objects that are made once
 * and reused in turns. A contact reaches the controller, which takes the next hidden splat, lays
 * it on the surface, fills in its public fields and only then switches it on. That switch starts
 * the splat's own life, which ends when it switches itself off. The controller's stock of splats
 * is finite, and it switches itself off when that runs out.
 */
#include "modules/Periodo/effects/BlobSplat.h"

#include "engine/animation/Easing.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Periodo/game/Load.h"
#include "modules/Periodo/sounds/AudioManager.h"

using namespace engine;

namespace Periodo {

void BlobSplat::Fields(FieldVisitor& f) {
  f("SplatPictures", SplatPictures), f("MaxLifeTime", MaxLifeTime), f("Wet", Wet);
}

void BlobSplat::OnEnable() {
  const size_t count = SplatPictures.size();
  // Steps past the last picture by less than a full round, so that none comes twice in a row: with
  // 4 pictures and last_ at 2, a roll of 0 to 2 leads to 3, 0 or 1.
  if (count > 1)
    last_ = (last_ + 1 + static_cast<size_t>(Random::Range(0, static_cast<int>(count) - 1))) % count;
  if (count) Get<Renderer>()->OwnMaterial().SetMainTexture(SplatPictures[last_]);
  orgSize_ = Random::Range(1.0f, 1.2f + Size * 0.8f);
  size_ = orgSize_ * 0.6f;
  life_ = MaxLifeTime;
  Show(1);
}

void BlobSplat::LieOn(const Vector3& at, const Vector3& out) {
  static constexpr float kAbove = 0.04f;
  Owner().SetPosition(at + out * kAbove);
  Owner().SetRotation(Quaternion::FromTo({0, 0, -1}, out));
}

void BlobSplat::Show(float alpha) {
  Get<Renderer>()->OwnMaterial().SetMainColor(color.WithAlpha(alpha * 0.9f));
  Owner().SetLocalScale({size_, size_, 1});
}

void BlobSplat::OnFrame() {
  life_ -= Time::DeltaTime();
  if (life_ < 0) return Owner().SetActive(false);
  const float left = EaseOut(Easing::kExponential, life_ / MaxLifeTime);
  // A wet splat shrinks to half of orgSize_ as it dries. A dry one closes a fifth of the gap each
  // frame, from 0.6 of orgSize_ to 0.68, then 0.744.
  size_ = Wet ? (left * 0.5f + 0.5f) * orgSize_ : size_ + (orgSize_ - size_) * 0.2f;
  Show(left);
}

void SplatPool::Fill(const Ref<SceneObject>& original, int count) {
  for (int i = 0; i < count; ++i) {
    Ref<SceneObject> object = Make(original);
    object->SetName(original->Name() + "_" + std::to_string(i));
    object->SetActive(false);
    splats_.push_back(object->Get<BlobSplat>());
  }
}
Ref<BlobSplat> SplatPool::Next() {
  next_ = (next_ + 1) % splats_.size();
  // The oldest splat may still be showing. Hiding it first makes the caller's SetActive(true) run
  // OnEnable again.
  splats_[next_]->Owner().SetActive(false);
  return splats_[next_];
}

void BlobSplatController::Fields(FieldVisitor& f) {
  f("Splat", Splat), f("SplatEffect", SplatEffect), f("LifeSplats", LifeSplats), f("SplatAmmo", SplatAmmo);
}

void BlobSplatController::OnCreate() {
  Ref<BlobController> blob = BlobController::Instance();
  if (blob->MainDescription->ShapeType == BlobShapeType::MESH) {
    sweat_ = Make("Blob/BlobSweat.template", &blob->Owner());
    LifeSplats /= 2;
  }
  splatPool_.Fill(Splat, SplatAmmo);
  for (int i = 0; i < SplatAmmo; ++i) splatEffectPool_.push_back(Make(SplatEffect)->Get<ParticleSystem>());
  life_ = LifeSplats;
  AudioManager::PreLoad("elementSmudges1");
  AudioManager::PreLoad("elementSmudges2");
}

void BlobSplatController::OnFrame() {
  smudgeSoundCooldown_ = std::max(0.0f, smudgeSoundCooldown_ - Time::DeltaTime());
  effectLock_ = std::max(0.0f, effectLock_ - Time::DeltaTime());
}

void BlobSplatController::OnCollsion(const Toolkit::B2DCollisionData& contact, float force) {
  const Vector2 at = contact.WorldManifold.pointA;
  if (dead_ || drawnInFrame_ == Time::FrameCount() || at.SqrLength() < 1e-10f) return;
  // With a stock of 400, 399 contacts leave a splat and the 400th ends it.
  if (--life_ <= 0) {
    dead_ = true;
    if (sweat_) sweat_->Get<ParticleSystem>()->Stop();
    return Owner().SetActive(false);
  }
  Ref<BlobController> blob = BlobController::Instance();
  Ref<BlobSplat> splat = splatPool_.Next();
  const Vector2 normal = contact.WorldManifold.normal;
  // The contact normal is turned to the blob's side: with the blob above and a normal of (0, -1)
  // the product is negative, so the splat faces (0, 1).
  const bool isOut = Dot(normal, blob->Position().XY() - at) > 0;
  splat->LieOn(Vector3(at), Vector3(isOut ? normal : normal * -1.0f));
  splat->color = blob->BlobColor;
  splat->Size = force;
  splat->Wet = blob->MainDescription->Wet;
  splat->Owner().SetActive(true);
  drawnInFrame_ = Time::FrameCount();
  if (force > 0.1f && effectLock_ <= 0) Burst(at);
  if (smudgeSoundCooldown_ > 0) return;
  AudioManager::Play(Random::Range(0, 2) ? "elementSmudges1" : "elementSmudges2", Random::Range(0.8f, 1.1f));
  smudgeSoundCooldown_ = Random::Range(0.2f, 0.5f);
}

void BlobSplatController::Burst(const Vector2& at) {
  nextEffect_ = (nextEffect_ + 1) % splatEffectPool_.size();
  ParticleSystem& burst = *splatEffectPool_[nextEffect_];
  burst.main.startColor = BlobController::Instance()->BlobColor;
  burst.Owner().SetPosition(Vector3(at));
  burst.Stop();
  burst.Play();
  effectLock_ = 0.1f;
}

}  // namespace Periodo
