/*
 * Lays out the food on a plate as a fan and brings new pieces onto it with a jump. AddTrayFood and
 * RemoveFood change trayFoods and restart spreadTime_; UpdateFoodPositions then asks PlaceOf for
 * places and either eases a piece there or hands it to StepJump. A landing can set the plate
 * wobbling, and the food tilts with it. UpdateTrayPlate puts the food last in the frame, since it
 * follows the plate's position and tilt. The plate for leftovers adds a scale animation, to appear
 * when food comes and go after its last piece has left.
 */
#include "modules/Rollmira/tray/TrayPlate.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/sounds/FoodAudioController.h"
#include "modules/Rollmira/tray/TrayManager.h"

using namespace engine;
using Toolkit::STTouch;

namespace Rollmira {

static const Toolkit::Vector3AnimationCurve& TrayCurve(const char* name) { return (*Curves().tray)[name]; }

void TrayPlate::Fields(FieldVisitor& f) {
  f("plateType", plateType), f("isDinamicallyPositioned", isDinamicallyPositioned);
  f("halfBoard", halfBoard), f("graphicsPivot", graphicsPivot), f("shadowPivot", shadowPivot),
      f("highlightRenderer", highlightRenderer);
}

// Records scale, rotation and offset as the measure for later, so it must run before anything
// resizes the plate. It needs a graphicsPivot or at least one child.
void TrayPlate::SetupTrayPlate(int index) {
  plateIndex = index;
  if (!graphicsPivot && Owner().ChildCount() > 0) graphicsPivot = &Owner().Child(0);
  originalScale_ = Owner().LocalScale();
  originalRotation_ = graphicsPivot->LocalRotation();
  if (Ref<TrayPlate> before = TheGame().trayManager->GetTrayPlate(index - 1))
    originalOffset_ = Owner().LocalPosition() - before->Owner().LocalPosition();
  if (shadowPivot) shadowScale_ = shadowPivot->LocalScale();
  if (highlightRenderer) highlightScale_ = highlightRenderer->Owner().LocalScale();
}

float TrayPlate::GetSize() const { return Owner().LocalScale().x / originalScale_.x; }
// Measured from the straight middle of the plate: with halfBoard 1, a place 0.7 to the side gives
// x = 0, and one 1.5 away gives 0.5.
Vector2 TrayPlate::WayTo(const Vector3& place) const {
  Vector2 way = (place - Owner().Position()).XY();
  return {way.x - Clamp(way.x, -halfBoard, halfBoard), way.y};
}
float TrayPlate::GetTopDepthToRenderOverFood() const {
  return Owner().Position().z - 0.5f - kDepth * static_cast<float>(trayFoods.size());
}

// --- What lies on it

void TrayPlate::AddTrayFood(TrayFood& food) {
  if (std::find(trayFoods.begin(), trayFoods.end(), &food) != trayFoods.end()) return;
  food.SetTrayPlate(*this);
  trayFoods.emplace_back(&food);
  SpreadAfter(0.4f);  // the others make room when it is nearly there
}

void TrayPlate::RemoveFood(const FoodInstance& food) {
  auto found = std::find_if(trayFoods.begin(), trayFoods.end(),
                            [&](const Ref<TrayFood>& one) { return one && one->foodInstance == &food; });
  if (found == trayFoods.end()) return;
  Ref<TrayFood> gone = *found;
  trayFoods.erase(found);
  gone->GrabFromTrayPlate(*this);
  SpreadAfter(0);
}

// spreadTime_ runs down and on below zero; the negative part times the fade of the shadows, which
// starts from the values kept here.
void TrayPlate::SpreadAfter(float seconds) {
  spreadTime_ = seconds;
  for (const Ref<TrayFood>& food : trayFoods) food->shadowBefore = food->shadow;
}

Ref<FoodInstance> TrayPlate::RemoveTopFood() {
  if (plateType == TrayPlateType::TrashCan || trayFoods.empty()) return nullptr;
  Ref<FoodInstance> top = trayFoods.back()->foodInstance;
  RemoveFood(*top);
  return top;
}

bool TrayPlate::HasFoodWithBlueprint(const FoodBlueprint& blueprint) const {
  return std::any_of(trayFoods.begin(), trayFoods.end(),
                     [&](const Ref<TrayFood>& one) { return one->foodInstance->blueprint == &blueprint; });
}

// How far arms and leaves hang down.
static float ReachBelow(const TrayFood& food) {
  // Down as seen from the unturned food. A box reaches that way by its centre plus its half size,
  // both measured along down: a centre 0.1 up and a half height of 0.5 give -0.1 + 0.5 = 0.4. The
  // result is never below 0.
  Vector3 down = food.GetOriginalTrayRotation().Inverse() * Vector3(0, -1, 0);
  float most = 0;
  for (const Ref<FoodInstance>& piece : food.foodInstance->GetAttachedFoodInstances()) {
    if (!piece->displayMesh) continue;
    Bounds box = piece->displayMesh->GetBounds().Transformed(piece->objectToRootLocalMatrix);
    Vector3 half = box.extents;
    float reach = std::abs(down.x) * half.x + std::abs(down.y) * half.y + std::abs(down.z) * half.z;
    most = std::max(most, Dot(down, box.center) + reach);
  }
  return most * food.originalScale.y;
}

// A fan: the deeper one lies, the farther it is to its side, and the more so the fuller the plate is.
TrayPlate::Place TrayPlate::PlaceOf(size_t index) const {
  bool isTemporal = plateType == TrayPlateType::Temporal;
  auto curve = [isTemporal](const char* usual, const char* temporal) -> const Curve& {
    return TrayCurve(isTemporal ? temporal : usual).x;
  };
  // Depth counts from the top: with 4 pieces and most = 8, amount is 0.5, index 3 has depth 0 and
  // index 0 has 3/8. The side goes by index, so a piece keeps it when another is laid on top, but
  // the pieces above a removed one change sides.
  float most = static_cast<float>(TheGame().limitsHub->maxVisibleFoodsPerPlate);
  float amount = static_cast<float>(trayFoods.size()) / most;
  float depth = static_cast<float>(trayFoods.size() - 1 - index) / most;
  float side = index % 2 ? 1.f : -1.f;
  float across = curve("trayFoodHorizontalOffsetDistributionCurve",
                       "trayFoodTemporaryPlateHorizontalOffsetDistributionCurve")(depth) *
                 curve("trayFoodHorizontalOffsetNormalPlateBasedOnAmountCurve",
                       "trayFoodTemporaryPlateHorizontalOffsetNormalPlateBasedOnAmountCurve")(amount);
  float up =
      curve("trayFoodOffsetDistributionCurve", "trayFoodTemporaryPlateOffsetDistributionCurve")(depth) *
      curve("trayFoodVerticalOffsetNormalPlateBasedOnAmountCurve",
            "trayFoodTemporaryPlateVerticalOffsetNormalPlateBasedOnAmountCurve")(amount);
  float turn =
      curve("trayFoodRotationDistributionCurve", "trayFoodTemporaryPlateRotationDistributionCurve")(depth);
  float size = TrayCurve("foodCountChangeTrayFoodOverallScaleBasedOnAmountCurve").x(depth);
  if (isTemporal && depth > 0) {
    // Wide food would stick out.
    float width = WidthOf(index), over = width + std::abs(across) - 1 - halfBoard;
    // It moves inward by at most three quarters of its offset, so it never crosses the middle, and
    // shrinks with the distance moved. Width 1.2, across 0.4 and halfBoard 0 give over = 0.6: it
    // moves 0.3, to 0.1, and loses 40% of its size.
    if (over > 0) {
      float moved = std::min(over, 0.75f * std::abs(across));
      across -= std::copysign(moved, across);
      size *= 1 - 0.4f * std::min(moved / 0.3f, 1.f);
    }
  }
  // They end behind the front rim.
  if (constexpr float kRim = 0.4f; isTemporal)
    up += std::max(ReachBelow(*trayFoods[index]) * size - kRim, 0.f);
  // The deeper, the darker.
  float shadow = TrayCurve("trayFoodShadowStrengthBasedOnAmountCurve").x(amount) *
                 TrayCurve("trayFoodShadowStrengthDistributionCurve").x(depth);
  // By now up includes what would hang below the rim: a reach of 0.9 at size 0.6 is 0.54, so 0.14
  // was added. z stays 0 because UpdateFoodPositions sets the depth itself.
  return {{side * across, up, 0},
          trayFoods[index]->originalScale * size,
          Quaternion::Euler(0, 0, side * turn),
          shadow};
}

float TrayPlate::WidthOf(size_t index) const {
  const TrayFood& food = *trayFoods[index];
  float factor = food.foodInstance->blueprint->type == FoodType::URCHIN ? 1.5f : 1;
  return food.foodInstance->GetCombinedLocalBounds().Size().x * food.originalScale.x * factor;
}

void TrayPlate::UpdateFoodPositions() {
  // StepJump sets it again for pieces on their way. TickHighlight runs earlier in the frame and so
  // sees the value of the last one.
  isFoodLanding_ = false;
  spreadTime_ -= Game::deltaTime;
  bool spreads = spreadTime_ <= 0;
  float share = Clamp01(Game::deltaTime * 10);
  constexpr float kSeconds = 0.4f;
  float shaded =
      Clamp01(TrayCurve("foodCountChangeTrayFoodShadowTransitionCurve").x(-spreadTime_ / kSeconds));
  Quaternion wobble = graphicsPivot->LocalRotation() * originalRotation_.Inverse();
  int most = TheGame().limitsHub->maxVisibleFoodsPerPlate;
  int hidden = std::max(static_cast<int>(trayFoods.size()) - most, 0);
  Vector3 base = GetTargetPosition();
  std::vector<Ref<TrayFood>> foods = trayFoods;
  for (size_t i = foods.size(); i-- > 0;) {
    TrayFood& food = *foods[i];
    // A piece under a finger is left alone but still counts in PlaceOf, so its gap stays open, and
    // its jump waits until it is let go.
    if (food.dragger) continue;
    Place place = PlaceOf(i);
    bool isNew = food.IsJumping();
    // A new piece gets its size and offset at once, since the jump does the moving; the others
    // wait for spreadTime_ to run out.
    if (spreads || isNew) {
      food.trayFoodCountTargetScale = Lerp(food.trayFoodCountTargetScale, place.scale, isNew ? 1 : share);
      food.pileOffset = Lerp(food.pileOffset, place.offset, isNew ? 1 : share);
      food.shadow = Lerp(food.shadowBefore, place.shadow, shaded);
      food.foodInstance->SetShadowStrength(food.shadow);
    }
    food.lerpedRotation = Slerp(food.lerpedRotation, place.rotation * food.GetOriginalTrayRotation(),
                                isDinamicallyPositioned || isNew ? 1 : Clamp01(Game::deltaTime * 20));
    Vector3 target = base + food.pileOffset;
    // The visible pieces take the steps from 0 up, however many lie below: with 10 pieces and most
    // = 8, hidden is 2, so index 9 gets 7 and index 0 gets -2, behind the others. The cast to int
    // keeps that -2 from wrapping around.
    target.z = base.z - 0.5f - kDepth * static_cast<float>(static_cast<int>(i) - hidden);
    Quaternion rotation = wobble * food.lerpedRotation;
    if (isNew) {
      StepJump(food, target, rotation);
    } else {
      food.Owner().SetPosition(target);
      food.Owner().SetRotation(rotation);
    }
  }
}

// --- Landing

void TrayPlate::StartJump(TrayFood& food, const Vector3& target) const {
  const TrayManager& tray = *TheGame().trayManager;
  food.jump.start = food.Owner().Position();
  food.jump.startRotation = food.Owner().Rotation();
  // From 0.5 above, the factor is 0.2 + 0.8 * 0.5 = 0.6; from below it is 0.8. While the tray
  // moves it turns negative, here -0.3, and StepJump reads the sign to choose the other height
  // curve.
  float above = food.jump.start.y - target.y;
  food.jump.factor = above < 0 ? 0.8f : 0.2f + 0.8f * std::min(above, 1.f);
  if (tray.IsAnimating() || tray.platesTray.IsAnimating()) food.jump.factor *= -0.5f;
}

void TrayPlate::StepJump(TrayFood& food, const Vector3& target, const Quaternion& rotation) {
  TrayFood::Jump& jump = food.jump;
  if (jump.time == 0) StartJump(food, target);
  // Below zero during the delay. Comparing it with the new time finds the one frame that crosses
  // 0.3 s, so impact and sound come once per jump.
  float before = jump.time - jump.delay;
  jump.time += Game::deltaTime * jump.speed;
  float time = std::max(jump.time - jump.delay, 0.f);
  const Toolkit::Vector3AnimationCurve& way = TrayCurve("foodJumpToPlateCurve");
  float height = jump.factor > 0 ? way.y(time) * jump.factor
                                 : TrayCurve("foodJumpToPlateCurveWhileTrayTransitionCurve").x(time);
  float y = std::max(Lerp(jump.start.y, target.y, time / 0.2f), jump.start.y + height);
  if (time > 0.1f && y <= target.y + 0.001f) {
    // The first touch on a resting plate starts the wobble; the height fallen and the way sideways
    // set how far it tilts.
    if (jump.bounceTime == 0 && wobbleTime_ < 0) {
      wobbleFactor_ = {jump.start.y - target.y, target.x - jump.start.x, 0};
      wobbleTime_ = 0;
    }
    jump.bounceTime += Time::DeltaTime();
  }
  float turned = TrayCurve("foodJumpToPlateRotationCurve").x(time);
  // Just the overshoot is scaled: 1.2 becomes 1.1 with a factor of 0.5, and 0.94 with -0.3.
  if (turned > 1) turned = jump.factor * (turned - 1) + 1;
  if (before < 0.3f && time >= 0.3f) {
    OnFoodImpactPlate();
    TheGame().foodAudioController->PlayCollisionEffect(*food.foodInstance, 1);
  }
  y += TrayCurve("foodJumpToPlateBounceCurve").x(jump.bounceTime) * jump.factor;
  // z is the target's from the first step, so the piece has its order in the pile while still in
  // the air.
  food.Owner().SetPosition({jump.start.x + (target.x - jump.start.x) * way.x(time), y, target.z});
  food.Owner().SetRotation(Utils::SlerpUnclamped(jump.startRotation, rotation, turned));
  if (time < 0.4f) isFoodLanding_ = true;
  if (time > 0.7f) jump.time = -1;
}

// --- How it answers

void TrayPlate::TickWobble() {
  if (wobbleTime_ < 0) return;
  const Toolkit::Vector3AnimationCurve& curve = TrayCurve("foodBouncePlateReactionRotationCurve");
  wobbleTime_ += Time::DeltaTime();
  Vector3 angles = Scale(curve.Evaluate(wobbleTime_), wobbleFactor_);
  if (wobbleTime_ > curve.Duration()) {
    wobbleTime_ = -1;
    angles = {};
  }
  graphicsPivot->SetLocalRotation(originalRotation_ * Quaternion::Euler(angles));
}

void TrayPlate::TickShadow() {
  if (!shadowPivot) return;
  shadow_ = MoveTowards(shadow_, IsEmpty() ? 0 : 1, Game::deltaTime / 0.3f);
  float size = TrayCurve("shadowAppearCurve").x(shadow_);
  shadowPivot->SetLocalScale({shadowScale_.x * size, shadowScale_.y, shadowScale_.z * size});
}

// A ring that keeps turning.
void TrayPlate::TickHighlight() {
  if (!highlightRenderer) return;
  SceneObject& ring = highlightRenderer->Owner();
  bool shown = IsHovered() || isFoodLanding_;
  if (shown && highlightTime_ < 0) {
    highlightTime_ = 0;
    TheGame().trayManager->audioController->TrayIndication(ring.Position());
  }
  if (!shown) highlightTime_ = -1;
  highlight_ = MoveTowards(highlight_, shown ? 1 : 0, Game::deltaTime / 0.25f);
  ring.SetActive(highlight_ > 0);
  if (highlight_ <= 0) return;
  if (shown) highlightTime_ += Game::deltaTime;
  ring.SetLocalScale(highlightScale_ * TrayCurve("highlightAppearScaleCurve").x(highlight_));
  ring.SetLocalEulerAngles({0, 90 * highlightTime_, 0});
}

void TrayPlate::TickHovering() {
  bool hovers = static_cast<bool>(hoveringFood_);
  hoveringWeight_ = MoveTowards(hoveringWeight_, hovers || hoveringTouch_ ? 1 : 0, 5 * Time::DeltaTime());
  hoveringLoopTime_ += Time::DeltaTime() * hoveringWeight_;
}

void TrayPlate::HoveringFood(const Ref<TrayFood>& food, STTouch* touch) {
  hoveringTouch_ = touch;
  hoveringFood_ = food;
  hoveringFrame_ = Time::FrameCount();
}

// Wants a report from this very frame, so HoveringFood has to be called again in the next one to
// keep it true.
bool TrayPlate::HasHoveringFood() const { return IsHovered() && hoveringFrame_ == Time::FrameCount(); }

void TrayPlate::UpdateTrayPlate() {
  // The gap to the plate before shrinks with this one's size: an offset of -3 at size 0.001
  // becomes -0.003, so a collapsed plate takes almost no room in the row.
  if (isDinamicallyPositioned)
    if (Ref<TrayPlate> before = TheGame().trayManager->GetTrayPlate(plateIndex - 1))
      Owner().SetLocalPosition(before->Owner().LocalPosition() + originalOffset_ * GetSize());
  TickHovering();
  TickWobble();
  TickShadow();
  TickHighlight();
  UpdateFoodPositions();
}

// --- For leftovers

void TemporalTrayPlate::Fields(FieldVisitor& f) {
  TrayPlate::Fields(f);
  f("isAllwaysVisible", isAllwaysVisible), f("plateFrontPivot", plateFrontPivot);
  f("frontHighlightRenderer", frontHighlightRenderer);
}

void TemporalTrayPlate::SetupTrayPlate(int index) {
  // Must come first, while the scale is still full, because GetSize measures against the scale
  // recorded there.
  TrayPlate::SetupTrayPlate(index);
  fullScale_ = Owner().LocalScale();
  if (!isAllwaysVisible) Owner().SetLocalScale(0.001f);
}

void TemporalTrayPlate::Show(bool show) {
  if (isAllwaysVisible || isShown_ == show) return;
  isShown_ = show;
  startScale_ = Owner().LocalScale();
  time_ = 0;
}

void TemporalTrayPlate::AddTrayFood(TrayFood& food) {
  // Otherwise UpdateTrayPlate could still hide the plate on account of the piece that left before.
  lastFoodPiece_ = nullptr;
  Show(true);
  TrayPlate::AddTrayFood(food);
}

void TemporalTrayPlate::RemoveFood(const FoodInstance& food) {
  bool held = !IsEmpty();
  TrayPlate::RemoveFood(food);
  // The emptied plate stays until this piece has no trayFood or its lastTrayPlate is another one,
  // so it can be put back in the meantime.
  if (held && IsEmpty()) lastFoodPiece_ = const_cast<FoodInstance*>(&food);
}

void TemporalTrayPlate::UpdateTrayPlate() {
  TrayPlate::UpdateTrayPlate();
  if (plateFrontPivot) {
    constexpr float kBeforeAll = 42 * kDepth;
    Vector3 place = GetTargetPosition();
    plateFrontPivot->SetPosition({place.x, place.y, place.z - kBeforeAll});
    plateFrontPivot->SetRotation(graphicsPivot->Rotation());
  }
  if (frontHighlightRenderer && highlightRenderer) {
    frontHighlightRenderer->SetEnabled(highlightRenderer->Owner().IsActive());
    frontHighlightRenderer->Owner().SetLocalScale(highlightRenderer->Owner().LocalScale());
  }
  if (lastFoodPiece_ && (!lastFoodPiece_->trayFood || lastFoodPiece_->trayFood->lastTrayPlate != this)) {
    lastFoodPiece_ = nullptr;
    Show(false);
  }
  if (time_ < 0) return;
  const Toolkit::Vector3AnimationCurve& curve = TrayCurve("hideTemporalPlateCurve");
  time_ += Game::deltaTime;
  // One curve serves both ways. The base class has already placed the plate, so a new size affects
  // its position in the next frame.
  Vector3 target = isShown_ ? fullScale_ : Vector3(1, 1, 1) * 0.001f;
  Owner().SetLocalScale(startScale_ + (target - startScale_) * curve.x(time_));
  if (time_ > curve.Duration()) time_ = -1;
}

}  // namespace Rollmira
