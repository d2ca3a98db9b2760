/*
 * Passes a finger's press, hold and release on to the shaper tool and moves the button or lever it
 * touches. The handlers send the action or value at once; Tick brings the model after it over the
 * next frames. A button runs its time along curves to their end and back. A lever has two levels:
 * level_, set by the finger or, without one, read back from the tool, and lerpedLevel_, which
 * springs after it and is shown. Setup has to come first, since it keeps the rest poses that the
 * movements are added to.
 */
#include "modules/Rollmira/shaping/ShapePanelControls.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Tracking.h"
#include "modules/Rollmira/shaping/ShapeMachine.h"
#include "modules/Rollmira/shaping/ShaperTool.h"
#include "modules/Rollmira/tools/ToolManager.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Rollmira {

Ref<ShaperTool> ShapeToolGUI::GetShaperTool() {
  return TheGame().toolManager->Get<ShaperTool>(ToolType::ShaperTool);
}

// Without a collider no finger is taken; the distance is just something Raycast has to fill in.
bool ShapeToolGUI::IsInterestedInTouch(const STTouch& wanted) const {
  float distance;
  return touchCollider && touchCollider->GetBounds().Raycast(wanted.ToRay(), distance);
}

static void Track(ShapeProperty property) {
  using Type = Tracking::ShapingType;
  static constexpr std::pair<ShapeProperty, Type> kTracked[] = {
      {ShapeProperty::SpawnRice, Type::Ricer},
      {ShapeProperty::SpawnFullShape, Type::Shaper},
      {ShapeProperty::Girth, Type::Sizer},
      {ShapeProperty::Twist, Type::Twister},
      {ShapeProperty::ExtrudeShape, Type::Extruder}};
  // Properties that aren't in the table, such as ShapingMode, go unreported.
  for (const auto& [tracked, type] : kTracked)
    if (tracked == property) Tracking::RegisterShaping(type);
}

// --- Buttons

void ShapePanelControlButton::Fields(FieldVisitor& f) {
  ShapeToolGUI::Fields(f);
  f("shapeProperty", shapeProperty), f("isRollToolRiceButton", isRollToolRiceButton);
  f("animationPivot", animationPivot), f("animationCurve", animationCurve), f("offsetCurve", offsetCurve);
  f("scaleCurve", scaleCurve);
}

void ShapePanelControlButton::Setup() {
  if (!animationPivot) return;
  startPosition_ = animationPivot->LocalPosition();
  startRotation_ = animationPivot->LocalRotation();
  startScale_ = animationPivot->LocalScale();
  // The longest curve decides, so that none is cut off when time_ stops there.
  duration_ = std::max({animationCurve.Duration(), offsetCurve.Duration(), scaleCurve.Duration()});
}

void ShapePanelControlButton::PerformAction(STTouchState state) const {
  if (!isRollToolRiceButton) GetShaperTool()->PerformAction(shapeProperty, state);
}

void ShapePanelControlButton::OnTouchStart(STTouch&) {
  if (!isRollToolRiceButton) Track(shapeProperty);
  PerformAction(STTouchState::Press);
  isReleaseTouchPending_ = false;
  // A press during the way back turns it round from where time_ stands, without a jump.
  target_ = duration_;
}
void ShapePanelControlButton::OnTouchUpdate(STTouch&) { PerformAction(STTouchState::Hold); }
void ShapePanelControlButton::OnTouchEnd(STTouch&) {
  PerformAction(STTouchState::Release);
  isReleaseTouchPending_ = true;
}

// Pressed in to its end, however short the tap was.
void ShapePanelControlButton::Tick() {
  if (!animationPivot) return;
  time_ = MoveTowards(time_, target_, Time::DeltaTime());
  // An early release waits here until the press has reached its end. target_ is duration_ then, so
  // 0.3 - 0.3 gives 0, and the same curves run backwards to the rest pose.
  if (isReleaseTouchPending_ && time_ == target_) {
    isReleaseTouchPending_ = false;
    target_ = duration_ - target_;
  }
  animationPivot->SetLocalRotation(startRotation_ * Quaternion::AngleAxis(animationCurve(time_), {1, 0, 0}));
  animationPivot->SetLocalPosition(startPosition_ + Vector3(0, offsetCurve(time_), 0));
  animationPivot->SetLocalScale(startScale_ + Vector3(0, scaleCurve(time_), 0));
}

// --- Levers

void ShapePanelControlLever::Fields(FieldVisitor& f) {
  ShapeToolGUI::Fields(f);
  f("shapeProperty", shapeProperty), f("controlType", controlType), f("stepCount", stepCount),
      f("motionAxis", motionAxis);
  f("minPosition", minPosition), f("maxPosition", maxPosition), f("sensibility", sensibility);
  f("touchRemapCurve", touchRemapCurve), f("grabStartCurve", grabStartCurve),
      f("releaseStartCurve", releaseStartCurve);
  f("leverPivot", leverPivot), f("indicatorRenderer", indicatorRenderer);
  f("indicatorRemapCurve", indicatorRemapCurve);
  f("indicatorRotationBasedOnValue", indicatorRotationBasedOnValue);
}

void ShapePanelControlLever::Setup() {
  home_ = leverPivot->LocalPosition();
  homeRotation_ = leverPivot->LocalRotation();
  if (indicatorRenderer) indicatorRotation_ = indicatorRenderer->Owner().LocalRotation();
  Ref<ShaperTool> shaper = GetShaperTool();
  // A property the tool has no info for has no value to set, so the lever sends press, hold and
  // release instead.
  performAction_ = shaper && !shaper->GetShapePropertyInfo(shapeProperty);
  UpdateLevel();
  // Starts at the level itself, or the lever would swing there in the first frames.
  lerpedLevel_ = level_;
}

void ShapePanelControlLever::UpdateLevel() {
  // While a finger is down it has the say; a value read back here would undo its move. Without
  // info the level becomes 0, which brings an action lever home after the release.
  if (touch) return;
  Ref<ShaperTool> shaper = GetShaperTool();
  const ShapePropertyInfo* info = shaper ? shaper->GetShapePropertyInfo(shapeProperty) : nullptr;
  level_ = info ? info->value : 0;
}

void ShapePanelControlLever::SetLevel(float level) {
  GetShaperTool()->SetShapeProperty(shapeProperty, level);
}

void ShapePanelControlLever::OnTouchStart(STTouch&) {
  Track(shapeProperty);
  if (performAction_)
    GetShaperTool()->PerformAction(shapeProperty, STTouchState::Press);
  else if (Ref<ShaperTool> shaper = GetShaperTool())
    shaper->ShapePanelTouchFromUnperformingAction(shapeProperty, STTouchState::Press);
}

void ShapePanelControlLever::OnTouchUpdate(STTouch& held) {
  float way = ValueOnAxis(STTouch::ComputeDIPos(held.Position - held.PrevPosition));
  // With a sensibility of 0.01, a way of 25 raises the level by 0.25. It is clamped at each move,
  // so a finger that went too far gets an answer as soon as it turns back.
  level_ = Clamp01(level_ + way * sensibility);
  if (performAction_) return GetShaperTool()->PerformAction(shapeProperty, STTouchState::Hold);
  SetLevel(level_);
  if (Ref<ShaperTool> shaper = GetShaperTool())
    shaper->ShapePanelTouchFromUnperformingAction(shapeProperty, STTouchState::Hold);
}

void ShapePanelControlLever::OnTouchEnd(STTouch& held) {
  float step = 1 / static_cast<float>(stepCount);
  // A slide gives one step on top of what the drag did, without rounding: with 4 steps, 0.4
  // becomes 0.65 or 0.15.
  if (motionAxis == 0 ? held.HorizontallySlided() : held.VerticallySlided()) {
    level_ = Clamp01(level_ + (ValueOnAxis(held.Position - held.PrevPosition) >= 0 ? step : -step));
  } else if (held.Tapped()) {
    // A tap goes round through the steps: with 4 of them 0.75 becomes 1, and the next one makes
    // 1.25, which starts again at 0. The margin in 1.0001 keeps a sum that is a rounding error
    // above 1 from counting as too far. A level between two steps lands on one: 0.4 gives 0.65,
    // which is 2.6 steps, rounded to 3, so 0.75.
    level_ += step;
    if (level_ > 1.0001f) level_ = 0;
    level_ = step * static_cast<float>(RoundToInt(level_ / step));
  }
  releaseTime_ = Game::time;
  if (performAction_) return GetShaperTool()->PerformAction(shapeProperty, STTouchState::Release);
  SetLevel(level_);
  if (Ref<ShaperTool> shaper = GetShaperTool())
    shaper->ShapePanelTouchFromUnperformingAction(shapeProperty, STTouchState::Release);
}

void ShapePanelControlLever::Tick() {
  UpdateLevel();
  float target = touchRemapCurve.Empty() ? level_ : touchRemapCurve(level_);
  // A long frame counts as 0.05 s at most, or the spring would shoot far past its target.
  float seconds = std::min(Time::DeltaTime(), 0.05f);
  // A damped spring. In a frame of 1/60 s, with a gap of 1 and no speed yet, the speed becomes
  // 6.67 and the lever moves by 0.11; a third of the old speed is lost in such a frame.
  speed_ = (target - lerpedLevel_) * seconds * 400 + speed_ * (1 - std::min(seconds * 20, 1.f));
  lerpedLevel_ += seconds * speed_;
  // At either end it bounces back with 80% of its speed.
  if (lerpedLevel_ < 0 || lerpedLevel_ > 1) {
    speed_ *= -0.8f;
    lerpedLevel_ = Clamp01(lerpedLevel_);
  }
  // The tool gets the sprung level, not the finger's, so the extrusion speeds up and slows down
  // together with the lever on show, also after the release.
  if (shapeProperty == ShapeProperty::ExtrudeShape)
    if (ShapePropertyInfo* speed = GetShaperTool()->GetShapePropertyInfo(ShapeProperty::ExtrusionSpeed))
      speed->SetValue(lerpedLevel_);
  float value = lerpedLevel_;
  // The grab adds a push that depends on its age. After the release the last push is scaled by the
  // other curve: 0.1 with the curve at 0.5 still adds 0.05. It goes into the shown value alone,
  // not into level_ or the spring.
  if (!grabStartCurve.Empty()) {
    if (touch) startValue_ = grabStartCurve(touch->Age());
    value += touch ? startValue_ : startValue_ * releaseStartCurve(Game::time - releaseTime_);
  }
  ShowLevel(value);
}

void ShapePanelControlLever::ShowLevel(float value) {
  // Between -0.25 and 0.25, a value of 0.75 gives 0.125. Control types other than the two below
  // leave the pivot still.
  float place = Lerp(minPosition, maxPosition, value);
  if (controlType == PanelControlType::Rotation)
    leverPivot->SetLocalRotation(homeRotation_ * Quaternion::AngleAxis(place, {0, 1, 0}));
  else if (controlType == PanelControlType::Translation)
    leverPivot->SetLocalPosition(home_ + Vector3(0, place, 0));
  if (!indicatorRenderer) return;
  indicatorRenderer->OwnMaterial().SetFloat("_UVCutout", indicatorRemapCurve(value));
  // Near zero the curve isn't asked, and the indicator lies in its rest rotation.
  float turn = value > 0.01f ? indicatorRotationBasedOnValue(value) : 0;
  indicatorRenderer->Owner().SetLocalRotation(indicatorRotation_ * Quaternion::AngleAxis(turn, {0, 0, 1}));
}

}  // namespace Rollmira
