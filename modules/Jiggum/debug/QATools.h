#pragma once
// For trying the toy out by hand: a panel that shows itself to those who know how, with tools that fill and
// clear the world.
#include <span>

#include "engine/animation/Curve.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "framework/debug/overlay/DevUIPage.h"
#include "modules/Jiggum/gui/toolbar/GuiToolbar.h"
#include "modules/Jiggum/world/Grid.h"

namespace Jiggum {

// Developers' objects that carry it stay away in play. The developers' overlay, which only grown-ups open,
// has a switch for them.
class DebugEnabler : public engine::Component {
 public:
  void OnCreate() override;

 private:
  void Show() { Owner().SetActive(true); }
  void OnSwitched(MirelDebug::DebugOnGUIClient& shown) { Owner().SetActive(shown.IsEnabled()); }
};

// Shows the panel after five fingers have rested on the screen for three seconds, or with Control, Shift and
// Q.
class QAToolEnabler : public engine::Component {
 public:
  void OnStart() override { ShowPanel(false); }
  void OnFrame() override;

 private:
  void ShowPanel(bool shows);
  static constexpr int FINGER_COUNT = 5;
  static constexpr float FINGERS_TOUCHING_TIME = 3;
  bool qaToolActive_ = false;
  float fingersTouchingCurrentTime_ = 0;
};

// A panel that follows the finger. The toy gets no touches meanwhile.
class QADraggable : public engine::Component,
                    public engine::IPointerDownHandler,
                    public engine::IDragHandler {
 public:
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;

 private:
  engine::Vector2 PointAt(const engine::PointerEvent& event) const;  // in the space of what holds the panel
  engine::Vector2 pointerOffset_;
};

class QAFillTools : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;

 private:
  void OnFillAreaRandom();
  void OnFillAreaWithSelected();
  void OnClearArea();
  engine::Routine FillWithJellies(std::vector<CompoundType> kinds);
  engine::Routine FillWithObjects(const JObjectBlueprint& blueprint);
  static constexpr int MAX_PLACEMENTS_PER_UPDATE = 10;
};

// Lets fingers that nobody has pull jellies out of the toolbar, on and on, all over the world.
class QASimulatedDrop : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

 private:
  void ToggleDropping();
  void MoveOn();
  engine::Curve XDropCurve, YDropCurve;
  std::vector<engine::Ref<GuiItem>> JellyItems;
  int MinTouchCount = 3, MaxTouchCount = 5;
  float MinDragDuration = 0.5f, MaxDragDuration = 1, MinTouchDelay = 0, MaxTouchDelay = 0.5f;
  float timeLeftUntilPlacementComplete_ = 0, moveXDirection_ = 1, moveYDirection_ = 1;
  engine::Vector2 worldPlacement_;
  bool isDropping_ = false;
};

class QAOtherTools : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;

 private:
  void AddAllItemsToInventory();
  void ToggleClusters();
  void CollectGarbage();
  void OpenTestScene();
};

// A label that goes through all languages. Nothing else reads it.
class QALocalisation : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override { Instance = engine::Ref<QALocalisation>(this); }
  void NextLanguage();
  static std::string CurrentLanguage();
  static std::string CurrentDisplayLanguage();

 private:
  static inline engine::Ref<QALocalisation> Instance;
  size_t currentLanguage_ = 0;
};

class QALocalisationUITextProvider : public engine::Component {
 public:
  void OnFrame() override { Get<engine::Text>()->SetText(QALocalisation::CurrentDisplayLanguage()); }
};

}  // namespace Jiggum
