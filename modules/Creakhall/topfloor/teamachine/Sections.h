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
  void ForceInHiding() { _state = State::InHiding; }
  void Show() { _state = State::Showing; }
  bool IsVisible() const { return _state == State::Showing; }

  void OnTouchStart(STTouch& touch);
  void OnTouchEnd(STTouch& touch);
  void Spin(float seconds);
  void ApplyExtraRotation(float degrees) { _rotation += degrees; }
  void Look(float seconds);  // as it is pushed, squeezed, and sleeps
  void Blink(bool forceBlink = false) {
    if (forceBlink || _blinkTime < 0) _blinkTime = 0;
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

  TopFloorTeaMachine* machine_ = nullptr;
  Object head, body;
  engine::Ref<engine::SkinnedMeshRenderer> skin;  // with the shapes Sleep, Snore and Smile
  std::vector<Object> eyes;
  Vector3 headPlace_, bodyPlace_, hideStart_;
  State _state = State::InHiding;
  engine::Ref<STTouch> _touch;
  float _prevTouchX = 0, _rotationSpeed = 0, _previousRotationSpeed = 0, _lerpedRotationSpeed = 0,
        _rotation = 0, _prevRotation = 0, _triggerSoundTimer = 0;  // degrees
  float _touchTime = 0, _releaseTouchTime = 10, _hideTime = 0, _stuckAnimation = 0, _popUpTime = 0;
  Vector3 _releaseSliceScale;
  int _tapCount = 0;
  bool _isGoingThroughHole = true;
  float _throughHole = 1, _alignedScaleTime = -10;

  bool _eyesOpen = false;
  float _eyeOpenWeight = 0, _blinkTime = -1, _animationTime = 0, _pupilDuration = 0, _pupilSpeed = 0,
        _pupilAngle = 0;
  Vector3 _pupil, _pupilTarget;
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
  AudioManager::Source _sleepingLoopSource;
  float _sleepingVolume = 0;
};

// The second step: spinning one turns others, until all three face the same way for a while.
class TopFloorTeaMachineUnlockByDrag : public TopFloorTeaMachineSequenciableSubComponent {
 public:
  void Setup() override;
  void LateTick() override;
  void OnResetMagicObject() override { _solvedTime = 0; }
  void ApplyRotation(float rotation, const TopFloorTeaMachineSection& section);
  TopFloorTeaMachineSection& GetAlignedSection(TopFloorTeaMachineSection& section);
  bool IsTransitioningIntoPumping() const { return IsCompleted() || _solvedTime > 0; }
  float GetNormalizedSolvingTime() const { return _solvedTime / _solveTimeDuration; }

 private:
  void OnCompleted() override;
  int CountAligned(float seconds);
  std::vector<TopFloorTeaMachineSection>& Sections();
  std::vector<int> _affectanceList;  // who turns those before it
  float _solvedTime = 0, _solveTimeDuration = 1.5f;
  AudioManager::Source _alignedIndicationLoopSource;
};

}  // namespace Creakhall
