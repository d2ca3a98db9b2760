/*
 * Makes piano keys out of bones in the monster's jaws. Init builds a key for each named bone it
 * finds and leaves the keys inactive until SwitchToPlayableTeeth turns them on together with the
 * mouth's renderers. The touch methods only record which finger is on which tooth and how loud it
 * should be; LateTick then turns that record into volume and tilt each frame. So a finger that
 * leaves a tooth cuts nothing off by itself, and the fade and the release follow in
 * PlayNoteUpdate.
 */
#include "modules/Creakhall/basement/TeethPlayer.h"

#include "engine/core/Time.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Creakhall/basement/Basement.h"
#include "modules/Creakhall/sounds/AudioHub.h"

using namespace engine;

namespace Creakhall {

// --- A tooth

bool TeethPlayer::PlayableTooth::IsTouchingTooth(const Touch& touch) const {
  RaycastHit3D hit;
  // An inactive tooth can't be hit, which keeps the keyboard silent until the teeth have been
  // switched.
  return toothTransform->IsActive() && toothCollider->Raycast(touch.ToRay(), 100, hit);
}

// Coming back to a tooth whose note still fades makes it loud again, but strikes no new one.
bool TeethPlayer::PlayableTooth::TryPlayNote(Touch& touch) {
  if (!IsTouchingTooth(touch)) {
    // The finger stays in touch_ after it has slid off. That is how a later return is told from a
    // first strike.
    if (touch_ == &touch) hasTouchOnNote_ = false;
    return false;
  }
  touchVelocity_ = 1;
  // A tooth that is being held ignores further calls, from its own finger or a second one.
  if (touch_ && hasTouchOnNote_) return false;
  // A strike is new if no finger is remembered or the note has died away. A finger that slides off
  // and is back while the source still plays gets false.
  const bool wasPlaying = audioSource_->IsPlaying(), isNew = !touch_ || !wasPlaying;
  if (!wasPlaying) audioSource_->Play();
  if (!touch_) audioSource_->SetTime(0);
  touch_ = &touch;
  hasTouchOnNote_ = true;
  return isNew;
}

// Forgetting the finger makes the next strike start the clip from its beginning, even if the old
// note is still fading.
void TeethPlayer::PlayableTooth::TryRemoveTouch(const Touch& touch) {
  if (touch_ != &touch) return;
  touch_ = nullptr;
  hasTouchOnNote_ = false;
}

// --- The keyboard

void TeethPlayer::Row::Fields(FieldVisitor& f) {
  f("note", note), f("semitones", semitones), f("toothNames", toothNames);
  f("colliderCenter", colliderCenter), f("colliderSize", colliderSize);
}

void TeethPlayer::Fields(FieldVisitor& f) {
  f("upper", upper), f("lower", lower), f("mouthRenderers", mouthRenderers), f("mixerGroup", mixerGroup);
  f("panCurve", panCurve), f("pressRotationCurve", pressRotationCurve);
  f("pressRotationTime", pressRotationTime), f("releaseRotationTime", releaseRotationTime);
}

void TeethPlayer::Init() {
  // The two rows turn about opposite axes, so one curve tilts them in opposite directions.
  AddRow(upper, {1, 0, 0});
  AddRow(lower, {-1, 0, 0});
  for (const Ref<Renderer>& renderer : mouthRenderers) renderer->SetEnabled(false);
  for (const PlayableTooth& tooth : playableTeeth_) tooth.toothTransform->SetActive(false);
}

// Needs at least as many semitones as tooth names, since both are read with the same index. A name
// without a bone is skipped but still counts, so the other teeth keep their pitch and pan.
void TeethPlayer::AddRow(const Row& row, const Vector3& tiltAxis) {
  for (size_t i = 0; i < row.toothNames.size(); ++i) {
    const Ref<SceneObject> bone = trans->FindBelow(row.toothNames[i]);
    if (!bone) continue;
    PlayableTooth& tooth = playableTeeth_.emplace_back();
    tooth.toothTransform = bone;
    const Ref<BoxCollider3D> box = bone->Add<BoxCollider3D>();
    box->SetCenter(row.colliderCenter);
    box->SetSize(row.colliderSize);
    tooth.toothCollider = box;
    tooth.audioSource_ = Owner().Add<AudioSource>();
    tooth.audioSource_->SetPlayOnStart(false);
    tooth.audioSource_->SetClip(row.note);
    tooth.audioSource_->SetGroup(mixerGroup);
    tooth.audioSource_->SetPitch(NoteSequence::GetPitchFromNote(row.semitones[i]));
    // The share stays below 1: four teeth ask the curve at 0, 0.25, 0.5 and 0.75.
    tooth.audioSource_->SetPan(panCurve(static_cast<float>(i) / static_cast<float>(row.toothNames.size())));
    tooth.initialRotation_ = bone->LocalRotation();
    tooth.rotationDirection_ = tiltAxis;
  }
}

bool TeethPlayer::TryPlayNote(Touch& touch) {
  for (PlayableTooth& tooth : playableTeeth_) {
    // Teeth that refuse are still told of the touch, for this call is also how a tooth learns that
    // the finger has slid off it.
    if (!tooth.TryPlayNote(touch)) continue;
    const Ref<Basement> basement = Basement::Instance();
    Basement::PlayNotesAt(basement->teethMusicalParticles, touch, tooth.toothTransform->Position());
    basement->basementMonster->monsterAnimation.PlayTeethReaction();
    return true;
  }
  return false;
}

void TeethPlayer::TryRemoveTouchFromTeeth(const Touch& touch) {
  // Every tooth is asked, because a finger that slid along the row may be remembered by several.
  for (PlayableTooth& tooth : playableTeeth_) tooth.TryRemoveTouch(touch);
}

bool TeethPlayer::IsTouchingTooth(const Touch& touch) const {
  return std::ranges::any_of(playableTeeth_,
                             [&](const PlayableTooth& tooth) { return tooth.IsTouchingTooth(touch); });
}

void TeethPlayer::SwitchToPlayableTeeth() {
  for (const Ref<Renderer>& renderer : mouthRenderers) renderer->SetEnabled(true);
  for (const PlayableTooth& tooth : playableTeeth_) tooth.toothTransform->SetActive(true);
}

void TeethPlayer::PlayNoteUpdate(PlayableTooth& tooth, float seconds) const {
  const bool held = tooth.touch_ && tooth.hasTouchOnNote_;
  // Loudness falls by 4 a second, so a full note is gone after a quarter of a second. The test for
  // more than 0 comes first, so Stop is called once, on the frame that reaches zero.
  if (!held && tooth.touchVelocity_ > 0 && (tooth.touchVelocity_ -= 4 * seconds) <= 0) {
    tooth.touchVelocity_ = 0;
    tooth.audioSource_->Stop();
  }
  tooth.audioSource_->SetVolume(0.75f * tooth.touchVelocity_);
  // touchT_ runs from 0 to 1 and back. With a press time of 0.5 a frame of 0.05 seconds adds 0.1;
  // with a release time of 0.2 it takes away 0.25.
  const float step = held ? seconds / pressRotationTime : -seconds / releaseRotationTime,
              before = std::exchange(tooth.touchT_, Clamp01(tooth.touchT_ + step));
  // A tooth at rest or fully pressed is not written again. The tilt starts from the initial
  // rotation each time, so it can't add up over the frames.
  if (before != tooth.touchT_)
    tooth.toothTransform->SetLocalRotation(
        tooth.initialRotation_ *
        Quaternion::AngleAxis(pressRotationCurve(tooth.touchT_), tooth.rotationDirection_));
}

void TeethPlayer::LateTick() {
  for (PlayableTooth& tooth : playableTeeth_) PlayNoteUpdate(tooth, Time::DeltaTime());
}

// --- Before it wakes

void BasementMonsterStartTeeth::Fields(FieldVisitor& f) {
  f("teethPlayer", teethPlayer);
  f.Operation("SwitchTeeth", this, &BasementMonsterStartTeeth::SwitchTeeth);
}

void BasementMonsterStartTeeth::WakeUp() { Get<Animation>()->Play(); }

// The playable teeth appear before this object turns itself off, so the mouth is not left empty
// between the two.
void BasementMonsterStartTeeth::SwitchTeeth() {
  teethPlayer->SwitchToPlayableTeeth();
  Owner().SetActive(false);
}

}  // namespace Creakhall
