/*
 * Declares the knocking puzzle and its parts: a message as a list of times, a player that steps
 * through one, a recorder that fills one, and the antenna, ball and door that show what goes on.
 * The cube owns all of them by value and drives the round, while the antenna and the ball hold a
 * reference back to it to read its charge and state. Messages flow from the cube's list through
 * the player to the child, and back through the recorder into playerMessage_, which is then
 * compared with the current one.
 */
#pragma once
// The last of the cubes gets messages: beeps in a rhythm. Then a door opens in it, and the child knocks the
// answer.
#include "engine/animation/Gradient.h"
#include "modules/Creakhall/topfloor/cube/Cube.h"
#include "toolkit/splines/RudizazevaSpline.h"

namespace Creakhall {

// Needed ahead of its definition, because the antenna and the ball refer to the cube that contains
// them.
class TopFloorKnockCube;

// When beeps or knocks came, in seconds.
struct Message {
  // In rising order: the player waits for them one after another, and HasPattern takes the
  // differences of neighbours.
  std::vector<float> timeStamps;
  engine::Gradient colorsGradient{"#FFC845 #FF9ED0 #5CCFC0"};  // from the first to the last
  void Fields(engine::FieldVisitor& f) { f("timeStamps", timeStamps), f("colorsGradient", colorsGradient); }
  bool HasPattern(const Message& other) const;  // its last ones have the other's rhythm
  // Compares nothing but the count, so the rhythm may be quite different.
  bool IsSimilarTo(const Message& other) const { return timeStamps.size() == other.timeStamps.size(); }
};

class MessagePlayer {
 public:
  void Play(const Message& message);
  bool Tick();  // true: it beeps now
  // Only stops it; the rewinding happens in the next Play.
  void Restart() { isPlaying_ = false; }
  bool IsPlaying() const { return isPlaying_; }
  float Played() const;  // 0..1: which beep was the last

 private:
  Message message_;
  float time_ = 0;
  size_t header_ = 0;
  bool isPlaying_ = false;
};

class MessageRecorder {
 public:
  void StartRecording(Message& message);
  void Record();
  // Stands still when not recording, so the stamps count from StartRecording.
  void Tick(float seconds) { time_ += isRecording_ ? seconds : 0; }
  void StopRecording() { isRecording_ = false; }
  bool IsRecording() const { return isRecording_; }
  // Stays true after the recording has stopped, until the next one clears the message.
  bool HasRecorded() const { return message_ && !message_->timeStamps.empty(); }

 private:
  Message* message_ = nullptr;
  float time_ = 0;
  bool isRecording_ = false;
};

// The antenna. It winds itself up while the cube charges, and hides while the child knocks.
class TopReceiver : public Toolkit::SubComponent {
 public:
  using Vector3 = engine::Vector3;
  using Curve = engine::Curve;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void Appear();
  void Disappear();
  void Reset();

 private:
  void ShowCone(float seconds);
  engine::Ref<TopFloorKnockCube> knockCube_;
  engine::Ref<engine::SceneObject> mainPivot, cone;
  engine::Ref<engine::Material> material;  // twists by _Angle
  // The first four run over the charge from 0 to 1, except the cone's, which like the two after it
  // runs over seconds.
  Curve torsionAngleCurve{"0:0 1:540"}, scaleCurve{"0:0.35 0.9:1.2 1:1"}, rotationSpeedCurve{"0:30 1:320"},
      coneHideScaleCurve{"0:1 0.12:1.3 0.3:0"}, disappearScaleCurve{"0:1 0.1:1.15 0.35:0"},
      appearScaleCurve{"0:0 0.25:1.3 0.45:0.9 0.6:1"};
  Vector3 originalTopScale_, originalTopLocalPosition_;
  // The times at -1 are not running; 0 starts them.
  float idleRotation_ = 0, coneTime_ = -1, animatedChargeTime_ = 0, disappearTime_ = -1, appearTime_ = -1;
};

// The ball at its tip says by its looks what the cube is doing.
class TopReceiverBall : public Toolkit::SubComponent {
 public:
  using Curve = engine::Curve;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void Reset();
  // Starts the popping up and switches the ball from growing with the charge to its full size.
  void Appear() { appearTime_ = 0; }
  void Disappear() { disappearTime_ = 0; }
  void Beep() { beepTime_ = 0; }
  void Tap() { tapTime_ = 0; }
  void SetDecision(bool isCorrect) { isCorrectDecision_ = isCorrect; }
  engine::Vector3 Tip() const { return tipPivot->Position(); }

 private:
  struct BallConfiguration {
    void Fields(engine::FieldVisitor& f);
    void MixWith(const BallConfiguration& other, float share);
    // Must be spelled like one of the cube's state names, or the entry is never picked.
    std::string state;  // of the cube
    // lerpFactor sets how quickly the ball takes on this look; larger is quicker.
    float overallSizeFactor = 1, lerpFactor = 1;
    engine::Color primaryColor{0.36f, 0.81f, 0.75f}, secondaryColor{1, 1, 1};
    engine::Vector3 deformScale;  // how far it bulges, how finely, how fast
  };
  const BallConfiguration& GetBallConfiguration() const;
  engine::Ref<TopFloorKnockCube> knockCube_;
  engine::Ref<engine::SceneObject> ball, tipPivot;
  engine::Ref<engine::Material> material;
  std::vector<BallConfiguration> configurations;  // at least one
  // The first four are set as data. The last is what is on show right now, somewhere between the
  // looks, and is written on every tick.
  BallConfiguration tapConfiguration, beepConfiguration, decidedCorrectConfiguration,
      decidedInCorrectConfiguration, ballConfiguration_;
  Curve appearScaleCurve{"0:0.4 0.15:1.7 0.3:0.85 0.45:1"}, disappearScaleCurve{"0:1 0.1:1.2 0.3:0"},
      receiveMessageScaleCurve{"0:0 0.9:0.3 1:0.4"}, reactCurve{"0:1 0.3:0"},
      pulseCurve{"0:0 0.05:0.7 0.3:0"}, stateChangeScaleCurve{"0:0 0.08:0.3 0.2:-0.1 0.35:0"};
  size_t currentConfig_ = 0;
  float appearTime_ = -1, disappearTime_ = -1, beepTime_ = 10, tapTime_ = 10, stateChangeTime_ = 10;
  bool isCorrectDecision_ = false;
};

class TopFloorKnockCubeDoor : public Toolkit::SubComponent {
 public:
  using STTouch = Toolkit::STTouch;
  using Curve = engine::Curve;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  // Sets only the goal; Tick moves shown_ towards it, but touches are accepted from now on.
  void Appear() { isShown_ = true; }
  void Disappear(bool animate);
  bool IsInterestedInTouch(const STTouch& touch) const;
  void OnTouchStart(STTouch& touch);
  void OnTouchEnd(const STTouch& touch);
  bool HasTouch() const { return static_cast<bool>(touch_); }
  engine::Vector3 Place() const { return graphicsPivot->Position(); }

 private:
  engine::Ref<engine::SceneObject> graphicsPivot;
  Curve onTouchRotationCurve{"0:0 0.06:-26"}, onTouchReleaseRotationCurve{"0:1 0.12:-0.4 0.25:0"};
  engine::Vector3 originalPosition_;
  engine::Ref<STTouch> touch_;
  // doorRotation_ keeps the angle of the last press, which the release curve then scales down to
  // zero.
  float shown_ = 0, touchTime_ = -1, releaseTime_ = 10, doorRotation_ = 0;
  bool isShown_ = false;
};

class TopFloorKnockCube : public TopFloorCubePuzzleBase {
 public:
  // The order counts twice: the table of names is indexed by it, and Scale asks for states before
  // PlayerKnocking.
  enum class State {
    None,
    Idle,
    MessageReceived,
    MessagePlayback,
    PlayerKnocking,
    Deciding,
    Decided,
    Opening
  };
  using Curve = engine::Curve;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void OnActivated() override;
  void ActiveTick() override;
  bool IsCompleted() const override { return isCompleted_; }
  void OnCompleted() override {
    Owner().SetActive(false);
    // Forgets a finger that is still down, so it isn't taken for a touch in a later run.
    touch_ = nullptr;
  }
  void ResetPuzzle() override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;

  // With the default of 2.2 s, 1.1 s of charging gives 0.5. It stays at 1 through playback and
  // answer, since chargingTime_ is cleared only by StartOver or a touch in Idle, and that keeps
  // the antenna wound up.
  float Charged() const { return engine::Clamp01(chargingTime_ / inactivityTimeToReceiveMessage); }
  const char* StateName() const;
  engine::SceneObject& Graphics() const { return *graphicsPivot; }

 private:
  // Along which a piece of food flies out.
  struct CubeFoodPathInfo {
    engine::Ref<Toolkit::RudizazevaSpline> spline;
    engine::Ref<TopFloorFoodBase> food;
    void Fields(engine::FieldVisitor& f) { f("spline", spline), f("food", food); }
  };
  void Go(State state);
  void StartOver();
  void Idle(float seconds);
  void Play();
  void Listen(float seconds);
  void Decide();
  void Open();
  void ThrowFood();
  bool IsMessageCancelled();
  void Beep(const Vector3& place, float share, float size) const;
  void Scale(float seconds);
  const Message& Current() const {
    // Once the last message is solved the count equals the size, and the min keeps to the last one
    // while the cube opens. The list must not be empty, or at() throws.
    return messages.at(std::min(desciferedMessagesCount_, messages.size() - 1));
  }

  engine::Ref<engine::SceneObject> graphicsPivot, lid;
  TopReceiver topReceiver;
  TopReceiverBall topBall;
  TopFloorKnockCubeDoor door;
  std::vector<Message> messages;
  std::vector<CubeFoodPathInfo> cubeFoodPathInfos;
  float inactivityTimeToReceiveMessage = 2.2f, messagePlaybackIntroWaitTime = 0.7f,
        messagePlaybackOutroWaitTime = 0.8f, messageProcessingLoopTime = 1, messageProcessingTime = 0.3f,
        afterDecisionWaitTime = 1.2f;
  Curve knockScaleCurve_{"0:0 0.05:-0.1 0.14:0.07 0.25:0"}, receivingMessageScaleCurve_{"0:0 1:0.08"},
      decidingScaleLoopCurve_{"0:0 0.08:0.05 0.16:-0.05 0.24:0 loop"},
      workingScaleLoopCurve_{"0:0 0.05:0.02 0.1:0 loop"},
      incorrectMessageScaleCurve_{"0:0 0.1:-0.14 0.25:0.08 0.4:-0.05 0.6:0"},
      appearScaleCurve_{"0:0.7 0.2:1.15 0.35:0.95 0.5:1"},
      cubeFoodSpitSplineLerpCurve_ = Curve::Ease(0, 1, 0.9f), cubeFoodPieceScaleCurve_{"0:0 0.3:1.2 0.7:1"},
      cubeMessageParticlesStartSizeCurve_{"0:0.8 1:1.3"},
      cubeMessageParticlesStartLifeTimeCurve_{"0:0.4 1:0.8"};

  State state_ = State::None;
  MessagePlayer messagePlayer_;
  MessageRecorder messageRecorder_;
  // The recorder keeps a pointer to this one.
  Message playerMessage_;
  size_t desciferedMessagesCount_ = 0;
  // The large starting values mean "long ago", past the ends of the default curves, so nothing
  // twitches at first.
  float stateTime_ = 0, chargingTime_ = 0, unChargingTime_ = 0, finishedPlaybackTime_ = -1,
        sinceTouch_ = 1000, knockTime_ = 10, incorrectTime_ = 10, appearTime_ = 10;
  // True means that there is no new touch to deal with, which is why it starts that way.
  bool hasReactedToTouch_ = true, isCompleted_ = false;
  engine::Ref<STTouch> touch_;
  AudioManager::Source loopSource_;
};

}  // namespace Creakhall
