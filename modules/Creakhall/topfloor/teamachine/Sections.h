#pragma once
// Three sleepers sit in the tea machine, one above the other. They pop out as its top is pulled, spin like
// coupled wheels, and wake up when they face the same way.
#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Creakhall/topfloor/MagicObject.h"
#include "toolkit/motion/Curves.h"

namespace Creakhall {

class TopFloorTeaMachine;
using TopFloorTeaMachineSequenciableSubComponent =
    TopFloorMagicObjectSequenciableSubComponent<TopFloorTeaMachine>;

class TopFloorTeaMachineSection {
 public:
  enum class State { None, InHiding, Stuck, PopUp, Showing, HidingFromShowing, HidingFromStuck };
  using Vector3 = engine::Vector3;
  using STTouch = Toolkit::STTouch;
  using Object = engine::Ref<engine::SceneObject>;
  void Fields(engine::FieldVisitor& f);
  void Setup(TopFloorTeaMachine& machine, int place);
  void Reset();

  void Hide();
  void Stuck();  // it peeks out of the hole
  void PopUp();
  void ForceInHiding() { state_ = State::InHiding; }
  void Show() { state_ = State::Showing; }
  bool IsVisible() const { return state_ == State::Showing; }

  void OnTouchStart(STTouch& touch);
  void OnTouchEnd(STTouch& touch);
  void Spin(float seconds);
  void ApplyExtraRotation(float degrees) { rotation_ += degrees; }
  void Look(float seconds);  // as it is pushed, squeezed, and sleeps
  void Blink(bool forceBlink = false) {
    if (forceBlink || blinkTime_ < 0) blinkTime_ = 0;
  }
  Vector3 GetFullyAlignedScale(float timeOffset) const;
  Vector3 Forward() const { return mainPivot->LocalRotation() * Vector3(0, 0, 1); }
  float Depth() const;  // below the top, while it hangs there

  Object mainPivot;
  int index = 0;               // from the top
  bool isPupilOpen = false;    // it faces the same way as another one
  float alignedTime = 0;       // seconds
  float relativePosition = 0;  // between both shells, once the machine pumps: 1 is the top

 private:
  bool IsInterestedInTouch(const STTouch& touch) const;
  void Crack(float seconds);
  void Pose(float seconds, Vector3 headScale, Vector3 bodyScale, float headRise);
  Vector3 Aligned(float seconds);
  void GoThroughHole(Vector3& bodyScale, float seconds);
  void AnimatePupil(float seconds);
  void ToggleEyes(bool open);
  void Wander(float seconds);
  void ShowEyes() const;
  void HideFarEyes() const;

  TopFloorTeaMachine* machine_ = nullptr;
  Object head, body;
  engine::Ref<engine::SkinnedMeshRenderer> skin;  // with the shapes Sleep, Snore and Smile
  std::vector<Object> eyes, backEyes;             // it has a face on either side
  Vector3 headPlace_, bodyPlace_, hideStart_;
  State state_ = State::InHiding;
  engine::Ref<STTouch> touch_;
  float prevTouchX_ = 0, rotationSpeed_ = 0, previousRotationSpeed_ = 0, lerpedRotationSpeed_ = 0,
        rotation_ = 0, prevRotation_ = 0, triggerSoundTimer_ = 0;  // degrees
  float touchTime_ = 0, releaseTouchTime_ = 10, hideTime_ = 0, stuckAnimation_ = 0, popUpTime_ = 0;
  Vector3 releaseSliceScale_;
  int tapCount_ = 0;
  bool isGoingThroughHole_ = true;
  float throughHole_ = 1, alignedScaleTime_ = -10;

  bool eyesOpen_ = false;
  float eyeOpenWeight_ = 0, blinkTime_ = -1, animationTime_ = 0, pupilDuration_ = 0, pupilSpeed_ = 0,
        pupilAngle_ = 0;
  Vector3 pupil_, pupilTarget_;
};

class TopFloorTeaMachineInsideSections : public TopFloorMagicObjectSubComponent<TopFloorTeaMachine> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("sections", insideSections); }
  void Setup() override;
  void Tick() override;
  void LateTick() override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  void OnResetMagicObject() override;
  void Show(bool show);
  std::vector<TopFloorTeaMachineSection> insideSections;

 private:
  AudioManager::Source sleepingLoopSource_;
  float sleepingVolume_ = 0;
};

// The second step: spinning one turns others, until all three face the same way for a while.
class TopFloorTeaMachineUnlockByDrag : public TopFloorTeaMachineSequenciableSubComponent {
 public:
  void Setup() override;
  void LateTick() override;
  void OnResetMagicObject() override { solvedTime_ = 0; }
  void ApplyRotation(float rotation, const TopFloorTeaMachineSection& section);
  TopFloorTeaMachineSection& GetAlignedSection(TopFloorTeaMachineSection& section);
  bool IsTransitioningIntoPumping() const { return IsCompleted() || solvedTime_ > 0; }
  float GetNormalizedSolvingTime() const { return solvedTime_ / solveTimeDuration_; }

 private:
  void OnCompleted() override;
  int CountAligned(float seconds);
  std::vector<TopFloorTeaMachineSection>& Sections();
  std::vector<int> affectanceList_;  // who turns those before it
  float solvedTime_ = 0, solveTimeDuration_ = 1.5f;
  AudioManager::Source alignedIndicationLoopSource_;
};

}  // namespace Creakhall
