#pragma once
// Shows a first visitor how to pull jellies into the world and how to lead a character, and gives way as soon
// as they do it themselves. What they don't need yet comes later.
#include "modules/Jiggum/characters/JCharacter.h"
#include "modules/Jiggum/game/Master.h"
#include "modules/Jiggum/touch/TouchInputSystem.h"

namespace Jiggum {

class GuiItem;

enum class TutorialState {
  None,
  Initial,
  JellyAuto,
  Jelly,
  CharacterStart,
  CharacterPostInteract,
  PreFinal,
  Final
};

// A finger that pulls a jelly of the toolbar into the world by itself.
struct JellyDrag {
  engine::Ref<GuiItem> JellyItem;
  engine::Vector2 EndWorldPosition;  // as seen from the middle of the view
  float Duration = 1, Delay = 0;     // seconds
  engine::Curve XCurve, YCurve;
  void Fields(engine::FieldVisitor& f);
  float TotalDuration() const { return Delay + Duration; }
  FakeTouch CreateFakeTouch() const;
};

class TutorialManager : public SubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void AbortTutorial() {
    if (IsInTutorial()) SetState(TutorialState::Final);
  }
  bool IsInTutorial() const { return state_ != TutorialState::None && state_ != TutorialState::Final; }
  TutorialState State() const { return state_; }
  bool AllowsCameraPan() const { return !IsInTutorial() || state_ >= TutorialState::CharacterPostInteract; }

  // The visitor has done it.
  void SetInteractedWithJelly();
  void SetInteractedWithCharacter();
  void SetInteractedWithScroll();

 private:
  void SetState(TutorialState newState);
  void Enter(TutorialState state);
  void UpdateState();
  void DropDownCharacter();
  void Greet();
  float InState() const;

  JCharacterId DropDownCharacterId = QUIB;
  std::vector<JellyDrag> JellyDrags;
  engine::Ref<engine::SceneObject> m_Hand;  // seen below the finger that nobody sees

  TutorialState state_ = TutorialState::None;
  double lastStateChangeTime_ = 0, tutorialStartedTime_ = 0, interactTime_ = -1;
  float jellyAutoDuration_ = 0;
  bool hasGreeted_ = false;
};

}  // namespace Jiggum
