/*
 * Counts the tools of a step down and leads from one step to the next, then to the feeding. The
 * tools of all steps get Correct as their callback in OnStart, and each calls it at most once. At
 * zero FinishStep sends the tools off and opens the next step or ends the treatment.
 */
#include "modules/Critterdoc/before/Heal_Game.h"

#include "modules/Critterdoc/before/Game_Controller.h"
#include "modules/Critterdoc/before/Spark.h"

using namespace engine;

namespace Before {

void Tummy::Fields(FieldVisitor& f) {
  Touchable_Abstract::Fields(f);
  f("animal", animal), f("giggle", giggle);
}
void Tummy::OnTouchBegin(const VTouch&) {
  animal->Tickle();
  Play(giggle);
}

void Heal_Game::Fields(FieldVisitor& f) {
  f("steps", steps), f("animal", animal), f("happySound", happySound), f("finishSound", finishSound),
      f("star", star);
}

void Heal_Game::OnStart() {
  for (const HealStep& step : steps)
    for (const Ref<Tool>& tool : step.tools) tool->CorrectCallback.Add(this, &Heal_Game::Correct);
  Begin(0);
}

void Heal_Game::Begin(size_t step) {
  step_ = step;
  open_ = steps[step].tools.size();
  for (const Ref<Tool>& tool : steps[step].tools) tool->Owner().SetActive(true);
}

void Heal_Game::Correct() {
  animal->PlayFor("Happy", 1.3f, "Sick");
  animal->Hop();
  Play(happySound);
  Spark::Burst(star, animal->Mouth() + Vector2(0, 1), 6);
  if (--open_ == 0) StartRoutine(FinishStep());
}

Routine Heal_Game::FinishStep() {
  bool last = step_ + 1 == steps.size();
  if (last) VirtualTouch::inputBusy = true;
  co_await Seconds(0.6f);
  for (const Ref<Tool>& tool : steps[step_].tools) tool->FinishThis();
  // As long as Tool::FinishThis glides, so the old tools are away before new ones come.
  co_await Seconds(0.7f);
  if (!last) {
    Begin(step_ + 1);
    co_return;
  }
  // Also cancels the return to "Sick" that Correct may still have waiting.
  animal->Play("Happy");
  Play(finishSound);
  for (int i = 0; i < 3; ++i) {
    animal->Hop();
    Spark::Burst(star, animal->Mouth() + Vector2(0, 1), 12);
    co_await Seconds(0.6f);
  }
  Game_Controller::SwitchScene("_Feeding");
}

}  // namespace Before
