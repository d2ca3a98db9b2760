/*
 * Runs the face as a set of moods, each a routine that plays clips and ends in idling, and lays
 * the gaze and tilt over them. Enter stops the running mood before it starts the next, so one mood
 * at a time owns state_ and the clips. ApplyNewFace comes first, since it finds the animation and
 * the joints that the rest works on. The frame step then handles tilt and size, and the late step
 * moves pupils, eyes, mouth and lids. Once frozen, a face skips both steps until a new one is
 * applied.
 */
#include "modules/Periodo/blob/BlobFaceController.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Periodo/Toy.h"
#include "modules/Periodo/elements/ElementList.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;

namespace Periodo {

static constexpr float PUPILS_MAX_DISTANCE = 0.08f, kStay = 1.8f;
static const std::string kRoot = "rig:grpSkeleton/rig:jointRoot/", kEyes = kRoot + "rig:jointEyes";

void GiveMaterial(const Component& face, const Ref<Material>& material) {
  if (!material) return;
  for (const Ref<Renderer>& part : face.GetAllBelow<Renderer>()) part->SetSharedMaterial(material);
}

void BlobFaceController::OnStart() {
  blobDrag_ = Get<BlobDrag>();
  ReloadVoice();
}
void BlobFaceController::OnDisable() {
  SingleBehaviour::OnDisable();
  if (RoradeVoriz::Instance())
    RoradeVoriz::Instance()->RemoveTouchDelegate({this, &BlobFaceController::OnTouch});
}

void BlobFaceController::ApplyNewFace(const Ref<SceneObject>& faceTemplate, const BlobDescription& element) {
  // The running mood plays clips of the old face, so it has to end before that face is destroyed.
  StopAllRoutines();
  if (blobFace_) DestroyNow(blobFace_);
  frozzen_ = false;
  blobFace_ = faceTemplate ? Instantiate(faceTemplate.Get(), &Owner()) : Ref<SceneObject>();
  // Without a template the blob has no face, and Hit, Popup, SayMyName and both frame steps then
  // do nothing.
  if (!blobFace_) return;
  blobFace_->SetLocalPosition({0, element.FaceOffsetY, -0.2f});
  // One number stands for all three axes, so a template should be scaled evenly. OnFrame
  // multiplies it by Scale.
  orgScale_ = blobFace_->LocalScale().x;
  animation_ = blobFace_->Get<Animation>();
  if (element.ShapeType == BlobShapeType::GAS) GiveMaterial(*animation_, BlobGasFaceMaterial);
  // The empty offsets make the new face start out looking straight ahead.
  pupilL_ = {blobFace_->FindChild(kEyes + "/rig:jointEyeL/rig:jointEyePupilL"), {}};
  pupilR_ = {blobFace_->FindChild(kEyes + "/rig:jointEyeR/rig:jointEyePupilR"), {}};
  eyes_ = {blobFace_->FindChild(kEyes), {}};
  mouth_ = {blobFace_->FindChild(kRoot + "rig:jointMouth"), {}};
  Ref<BlobFaceMetaData> metaData = blobFace_->Get<BlobFaceMetaData>();
  // Without this wish the lids stay null, and TurnLid passes over them.
  const bool controlEyeLids = metaData && metaData->EyeLidControl;
  eyeLidL_ = controlEyeLids ? blobFace_->FindChild(kEyes + "/rig:jointEyeL/rig:jointEyeLidTopL") : nullptr;
  eyeLidR_ = controlEyeLids ? blobFace_->FindChild(kEyes + "/rig:jointEyeR/rig:jointEyeLidTopR") : nullptr;
  for (const Ref<SceneObject>& lid : {eyeLidL_, eyeLidR_})
    if (lid) lid->Get<SpriteRenderer>()->SetColor(ToneOf(element.BlobColor, Tone::Dark));
  if (Ref<RoradeVoriz> router = RoradeVoriz::Instance())
    router->AddTouchDelegate({this, &BlobFaceController::OnTouch}, TouchPriority::Watching);
  Enter(IdleMood());
}

void BlobFaceController::Frezz() {
  frozzen_ = true;
  StopAllRoutines();
  if (animation_) animation_->Stop();
}

void BlobFaceController::ForcePlayAnimationAtTime(const std::string& clip, float seconds) {
  // A mood left running would soon fade to a clip of its own and lose the pose that speed 0 holds.
  StopAllRoutines();
  animation_->Stop();
  animation_->Play(clip);
  animation_->State(clip)->SetTime(seconds);
  animation_->State(clip)->speed = 0;
}

// --- Moods

void BlobFaceController::Enter(Routine mood) {
  StopAllRoutines();
  // An inactive owner gets no new mood, though the old one has been stopped.
  if (Owner().IsActive()) StartRoutine(std::move(mood));
}

void BlobFaceController::CrossFade(const std::string& clip, float seconds) {
  // A clip that has been played before would otherwise go on from where it was left.
  animation_->Rewind(clip);
  animation_->CrossFade(clip, seconds);
}
Wait BlobFaceController::ItsLength(const std::string& clip) const {
  return Seconds(animation_->State(clip)->Length());
}

Routine BlobFaceController::IdleMood() {
  state_ = BlobFaceState::Idle;
  isReacting_ = false;
  // With a limit of zero, the first frame that takes any time already picks one of the two
  // variations; after that the waits are 2 to 10 seconds.
  idleTime_ = idleLimit_ = 0;
  CrossFade("idle");
  co_await EndOfFrame();
  while (RunIdle()) co_await EndOfFrame();
  // Another mood has to start from outside of this one, which it ends.
  CallAfter(0, Action(this, [this] { Enter(Evolveing ? EvoMood() : DragMood()); }));
}

bool BlobFaceController::RunIdle() {
  // Ending the loop is how idling hands over: IdleMood then picks the mood for evolving first, and
  // for dragging otherwise.
  if (blobDrag_->Draging || Evolveing) return false;
  const bool reacts = Happy || Ticklish;
  // While a reaction lasts, its clip and voice are not started again and the idle timer stands
  // still.
  if (isReacting_) {
    if (reacts) return true;
    isReacting_ = false;
    CrossFade("idle");
    return true;
  }
  idleTime_ += Time::DeltaTime();
  if (reacts) {
    isReacting_ = true;
    CrossFade("action-cooked");
    Happy ? voice_->Happy() : voice_->Tickle();
  } else if (idleTime_ > idleLimit_) {
    idleLimit_ = Random::Range(2.0f, 10.0f);
    idleTime_ = 0;
    currentIdleAlt_ = Random::Range(0, 2) ? "idle-rnd-1" : "idle-rnd-2";
    // Going back at 99 percent lets the fade begin while the variation is still showing. The plain
    // idle clip needs no restart here as long as it plays.
    CrossFade(currentIdleAlt_);
  } else if (!animation_->IsPlaying("idle") &&
             (!animation_->IsPlaying(currentIdleAlt_) ||
              animation_->State(currentIdleAlt_)->NormalizedTime() > 0.99f)) {
    CrossFade("idle");
  }
  return true;
}

void BlobFaceController::Hit() {
  // A hit during a hit is ignored, so quick bumps do not keep restarting the clip and the voice.
  if (!frozzen_ && state_ != BlobFaceState::Hit && blobFace_) Enter(HitMood());
}
Routine BlobFaceController::HitMood() {
  voice_->Hit();
  state_ = BlobFaceState::Hit;
  CrossFade("action-hit");
  co_await ItsLength("action-hit");
  co_await IdleMood();
}

Routine BlobFaceController::DragMood() {
  state_ = BlobFaceState::Drag;
  const std::string clip = DragIsTickeling ? "action-cooked" : "action-lift";
  DragIsTickeling ? voice_->Tickle() : voice_->PickedUp();
  CrossFade(clip);
  // The first clip runs to its end even if the finger lets go early; the carrying clip is then
  // left out.
  co_await ItsLength(clip);
  if (blobDrag_->Draging) CrossFade("action-drag", 0.2f);
  while (blobDrag_->Draging) co_await NextFrame();
  co_await IdleMood();
}

Routine BlobFaceController::EvoMood() {
  state_ = BlobFaceState::Evo;
  CrossFade("transit-1");
  co_await ItsLength("transit-1");
  // The other element may have gone away during the first clip, and then the face returns to
  // idling without a word.
  if (Evolveing) {
    voice_->Anticipation();
    CrossFade("transit-2", 0.2f);
  }
  while (Evolveing) co_await NextFrame();
  co_await IdleMood();
}

void BlobFaceController::Popup(bool sayName) {
  if (blobFace_) Enter(PopupMood(sayName));
}
Routine BlobFaceController::PopupMood(bool sayName) {
  state_ = BlobFaceState::Popup;
  voice_->PickedUp();
  animation_->Rewind("popup");
  animation_->Play("popup");
  co_await ItsLength("popup");
  // SayMyName enters a mood and so stops this routine, which is why it is called from outside of
  // it.
  if (sayName)
    CallAfter(0, Action(this, [this] { SayMyName(); }));
  else
    co_await IdleMood();
}

void BlobFaceController::SayMyName(const Ref<AudioSource>& specialAudioSource) {
  if (frozzen_ || !blobFace_ || !voice_) return;
  Ref<AudioClip> name;
  // A given source plays the name itself, at the voice's pitch; otherwise the voice does. Without
  // a clip the face goes straight to idling.
  if (specialAudioSource) {
    name = AudioManager::LoadClip(voice_->GetSymbolPath());
    specialAudioSource->SetClip(name);
    specialAudioSource->SetPitch(voice_->mainPitch);
    if (name) specialAudioSource->Play();
  } else {
    name = voice_->SayName();
  }
  Enter(name ? NameMood(name->Length()) : IdleMood());
}

// The mouth moves as fast as the name is said, and from then on all of the face is as quick.
Routine BlobFaceController::NameMood(float seconds) {
  state_ = BlobFaceState::Name;
  CrossFade("speak");
  // A speaking clip of 1 second runs at 0.5 for a name of 2 seconds. Names under half a second get
  // half the speed, so 0.4 seconds gives 1.25 and not 2.5.
  const float speed = (seconds < 0.5f ? 0.5f : 1) * animation_->State("speak")->Length() / seconds;
  for (const Ref<AnimationState>& clip : animation_->States()) clip->speed = speed;
  co_await Seconds(seconds);
  co_await IdleMood();
}

// --- Looking

void BlobFaceController::OnFrame() {
  if (frozzen_ || !blobFace_) return;
  // Four fifths of the gap close in each frame: towards 10 degrees it goes 0, 8, 9.6. This counts
  // frames, not seconds.
  currentAngle_ += (targetAngle_ - currentAngle_) * 0.8f;
  blobFace_->SetLocalEulerAngles({0, 180, currentAngle_});
  blobFace_->SetLocalScale(orgScale_ * Scale);
}

void BlobFaceController::OnTouch(const Toolkit::TouchList& touches) {
  // Found anew at each call: with several fingers down, the last in the list is looked at. The
  // touches are not marked as used, so watching takes them from nobody.
  touchDown_ = false;
  for (const STTouch* touch : touches) {
    if (touch->Ended()) continue;
    touchPos_ = touch->ScreenPositionAtDepthOnPlane(0, SpecialCamera.Get());
    touchDown_ = true;
    stayTime_ = 0;
  }
}

void BlobFaceController::Joint::Follow(const Vector3& to, float most, float share) {
  // The offset eases towards a step of length most in the target's direction. With 0.12 and a
  // share of 0.2 it grows from 0 to 0.024, then 0.043.
  if (object) offset += ((to - object->Position()).Normalized() * most - offset) * share;
}

void BlobFaceController::OnLateFrame() {
  if (frozzen_ || !blobFace_) return;
  // The gaze lingers for kStay seconds after the last finger is gone. The time starts at 10, so a
  // blob that was not touched yet looks nowhere.
  if (!touchDown_) stayTime_ += Time::DeltaTime();
  const bool looks =
      (touchDown_ || stayTime_ < kStay) && (state_ == BlobFaceState::Idle || state_ == BlobFaceState::Drag);
  if (looks) {
    pupilL_.Follow(touchPos_, PUPILS_MAX_DISTANCE, 0.1f);
    pupilR_.Follow(touchPos_, PUPILS_MAX_DISTANCE, 0.1f);
    eyes_.Follow(touchPos_, 0.12f, 0.2f);
    // The mouth takes its direction from the eyes, so both lean the same way, the mouth less far
    // and more slowly. This needs the eye joint to exist, while Follow can do without one.
    mouth_.offset += ((touchPos_ - eyes_.object->Position()).Normalized() * 0.09f - mouth_.offset) * 0.15f;
  } else {
    for (Joint* joint : {&pupilL_, &pupilR_, &eyes_, &mouth_}) joint->Relax();
  }
  // The weight of the gaze against the clip: it goes 0.1, 0.19 and so on while looking, and sinks
  // as softly afterwards.
  p_ += ((looks ? 1.0f : 0.0f) - p_) * 0.1f;
  Look();
}

void BlobFaceController::TurnLid(const Ref<SceneObject>& lid, float up) const {
  // A pupil at its full 0.08 upwards turns the lid by 45 degrees, at 0.04 by 22.5. Looking down
  // leaves the lid to the clip.
  if (lid && up > 0) lid->Rotate({-45 * up / PUPILS_MAX_DISTANCE, 0, 0});
}

void BlobFaceController::Look() {
  TurnLid(eyeLidL_, pupilL_.offset.y);
  TurnLid(eyeLidR_, pupilR_.offset.y);
  for (const Joint* pupil : {&pupilL_, &pupilR_}) {
    if (!pupil->object) continue;
    const Vector3 at = pupil->object->LocalPosition();
    // Offsets are in world directions but pupils are placed within their parent, so the offset is
    // turned first. The depth stays as the clip has it.
    const Vector3 to = pupil->object->Parent()->InverseTransformDirection(pupil->offset);
    pupil->object->SetLocalPosition({Lerp(at.x, to.x, p_), Lerp(at.y, to.y, p_), at.z});
  }
  // Eyes and mouth are shifted from where they stand at this moment, and sideways and up or down
  // only. They return as Relax shrinks the offset, not through p_.
  for (const Joint* part : {&eyes_, &mouth_})
    if (part->object) part->object->SetPosition(part->object->Position() + Vector3(part->offset.XY()));
}

}  // namespace Periodo
