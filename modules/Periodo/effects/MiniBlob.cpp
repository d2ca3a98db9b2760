/*
 * Takes the blown-up blob from its pieces back to the whole. The controller throws out a ring of
 * pieces that hop about until one is dragged; smaller ones are then drawn to it, and pieces that
 * come close enough merge, the smaller into the bigger. When one is left it plays a short ending
 * and is destroyed, and the blob resumes at its place. Size sets the real scale and the physics
 * shapes, while meshScale_ and jumpScale_ only stretch the picture through the material.
 */
#include "modules/Periodo/effects/MiniBlob.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Periodo/Toy.h"
#include "modules/Periodo/blob/BlobFaceController.h"
#include "modules/Periodo/cameras/LabCamera.h"
#include "modules/Periodo/effects/BlobShake.h"
#include "modules/Periodo/game/Load.h"
#include "modules/Periodo/sounds/BlobVoice.h"

using namespace engine;
using namespace Toolkit;

namespace Periodo {

// --- Faces

void MiniBlobFace::OnCreate() {
  orgPos_ = Owner().LocalPosition();
  if (Eyes) eyesOrgPos_ = Eyes->LocalPosition();
  blinkTime_ = Random::Range(2.0f, 10.0f);
  RoradeVoriz::Instance()->AddTouchDelegate({this, &MiniBlobFace::OnTouch}, TouchPriority::Watching);
}

void MiniBlobFace::OnTouch(const TouchList& touches) {
  for (const STTouch* touch : touches) {
    if (touch->State != STTouchState::Hold) continue;
    touchPos_ = touch->ScreenPositionAtDepthOnPlane(0);
    countDown_ = 0;
  }
}

void MiniBlobFace::OnFrame() {
  if (isFinalBlinking_) return;
  blinkTime_ -= Time::DeltaTime();
  if (blinkTime_ < 0) {
    StartRoutine(Blink());
    blinkTime_ = Random::Range(2.0f, 10.0f);
  }
  // Counts frames since the last held touch: the face looks at it for 119 frames, then drifts back
  // to rest. The count starts at 9999, so the face looks at nothing before the first touch.
  const bool looks = ++countDown_ < 120;
  const Vector3 way = Owner().InverseTransformDirection((touchPos_ - Owner().Position()).Normalized());
  const Vector2 lean = looks ? way.XY() : Vector2();
  Owner().SetLocalPosition(Lerp(Owner().LocalPosition(), orgPos_ + Vector3(lean * 0.1f), 0.1f));
  if (Eyes) Eyes->SetLocalPosition(Lerp(Eyes->LocalPosition(), eyesOrgPos_ + Vector3(lean * 0.05f), 0.1f));
}

void MiniBlobFace::SetBlinkSize(float amount) {
  const Vector3 scale = Owner().LocalScale();
  // The height is taken from the width, because Grow changes the face's scale; an amount of 1 thus
  // restores the full height at whatever size it has.
  Owner().SetLocalScale({scale.x, scale.x * amount, scale.z});
}
Routine MiniBlobFace::Blink() {
  SetBlinkSize(0.2f);
  co_await Seconds(0.12f);
  SetBlinkSize(1);
}

void MiniBlobFace::StartFinalBlink() {
  isFinalBlinking_ = true;
  // A Blink still waiting would otherwise restore the full height in the middle of the ending.
  StopAllRoutines();
  StartRoutine(FinalBlink());
}
// Shakes ever faster, sinks, and shuts its eyes.
Routine MiniBlobFace::FinalBlink() {
  float interval = 0.15f, side = 1;
  for (float t = 0; t < 3; side = -side) {
    t += interval;
    Owner().SetLocalPosition(orgPos_ + Vector3(0.07f * side, -0.3f * t));
    // Each wait is 0.01 shorter, down to 0.04, so from about the sixth turn on the face stays
    // flat.
    interval = std::max(interval - 0.01f, 0.04f);
    if (interval <= 0.09f) SetBlinkSize(0.15f);
    co_await Seconds(interval);
  }
}

// --- Small blobs

void MiniBlob::Fields(FieldVisitor& f) {
  f("FaceTemplates", FaceTemplates), f("BlobGasFaceMaterial", BlobGasFaceMaterial);
}

void MiniBlob::Setup(const BlobDescription& element, float baseSize, const Vector3& at, Vector2 velocity) {
  Ref<ToyDrag> drag = Get<ToyDrag>();
  drag->OnToyDrag.Add(this, &MiniBlob::OnToyDrag);
  drag->OnToyStopDrag.Add(this, &MiniBlob::OnToyStopDrag);
  voice_ = BlobVoice::Instance();  // there only until the whole blob is out of sight
  Size = baseSize;
  StopRot = element.ShapeType == BlobShapeType::BLOB;
  // Gas pieces still go through Hop for the sound and the stretch, but get no impulse.
  UseJump = element.ShapeType != BlobShapeType::GAS;
  jumpTime_ = Random::Range(1.0f, 3.0f);
  Owner().SetLocalScale(Size);
  Owner().SetPosition(at);
  Material& material = Get<Renderer>()->OwnMaterial();
  const Color color = element.ShapeType == BlobShapeType::GAS ? element.GasColor : element.BlobColor;
  material.SetColor("_MainColor", color);
  if (element.Texture) material.SetTexture("_MainTexture", element.Texture);
  if (!FaceTemplates.empty()) {
    const int face = Random::Range(0, static_cast<int>(FaceTemplates.size()));
    blobFace_ = Instantiate(FaceTemplates[static_cast<size_t>(face)].Get(), &Owner())->Get<MiniBlobFace>();
    if (element.ShapeType == BlobShapeType::GAS) GiveMaterial(*blobFace_, BlobGasFaceMaterial);
  }
  const BodyHandle body = drag->Body();
  B2D::SetLinearVelocity(body, velocity);
  B2D::SetGravityScale(body, 1);
}

void MiniBlob::OnDestroy() {
  // The camera would otherwise keep a destroyed piece as its target.
  if (LabCamera::Instance() && LabCamera::Instance()->Target() == &Owner())
    LabCamera::Instance()->SetTarget(nullptr);
}

void MiniBlob::OnToyDrag() {
  if (LabCamera::Instance()) LabCamera::Instance()->SetTarget(&Owner());
  TargetBlob = {};
  IsDraged = true;
}

// Adds a pull of 0.5 a frame toward the target, but only while that one is dragged. Beyond 5 units
// the target is dropped, though this frame still counts as following. MergeAround sets the target
// again each frame, so the pull returns once the piece is near enough.
bool MiniBlob::FollowTarget() {
  if (!TargetBlob || !TargetBlob->IsDraged) {
    TargetBlob = {};
    return false;
  }
  const Vector3 way = TargetBlob->Owner().Position() - Owner().Position();
  const BodyHandle body = Get<ToyDrag>()->Body();
  if (way.Length() > 5)
    TargetBlob = {};
  else
    B2D::SetLinearVelocity(body, B2D::GetLinearVelocity(body) + way.XY().Normalized() * 0.5f);
  return true;
}

void MiniBlob::Hop() {
  const BodyHandle body = Get<ToyDrag>()->Body();
  // The mass is multiplied in so that heavy and light pieces leave at the rolled speed: mass 3 and
  // a roll of 4 give an impulse of 12, which adds 4 to the velocity.
  if (UseJump)
    B2D::ApplyLinearImpulse(body, {0, B2D::GetMass(body) * Random::Range(2.0f, 6.0f)},
                            B2D::GetPosition(body));
  jumpTime_ = Random::Range(1.0f, 3.0f);
  jumpScale_ = 1.2f;
  if (!voice_ || !LabCamera::Instance()) return;
  const float distance = Distance(LabCamera::Instance()->Owner().Position(), Owner().Position());
  voice_->SayMiniName(distance, Size);
}

void MiniBlob::ShowScale() {
  Get<Renderer>()->OwnMaterial().SetVector("_Scale", {meshScale_, meshScale_ * jumpScale_, meshScale_, 1});
}

void MiniBlob::OnFrame() {
  // The body check matters during Merging, when Merge has destroyed the body but the object still
  // runs frames.
  if (Get<B2DBody>() && !FollowTarget() && !IsDraged && !isGrowingToFinalSize_) {
    jumpTime_ -= Time::DeltaTime();
    if (jumpTime_ < 0) Hop();
  }
  jumpScale_ += (1 - jumpScale_) * 0.05f;
  ShowScale();
  if (!StopRot || !Get<B2DBody>()) return;
  const BodyHandle body = Get<ToyDrag>()->Body();
  // Works like a spring toward upright: at an angle of 0.5 it takes 0.1 off the spin each frame.
  B2D::SetAngularVelocity(body, B2D::GetAngularVelocity(body) - 0.2f * B2D::GetAngle(body));
}

void MiniBlob::Grow(float size) {
  // Gains 15 percent of the swallowed size: of six pieces at 1.67, the first to swallow another
  // grows to about 1.92. The shapes are recreated after the scale is set, so that they match it.
  Size += size * 0.15f;
  Owner().SetLocalScale(Size);
  for (const Ref<B2DShape>& shape : Owner().GetAll<B2DShape>()) shape->Recreate();
  if (blobFace_) blobFace_->Owner().SetLocalScale(blobFace_->Owner().LocalScale() * 0.95f);
  StopRoutine("Bounce");
  StartRoutine(BounceAnimation(), "Bounce");
}
Routine MiniBlob::BounceAnimation() {
  static constexpr float kSeconds = 1.4f;
  for (float t = 0; t < kSeconds;) {
    t += Time::DeltaTime();
    meshScale_ = 1 + 0.2f * std::sin(-30 * t) * std::max(0.0f, 1 - t / kSeconds);
    co_await EndOfFrame();
  }
  meshScale_ = 1;
}

void MiniBlob::Merge(const Ref<MiniBlob>& with) {
  // Without shapes and body, physics no longer moves the piece, so Merging can set its position by
  // hand.
  for (const Ref<B2DShape>& shape : Owner().GetAll<B2DShape>()) Destroy(shape);
  Destroy(Get<ToyDrag>());
  Destroy(Get<B2DBody>());
  StartRoutine(Merging(with));
  AudioManager::Play("elementSticks", Random::Range(0.9f, 1.1f));
}
// Takes its target by value, since the coroutine outlives the reference that Merge was given. If
// the target goes away early, the loop ends and the piece is destroyed without finishing its way.
Routine MiniBlob::Merging(Ref<MiniBlob> with) {
  static constexpr float kSeconds = 0.5f;
  const Vector3 from = Owner().Position();
  const float size = meshScale_;
  for (float t = 0; t < kSeconds && with; t += Time::DeltaTime()) {
    Owner().SetPosition(Lerp(from, with->Owner().Position() + Vector3(0, 0, 0.1f), t / kSeconds));
    meshScale_ = Lerp(size, with->meshScale_ * 0.9f, t / kSeconds);
    co_await NextFrame();
  }
  Destroy(&Owner());
}

void MiniBlob::FinalGrow() {
  if (blobFace_) blobFace_->StartFinalBlink();
  isGrowingToFinalSize_ = true;
  // Ends a Bounce that is still running, which would write meshScale_ against the animation
  // started next.
  StopAllRoutines();
  StartRoutine(FinalGrowAnimation());
  for (BlobShake* shake : BlobShake::Instances()) shake->DontShakeFor(0.3f);
}
Routine MiniBlob::FinalGrowAnimation() {
  for (float t = 0; t < 3.4f;) {
    t += Time::DeltaTime();
    // Trembles by 0.03 while shrinking by 0.2 a second. ResumeBlob comes about 1.2 seconds in,
    // when the scale is near 0.76.
    meshScale_ = 1 + 0.03f * std::sin(-60 * t) - 0.2f * t;
    co_await NextFrame();
    const BodyHandle body = Get<ToyDrag>()->Body();
    B2D::SetAngularVelocity(body, -10 * std::fmod(B2D::GetAngle(body), kPi));
  }
  meshScale_ = 1;
  AudioManager::Play("elementEvolvesPop");
}

// --- All of them

void MiniBlobController::Fields(FieldVisitor& f) {
  f("SoftTemplate", SoftTemplate), f("HardTemplate", HardTemplate), f("GasTemplate", GasTemplate);
  f("MaxMiniBlobs", MaxMiniBlobs);
}

void MiniBlobController::OnStart() {
  blob_ = BlobController::Instance();
  const BlobDescription& element = *blob_->MainDescription;
  const Ref<SceneObject> original = blob_->IsGas()                             ? GasTemplate
                                    : element.ShapeType == BlobShapeType::MESH ? HardTemplate
                                                                               : SoftTemplate;
  // Six pieces get a size of 1.67 and are placed about that far from the centre, 60 degrees apart;
  // the first flies straight up.
  const float count = static_cast<float>(MaxMiniBlobs), size = 10 / count;
  for (int i = 0; i < MaxMiniBlobs; ++i) {
    const float angle = 2 * kPi / count * static_cast<float>(i);
    const Vector2 way(std::sin(angle), std::cos(angle));
    const Vector2 at = blob_->Inside(blob_->Position().XY() + way * size);
    Ref<MiniBlob> one = InstantiateAt(original.Get(), Vector3(at), {}, SceneRoot())->Get<MiniBlob>();
    one->Setup(element, size, Vector3(at), way * 10);
    miniBlobs_.push_back(one);
  }
  CallAfter(0, Action(this, [this] { blob_->Supend(); }));
  AudioManager::PreLoad("elementEvolvesPop");
}

void MiniBlobController::MergeAround(const Ref<MiniBlob>& held) {
  std::vector<Ref<MiniBlob>> gone;
  for (const Ref<MiniBlob>& other : miniBlobs_) {
    if (other == held) continue;
    const bool heldIsBigger = held->Size >= other->Size;
    const Ref<MiniBlob> bigger = heldIsBigger ? held : other, smaller = heldIsBigger ? other : held;
    smaller->TargetBlob = bigger;
    const float distance = Distance(held->Owner().Position(), other->Owner().Position());
    if (distance >= (held->Size + other->Size) * 0.51f) continue;
    bigger->Grow(smaller->Size);
    smaller->Merge(bigger);
    // Only collected here, because erasing inside the loop would invalidate its iterators.
    gone.push_back(smaller);
    // The held piece itself was swallowed, so it can take no others.
    if (!heldIsBigger) break;
  }
  for (const Ref<MiniBlob>& one : gone) std::erase(miniBlobs_, one);
}

void MiniBlobController::OnFrame() {
  // Walks over a copy, because MergeAround erases from the list; the search skips pieces swallowed
  // earlier in this pass.
  for (const Ref<MiniBlob>& one : std::vector<Ref<MiniBlob>>(miniBlobs_))
    if (one && one->IsDraged && std::find(miniBlobs_.begin(), miniBlobs_.end(), one) != miniBlobs_.end())
      MergeAround(one);
  if (miniBlobs_.size() != 1 || isWaitingForFinalBlob_) return;
  isWaitingForFinalBlob_ = true;
  miniBlobs_.front()->FinalGrow();
  CallAfter(1.2f, Action(this, [this] { ResumeBlob(); }));
}

void MiniBlobController::ResumeBlob() {
  // The place has to be read before the piece is destroyed and the list cleared.
  const Vector3 at = miniBlobs_.front()->Owner().Position();
  Destroy(&miniBlobs_.front()->Owner());
  miniBlobs_.clear();
  blob_->StatusData().Exploded = false;
  blob_->Resume({at.x, at.y, 0}, false);
  AudioManager::Play("elementEvolvesPop");
  Owner().SetActive(false);
}

}  // namespace Periodo
