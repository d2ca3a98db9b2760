/*
 * Runs a row of cubes that pass a call along by taps, and folds them into one another once the
 * call gets back to the first. ActiveTick moves the clocks the row shares and ticks the beats in
 * row order; each beat turns its own clocks into state, place and size. Beats work on each other
 * through nextBeat_: Appear brings the next one up or starts to close it, and IsVisible tells when
 * the ball must come back. Setup links the beats, so it has to run before a reset, touch or tick.
 * GetStartingPositionFarthestTo picks the row, so it belongs before OnActivated.
 */
#include "modules/Creakhall/topfloor/cube/RythmCube.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"

using namespace engine;
using Fx = Creakhall::TopFloorCubeAudioHub;

namespace Creakhall {

// Without a camera controller this does nothing.
static void Shake(float duration, float angle, float radius) {
  if (const Ref<CameraController>& camera = TopFloor::Here().cameraController)
    camera->ScreenShake(duration, angle, radius);
}

// --- One of the row

void TopFloorRythmCubeBeat::Set(TopFloorRythmCube& cube, TopFloorRythmCubeBeat& next, int index) {
  // Plain pointers into the puzzle and its vectors: neither may move, and the rows may not grow,
  // once Setup has run.
  rythmCube_ = &cube;
  nextBeat_ = &next;
  beatIndex_ = index;
  // Taken before anything moves the pivot. Travel and Show change it each tick, so later places
  // and sizes are worked out from these two.
  originalPosition_ = graphicsPivot->Position();
  originalScale_ = graphicsPivot->LocalScale();
  insideBallTrail_ = insideBallPivot->Get<TrailRenderer>();
  graphicsPivot->GetBelow<Renderer>()->SetSharedMaterial(cube.MaterialOf(index).material);
}

// The row is a ring, so the last one is known by having the first one after it.
bool TopFloorRythmCubeBeat::IsLast() const { return nextBeat_->IsFirst(); }

// Callers pass two semitones for each place in the row: the cube with index 3 comes up with 6 and
// goes away with -6.
static void Play(const AudioManager::Effect& effect, const Vector3& place, float semitones = 0) {
  AudioManager::PlayEffect(effect, place, AudioManager::kOwnVolume, Utils::ComputeNotePitch(semitones));
}

void TopFloorRythmCubeBeat::OnReset() {
  ResetAllVars();
  // ResetAllVars may have left appear_ alone, as it does for the first cube, so it is cleared
  // here. After this even the first one is hidden, until OnActivated brings it up.
  appear_ = disappear_ = closing_ = hang_ = nextHangToneTimer_ = -1;
  hasAppearAnimation_ = hasBall_ = true;
  finishedCubeAnimation_ = isCompleted_ = hasCancelledTone_ = false;
  pendingHangTones_ = 0;
  graphicsPivot->SetPosition(originalPosition_);
  graphicsPivot->SetLocalScale(originalScale_);
  graphicsPivot->SetActive(false);
  insideBallPivot->SetActive(false);
  insideBallShadow_.Drop();
  shadow_.Drop();
}

void TopFloorRythmCubeBeat::OnActivated() {
  OnReset();
  if (!IsFirst()) return;
  Appear(false);
  appearFromPrevPuzzle_ = 0;
}

// A call that comes back to a cube that is still there closes the row.
bool TopFloorRythmCubeBeat::Appear(bool animate) {
  if (state_ == State::None) {
    hasAppearAnimation_ = animate;
    // Starting at the end of the curve gives the first cube its full size at once and lets it
    // leave Appearing without a wait.
    appear_ = animate ? 0 : rythmCube_->appearScaleCurve.Duration();
    if (!animate) return false;
    // Only cubes that pop up are counted, not the first one. Land turns the count into rings.
    ++rythmCube_->maxBeatCount;
    Play(CubeSound(&Fx::rythmCube_cubeAppearEffect), originalPosition_,
         2.0f * static_cast<float>(beatIndex_));
    return false;
  }
  hasBall_ = false;
  // The clocks of the whole row start just once: the shake when the first cube has reached the
  // second, the way to the middle when the last one is reached.
  if (!std::exchange(isCompleted_, true)) {
    if (beatIndex_ == 1) rythmCube_->shakeAnimationTime = 0;
    if (IsLast()) rythmCube_->endTransitionAnimationTime = 0;
    if (IsFirst()) Play(CubeSound(&Fx::rythmCube_prepareEndingEffect), originalPosition_);
  }
  if (closing_ < 0) closing_ = 0;
  return true;
}

void TopFloorRythmCubeBeat::Take(STTouch& touch) {
  touch.Used = true;
  touch_ = &touch;
}

void TopFloorRythmCubeBeat::LetGo(const STTouch& touch) {
  if (touch_ == &touch) touch_ = nullptr;
}

// The order matters. Close overwrites the launched_ that Launch has set, and PlaceBall and Show
// both read it. States change after the drawing, so a new one shows in the next tick; ToneTick
// comes last, so the first ring sounds in the tick of the landing.
void TopFloorRythmCubeBeat::Tick(float seconds) {
  Launch(seconds);
  Close(seconds);
  PlaceBall(seconds);
  Show(seconds);
  CheckStateChange();
  ToneTick(seconds);
}

// As long as a finger is down, the ball stays in.
void TopFloorRythmCubeBeat::Launch(float seconds) {
  // launched_ is a time to look up in jumpOffCurve, not a distance. While the ball falls open_
  // stands still, so it comes back from the point it had reached.
  launched_ = std::max(0.0f, open_);
  if (open_ < 0 || falls_) return;
  const TopFloorRythmCube& cube = *rythmCube_;
  const float before = open_, limit = cube.touchDownLimit;
  open_ += seconds;
  // jumpOffCurve is still 0 at the limit of 0.3, so a held ball hasn't moved. The burst at 0.31
  // and the beep at 0.4 lie beyond the limit and thus wait for the finger to lift.
  if (state_ == State::Tapped && touch_) open_ = std::min(open_, limit);
  // True in the one tick that steps over the moment, whatever the frame rate.
  auto passes = [&](float moment) { return before < moment && open_ >= moment; };
  if (passes(limit + 0.01f))
    cube.PlayBurst(originalPosition_, nextBeat_->originalPosition_, cube.MaterialOf(beatIndex_).cubeColor);
  if (passes(limit + 0.1f)) {
    Play(CubeSound(&Fx::rythmCube_touchPressReleaseEffect), originalPosition_);
    Play(CubeSound(&Fx::rythmCube_beepEffect), originalPosition_, 2.0f * static_cast<float>(beatIndex_));
  }
  const float event = IsLast() ? cube.endNextBeatAppearTimeEvent : cube.nextBeatAppearTimeEvent;
  // Appear is true only if the next cube was there already, which is how the last one finds the
  // first. The ball is then handed over and no longer drawn.
  if (state_ == State::BallGoingUp && passes(event) && nextBeat_->Appear(true)) hasBall_ = false;
  // The clock stops at the event, so the ball hangs just short of the next cube while this one
  // waits: at 0.8, where the curve ends at 0.85.
  open_ = state_ == State::Tapped ? open_ : std::min(open_, event);
  launched_ = open_;
}

// Each flies into the next one, the first after a pause.
void TopFloorRythmCubeBeat::Close(float seconds) {
  if (closing_ < 0) return;
  const TopFloorRythmCube& cube = *rythmCube_;
  // With the defaults the first cube leaves after 3 + 0.35 = 3.35 seconds, the others after 0.35.
  const float wait = (IsFirst() ? cube.pauseBeforeEnd : 0) + cube.closingLength, before = closing_;
  closing_ += seconds;
  const float flown = cube.endJumpOffCurve(std::max(0.0f, before - wait));
  launched_ = cube.endJumpOffCurve(std::max(0.0f, closing_ - wait));
  if (IsLast() || finishedCubeAnimation_) return;
  if (before < wait && closing_ >= wait)
    Play(CubeSound(&Fx::rythmCube_endingMoveEffect), originalPosition_,
         2.0f * static_cast<float>(beatIndex_));
  // Compares what endJumpOffCurve gives, not seconds since the start. The next cube is set off in
  // the tick where that value gets to 0.6, and finishedCubeAnimation_ keeps it from happening
  // twice.
  if (flown >= cube.endNextBeatAppearTimeEvent || launched_ < cube.endNextBeatAppearTimeEvent) return;
  nextBeat_->Appear(true);
  finishedCubeAnimation_ = true;
  graphicsPivot->SetActive(false);
  shadow_.Drop();
}

// In an arc from this cube to the next.
void TopFloorRythmCubeBeat::PlaceBall(float seconds) {
  if (goingDown_ >= 0) goingDown_ += seconds * goingDownSpeedFactor_;
  const float back = goingDown_ >= 0 ? rythmCube_->jumpDownCurve(goingDown_) : 0;
  // Way out times what is left of the way back: 0.8 out and half back leaves 0.4 of the distance.
  const float share = rythmCube_->jumpOffCurve(launched_) * (1 - back);
  const bool isOut = closing_ < 0 && (state_ == State::BallGoingUp || state_ == State::BallGoingDown ||
                                      state_ == State::WaitingForNextCube);
  const Vector3 middle(0, 0.8f, 0);
  // The arc is 0 at both ends and highest halfway: 4.4 * 0.5 * 0.5 = 1.1 above the line between
  // the cubes.
  insideBallPivot->SetPosition(Lerp(originalPosition_, nextBeat_->originalPosition_, share) + middle +
                               Vector3(0, 4.4f * share * (1 - share), 0));
  const bool wasSeen = insideBallPivot->ActiveSelf(), isSeen = isOut && hasBall_;
  if (wasSeen != isSeen) insideBallPivot->SetActive(isSeen);
  // The pivot also moves while it is hidden. Clearing the trail keeps it from drawing a streak
  // from where the ball was last seen.
  if (isSeen && !wasSeen && insideBallTrail_) insideBallTrail_->Clear();
  if (isSeen)
    insideBallShadow_.Tick(*insideBallPivot, {0.7f, 0.01f, 0.7f}, TopFloor::ShadowPlane());
  else
    insideBallShadow_.Drop();
}

void TopFloorRythmCubeBeat::Show(float seconds) {
  // Close has hidden the cube, but its appear_ still runs; going on would switch it on again.
  if (finishedCubeAnimation_) return;
  const TopFloorRythmCube& cube = *rythmCube_;
  // Only these four are moved here. open_, closing_ and goingDown_ are moved in Launch, Close and
  // PlaceBall.
  for (float* time : {&appear_, &disappear_, &close_, &hang_})
    if (*time >= 0) *time += seconds;
  const float there =
      appear_ < 0 ? 0 : cube.appearScaleCurve(appear_) * cube.disappearScaleCurve(std::max(0.0f, disappear_));
  Vector3 size = originalScale_;
  if (open_ >= 0 && !falls_) size += cube.openScaleCurve.EvaluateXYX(open_);
  if (close_ >= 0) size += cube.closeScaleCurve.EvaluateXYX(close_);
  if (hang_ >= 0) size += cube.hangScaleCurve.EvaluateXYX(hang_);
  // Replaces the size built so far: throwing, shutting and ringing no longer count once the row
  // closes.
  if (closing_ >= 0) size = ShakenSize();
  if (appearFromPrevPuzzle_ >= 0)
    size = size * cube.firstBeatAppearScaleCurve(appearFromPrevPuzzle_ += seconds);
  graphicsPivot->SetActive(there > 0);
  // Keeps the scale from becoming exactly zero.
  graphicsPivot->SetLocalScale(size * std::max(there, 0.001f));
  if (closing_ >= 0) Travel();
  if (there > 0) shadow_.Tick(*graphicsPivot, {1, 0.01f, 1}, TopFloor::ShadowPlane());
}

// It gets smaller as it flies into the next one.
Vector3 TopFloorRythmCubeBeat::ShakenSize() const {
  const TopFloorRythmCube& cube = *rythmCube_;
  Vector3 size = originalScale_;
  // Down to half size by the time launched_ is 0.5: at 0.25 the factor is 0.75, and from 0.5 on it
  // stays 0.5.
  if (!IsLast()) size = size * (1 - 0.5f * std::min(2 * launched_, 1.0f));
  if (IsFirst())
    size += cube.preEndingShakeScaleCurve.EvaluateXYX(cube.preEndShakeTimeSpeedCurve(closing_)) *
            cube.preEndShakeScaleWeightCurve(closing_);
  if (const float shaken = cube.shakeAnimationTime; shaken >= 0)
    size += cube.endShakeScaleCurve.EvaluateXYX(cube.endShakeTimeSpeedCurve(shaken)) *
            cube.endShakeTimeScaleCurve(shaken);
  return Scale(size, cube.preEndingStartScaleCurve.EvaluateXYX(closing_));
}

// The last one carries all of them to the middle, and sinks.
void TopFloorRythmCubeBeat::Travel() {
  const TopFloorRythmCube& cube = *rythmCube_;
  const Vector3 shiver =
      cube.shakeAnimationTime >= 0 || IsFirst() ? cube.endShakeOffsetCurve.Evaluate(closing_) : Vector3();
  if (!IsLast()) {
    const float share = cube.jumpOffCurve(launched_);
    graphicsPivot->SetPosition(Lerp(originalPosition_, nextBeat_->originalPosition_, share) +
                               Vector3(0, 3 * share * (1 - share), 0) + shiver);
    return;
  }
  const float time = cube.endTransitionAnimationTime,
              there = cube.endTransitionGoToCenterOffsetCurve.Duration();
  const Vector3 center = cube.centerPositionPivot->Position();
  // The default curve dips to -0.08 first, so the cube draws back a little before it sets off, and
  // is in the middle after 0.8 seconds.
  Vector3 place =
      originalPosition_ + (center - originalPosition_) * cube.endTransitionGoToCenterOffsetCurve(time);
  if (time > there) {
    const float end = cube.endPositionPivot->Position().y;
    // The factor is a share of the height above the end: 1 at the start, 1.15 for a small hop,
    // then 0 at the bottom.
    place.y = end + (place.y - end) * cube.endTransitionGoDownOffsetCurve(time - there);
  }
  graphicsPivot->SetPosition(place + shiver);
}

void TopFloorRythmCubeBeat::Press() {
  state_ = State::Tapped;
  // Launch has already run in this tick, so the throw starts to move in the next one.
  open_ = 0;
  falls_ = false;
  goingDownSpeedFactor_ = 1;
  Play(IsFirst() ? CubeSound(&Fx::rythmCube_pickUpPhoneToneEffect)
                 : CubeSound(&Fx::rythmCube_touchPressEffect),
       originalPosition_);
}

void TopFloorRythmCubeBeat::CheckStateChange() {
  const TopFloorRythmCube& cube = *rythmCube_;
  switch (state_) {
    case State::None:
      if (appear_ >= 0) state_ = State::Appearing;
      break;
    case State::Appearing:
      if (touch_) return Press();
      if (appear_ >= cube.appearScaleCurve.Duration()) state_ = State::Idle;
      break;
    case State::Idle:
      if (touch_) return Press();
      // A cube that popped up and wasn't tapped goes away at once; the first one stays here until
      // a finger comes.
      if (hasAppearAnimation_) state_ = State::Disappearing;
      break;
    case State::Tapped:
      if (!touch_) state_ = State::BallGoingUp;
      break;
    case State::BallGoingUp:
      // The next cube turns visible in its own Tick, which follows this one, so the change to
      // waiting usually comes a tick after Appear. From then on OnTouchStart gives new fingers to
      // the next cube.
      if (nextBeat_->IsVisible()) {
        state_ = State::WaitingForNextCube;
      } else if (touch_) {  // a tap while the ball flies breaks the call off
        goingDownSpeedFactor_ = 2;
        GoDown();
      }
      break;
    case State::WaitingForNextCube:
      if (nextBeat_->IsVisible() || isCompleted_) break;
      goingDownSpeedFactor_ *= nextBeat_->GoingDownSpeedFactor();
      GoDown();
      break;
    case State::BallGoingDown:
      if (cube.jumpDownCurve(goingDown_) > 0.95f) Land();
      break;
    case State::Closing:
      if (close_ <= cube.closeScaleCurve.Duration()) break;
      if (hasAppearAnimation_)
        state_ = State::Disappearing;
      else
        ResetAllVars();
      break;
    case State::Disappearing:
      // The first pass starts the clock, later ones wait for it to end. Only the reset to None
      // lets the cube before see this one gone and take its ball back.
      if (disappear_ < 0) {
        disappear_ = 0;
        Play(CubeSound(&Fx::rythmCube_cubeAppearEffect), originalPosition_,
             -2.0f * static_cast<float>(beatIndex_));
      } else if (disappear_ > cube.disappearScaleCurve.Duration()) {
        ResetAllVars();
      }
      break;
  }
}

void TopFloorRythmCubeBeat::GoDown() {
  state_ = State::BallGoingDown;
  falls_ = true;
  goingDown_ = 0;
  if (goingDownSpeedFactor_ != 1)
    Play(CubeSound(&Fx::rythmCube_insideBallJumpEffect), originalPosition_,
         2.0f * static_cast<float>(rythmCube_->maxBeatCount - beatIndex_));
}

// Nobody answered: the first one rings once for each cube that came up, and once more.
void TopFloorRythmCubeBeat::Land() {
  state_ = State::Closing;
  close_ = 0;
  if (!IsFirst())
    return Play(CubeSound(&Fx::rythmCube_beepEffect), originalPosition_,
                -2.0f * static_cast<float>(beatIndex_));
  // With two cubes that came up this makes 3 rings, half a second apart. The exchange also clears
  // the count for the next call.
  pendingHangTones_ = std::exchange(rythmCube_->maxBeatCount, 0) + 1;
  nextHangToneTimer_ = 0;
  hasCancelledTone_ = goingDownSpeedFactor_ != 1;
}

void TopFloorRythmCubeBeat::ToneTick(float seconds) {
  // Land sets the timer to 0, so the first ring comes at once. After the last one the timer stays
  // below 0 and this returns early.
  if (nextHangToneTimer_ < 0 || (nextHangToneTimer_ -= seconds) >= 0) return;
  hang_ = 0;
  Play(hasCancelledTone_ ? CubeSound(&Fx::rythmCube_cancelledCallBeepEffect)
                         : CubeSound(&Fx::rythmCube_callNotAnsweredBeepEffect),
       originalPosition_);
  if (--pendingHangTones_ > 0) nextHangToneTimer_ = 0.5f;
}

// The first one is there again at once.
void TopFloorRythmCubeBeat::ResetAllVars() {
  open_ = close_ = goingDown_ = -1;
  falls_ = false;
  state_ = State::None;
  goingDownSpeedFactor_ = 1;
  // A finger still down is forgotten; it has to be lifted and put down again to count.
  touch_ = nullptr;
  // The first cube keeps appear_, so CheckStateChange takes it from None back to Idle without a
  // new animation. The rings are left alone too and may go on after that.
  if (hasAppearAnimation_) appear_ = disappear_ = -1;
}

// --- All of them

void TopFloorRythmCube::Fields(FieldVisitor& f) {
  TopFloorCubePuzzleBase::Fields(f);
  f("sequences", sequences), f("centerPositionPivot", centerPositionPivot),
      f("endPositionPivot", endPositionPivot);
  f("cubeMaterial", cubeMaterial), f("materialInfos", materialInfos);
  f("rythmCubeParticles", rythmCubeParticles), f("jumpOffCurve", jumpOffCurve),
      f("jumpDownCurve", jumpDownCurve);
  f("endJumpOffCurve", endJumpOffCurve), f("openScaleCurve", openScaleCurve),
      f("closeScaleCurve", closeScaleCurve);
  f("hangScaleCurve", hangScaleCurve), f("appearScaleCurve", appearScaleCurve);
  f("disappearScaleCurve", disappearScaleCurve), f("endShakeOffsetCurve", endShakeOffsetCurve);
  f("endTransitionGoToCenterOffsetCurve", endTransitionGoToCenterOffsetCurve);
  f("endTransitionGoDownOffsetCurve", endTransitionGoDownOffsetCurve), f("touchDownLimit", touchDownLimit);
  f("nextBeatAppearTimeEvent", nextBeatAppearTimeEvent);
  f("endNextBeatAppearTimeEvent", endNextBeatAppearTimeEvent);
}

void TopFloorRythmCube::Setup() {
  for (MaterialInfo& info : materialInfos) {
    // A copy for each entry, so colours and scroll direction don't run into each other. This loop
    // must come before Set, which puts the materials on the cubes.
    info.material = cubeMaterial->Copy();
    info.material->SetColor("_CubeColor", info.cubeColor);
    info.material->SetColor("_PatternColor", info.patternColor);
    info.material->SetColor("_CenterOverlayColor", info.overlayColor);
    info.material->SetFloat("_TimeSignX", info.scrollSign.x);
    info.material->SetFloat("_TimeSignY", info.scrollSign.y);
  }
  for (CubeBeatSequence& row : sequences)
    for (size_t i = 0; i < row.cubeBeats.size(); ++i)
      row.cubeBeats[i].Set(*this, row.cubeBeats[(i + 1) % row.cubeBeats.size()], static_cast<int>(i));
}

Vector3 TopFloorRythmCube::GetStartingPositionFarthestTo(const Vector3& position) {
  // Below any distance, so the first row is always taken to begin with; on a tie the earlier row
  // stays. There must be at least one row, and none may be empty.
  float farthest = -1;
  for (size_t i = 0; i < sequences.size(); ++i) {
    const float away = Utils::XZDistance(sequences[i].cubeBeats.front().Place(), position);
    if (away > farthest) {
      farthest = away;
      row_ = i;
    }
  }
  return Beats().front().Place();
}

void TopFloorRythmCube::ResetPuzzle() {
  // All rows, not just the chosen one, since row_ may have changed since the last run.
  for (CubeBeatSequence& row : sequences)
    for (TopFloorRythmCubeBeat& beat : row.cubeBeats) beat.OnReset();
  shakeAnimationTime = endTransitionAnimationTime = -1;
  maxBeatCount = 0;
}

void TopFloorRythmCube::OnActivated() {
  ResetPuzzle();
  isCompleted_ = false;
  for (TopFloorRythmCubeBeat& beat : Beats()) beat.OnActivated();
  Shake(0.2f, 2, 0.05f);
}

// A finger anywhere is for the first cube that doesn't wait for another one.
void TopFloorRythmCube::OnTouchStart(STTouch& touch) {
  if (touch.Used) return;
  for (TopFloorRythmCubeBeat& beat : Beats()) {
    // A cube that holds a finger blocks a second one. While a ball flies its cube isn't waiting
    // yet, so a tap then lands there and breaks the call off.
    if (beat.HasTouch()) return;
    if (!beat.IsWaiting()) return beat.Take(touch);
  }
}

void TopFloorRythmCube::OnTouchEnd(STTouch& touch) {
  for (TopFloorRythmCubeBeat& beat : Beats()) beat.LetGo(touch);
}

void TopFloorRythmCube::PlayBurst(const Vector3& from, const Vector3& to, const Color& color) const {
  const Vector3 way = (to - from).Normalized();
  rythmCubeParticles->main.startColor = color;
  // One unit from the cube toward the next, at the height where the ball starts.
  rythmCubeParticles->Owner().SetPosition(from + way + Vector3(0, 0.8f, 0));
  rythmCubeParticles->Owner().SetRotation(Quaternion::LookRotation(way));
  rythmCubeParticles->Play();
}

// The first one's goes the other way.
void TopFloorRythmCube::ScrollPatterns() {
  // One round takes 50 seconds: at 60 seconds 1.2 wraps to 0.2. The wrap comes before the cast, so
  // a long running time doesn't coarsen the float.
  const auto moved = static_cast<float>(std::fmod(Time::Now() * 0.02, 1.0));
  for (size_t i = 0; i < materialInfos.size(); ++i)
    materialInfos[i].material->SetFloat("_TimePanner", i == 0 ? -moved : moved);
}

void TopFloorRythmCube::ActiveTick() {
  const float seconds = Time::DeltaTime();
  ScrollPatterns();
  if (shakeAnimationTime >= 0) {
    shakeAnimationTime += seconds;
    // Asked for in each tick, with the source from the tick before handed back in.
    completedLoopSource_ = AudioManager::PlayLoop(CubeSound(&Fx::rythmCube_modemLoop), completedLoopSource_);
  }
  for (TopFloorRythmCubeBeat& beat : Beats()) beat.Tick(seconds);
  if (endTransitionAnimationTime < 0 || isCompleted_) return;
  endTransitionAnimationTime += seconds;
  // 0.8 + 0.7 = 1.5 seconds with the default curves, the time the last cube needs in Travel.
  // isCompleted_ then keeps the confetti from coming again.
  if (endTransitionAnimationTime <=
      endTransitionGoToCenterOffsetCurve.Duration() + endTransitionGoDownOffsetCurve.Duration())
    return;
  PlayConfettiAt(centerPositionPivot->Position() + Vector3(0, 0.5f, 0));
  Shake(0.15f, 25, 0.25f);
  isCompleted_ = true;
}

}  // namespace Creakhall
