#pragma once
// What fits controls to the screen.
#include <vector>

#include "engine/scene/Component.h"
#include "toolkit/screen/GuiNotchPositioner.h"

namespace Gizmoro {

using Toolkit::GuiNotchPositioner;

// Stays at a share of the screen, on whole pixels.
class AndroidWidgetRelativePosition : public engine::Component {
 public:
  enum RelativePositionMode : int { RelativeToHeight, RelativeToWidth };
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  static engine::Vector3 Place(const engine::Vector3& now, RelativePositionMode mode, float ratio,
                               engine::Vector2 screen, const engine::Vector3& parentScale);

 private:
  RelativePositionMode positioningMode = RelativeToHeight;
  float positioningRatio = 0;
};

// Away from the notch.
class ButtonNotchFixer : public engine::Component {
 public:
  enum Position : int { LEFT, RIGHT };
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 private:
  Position direction = LEFT;
  float offsetFactor = 0.7f;
};

// Has the free part of the screen measured before anybody asks.
class BalkNotchPositioner : public engine::Component {
 public:
  void OnStart() override;
};

class AutoScaleMainMenu : public engine::Component {
 public:
  void OnStart() override;
};
// Twice as large on wide screens, half as large on tiny ones.
class AutoScalePanelIgnoreSD : public engine::Component {
 public:
  void OnStart() override;
  static float ScaleFor(int width) { return width > 1800 ? 2 : width < 500 ? 0.5f : 1; }
};

class VisibilityHandler : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void ShowHUD() { Show(true); }
  void HideHUD() { Show(false); }

 private:
  void Show(bool show);
  std::vector<engine::Ref<engine::SceneObject>> nodes;
};

// One is there exactly when the other can be seen.
class VisibilitySyncer : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("source", source), f("target", target); }
  void OnStart() override { OnFrame(); }
  void OnFrame() override;

 private:
  engine::Ref<engine::SceneObject> source, target;
};

class AutoDestroyAfterDelay : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("delay", delay); }
  void OnStart() override;

 private:
  float delay = 0;
};

class FPSHelper {
 public:
  static void SetTargetFPS();  // 60
};
class SetTargetFPS : public engine::Component {
 public:
  void OnStart() override { FPSHelper::SetTargetFPS(); }
};

}  // namespace Gizmoro
