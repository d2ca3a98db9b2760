#include "modules/Creakhall/kitchen/blobs/KitchenMonsterAnimator.h"

#include "engine/core/Random.h"
#include "engine/physics2d/Physics2D.h"
#include "modules/Creakhall/kitchen/Kitchen.h"

using namespace engine;

namespace Creakhall {

void KitchenMonsterAnimator::Setup() {
  _originalLocalPosition = facePivot->LocalPosition();
  _originalLocalRotation = facePivot->LocalRotation();
  SceneObject& figure = face->Owner();
  for (const char* side : {"l", "r"}) {
    const std::string name = side;
    monster->lookAt.RegisterEye(figure.FindBelow(name + "_eye_white_GEO"),
                                figure.FindBelow(name + "_eye_pupilOpen_GEO"));
  }
  if (monster->isOneEyed) {
    figure.FindBelow("r_eye_white_GEO")->SetLocalScale(0.001f);
    _eyeTransformToOffset = figure.FindBelow("l_eye_white_GEO");
    _eyeOriginalLocalPosition = _eyeTransformToOffset->LocalPosition() + Vector3(0.32f, 0.1f, 0);
  }
  if (monster->isMouthless) figure.FindBelow("mouth_GRP")->SetLocalScale(0.001f);
  ChooseClips();
  Enter(BlobFaceState::Idle);
}

void KitchenMonsterAnimator::ChooseClips() {
  switch (monster->nodePersonality) {
    case NodePersonality::Sad:
      _idleAnimation = "idle_sad_loop";
      break;
    case NodePersonality::Thoughtful:
      _idleAnimation = "idle_thoughtful_loop";
      break;
    case NodePersonality::SuperHappy:
      _idle1Animation = "reaction_happy_open";
      _idle2Animation = "reaction_happy_grin";
      _idleAnimation = "idle_happy_loop";
      _idleSleepAnimation = "idle_sleepy_loop";
      break;
    case NodePersonality::Sleepy:
      _idleAnimation = "idle_sob_loop";
      break;
    case NodePersonality::Normal:
      break;
  }
  if (monster->nodePersonality == NodePersonality::Sad ||
      monster->nodePersonality == NodePersonality::Thoughtful) {
    _idle1Animation = "reaction_scared";
    _idle2Animation = "reaction_sad";
  }
  if (monster->hasLineEyes) _idleAnimation = "idle_closed_eyes_loop";
}

void KitchenMonsterAnimator::OnShapeChange() { _originalLocalPosition = facePivot->LocalPosition(); }

// --- States

void KitchenMonsterAnimator::PlayAndWait(const char* clip, float crossFade) {
  face->Rewind(clip);
  face->CrossFade(clip, crossFade);
  wait_ = face->State("reaction_falling")->Length();
}

const char* KitchenMonsterAnimator::HitAnimation() {
  if (!std::exchange(_thisOneTalkedEnough, true)) monster->voice.SayRandom();
  return Random::Value() < 0.5f ? "reaction_hit_ground_b" : "reaction_hit_ground";
}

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
  if (passed_ <= 0.7f && share > 0.7f) face->CrossFade(clip, 0.01f);
  passed_ = share;
}

void KitchenMonsterAnimator::EndWith(const char* clip) {
  isEnding_ = true;
  PlayAndWait(clip, 0.2f);
}

void KitchenMonsterAnimator::Live() {
  time_ += Time::DeltaTime();
  const bool wasWaiting = wait_ >= 0;
  if (wasWaiting && (wait_ -= Time::DeltaTime()) >= 0) return;
  if (wasWaiting && (isEnding_ || state == BlobFaceState::Hit)) return Enter(BlobFaceState::Idle);
  if (wasWaiting && state == BlobFaceState::Drag) face->CrossFade(_idleAnimation, 0.2f);
  switch (state) {
    case BlobFaceState::Idle:
      return LiveIdle();
    case BlobFaceState::Drag:
      return LiveDrag();
    case BlobFaceState::Suction:
      if (!_isSuctioned) return Enter(BlobFaceState::Idle);
      return PlayLate(_suctionNormalizedTime, "reaction_sucked_in");
    case BlobFaceState::Pulling:
      if (!_isPulled) return Enter(BlobFaceState::Idle);
      return PlayLate(_pulledNormalizedTime, "reaction_sad");
    case BlobFaceState::Spinning:
      if (!_isSpinning) EndWith("reaction_spin_stop");
      return;
    case BlobFaceState::Squeezed:
      if (!_isSqueezed) Enter(BlobFaceState::Idle);
      return;
    case BlobFaceState::Grabbed:
      if (!_isGrabbed) EndWith("reaction_connect");
      return;
    case BlobFaceState::Singing:
      if (!_isSinging) return Enter(BlobFaceState::Idle);
      return face->State("singing_loop")->SetNormalizedTime(monster->Manager().GetNormalizedSingingTime());
    default:
      return;
  }
}

void KitchenMonsterAnimator::LiveIdle() {
  if (monster->dragger.IsDragging()) return Enter(BlobFaceState::Drag);
  if (!_isInBigMonster && time_ > limit_) {
    limit_ = Random::Range(2.0f, 10.0f);
    time_ = 0;
    _currentIdleAlt = Random::Value() < 0.5f ? _idle1Animation : _idle2Animation;
    face->Rewind(_currentIdleAlt);
    face->CrossFade(_currentIdleAlt, 0.12f);
    return;
  }
  const bool isDone = _isInBigMonster || !face->IsPlaying(_currentIdleAlt) ||
                      face->State(_currentIdleAlt)->NormalizedTime() > 0.99f;
  if (face->IsPlaying(IdleAnimation()) || !isDone) return;
  face->State(IdleAnimation())->SetNormalizedTime(Random::Value());
  face->CrossFade(IdleAnimation(), 0.12f);
}

void KitchenMonsterAnimator::LiveDrag() {
  if (!monster->dragger.IsDragging()) return Enter(BlobFaceState::Idle);
  const bool isCalm = face->IsPlaying(_idleAnimation);
  if (isCalm && !face->IsPlaying("reaction_poke") && monster->Body().Velocity().Length() > 10) {
    face->Rewind("reaction_poke");
    face->CrossFade("reaction_poke", 0.1f);
  } else if (!isCalm &&
             (!face->IsPlaying("reaction_poke") || face->State("reaction_poke")->NormalizedTime() > 0.9f)) {
    face->CrossFade(_idleAnimation, 0.1f);
  }
}

void KitchenMonsterAnimator::Hit() {
  if (state != BlobFaceState::Hit) Enter(BlobFaceState::Hit);
}

// --- What happens to it

void KitchenMonsterAnimator::Tick() {
  if (!_isInBigMonster) {
    if (!_isSuctioned) SetBobbing(1);
    if (state != BlobFaceState::Drag && state != BlobFaceState::Suction) {
      if (_isSpinning && state != BlobFaceState::Spinning)
        Enter(BlobFaceState::Spinning);
      else if (!_isSpinning && _isSqueezed && state == BlobFaceState::Idle)
        Enter(BlobFaceState::Squeezed);
      else if (!_isSpinning && !_isSqueezed && _isSinging && state == BlobFaceState::Idle)
        Enter(BlobFaceState::Singing);
    }
    Test();
  }
  Live();
}

void KitchenMonsterAnimator::Test() {
  const float seconds = Time::DeltaTime();
  _spinningTime += seconds;
  if (std::abs(monster->Body().AngularVelocity()) <= (_isSpinning ? 5 : 40)) {
    _spinningTime = 0;
    _isSpinning = false;
  }
  _isSpinning = _isSpinning || _spinningTime > 0.2f;
  const Collider2D& own = monster->GetToy().Collider();
  const Vector2 top = {own.GetBounds().center.x, own.GetBounds().Max().y + 0.02f};
  const bool isUnder = state != BlobFaceState::Suction &&
                       Physics2D::Raycast(top, {0, 1}, 0.35f, {.layers = KitchenNodeMonster::kDraggable});
  _squeezedTime = isUnder ? _squeezedTime + seconds : 0;
  _isSqueezed = _squeezedTime > 0.2f;
  _isSinging = !monster->isMouthless && monster->Manager().IsSinging();
}

void KitchenMonsterAnimator::SetBobbing(float factor) {
  const KitchenNodeMonsterManager& feel = monster->Manager();
  const float now = static_cast<float>(Time::Now());
  facePivot->SetLocalRotation(_originalLocalRotation *
                              Quaternion::AngleAxis(feel.faceRotationBobbingCurve(now) * factor, {0, 0, 1}));
  const Vector3 up = facePivot->Parent()->InverseTransformDirection({0, 1, 0});
  facePivot->SetLocalPosition(_originalLocalPosition + up * (feel.faceOffsetBobbingCurve(now) * factor));
}

void KitchenMonsterAnimator::LateTick() {
  if (_eyeTransformToOffset) _eyeTransformToOffset->SetLocalPosition(_eyeOriginalLocalPosition);
}

void KitchenMonsterAnimator::OnSuctionStart(const SuctionInfo& info) {
  _isSuctioned = true;
  _thisOneTalkedEnough = false;
  _suctionNormalizedTime = info.normalizedSuctionTime;
  if (state != BlobFaceState::Suction) Enter(BlobFaceState::Suction);
}

void KitchenMonsterAnimator::OnSuctionUpdate(const SuctionInfo& info) {
  facePivot->SetLocalPosition(Lerp(facePivot->LocalPosition(), _originalLocalPosition + Vector3(0, 0.5f, 0),
                                   Clamp01(Time::DeltaTime() * 10)));
  monster->voice.PlayVoiceLoop(Sound(&KitchenAudioHub::SlimeVoiceVacuumed), 1);
  _suctionNormalizedTime = info.normalizedSuctionTime;
}

void KitchenMonsterAnimator::OnSuctionEnd(const SuctionInfo&) {
  facePivot->SetLocalPosition(_originalLocalPosition);
  _isSuctioned = false;
  _suctionNormalizedTime = 0;
  Enter(BlobFaceState::Hit);
}

void KitchenMonsterAnimator::OnPullStart(const PulledInfo& info) {
  _isPulled = true;
  _pulledNormalizedTime = info.normalizedPulledTime;
  if (state != BlobFaceState::Pulling) Enter(BlobFaceState::Pulling);
}

void KitchenMonsterAnimator::OnPullEnd(const PulledInfo&) {
  _isPulled = false;
  _pulledNormalizedTime = 0;
  Enter(BlobFaceState::Idle);
}

void KitchenMonsterAnimator::OnGrabStart(KitchenToy&) {
  _isGrabbed = true;
  if (state != BlobFaceState::Grabbed) Enter(BlobFaceState::Grabbed);
}

void KitchenMonsterAnimator::Reset(bool atBigMonster) {
  _thisOneTalkedEnough = false;
  _isInBigMonster = atBigMonster;
  SetBobbing(atBigMonster ? 0 : 1);
  if (atBigMonster) Enter(BlobFaceState::Idle);
}

}  // namespace Creakhall
