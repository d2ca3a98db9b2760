/*
 * Runs a call-and-answer puzzle: the cube charges while left alone, plays a rhythm of beeps,
 * records the child's knocks, judges them and goes on to the next message until it opens and
 * throws out food. ActiveTick drives it as a state machine, and each change of state goes through
 * Go, which also restarts the state's clock. The antenna, the ball and the door are parts that the
 * cube tells when to appear, beep or vanish; the antenna and the ball also read the cube's charge
 * each tick, and the ball its state's name. Their animations are clocks fed into curves, where a
 * negative time or one far past the curve means that nothing is running.
 */
#include "modules/Creakhall/topfloor/cube/KnockCube.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"

using namespace engine;
using Fx = Creakhall::TopFloorCubeAudioHub;

namespace Creakhall {

// Indexed by the value of State, so the order must follow the enum. The ball looks up its
// configurations by these very names, and a renamed state would no longer find its look.
static constexpr std::array kStates = {"None",           "Idle",     "MessageReceived", "MessagePlayback",
                                       "PlayerKnocking", "Deciding", "Decided",         "Opening"};

// --- Messages

bool Message::HasPattern(const Message& other) const {
  // No single gap may be off by more than the first; the sum of all may reach the second times the
  // number of beeps, so 0.45 s for three beeps.
  static constexpr float kMostOff = 0.25f, kMeanOff = 0.15f;  // seconds
  const size_t count = other.timeStamps.size();
  if (timeStamps.size() < count) return false;
  // Extra knocks at the front are skipped. Beeps at 0, 0.5, 1 against knocks at 3, 4, 4.45, 5 give
  // more = 1; the gaps compared are 0.45 and 0.55 with 0.5, each 0.05 off, and the rhythm matches.
  const size_t more = timeStamps.size() - count;
  float sum = 0;
  // Gaps are compared, not times, so it doesn't matter when the child begins; the tempo does
  // matter, as nothing is scaled. Writing i + 1 < count keeps an empty message from wrapping below
  // zero.
  for (size_t i = 0; i + 1 < count; ++i) {
    const float off = std::abs((other.timeStamps[i + 1] - other.timeStamps[i]) -
                               (timeStamps[i + 1 + more] - timeStamps[i + more]));
    if (off > kMostOff || (sum += off) > kMeanOff * static_cast<float>(count)) return false;
  }
  return true;
}

// Works on a copy, so the caller's message may change meanwhile. It needs at least one time stamp,
// since Tick reads the first without asking.
void MessagePlayer::Play(const Message& message) {
  message_ = message;
  time_ = 0;
  header_ = 0;
  isPlaying_ = true;
}

bool MessagePlayer::Tick() {
  if (!isPlaying_) return false;
  time_ += Time::DeltaTime();
  // At most one beep comes out per call; if a long frame passes two stamps, the second follows on
  // the next tick.
  if (message_.timeStamps[header_] >= time_) return false;
  // The last beep ends the playing but still returns true, so whoever asked IsPlaying before the
  // call gets to sound it.
  isPlaying_ = ++header_ < message_.timeStamps.size();
  return true;
}

float MessagePlayer::Played() const {
  // header_ already points past the beep just played, hence the minus one: after the second of
  // three it is 2, which gives 0.5. Call it only after Tick has returned true, as a header_ of 0
  // would wrap around. The max spares a single beep the division by zero.
  return static_cast<float>(header_ - 1) /
         static_cast<float>(std::max<size_t>(1, message_.timeStamps.size() - 1));
}

void MessageRecorder::StartRecording(Message& message) {
  // Only the address is kept, so the message must outlive the recorder's use of it. It stays set
  // after StopRecording, which lets HasRecorded still answer.
  message_ = &message;
  message.timeStamps.clear();
  time_ = 0;
  isRecording_ = true;
}

void MessageRecorder::Record() {
  if (isRecording_) message_->timeStamps.push_back(time_);
}

// --- The antenna

void TopReceiver::Fields(FieldVisitor& f) {
  f("mainPivot", mainPivot), f("cone", cone), f("material", material);
  f("torsionAngleCurve", torsionAngleCurve), f("scaleCurve", scaleCurve);
  f("rotationSpeedCurve", rotationSpeedCurve), f("coneHideScaleCurve", coneHideScaleCurve);
  f("disappearScaleCurve", disappearScaleCurve), f("appearScaleCurve", appearScaleCurve);
}

void TopReceiver::Setup() {
  knockCube_ = trans->Get<TopFloorKnockCube>();
  originalTopScale_ = mainPivot->LocalScale();
  // Kept in the space of the cube's graphics, so that Tick can put the antenna back on the cube
  // however that is squashed or stretched at the moment.
  originalTopLocalPosition_ = knockCube_->Graphics().InverseTransformPoint(mainPivot->Position());
}

void TopReceiver::Reset() {
  appearTime_ = coneTime_ = disappearTime_ = -1;
  animatedChargeTime_ = 0;
}

void TopReceiver::Appear() {
  // Clearing the other two clocks matters: a disappearTime_ left running would keep multiplying
  // the height down, and an old coneTime_ would keep the cone hidden.
  appearTime_ = 0;
  disappearTime_ = coneTime_ = -1;
  AudioManager::PlayEffect(CubeSound(&Fx::knockCube_antennaGoingUpEffect));
}

void TopReceiver::Disappear() {
  // This clock is not ended in Tick as appearTime_ is; it runs on, and the antenna stays down
  // until Appear or Reset clears it.
  disappearTime_ = 0;
  appearTime_ = -1;
  AudioManager::PlayEffect(CubeSound(&Fx::knockCube_antennaGoingUpEffect), 0.0f, 0.5f,
                           Utils::ComputeNotePitch(-2));
}

// It has done its work once a message is there.
void TopReceiver::ShowCone(float seconds) {
  // While the antenna is still appearing the clock is held at 0, so the cone shrinks only
  // afterwards. Between the two thresholds the clock stands still, and it takes a charge below
  // 0.01 to bring the cone back.
  if (animatedChargeTime_ > 0.99f)
    coneTime_ = coneTime_ < 0 || appearTime_ >= 0 ? 0 : coneTime_ + seconds;
  else if (animatedChargeTime_ < 0.01f)
    coneTime_ = -1;
  const float size = coneTime_ < 0 ? 1 : coneHideScaleCurve(coneTime_);
  // A cone shrunk to nothing is switched off instead of being given a scale of zero. Its width
  // goes only halfway with its height: at size 0.4 it is 0.7 wide, and at 1.3 it stays 1 wide.
  cone->SetActive(size > 0.01f);
  if (size > 0.01f)
    cone->SetLocalScale({0.5f + 0.5f * std::min(1.0f, size), size, 0.5f + 0.5f * std::min(1.0f, size)});
}

void TopReceiver::Tick() {
  const float seconds = Time::DeltaTime(), charged = knockCube_->Charged();
  // Follows the charge smoothly, twice as fast when it drops to zero: at 60 frames a second a
  // third of the way per frame instead of a sixth. The clamp keeps a long frame from overshooting.
  animatedChargeTime_ = Lerp(animatedChargeTime_, charged, Clamp01(seconds * (charged == 0 ? 20.0f : 10.0f)));
  // The curve is in degrees and the shader gets radians: 540 becomes about 9.42.
  material->SetFloat("_Angle", torsionAngleCurve(animatedChargeTime_) / kRadToDeg);
  float height = scaleCurve(animatedChargeTime_);
  if (disappearTime_ >= 0) height *= std::max(0.0f, disappearScaleCurve(disappearTime_ += seconds));
  if (appearTime_ >= 0) {
    height *= appearScaleCurve(appearTime_ += seconds);
    // Has to go back to -1, because ShowCone holds the cone's clock at 0 as long as this one runs.
    if (appearTime_ > appearScaleCurve.Duration()) appearTime_ = -1;
  }
  // Adds up small turns instead of multiplying speed by time, so the angle doesn't jump when the
  // charge changes the speed.
  idleRotation_ += seconds * rotationSpeedCurve(animatedChargeTime_);
  const float sunk = disappearTime_ < 0 ? 0 : 0.2f * Clamp01(disappearTime_ / disappearScaleCurve.Duration());
  mainPivot->SetLocalScale(engine::Scale(originalTopScale_, {1, std::max(0.01f, height), 1}));
  mainPivot->SetLocalRotation(Quaternion::AngleAxis(-idleRotation_, {0, 1, 0}));
  mainPivot->SetPosition(knockCube_->Graphics().TransformPoint(originalTopLocalPosition_) -
                         Vector3(0, sunk, 0));
  ShowCone(seconds);
}

// --- The ball

void TopReceiverBall::BallConfiguration::Fields(FieldVisitor& f) {
  f("state", state), f("overallSizeFactor", overallSizeFactor), f("lerpFactor", lerpFactor);
  f("primaryColor", primaryColor), f("secondaryColor", secondaryColor), f("deformScale", deformScale);
}

void TopReceiverBall::BallConfiguration::MixWith(const BallConfiguration& other, float share) {
  // State and lerpFactor are left alone: a mix keeps the name and the pace of the configuration it
  // began with.
  share = Clamp01(share);
  overallSizeFactor = Lerp(overallSizeFactor, other.overallSizeFactor, share);
  primaryColor = Lerp(primaryColor, other.primaryColor, share);
  secondaryColor = Lerp(secondaryColor, other.secondaryColor, share);
  deformScale = Lerp(deformScale, other.deformScale, share);
}

void TopReceiverBall::Fields(FieldVisitor& f) {
  f("ball", ball), f("tipPivot", tipPivot), f("material", material), f("configurations", configurations);
  f("tapConfiguration", tapConfiguration), f("beepConfiguration", beepConfiguration);
  f("decidedCorrectConfiguration", decidedCorrectConfiguration);
  f("decidedInCorrectConfiguration", decidedInCorrectConfiguration), f("appearScaleCurve", appearScaleCurve);
  f("disappearScaleCurve", disappearScaleCurve), f("receiveMessageScaleCurve", receiveMessageScaleCurve);
  f("reactCurve", reactCurve), f("pulseCurve", pulseCurve), f("stateChangeScaleCurve", stateChangeScaleCurve);
}

void TopReceiverBall::Setup() {
  knockCube_ = trans->Get<TopFloorKnockCube>();
  Reset();
}

void TopReceiverBall::Reset() {
  currentConfig_ = 0;
  // Takes the first configuration outright, without blending, so the list must be filled before
  // Setup gets here.
  ballConfiguration_ = configurations[0];
  appearTime_ = disappearTime_ = -1;
  // Ten seconds lies far behind the last keys of the default curves, so no beep, tap or change
  // shows at the start.
  beepTime_ = tapTime_ = stateChangeTime_ = 10;
  isCorrectDecision_ = false;
}

const TopReceiverBall::BallConfiguration& TopReceiverBall::GetBallConfiguration() const {
  const BallConfiguration& now = configurations[currentConfig_];
  // This one state has two looks, and the list's own entry for it serves only to find it.
  // SetDecision has to come before the change to Decided, or the old verdict would show.
  if (now.state != "Decided") return now;
  return isCorrectDecision_ ? decidedCorrectConfiguration : decidedInCorrectConfiguration;
}

void TopReceiverBall::Tick() {
  const float seconds = Time::DeltaTime();
  for (float* time : {&beepTime_, &tapTime_, &stateChangeTime_}) *time += seconds;
  for (float* time : {&appearTime_, &disappearTime_})
    if (*time >= 0) *time += seconds;
  const auto look = std::ranges::find(configurations, knockCube_->StateName(), &BallConfiguration::state);
  const auto found = static_cast<size_t>(look - configurations.begin());
  // A state with no configuration keeps the look of the one before; the first test also keeps the
  // past-the-end index out of currentConfig_. The exchange stores the new index and compares the
  // old one, so the clock restarts only on a real change.
  if (look != configurations.end() && std::exchange(currentConfig_, found) != found) stateChangeTime_ = 0;
  BallConfiguration target = GetBallConfiguration();
  // The curve is 1 at the moment of a beep and 0 after 0.3 s, so the look flashes over fully and
  // fades back. The tap is mixed in last and wins if both come at once.
  target.MixWith(beepConfiguration, reactCurve(beepTime_));
  target.MixWith(tapConfiguration, reactCurve(tapTime_));
  // The look shown chases the target: with a factor of 1 it covers a quarter of the way in a frame
  // of 1/60 s.
  ballConfiguration_.MixWith(target, GetBallConfiguration().lerpFactor * 15 * seconds);
  // Until Appear is called the ball just grows with the charge, up to 0.4, and pulses have no
  // effect. After that the second form holds until Reset, even when a message is cancelled.
  const float pulse = stateChangeScaleCurve(stateChangeTime_) + pulseCurve(beepTime_) + pulseCurve(tapTime_),
              shown = appearTime_ < 0 ? receiveMessageScaleCurve(knockCube_->Charged())
                                      : appearScaleCurve(appearTime_) * (1 + pulse) *
                                            ballConfiguration_.overallSizeFactor;
  ball->SetLocalScale(
      std::max(0.001f, shown * (disappearTime_ < 0 ? 1 : disappearScaleCurve(disappearTime_))));
  ball->SetPosition(tipPivot->Position());
  const Vector3& deform = ballConfiguration_.deformScale;
  material->SetColor("_Color", ballConfiguration_.primaryColor);
  material->SetColor("_SecondaryColor", ballConfiguration_.secondaryColor);
  material->SetVector("_DeformScale", {deform.x, deform.y, static_cast<float>(Time::Now()) * deform.z, 0});
}

// --- The door

void TopFloorKnockCubeDoor::Fields(FieldVisitor& f) {
  f("graphicsPivot", graphicsPivot), f("onTouchRotationCurve", onTouchRotationCurve);
  f("onTouchReleaseRotationCurve", onTouchReleaseRotationCurve);
}

void TopFloorKnockCubeDoor::Setup() { originalPosition_ = graphicsPivot->LocalPosition(); }

// Animated, it takes no new touch from now on but keeps the finger it has, and Tick lets it shrink
// away. Otherwise it is gone at once, finger included.
void TopFloorKnockCubeDoor::Disappear(bool animate) {
  isShown_ = false;
  if (animate) return;
  shown_ = 0;
  touch_ = nullptr;
}

bool TopFloorKnockCubeDoor::IsInterestedInTouch(const STTouch& touch) const {
  static constexpr float kReach = 3.5f;  // who knocks needn't aim
  // The touch is projected to the door's own depth before measuring. A second finger is refused
  // while the first is down.
  return isShown_ && !touch_ && Distance(TouchAtZ(touch, Place().z), Place()) < kReach;
}

void TopFloorKnockCubeDoor::OnTouchStart(STTouch& touch) {
  touch_ = &touch;
  touchTime_ = 0;
  AudioManager::PlayEffect(CubeSound(&Fx::knockCube_playerKnockEffect), &touch);
}

void TopFloorKnockCubeDoor::OnTouchEnd(const STTouch& touch) {
  if (touch_ == &touch) touch_ = nullptr;
}

void TopFloorKnockCubeDoor::Tick() {
  const float seconds = Time::DeltaTime();
  // Takes a quarter of a second each way.
  shown_ = MoveTowards(shown_, isShown_ ? 1 : 0, 4 * seconds);
  if (touchTime_ >= 0) {
    doorRotation_ = onTouchRotationCurve(touchTime_ += seconds);
    // The swing back waits for both the end of the press curve and the finger's leaving, so even a
    // quick tap pushes the door all the way in.
    if (touchTime_ > onTouchRotationCurve.Duration() && !touch_) {
      touchTime_ = -1;
      releaseTime_ = 0;
    }
  }
  // The release curve scales the angle where the press ended: from -26 degrees through +10.4, as
  // it passes -0.4, to 0. Its clock stands still during a press.
  const float swing = touchTime_ >= 0 ? 1 : onTouchReleaseRotationCurve(releaseTime_ += seconds);
  graphicsPivot->SetLocalPosition(originalPosition_ - Vector3(0, 0, 0.14f * shown_));
  graphicsPivot->SetLocalEulerAngles({0, doorRotation_ * swing, 0});
  graphicsPivot->SetLocalScale({0.75f + 0.25f * shown_, 0.75f + 0.25f * shown_, 1});
}

// --- The cube

void TopFloorKnockCube::Fields(FieldVisitor& f) {
  TopFloorCubePuzzleBase::Fields(f);
  f("graphicsPivot", graphicsPivot), f("lid", lid), f("topReceiver", topReceiver), f("topBall", topBall);
  f("door", door), f("messages", messages), f("cubeFoodPathInfos", cubeFoodPathInfos);
  f("inactivityTimeToReceiveMessage", inactivityTimeToReceiveMessage);
  f("messagePlaybackIntroWaitTime", messagePlaybackIntroWaitTime);
  f("messagePlaybackOutroWaitTime", messagePlaybackOutroWaitTime);
  f("messageProcessingLoopTime", messageProcessingLoopTime),
      f("messageProcessingTime", messageProcessingTime);
  f("afterDecisionWaitTime", afterDecisionWaitTime);
}

void TopFloorKnockCube::Init() {
  InitSubComponent(topReceiver);
  InitSubComponent(topBall);
  InitSubComponent(door);
}

void TopFloorKnockCube::Setup() { StartOver(); }

const char* TopFloorKnockCube::StateName() const { return kStates[static_cast<size_t>(state_)]; }

void TopFloorKnockCube::Go(State state) {
  state_ = state;
  // The waits in ActiveTick, Play and ThrowFood count from here; setting state_ directly would
  // leave them an old time.
  stateTime_ = 0;
}

void TopFloorKnockCube::StartOver() {
  // Clears one round only: the state and the number of messages solved stay, so callers follow it
  // with Go.
  finishedPlaybackTime_ = -1;
  chargingTime_ = unChargingTime_ = 0;
  sinceTouch_ = 1000;
  messagePlayer_.Restart();
  messageRecorder_.StopRecording();
}

void TopFloorKnockCube::OnActivated() {
  desciferedMessagesCount_ = 0;
  isCompleted_ = false;
  door.Disappear(false);
  StartOver();
  appearTime_ = 0;
  lid->SetLocalRotation({});
  TopFloor::Here().cubeFoodManager->ResetObjects();
  Go(State::Idle);
}

void TopFloorKnockCube::ResetPuzzle() {
  topBall.Reset();
  topReceiver.Reset();
  door.Disappear(false);
  // In this state ActiveTick just keeps the clocks and the scale going, until OnActivated moves it
  // to Idle.
  Go(State::None);
}

// --- Fingers

// A knock at the door counts for the cube, too.
void TopFloorKnockCube::OnTouchStart(STTouch& touch) {
  if (touch.Used || !IsNear(touch, graphicsPivot->Position(), 5)) return;
  touch.Used = true;
  if (door.IsInterestedInTouch(touch)) {
    door.OnTouchStart(touch);
    // This knock is not in playerMessage_ yet, as Listen records it on the next tick. With three
    // beeps the knocks get the shares 0, 0.5 and 1, and a fourth starts the colours again at 0.
    const size_t beeps = Current().timeStamps.size(), knocks = playerMessage_.timeStamps.size() % beeps;
    Beep(door.Place(), static_cast<float>(knocks) / static_cast<float>(beeps - 1), 0.75f);
  }
  knockTime_ = 0;
  // Further fingers still make the cube twitch, but the first one remains the one that is
  // followed.
  if (touch_) return;
  touch_ = &touch;
  // Marks the touch as new for the coming tick; ActiveTick sets the flag again at its end, so one
  // touch is one knock or one cancel.
  hasReactedToTouch_ = false;
}

void TopFloorKnockCube::OnTouchEnd(STTouch& touch) {
  door.OnTouchEnd(touch);
  if (touch_ != &touch) return;
  touch_ = nullptr;
  sinceTouch_ = 0;
}

void TopFloorKnockCube::Beep(const Vector3& place, float share, float size) const {
  const TopFloorParticlesHub::Particles& beat =
      TopFloor::Here().particlesHub->cubeParticles.cubeKnockBeatParticles;
  // The particle system is shared between the ball and the door, so its looks are set anew before
  // each burst.
  beat->main.startColor = MinMaxGradient(Current().colorsGradient(share));
  beat->main.startSize = MinMaxCurve(size * cubeMessageParticlesStartSizeCurve_(share));
  beat->main.startLifetime = MinMaxCurve(cubeMessageParticlesStartLifeTimeCurve_(share));
  TopFloorParticlesHub::PlayAt(beat, place);
}

// --- Its states

void TopFloorKnockCube::ActiveTick() {
  const float seconds = Time::DeltaTime();
  sinceTouch_ += seconds;
  stateTime_ += seconds;
  Scale(seconds);
  switch (state_) {
    case State::Idle:
      Idle(seconds);
      break;
    case State::MessageReceived:
      // Half a second of rest before the playback, which a touch cuts short. That same touch
      // doesn't cancel the message, since it counts as reacted to by the next tick.
      if (!touch_ && stateTime_ < 0.5f) break;
      messagePlayer_.Play(Current());
      AudioManager::PlayEffect(CubeSound(&Fx::knockCube_messagePlaybackStartEffect));
      Go(State::MessagePlayback);
      break;
    case State::MessagePlayback:
      Play();
      break;
    case State::PlayerKnocking:
      Listen(seconds);
      break;
    case State::Deciding:
      // With the default times the sound runs from 0.4 to 1 s and the verdict falls at 1.3 s,
      // after a short silence.
      if (stateTime_ > 0.4f && stateTime_ < messageProcessingLoopTime)
        loopSource_ =
            AudioManager::PlayLoop(CubeSound(&Fx::knockCube_processingPlayerPatternLoop), loopSource_);
      if (stateTime_ > messageProcessingLoopTime + messageProcessingTime) Decide();
      break;
    case State::Decided:
      if (stateTime_ < afterDecisionWaitTime) break;
      // After a wrong answer the count has not moved, so the same message comes again.
      if (desciferedMessagesCount_ == messages.size()) return Open();
      StartOver();
      Go(State::Idle);
      break;
    case State::Opening:
      ThrowFood();
      break;
    case State::None:
      break;
  }
  hasReactedToTouch_ = true;
}

// Left alone it charges. Who touches it makes it start over, and wait.
void TopFloorKnockCube::Idle(float seconds) {
  // After a touch the charge stays at zero for three seconds. A finger still down then cancels
  // again on the first tick of charging.
  if (unChargingTime_ > 0) {
    unChargingTime_ -= seconds;
    chargingTime_ = 0;
    return;
  }
  chargingTime_ += seconds;
  loopSource_ = AudioManager::PlayLoop(CubeSound(&Fx::knockCube_receivingMessageLoop), loopSource_, 0.0f, 1,
                                       0.8f + 0.4f * Charged());
  if (touch_) {
    unChargingTime_ = 3;
    AudioManager::PlayEffect(CubeSound(&Fx::knockCube_receivingMessageCancelEffect));
  } else if (chargingTime_ > inactivityTimeToReceiveMessage) {
    AudioManager::PlayEffect(CubeSound(&Fx::knockCube_newMessageNotificationEffect));
    topBall.Appear();
    Go(State::MessageReceived);
  }
}

// More than a question: on a new touch away from the door it also starts the round over and goes
// to Idle, so the caller must return at once.
bool TopFloorKnockCube::IsMessageCancelled() {
  if (hasReactedToTouch_ || door.HasTouch()) return false;
  AudioManager::PlayEffect(CubeSound(&Fx::knockCube_receivingMessageCancelEffect));
  StartOver();
  Go(State::Idle);
  return true;
}

void TopFloorKnockCube::Play() {
  loopSource_ = AudioManager::PlayLoop(CubeSound(&Fx::knockCube_staticNoiseLoop), loopSource_, 0.0f, 0.4f);
  if (IsMessageCancelled()) return;
  if (messagePlayer_.IsPlaying()) {
    // The player's clock isn't ticked during the intro, so the first beep's time counts from the
    // end of the wait.
    if (stateTime_ < messagePlaybackIntroWaitTime || !messagePlayer_.Tick()) return;
    AudioManager::PlayEffect(CubeSound(&Fx::knockCube_messageBeepEffect));
    topBall.Beep();
    return Beep(topBall.Tip(), messagePlayer_.Played(), 1);
  }
  // Starts from -1, which the max turns into 0 on the first tick after the last beep.
  finishedPlaybackTime_ = std::max(0.0f, finishedPlaybackTime_) + Time::DeltaTime();
  if (finishedPlaybackTime_ < messagePlaybackOutroWaitTime) return;
  AudioManager::PlayEffect(CubeSound(&Fx::knockCube_messagePlaybackEndEffect));
  topReceiver.Disappear();
  door.Appear();
  // Empties the previous answer, so this has to come before the first knock.
  messageRecorder_.StartRecording(playerMessage_);
  Go(State::PlayerKnocking);
}

// An answer in the right rhythm is over at once.
void TopFloorKnockCube::Listen(float seconds) {
  // The clock moves before the knock is recorded, so the stamp includes this frame.
  messageRecorder_.Tick(seconds);
  if (touch_ && !hasReactedToTouch_) {
    messageRecorder_.Record();
    topBall.Tap();
  }
  // Once the rhythm fits, a quarter of a second without a finger is enough; otherwise the child
  // has two seconds to go on. Without a single knock it waits on.
  const float pause = playerMessage_.HasPattern(Current()) ? 0.25f : 2;
  if (touch_ || !messageRecorder_.HasRecorded() || sinceTouch_ < pause) return;
  messageRecorder_.StopRecording();
  door.Disappear(true);
  topReceiver.Appear();
  Go(State::Deciding);
}

// The right number of knocks will do.
void TopFloorKnockCube::Decide() {
  // The second test adds answers with extra knocks ahead of the right rhythm.
  const bool correct = playerMessage_.IsSimilarTo(Current()) || playerMessage_.HasPattern(Current());
  Log::Info(correct ? "[Attic] The answer is right" : "[Attic] The answer is wrong");
  AudioManager::PlayEffect(correct ? CubeSound(&Fx::knockCube_correctPatternEffect)
                                   : CubeSound(&Fx::knockCube_incorrectPatternEffect));
  topBall.SetDecision(correct);
  if (correct)
    ++desciferedMessagesCount_;
  else
    incorrectTime_ = 0;
  Go(State::Decided);
}

void TopFloorKnockCube::Open() {
  // Comes first, as the lid and the flight of the food are timed by the state's clock.
  Go(State::Opening);
  knockTime_ = 0;
  PlayConfettiAt(topBall.Tip());
  topBall.Disappear();
  topReceiver.Disappear();
  TopFloor::Here().cubeFoodManager->ShowFood();
  TopFloor::Here().travellersManager->ReactionObject();
}

// In an arc out of the cube; from there it jumps onto its plate.
void TopFloorKnockCube::ThrowFood() {
  lid->SetLocalEulerAngles({-100 * SmoothStep(0, 0.25f, stateTime_), 0, 0});
  // Stops just short of the end of the spline.
  const float share = std::min(cubeFoodSpitSplineLerpCurve_(stateTime_), 0.99f);
  for (const CubeFoodPathInfo& path : cubeFoodPathInfos) {
    path.food->Owner().SetPosition(path.spline->GetPoint(share));
    path.food->Owner().SetLocalScale(std::max(0.01f, cubeFoodPieceScaleCurve_(stateTime_)));
  }
  // With a curve of 0.9 s this is 1.1 s after opening. Only then is the food handed on and the
  // puzzle complete.
  if (stateTime_ < cubeFoodSpitSplineLerpCurve_.Duration() + 0.2f) return;
  TopFloor::Here().cubeFoodManager->PutFoodOnPlates(true);
  isCompleted_ = true;
}

// --- How it looks

void TopFloorKnockCube::Scale(float seconds) {
  for (float* time : {&knockTime_, &incorrectTime_, &appearTime_}) *time += seconds;
  const auto now = static_cast<float>(Time::Now());
  // The effects add up to one number that stretches the height and narrows the sides by as much:
  // 0.08 gives 1.08 tall and 0.92 wide.
  float tall = knockScaleCurve_(knockTime_) + receivingMessageScaleCurve_(Charged()) +
               incorrectMessageScaleCurve_(incorrectTime_);
  if (state_ == State::Deciding) tall += decidingScaleLoopCurve_(stateTime_);
  // Compares by order in the enum: it means the states before the child's turn, and a state
  // inserted there would wobble, too.
  if (state_ < State::PlayerKnocking) tall += Charged() * workingScaleLoopCurve_(now);
  const float size = appearScaleCurve_(appearTime_);
  graphicsPivot->SetLocalScale({size * (1 - tall), size * (1 + tall), size * (1 - tall)});
}

}  // namespace Creakhall
