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
  currentIcon = spruceIcon;
}
void TreeToolButton::OnFrame() {
  Button::OnFrame();
  const TreeTool* tool = CurrentTool<TreeTool>();
  if (!tool) return;
  if (tool->SelectedBrush() == TreeCategory::None) return;
  const Object* icons[] = {&pineIcon, &birchIcon, &spruceIcon, &aspenIcon, &oakIcon};
  ShowIcon(*icons[static_cast<size_t>(tool->SelectedBrush())]);
}
// The old one shrinks, then the new one grows.
void TreeToolButton::ShowIcon(const Object& wanted) {
  constexpr float kGone = 0.01f;
  if (!wanted || wanted == currentIcon)
    return currentIcon->SetLocalScale(
        Lerp(currentIcon->LocalScale(), Vector3(1, 1, 1), 50 * Time::DeltaTime()));
  const float scale = Lerp(currentIcon->LocalScale().x, 0, 25 * Time::DeltaTime());
  currentIcon->SetLocalScale(scale);
  if (scale >= kGone) return;
  currentIcon->SetActive(false);
  currentIcon = wanted;
  currentIcon->SetLocalScale(scale);
  currentIcon->SetActive(true);
}

// --- The magnifying glass

void ZoomToolButton::OnStart() {
  Button::OnStart();
  originalToolPosition = SelectedTarget->LocalPosition();
  originalToolRotation = SelectedTarget->LocalRotation();
  pressedToolPosition = originalToolPosition + Vector3(0.11f, 0.18f, 0);
  GuiController::Instance()->magnifyingGlass->ZoomToolButton = this;
}
void ZoomToolButton::OnFrame() {
  const bool isLifted = Pressed() || (Selected && !SelectedTarget->ActiveSelf());
  pressedLerp = MoveTowards(pressedLerp, isLifted ? 1 : 0, 5 * Time::DeltaTime());
  SelectedTarget->SetLocalRotation(Lerp(originalToolRotation, Quaternion(), pressedLerp));
  SelectedTarget->SetLocalPosition(Lerp(originalToolPosition, pressedToolPosition, pressedLerp));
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
  prevValue = Count();
  for (const Object& indicator : FoodIndicators) indicatorPositions.push_back(indicator->LocalPosition());
  UpdateFoodIndicators(prevValue);
  boxOriginalPosition = MovableBox->LocalPosition();
  boxOriginalRotation = FoodBox->LocalRotation();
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
  rotateTimer = rotateMaxTime;
  rotateDirec = Random::Value() < 0.5f ? -1.0f : 1.0f;
}

// The last piece lies on top; it pops up when there is another one.
void FoodButton::UpdateFoodIndicators(int count) {
  if (FoodIndicators.empty()) return;
  for (size_t i = 0; i < FoodIndicators.size(); ++i)
    FoodIndicators[i]->SetActive(static_cast<int>(i) < count);
  if (currentFood) currentFood->SetLocalPosition(originalFoodPosition);
  const auto top = static_cast<size_t>(std::clamp(count - 1, 0, static_cast<int>(FoodIndicators.size()) - 1));
  currentFood = FoodIndicators[top];
  originalFoodPosition = indicatorPositions[top];
  targetFoodPosition = originalFoodPosition + Vector3(0, 0.3f, 0);
  FoodBox->SetLocalScale({1, 0.8f, 1});
  if (OnPress() || OnPressOut()) return;
  StartHop();
  currentFood->SetLocalPosition(targetFoodPosition);
}

void FoodButton::OnFrame() {
  const int count = Count();
  if (count != prevValue) UpdateFoodIndicators(count);
  prevValue = count;
  if (OnPressOut()) currentFood = nullptr;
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
  if (currentFood)
    currentFood->SetLocalPosition(
        Lerp(currentFood->LocalPosition(),
             isHeld && tool && tool->HasFinished ? targetFoodPosition : originalFoodPosition, 20 * seconds));
  const Vector3 size = isHeld && currentFood ? Vector3(1, 0.9f, 1) : Vector3(1, 1, 1);
  FoodBox->SetLocalScale(MoveTowards(FoodBox->LocalScale(), size, seconds));
}

void FoodButton::PuffWhenEmpty() {
  const FoodTool* tool = CurrentTool<FoodTool>();
  if (prevValue > 0 || rotateTimer > 0 || !tool || tool->HasReleasedFood()) return;
  rotateTimer = rotateMaxTime;
  Effects::Fire("FoodBoxDust", Owner().Position() + Vector3(0, 0.25f, 0));
}

static Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float degrees) {
  const float angle = Angle(from, to);
  return angle <= degrees ? to : Slerp(from, to, degrees / angle);
}

void FoodButton::Hop(float seconds) {
  if (rotateTimer <= 0) {
    FoodBox->SetLocalRotation(RotateTowards(FoodBox->LocalRotation(), boxOriginalRotation, 100 * seconds));
    return;
  }
  rotateTimer = std::max(0.0f, rotateTimer - seconds);
  if (std::fmod(rotateTimer * 10, 5.0f) >= 2.5f) return;
  const float height = 0.1f * std::sin(Clamp01(rotateTimer / rotateMaxTime) * kPi),
              angle = rotateDirec * (PingPong(static_cast<float>(Time::Now()) * 100, 10) - 5);
  MovableBox->SetLocalPosition(boxOriginalPosition + Vector3(0, height, 0));
  FoodBox->SetLocalRotation(RotateTowards(
      FoodBox->LocalRotation(), boxOriginalRotation * Quaternion::AngleAxis(angle, {0, 0, 1}), 40 * seconds));
}

// --- Who lives there

void AnimalIcon::OnStart() {
  position = Owner().LocalPosition();
  AnimalController::Instance()->OnAnimalSpawned.Add(this, &AnimalIcon::OnAnimalSpawned);
}
void AnimalIcon::OnAnimalSpawned(AnimalCategory category) {
  if (category == Animal) blend = 0.6f;
}
void AnimalIcon::OnFrame() {
  blend = MoveTowards(blend, 0, 2 * Time::DeltaTime());
  Owner().SetLocalPosition(position + Vector3(0, 0.1f * Clamp01(Ease::SineEaseOut(blend, 0, 1, 1)), 0));
}

}  // namespace Wildmere
