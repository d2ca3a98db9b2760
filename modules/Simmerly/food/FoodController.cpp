#include "modules/Simmerly/food/FoodController.h"

#include <algorithm>

#include "engine/render/Camera.h"
#include "engine/ui/EventSystem.h"
#include "modules/Simmerly/character/CharacterController.h"
#include "modules/Simmerly/kitchen/OvenController.h"
#include "toolkit/physics2d/B2DWorld.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void PlayEffect(const Ref<SAEffect>& effect, float volume, float pitch) {
  Ref<VezaraVeved> player = VezaraVeved::Instance();
  if (player && effect) player->PlayEffect(effect, volume, pitch);
}

void FoodController::Fields(FieldVisitor& f) {
  f("ground", ground), f("fingerSize", fingerSize), f("MaxPieces", MaxPieces), f("MaxArea", MaxArea),
      f("pickUp", pickUp), f("putDown", putDown);
}

// The table ends where the screen does.
void FoodController::OnStart() {
  BodyHandle table = B2D::CreateBody(B2DModule::Simmerly().Instance->World(), BodyDef());
  float end = Camera::Main()->orthographicSize * Camera::Main()->Aspect();
  ShapeDef shape;
  shape.friction = 0.6f;
  shape.catogoryBits = FoodGameObject::kTable;
  B2D::AddBoxShape(table, end + 2, 1, {0, ground - 1}, 0, shape);
  for (float side : {-1.f, 1.f}) B2D::AddBoxShape(table, 1, 20, {side * (end + 1), ground + 19}, 0, shape);
  RoradeVoriz::Instance()->AddTouchDelegate({this, &FoodController::OnTouch}, TouchPriority::FOOD);
}

Ref<FoodGameObject> FoodController::CreateFood(const Ref<FoodBlueprint>& blueprint, Vector2 at) {
  const Mesh& picture = *blueprint->Texture->GetMesh();
  Triangles triangles;
  for (uint32_t corner : picture.triangles[0]) triangles.push_back(picture.positions[corner].XY());
  FoodInstance instance;
  instance.OriginBlueprint = blueprint;
  Ref<FoodGameObject> food = FoodGameObject::Create(instance, triangles, at);
  CheckMaxFood();
  return food;
}

void FoodController::CheckMaxFood() {
  std::vector<FoodGameObject*> lying;
  float area = 0;
  for (FoodGameObject* food : FoodGameObject::Instances())
    if (food->IsOnTable()) lying.push_back(food), area += food->HullArea();
  for (size_t i = 0; i < lying.size() && (lying.size() - i > MaxPieces || area > MaxArea); ++i) {
    area -= lying[i]->HullArea();
    lying[i]->FallDown();
  }
}

Ref<FoodGameObject> FoodController::HitTestPoint(Vector2 at) const {
  FoodGameObject* nearest = nullptr;
  float distance = fingerSize;
  for (FoodGameObject* food : FoodGameObject::Instances()) {
    if (!food->IsOnTable() && !food->IsStored()) continue;
    if (food->Covers(at)) return food;
    float away = Distance(food->GetCenterInWorld(), at);
    if (away < distance) distance = away, nearest = food;
  }
  return nearest;
}

bool FoodController::IsFresh(const STTouch& touch) {
  if (touch.State != STTouchState::Press || touch.Used) return false;
  Ref<EventSystem> events = EventSystem::Current();
  return !events || !events->IsPointerOverObject(touch.Index);
}

void FoodController::GiveTouch(STTouch& touch, FoodGameObject& food) {
  touch.Used = true;
  touch.UserData = &food;
  food.TakeTouch(FingerOf(touch));
  PlayEffect(pickUp);
}

void FoodController::OnTouch(const TouchList& touches) {
  ReleaseForgottenFood(touches);
  for (STTouch* touch : touches) {
    if (IsFresh(*touch))
      if (Ref<FoodGameObject> food = HitTestPoint(FingerOf(*touch))) GiveTouch(*touch, *food);
    Ref<FoodGameObject> held = touch->UserData.As<FoodGameObject>();
    if (!held || !held->Dragging()) continue;
    held->MoveTouch(FingerOf(*touch));
    if (touch->Ended()) Drop(*held);
  }
}

// Touches can be withdrawn without being lifted.
void FoodController::ReleaseForgottenFood(const TouchList& touches) {
  for (FoodGameObject* food : FoodGameObject::Instances())
    if (std::none_of(touches.begin(), touches.end(),
                     [&](const STTouch* touch) { return touch->UserData.Target() == food; }))
      food->ReleaseTouch();
}

void FoodController::Drop(FoodGameObject& food) {
  food.ReleaseTouch();
  if (Ref<OvenController> oven = OvenController::Instance(); oven && oven->Take(food)) return;
  float below = ground + 0.6f - food.GetCenterInWorld().y;
  if (below > 0) food.Lift(below);
  Ref<CharacterController> character = CharacterController::Instance();
  if (!character || !character->Eat(food)) PlayEffect(putDown);
}

}  // namespace Simmerly
