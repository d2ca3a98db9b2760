/*
 * Gives each finger to one part of the shape machine, keeps the settings and the chosen hole, and
 * turns what is pressed through the hole into food. Long pieces go from ExtrudeShape through Shape
 * to CreateFoodInstance; whole ones from SpawnFullShape through PressShape to
 * CreateFullFoodInstance. Both ways share foodInstance_, the food now being shaped, and meet in
 * MakePiece. Rice takes its own way through the hose. A tapped button is carried on by
 * SelectedTick until something came out or the food ran out.
 */
#include "modules/Rollmira/shaping/ShaperTool.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Rollmira/effects/ParticleEffectsManager.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Tracking.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/shaping/Extruder.h"
#include "modules/Rollmira/shaping/ShapeCanvas.h"
#include "modules/Rollmira/shaping/ShapeMachine.h"
#include "modules/Rollmira/shaping/ShapeMachineHose.h"
#include "modules/Rollmira/stations/StationManager.h"

using namespace engine;
using Toolkit::FoodMesh;

namespace Rollmira {

void ShaperTool::Fields(FieldVisitor& f) {
  Tool::Fields(f);
  f("shapeMachine", shapeMachine), f("shapeMachineExtruder", shapeMachineExtruder), f("shapeMesh", shapeMesh);
  f("shapeCanvas", shapeCanvas), f("shapeInfoHub", shapeInfoHub), f("hose", hose),
      f("shapeProperties", shapeProperties);
}

void ShaperTool::LateSetup() {
  shapeToolGUIs_ = TheGame()
                       .stationManager->GetStation(StationType::FoodShaping)
                       ->GetAllBelow<ShapeToolGUI>(Inactive::kInclude);
  // The start values go through SetValue, the same way as later changes by SetShapeProperty.
  for (ShapePropertyInfo& info : shapeProperties) info.SetValue(info.initialValue);
}

// --- Fingers

Ref<ShapeToolGUI> ShaperTool::PartOf(const STTouch& touch, bool holdsIt) const {
  // With holdsIt, the part is known by the address of the touch it stored at the start. Without
  // it, the first free part that wants the touch is taken; a part under another finger is passed
  // over, so two fingers never share one.
  auto found = std::find_if(shapeToolGUIs_.begin(), shapeToolGUIs_.end(), [&](const Ref<ShapeToolGUI>& part) {
    return holdsIt ? part->touch == &touch : !part->touch && part->IsInterestedInTouch(touch);
  });
  return found == shapeToolGUIs_.end() ? Ref<ShapeToolGUI>() : *found;
}

// This does more than answer: it leaves in suctionedFoodWantsTouch_ what OnTouchStart will do with
// the finger. The food is asked only where no part, or just the machine itself, wants the touch,
// so any other control wins over food behind it.
bool ShaperTool::IsInterestedInReceivingTouchFromStation(const STTouch& touch) {
  Ref<ShapeToolGUI> part = PartOf(touch, false);
  // The food in the machine's bowl lies before the machine.
  suctionedFoodWantsTouch_ = (!part || part.Get() == shapeMachine.Get()) && shapeMachine->RaycastFood(touch);
  return part || suctionedFoodWantsTouch_;
}

void ShaperTool::OnTouchStart(STTouch& touch) {
  // Reading the flag also clears it, so one answer serves one touch. The food leaves the machine
  // here and no part gets the finger.
  if (std::exchange(suctionedFoodWantsTouch_, false)) {
    TheGame().foodDraggerController->StartFoodDragging(shapeMachine->ReleaseSuctionedFood(false), touch);
    return;
  }
  Ref<ShapeToolGUI> part = PartOf(touch, false);
  if (!part) return;
  // Stored before the part hears of the touch, since updates and the end find the part by this
  // pointer.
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
  // Cleared only after the part's own OnTouchEnd, which can still look at its touch; from here on
  // another finger may take the part.
  part->touch = nullptr;
}

void ShaperTool::Select() {
  Tool::Select();
  for (const Ref<ShapeToolGUI>& part : shapeToolGUIs_) part->OnStationStart();
}

void ShaperTool::Deselect() {
  Tool::Deselect();
  for (const Ref<ShapeToolGUI>& part : shapeToolGUIs_) part->OnStationEnd();
  ReleaseSuctionedFood();
}

void ShaperTool::SelectedTick() {
  // A tap goes on at strength 2, a held finger at 1. The press must pass 0.5, so a tap needs about
  // a quarter of a second and a held finger about half.
  if (keepPressingFullShape_) PressShapeAction(2);
  if (keepPressingRiceSpawn_) PressRice();
}

// --- How it is set

ShapePropertyInfo* ShaperTool::GetShapePropertyInfo(ShapeProperty property) {
  // The result points into shapeProperties, so it must not be kept while that list changes. Girth,
  // Twist and ExtrusionSpeed have to be in the list: their readers use the pointer without a test.
  auto found = std::find_if(shapeProperties.begin(), shapeProperties.end(),
                            [=](const ShapePropertyInfo& info) { return info.shapeProperty == property; });
  return found == shapeProperties.end() ? nullptr : &*found;
}

void ShaperTool::SetShapeProperty(ShapeProperty property, float value) {
  if (ShapePropertyInfo* info = GetShapePropertyInfo(property)) info->SetValue(value);
}

void ShaperTool::SetSelectedShape(const FoodExtrusionShapeInfo& shape) {
  CreateFoodInstance();  // what hangs there keeps its shape
  currentShape_ = shape.GetShape();
  shapeCanvas->SetShape(currentShape_);
  ++shapeVersion_;
}

bool ShaperTool::SetShapePoints(const std::vector<Vector2>& points) {
  // The new hole is tried first. If it is empty, nothing has changed yet: the old shape and the
  // hanging piece both stay.
  Rollmira::Shape drawn = ShapeCreator::CreateShape(points, true);
  if (drawn.IsEmpty()) return false;
  // Has to come before the new shape is stored, because MakePiece gives the piece the shapeType of
  // currentShape_.
  CreateFoodInstance();
  currentShape_ = std::move(drawn);
  ++shapeVersion_;
  return true;
}

void ShaperTool::PerformAction(ShapeProperty property, STTouchState state) {
  // Three properties are actions and follow the state of the finger. Another one is a switch: each
  // call turns 0 into 1 and anything else into 0, whatever the state is.
  if (property == ShapeProperty::ExtrudeShape)
    ExtrudeShape(state);
  else if (property == ShapeProperty::SpawnFullShape)
    SpawnFullShape(state);
  else if (property == ShapeProperty::SpawnRice)
    SpawnRice(state);
  else if (ShapePropertyInfo* info = GetShapePropertyInfo(property))
    info->value = info->value == 0 ? 1 : 0;
}

void ShaperTool::ShapePanelTouchFromUnperformingAction(ShapeProperty property, STTouchState state) {
  bool isPress = state == STTouchState::Press, isHeld = state == STTouchState::Hold;
  if (property == ShapeProperty::Girth) {
    float level = GetShapePropertyInfo(property)->value;
    return isPress  ? audio.GirthLeverTouchStart()
           : isHeld ? audio.GirthLeverTouchUpdate(level)
                    : audio.GirthLeverTouchEnd(level);
  }
  if (property == ShapeProperty::Twist) {
    float level = GetShapePropertyInfo(property)->value;
    return isPress  ? audio.TwistTouchStart()
           : isHeld ? audio.TwistTouchUpdate(level)
                    : audio.TwistTouchEnd(level);
  }
}

// --- A long piece

bool ShaperTool::HasFullyExtruded() const {
  return shapeMachine->IsShaping() && shapeMesh->IsFullyExtruded();
}

bool ShaperTool::IsShaping() const {
  // A long piece counts for 0.05 after its last step, a whole one for two frames after its last
  // press. The short delay keeps the answer steady whether the caller ticks before or after this
  // tool.
  bool isPressed = Time::FrameCount() - lastPressedShapeFrameCount_ <= 2;
  return Game::time - shapingTime_ <= 0.05f || (isPressed && pressedShapeTime_ > 0);
}

void ShaperTool::Sound(bool hasFood) {
  audio.ExtrudingUpdate(hasFood, GetShapePropertyInfo(ShapeProperty::ExtrusionSpeed)->value);
}

void ShaperTool::ExtrudeShape(STTouchState state) {
  // Working the long piece ends a whole shape that a tap had left running.
  keepPressingFullShape_ = false;
  if (state == STTouchState::Press) audio.ExtrudingStart();
  if (state == STTouchState::Press || state == STTouchState::Hold) {
    const ShapePropertyInfo* speed = GetShapePropertyInfo(ShapeProperty::ExtrusionSpeed);
    // The speed setting goes through its curve to become the strength, and whether Shape found
    // food goes on to the sound.
    return Sound(Shape(speed->valueMappingCurve(speed->value)));
  }
  CutShape();
  audio.ExtrudingEnd();
}

bool ShaperTool::Shape(float strengthFactor) {
  constexpr float kPace = 0.5f, kHangs = 0.5f;
  // At strength 1, a frame of 0.02 presses out 0.01.
  float amount = Time::DeltaTime() * kPace * strengthFactor;
  Instance food = shapeMachine->Shape(amount);
  if (!food) return false;
  // The limit is set once, before the mesh begins. Later in the same piece it only grows, through
  // AddMaxLength.
  if (!shapeMesh->IsShaping() && shapeMachine->GetFoodMaxLength() > 0)
    shapeMesh->SetMaxLength(shapeMachine->GetFoodMaxLength());
  foodInstance_ = food;
  food->lastInteractionTime = shapingTime_ = Game::time;
  shapeMesh->Shape(currentShape_, *food, amount, GetShapePropertyInfo(ShapeProperty::Girth)->finalValue,
                   GetShapePropertyInfo(ShapeProperty::Twist)->finalValue);
  if (!shapeMesh->IsFullyExtruded()) return true;
  // Another piece of that kind makes it longer.
  if (shapeMesh->CanExtrudeMore() && shapeMachine->FindFood(food))
    shapeMesh->AddMaxLength(shapeMachine->GetFoodMaxLength());
  // Adds up the frames at full length; only CutShape sets it back. Past 0.5 the piece falls by
  // itself, and when the finger then lets go, CutShape finds nothing hanging.
  fullyExtrudedTime_ += Time::DeltaTime();
  if (fullyExtrudedTime_ > kHangs) CutShape();
  return true;
}

void ShaperTool::CutShape() {
  CreateFoodInstance();
  fullyExtrudedTime_ = 0;
}

// Needs foodInstance_, from which the new piece is made, and currentShape_, which must still be
// the shape it came through. Both callers therefore clear foodInstance_ only afterwards.
ShaperTool::Instance ShaperTool::MakePiece(const Ref<FoodMesh>& body) {
  // Food that already has a shape type has been through the machine before, and this is what is
  // counted.
  if (foodInstance_->shapeType != FoodExtrusionFoodShapeType::None)
    Tracking::RegisterShaping(Tracking::ShapingType::Maki);
  Instance piece = TheGame().foodManager->CreateFoodInstance(*foodInstance_);
  piece->TakeBody(body, 1 / FoodBlueprint::kScale, {});
  // Measured on the new body, so it follows TakeBody; SetExtrusionInfo then works from these
  // bounds.
  piece->whole = piece->displayMesh->GetBounds();
  piece->rollShape = RollShape::None;
  piece->shapeType = currentShape_.shapeType;
  piece->SetExtrusionInfo(piece->whole);
  TheGame().foodManager->CreateFood(piece);
  return piece;
}

void ShaperTool::CreateFoodInstance() {
  // Without food or a hanging piece this does nothing, so callers may use it freely before
  // changing the shape.
  if (!foodInstance_ || !shapeMesh->IsShaping()) return;
  // Mended before the length is read and the mesh is baked, so both come from the corrected shape.
  if (!shapeMesh->HasValidShape()) shapeMesh->CorrectShape();
  float length = shapeMesh->GetLength();
  shapeMachine->OnCreateSmallShape(length);
  Instance source = foodInstance_, used;
  source->lastInteractionTime = Game::time;
  Instance piece = MakePiece(shapeMesh->GetBakedMesh());
  piece->cutWay = {-1, 0};  // its front
  // ReleaseFood fills used with the food to be destroyed at the end, if there is any. What is left
  // sets the limit for the next piece; with 0 left the old limit stands.
  if (float left = shapeMachine->ReleaseFood(used, false); left > 0) shapeMesh->SetMaxLength(left);
  // It lies as it came out, and turns to face the child.
  const SceneObject& nozzle = shapeMesh->Owner();
  // The middle of the piece lies a little more than half its length before the nozzle: a length of
  // 2 gives 1.1.
  Vector3 way = nozzle.Forward(), place = nozzle.Position() + way * (1.1f * length / 2);
  Food& food = *piece->foodGameObject;
  // The food itself goes straight to the physics plane, slightly raised, while its picture is
  // given the nozzle's place and turn to start from.
  food.Owner().SetPosition(Vector3(place.x, place.y + 0.05f,
                                   TheGame().stationManager->station->physicsPlaneTransform->Position().z));
  // The angle is taken from the opposite of the nozzle's way: pointing left gives 0 degrees,
  // straight down gives 90.
  food.Owner().SetRotation(Quaternion::AngleAxis(std::atan2(-way.y, -way.x) * kRadToDeg, {0, 0, 1}));
  food.LerpGraphicsIntoScene(&MachineCurve("lerpToSceneFromFoodShaperCurve"), place,
                             nozzle.Rotation() * Quaternion::AngleAxis(90, {0, 1, 0}), {1, 1, 1});
  ParticleEffectsManager::Emit(EffectType::ShapeMachineSpawnFood, nozzle.Position(), 6);
  audio.SpitShape();
  pressedShapeTime_ = 0;
  foodInstance_ = nullptr;
  if (used) TheGame().foodManager->DestroyFoodInstance(used);
}

void ShaperTool::ReleaseSuctionedFood() {
  // A hanging piece is cut off, and a whole shape is made only if it was pressed long enough. This
  // must happen while foodInstance_ is still set and the machine still has its food.
  if (shapeMesh->IsShaping())
    ExtrudeShape(STTouchState::Release);
  else
    UnpressShape();
  shapeMachine->ReleaseSuctionedFood(true);
  foodInstance_ = nullptr;
  pressedShapeTime_ = 0;
  keepPressingFullShape_ = false;
}

// --- A whole shape

static constexpr float kPressed = 0.5f;

void ShaperTool::SpawnFullShape(STTouchState state) {
  // While a long piece hangs from the nose, the button for whole shapes does nothing.
  if (shapeMesh->IsShaping()) return;
  if (state == STTouchState::Press) {
    keepPressingFullShape_ = generatedFullShapeFromAction_ = false;
    audio.ExtrudingStart();
  } else if (state == STTouchState::Hold) {
    PressShapeAction(1);
  } else {
    // If the hold already made a piece, letting go ends it. If not, it was a short tap and
    // SelectedTick presses on.
    keepPressingFullShape_ = !generatedFullShapeFromAction_;
    audio.ExtrudingEnd();
  }
}

bool ShaperTool::PressShape(float strengthFactor) {
  constexpr float kPace = 0.5f;
  Instance food = shapeMachine->Shape(Time::DeltaTime() * kPace * strengthFactor);
  if (!food) return false;
  foodInstance_ = food;
  food->lastInteractionTime = Game::time;
  // The time grows only if the last press was in this frame or the one before. After a gap it
  // starts again at 0, so separate presses don't add up.
  bool goesOn = Time::FrameCount() - lastPressedShapeFrameCount_ <= 1;
  pressedShapeTime_ = goesOn ? pressedShapeTime_ + Time::DeltaTime() * strengthFactor : 0;
  lastPressedShapeFrameCount_ = Time::FrameCount();
  return true;
}

void ShaperTool::PressShapeAction(float strengthFactor) {
  bool hasFood = PressShape(strengthFactor);
  Sound(hasFood);
  if (!hasFood) keepPressingFullShape_ = false;
  // The timer goes back to 0 when a piece is made, so a finger that stays down makes one piece
  // after another.
  if (pressedShapeTime_ <= kPressed) return;
  keepPressingFullShape_ = false;
  generatedFullShapeFromAction_ = true;
  CreateFullFoodInstance();
}

void ShaperTool::UnpressShape() {
  if (pressedShapeTime_ > kPressed) CreateFullFoodInstance();
  // A started press falls back to 0, while the -1 of a machine never pressed stays.
  pressedShapeTime_ = std::min(pressedShapeTime_, 0.f);
}

void ShaperTool::CreateFullFoodInstance() {
  pressedShapeTime_ = 0;
  if (!foodInstance_) return;
  float girth = Clamp01(GetShapePropertyInfo(ShapeProperty::Girth)->value),
        twist = Clamp01(GetShapePropertyInfo(ShapeProperty::Twist)->value);
  // Girth 0 gives the factor 0.8, 0.5 gives 0.9 and 1 gives 1; a twist of 0.5 gives 45.
  Instance used,
      piece =
          MakePiece(ExtrudedBody(currentShape_, *foodInstance_).MakeFull(0.8f + 0.2f * girth, twist * 90));
  shapeMachine->ReleaseFood(used, false);
  const SceneObject& pivot = *shapeMachine->spawnFullFoodPivot;
  // Two places: the food is put 0.2 before the pivot, but its picture starts a little behind it,
  // so that it seems to come from inside.
  Vector3 way = pivot.Forward(), place = pivot.Position() + way * 0.2f,
          from = pivot.Position() - way * (0.25f * piece->whole.extents.x);
  Food& food = *piece->foodGameObject;
  food.Owner().SetPosition(
      Vector3(place.XY(), TheGame().stationManager->station->physicsPlaneTransform->Position().z));
  food.LerpGraphicsIntoScene(&MachineCurve("lerpToSceneFromFoodShaperCurve"), from,
                             pivot.Rotation() * Quaternion::AngleAxis(90, {0, 1, 0}), {0.4f, 0.25f, 0.25f});
  food.foodRigidbody->AddForce(way.XY() * Vector2(0.02f, 0.021f), ForceMode2D::kImpulse);
  food.foodRigidbody->SetAngularVelocity(food.foodRigidbody->AngularVelocity() + Random::Range(15.f, 30.f));
  PushOthersAway(food, from);
  ParticleEffectsManager::Emit(EffectType::ShapeMachineSpawnFood, pivot.Position(), 6);
  audio.SpitShape();
  foodInstance_ = nullptr;
  if (used) TheGame().foodManager->DestroyFoodInstance(used);
}

// It shoots out.
void ShaperTool::PushOthersAway(const Food& piece, const Vector3& from) const {
  constexpr float kReach = 1.1f, kPush = 0.01f;
  Vector2 towards = (piece.Owner().Position() - from).XY().Normalized();
  // With the piece flying right from (0, 0), the middle is (0.55, -0.25). Only the sideways part
  // follows the flight; the box always sits a quarter below the start.
  Vector2 middle = from.XY() + Vector2(towards.x * kReach / 2, -0.25f);
  for (const Ref<Food>& food : TheGame().foodManager->OverlapBoxToFood(middle, {kReach, 0.8f}))
    if (food.Get() != &piece)
      food->foodRigidbody->AddForceAtPosition(towards * kPush, from.XY(), ForceMode2D::kImpulse);
}

// --- Rice

void ShaperTool::SpawnRice(STTouchState state) {
  if (state == STTouchState::Press) {
    keepPressingRiceSpawn_ = generatedRiceFromButton_ = false;
    audio.RiceButtonTouchStart();
  } else if (state == STTouchState::Hold) {
    PressRice();
    audio.RiceButtonTouchUpdate();
  } else {
    // As with whole shapes, a tap too short to bring rice goes on in SelectedTick.
    keepPressingRiceSpawn_ = !generatedRiceFromButton_;
    audio.RiceButtonTouchEnd();
  }
}

void ShaperTool::PressRice() {
  // The hose is pressed in each frame and decides itself when the rice is ready.
  hose->PressButton();
  if (hose->CanCreateFood()) SpawnFoodThroughHose(hose->foodToSpawnBlueprint);
}

void ShaperTool::CancelRiceSpawn() {
  keepPressingRiceSpawn_ = false;
  // Set as if rice had come, so that a finger still on the button doesn't start the tap again when
  // it lets go.
  generatedRiceFromButton_ = true;
}

void ShaperTool::SpawnFoodThroughHose(const Ref<FoodBlueprint>& blueprint) {
  // Comes before the test for a moving station: a scoop dropped there must not be tried again each
  // frame.
  CancelRiceSpawn();
  hose->ReactToSpawnFood();
  if (TheGame().stationManager->IsTransitioning()) return;
  FoodManager& foods = *TheGame().foodManager;
  const SceneObject& hole = *hose->hoseEnd.holePivot;
  Ref<Food> scoop = foods.CreateFood(foods.CreateFoodInstance(blueprint, true));
  Vector3 place = foods.GetSpawnPosition(*scoop, hole.Position(), false, nullptr, true);
  // Sideways the scoop stays under the hole; only height and depth come from the spawn search.
  scoop->Owner().SetPosition({hole.Position().x, place.y, place.z});
  scoop->Owner().SetRotation(
      Quaternion::AngleAxis(Random::Range(130.f, 180.f) * Utils::RandomSign(), {0, 0, 1}));
  scoop->LerpGraphicsIntoScene(&MachineCurve("hoseSpawnRiceCurve"), hole.Position(), hole.Rotation(),
                               Vector3(1, 1, 1) * 0.6f);
  scoop->foodRigidbody->AddForce({0, -0.3f}, ForceMode2D::kImpulse);
  ParticleEffectsManager::Emit(EffectType::ShapeMachineSpawnFood, hole.Position(), 8);
  audio.SpitRice();
}

}  // namespace Rollmira
