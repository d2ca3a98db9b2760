#include "modules/Simmerly/kitchen/ToolRootController.h"

#include "framework/vornaletapp/content/ScopedAssetMap.h"
#include "modules/Simmerly/flow/AudioHubs.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/kitchen/GameCamera.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void ToolRootController::Fields(FieldVisitor& f) {
  f("Type", Type), f("AbsorbExtraFoodPieces", AbsorbExtraFoodPieces),
      f("AllowFoodInnerCollision", AllowFoodInnerCollision), f("AllowFoodDrag", AllowFoodDrag),
      f("AllowFoodSmoke", AllowFoodSmoke), f("ToolAllowShadows", ToolAllowShadows),
      f("ShadowDistance", ShadowDistance), f("ShadowColor", ShadowColor), f("SeenFromAbove", SeenFromAbove);
  f("airFriction", airFriction), f("airRotationFriction", airRotationFriction), f("FoodScale", FoodScale),
      f("TrayItemAngleOffset", TrayItemAngleOffset), f("TrayItemDownScale", TrayItemDownScale),
      f("TrayCameraOffset", TrayCameraOffset), f("Room", Room), f("RoomFillsScreen", RoomFillsScreen);
}

void ToolRootController::OnStart() {
  if (Room.width > 0) BuildRoom();
}

void ToolRootController::BuildRoom() {
  if (RoomFillsScreen) {
    constexpr float kHandles = 0.75f;  // of the fridge and the shelf
    Rect view = GameCamera::Instance()->View();
    Room.x = view.x + kHandles;
    Room.width = view.width - 2 * kHandles;
  }
  BodyHandle walls = B2D::CreateBody(B2DModule::Simmerly().Instance->World(), BodyDef());
  constexpr float kThick = 1;
  Vector2 middle = Room.Center(), half = Room.Size() / 2;
  ShapeDef shape;
  shape.friction = 0.6f;
  for (float side : {-1.f, 1.f}) {
    B2D::AddBoxShape(walls, kThick, half.y + 2 * kThick, {middle.x + side * (half.x + kThick), middle.y}, 0,
                     shape);
    B2D::AddBoxShape(walls, half.x + 2 * kThick, kThick, {middle.x, middle.y + side * (half.y + kThick)}, 0,
                     shape);
  }
}

void SelectedFoodSpawner::OnStart() {
  Ref<FoodController> foods = FoodController::Instance();
  if (!foods) return;
  if (SpawnRadius > 0)
    foods->RestoreSelectedFoodToToolCircular(Owner().Position().XY(), SpawnRadius);
  else
    foods->RestoreSelectedFoodToToolLinear(Owner().Position().XY(), SpawnLine);
}

void ToolFoodSpawner::OnStart() {
  if (FoodController::Instance())
    FoodController::Instance()->RestoreToolFoodToTable(Owner().Position().XY(), line_);
}

// --- One tool for another

void ToolLoader::Load(const std::string& sceneName) {
  if (loadingScene || sceneName == currentScene) return;
  currentScene = sceneName;
  loadingScene = true;
  if (toolScene_) {
    OnToolWillBeDestroyed();
    DestroyTool();
    if (VezaraVeved::Instance()) VezaraVeved::Instance()->StopAllEffects();
    OnToolDestroyed();
  }
  StartRoutine(LoadCO(sceneName));
}

void ToolLoader::DestroyTool() {
  if (!toolScene_) return;
  for (SceneObject* root : std::vector<SceneObject*>(toolScene_->roots)) Destroy(root);
  Scenes::UnloadAsync(std::exchange(toolScene_, nullptr));
}

Routine ToolLoader::LoadCO(std::string sceneName) {
  co_await NextFrame();  // the tool before is gone
  std::string path =
      VornaletApp::ScopedAssetMap::GetSceneReference("Tools/" + sceneName + ".scene").ScenePath();
  std::shared_ptr<SceneOperation> operation = Scenes::LoadAsync(path, LoadMode::kAdditive);
  co_await operation;
  toolScene_ = operation->scene;
  loadingScene = false;
  co_await EndOfFrame();
  OnToolLoaded();
}

}  // namespace Simmerly
