#pragma once
// The monster's body is an instrument. Each part answers a finger, moves its bone, and says by how far it is
// pulled how its music sounds. Content says which bone and which tracks.
#include "engine/animation/Curve.h"
#include "engine/physics3d/Collider3D.h"
#include "modules/Creakhall/basement/BoneControl.h"
#include "modules/Creakhall/basement/InstrumentTracks.h"
#include "modules/Creakhall/sounds/AudioManager.h"
#include "toolkit/effects/JiggleBone.h"

namespace Creakhall {

// The notes of a tune, one at each touch. Parts that share it go on where the other one was.
class InstrumentNoteSequence : public engine::Asset {
 public:
  enum class NoteSequenceBehaviour { Linear, PingPong };
  void Fields(engine::FieldVisitor& f) override;
  void Play();
  size_t CurrentNote() const { return currentNote_; }
  std::vector<engine::Ref<Toolkit::SAEffect>> noteSequences;
  NoteSequenceBehaviour noteSequenceBehaviour = NoteSequenceBehaviour::Linear;

 private:
  size_t currentNote_ = 0;
  bool pingPongBack_ = false;
};

class InteractionInstrument : public engine::Component {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using Curve = engine::Curve;
  using Touch = engine::Ref<Toolkit::STTouch>;
  enum class TouchSound { None, BodyPartGeneral };
  enum class TouchLoopSound { None, MouthMove };
  static inline float TouchDistance = 20;  // how far from the camera the monster is

  void Fields(engine::FieldVisitor& f) override;
  virtual void Initialize(BasementMonster& monster);
  virtual void OnTouchStart();
  virtual void OnTouchUpdate();
  virtual void OnTouchEnd();
  virtual void FrameLateUpdate(float seconds);
  virtual void BrainReset() {}  // another song begins

  bool IsHeld() const { return touch != nullptr; }
  Vector3 Place() const { return transformRef->Position(); }

  bool isAvailableForTouches = true, receiveTouchByDistance = true;
  Touch touch;
  engine::Ref<BoneControllerObject> boneController;
  engine::Ref<engine::Collider3D> col;
  engine::Ref<engine::SceneObject> transformRef;

 protected:
  struct Track {
    engine::Ref<InstrumentTrackObject> trackObject;
    Curve curveValue;  // over how far the part is pulled
    InstrumentValueType valueType = InstrumentValueType::Volume;
    void Fields(engine::FieldVisitor& f) {
      f("trackObject", trackObject), f("curveValue", curveValue), f("valueType", valueType);
    }
  };
  virtual void OnTap();
  Vector3 TouchPoint() const { return touch->ScreenPositionAtDepth(TouchDistance); }
  void SetTrackObjectValue(const Track& track, float value) const;
  void Play(const Track& track, float pulled) const { SetTrackObjectValue(track, track.curveValue(pulled)); }
  float TapBounce(float seconds);  // the time of the bounce after a tap: 1 to 0

  // Larger while it is held: one curve for taking it, one for letting go.
  struct GrabScale {
    float Tick(const BoneControllerObject& bone, bool held, float seconds);
    float time = 0, smoothTime = 0, weight = 0;
  };

  BasementMonster* monster_ = nullptr;
  Track track, secondaryTrack;
  float touchValueMultiplier_ = 1, moveOnTapTime_ = 0, touchTimer_ = 0;

 private:
  void ThrowNotes() const;
  void Pulse(float seconds);
  void OnBeat();
  engine::Ref<InstrumentNoteSequence> touchNotes;
  TouchSound touchSound = TouchSound::BodyPartGeneral;
  TouchLoopSound touchLoopSound = TouchLoopSound::None;
  engine::Ref<InteractionInstrument> blockInstrumentOnThisTouch;
  std::string animationObject, touchStartAnimation, touchEndAnimation, tapAnimation;  // clips of the monster
  float endAnimationBoneRepositionThreshold = -1;
  bool playTouchMusicParticles = true;
  Vector3 touchPositionOffset;
  engine::Ref<InstrumentTrackObject> beatInstrument;
  Curve beatScalingCurve{"0:0 0.3:0.1 1:0"};
  float beatScaleTime = 0.4f;
  bool alternateBeatScale = false;
  Vector2 alternatingBeatScale{0.5f, 1};

  engine::Ref<Toolkit::JiggleBone> jiggleBone;
  AudioManager::Source touchLoopSource_;
  GrabScale scale_;
  float touchLoopVolumeMultiplier_ = 0, beatScaleT_ = 1, beatScaleSmooth_ = 0, altBeatScale_ = 1;
  int currentBeat_ = 0;
};

// Pressed and held: the longer, the more.
class InteractionInstrumentTouch : public InteractionInstrument {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void FrameLateUpdate(float seconds) override;

 private:
  float timeLength = 1, currentTime_ = 0;
};

// Pulled about: moves its bone, or changes a shape of the face.
class InteractionInstrumentBlendShape : public InteractionInstrument {
 public:
  enum class MoveAxis { All, X, Y, None };
  void Fields(engine::FieldVisitor& f) override;
  void OnTouchStart() override;
  void FrameLateUpdate(float seconds) override;
  void BrainReset() override;

 protected:
  void OnTap() override;

 private:
  void Mirror() const;
  void Follow(float tapY, float seconds);
  MoveAxis moveAxis = MoveAxis::X;
  Curve axisBlendValue = Curve::Linear(0, 1);
  Vector2 movementClampX{-1, 1}, movementClampY{-1, 1};  // the least and the most
  engine::Ref<InteractionInstrumentBlendShape> interactionInstrumentPair;
  engine::Ref<InteractionInstrument> antiEffect;
  float repositionAmount = 1, repositionClamp = 1, transformReturnSpeed = 8;
  bool alwaysReturnToInitialPosition = false, returnOnTap_ = false;
  Curve tapCurve{"0:0 0.5:0.2 1:0"};
  double timeOfTouch_ = -1;
  Vector3 touchRepositioning_, touchRepositioningOnStartTouch_, previousTouchWorldPos_;
};

// Pulled away from the face. Where it is left, it stays and goes on playing, but not at its farthest; a tap
// sends it home.
class InteractionInstrumentDrag : public InteractionInstrument {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnTouchStart() override;
  void FrameLateUpdate(float seconds) override;
  void BrainReset() override;
  Vector3 GetTouchRepositioning() const { return touchRepositioning_; }
  float GetRepositionOverMaxClamp() const { return repositionDistance_ / touchDragMaxClamp; }

 protected:
  void OnTap() override;
  float repositionClamp = 1, touchDragMaxClamp = 2;  // as far as it plays louder; as far as it goes
  float transformReturnSpeed = 6, repositionDistance_ = 0;
  Vector3 touchRepositioning_;

 private:
  void Pull(float seconds);
  void LetGo(const Vector3& bounce, float seconds);
  void Push(float seconds);
  void PlayTracks() const;
  float repositionAmount = 1;
  bool alwaysReturnToInitialPosition = false, onlyPlaysInstrumentOnTouch = false;
  Vector3 tapMoveDirection{0, 1, 0};
  Curve tapCurve{"0:0 0.5:0.5 1:0"};
  bool hasPushZ = false, pushOnlyOnY = true, invertPushZ = false;
  Curve zPushCurveY = Curve::Linear(0, 1);
  bool applyAxisConstraints = false;
  Vector3 axisConstraintMin{-1, -1, -1}, axisConstraintMax{1, 1, 1};
  Track thirdTrack;                // beyond repositionClamp; the others fall silent there
  Curve thirdClipPitchValue{"0"};  // semitones
  bool fadeOutFirstTrack = true, fadeOutSecondTrack = true;
  Vector3 previousTouchWorldPos_, touchRepositioningOnStartTouch_;
  float zPushSmooth_ = 0, repositioningOnTouchStart_ = 0;
  bool returnOnTap_ = false;
};

// Turns the whole head, and wobbles the sound as long as it is held.
class InteractionInstrumentNose : public InteractionInstrumentDrag {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnTouchEnd() override;
  void FrameLateUpdate(float seconds) override;

 private:
  engine::Ref<BoneControllerObject> headRotationController;
  Curve headRotationCurveX{"12"},
      headRotationCurveY{"9"};  // degrees for each unit, over how far it is pulled
  Vector3 headRotationSmooth_;
  Vector2 smooth_;
  float touchFlangeT_ = 0;
};

// Pulled far enough, it pops out and hangs on a string.
class IntereactionInstrumentEye : public InteractionInstrumentDrag {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Initialize(BasementMonster& monster) override;
  void OnTouchEnd() override;
  void FrameLateUpdate(float seconds) override;
  bool HasPoppedOut() const { return eyePoppedOut_; }
  const BoneControllerObject& Socket() const { return *eyeSocketController; }

 private:
  void ShowOut(bool out);
  void EyePopOut();
  void EyeSnapBack();
  void StayInSocket(Vector3& socket, float seconds);
  void HangOut(Vector3& socket, float seconds);
  void StretchString() const;
  engine::Ref<BoneControllerObject> eyeSocketController;
  Curve eyeSocketPushCurve{"0"};
  engine::Ref<engine::SceneObject> eyeString;         // one unit long, from the socket to the eye
  engine::Ref<engine::SceneObject> eyeHole, eyeBack;  // seen while it is out
  std::string snapBackAnimation;
  GrabScale socketScale_;
  float eyeSocketPushSmoothZ_ = 0;
  bool eyePoppedOut_ = false;
};

// Between two places in a part's own directions.
engine::Vector3 ClampMinMax(const engine::Vector3& v, const engine::Quaternion& axisRotation,
                            const engine::Vector3& least, const engine::Vector3& most);
engine::Vector3 LimitedTo(const engine::Vector3& way, float most);
// A share of the way there, as large as the frame is long.
template <class T>
void MoveOn(T& value, const T& wanted, float rate, float seconds) {
  value += (wanted - value) * engine::Clamp01(rate * seconds);
}

}  // namespace Creakhall
