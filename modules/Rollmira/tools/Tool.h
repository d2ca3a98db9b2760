#pragma once
// What the child works with at a station: a knife, the roll mat, the hand at the plate. Exactly one tool is
// selected, and gets the fingers that nobody else took.
#include "engine/particles/ParticleSystem.h"
#include "engine/render/TrailRenderer.h"
#include "toolkit/sound/SABase.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Rollmira {

class ToolParticleSystem;

enum class ToolType {
  None,
  Test,
  AccessoriesPlacer,
  Slicer,
  RiceShaper,
  RollTool,
  FoodSpawner,
  Serve,
  ShaperTool,
  Plating,
  FryingTool,
  Photo,
  Radio
};

class Tool : public engine::Component {
 public:
  using STTouch = Toolkit::STTouch;
  using Vector3 = engine::Vector3;
  // Where the finger was when the tool was last told of it.
  struct ToolAction {
    engine::Ref<STTouch> touch;
    float deltaTime = 0, time = 0;
    Vector3 touchWorldPos, prevTouchWorldPos;
  };
  void Fields(engine::FieldVisitor& f) override;

  // --- What tools override
  virtual void LateSetup() {}
  virtual void Init() { isSelected_ = false; }
  virtual void Unsetup();
  virtual bool IsInterestedInReceivingTouchFromStation(const STTouch&) { return false; }
  virtual bool IsInterestedInMultiTouch(const STTouch& touch);
  virtual void OnTouchStart(STTouch&) {}
  virtual void OnTouchUpdate(STTouch&) {}
  virtual void OnTouchEnd(STTouch&) {}
  virtual void Select();
  virtual void Deselect();
  virtual void Release() {}  // a finger was lifted over the tool's button
  virtual void Disable() {}  // its station goes
  virtual void Enable() {}
  virtual void Tick() {}
  virtual void SelectedTick() {}
  virtual void SelectedLateTick() {}

  void Setup();
  void OnTouch(const Toolkit::TouchList& touches, float deltaTime);
  // One that is down already.
  void OnTouchPassedFromElsewhere(STTouch& touch, float deltaTime);
  bool HasTouch() const { return !toolTouches_.empty(); }
  STTouch* GetTouch(size_t index) const;
  // Where the touch meets the plane that is worked on.
  Vector3 ScreenToWorldPos(engine::Vector2 screenPosition) const;
  void SetInteractionPlane(const engine::SceneObject& place);

  ToolType type = ToolType::None;
  bool multiTouchTool = false;  // each finger begins and ends by itself

 protected:
  void _OnTouchStart(STTouch& touch, float deltaTime);
  void _OnTouchEnd(STTouch& touch);
  const ToolAction& Action() const { return toolAction_; }
  bool IsSelected() const { return isSelected_; }
  const engine::Ref<engine::TrailRenderer>& Trail() const { return toolTrail_; }

 private:
  void UpdateToolActionInfo(STTouch& touch, float deltaTime);
  void MoveTrail();
  void MoveParticles();
  void ShowTrail(bool show);
  engine::Ref<engine::SceneObject> interactionPlane;
  engine::Ref<Toolkit::SAEffect> toolSelectSound;
  engine::Ref<engine::TrailRenderer> toolTrailPrefab, toolTrail_;
  engine::Ref<engine::ParticleSystem> loopParticles;
  ToolParticleSystem* actionLoopParticleSystem_ = nullptr;
  engine::Plane plane_{{0, 0, 1}, {}};
  ToolAction toolAction_;
  std::vector<engine::Ref<STTouch>> toolTouches_;
  float lastSelectSoundTime_ = 0, lastTouchStartTime_ = 0;
  bool changedUsedTouch_ = false, trailPositionInitialSet_ = false, ignoredFirstTrailFrame_ = false,
       isSelected_ = false;
};

}  // namespace Rollmira
