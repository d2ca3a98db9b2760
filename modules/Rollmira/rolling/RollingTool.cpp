#include "modules/Rollmira/rolling/RollingTool.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/effects/HeatManager.h"
#include "modules/Rollmira/effects/ParticleEffectsManager.h"
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/fridge/Fridge.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/room/Goldfish.h"
#include "modules/Rollmira/room/Room.h"
#include "modules/Rollmira/shaping/ShapeMachine.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "modules/Rollmira/tools/TouchPriority.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;
using Toolkit::AudioManager;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Rollmira {

static constexpr float kHalf = RollingArea::kHalf;
static constexpr float kEnough = 0.8f;  // from here on it rolls on by itself
static constexpr float kHintEvery = 5;
static const RollingSounds& Sounds() { return TheGame().restaurantAudioHub->rolling; }
static bool IsHere() { return TheGame().stationManager->IsAt(StationType::RollMat); }

void RollingTool::Fields(FieldVisitor& f) {
  Tool::Fields(f);
  f("rollingArea", rollingArea), f("parts", parts);
}

void RollingTool::LateSetup() {
  roll_ = SceneObject::Create("Roll", &rollingArea->Owner())->Add<MeshRenderer>();
  roll_->SetSharedMesh(MakeAsset<Mesh>());
  roll_->SetSharedMaterial(MakeAsset<Material>("Room"));
  roll_->SetEnabled(false);
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &RollingTool::OnTouch},
                                                     STTouchPriority::SUPER_STATION);
}

// --- Fingers

// On food it isn't clear at once: a stroke rolls, a held finger takes the food.
void RollingTool::OnTouch(const Toolkit::TouchList& touches) {
  if (!IsHere()) return;
  if (!holdOutTouch_ && !touch_ && rollingArea->HaveLayers())
    for (STTouch* touch : touches) {
      if (touch->Used || touch->State != STTouchState::Press) continue;
      holdOutFood_ = TheGame().foodManager->TouchToFood(*touch);
      if (!holdOutFood_) continue;
      holdOutTouch_ = touch;
      touch->Used = true;
      break;
    }
  if (!holdOutTouch_) return;
  Ref<STTouch> touch = holdOutTouch_;
  if (touch->Slided()) {
    holdOutTouch_ = nullptr;
    OnTouchPassedFromElsewhere(*touch, Game::smoothDeltaTime);
  } else if (!touch->IsInTapTime() || touch->Ended()) {
    holdOutTouch_ = nullptr;
    if (holdOutFood_ && !holdOutFood_->Destroyed())
      TheGame().foodDraggerController->StartFoodDragging(holdOutFood_->foodInstance, *touch);
  }
}

Ref<ShapeToolGUI> RollingTool::PartOf(const STTouch& touch, bool holdsIt) const {
  auto found = std::find_if(parts.begin(), parts.end(), [&](const Ref<ShapeToolGUI>& part) {
    return holdsIt ? part->touch == &touch : !part->touch && part->IsInterestedInTouch(touch);
  });
  return found == parts.end() ? Ref<ShapeToolGUI>() : *found;
}

Vector2 RollingTool::OnMat(Vector2 screen) const {
  return (ScreenToWorldPos(screen) - rollingArea->Owner().Position()).XY();
}

void RollingTool::OnTouchStart(STTouch& touch) {
  untilHint_ = kHintEvery;
  if (Ref<ShapeToolGUI> part = PartOf(touch, false)) {
    part->touch = &touch;
    part->OnTouchStart(touch);
  } else {
    StartRolling(touch);
  }
}

void RollingTool::StartRolling(STTouch& touch) {
  constexpr float kAround = 0.16f;
  Vector2 at = OnMat(touch.StartPosition);
  bool isOnMat = std::max(std::abs(at.x), std::abs(at.y)) < kHalf + kAround;
  if (touch_ || IsRolling() || !rollingArea->HaveLayers() || !isOnMat) return;
  touch_ = &touch;
  start_ = at;
  currentRollShape_ = RollShape::None;
  rollStatus_ = RollStatus::Rolling;
  rate_.RestAt(0);
  target_ = anchor_ = held_ = 0;
  AudioManager::PlayEffect(Sounds().StartRollingTouch_effect, &touch);
}

// Which way it goes shows after a little while.
void RollingTool::Choose(Vector2 way) {
  constexpr float kCorner = kHalf * 0.62f;
  bool upright = std::abs(way.y) > std::abs(way.x);
  way_ = upright ? Vector2(0, Sign(way.y)) : Vector2(Sign(way.x), 0);
  bool inCorner = std::abs(start_.x) > kCorner && std::abs(start_.y) > kCorner && Dot(start_, way_) < 0;
  currentRollShape_ = inCorner ? RollShape::Cone : RollShape::Cylinder;
  corner_ = {Sign(start_.x) * kHalf, Sign(start_.y) * kHalf};
}

void RollingTool::OnTouchUpdate(STTouch& touch) {
  if (Ref<ShapeToolGUI> part = PartOf(touch, true)) return part->OnTouchUpdate(touch);
  if (touch_ != &touch || rollStatus_ != RollStatus::Rolling) return;
  finger_ = OnMat(touch.Position);
  if (currentRollShape_ == RollShape::None && Distance(finger_, start_) > 0.06f) Choose(finger_ - start_);
  if (currentRollShape_ != RollShape::None) target_ = Clamp01(CompletionRate(finger_));
}

void RollingTool::OnTouchEnd(STTouch& touch) {
  if (Ref<ShapeToolGUI> part = PartOf(touch, true)) {
    part->OnTouchEnd(touch);
    part->touch = nullptr;
    return;
  }
  if (touch_ != &touch) return;
  OnTouchUpdate(touch);
  touch_ = nullptr;
  if (rollStatus_ != RollStatus::Rolling) return;
  AudioManager::PlayEffect(Sounds().EndRollingTouch_effect, &touch);
  if (target_ >= kEnough)
    Complete();
  else
    TriggerRollback();
}

void RollingTool::TriggerRollback() {
  if (rollStatus_ != RollStatus::Rolling) return;
  rollStatus_ = RollStatus::Rollback;
  target_ = 0;
  AudioManager::PlayEffect(Sounds().Unroll_effect, rollingArea->Owner().Position());
}

void RollingTool::GoingToAddLayer() {
  TriggerRollback();
  Foods all = TheGame().foodManager->sceneFoods;
  for (const Ref<Food>& food : all)
    if (food->foodInstance->IsRoll()) TheGame().foodManager->PassFoodToTray(*food, TrayPlateType::Temporal);
}

void RollingTool::Deselect() {
  Tool::Deselect();
  touch_ = holdOutTouch_ = nullptr;
  finished_.End();
  if (IsRolling()) Reset();
}

// --- Geometry, in the mat's own space. A cone turns about the corner beside the one where it began.

Vector2 RollingTool::Apex() const {
  return way_.x == 0 ? Vector2(-corner_.x, corner_.y) : Vector2(corner_.x, -corner_.y);
}

float RollingTool::CompletionRate(Vector2 at) const {
  if (currentRollShape_ == RollShape::Cylinder) return Dot(at - start_, way_) / (1.7f * kHalf);
  return Angle(Vector3(corner_ - Apex()), Vector3(at - Apex())) / 78;
}

RollingTool::Front RollingTool::FrontAt(float rate) const {
  if (currentRollShape_ == RollShape::Cylinder) {
    Vector2 middle = way_ * (kHalf * (2 * rate - 1)), along(way_.y, -way_.x);
    return {middle - along * kHalf, middle + along * kHalf};
  }
  float angle = rate * kPi / 2;
  Vector2 arm = (corner_ - Apex()).Normalized();
  Vector2 reach = arm * std::cos(angle) + way_ * std::sin(angle),
          ahead = way_ * std::cos(angle) - arm * std::sin(angle);
  Vector2 end = Apex() + reach * (2 * kHalf / std::max(std::cos(angle), std::sin(angle)));
  return Dot(Vector2(ahead.y, -ahead.x), reach) > 0 ? Front{Apex(), end} : Front{end, Apex()};
}

void RollingTool::ShowRoll(const Front& front) {
  bool cone = currentRollShape_ == RollShape::Cone, apexFirst = front.from == Apex();
  float thick = 0.035f + 0.08f * rate_.value, tip = cone ? 0.02f : thick, wide = cone ? thick * 1.4f : thick;
  float from = apexFirst || !cone ? tip : wide, to = apexFirst || !cone ? wide : tip;
  float over = rollingArea->Height();
  if (clickTime_ >= 0) {
    const Toolkit::CurveTable& curves = *Curves().rollTool;
    float squeeze = 1 - 0.22f * curves["rollClickFinnishedScaleCurve"].x(clickTime_);
    from *= squeeze;
    to *= squeeze;
    roll_->Owner().SetLocalEulerAngles({0, 0, curves["rollClickFinnishedRotationCurve"].x(clickTime_)});
  }
  roll_->SetEnabled(true);
  ShapeRoll(*roll_->SharedMesh(), Vector3(front.from, -from - over), Vector3(front.to, -to - over), from, to,
            Color32(rollingArea->GetRollLayers().front()->color));
}

void RollingTool::SwallowFood(const Front& front) {
  Vector2 way = front.to - front.from, middle = rollingArea->Owner().Position().XY();
  for (const Ref<Food>& food : Fillings()) {
    Vector2 at = food->Owner().Position().XY() - middle - front.from;
    float ahead = (way.x * at.y - way.y * at.x) / way.Length();
    food->SetRendererEnabled(ahead > 0.02f);
  }
}

// --- Its end

RollingTool::Foods RollingTool::Fillings() const {
  Foods found;
  Vector2 middle = rollingArea->Owner().Position().XY();
  for (const Ref<Food>& food : TheGame().foodManager->sceneFoods) {
    Vector2 at = food->Owner().Position().XY() - middle;
    if (std::max(std::abs(at.x), std::abs(at.y)) < kHalf * 1.1f && !food->dragger) found.push_back(food);
  }
  std::sort(found.begin(), found.end(),
            [](const auto& a, const auto& b) { return a->polygonArea > b->polygonArea; });
  return found;
}

void RollingTool::Complete() {
  rollStatus_ = RollStatus::Completing;
  target_ = 1;
  RollText text;
  text.cone = currentRollShape_ == RollShape::Cone;
  for (const RollingArea::Layer& layer : rollingArea->GetRollLayers())
    text.layers.push_back(Color32(layer->color));
  for (const Ref<Food>& food : Fillings()) text.fillings.push_back(FoodLook::Of(*food->foodInstance));
  model_ = std::async(std::launch::async, [text] { return Toolkit::MakeFood(text.Describe()); });
}

void RollingTool::Bake() {
  std::vector<RollingArea::Layer> layers = rollingArea->GetRollLayers();
  Foods fillings = Fillings();
  FoodManager& foods = *TheGame().foodManager;
  Ref<FoodInstance> roll = foods.CreateFoodInstance(layers.front()->foodBlueprint);
  roll->TakeBody(MakeAsset<Toolkit::FoodMesh>(model_.get()), 1.2f, {});
  roll->rollShape = currentRollShape_;
  for (size_t i = 1; i < layers.size(); ++i)
    roll->rememberedFoodTypes.push_back(layers[i]->foodBlueprint->type);
  for (const Ref<Food>& filling : fillings) {
    roll->RememberFood(*filling->foodInstance);
    foods.DestroyFoodInstance(filling->foodInstance);
  }
  Vector3 place = rollingArea->Owner().Position();
  place.z = TheGame().stationManager->station->physicsPlaneTransform->Position().z;
  Front end = FrontAt(1);
  Ref<Food> body = foods.CreateFood(roll);
  if (way_.x != 0) body->Owner().SetRotation(Quaternion::AngleAxis(90, {0, 0, 1}));
  finished_.Leap(body, place + Vector3((end.from + end.to) / 2), place);
  rollingArea->ClearLayers();
  Reset();
  ParticleEffectsManager::Emit(EffectType::FinishRollSmoke, place - Vector3(0, 0, 0.15f), 12);
  AudioManager::PlayEffect(Sounds().EndRollingFinished_effect, place);
}

void RollingTool::Reset() {
  rollStatus_ = RollStatus::None;
  rate_.RestAt(0);
  target_ = anchor_ = held_ = 0;
  clickTime_ = -1;
  clicked_ = false;
  roll_->Owner().SetLocalEulerAngles({});
  rollingArea->ShowAll();
  for (const Ref<Food>& food : TheGame().foodManager->sceneFoods) food->SetRendererEnabled(true);
  roll_->SetEnabled(false);
}

// The last stretch resists: only a finger that goes on pulling for a moment makes it click shut.
void RollingTool::FollowFinger(float seconds) {
  constexpr float kSpeed = 2.3f, kAtEnd = 0.99f, kNear = 0.05f, kHold = 0.2f;
  Toolkit::SpringFeel feel{.stiffness = 50, .damping = 10};
  float next = MoveTowards(anchor_, target_, kSpeed * seconds);
  bool pulls = next > kEnough && next <= target_;
  if (!pulls) anchor_ = next;
  if (!pulls || target_ < kAtEnd)
    held_ = 0;
  else if (std::abs(rate_.value - anchor_) < kNear)
    held_ += seconds;
  if (!pulls && clickTime_ < 0) clicked_ = false;
  if (held_ > kHold) {
    if (!clicked_) clickTime_ = 0;
    clicked_ = true;
    anchor_ = MoveTowards(anchor_, target_, 5 * kSpeed * seconds);
    feel = {.stiffness = 200, .damping = 15};
  }
  rate_.Tick(anchor_, seconds, feel);
  rate_.KeepWithin(0, 1);
}

void RollingTool::Squeeze(float seconds) {
  if (clickTime_ < 0) return;
  const Toolkit::CurveTable& curves = *Curves().rollTool;
  clickTime_ += seconds;
  if (clickTime_ < std::max(curves["rollClickFinnishedScaleCurve"].Duration(),
                            curves["rollClickFinnishedRotationCurve"].Duration()))
    return;
  clickTime_ = -1;
  roll_->Owner().SetLocalEulerAngles({});
}

void RollingTool::Select() {
  Tool::Select();
  untilHint_ = 2 * kHintEvery;
}

// The sheets and the rice button take turns.
void RollingTool::HintWhenIdle() {
  untilHint_ -= Time::DeltaTime();
  if (untilHint_ > 0) return;
  untilHint_ = kHintEvery;
  if (IsHere() && !rollingArea->HaveLayers()) parts[nextHint_++ % parts.size()]->ShowHint();
}

void RollingTool::SelectedTick() {
  constexpr float kSpeed = 2.2f, kAudible = 0.03f;  // of the whole way in a second
  finished_.Tick();
  if (!IsRolling()) return HintWhenIdle();
  float before = rate_.value, seconds = Time::DeltaTime();
  Squeeze(seconds);
  if (rollStatus_ == RollStatus::Rolling)
    FollowFinger(seconds);
  else
    rate_.RestAt(MoveTowards(before, target_, kSpeed * seconds));
  if (rollStatus_ == RollStatus::Rollback && rate_.value <= 0) return Reset();
  if (rollStatus_ == RollStatus::Completing && rate_.value >= 1) return Bake();
  if (currentRollShape_ == RollShape::None) return;
  if (std::abs(rate_.value - before) > kAudible * seconds)
    rolling_ = AudioManager::PlayLoop(Sounds().RollingLoop_loop, rolling_, rollingArea->Owner().Position());
  Front front = FrontAt(rate_.value);
  rollingArea->ShowBeside(front.from, front.to);
  SwallowFood(front);
  ShowRoll(front);
}

// --- The pile of sheets

static Ref<RollingTool> Roller() { return TheGame().toolManager->Get<RollingTool>(ToolType::RollTool); }
static Vector3 OnTable(const STTouch& touch) {
  return Toolkit::WhereRayMeets(touch.ToRay(), TheGame().stationManager->station->GetFoodSpawnPlane());
}

void RollingToolSheetDispenser::Fields(FieldVisitor& f) {
  ShapeToolGUI::Fields(f);
  f("rollingArea", rollingArea), f("rollLayerBlueprints", rollLayerBlueprints), f("topSheet", topSheet);
  f("nextSheet", nextSheet);
}

void RollingToolSheetDispenser::Setup() {
  home_ = topSheet->Owner().Position();
  homeScale_ = topSheet->Owner().LocalScale();
  ShowKind();
}

void RollingToolSheetDispenser::ShowKind() {
  auto paint = [this](Renderer& sheet, size_t kind) {
    PropertyBlock block;
    block.SetColor("_Color", rollLayerBlueprints[kind % rollLayerBlueprints.size()]->color);
    sheet.SetPropertyBlock(block);
  };
  paint(*topSheet, kind_);
  paint(*nextSheet, kind_ + 1);
}

void RollingToolSheetDispenser::OnTouchStart(STTouch& finger) {
  if (flies_) return;
  grab_ = OnTable(finger);
  AudioManager::PlayEffect(Sounds().PutSheetGrab_effect, &finger);
}

void RollingToolSheetDispenser::OnTouchUpdate(STTouch& finger) {
  constexpr float kPull = -0.28f;
  if (flies_) return;
  pulled_ = OnTable(finger) - grab_;
  if (pulled_.x > kPull) return;
  flies_ = true;
  Roller()->GoingToAddLayer();
}

void RollingToolSheetDispenser::OnTouchEnd(STTouch& finger) {
  if (flies_) return;
  pulled_ = {};
  if (!finger.Tapped()) return;
  kind_ = (kind_ + 1) % rollLayerBlueprints.size();
  size_ = 0.3f;
  ShowKind();
  AudioManager::PlayEffect(Sounds().SwitchSheet_effect, &finger);
}

void RollingToolSheetDispenser::Tick() {
  constexpr Vector3 kHint(-0.16f, 0.03f, -0.1f);  // it lifts towards the mat
  float share = 11 * Time::DeltaTime();
  size_ = Lerp(size_, 1, share);
  SceneObject& sheet = topSheet->Owner();
  Vector3 target = flies_ ? rollingArea->Owner().Position() - Vector3(0, 0, 0.08f) : home_ + pulled_;
  if (hintTime_ > 0 && !flies_ && !touch) target = home_ + kHint;
  hintTime_ -= Time::DeltaTime();
  sheet.SetPosition(Lerp(sheet.Position(), target, share));
  sheet.SetLocalScale(Lerp(sheet.LocalScale(), homeScale_ * (flies_ ? 2.3f : size_), share));
  if (!flies_ || Distance(sheet.Position(), target) > 0.04f) return;
  flies_ = false;
  pulled_ = {};
  size_ = 0.3f;
  sheet.SetPosition(home_);
  sheet.SetLocalScale(0.01f);
  rollingArea->AddRollLayer(rollLayerBlueprints[kind_]);
  AudioManager::PlayEffect(Sounds().PutSheetEnd_effect, target);
}

}  // namespace Rollmira
