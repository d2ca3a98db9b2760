#pragma once
// What floats above the table and can't decide what to be. The child spins it to another shape and taps it;
// then it comes down and is that puzzle.
#include "modules/Creakhall/topfloor/AlphaLook.h"
#include "modules/Creakhall/topfloor/MagicObject.h"
#include "modules/Creakhall/topfloor/MorphingBody.h"
#include "toolkit/motion/Curves.h"

namespace Creakhall {

class TopFloorMagicObjectSelector : public Toolkit::MasterBehaviour {
 public:
  // GoingDown lasts until the puzzle is over.
  enum class State { None, Intro, Selecting, GoingDown, GoingUp };
  using STTouch = Toolkit::STTouch;
  using Vector3 = engine::Vector3;
  using Vector2AnimationCurve = Toolkit::Vector2AnimationCurve;

  struct MagicObjectOption {
    engine::Ref<TopFloorMagicObject> targetMagicObject;
    // What the selector flows into for it, and the pattern that its material draws then.
    std::string blendShape, shaderShapeString;
    float shaderShapeColorTarget = 1;
    engine::Color color, ringColor;
    float scaleFactor = 1;
    AudioManager::Loop shapeChangeLoop;  // plays once
    void Fields(engine::FieldVisitor& f);
    MagicObjectType Type() const { return targetMagicObject->magicObjectType; }
    bool IsCompleted() const { return TopFloorSaveDataController::IsObjectCompleted(Type()); }
    float ShapeChangeDuration() const;

    float ringAlpha = 0;  // 1: it was solved
    engine::Ref<engine::ParticleSystem> shapeChangeParticles;
  };

  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateSetup() override;
  void Tick() override;

  engine::Ref<TopFloorMagicObject> GetSelectedObject() const;  // none while the child chooses
  int GetSelectedIndex() const { return currentIndex_; }
  int IndexOf(MagicObjectType type) const;                         // -1: none
  const MagicObjectOption* GetOption(MagicObjectType type) const;  // may be none
  const MagicObjectOption& Current() const { return options[static_cast<size_t>(currentIndex_)]; }
  bool IsSelectedOptionCompleted() const { return Current().IsCompleted(); }
  const std::vector<MagicObjectOption>& Options() const { return options; }

  // Both around the rituals that bring it in.
  void FinishIntroRitual(bool animate);
  void OnEndingRitualStarted();
  void HideMagicObject();
  void OnEndingRitualEnded(const Vector3& targetPosition);  // and it offers another one

  engine::Ref<engine::SceneObject> graphicsPivot;  // its first child wobbles

 private:
  static constexpr float kIdle = -1;
  int Count() const { return static_cast<int>(options.size()); }
  int OptionOf(float place) const { return static_cast<int>(place * static_cast<float>(Count())); }
  float MiddleOf(int option) const {
    return (static_cast<float>(option) + 0.5f) / static_cast<float>(Count());
  }
  int NextUnsolved(int from) const;  // -1: all are solved
  void ReadRings();
  void SetShapes();
  void OfferSlowly();
  void SetIndex(int option);
  void PlayShapeChange();

  void OnTouch(const Toolkit::TouchList& touches);
  bool IsInterestedInTouch(const STTouch& touch) const;
  void SelectSequence();

  void SelectingTick(float seconds);
  float Spin(float seconds);
  void MoveIndex(float speed, float seconds);
  void Hover(float seconds);
  void ClickAlong(float speed, float seconds);
  void TransitionTick(float seconds);
  void GoingDownTick(float seconds);
  void Appear(float time);
  void AlphaTick(float seconds);
  void AnimateAlpha(float target);
  void RingTick(float seconds);
  void SetRing(float appear);
  void ShadowTick();

  engine::Ref<engine::SkinnedMeshRenderer> targetRenderer;
  MorphingBody body_;
  engine::Ref<engine::SceneObject> ring;  // around those that are solved
  engine::Ref<engine::Material> ringMaterial;
  engine::Ref<engine::Collider3D> touchCollider;
  std::vector<MagicObjectOption> options;
  engine::Curve fadeInCurve_{"back-out 0 1 0.45"}, fadeOutCurve_{"ease 1 0 0.3"},
      transitionScaleCurve_{"0:0 0.25:-0.22 0.6:0.14 1:0"}, idleOffsetCurve_{"0:0 1.1:0.16 2.2:0 loop"},
      clickScaleCurve_{"0:0 0.06:0.12 0.2:-0.03 0.35:0"};
  engine::Curve colorAlphaFadeInCurve_{"ease 0 1 0.3"}, colorAlphaFadeOutCurve_{"ease 1 0 0.3"};
  engine::Curve ringDisappearDueToSelection{"0:1 0.1:1.15 0.35:0"},
      ringShapeChangeAppearCurve_{"0:0 0.3:1.15 0.5:1"}, ringShapeChangeDisappearCurve_{"0:1 0.3:0"};
  Toolkit::Vector3AnimationCurve idleRotationCurve_{engine::Curve("0:0 1.7:7 3.4:0 5.1:-7 6.8:0 loop"),
                                                    engine::Curve("0"),
                                                    engine::Curve("0:0 1.3:6 2.6:0 3.9:-6 5.2:0 loop")};
  // Added to its size; the second to that of the puzzle, by the share of the time that it appears.
  Vector2AnimationCurve selectScaleCurve_{engine::Curve("0:0 0.2:0.2 0.45:-0.1 0.8:-0.35"),
                                          engine::Curve("0:0 0.2:-0.2 0.45:0.2 0.8:-0.35")},
      magicObjectAppearScaleCurve_{engine::Curve("0:-1 0.45:0.14 0.7:-0.06 1:0"),
                                   engine::Curve("0:-1 0.4:0.22 0.7:-0.09 1:0")};
  engine::Curve selectPositionCurve_{"0:0 0.25:-0.12 0.8:1.03 1.1:1"}, selectRotationCurve_{"ease 0 1 0.8"};
  float rotationSensibility = 60;       // degrees a unit of the finger's way
  float indexSensibility = 1 / 360.0f;  // of the round of shapes, a degree
  float idleRotationSpeed = 11;         // degrees a second

  // Both are kept as long as the app runs: who comes back is offered the same puzzle.
  static inline MagicObjectType lastSelectedMagicObject_ = MagicObjectType::None;
  static inline bool showIntro_ = true;  // it hasn't been seen; it is also shown to who comes from the lobby

  State state_ = State::Intro;
  int currentIndex_ = 0, prevIndex_ = 0;
  float index_ = 0;  // 0..1 around the shapes
  engine::Ref<STTouch> touch_;
  Vector3 lastTouchPosition_;
  // Degrees a second: as it spins, and where that tends to.
  float currentVelocity_ = 0, velocity_ = 500, roomStartDriftingVelocity_ = 10.606602f;
  float idleRotationDirectionSign = 1, touchReleasedTimer_ = kIdle, spinTimer_ = 10, notePitch_ = 0;
  float indexSensibilityFactor_ = 1;
  static constexpr float notDraggingIndexSensibilityFactor = 2;
  bool bypassSensibilityFactor_ = false, isDraggingSelector_ = false,
       isFollowingEnterRitualTransform_ = false;

  float transitionTime_ = kIdle, clickTime_ = kIdle, selectTime_ = kIdle, alphaTime_ = kIdle,
        ringAppearTime_ = kIdle, ringDisappearTime_ = kIdle, ringSelectTime_ = kIdle,
        shapeChangeTime_ = kIdle;
  float idleTime_ = 0, idleOffsetWeight_ = 1, alphaTarget_ = 1, ringShown_ = 0, ringShapeAppearValue_ = 0;
  Vector3 restScale_, restPosition_, scale_;  // scale_: as this frame makes it
  engine::Quaternion restRotation_, idleRestRotation_;
  engine::Ref<engine::SceneObject> idlePivot_;
  AlphaLook look_;
  AudioManager::Source spinSource_, shapeChangeSource_, ribbonSource_;
  Toolkit::OwnShadow shadow_;
};

}  // namespace Creakhall
