#pragma once
// What floats above the table and can't decide what to be. The child spins it to another shape and taps it;
// then it comes down and is that puzzle.
#include "modules/Creakhall/topfloor/MagicObject.h"
#include "toolkit/motion/Curves.h"

namespace Creakhall {

class TopFloorMagicObjectSelector : public Toolkit::MasterBehaviour {
 public:
  enum class State { Intro, Selecting, GoingDown, Playing };
  using STTouch = Toolkit::STTouch;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateSetup() override;
  void Tick() override;

  // Both around the rituals that bring it in.
  void FinishIntroRitual();
  void HideMagicObject();      // the one that is over; the selector has its shape again
  void OnEndingRitualEnded();  // and offers another one
  engine::Ref<TopFloorMagicObject> GetSelectedObject() const;  // none while the child chooses

  engine::Ref<engine::SceneObject> graphicsPivot;

 private:
  struct MagicObjectOption {
    engine::Ref<TopFloorMagicObject> targetMagicObject;
    engine::Ref<engine::SceneObject> shape;
    float scaleFactor = 1, weight = 0;
    void Fields(engine::FieldVisitor& f) {
      f("targetMagicObject", targetMagicObject), f("shape", shape), f("scaleFactor", scaleFactor);
    }
    bool IsCompleted() const {
      return TopFloorSaveDataController::IsObjectCompleted(targetMagicObject->magicObjectType);
    }
  };
  int Count() const { return static_cast<int>(options.size()); }
  MagicObjectOption& Current() { return options[static_cast<size_t>(currentIndex)]; }
  const MagicObjectOption& Current() const { return options[static_cast<size_t>(currentIndex)]; }
  int NextUnsolved(int from) const;  // -1: all are solved
  void Offer(int option);
  void SetIndex(int option);
  void OnTouch(const Toolkit::TouchList& touches);
  bool IsInterestedInTouch(const STTouch& touch) const;
  void SelectSequence();
  void Choose(float seconds);
  float Spin(float seconds);
  void ClickAlong(float speed, float seconds);
  void MorphShapes(float seconds);
  void Hover(float seconds);
  void GoDown(float seconds);

  engine::Ref<engine::SceneObject> idlePivot, ring;  // ring: around those that are solved
  engine::Ref<engine::Collider3D> touchCollider;
  std::vector<MagicObjectOption> options;
  engine::Curve fadeInCurve = engine::Curve("back-out 0 1 0.45"), idleOffsetCurve{"0:0 1.1:0.16 2.2:0 loop"},
                clickScaleCurve{"0:0 0.06:0.12 0.2:-0.03 0.35:0"};
  Toolkit::Vector3AnimationCurve idleRotationCurve{engine::Curve("0:0 1.7:7 3.4:0 5.1:-7 6.8:0 loop"),
                                                   engine::Curve("0"),
                                                   engine::Curve("0:0 1.3:6 2.6:0 3.9:-6 5.2:0 loop")};
  engine::Curve selectPositionCurve{"0:0 0.25:-0.12 0.8:1.03 1.1:1"},
      selectScaleCurve{"0:1 0.2:1.15 0.45:1 0.75:0"},
      magicObjectAppearScaleCurve{"0:0 0.4:1.12 0.65:0.95 1:1"};
  float rotationSensibility = 60;       // degrees a unit of the finger's way
  float indexSensibility = 1 / 360.0f;  // of the round of shapes, a degree
  float idleRotationSpeed = 11;         // degrees a second

  static inline MagicObjectType _lastSelectedMagicObject = MagicObjectType::None;
  static inline bool _showIntro =
      true;  // until it has been seen; and whenever the child comes from the lobby
  static void ForgetVisit() {
    _lastSelectedMagicObject = MagicObjectType::None;
    _showIntro = true;
  }

  State state_ = State::Intro;
  int currentIndex = 0;
  float index = 0;  // 0..1 around the shapes
  engine::Ref<STTouch> touch_;
  Vector3 lastTouchPosition_;
  float velocity_ = 500, idleRotationDirectionSign = 1, touchReleasedTimer = 2, spinTimer = 10, notePitch = 0;
  float clickTime_ = 1, idleTime_ = 0, idleWeight_ = 1, selectTime_ = 0, ringShown_ = 0, ringWanted_ = 0,
        hidden_ = 0;
  Vector3 restScale_;
  AudioManager::Source spinSource_;
  Toolkit::OwnShadow shadow_;
};

}  // namespace Creakhall
