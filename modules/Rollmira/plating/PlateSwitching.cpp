/*
 * Runs the pile of plates beside the turntable: pulling the top one switches plates, tapping the
 * pile throws it away. A plate moves from pile_ to selected_ and on to previous_, or from pile_ to
 * scrapped_, and AddToPile refills the pile each time. The touch methods change mostly drag_ and
 * hintsSwitch_; Tick turns these and the timers into movement. For pathTime_ and removeTime_, a
 * negative value means that nothing is under way. SwitchPlate and ScrapTopPlate both refuse while
 * a switch is going on.
 */
#include "modules/Rollmira/plating/PlateSwitching.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/physics3d/Collider3D.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Layer.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/plating/SpinningPlate.h"
#include "modules/Rollmira/rolling/RollingArea.h"
#include "modules/Rollmira/room/Room.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;
using Toolkit::AudioManager;

namespace Rollmira {

static const PresentationSounds& Sounds() { return TheGame().restaurantAudioHub->presentation; }
static bool IsWooden(const PresentationPlate& plate) { return plate.plateType == PlateType::Wood; }

static constexpr float kBegun = 0.05f;  // of the way over

// --- One plate

void PresentationPlate::DoShadow(float plane) {
  if (!Owner().IsActive()) return;  // the child is at another station
  // The shadow is laid out 15 percent larger than the plate, so its rim shows around it.
  Bounds box = GetBelow<Renderer>()->WorldBounds();
  shadow_.Tick(Owner(), box.Size() * 1.15f, plane);
}

// --- The pile

void PlateSwitching::Fields(FieldVisitor& f) {
  f("plateSwitchingCollider", plateSwitchingCollider), f("plateStand", plateStand);
  f("plateInPath", plateInPath), f("plateOutPath", plateOutPath), f("spinningPlate", spinningPlate);
  f("mainFoodGrid", mainFoodGrid), f("presentationPlates", presentationPlates), f("stackScale", stackScale);
  f("liftAmount", liftAmount), f("shadowPlane", shadowPlane), f("liftTime", liftTime);
  f("dropTime", dropTime), f("liftDropWeightTime", liftDropWeightTime), f("pathTime", pathTime);
  f("bouncePlateInTime", bouncePlateInTime), f("removePreviousPlateTime", removePreviousPlateTime);
  f("appearNextPlateTime", appearNextPlateTime), f("scrapNextPlateTime", scrapNextPlateTime);
}

PlateSwitching::Plate PlateSwitching::Make(size_t index) {
  Plate plate = Instantiate(presentationPlates[index], plateStand.Get())->Get<PresentationPlate>();
  plate->index_ = index;
  // The slot is the current size of the pile, so Make has to run before the plate is added to it.
  plate->Owner().SetPosition(StandOf(pile_.size()));
  plate->Owner().SetLocalScale(stackScale);
  plate->Owner().SetLayerBelow(Layer::kNotInPhotos);
  return plate;
}

void PlateSwitching::Setup() {
  // The kinds repeat when there are fewer than kStack; there must be at least one.
  for (size_t i = 0; i < kStack; ++i) pile_.push_back(Make(i % presentationPlates.size()));
}

Vector3 PlateSwitching::StandOf(size_t slot) const {
  constexpr float kThick = 0.07f;
  // Slot 0 is the top: in a pile of four it lies 0.21 above the stand, and slot 3 right on it. The
  // cap on slot keeps the unsigned subtraction from wrapping around.
  return plateStand->Position() +
         Vector3(0, kThick * static_cast<float>(kStack - 1 - std::min(slot, kStack - 1)), 0);
}

// Another kind than those at the turntable.
size_t PlateSwitching::KindAfter(size_t index) const {
  // The number of tries is limited, as there may be no other kind. With two kinds, both in use at
  // the turntable, index 1 goes to 0 and back to 1, and 1 is returned.
  for (size_t tries = 0; tries < presentationPlates.size(); ++tries) {
    index = (index + 1) % presentationPlates.size();
    if (!(previous_ && previous_->index_ == index) && !(selected_ && selected_->index_ == index)) break;
  }
  return index;
}

// The top one is gone: the others hop up, the upper ones first, and a new one grows below.
void PlateSwitching::AddToPile() {
  constexpr float kLater = 0.024f;
  // Depends on selected_ and previous_, so SwitchPlate sets both before it calls this.
  size_t kind = KindAfter(pile_.back()->index_);
  // Just the reference in the pile goes; callers must have stored the top plate elsewhere by now.
  pile_.erase(pile_.begin());
  Plate plate = Make(kind);
  plate->appearTime_ = 0;
  plate->Owner().SetLocalScale(0.001f);
  pile_.push_back(plate);
  // Negative times are a delay: the top plate starts at once, the lowest 0.024 seconds later, the
  // others in between.
  for (size_t i = 0; i < pile_.size(); ++i)
    pile_[i]->jumpTime_ = -kLater * static_cast<float>(i) / static_cast<float>(kStack - 1);
}

// --- A finger

bool PlateSwitching::IsTouchingPlateStack(const STTouch& touch) const {
  RaycastHit3D hit;
  return plateSwitchingCollider->Raycast(touch.ToRay(), 100, hit);
}

void PlateSwitching::OnTouchStart(STTouch& touch) {
  // Further fingers are ignored until the first one is let go.
  if (touch_) return;
  touch_ = &touch;
  touch.Used = true;
  AudioManager::PlayEffect(
      IsWooden(*pile_.front()) ? Sounds().plateStackTouchDownWood : Sounds().plateStackTouchDownPorcelain,
      &touch);
}

void PlateSwitching::OnTouchUpdate(STTouch& touch) {
  if (touch_ != &touch || IsSwitchingPlate()) return;
  constexpr float kFar = 0.25f;
  Vector2 way = touch.Position - touch.PrevPosition;
  // In shares of the screen, so that the gesture doesn't depend on resolution. Movement to the
  // right and a falling y both count as pulling towards the turntable, and they add up.
  way = {way.x / static_cast<float>(Screen::Width()), -way.y / static_cast<float>(Screen::Height())};
  reposition_ += way;
  drag_ = PlatingCurve("plateSwitchLiftDragCurve").x(reposition_.x + reposition_.y);
  // Computed anew for each update: a finger that goes back or slows down early on takes the hint
  // back.
  hintsSwitch_ = drag_ > kBegun || way.x > kBegun;  // or a quick pull
  // Far enough over, the plate goes without waiting for the finger to lift. Letting go here keeps
  // the same finger from pulling the next plate as well.
  if (drag_ > kFar && SwitchPlate()) LetGo();
}

void PlateSwitching::OnTouchEnd(STTouch& touch) {
  if (touch_ != &touch) return;
  // Has to come before LetGo, which clears the hint.
  bool switched = hintsSwitch_ && SwitchPlate();
  LetGo();
  // No switch and the finger still over the pile: that is a tap, and the top plate is thrown away.
  if (!switched && IsTouchingPlateStack(touch)) ScrapTopPlate();
}

// Leaves drag_ alone; TickLift lets it run down, so the plate glides back instead of jumping.
void PlateSwitching::LetGo() {
  touch_ = nullptr;
  reposition_ = {};
  hintsSwitch_ = false;
}

// --- Plates come and go

bool PlateSwitching::SwitchPlate() {
  if (IsSwitchingPlate()) return false;
  constexpr float kUntilItLands = 0.3f;
  previous_ = selected_;
  selected_ = pile_.front();
  // The flight goes on from where the finger had brought the plate: at a drag of 0.3, the first
  // 0.3 of the path is skipped.
  pathTime_ = Clamp01(drag_);
  // The next plate becomes the top one below and would otherwise start partly on its way.
  drag_ = bounceTime_ = 0;
  SceneObject& plate = selected_->Owner();
  // Kept as the start of the blend to full size, since the drag may already have enlarged the
  // plate.
  selected_->scaleOnSelect_ = plate.LocalScale().x;
  plate.SetParent(spinningPlate->plateTransform.Get());
  // Make put it on the layer kNotInPhotos; on the turntable it has to leave that layer.
  plate.SetLayerBelow(Layer::kPlates);
  mainFoodGrid->CloneSettingsFromGrid(*selected_->foodGrid);
  if (Ref<PlatingTool> tool = TheGame().toolManager->Get<PlatingTool>(ToolType::Plating)) {
    tool->JumpUpAll();
    tool->SetStackGridPositions();
  }
  AudioManager::PlayEffect(Sounds().plateThrowIn, plate.Position());
  Toolkit::VezaraVeved::Instance()->PlayEffect(
      IsWooden(*selected_) ? Sounds().plateWoodImpact : Sounds().platePorcelainImpact, 1, Toolkit::kOwnPitch,
      kUntilItLands);
  // Missing for the first plate, and after ReleaseCurrentPresentationPlate took the last one away.
  if (previous_) {
    previous_->RemoveShadow();
    removeTime_ = 0;
  }
  // Needs the new selected_ and previous_ to choose a kind, and takes the plate just selected out
  // of the pile.
  AddToPile();
  selected_->DoShadow(shadowPlane);
  return true;
}

void PlateSwitching::ScrapTopPlate() {
  constexpr size_t kAtOnce = 3;
  constexpr float kSoon = 0.2f;
  // With four plates already flying off, or within 0.2 seconds of the last one, the tap does
  // nothing.
  if (scrapped_.size() > kAtOnce || IsSwitchingPlate() || Game::time - scrappedAt_ < kSoon) return;
  scrappedAt_ = Game::time;
  // Starts the plate's own clock, so several can fly at once, each at its own point of the path.
  pile_.front()->scrapTime_ = 0;
  scrapped_.push_back(pile_.front());
  AddToPile();
  drag_ = 0;
  AudioManager::PlayEffect(Sounds().plateStackThrowAway, plateStand->Position());
}

PlateSwitching::Plate PlateSwitching::ReleaseCurrentPresentationPlate() {
  Plate plate = selected_;
  selected_ = nullptr;
  // Stops a flight still going on, as TickSwitchingIn uses selected_ without a check. The plate is
  // handed over without a parent, or as null if there was none.
  pathTime_ = -1;
  if (plate) plate->Owner().SetParent(nullptr);
  return plate;
}

// --- How they move

void PlateSwitching::Tick() {
  // The order counts: TickPile places all plates of the pile, and TickTopPlate then overrides the
  // top one while it is held or dragged, with the values TickLift has just updated.
  // TickSwitchingIn comes before TickSelected, which takes over in the very tick in which the
  // plate lands.
  TickPile();
  TickScrapped();
  TickRemoval();
  TickSwitchingIn();
  TickLift();
  TickTopPlate();
  TickSelected();
}

void PlateSwitching::TickPile() {
  float seconds = Time::DeltaTime();
  const Toolkit::Vector3AnimationCurve& jump = PlatingCurve("plateSwitchStackJump");
  for (size_t i = 0; i < pile_.size(); ++i) {
    PresentationPlate& plate = *pile_[i];
    plate.jumpTime_ = std::min(plate.jumpTime_ + seconds, jump.Duration());
    // While the delay still runs, the time is negative and the jump is held at its start.
    Vector3 place = StandOf(i) + Vector3(0, jump.x(std::max(plate.jumpTime_, 0.f)), 0);
    // At 60 frames a second this covers a fifth of the remaining way each tick, so plates slide up
    // when the one above is gone.
    plate.Owner().SetPosition(Lerp(plate.Owner().Position(), place, 12 * seconds));
    if (plate.appearTime_ >= 1) continue;
    plate.appearTime_ = std::min(plate.appearTime_ + seconds / appearNextPlateTime, 1.f);
    float grown = PlatingCurve("plateSwitchNextPlateAppearCurve").x(plate.appearTime_);
    // The lower bound keeps the scale from reaching zero or going below it when the curve does.
    plate.Owner().SetLocalScale(stackScale * std::max(grown, 0.001f));
  }
}

Quaternion PlateSwitching::OutwardTurn(float time) const {
  return Quaternion::LookRotation({0, 0, 1}, plateOutPath->GetDirection(time, true));
}

void PlateSwitching::TickScrapped() {
  constexpr float kQuiet = 0.4f;
  float seconds = Time::DeltaTime();
  for (const Plate& one : scrapped_) {
    one->scrapTime_ += seconds / scrapNextPlateTime;
    // The plate may have been lifted by the finger; that height fades out instead of vanishing at
    // the start of the path.
    one->lift_ = Lerp(one->lift_, 0, 6 * seconds);
    SceneObject& plate = one->Owner();
    plate.SetPosition(plateOutPath->GetPoint(Clamp01(one->scrapTime_)) + Vector3(0, one->lift_, 0));
    plate.SetRotation(OutwardTurn(Clamp01(one->scrapTime_)));
    plate.SetLocalScale(stackScale *
                        std::max(PlatingCurve("plateScrapScaleCurve").x(one->scrapTime_), 0.001f));
  }
  // The condition does the work as well: erase_if asks once for each plate, so sound and Destroy
  // come once, just before the reference goes.
  std::erase_if(scrapped_, [](const Plate& one) {
    if (one->scrapTime_ < 1) return false;
    AudioManager::PlayEffect(
        IsWooden(*one) ? Sounds().plateWoodStackDropPlate : Sounds().platePorcelainStackDropPlate,
        one->Owner().Position(), kQuiet);
    Destroy(&one->Owner());
    return true;
  });
}

void PlateSwitching::TickRemoval() {
  if (removeTime_ < 0) return;
  removeTime_ += Time::DeltaTime() / removePreviousPlateTime;
  previous_->Owner().SetLocalScale(
      std::max(PlatingCurve("plateSwitchPreviousPlateRemoveCurve").x(removeTime_), 0.001f));
  if (removeTime_ < 1) return;
  Destroy(&previous_->Owner());
  // From here on KindAfter may choose this kind again.
  previous_ = nullptr;
  removeTime_ = -1;
}

void PlateSwitching::TickSwitchingIn() {
  if (pathTime_ < 0) return;
  float seconds = Time::DeltaTime();
  // Two clocks run side by side: this one moves the plate and stops at 1, bounceTime_ decides when
  // it has landed.
  pathTime_ = std::min(pathTime_ + seconds / pathTime, 1.f);
  bounceTime_ += seconds / bouncePlateInTime;
  selected_->lift_ = std::max(selected_->lift_ - 2 * seconds, 0.f);
  SceneObject &plate = selected_->Owner(), &table = *spinningPlate->plateTransform;
  float moved = PlatingCurve("plateSwitchCurrentPlateMoveCurve").x(pathTime_);
  // Blends from the path to the turntable's current place, so the plate arrives there even if the
  // table moves meanwhile.
  Vector3 place = Lerp(plateInPath->GetPoint(moved), table.Position(),
                       PlatingCurve("plateSwitchSplineInToTurnTableWeightCurve").x(pathTime_));
  float bounce = PlatingCurve("plateSwitchBounceIn").x(bounceTime_);
  plate.SetPosition(place + Vector3(0, bounce + selected_->lift_, 0));
  plate.SetLocalScale(Lerp(selected_->scaleOnSelect_, 1, pathTime_));
  // The turn is read at the distance covered, not at the time, so it stays tied to the place on
  // the path.
  plate.SetRotation(
      Slerp(Quaternion(), table.Rotation(),
            Clamp01(PlatingCurve("plateSwitchSplineInToTurnTableRotationWeightCurve").x(moved))));
  // At the end of the bounce the plate is set exactly onto its resting place under the turntable,
  // which removes whatever the curves leave over.
  if (bounceTime_ < 1) return;
  plate.SetLocalPosition(selected_->foodGrid->turntableOffset);
  plate.SetLocalRotation({});
  plate.SetLocalScale(1);
  pathTime_ = -1;
}

void PlateSwitching::TickLift() {
  float seconds = Time::DeltaTime();
  // Runs back at one whole way per second: from 0.2, the plate is home after 0.2 seconds.
  if (!touch_) drag_ = std::max(drag_ - seconds, 0.f);
  // Rising and falling take their own times, and both start from the current height when the
  // finger changes its mind.
  lift_ = Clamp01(lift_ + (touch_ ? seconds / liftTime : -seconds / dropTime));
  liftWeight_ = Clamp01(liftWeight_ + (touch_ ? seconds : -seconds) / liftDropWeightTime);
}

// It rises under the finger, sways, and follows it on the way to the turntable.
void PlateSwitching::TickTopPlate() {
  PresentationPlate& top = *pile_.front();
  // A plate still growing belongs to TickPile, which sets its scale; both would fight over it.
  if (top.appearTime_ < 1) return;
  SceneObject& plate = top.Owner();
  float sway = std::sin(5 * Game::time);
  // The weight blends between the curves for dropping and lifting, so the height doesn't jump when
  // the finger comes or goes. The sway fades with it.
  top.lift_ =
      liftAmount * Lerp(PlatingCurve("plateSwitchDropFromStackCurve").x(1 - lift_),
                        PlatingCurve("plateSwitchLiftFromStackCurve").x(lift_) + liftWeight_ * 0.2f * sway,
                        liftWeight_);
  // At rest, place and scale are left to TickPile, and only the tilt is taken back.
  if (liftWeight_ <= 0 && drag_ <= 0) return plate.SetRotation(Slerp(plate.Rotation(), {}, 0.2f));
  Vector3 place = Lerp(StandOf(0), plateInPath->GetPoint(Clamp01(drag_)), liftWeight_);
  plate.SetPosition(place + Vector3(0, top.lift_, 0));
  plate.SetLocalScale(Lerp(stackScale, 1, drag_));
  Quaternion held = Quaternion::Euler(0, 0, liftWeight_ * 5 * sway);
  float turned = PlatingCurve("plateSwitchSplineInToTurnTableRotationWeightCurve").x(drag_);
  Quaternion target = Slerp(held, spinningPlate->plateTransform->Rotation(), Clamp01(turned));
  plate.SetRotation(Slerp(plate.Rotation(), target, Clamp01(14 * Time::DeltaTime())));
}

// The plate on the turntable feels that another one comes.
void PlateSwitching::TickSelected() {
  // While a plate is still flying in, TickSwitchingIn sets its place, and this would pull against
  // it.
  if (!selected_ || pathTime_ >= 0) return;
  float seconds = Time::DeltaTime();
  SceneObject &plate = selected_->Owner(), &foods = *spinningPlate->foodParent;
  Quaternion trembles = Quaternion::AngleAxis(2 * std::sin(8 * Game::time), {0, 1, 0}) *
                        Quaternion::AngleAxis(2 * std::sin(6 * Game::time), {0, 0, 1});
  const Vector3& rest = selected_->foodGrid->turntableOffset;
  plate.SetLocalPosition(
      Lerp(plate.LocalPosition(), rest + Vector3(0, hintsSwitch_ ? 0.05f : 0, 0), Clamp01(6 * seconds)));
  plate.SetLocalRotation(
      Slerp(plate.LocalRotation(), hintsSwitch_ ? trembles : Quaternion(), Clamp01(12 * seconds)));
  // The food rises twice as high as the plate, 0.1 against 0.05, so it lifts off a little, and it
  // settles again faster than it rose.
  foods.SetLocalPosition(Lerp(foods.LocalPosition(), rest + Vector3(0, hintsSwitch_ ? 0.1f : 0, 0),
                              Clamp01((hintsSwitch_ ? 6 : 8) * seconds)));
  selected_->DoShadow(shadowPlane);
}

}  // namespace Rollmira
