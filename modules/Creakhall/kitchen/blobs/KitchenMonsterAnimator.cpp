/*
 * Chooses what a blob's face plays, as a set of states. Events and Test only raise or drop flags
 * and ask for a state; Enter starts its clip and clears the timers, and Live, run by Tick, leaves
 * the state when its flag has dropped. Setup has to run first, since bobbing and suction place the
 * face relative to the rest pose it stores. Inside the big monster the tests and the bobbing
 * pause, and idling plays its loop without reactions.
 */
#include "modules/Creakhall/kitchen/blobs/KitchenMonsterAnimator.h"

#include "engine/core/Random.h"
#include "engine/physics2d/Physics2D.h"
#include "modules/Creakhall/kitchen/Kitchen.h"

using namespace engine;

namespace Creakhall {

void KitchenMonsterAnimator::Setup() {
  originalLocalPosition_ = facePivot->LocalPosition();
  originalLocalRotation_ = facePivot->LocalRotation();
  SceneObject& figure = face->Owner();
  for (const char* side : {"l", "r"}) {
    const std::string name = side;
    monster->lookAt.RegisterEye(figure.FindBelow(name + "_eye_white_GEO"),
                                figure.FindBelow(name + "_eye_pupilOpen_GEO"));
  }
  // The right eye is shrunk to almost nothing and the left one shifted towards the middle;
  // LateTick holds it there.
  if (monster->isOneEyed) {
    figure.FindBelow("r_eye_white_GEO")->SetLocalScale(0.001f);
    eyeTransformToOffset_ = figure.FindBelow("l_eye_white_GEO");
    eyeOriginalLocalPosition_ = eyeTransformToOffset_->LocalPosition() + Vector3(0.32f, 0.1f, 0);
  }
  if (monster->hasLineEyes) {
    for (const char* white : {"l_eye_white_GEO", "r_eye_white_GEO"})
      figure.FindBelow(white)->SetLocalScale(0.001f);
    figure.FindBelow("Line Eyes")->SetActive(true);
  }
  if (monster->isMouthless) figure.FindBelow("mouth_GRP")->SetLocalScale(0.001f);
  // Under all others, so that what no clip moves is at rest.
  face->State("rest")->layer = -1;
  face->Play("rest");
  // The clips have to be chosen before Enter starts the idle one.
  ChooseClips();
  Enter(BlobFaceState::Idle);
}

void KitchenMonsterAnimator::ChooseClips() {
  switch (monster->nodePersonality) {
    case NodePersonality::Sad:
      idleAnimation_ = "idle_sad_loop";
      break;
    case NodePersonality::Thoughtful:
      idleAnimation_ = "idle_thoughtful_loop";
      break;
    case NodePersonality::SuperHappy:
      idle1Animation_ = "reaction_happy_open";
      idle2Animation_ = "reaction_happy_grin";
      idleAnimation_ = "idle_happy_loop";
      idleSleepAnimation_ = "idle_sleepy_loop";
      break;
    case NodePersonality::Sleepy:
      idleAnimation_ = "idle_sob_loop";
      break;
    case NodePersonality::Normal:
      break;
  }
  // These two share their reactions; Sleepy and Normal keep the ones the fields start with.
  if (monster->nodePersonality == NodePersonality::Sad ||
      monster->nodePersonality == NodePersonality::Thoughtful) {
    idle1Animation_ = "reaction_scared";
    idle2Animation_ = "reaction_sad";
  }
  // Stands last so that closed eyes win over the loop of any personality; the reactions stay.
  if (monster->hasLineEyes) idleAnimation_ = "idle_closed_eyes_loop";
}

// Takes the pivot's present place as the new rest; without this, the next bobbing would pull the
// face back to the old one.
void KitchenMonsterAnimator::OnShapeChange() { originalLocalPosition_ = facePivot->LocalPosition(); }

// --- States

void KitchenMonsterAnimator::PlayAndWait(const char* clip, float crossFade) {
  face->Rewind(clip);
  face->CrossFade(clip, crossFade);
  wait_ = face->State("reaction_falling")->Length();
}

const char* KitchenMonsterAnimator::HitAnimation() {
  // Speaks at the first hit only, until OnSuctionStart or Reset clears the flag.
  if (!std::exchange(thisOneTalkedEnough_, true)) monster->voice.SayRandom();
  return Random::Value() < 0.5f ? "reaction_hit_ground_b" : "reaction_hit_ground";
}

// Starts the state over even if it is the present one; Switch is for callers that must not restart
// it. The fields are cleared before the clip starts, because PlayAndWait sets the wait anew. With
// limit_ at 0, Idle outside the big monster goes on to a reaction at the next LiveIdle.
void KitchenMonsterAnimator::Enter(BlobFaceState next) {
  state = next;
  time_ = limit_ = passed_ = 0;
  wait_ = -1;
  isEnding_ = false;
  switch (next) {
    case BlobFaceState::Idle:
      face->Rewind(IdleAnimation());
      face->CrossFade(IdleAnimation(), 0.12f);
      break;
    case BlobFaceState::Hit:
      PlayAndWait(HitAnimation(), 0.12f);
      break;
    case BlobFaceState::Drag:
      PlayAndWait("reaction_falling", 0.12f);
      break;
    case BlobFaceState::Suction:
      face->CrossFade("reaction_sucked_loop_short", 0.2f);
      break;
    case BlobFaceState::Pulling:
      face->CrossFade("reaction_disconnect_loop", 0.1f);
      break;
    case BlobFaceState::Spinning:
      face->CrossFade("reaction_spinning_loop", 0.2f);
      break;
    case BlobFaceState::Squeezed:
      face->CrossFade("reaction_squeezed_loop", 0.2f);
      break;
    case BlobFaceState::Grabbed:
      face->CrossFade("idle_happy_loop", 0.2f);
      break;
    case BlobFaceState::Singing:
      face->CrossFade("singing_loop", 0.1f);
      break;
    case BlobFaceState::None:
      break;
  }
}

void KitchenMonsterAnimator::PlayLate(float share, const char* clip) {
  // Fires only on the step across 0.7: from 0.68 to 0.72 it plays, from 0.72 to 0.75 no more.
  if (passed_ <= 0.7f && share > 0.7f) face->CrossFade(clip, 0.01f);
  passed_ = share;
}

// The state stays as it is while the closing clip runs; isEnding_ makes Live go to Idle
// afterwards.
void KitchenMonsterAnimator::EndWith(const char* clip) {
  isEnding_ = true;
  PlayAndWait(clip, 0.2f);
}

void KitchenMonsterAnimator::Live() {
  time_ += Time::DeltaTime();
  const bool wasWaiting = wait_ >= 0;
  // Nothing else is looked at during the wait, so a drag that ends early is noticed only when the
  // wait is over. A wait of 0.01 passes in a frame of 0.016, and that one frame goes on to the
  // lines below.
  if (wasWaiting && (wait_ -= Time::DeltaTime()) >= 0) return;
  if (wasWaiting && (isEnding_ || state == BlobFaceState::Hit)) return Enter(BlobFaceState::Idle);
  // The fall is over but the blob is still held, so it changes to its loop, which LiveDrag takes
  // as the sign of calm.
  if (wasWaiting && state == BlobFaceState::Drag) face->CrossFade(idleAnimation_, 0.2f);
  switch (state) {
    case BlobFaceState::Idle:
      return LiveIdle();
    case BlobFaceState::Drag:
      return LiveDrag();
    case BlobFaceState::Suction:
      if (!isSuctioned_) return Enter(BlobFaceState::Idle);
      return PlayLate(suctionNormalizedTime_, "reaction_sucked_in");
    case BlobFaceState::Pulling:
      if (!isPulled_) return Enter(BlobFaceState::Idle);
      return PlayLate(pulledNormalizedTime_, "reaction_sad");
    case BlobFaceState::Spinning:
      if (!isSpinning_) EndWith("reaction_spin_stop");
      return;
    case BlobFaceState::Squeezed:
      if (!isSqueezed_) Enter(BlobFaceState::Idle);
      return;
    case BlobFaceState::Grabbed:
      if (!isGrabbed_) EndWith("reaction_connect");
      return;
    case BlobFaceState::Singing:
      if (!isSinging_) return Enter(BlobFaceState::Idle);
      // The time comes from the manager, so blobs with the same manager sing in step whenever they
      // joined.
      return face->State("singing_loop")->SetNormalizedTime(monster->Manager().GetNormalizedSingingTime());
    default:
      return;
  }
}

void KitchenMonsterAnimator::LiveIdle() {
  if (monster->dragger.IsDragging()) return Enter(BlobFaceState::Drag);
  // After each reaction starts, the next one is 2 to 10 seconds away.
  if (!isInBigMonster_ && time_ > limit_) {
    limit_ = Random::Range(2.0f, 10.0f);
    time_ = 0;
    currentIdleAlt_ = Random::Value() < 0.5f ? idle1Animation_ : idle2Animation_;
    face->Rewind(currentIdleAlt_);
    face->CrossFade(currentIdleAlt_, 0.12f);
    return;
  }
  // The loop returns only when the reaction is over or nearly so; in the big monster it isn't
  // waited for.
  const bool isDone = isInBigMonster_ || !face->IsPlaying(currentIdleAlt_) ||
                      face->State(currentIdleAlt_)->NormalizedTime() > 0.99f;
  if (face->IsPlaying(IdleAnimation()) || !isDone) return;
  // A random starting point keeps blobs that return together from moving alike.
  face->State(IdleAnimation())->SetNormalizedTime(Random::Value());
  face->CrossFade(IdleAnimation(), 0.12f);
}

void KitchenMonsterAnimator::LiveDrag() {
  if (!monster->dragger.IsDragging()) return Enter(BlobFaceState::Idle);
  const bool isCalm = face->IsPlaying(idleAnimation_);
  // The loop still counts as playing while it fades out, so the check for the poke keeps a fast
  // drag from restarting it in each frame.
  if (isCalm && !face->IsPlaying("reaction_poke") && monster->Body().Velocity().Length() > 10) {
    face->Rewind("reaction_poke");
    face->CrossFade("reaction_poke", 0.1f);
  } else if (!isCalm &&
             (!face->IsPlaying("reaction_poke") || face->State("reaction_poke")->NormalizedTime() > 0.9f)) {
    face->CrossFade(idleAnimation_, 0.1f);
  }
}

void KitchenMonsterAnimator::Switch(BlobFaceState next) {
  if (state != next) Enter(next);
}

// --- What happens to it

void KitchenMonsterAnimator::Tick() {
  if (!isInBigMonster_) {
    // During suction OnSuctionUpdate moves the pivot, and bobbing would put it back.
    if (!isSuctioned_) SetBobbing(1);
    // Drag and suction aren't interrupted. Otherwise spinning goes before singing, while being
    // squeezed counts only from Idle.
    if (state != BlobFaceState::Drag && state != BlobFaceState::Suction) {
      if (isSpinning_)
        Switch(BlobFaceState::Spinning);
      else if (isSqueezed_ && state == BlobFaceState::Idle)
        Switch(BlobFaceState::Squeezed);
      else if (isSinging_)
        Switch(BlobFaceState::Singing);
    }
    Test();
  }
  Live();
}

void KitchenMonsterAnimator::Test() {
  const float seconds = Time::DeltaTime();
  spinningTime_ += seconds;
  // Two thresholds keep it from flickering: spinning starts above 40 held for more than 0.2
  // seconds, and ends at 5 or less. A turn at 20 keeps a spin going but doesn't start one.
  if (std::abs(monster->Body().AngularVelocity()) <= (isSpinning_ ? 5 : 40)) {
    spinningTime_ = 0;
    isSpinning_ = false;
  }
  isSpinning_ = isSpinning_ || spinningTime_ > 0.2f;
  const Collider2D& own = monster->GetToy().Collider();
  // The ray starts just above the blob's own top, so that it doesn't find the blob itself.
  const Vector2 top = {own.GetBounds().center.x, own.GetBounds().Max().y + 0.02f};
  const bool isUnder = state != BlobFaceState::Suction &&
                       Physics2D::Raycast(top, {0, 1}, 0.35f, {.layers = KitchenNodeMonster::kDraggable});
  // Something must lie on top for more than 0.2 seconds without a gap; a brief touch starts again
  // from zero.
  squeezedTime_ = isUnder ? squeezedTime_ + seconds : 0;
  isSqueezed_ = squeezedTime_ > 0.2f;
  isSinging_ = !monster->isMouthless && monster->Manager().IsSinging();
}

// Works from the stored rest pose rather than the present one, so nothing adds up over the frames,
// and a factor of 0 restores the rest pose.
void KitchenMonsterAnimator::SetBobbing(float factor) {
  const KitchenNodeMonsterManager& feel = monster->Manager();
  const float now = static_cast<float>(Time::Now());
  facePivot->SetLocalRotation(originalLocalRotation_ *
                              Quaternion::AngleAxis(feel.faceRotationBobbingCurve(now) * factor, {0, 0, 1}));
  // World up in the parent's space, so the face bobs upright however far the blob has rolled.
  const Vector3 up = facePivot->Parent()->InverseTransformDirection({0, 1, 0});
  facePivot->SetLocalPosition(originalLocalPosition_ + up * (feel.faceOffsetBobbingCurve(now) * factor));
}

void KitchenMonsterAnimator::LateTick() {
  // Set again in each frame, so a clip that moves the eye can't undo the shift.
  if (eyeTransformToOffset_) eyeTransformToOffset_->SetLocalPosition(eyeOriginalLocalPosition_);
}

void KitchenMonsterAnimator::OnSuctionStart(const SuctionInfo& info) {
  isSuctioned_ = true;
  // Allows one new remark, which comes with the hit at the end of the suction.
  thisOneTalkedEnough_ = false;
  suctionNormalizedTime_ = info.normalizedSuctionTime;
  Switch(BlobFaceState::Suction);
}

void KitchenMonsterAnimator::OnSuctionUpdate(const SuctionInfo& info) {
  // Covers a share of the way left to a place 0.5 higher: a fifth in a frame of 0.02 seconds, all
  // of it from 0.1 on.
  facePivot->SetLocalPosition(Lerp(facePivot->LocalPosition(), originalLocalPosition_ + Vector3(0, 0.5f, 0),
                                   Clamp01(Time::DeltaTime() * 10)));
  monster->voice.PlayVoiceLoop(Sound(&KitchenAudioHub::SlimeVoiceVacuumed), 1);
  suctionNormalizedTime_ = info.normalizedSuctionTime;
}

void KitchenMonsterAnimator::OnSuctionEnd(const SuctionInfo&) {
  // Undoes the lift at once, since the bobbing in Tick doesn't run in the big monster.
  facePivot->SetLocalPosition(originalLocalPosition_);
  isSuctioned_ = false;
  suctionNormalizedTime_ = 0;
  Enter(BlobFaceState::Hit);
}

void KitchenMonsterAnimator::OnPullStart(const PulledInfo& info) {
  isPulled_ = true;
  pulledNormalizedTime_ = info.normalizedPulledTime;
  Switch(BlobFaceState::Pulling);
}

void KitchenMonsterAnimator::OnPullEnd(const PulledInfo&) {
  isPulled_ = false;
  pulledNormalizedTime_ = 0;
  // Goes to Idle whatever state has taken over since the pull began.
  Enter(BlobFaceState::Idle);
}

void KitchenMonsterAnimator::OnGrabStart(KitchenToy&) {
  isGrabbed_ = true;
  Switch(BlobFaceState::Grabbed);
}

void KitchenMonsterAnimator::Reset(bool atBigMonster) {
  thisOneTalkedEnough_ = false;
  isInBigMonster_ = atBigMonster;
  // Tick doesn't bob inside the big monster, so the face is put to rest here, or it would stay at
  // its last tilt.
  SetBobbing(atBigMonster ? 0 : 1);
  if (atBigMonster) Enter(BlobFaceState::Idle);
}

}  // namespace Creakhall
