#pragma once
// What a finger touches at a station to get a tool, or to go elsewhere.
#include "engine/animation/Animation.h"
#include "engine/physics3d/Collider3D.h"
#include "modules/Rollmira/stations/StationType.h"
#include "modules/Rollmira/tools/Tool.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/sound/SASource.h"

namespace Rollmira {

class FoodInstance;

class ToolGUI : public Toolkit::MasterBehaviour {
 public:
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

  bool HasCollider(const engine::Collider3D* collider) const { return touchCollider == collider; }
  void _OnStationStart();
  void _OnStationUpdate() { OnStationUpdate(); }
  void _OnStationEnd();
  void PokeAnimation();

  virtual bool IsInterestedInTouchRay(const engine::Ray& ray) const;
  virtual void PressOnToolGUI(STTouch* touch);
  virtual void ReleaseOnToolGUI(STTouch* touch);
  virtual void AnimateSelectGUI();
  virtual void AnimateUnselectGUI();
  virtual bool IsSelectedTool(ToolType type) const { return type == tool; }
  virtual void OnStationEnable();
  virtual void OnStationStart() {}
  virtual void OnStationUpdate();
  virtual void OnStationEnd();
  virtual void OnStationDisable();

  ToolType tool = ToolType::None;
  engine::Ref<engine::Collider3D> touchCollider;
  bool decreaseSensitivityToStartDrag = false;  // a held finger doesn't slide the view any more
  bool canBeRememberedAsSelectedToolGUI = true;

 protected:
  enum class AnimationPlayMode { CrossFade, PlayQueued };
  // False when the player has no such clip.
  bool PlayAnimationIfExists(const engine::Ref<engine::Animation>& animation, const char* clip,
                             AnimationPlayMode mode = AnimationPlayMode::CrossFade);
  engine::Ref<engine::Animation> newToolAnimation;  // "activate", "idleUse", "deactivate"
  bool guiShowsSelected_ = false;

 private:
  std::string pendingQueuedAnimation_;  // comes when a clip that never ends has been seen
  float pendingTime_ = -1;
};

// A door of the counter: a tap leads to its station, and so does food that is let go over it.
class ToolGUISelectStation final : public ToolGUI {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void PressOnToolGUI(STTouch* touch) override;
  void ReleaseOnToolGUI(STTouch* touch) override;
  void OnStationUpdate() override;
  void OnStationEnd() override;

  void OnHoverStart();
  void OnHoverEnd() { isHovered_ = false; }
  void OnHoverSelect(const engine::Ref<FoodInstance>& selectionFood);
  void Select();
  void Remind();
  bool IsHovered() const { return isHovered_; }

  StationType stationType = StationType::None;
  engine::Ref<engine::SceneObject> zoomTargetPivot, foodSpawnTransform;

 private:
  engine::Ref<engine::Animation> localMeshAnimation;  // "activate", "close"
  engine::Ref<Toolkit::SAEffect> selectionEffect, secondarySelectionEffect, closingEffect;
  engine::Ref<Toolkit::SALoop> timedEffectLoop;
  float effectLoopTime = 0.5f, effectLoopStart_ = -1;
  engine::Ref<Toolkit::SASource> loopSource_;
  int selectionId_ = -1, secondarySelectionId_ = -1;
  engine::Ref<STTouch> touch_;
  bool isHovered_ = false;
};

enum class Motion { None, SwipeLeft, SwipeRight, SwipeUp, SwipeDown, Tap };

}  // namespace Rollmira
