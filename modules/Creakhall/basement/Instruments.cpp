/*
 * Turns touches on the monster's parts into targets for their bones and values for their tracks.
 * Each frame the base's FrameLateUpdate runs first: it drops a touch that is no longer allowed,
 * places the part at its bone and sets the scale. The derived class then moves the bone's target
 * and plays its tracks. Lips and pulled parts gather the finger's steps in touchRepositioning_, an
 * offset in the bone's space that outlives the touch unless something resets it. Nose and eye run
 * the whole update of a pulled part and add the head's rotation or the socket to its result.
 */
#include "modules/Creakhall/basement/Instruments.h"

#include "modules/Creakhall/basement/Basement.h"
#include "modules/Creakhall/basement/BasementAudioHub.h"
#include "modules/Creakhall/game/Tracking.h"
#include "modules/Creakhall/saves/Achievements.h"

using namespace engine;

namespace Creakhall {

// Shortens without changing the direction: (3, 4, 0) with a most of 2.5 becomes (1.5, 2, 0). With
// a most of zero or more, a zero vector never reaches the division.
Vector3 LimitedTo(const Vector3& way, float most) {
  const float length = way.Length();
  return length > most ? way * (most / length) : way;
}

Vector3 ClampMinMax(const Vector3& v, const Quaternion& axisRotation, const Vector3& least,
                    const Vector3& most) {
  // A rotation can swap the limits, so each axis sorts them anew. After half a turn about z, an x
  // range from -1 to 2 arrives as 1 and -2 and is used as -2 to 1.
  const Vector3 a = axisRotation * least, b = axisRotation * most;
  auto between = [](float value, float one, float other) {
    return Clamp(value, std::min(one, other), std::max(one, other));
  };
  return {between(v.x, a.x, b.x), between(v.y, a.y, b.y), between(v.z, a.z, b.z)};
}

// --- Notes

void InstrumentNoteSequence::Fields(FieldVisitor& f) {
  f("noteSequences", noteSequences), f("noteSequenceBehaviour", noteSequenceBehaviour);
}

// Needs at least one note. A single one returns before the step, which would otherwise lead
// ping-pong out of the list.
void InstrumentNoteSequence::Play() {
  AudioManager::PlayEffect(noteSequences[currentNote_]);
  const size_t count = noteSequences.size();
  if (count < 2) return;
  if (noteSequenceBehaviour == NoteSequenceBehaviour::Linear) {
    currentNote_ = (currentNote_ + 1) % count;
    return;
  }
  pingPongBack_ ? --currentNote_ : ++currentNote_;
  // The direction changes only at the ends, so these aren't played twice in a row: three notes go
  // 0, 1, 2, 1, 0, 1.
  if (currentNote_ == 0 || currentNote_ == count - 1) pingPongBack_ = currentNote_ != 0;
}

// --- What all parts have in common

void InteractionInstrument::Fields(FieldVisitor& f) {
  f("isAvailableForTouches", isAvailableForTouches), f("receiveTouchByDistance", receiveTouchByDistance);
  f("boneController", boneController), f("col", col), f("jiggleBone", jiggleBone), f("track", track);
  f("secondaryTrack", secondaryTrack), f("touchNotes", touchNotes), f("touchSound", touchSound);
  f("touchLoopSound", touchLoopSound), f("blockInstrumentOnThisTouch", blockInstrumentOnThisTouch);
  f("animationObject", animationObject), f("touchStartAnimation", touchStartAnimation);
  f("touchEndAnimation", touchEndAnimation), f("tapAnimation", tapAnimation);
  f("endAnimationBoneRepositionThreshold", endAnimationBoneRepositionThreshold);
  f("playTouchMusicParticles", playTouchMusicParticles), f("touchPositionOffset", touchPositionOffset);
  f("beatInstrument", beatInstrument), f("beatScalingCurve", beatScalingCurve);
  f("beatScaleTime", beatScaleTime), f("alternateBeatScale", alternateBeatScale);
  f("alternatingBeatScale", alternatingBeatScale);
}

// Has to run before any touch or update, as these use monster_ and transformRef unchecked. A
// collider or jiggle bone that is already set is kept; otherwise one is looked for below the part.
void InteractionInstrument::Initialize(BasementMonster& monster) {
  monster_ = &monster;
  transformRef = boneController->mainBone ? boneController->mainBone : Ref<SceneObject>(&Owner());
  if (!col) col = GetBelow<Collider3D>();
  if (!jiggleBone) jiggleBone = GetBelow<Toolkit::JiggleBone>();
  if (beatInstrument) beatInstrument->OnBeat.Add(this, &InteractionInstrument::OnBeat);
}

void InteractionInstrument::ThrowNotes() const {
  Basement::PlayNotesAt(Basement::Instance()->touchMusicalParticles, *touch, Place());
}

// Expects touch to be set already, since the sound and the notes take it from there. The timer
// restarts here because OnTouchEnd tells a tap by it.
void InteractionInstrument::OnTouchStart() {
  if (touchNotes) touchNotes->Play();
  monster_->monsterAnimation.SetReaction(animationObject, true);
  if (touchSound == TouchSound::BodyPartGeneral)
    AudioManager::PlayEffect(Sound(&BasementAudioHub::bodyPartGeneralGrab), &*touch);
  boneController->hasTouch = true;
  touchTimer_ = 0;
  if (playTouchMusicParticles) ThrowNotes();
  monster_->monsterAnimation.PlayAnimation(touchStartAnimation, false);
  // If the blocked part is being held, its own next FrameLateUpdate sees this and ends that touch.
  if (blockInstrumentOnThisTouch) blockInstrumentOnThisTouch->isAvailableForTouches = false;
}

void InteractionInstrument::OnTouchUpdate() {
  const float seconds = Time::DeltaTime();
  const bool moves = Distance(touch->Position, touch->PrevPosition) > 1;
  // A moving finger brings the loop to full volume in a quarter of a second, and a resting one
  // silences it as fast. Steps of 1 or less count as resting.
  touchLoopVolumeMultiplier_ = Clamp01(touchLoopVolumeMultiplier_ + (moves ? 4 : -4) * seconds);
  if (touchLoopSound == TouchLoopSound::MouthMove)
    touchLoopSource_ =
        AudioManager::PlayLoop(Sound(&BasementAudioHub::mouthDraggingLoop), touchLoopSource_, Place(),
                               touchLoopVolumeMultiplier_, touchLoopVolumeMultiplier_ + 0.2f);
  touchTimer_ += seconds;
}

// Runs while touch is still set, because the release sound uses it; whoever calls this clears
// touch afterwards, as FrameLateUpdate does.
void InteractionInstrument::OnTouchEnd() {
  BasementMonsterAnimation& animation = monster_->monsterAnimation;
  animation.SetReaction(animationObject, false);
  if (touchSound == TouchSound::BodyPartGeneral)
    AudioManager::PlayEffect(Sound(&BasementAudioHub::bodyPartGeneralRelease), &*touch);
  boneController->hasTouch = false;
  if (touchTimer_ < Toolkit::STTouch::timeForTap) OnTap();
  // Comes after OnTap, so a short touch on a part that is far enough out starts both the tap
  // animation and this one.
  if (boneController->amountRepositioned > endAnimationBoneRepositionThreshold)
    animation.PlayAnimation(touchEndAnimation, false);
  if (blockInstrumentOnThisTouch) blockInstrumentOnThisTouch->isAvailableForTouches = true;
  Tracking::CatchTouches(OwnerName());
}

void InteractionInstrument::OnTap() { monster_->monsterAnimation.PlayAnimation(tapAnimation, false); }

void InteractionInstrument::FrameLateUpdate(float seconds) {
  if (!isAvailableForTouches && touch) {
    OnTouchEnd();
    touch = nullptr;
  }
  Owner().SetPosition(transformRef->Position() + touchPositionOffset);
  if (jiggleBone) {
    const Quaternion& turn = jiggleBone->Owner().LocalRotation();
    // These are parts of the quaternion, not angles: a small turn of 0.2 radians gives about 0.1.
    // They change places because a turn about y shows as a move along x, and the other way round.
    boneController->jiggleAmount = {turn.y, turn.x, 0};
  }
  if (!boneController->scaleOnSelection) return;
  // Has to precede Pulse, which reads the weight that is updated here.
  const float grabbed = scale_.Tick(*boneController, IsHeld(), seconds);
  Pulse(seconds);
  boneController->scaleTarget = beatScaleSmooth_ + grabbed;
}

// Time crosses the curves in scaleTime seconds, while weight changes from one curve to the other
// four times as fast: with a scaleTime of 0.4 that takes 0.1 seconds. Both curves are read at the
// same time and mixed, so letting go halfway doesn't make the scale jump.
float InteractionInstrument::GrabScale::Tick(const BoneControllerObject& bone, bool held, float seconds) {
  const float step = (held ? seconds : -seconds) / bone.scaleTime;
  time = Clamp01(time + step);
  weight = Clamp01(weight + 4 * step);
  MoveOn(smoothTime, time, 12, seconds);
  return Lerp(bone.unselectionScaleCurve(smoothTime), bone.selectionScaleCurve(smoothTime), weight);
}

// Whoever is held doesn't pulse.
void InteractionInstrument::Pulse(float seconds) {
  if (!beatInstrument) return;
  // Stops at 1, so after a pulse the end of the curve holds until OnBeat starts it again.
  beatScaleT_ = std::min(1.0f, beatScaleT_ + seconds / beatScaleTime);
  MoveOn(beatScaleSmooth_, beatScalingCurve(beatScaleT_) * altBeatScale_, 10, seconds);
  // Shrinks the kept value itself, so the effect adds up over the frames: a weight of 0.25 leaves
  // three quarters each time, and a full weight leaves nothing.
  beatScaleSmooth_ *= 1 - scale_.weight;
}

void InteractionInstrument::OnBeat() {
  beatScaleT_ = 0;
  // Even counts take y and odd ones x. The count goes up afterwards, so the choice is made with
  // the number of beats heard before this one.
  if (alternateBeatScale)
    altBeatScale_ = currentBeat_ % 2 == 1 ? alternatingBeatScale.x : alternatingBeatScale.y;
  ++currentBeat_;
}

void InteractionInstrument::SetTrackObjectValue(const Track& to, float value) const {
  if (to.trackObject) to.trackObject->Set(to.valueType, value * touchValueMultiplier_);
}

// Counts down from the 1 that OnTap sets to 0 within a quarter of a second. The tap curves are
// therefore read from their right end to their left.
float InteractionInstrument::TapBounce(float seconds) {
  return moveOnTapTime_ = std::max(0.0f, moveOnTapTime_ - 4 * seconds);
}

// --- Pressed

void InteractionInstrumentTouch::Fields(FieldVisitor& f) {
  InteractionInstrument::Fields(f);
  f("timeLength", timeLength);
}

void InteractionInstrumentTouch::FrameLateUpdate(float seconds) {
  InteractionInstrument::FrameLateUpdate(seconds);
  // Fills while held and empties at the same pace: with a timeLength of 2, half a second of
  // holding gives 0.25, which is gone half a second after release.
  currentTime_ = Clamp01(currentTime_ + (IsHeld() ? seconds : -seconds) / timeLength);
  boneController->amountRepositioned = currentTime_;
  Play(track, currentTime_);
  Play(secondaryTrack, currentTime_);
}

// --- Lips and corners of the mouth

void InteractionInstrumentBlendShape::Fields(FieldVisitor& f) {
  InteractionInstrument::Fields(f);
  f("moveAxis", moveAxis), f("axisBlendValue", axisBlendValue), f("movementClampX", movementClampX);
  f("movementClampY", movementClampY), f("interactionInstrumentPair", interactionInstrumentPair);
  f("antiEffect", antiEffect), f("repositionAmount", repositionAmount);
  f("repositionClamp", repositionClamp), f("transformReturnSpeed", transformReturnSpeed);
  f("alwaysReturnToInitialPosition", alwaysReturnToInitialPosition), f("tapCurve", tapCurve);
}

void InteractionInstrumentBlendShape::OnTouchStart() {
  InteractionInstrument::OnTouchStart();
  // Without this, the first Follow would take the way from the last touch's end to this one's
  // start for a drag.
  previousTouchWorldPos_ = TouchPoint();
  // Taken before the offset may be cleared, so that OnTap compares with where the part was when it
  // was touched.
  touchRepositioningOnStartTouch_ = touchRepositioning_;
  if (alwaysReturnToInitialPosition) touchRepositioning_ = {};
  timeOfTouch_ = Time::Now();
  returnOnTap_ = false;
}

void InteractionInstrumentBlendShape::OnTap() {
  const Vector3 moved = touchRepositioning_ - touchRepositioningOnStartTouch_;
  // The length is squared, so a part that moved less than about 0.32 goes home; one that was
  // dragged farther during the short touch stays.
  if (Dot(moved, moved) < 0.1f) BrainReset();
  moveOnTapTime_ = 1;
  InteractionInstrument::OnTap();
}

void InteractionInstrumentBlendShape::BrainReset() {
  returnOnTap_ = true;
  touchRepositioning_ = {};
}

// The other side does the same, unless it was touched later.
void InteractionInstrumentBlendShape::Mirror() const {
  const Ref<InteractionInstrumentBlendShape>& pair = interactionInstrumentPair;
  // Equal times stop both sides. Of a pair only the one touched last writes to the other, so they
  // never overwrite each other in turn.
  if (!pair || pair->timeOfTouch_ >= timeOfTouch_) return;
  pair->boneController->amountRepositioned = boneController->amountRepositioned;
  // The sides mirror each other, so x changes its sign: 0.3 here becomes -0.3 there, while y
  // stays.
  pair->touchRepositioning_ = Scale(touchRepositioning_, Vector3(-1, 1, 1));
  pair->returnOnTap_ = returnOnTap_;
}

void InteractionInstrumentBlendShape::Follow(float tapY, float seconds) {
  const Vector3 finger = TouchPoint(),
                way = (finger - std::exchange(previousTouchWorldPos_, finger)) * repositionAmount;
  const bool x = moveAxis == MoveAxis::All || moveAxis == MoveAxis::X,
             y = moveAxis == MoveAxis::All || moveAxis == MoveAxis::Y;
  // The axes are picked in the world's directions, before the step is turned into the bone's
  // space.
  touchRepositioning_ += boneController->ToBone({x ? way.x : 0, y ? way.y : 0, 0});
  touchRepositioning_.x = Clamp(touchRepositioning_.x, movementClampX.x, movementClampX.y);
  touchRepositioning_.y = Clamp(touchRepositioning_.y, movementClampY.x, movementClampY.y);
  // Comes after the limits of the axes, as a corner of their box can lie too far out: (1, 1) with
  // a clamp of 1 ends at about (0.71, 0.71). The limited offset is what is kept, so a finger that
  // overshoots and turns back moves the part at once.
  touchRepositioning_ = LimitedTo(touchRepositioning_, repositionClamp);
  MoveOn(boneController->targetPosition,
         boneController->initialPosition + touchRepositioning_ + Vector3(0, tapY, 0), 12, seconds);
}

void InteractionInstrumentBlendShape::FrameLateUpdate(float seconds) {
  InteractionInstrument::FrameLateUpdate(seconds);
  const float tapY = tapCurve(TapBounce(seconds)), moved = Dot(touchRepositioning_, touchRepositioning_);
  // The curve is read at the squared length over the clamp, so its range ends at repositionClamp
  // and not at 1: with a clamp of 2, an offset of 1 reads it at 0.5 and a full one at 2.
  MoveOn(boneController->amountRepositioned, axisBlendValue(moved / repositionClamp), 12, seconds);
  Mirror();
  // Gives way as soon as the opposing part is out by more than a tenth. OnTouchEnd isn't called
  // here, so hasTouch is cleared by hand, and the reset makes the part start for home in this same
  // frame.
  if (antiEffect && antiEffect->boneController->amountRepositioned > 0.1f) {
    BrainReset();
    boneController->hasTouch = false;
    touch = nullptr;
  }
  if (touch)
    Follow(tapY, seconds);
  else if (alwaysReturnToInitialPosition || returnOnTap_) {
    MoveOn(touchRepositioning_, {0, tapY, 0}, transformReturnSpeed, seconds);
    MoveOn(boneController->targetPosition, boneController->initialPosition, transformReturnSpeed, seconds);
  }
  Play(track, boneController->amountRepositioned);
}

// --- Pulled

void InteractionInstrumentDrag::Fields(FieldVisitor& f) {
  InteractionInstrument::Fields(f);
  f("repositionAmount", repositionAmount), f("repositionClamp", repositionClamp);
  f("touchDragMaxClamp", touchDragMaxClamp), f("transformReturnSpeed", transformReturnSpeed);
  f("alwaysReturnToInitialPosition", alwaysReturnToInitialPosition);
  f("onlyPlaysInstrumentOnTouch", onlyPlaysInstrumentOnTouch), f("tapMoveDirection", tapMoveDirection);
  f("tapCurve", tapCurve), f("hasPushZ", hasPushZ), f("pushOnlyOnY", pushOnlyOnY);
  f("invertPushZ", invertPushZ), f("zPushCurveY", zPushCurveY);
  f("applyAxisConstraints", applyAxisConstraints), f("axisConstraintMin", axisConstraintMin);
  f("axisConstraintMax", axisConstraintMax), f("thirdTrack", thirdTrack);
  f("thirdClipPitchValue", thirdClipPitchValue), f("fadeOutFirstTrack", fadeOutFirstTrack);
  f("fadeOutSecondTrack", fadeOutSecondTrack);
}

void InteractionInstrumentDrag::OnTouchStart() {
  InteractionInstrument::OnTouchStart();
  previousTouchWorldPos_ = TouchPoint();
  touchRepositioningOnStartTouch_ = touchRepositioning_;
  if (alwaysReturnToInitialPosition) touchRepositioning_ = {};
  returnOnTap_ = false;
}

void InteractionInstrumentDrag::OnTap() {
  InteractionInstrument::OnTap();
  const Vector3 moved = touchRepositioning_ - touchRepositioningOnStartTouch_;
  if (Dot(moved, moved) < 0.1f) BrainReset();
  moveOnTapTime_ = 1;
  // Remembers how far out the part was at this tap; FrameLateUpdate picks the direction of the
  // bounce by it.
  repositioningOnTouchStart_ = repositionDistance_;
}

void InteractionInstrumentDrag::BrainReset() {
  returnOnTap_ = true;
  touchRepositioning_ = {};
}

void InteractionInstrumentDrag::Pull(float seconds) {
  if (onlyPlaysInstrumentOnTouch) touchValueMultiplier_ = Clamp01(touchValueMultiplier_ + 4 * seconds);
  const Vector3 finger = TouchPoint(),
                way = (finger - std::exchange(previousTouchWorldPos_, finger)) * repositionAmount;
  // Limited by touchDragMaxClamp and not by repositionClamp, so a held part can go beyond the
  // point where it would rest. LetGo brings it back from there.
  touchRepositioning_ = LimitedTo(touchRepositioning_ + boneController->ToBone(way), touchDragMaxClamp);
  if (applyAxisConstraints)
    touchRepositioning_ = ClampMinMax(touchRepositioning_, boneController->localLookRotation,
                                      axisConstraintMin, axisConstraintMax);
  MoveOn(boneController->targetPosition, boneController->initialPosition + touchRepositioning_, 12, seconds);
}

// Let go beyond its clamp, it settles at a part of that.
void InteractionInstrumentDrag::LetGo(const Vector3& bounce, float seconds) {
  if (alwaysReturnToInitialPosition || returnOnTap_)
    touchRepositioning_ = {};
  else if (repositionDistance_ > repositionClamp) {
    const float length = touchRepositioning_.Length(),
                settles = repositionClamp * repositionClamp / touchDragMaxClamp;
    const Vector3 there = length > 0.00001f ? touchRepositioning_ * (settles / length) : Vector3();
    MoveOn(touchRepositioning_, {there.x, there.y, 0}, transformReturnSpeed, seconds);
  }
  // The bounce goes into the target alone. Kept in touchRepositioning_, it would add up from frame
  // to frame.
  MoveOn(boneController->targetPosition, boneController->initialPosition + bounce + touchRepositioning_,
         transformReturnSpeed, seconds);
  if (onlyPlaysInstrumentOnTouch) touchValueMultiplier_ = Clamp01(touchValueMultiplier_ - 4 * seconds);
}

// Nearer or farther, the more it is pulled.
void InteractionInstrumentDrag::Push(float seconds) {
  // Both ways lead to 0 to 1 after the second division. By length it grows with the square: pulled
  // 1 of 2, it is 0.25, where y alone would give 0.5.
  const float pulled = pushOnlyOnY ? std::abs(touchRepositioning_.y)
                                   : Dot(touchRepositioning_, touchRepositioning_) / touchDragMaxClamp;
  const float depth = zPushCurveY(pulled / touchDragMaxClamp);
  MoveOn(zPushSmooth_, invertPushZ ? -depth : depth, 10, seconds);
  // Replaces the z that Pull or LetGo has just set, so it has to come after them.
  boneController->targetPosition.z = boneController->initialPosition.z + zPushSmooth_;
}

void InteractionInstrumentDrag::FrameLateUpdate(float seconds) {
  InteractionInstrument::FrameLateUpdate(seconds);
  // A part that was already out by 0.1 or more when tapped bounces the opposite way.
  const float side = repositioningOnTouchStart_ >= 0.1f ? -1.0f : 1.0f;
  const Vector3 bounce = boneController->ToBone(tapMoveDirection) * (side * tapCurve(TapBounce(seconds)));
  // Measured before Pull or LetGo moves the target, so these and the tracks work with the distance
  // at the start of the frame. Divided by the clamp, it exceeds 1 when the part is pulled beyond
  // it.
  repositionDistance_ = boneController->Moved().XY().Length();
  boneController->amountRepositioned = repositionDistance_ / repositionClamp;
  IsHeld() ? Pull(seconds) : LetGo(bounce, seconds);
  if (hasPushZ) Push(seconds);
  PlayTracks();
}

void InteractionInstrumentDrag::PlayTracks() const {
  const float pulled = repositionDistance_ / repositionClamp;
  Play(track, pulled);
  Play(secondaryTrack, pulled);
  if (!thirdTrack.trackObject) return;
  // Runs from 0 at the clamp to 1 at the maximum and is negative inside the clamp: with 1 and 3, a
  // distance of 2 gives 0.5. The maximum has to be the larger of the two.
  const float beyond = (repositionDistance_ - repositionClamp) / (touchDragMaxClamp - repositionClamp);
  Play(thirdTrack, beyond);
  // Rounded to whole notes, so the pitch climbs in steps while the pull is smooth.
  thirdTrack.trackObject->SetClipPitch(
      NoteSequence::GetPitchFromNote(RoundToInt(thirdClipPitchValue(beyond))));
  if (beyond <= 0) return;
  // Overwrites what the first two tracks were given above, so it has to come last. The fade is
  // quick: 0.1 beyond leaves half, and from 0.2 on they are silent.
  const float rest = Clamp01(1 - 5 * beyond);
  if (fadeOutFirstTrack) SetTrackObjectValue(track, rest);
  if (fadeOutSecondTrack) SetTrackObjectValue(secondaryTrack, rest);
}

// --- The nose

void InteractionInstrumentNose::Fields(FieldVisitor& f) {
  InteractionInstrumentDrag::Fields(f);
  f("headRotationController", headRotationController), f("headRotationCurveX", headRotationCurveX);
  f("headRotationCurveY", headRotationCurveY);
}

void InteractionInstrumentNose::OnTouchEnd() {
  InteractionInstrumentDrag::OnTouchEnd();
  // Only after the base's OnTouchEnd, which still needs the time to recognise a tap.
  touchTimer_ = 0;
  AudioManager::PlayEffect(Sound(&BasementAudioHub::noseSnapBack));
}

// A small pull is followed at once, a large one smoothly.
void InteractionInstrumentNose::FrameLateUpdate(float seconds) {
  InteractionInstrumentDrag::FrameLateUpdate(seconds);
  const Vector2 pulled = IsHeld() ? touchRepositioning_.XY() : Vector2();
  const float x = std::abs(pulled.x) / touchDragMaxClamp, y = std::abs(pulled.y) / touchDragMaxClamp;
  const Vector2 wanted(pulled.x * headRotationCurveX(x), pulled.y * headRotationCurveY(y));
  Vector2 slow = smooth_;
  MoveOn(slow, wanted, 12, seconds);
  // The farther the pull, the more the smoothed value counts: at a quarter of the maximum it makes
  // up a quarter of the result. Each axis is weighted by itself.
  smooth_ = {Lerp(wanted.x, slow.x, Clamp01(x)), Lerp(wanted.y, slow.y, Clamp01(y))};
  // A pull sideways turns the head about y, and one upwards about x with the sign reversed.
  MoveOn(headRotationSmooth_, {-smooth_.y, smooth_.x, 0}, IsHeld() ? 16.0f : 10.0f, seconds);
  headRotationController->touchRotationAngles = headRotationSmooth_;
  if (IsHeld())
    MoveOn(touchFlangeT_, Clamp01(4 * touchTimer_), 8, seconds);
  else
    touchFlangeT_ = 0;
  const float wiggle = std::abs(smooth_.x + smooth_.y) * 0.01f;
  // Replaces the value that the pulled part's update has just given the same track, so it must
  // follow that call. An offset sum of 2 adds 0.02.
  SetTrackObjectValue(track, track.curveValue(touchFlangeT_) + wiggle);
}

// --- The eyes

void IntereactionInstrumentEye::Fields(FieldVisitor& f) {
  InteractionInstrumentDrag::Fields(f);
  f("eyeSocketController", eyeSocketController), f("eyeSocketPushCurve", eyeSocketPushCurve);
  f("eyeString", eyeString), f("eyeHole", eyeHole), f("eyeBack", eyeBack);
  f("snapBackAnimation", snapBackAnimation);
}

void IntereactionInstrumentEye::Initialize(BasementMonster& monster) {
  InteractionInstrumentDrag::Initialize(monster);
  ShowOut(false);
}

// The flag and the three objects change together here, so the eye is never half out.
void IntereactionInstrumentEye::ShowOut(bool out) {
  eyePoppedOut_ = out;
  eyeString->SetActive(out);
  eyeHole->SetActive(out);
  eyeBack->SetActive(out);
}

void IntereactionInstrumentEye::OnTouchEnd() {
  Achievements::SetAchievementCompleted(Achievements::AchievementsList::eyballSound);
  InteractionInstrumentDrag::OnTouchEnd();
}

void IntereactionInstrumentEye::EyePopOut() {
  ShowOut(true);
  AudioManager::PlayEffect(Sound(&BasementAudioHub::eyePopOut), Place());
}

void IntereactionInstrumentEye::EyeSnapBack() {
  ShowOut(false);
  AudioManager::PlayEffect(Sound(&BasementAudioHub::eyeSnapBack), Place());
  monster_->monsterAnimation.PlayAnimation(snapBackAnimation, false);
}

void IntereactionInstrumentEye::StayInSocket(Vector3& socket, float seconds) {
  const Vector3 moved = boneController->Moved();
  // The socket goes along with the eye in x and y. Its z is passed through, as FrameLateUpdate
  // sets that itself.
  MoveOn(socket, {moved.x, moved.y, socket.z}, 20, seconds);
  float& depth = boneController->targetPosition.z;
  MoveOn(depth, boneController->initialPosition.z + (IsHeld() ? 0.25f : 0), IsHeld() ? 6.0f : 8.0f, seconds);
}

void IntereactionInstrumentEye::HangOut(Vector3& socket, float seconds) {
  const Vector3 moved = boneController->Moved();
  const float length = moved.XY().Length(),
              share = length > 0.00001f ? 0.3f * repositionClamp / touchDragMaxClamp / length : 0;
  MoveOn(socket, {moved.x * share, moved.y * share, socket.z}, transformReturnSpeed, seconds);
  MoveOn(boneController->targetPosition.z, boneController->initialPosition.z + 0.9f, 16, seconds);
  // A held eye stays out even when it is brought back inside the clamp; it snaps in only after
  // release.
  if (eyePoppedOut_ && !IsHeld() && repositionDistance_ < repositionClamp) EyeSnapBack();
}

void IntereactionInstrumentEye::StretchString() const {
  const Vector3 from = eyeSocketController->mainBone->Position(), to = Place();
  eyeString->SetPosition(from);
  // Two points this close give no usable direction, so the string keeps its last rotation.
  if (Distance(from, to) > 0.01f) eyeString->SetRotation(Quaternion::LookRotation(to - from));
  eyeString->SetLocalScale(Vector3(1, 1, Distance(from, to)));
}

void IntereactionInstrumentEye::FrameLateUpdate(float seconds) {
  InteractionInstrumentDrag::FrameLateUpdate(seconds);
  // Checked after the base has measured the distance and before the socket is placed, so the
  // socket hangs out in the very frame the eye pops. The flag keeps the sound from repeating while
  // the pull lasts.
  if (!eyePoppedOut_ && IsHeld() && repositionDistance_ > repositionClamp - 0.01f) EyePopOut();
  Vector3 socket = eyeSocketController->Moved();
  if (eyePoppedOut_ || repositionDistance_ >= repositionClamp)
    HangOut(socket, seconds);
  else
    StayInSocket(socket, seconds);
  const float sideways = std::abs(touchRepositioning_.x) / touchDragMaxClamp;
  MoveOn(eyeSocketPushSmoothZ_, eyeSocketPushCurve(sideways), 10, seconds);
  // Depth depends on the sideways pull alone, whichever of the two branches has placed the socket.
  socket.z = eyeSocketPushSmoothZ_;
  eyeSocketController->targetPosition = eyeSocketController->initialPosition + socket;
  if (eyeSocketController->scaleOnSelection)
    eyeSocketController->scaleTarget = socketScale_.Tick(*eyeSocketController, IsHeld(), seconds);
  if (eyePoppedOut_) StretchString();
}

}  // namespace Creakhall
