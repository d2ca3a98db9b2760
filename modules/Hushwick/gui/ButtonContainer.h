#pragma once
// Buttons that stand in a scene: pressed, they play their picture first and act then.
#include "modules/Hushwick/animation/MeshAnimator.h"
#include "modules/Hushwick/game/Container.h"
#include "modules/Hushwick/touch/TouchInputParser.h"

namespace Hushwick {

class ButtonContainer : public Container {
 public:
  void Fields(engine::FieldVisitor& f) override { f("testMA", testMA), f("testAnim", testAnim); }
  void OnStart() override;
  engine::Delegate<bool()> PreAnimationDelegate;  // false: not now, and nothing happens

 protected:
  virtual void PostAnimation() = 0;

 private:
  void OnPick(VTouch* touch, bool inside);
  engine::Routine Press();
  engine::Ref<MeshAnimator> testMA;
  engine::Ref<MeshAnimationAsset> testAnim;
};

class StartButtonContainer final : public ButtonContainer {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void LoadLevel();  // as after a press

 protected:
  void PostAnimation() override { LoadLevel(); }

 private:
  engine::Routine Load();
  std::string LevelToLoad = "Base";
  bool loading_ = false;
};

class ResetButtonContainer final : public ButtonContainer {
 public:
  void Fields(engine::FieldVisitor& f) override;

 protected:
  void PostAnimation() override;

 private:
  engine::Routine Load();
  std::string levelToLoad = "Base", startRoom = "HallwayNorth";
  bool resetButton = false;
};

// Brings the restart button in when the ghost falls asleep.
class RestartHolderContainer : public Container {
 public:
  void OnEnable() override { Listen(Events::GhostAsleep, this, &RestartHolderContainer::Animate); }

 private:
  void Animate();
};

}  // namespace Hushwick
