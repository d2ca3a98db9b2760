#include "modules/Rollmira/shaping/ShapeMachine.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "modules/Rollmira/cutting/SlicingTool.h"
#include "modules/Rollmira/effects/HeatManager.h"
#include "modules/Rollmira/effects/ParticleEffectsManager.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/fridge/Fridge.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/gui/SelectionGUI.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/plating/SpinningPlate.h"
#include "modules/Rollmira/plating/Stickers.h"
#include "modules/Rollmira/room/Room.h"
#include "modules/Rollmira/shaping/Extrusion.h"
#include "modules/Rollmira/shaping/ShapeMachineHose.h"
#include "modules/Rollmira/stations/CameraManager.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;
using Toolkit::AudioManager;

namespace Rollmira {

static const ShaperToolSounds& Sounds() { return TheGame().restaurantAudioHub->shaperTool; }

void ShapeMachine::Fields(FieldVisitor& f) {
  f("bowl", bowl), f("nozzleTransform", nozzleTransform), f("vibrationGroup", vibrationGroup);
  f("extruder", extruder), f("controlPanel", controlPanel);
  f("bowlRadius", bowlRadius);
}

void ShapeMachine::Setup() { home_ = vibrationGroup->LocalPosition(); }

void ShapeMachine::SetShape(float girth, float twist) {
  girth_ = girth;
  twist_ = twist;
}

void ShapeMachine::SetSelectedShape(const FoodExtrusionShapeInfo& shape) {
  if (bar_) CutShape();  // what hangs there keeps its shape
  if (shape_.body) extruder->OnShapeChanged();
  shape_ = shape;
}

// --- Food in the bowl

std::vector<Ref<Food>> ShapeMachine::BowlFoods() const {
  std::vector<Ref<Food>> found;
  Vector3 middle = bowl->Position();
  for (const Ref<Food>& food : TheGame().foodManager->sceneFoods) {
    Vector3 way = food->Owner().Position() - middle;
    if (std::abs(way.x) < bowlRadius && way.y > -0.3f && way.y < 1.2f && !food->dragger && food->HasPhysics())
      found.push_back(food);
  }
  return found;
}

ShapeMachine::Instance ShapeMachine::TakeFromBowl() {
  std::vector<Ref<Food>> foods = BowlFoods();
  if (foods.empty()) return nullptr;
  auto lowest = std::min_element(foods.begin(), foods.end(), [](const auto& a, const auto& b) {
    return a->Owner().Position().y < b->Owner().Position().y;
  });
  Instance food = (*lowest)->foodInstance;
  ParticleEffectsManager::Emit(EffectType::ShapeMachineShredFood, (*lowest)->Owner().Position(), 9,
                               food->GetParticleColor());
  return food;
}

ShapeMachine::Instance ShapeMachine::Shaped(const FoodInstance& food, float length, float girth, float twist,
                                            const Vector3& turn) const {
  Instance shaped = TheGame().foodManager->CreateFoodInstance(food);
  shaped->TakeBody(Extrusion{length, girth, twist}.Make(*shape_.body, FoodLook::Of(food)), 1, turn);
  shaped->shapeType = shape_.type;
  shaped->SetExtrusionInfo(shaped->whole);
  TheGame().foodManager->CreateFood(shaped);
  return shaped;
}

// --- A long piece

void ShapeMachine::StepExtruding(float speed) {
  constexpr float kTwist = 110, kFast = 0.8f, kHangs = 0.5f;
  works_ = true;
  if (!bar_) {
    Instance food = TakeFromBowl();
    hungry_ = !food;
    if (hungry_) return;
    float girth = Lerp(0.62f, 1.25f, girth_);
    float area = food->foodGameObject->polygonArea / (FoodBlueprint::kScale * FoodBlueprint::kScale);
    float longness = Clamp(area / girth * 1.2f, 1.3f, 3.4f);
    bar_ = Shaped(*food, longness, girth * 0.85f, twist_ * kTwist, {});
    TheGame().foodManager->DestroyFoodInstance(food);
    bar_->foodGameObject->DisablePhysics();
    bar_->foodGameObject->DisableInteractions();
    length_ = bar_->displayMesh->GetBounds().Size().x;
    extruded_ = hanging_ = 0;
    AudioManager::PlayEffect(Sounds().StartExtruding_effect, nozzleTransform->Position());
  }
  extruded_ = std::min(extruded_ + speed * kFast * Time::DeltaTime(), length_);
  hanging_ = extruded_ < length_ ? 0 : hanging_ + Time::DeltaTime();
  if (hanging_ > kHangs) CutShape();
}

// It comes along the nose, out of the belly.
void ShapeMachine::PlaceBar() {
  static const Quaternion kNose = Quaternion::AngleAxis(-32, {0, 1, 0});
  float middle = bar_->displayMesh->GetBounds().center.x;
  Food& bar = *bar_->foodGameObject;
  constexpr float kMouth = 0.13f;  // it ends so much farther
  bar.Owner().SetPosition(nozzleTransform->Position() +
                          kNose * Vector3(length_ / 2 - extruded_ - middle - kMouth, 0, 0));
  bar.Graphics().SetLocalRotation(kNose);
}

void ShapeMachine::Release(const Instance& food) {
  if (!food || !food->foodGameObject) return;
  Ref<Food> body = food->foodGameObject;
  Vector3 place = body->Owner().Position();
  body->Owner().SetPosition(
      Vector3(place.XY(), TheGame().stationManager->station->physicsPlaneTransform->Position().z));
  body->Graphics().SetLocalRotation({});
  body->EnablePhysics();
  body->EnableInteractions();
  body->foodRigidbody->SetVelocity({-0.5f, 0.4f});
  ParticleEffectsManager::Emit(EffectType::ShapeMachineSpawnFood, nozzleTransform->Position(), 6);
  AudioManager::PlayEffect(Sounds().SpitOutShape_effect, nozzleTransform->Position());
}

void ShapeMachine::CutShape() {
  if (!bar_) return;
  Instance bar = bar_;
  constexpr float kRest = 0.06f;
  if (!bar->foodGameObject || extruded_ >= length_ - kRest || extruded_ < kRest) {
    bar_ = nullptr;
    return Release(bar);
  }
  Vector3 edge = nozzleTransform->Position();
  Ref<SlicingTool> knife = TheGame().toolManager->Get<SlicingTool>(ToolType::Slicer);
  Instance piece = knife ? knife->SliceFood(bar, edge + Vector3(0, 1, 0), {0, -1, 0}) : Instance();
  if (!piece) return;
  auto middle = [](const Instance& one) { return one->foodGameObject->RendererBounds().center.x; };
  bool pieceIsOut = middle(piece) < middle(bar);
  bar_ = pieceIsOut ? bar : piece;
  bar_->foodGameObject->DisablePhysics();
  bar_->foodGameObject->DisableInteractions();
  length_ = bar_->displayMesh->GetBounds().Size().x;
  extruded_ = hanging_ = 0;
  Release(pieceIsOut ? piece : bar);
}

void ShapeMachine::Leave() {
  pressed_ = false;
  extruding_ = 0;
  Instance bar = bar_;
  bar_ = nullptr;
  if (bar) Release(bar);
}

// --- A whole shape

void ShapeMachine::StepPressing() {
  constexpr float kHeld = 0.5f;
  works_ = true;
  hungry_ = !HasFood();
  pressedTime_ = hungry_ ? 0 : pressedTime_ + Time::DeltaTime();
  if (pressedTime_ < kHeld) return;
  pressedTime_ = 0;
  Instance food = bar_ ? std::exchange(bar_, nullptr) : TakeFromBowl();  // first what is still in its nose
  float area = food->foodGameObject->polygonArea / (FoodBlueprint::kScale * FoodBlueprint::kScale);
  float size = std::sqrt(area * Lerp(0.75f, 1.25f, girth_));
  Instance shaped = Shaped(*food, size * 0.5f, size, 0, {0, 90, 0});  // its shape is seen
  TheGame().foodManager->DestroyFoodInstance(food);
  Vector3 place = nozzleTransform->Position();
  place.z = TheGame().stationManager->station->physicsPlaneTransform->Position().z;
  shaped->foodGameObject->Owner().SetPosition(place - Vector3(0.3f, 0, 0));
  Release(shaped);
}

// --- Every frame

void ShapeMachine::Sound(bool works) {
  if (works)
    loop_ = AudioManager::PlayLoop(hungry_ ? Sounds().ExtrudingLoopEmpty_loop : Sounds().ExtrudingLoop_loop,
                                   loop_, Owner().Position());
  if (worked_ && !works) AudioManager::PlayEffect(Sounds().endExtruding_effect, Owner().Position());
  worked_ = works;
}

void ShapeMachine::Tick() {
  if (!TheGame().stationManager->IsAt(StationType::FoodShaping) || !shape_.body) return;
  constexpr float kBegins = 0.12f;
  if (bar_ && !bar_->foodGameObject) bar_ = nullptr;
  works_ = false;
  if (extruding_ > kBegins) StepExtruding(extruding_);
  if (pressed_ && !HasExtruded()) StepPressing();
  if (!pressed_) pressedTime_ = 0;
  if (bar_) PlaceBar();
  Sound(works_);
  float shake = works_ ? 0.012f * static_cast<float>(std::sin(Time::Now() * 60)) : 0;
  vibrationGroup->SetLocalPosition(home_ + Vector3(0, shake, 0));
  untilSmoke_ -= Time::DeltaTime();
  if (!IsAskedWithoutFood()) return;
  controlPanel->riceButton.Prompt();
  if (untilSmoke_ > 0) return;
  untilSmoke_ = 0.2f;
  ParticleEffectsManager::Emit(EffectType::ShapeMachineNoFoodSmoke, bowl->Position(), 1);
}

// --- The tool

void ShaperTool::Fields(FieldVisitor& f) {
  Tool::Fields(f);
  f("shapeMachine", shapeMachine), f("hose", hose), f("shapeProperties", shapeProperties);
}

void ShaperTool::LateSetup() {
  parts_ = TheGame()
               .stationManager->GetStation(StationType::FoodShaping)
               ->GetAllBelow<ShapeToolGUI>(Inactive::kInclude);
  std::erase_if(parts_, [](const Ref<ShapeToolGUI>& part) {
    return part->GetAbove<Station>(Inactive::kInclude)->type != StationType::FoodShaping;
  });
  for (ShapePropertyInfo& info : shapeProperties) SetShapeProperty(info.shapeProperty, info.initialValue);
}

Ref<ShapeToolGUI> ShaperTool::PartOf(const STTouch& touch, bool holdsIt) const {
  auto found = std::find_if(parts_.begin(), parts_.end(), [&](const Ref<ShapeToolGUI>& part) {
    return holdsIt ? part->touch == &touch : !part->touch && part->IsInterestedInTouch(touch);
  });
  return found == parts_.end() ? Ref<ShapeToolGUI>() : *found;
}

bool ShaperTool::IsInterestedInReceivingTouchFromStation(const STTouch& touch) {
  return static_cast<bool>(PartOf(touch, false));
}

void ShaperTool::OnTouchStart(STTouch& touch) {
  Ref<ShapeToolGUI> part = PartOf(touch, false);
  if (!part) return;
  part->touch = &touch;
  part->OnTouchStart(touch);
}

void ShaperTool::OnTouchUpdate(STTouch& touch) {
  if (Ref<ShapeToolGUI> part = PartOf(touch, true)) part->OnTouchUpdate(touch);
}

void ShaperTool::OnTouchEnd(STTouch& touch) {
  Ref<ShapeToolGUI> part = PartOf(touch, true);
  if (!part) return;
  part->OnTouchEnd(touch);
  part->touch = nullptr;
}

void ShaperTool::Select() {
  Tool::Select();
  for (const Ref<ShapeToolGUI>& part : parts_) part->OnStationStart();
}

void ShaperTool::Deselect() {
  Tool::Deselect();
  for (const Ref<ShapeToolGUI>& part : parts_) part->OnStationEnd();
  shapeMachine->Leave();
}

ShapePropertyInfo* ShaperTool::GetShapePropertyInfo(ShapeProperty property) {
  auto found = std::find_if(shapeProperties.begin(), shapeProperties.end(),
                            [=](const ShapePropertyInfo& info) { return info.shapeProperty == property; });
  return found == shapeProperties.end() ? nullptr : &*found;
}

void ShaperTool::SetShapeProperty(ShapeProperty property, float value) {
  ShapePropertyInfo* info = GetShapePropertyInfo(property);
  if (!info) return;
  info->SetValue(value);
  if (property == ShapeProperty::ExtrusionSpeed) return shapeMachine->Extrude(info->finalValue);
  ShapePropertyInfo *girth = GetShapePropertyInfo(ShapeProperty::Girth),
                    *twist = GetShapePropertyInfo(ShapeProperty::Twist);
  if (girth && twist) shapeMachine->SetShape(girth->finalValue, twist->finalValue);
}

void ShaperTool::PerformAction(ShapeProperty property, Toolkit::STTouchState state) {
  bool isDown = state == Toolkit::STTouchState::Press || state == Toolkit::STTouchState::Hold;
  if (property == ShapeProperty::SpawnFullShape) {
    CancelCalls("Release");
    if (isDown) return shapeMachine->Press(true);
    CallAfter(
        0.55f, [this] { shapeMachine->Press(false); }, "Release");  // a tap is enough
  } else if (property == ShapeProperty::SpawnRice) {
    if (state == Toolkit::STTouchState::Press) keepPressingRiceSpawn_ = generatedRiceFromButton_ = false;
    if (isDown) return PressRice();
    keepPressingRiceSpawn_ = !generatedRiceFromButton_;
  } else if (property == ShapeProperty::ExtrudeShape) {
    const ShapePropertyInfo* speed = GetShapePropertyInfo(ShapeProperty::ExtrusionSpeed);
    shapeMachine->Extrude(isDown && speed ? std::max(speed->value, 0.35f) : 0);
  }
}

// --- Rice

void ShaperTool::PressRice() {
  hose->PressButton();
  if (hose->CanCreateFood()) SpawnFoodThroughHose(hose->foodToSpawnBlueprint);
}

void ShaperTool::CancelRiceSpawn() {
  keepPressingRiceSpawn_ = false;
  generatedRiceFromButton_ = true;
}

void ShaperTool::SelectedTick() {
  if (keepPressingRiceSpawn_) PressRice();
}

void ShaperTool::SpawnFoodThroughHose(const Ref<FoodBlueprint>& blueprint) {
  CancelRiceSpawn();
  hose->ReactToSpawnFood();
  if (TheGame().stationManager->IsTransitioning()) return;
  FoodManager& foods = *TheGame().foodManager;
  const SceneObject& hole = *hose->hoseEnd.holePivot;
  Ref<Food> scoop = foods.CreateFood(foods.CreateFoodInstance(blueprint, true));
  Vector3 place = foods.GetSpawnPosition(*scoop, hole.Position(), false, nullptr, true);
  scoop->Owner().SetPosition({hole.Position().x, place.y, place.z});
  scoop->Owner().SetRotation(
      Quaternion::AngleAxis(Random::Range(130.f, 180.f) * Utils::RandomSign(), {0, 0, 1}));
  scoop->LerpGraphicsIntoScene(&(*Curves().shapeMachine)["hoseSpawnRiceCurve"], hole.Position(),
                               hole.Rotation(), Vector3(1, 1, 1) * 0.6f);
  scoop->foodRigidbody->AddForce({0, -0.3f}, ForceMode2D::kImpulse);
  ParticleEffectsManager::Emit(EffectType::ShapeMachineSpawnFood, hole.Position(), 8);
  AudioManager::PlayEffect(Sounds().RiseHoseSpitRice_effect, hole.Position());
}

void ShaperTool::ShapePanelTouchFromUnperformingAction(ShapeProperty, Toolkit::STTouchState state) const {
  if (state == Toolkit::STTouchState::Press)
    AudioManager::PlayEffect(Sounds().SliderTouchStart_effect, shapeMachine->Owner().Position());
  if (state == Toolkit::STTouchState::Release)
    AudioManager::PlayEffect(Sounds().SliderTouchStartEnd_effect, shapeMachine->Owner().Position());
}

// --- The drum of shapes

void ShapePanelShapeSelector::Fields(FieldVisitor& f) {
  ShapeToolGUI::Fields(f);
  f("shapeMachine", shapeMachine), f("drum", drum), f("shapes", shapes);
}

void ShapePanelShapeSelector::Setup() { shapeMachine->SetSelectedShape(shapes.front()); }

void ShapePanelShapeSelector::OnTouchStart(STTouch& finger) {
  touchRot_ = 0;
  AudioManager::PlayEffect(Sounds().ShapeMachineRoundKnobTouchStart_effect, &finger);
}

void ShapePanelShapeSelector::OnTouchUpdate(STTouch& finger) {
  touchRot_ = STTouch::ComputeDIPos(finger.Position - finger.StartPosition).y / 40;
}

// A tap on the upper half brings the one above.
void ShapePanelShapeSelector::OnTouchEnd(STTouch& finger) {
  int change = static_cast<int>(std::round(touchRot_)), count = static_cast<int>(shapes.size());
  if (change == 0 && finger.Tapped()) {
    Vector3 middle = TheGame().cameraManager->mainCamera->WorldToScreen(drum->Position());
    change = finger.Position.y > middle.y ? 1 : -1;
  }
  touchRot_ = 0;
  shapeIndex_ += change;
  shapeMachine->SetSelectedShape(shapes[static_cast<size_t>((shapeIndex_ % count + count) % count)]);
  AudioManager::PlayEffect(Sounds().ShapeMachineSelectShape_NEW_effect, &finger);
}

void ShapePanelShapeSelector::Tick() {
  turned_ = Lerp(turned_, static_cast<float>(shapeIndex_) + touchRot_, 12 * Time::DeltaTime());
  drum->SetLocalEulerAngles({360 * turned_ / static_cast<float>(shapes.size()), 0, 0});
}

}  // namespace Rollmira
