/*
 * Animates the icons on the tool buttons from the state of the game, which they read anew in each
 * frame. The tree button follows the brush of the current TreeTool, the zoom button lifts its
 * glass, and a food box follows its count in the inventory. The food box is the busiest: OnFrame
 * first brings the visible pieces up to date, then moves the top piece, then handles a press and
 * at last the hop. The animal icon alone waits for an event and then lets its jump fade out.
 */
#include "modules/Wildmere/gui/ToolButtons.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/food/FoodInventoryController.h"
#include "modules/Wildmere/gui/GuiController.h"
#include "modules/Wildmere/gui/MagnifyingGlass.h"
#include "modules/Wildmere/motion/Ease.h"
#include "modules/Wildmere/tools/FoodTool.h"
#include "modules/Wildmere/tools/ToolController.h"
#include "modules/Wildmere/tools/TreeTools.h"

using namespace engine;

namespace Wildmere {

// Null if no tool or one of another kind is in use, so callers have to check.
template <class Tool>
static Tool* CurrentTool() {
  return dynamic_cast<Tool*>(ToolController::Instance()->CurrentTool().Get());
}

// --- Trees

void TreeButton::Fields(FieldVisitor& f) {
  Button::Fields(f);
  f("TreeBrush", TreeBrush), f("pivot", pivot), f("SelectedIndicator", SelectedIndicator);
}
void TreeButton::OnStart() {
  Button::OnStart();
  animateSelectedTarget = false;
}

void TreeToolButton::Fields(FieldVisitor& f) {
  Button::Fields(f);
  f("pineIcon", pineIcon), f("birchIcon", birchIcon), f("spruceIcon", spruceIcon), f("aspenIcon", aspenIcon),
      f("oakIcon", oakIcon);
}
void TreeToolButton::OnStart() {
  Button::OnStart();
  // ShowIcon needs a current icon from the first frame on.
  currentIcon_ = spruceIcon;
}
void TreeToolButton::OnFrame() {
  Button::OnFrame();
  const TreeTool* tool = CurrentTool<TreeTool>();
  if (!tool) return;
  if (tool->SelectedBrush() == TreeCategory::None) return;
  // Indexed by the value of TreeCategory, so the order must match that enum. None is turned away
  // above because it has no icon here.
  const Object* icons[] = {&pineIcon, &birchIcon, &spruceIcon, &aspenIcon, &oakIcon};
  ShowIcon(*icons[static_cast<size_t>(tool->SelectedBrush())]);
}
// The old one shrinks, then the new one grows.
void TreeToolButton::ShowIcon(const Object& wanted) {
  constexpr float kGone = 0.01f;
  if (!wanted || wanted == currentIcon_)
    return currentIcon_->SetLocalScale(
        Lerp(currentIcon_->LocalScale(), Vector3(1, 1, 1), 50 * Time::DeltaTime()));
  // With frames of 0.02 seconds the scale halves each time, 0.5, 0.25 and so on, and falls below
  // kGone in the seventh frame.
  const float scale = Lerp(currentIcon_->LocalScale().x, 0, 25 * Time::DeltaTime());
  currentIcon_->SetLocalScale(scale);
  if (scale >= kGone) return;
  currentIcon_->SetActive(false);
  currentIcon_ = wanted;
  // The new icon starts as small as the old one ended, so the change isn't seen.
  currentIcon_->SetLocalScale(scale);
  currentIcon_->SetActive(true);
}

// --- The magnifying glass

void ZoomToolButton::OnStart() {
  Button::OnStart();
  originalToolPosition_ = SelectedTarget->LocalPosition();
  originalToolRotation_ = SelectedTarget->LocalRotation();
  pressedToolPosition_ = originalToolPosition_ + Vector3(0.11f, 0.18f, 0);
  GuiController::Instance()->magnifyingGlass->ZoomToolButton = this;
}
void ZoomToolButton::OnFrame() {
  // Also lifted while the icon is hidden during use, so that it settles down from above when it is
  // shown again.
  const bool isLifted = Pressed() || (Selected && !SelectedTarget->ActiveSelf());
  // At 5 per second the full way takes 0.2 seconds; after 0.1 the glass is halfway, at 0.055 and
  // 0.09.
  pressedLerp_ = MoveTowards(pressedLerp_, isLifted ? 1 : 0, 5 * Time::DeltaTime());
  SelectedTarget->SetLocalRotation(Lerp(originalToolRotation_, Quaternion(), pressedLerp_));
  SelectedTarget->SetLocalPosition(Lerp(originalToolPosition_, pressedToolPosition_, pressedLerp_));
}

// --- Food

void FoodButton::Fields(FieldVisitor& f) {
  Button::Fields(f);
  f("FoodCategory", FoodCategory), f("FoodIndicators", FoodIndicators), f("FoodBox", FoodBox),
      f("MovableBox", MovableBox);
}
int FoodButton::Count() const { return FoodInventoryController::Instance()->Count(FoodCategory); }

void FoodButton::OnStart() {
  Button::OnStart();
  prevValue_ = Count();
  // The resting places must be noted before UpdateFoodIndicators, which looks them up and lifts
  // the top piece.
  for (const Object& indicator : FoodIndicators) indicatorPositions_.push_back(indicator->LocalPosition());
  UpdateFoodIndicators(prevValue_);
  boxOriginalPosition_ = MovableBox->LocalPosition();
  boxOriginalRotation_ = FoodBox->LocalRotation();
}

void FoodButton::Enable() {
  Button::Enable();
  StartRoutine(HopSoon());
}
Routine FoodButton::HopSoon() {
  co_await Seconds(0.2f);
  StartHop();
}
void FoodButton::StartHop() {
  rotateTimer_ = rotateMaxTime;
  // The side to which the box tilts first is left to chance.
  rotateDirec_ = Random::Value() < 0.5f ? -1.0f : 1.0f;
}

// The last piece lies on top; it pops up when there is another one.
void FoodButton::UpdateFoodIndicators(int count) {
  // With no pieces the upper limit of the clamp below would be -1, less than its lower one.
  if (FoodIndicators.empty()) return;
  for (size_t i = 0; i < FoodIndicators.size(); ++i)
    FoodIndicators[i]->SetActive(static_cast<int>(i) < count);
  // The former top piece goes back to its place before another one takes over.
  if (currentFood_) currentFood_->SetLocalPosition(originalFoodPosition_);
  // With five pieces, a count of 3 gives index 2 and a count of 9 gives 4. A count of 0 gives 0, a
  // piece that has just been switched off.
  const auto top = static_cast<size_t>(std::clamp(count - 1, 0, static_cast<int>(FoodIndicators.size()) - 1));
  currentFood_ = FoodIndicators[top];
  originalFoodPosition_ = indicatorPositions_[top];
  targetFoodPosition_ = originalFoodPosition_ + Vector3(0, 0.3f, 0);
  // Squashed for a moment; MoveFood stretches it back.
  FoodBox->SetLocalScale({1, 0.8f, 1});
  // Under a finger it doesn't hop, which also leaves the timer free for PuffWhenEmpty.
  if (OnPress() || OnPressOut()) return;
  StartHop();
  currentFood_->SetLocalPosition(targetFoodPosition_);
}

void FoodButton::OnFrame() {
  const int count = Count();
  if (count != prevValue_) UpdateFoodIndicators(count);
  prevValue_ = count;
  // The piece has left with the finger. MoveFood leaves it alone until UpdateFoodIndicators picks
  // a top piece again.
  if (OnPressOut()) currentFood_ = nullptr;
  MoveFood(Time::DeltaTime());
  if (OnPress()) {
    UpdateFoodIndicators(count);
    PuffWhenEmpty();
  }
  Hop(Time::DeltaTime());
}

// It looks out as long as the child may take it.
void FoodButton::MoveFood(float seconds) {
  const FoodTool* tool = CurrentTool<FoodTool>();
  const bool isHeld = Pressed() && ToolBarActive;
  if (currentFood_)
    currentFood_->SetLocalPosition(Lerp(
        currentFood_->LocalPosition(),
        isHeld && tool && tool->HasFinished ? targetFoodPosition_ : originalFoodPosition_, 20 * seconds));
  const Vector3 size = isHeld && currentFood_ ? Vector3(1, 0.9f, 1) : Vector3(1, 1, 1);
  // One unit per second: from 0.8 back to 1 takes 0.2 seconds.
  FoodBox->SetLocalScale(MoveTowards(FoodBox->LocalScale(), size, seconds));
}

void FoodButton::PuffWhenEmpty() {
  const FoodTool* tool = CurrentTool<FoodTool>();
  // A running hop blocks the next puff, so dust can't follow dust in quick succession.
  if (prevValue_ > 0 || rotateTimer_ > 0 || !tool || tool->HasReleasedFood()) return;
  rotateTimer_ = rotateMaxTime;
  Effects::Fire("FoodBoxDust", Owner().Position() + Vector3(0, 0.25f, 0));
}

static Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float degrees) {
  const float angle = Angle(from, to);
  // The first case also covers an angle of 0, which must not be divided by. With 90 degrees to go
  // and a step of 10, a ninth of the way is turned.
  return angle <= degrees ? to : Slerp(from, to, degrees / angle);
}

void FoodButton::Hop(float seconds) {
  if (rotateTimer_ <= 0) {
    FoodBox->SetLocalRotation(RotateTowards(FoodBox->LocalRotation(), boxOriginalRotation_, 100 * seconds));
    return;
  }
  // Stopping at exactly 0 makes the last height sin(0) = 0, so the box lands on its resting place;
  // nothing moves it after that.
  rotateTimer_ = std::max(0.0f, rotateTimer_ - seconds);
  // Of the 0.3 seconds the first 0.05 pass without motion: at 0.28 left the value is 2.8, at 0.2
  // it is 2.
  if (std::fmod(rotateTimer_ * 10, 5.0f) >= 2.5f) return;
  // Highest, at 0.1, when half the time is left. The angle swings between -5 and 5 degrees, and
  // the limit of 40 degrees per second makes the box trail behind it.
  const float height = 0.1f * std::sin(Clamp01(rotateTimer_ / rotateMaxTime) * kPi),
              angle = rotateDirec_ * (PingPong(static_cast<float>(Time::Now()) * 100, 10) - 5);
  MovableBox->SetLocalPosition(boxOriginalPosition_ + Vector3(0, height, 0));
  FoodBox->SetLocalRotation(RotateTowards(FoodBox->LocalRotation(),
                                          boxOriginalRotation_ * Quaternion::AngleAxis(angle, {0, 0, 1}),
                                          40 * seconds));
}

// --- Who lives there

void AnimalIcon::OnStart() {
  position_ = Owner().LocalPosition();
  AnimalController::Instance()->OnAnimalSpawned.Add(this, &AnimalIcon::OnAnimalSpawned);
}
void AnimalIcon::OnAnimalSpawned(AnimalCategory category) {
  // Up at once; at 2 per second it is down again after 0.3 seconds. Another arrival in between
  // starts the jump anew.
  if (category == Animal) blend_ = 0.6f;
}
void AnimalIcon::OnFrame() {
  blend_ = MoveTowards(blend_, 0, 2 * Time::DeltaTime());
  Owner().SetLocalPosition(position_ + Vector3(0, 0.1f * Clamp01(Ease::SineEaseOut(blend_, 0, 1, 1)), 0));
}

}  // namespace Wildmere
