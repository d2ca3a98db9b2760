/*
 * Lets a held button pour rice onto the rolling area. A touch starts the hose, the hose calls back
 * when rice comes out, and a heap then grows on the top layer; only when it has finished is the
 * real rice layer added. The rattle objects shake parts of the button by curves. Each animation
 * keeps its own time, which is below 0 while it rests.
 */
#include "modules/Rollmira/rolling/RiceButton.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Rollmira/effects/ParticleEffectsManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/rolling/RollingTool.h"
#include "modules/Rollmira/shaping/ShapeMachineHose.h"
#include "modules/Rollmira/tools/ToolManager.h"

using namespace engine;

namespace Rollmira {

static RollingTool& Roller() { return *TheGame().toolManager->Get<RollingTool>(ToolType::RollTool); }
// Uses only the x part of the named curve.
static const Curve& RollCurve(const char* name) { return (*Curves().rollTool)[name].x; }

// --- Shaking

void RollingToolRattleObject::Fields(FieldVisitor& f) {
  f("rattlePivot", rattlePivot), f("rattleDefaultIntenisty", rattleDefaultIntenisty);
  f("rattleDefaultFrequency", rattleDefaultFrequency), f("rattleDefaultAngle", rattleDefaultAngle);
  f("rattleDefaultDuration", rattleDefaultDuration), f("rattleShadowPivot", rattleShadowPivot);
  f("shadowDefaultDistance", shadowDefaultDistance);
}

void RollingToolRattleObject::Rattle(float intensity, float frequency, float angle, float duration) {
  // A negative argument stands for the default; 0 is taken as given.
  intensity_ = intensity < 0 ? rattleDefaultIntenisty : intensity;
  frequency_ = frequency < 0 ? rattleDefaultFrequency : frequency;
  angle_ = angle < 0 ? rattleDefaultAngle : angle;
  duration_ = duration < 0 ? rattleDefaultDuration : duration;
  // The rest pose is recorded only when nothing is shaking. Taken during a rattle it would be a
  // tilted one, and the pivot would never get back to its true place.
  if (time_ < 0) {
    home_ = rattlePivot->LocalRotation();
    if (rattleShadowPivot) shadowHome_ = rattleShadowPivot->LocalPosition();
  }
  time_ = 0;
  // Shifts the swing, so that rattles do not all start in the same phase.
  randomOffset_ = Random::Value();
}

void RollingToolRattleObject::Tick() {
  if (time_ < 0) return;
  const Curve& strength = RollCurve("rattleIntensityCurve");
  // Runs in the curve's own time, stretched by the duration: a curve of length 1 with a duration
  // of 0.5 is over in half a second. The duration must therefore not be 0.
  time_ += Time::DeltaTime() / duration_;
  float angle = strength(time_) * intensity_ * angle_;
  float phase = static_cast<float>(Time::Now()) * frequency_ + randomOffset_;
  // Sine on one axis and cosine on the other make the tilt circle around instead of rocking to and
  // fro.
  rattlePivot->SetLocalRotation(Quaternion::Euler(angle * std::sin(phase), 0, angle * std::cos(phase)) *
                                home_);
  bool isOver = time_ >= strength.Duration();
  if (rattleShadowPivot) {
    // The last step puts the shadow exactly home, whatever the curve ends on.
    float away = isOver ? 0 : strength(time_) * intensity_ * shadowDefaultDistance;
    rattleShadowPivot->SetLocalPosition(shadowHome_ + Vector3(std::sin(phase), std::cos(phase), 0) * away);
  }
  if (!isOver) return;
  time_ = -1;
  rattlePivot->SetLocalRotation(home_);
}

// --- The heap

void RollingToolRiceSplash::Fields(FieldVisitor& f) { f("rollingArea", rollingArea), f("heap", heap); }

void RollingToolRiceSplash::Setup() {
  // The full size is kept here, as Tick sets each scale from it and not from the last one.
  scale_ = heap->Owner().LocalScale();
  heap->SetEnabled(false);
}

void RollingToolRiceSplash::DoRiceSplash(std::function<void()> onRiceSplashEnd) {
  // Called again while a splash is running, it starts over with the new callback in place of the
  // old.
  riceSplashEnd_ = std::move(onRiceSplashEnd);
  animationTime_ = 0;
}

void RollingToolRiceSplash::Tick() {
  if (animationTime_ < 0) return;
  const Curve& time = RollCurve("riceSplashAnimationCurve");
  animationTime_ += Time::DeltaTime();
  float share = time(animationTime_), wide = RollCurve("riceBlendCurve")(share);
  heap->SetEnabled(true);
  // Asked for every time, so the heap stays on top if the layers change meanwhile.
  heap->Owner().SetPosition(rollingArea->GetLayersTopPos());
  heap->Owner().SetLocalScale(Scale(scale_, {wide, wide, RollCurve("riceSplashTopScaleCurve")(share)}));
  if (animationTime_ < time.Duration()) return;
  animationTime_ = -1;
  heap->SetEnabled(false);
  // The callback is taken out and the time reset before it is called, so it may start another
  // splash itself.
  if (std::function<void()> end = std::exchange(riceSplashEnd_, nullptr)) end();
}

// --- The button

void RollingToolRiceButton::Fields(FieldVisitor& f) {
  ShapePanelControlButton::Fields(f);
  f("rollingArea", rollingArea), f("hose", hose), f("riceSplash", riceSplash);
  f("riceBlueprint", riceBlueprint), f("buttonTiltRattle", buttonTiltRattle);
  f("buttonHintRattle", buttonHintRattle), f("buttonBoxShadowPivot", buttonBoxShadowPivot);
  f("buttonBoxTiltShadowScaleCurve", buttonBoxTiltShadowScaleCurve);
}

void RollingToolRiceButton::Init() {
  InitSubComponent(buttonTiltRattle);
  InitSubComponent(buttonHintRattle);
  // The shadow is optional, and Tick scales from this first size.
  if (buttonBoxShadowPivot) shadowScale_ = buttonBoxShadowPivot->LocalScale();
}

void RollingToolRiceButton::Tick() {
  ShapePanelControlButton::Tick();
  if (buttonBoxShadowPivot)
    buttonBoxShadowPivot->SetLocalScale(shadowScale_ * buttonBoxTiltShadowScaleCurve(AnimationTime()));
}

bool RollingToolRiceButton::IsUsing() const {
  // Still in use until the hose, the heap and the button's own movement have all come to rest.
  return hose->IsUsedByRollingTool() || riceSplash->IsUsing() || AnimationTime() > 0;
}

void RollingToolRiceButton::OnTouchStart(STTouch& finger) {
  ShapePanelControlButton::OnTouchStart(finger);
  RollingTool& roller = Roller();
  roller.audio.RiceButtonTouch(finger);
  // The roller is made ready before the hose starts: a roll in progress is told to go back and a
  // finished one to jump down.
  roller.TriggerRollback(false);
  roller.TriggerFinnishedRollJumpDown();
  // The callback holds this button, so the button must still exist when the hose calls.
  hose->SpawnRiceStart([this] { OnHoseSpawnRice(); });
}

void RollingToolRiceButton::OnTouchUpdate(STTouch& finger) {
  ShapePanelControlButton::OnTouchUpdate(finger);
  hose->SpawnRiceUpdate();
  Roller().audio.RiceButtonUpdate();
}

void RollingToolRiceButton::OnTouchEnd(STTouch& finger) {
  ShapePanelControlButton::OnTouchEnd(finger);
  buttonTiltRattle.Rattle();
  Roller().audio.RiceButtonTouchEnd(finger);
}

void RollingToolRiceButton::OnHoseSpawnRice() {
  Vector3 place = rollingArea->Owner().Position();
  // The area hears of the layer as soon as rice comes out, although it gets it only when the
  // splash ends.
  rollingArea->GoingToAddLayer(riceBlueprint);
  riceSplash->DoRiceSplash([this] {
    rollingArea->AddRollLayer(riceBlueprint, false);  // the heap has grown to its size
    // Follows the adding, so that the new layer is already there.
    rollingArea->TriggerPhysicsPlaneShift(nullptr);
  });
  Roller().audio.RiceSplash();
  // The particles start 0.2 along negative z, the way in which a finished roll jumps.
  ParticleEffectsManager::Emit(EffectType::ShapeMachineSpawnFood, place - Vector3(0, 0, 0.2f), 14);
}

}  // namespace Rollmira
