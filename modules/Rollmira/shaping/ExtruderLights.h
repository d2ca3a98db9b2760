/*
 * Declares three parts of the machine that each react to SetState. The lamps and the buttons also
 * work in every station update, while the sounds act on the change alone. While waking, the lamps
 * call the buttons' Light and TurnOn; going dark is the buttons' own doing when sleep begins.
 */
#pragma once
// The machine's lamps, its two lit buttons, and the sound of each mood.
#include "engine/animation/Gradient.h"
#include "engine/physics3d/Collider3D.h"
#include "modules/Rollmira/shaping/ExtruderPart.h"
#include "toolkit/effects/MaterialCache.h"
#include "toolkit/sound/SABase.h"
#include "toolkit/sound/SASource.h"

namespace Rollmira::MachineParts {

// They glow in its sleep, run on when it wakes up, flash for food, and warn when there is none.
class Lights final : public ShapeMachineSubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void SetState(State before, State state) override;
  void OnFoodCountChanged(int before, int count) override;
  void OnStationUpdate() override;

 private:
  void StartSleep();
  void EndNoFood();
  void StepSleep();
  void StepWakeUp();
  engine::Color Flash(engine::Color color);
  engine::Color Warn(engine::Color color);
  Place lightsGroup;
  engine::Gradient sleepingGradient, sleepingBlackGradient, wakeUpGradient, wakeUpBlackGradient,
      foodAddedGradient, noFoodIndicationGradient;
  engine::Curve sleepingTimeCurve, sleepingUVTimeCurve, wakeUpTimeCurve, wakeUpUVTimeCurve,
      foodAddedTimeCurve, noFoodTimeCurve;
  engine::Color beforeWakeUpColor, beforeWakeUpBlackColor, currentColor_, secondColor_;
  Toolkit::MaterialCache materials_;
  // These can overlap: a flash and a warning may both run during waking, and the warning is then
  // mixed in last.
  Reaction wakeUp_, foodAdded_, noFood_;
  // One clock for the scrolling: sleep and waking set it from their curves, the warning pushes it
  // on.
  float uvTime_ = 0;
  // isAwake_ turns true when waking has run to its end, not when it starts. isDoingNoFood_ tells a
  // warning that repeats from one that fades out, as noFood_ runs in both.
  bool isAwake_ = false, isDoingNoFood_ = false;
};

class Buttons final : public ShapeMachineSubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("buttons", buttons), f("startAlternateDelay", startAlternateDelay_);
  }
  void Setup() override { TurnOff(); }
  void SetState(State before, State state) override;
  void OnStationUpdate() override;
  void TurnOn();
  void TurnOff();
  // Changes the renderers without touching buttonsOn_, so a single button can be lit before
  // TurnOn. An index out of range is ignored.
  void Light(size_t button, bool on) const;
  void Alternate() { alternateTimer_ = 0; }
  bool IntersectsRay(const engine::Ray& ray) const;

 private:
  static constexpr float ALTERNATE_INTERVAL = 1, ALTERNATE_START_DELAY = 2;
  struct Button {
    Place onRenderer, offRenderer;
    engine::Ref<engine::Collider3D> touchCollider;
    void Fields(engine::FieldVisitor& f) {
      f("onRenderer", onRenderer), f("offRenderer", offRenderer), f("touchCollider", touchCollider);
    }
  };
  std::vector<Button> buttons;  // two
  // 0 or 1, flipped by 1 - index, which relies on there being two buttons.
  size_t alternateIndex_ = 0;
  // The delay read from the fields holds for the first wait; after a state other than Idle it is
  // ALTERNATE_START_DELAY.
  float alternateTimer_ = -1, startAlternateDelay_ = 1;
  bool buttonsOn_ = false;
};

class Sounds final : public ShapeMachineSubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("playSounds", playSounds), f("machinePan", machinePan), f("sounds", sounds);
  }
  void SetState(State before, State state) override;

 private:
  struct Sound {
    State state = State::None;
    engine::Ref<Toolkit::SAEffect> effect;
    void Fields(engine::FieldVisitor& f) { f("state", state), f("effect", effect); }
  };
  std::vector<Sound> sounds;
  engine::Ref<Toolkit::SASource> playing_;
  float machinePan = -0.5f;
  bool playSounds = true;
};

}  // namespace Rollmira::MachineParts
