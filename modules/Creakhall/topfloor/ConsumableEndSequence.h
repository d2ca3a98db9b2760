#pragma once
// How one thing is eaten: it rises from its plate to somebody's mouth, waits there, gets smaller bite by
// bite, and is gone. What travellers eat is eaten by itself; the child taps for a bite, or holds it until the
// bite is done. Between two steps it grows back to the last one.
#include "modules/Creakhall/topfloor/MagicObject.h"
#include "toolkit/motion/Curves.h"

namespace Creakhall {

class TopFloorConsumableEndSequence : public Toolkit::SubComponent {
 public:
  enum class State { None, GoingUp, Idling, Eating, Disappearing };
  using STTouch = Toolkit::STTouch;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateTick() override;
  void StartConsumptionRitual(engine::SceneObject& eatingPivot, bool autoConsume);
  void StopConsumptionRitual();
  void Reset();
  // Whether there was a bite since it was last asked.
  bool IsEating() { return std::exchange(hasEaten_, false); }
  bool IsDisappearing() const { return state_ == State::Disappearing; }

  engine::Ref<engine::SceneObject> graphicsPivot, eyesPivot;

 private:
  static constexpr float kIdle = -1;
  // All are added to how it rests.
  struct EatingCurves {
    Toolkit::Vector3AnimationCurve eatingOffsetCurve, eatingRotationCurve,
        eatingScaleCurve{engine::Curve("0:0 0.06:0.16 0.13:-0.08 0.2:0 loop"),
                         engine::Curve("0:0 0.06:-0.2 0.13:0.12 0.2:0 loop"),
                         engine::Curve("0:0 0.06:0.16 0.13:-0.08 0.2:0 loop")};
    void Fields(engine::FieldVisitor& f) {
      f("eatingOffsetCurve", eatingOffsetCurve), f("eatingRotationCurve", eatingRotationCurve);
      f("eatingScaleCurve", eatingScaleCurve);
    }
  };
  struct TravellerEatingOverride : EatingCurves {
    bool overrideTravellerEatingCurves = false;
    void Fields(engine::FieldVisitor& f) {
      EatingCurves::Fields(f);
      f("overrideTravellerEatingCurves", overrideTravellerEatingCurves);
    }
  };
  // What is left from this time on. The last one says when nothing is.
  struct MeshChangeInfo {
    engine::Ref<engine::Mesh> mesh;
    float normalizedEatingTime = 0;  // of 4 seconds
    void Fields(engine::FieldVisitor& f) { f("mesh", mesh), f("normalizedEatingTime", normalizedEatingTime); }
  };

  void OnTouch(const Toolkit::TouchList& touches);
  bool IsInterestedInTouch(const STTouch& touch) const;
  void StartReaction();
  bool IsLastMeshShown() const {
    return !eatingMeshChangeInfos.empty() && meshChangeIndex_ >= eatingMeshChangeInfos.size();
  }
  void AdvanceClocks(float seconds);
  void ChangeState(float raised);
  bool BiteByHand(float seconds);
  float StepTime(int step) const { return step < 0 ? 0 : eatingSteps[static_cast<size_t>(step)]; }
  void RiseToMouth(float raised);
  float TravellersEatingTime();
  void PoseGraphics(float eaten);
  bool ChangeMesh(float eaten);
  void PlayEatingSound();
  void TriggerParticles();

  float travellersStartGoingUpDelay = 0.3f, travellersStartEatingDelay = 0.2f;
  // Across, and up.
  Toolkit::Vector2AnimationCurve raiseUpCurve{engine::Curve("0:0 0.3:0.02 1.1:1.02 1.4:1"),
                                              engine::Curve("0:0 0.2:-0.04 1:1.05 1.4:1")};
  engine::Curve raiseRotationLerpCurve{"ease 0 1 1.2"};
  Toolkit::Vector3AnimationCurve idlingOffsetCurve{
      engine::Curve("0"), engine::Curve("0:0 0.65:0.08 1.3:0 1.95:-0.08 2.6:0 loop"), engine::Curve("0")},
      idlingRotationCurve{engine::Curve("0"), engine::Curve("0:0 0.9:12 1.8:0 2.7:-12 3.6:0 loop"),
                          engine::Curve("0:0 0.5:6 1:0 1.5:-6 2:0 loop")};
  EatingCurves eating_;
  TravellerEatingOverride overrideEatingCurvesForTravellers;
  engine::Curve eatingOverallScaleCurve{"1"};
  MagicObjectType magicObjectType = MagicObjectType::None;
  float eatingParticlesOffset = 1;
  engine::Ref<engine::MeshRenderer> eatingMeshFilter;  // whole at first
  std::vector<MeshChangeInfo> eatingMeshChangeInfos;
  engine::Curve playerDrivenEatingCurve{"0:0 0.3:0.22"};
  std::vector<float> eatingSteps;
  Toolkit::Vector2AnimationCurve disappearScaleCurve{engine::Curve("0:0 0.12:0.2 0.4:-1"),
                                                     engine::Curve("0:0 0.12:0.2 0.4:-1")};
  AudioManager::Effect eatingPlayerSoundFx, eatingTravellerSoundFx, disappearSoundFx;  // none: the attic's
  float triggerEatingParticlesTime = 2;  // seconds, of travellers
  bool triggerSoundAtStart = true;

  engine::Ref<engine::SceneObject> eatingPivot_;
  engine::Ref<engine::Collider3D> collider_;
  engine::Ref<engine::ParticleSystem> eatingParticles_;
  engine::Ref<engine::Mesh> originalEatingMesh_;
  engine::Ref<STTouch> touch_;
  State state_ = State::None;
  float raiseAnimationTime_ = kIdle, idlingAnimationTime_ = kIdle, eatingAnimationTime_ = kIdle,
        disappearAnimationTime_ = kIdle, playerDrivenEatingTime_ = 0, prevEatingTime_ = 0;
  float eatingSpeed_ = 1, eatingRandomDelay_ = 0, startDisappearDelay_ = kIdle, disappearSpeed_ = 1,
        tapTimer_ = 0;
  size_t meshChangeIndex_ = 0;
  int currentEatingStep_ = -1;
  bool isInteractiveEating_ = false, isReactingToTap_ = false, hasEaten_ = false;
  Vector3 startPosition_, restPosition_, restScale_, eyesPivotOriginalPosition_;
  engine::Quaternion startRotation_, restRotation_;
};

}  // namespace Creakhall
