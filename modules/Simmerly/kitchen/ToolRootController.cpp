/*
 * Swaps tool scenes and sets up the one that arrives. ToolLoader tears down the old root with its
 * scene, loads the next beside the kitchen, and waits until its root can be found before it tells
 * the listeners. On start that root passes its collision setting to the physics, builds walls if
 * it has a room, and marks ground and sides. The spawners then put food back, into the tool or
 * onto the table.
 */
#include "modules/Simmerly/kitchen/ToolRootController.h"

#include "framework/app/toys/ScopedAssetMap.h"
#include "modules/Simmerly/cameras/GameCamera.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/food/FoodLimits.h"
#include "modules/Simmerly/sounds/AudioHubs.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void ToolRootController::Fields(FieldVisitor& f) {
  f("ToolType", Type), f("AbsorbExtraFoodPieces", AbsorbExtraFoodPieces),
      f("AllowFoodInnerCollision", AllowFoodInnerCollision), f("AllowFoodDrag", AllowFoodDrag),
      f("AllowFoodSmoke", AllowFoodSmoke), f("AllowLiftOffset", AllowLiftOffset), f("FoodScale", FoodScale),
      f("FrictionMultiplier", FrictionMultiplier), f("GroundDepth", GroundDepth),
      f("SeenFromAbove", SeenFromAbove);
  f("UseAirFriction", UseAirFriction), f("airFriction", airFriction),
      f("airRotationFriction", airRotationFriction), f("airFrictionThreshold", airFrictionThreshold),
      f("airRotationFrictionThreshold", airRotationFrictionThreshold);
  f("SpawnerSolver", Solver), f("SpawnRadius", SpawnRadius), f("SpawnLine", SpawnLine),
      f("FoodGetsRandomStartPush", FoodGetsRandomStartPush);
  f("ToolAllowShadows", ToolAllowShadows), f("ShadowDirection", ShadowDirection),
      f("ShadowDistance", ShadowDistance), f("ShadowColor", ShadowColor);
  f("TrayItemAngleOffset", TrayItemAngleOffset), f("TrayItemDownScale", TrayItemDownScale),
      f("TrayItemDepthOffset", TrayItemDepthOffset), f("TrayCameraOffset", TrayCameraOffset);
  f("Room", Room), f("RoomFillsScreen", RoomFillsScreen);
}

int ToolRootController::MaxFoodOriginsOnTool() const {
  // One less than the device's limit: 6 gives 5 here.
  return VeziraZizizur::Current().MaxFoodOriginsFor(Type) - 1;
}
bool ToolRootController::CountFoodOriginsPerSeparate() const {
  return VeziraZizizur::Current().CountOriginsPerSeparateFor(Type);
}

void ToolRootController::OnStart() {
  B2DModule::Simmerly().AllowFoodInnerCollision = AllowFoodInnerCollision;
  // Must come before Mark, as it may change Room, which the markers are placed by.
  if (Room.width > 0) BuildRoom();
  Mark();
}

void ToolRootController::DestroyTool() {
  OnToolDestroyed();
  Scene* scene = Owner().GetScene();
  // Loops over a copy, since destroying a root may change the scene's own list. The objects go
  // now; the unloading takes its time.
  for (SceneObject* root : std::vector<SceneObject*>(scene->roots)) Destroy(root);
  Scenes::UnloadAsync(scene);
}

// Where nothing holds the food, the screen does.
void ToolRootController::Mark() {
  Rect view = Room.width > 0 ? Room : GameCamera::Instance()->View();
  auto at = [&](const char* name, Vector2 place) {
    Ref<SceneObject> marker = SceneObject::Create(name, &Owner());
    marker->SetPosition(place);
    return marker;
  };
  // The marker is placed before the component is added, because GroundMarker reads its height
  // once, in OnCreate.
  at("Ground", {view.Center().x, view.y})->Add<GroundMarker>();
  at("LeftWall", {view.x, view.Center().y})->Add<LeftWallMarker>();
  at("RightWall", {view.XMax(), view.Center().y})->Add<RightWallMarker>();
}

void ToolRootController::BuildRoom() {
  constexpr float kHandle = 0.75f;  // of the fridge, and of the shelf
  // Takes the sides from the screen, less a handle on both, and keeps the height: a view from -5
  // to 5 gives a room from -4.25 to 4.25.
  if (RoomFillsScreen) {
    Rect view = GameCamera::Instance()->View();
    Room.x = view.x + kHandle;
    Room.width = view.width - 2 * kHandle;
  }
  BodyDef def;
  def.userData = FoodBody::kWall;
  BodyHandle walls = B2D::CreateBody(B2DModule::Simmerly().Instance->World(), def);
  constexpr float kThick = 3;  // half of it: fingers don't pull food into them
  Vector2 middle = Room.Center(), half = Room.Size() / 2;
  ShapeDef shape;
  shape.friction = 0.6f;
  for (float side : {-1.f, 1.f}) {
    // The inner face lies on the room's edge: with half a width of 4, the wall's centre is at 7
    // and it reaches from 4 to 10. The extra length makes the walls overlap at the corners, so no
    // gap is left.
    B2D::AddBoxShape(walls, kThick, half.y + 2 * kThick, {middle.x + side * (half.x + kThick), middle.y}, 0,
                     shape);
    B2D::AddBoxShape(walls, half.x + 2 * kThick, kThick, {middle.x, middle.y + side * (half.y + kThick)}, 0,
                     shape);
  }
  if (!RoomFillsScreen) return;
  constexpr Vector2 kBell{0.95f, 0.25f};  // what the bell covers of the room
  // Centred on the lower right corner, so it takes 0.95 of the width and 0.25 of the height from
  // the room.
  B2D::AddBoxShape(walls, kBell.x, kBell.y, {Room.XMax(), Room.y}, 0, shape);
}

void SelectedFoodSpawner::OnFrame() {
  Ref<FoodController> foods = FoodController::Instance();
  Ref<ToolRootController> tool = ToolRootController::Instance();
  // started_ is set before the other checks, so there is one try: if foods or tool is missing on
  // the first frame, nothing is spawned later.
  if (std::exchange(started_, true) || !foods || !tool) return;
  Vector2 at = Owner().Position().XY();
  if (tool->Solver == SpawnerSolver::Circular)
    foods->RestoreSelectedFoodToToolCircular(at, tool->SpawnRadius, tool->FoodGetsRandomStartPush);
  else
    foods->RestoreSelectedFoodToToolLinear(at, tool->SpawnLine, tool->FoodGetsRandomStartPush);
}

void ToolFoodSpawner::OnStart() {
  if (FoodController::Instance())
    FoodController::Instance()->RestoreToolFoodToTable(Owner().Position().XY(), line_);
}

// --- One tool for another

void ToolLoader::Load(const std::string& sceneName) {
  // A call during loading is dropped, not queued, and so is one for the tool that is already
  // there.
  if (loadingScene_ || sceneName == currentScene_) return;
  currentScene_ = sceneName;
  loadingScene_ = true;
  if (lastToolRoot_) {
    // Listeners hear this while the old tool still stands, and can clear what belongs to it.
    OnToolWillBeDestroyed();
    // lastToolRoot_ is emptied here, which LoadCO relies on to wait for the new root.
    std::exchange(lastToolRoot_, nullptr)->DestroyTool();
    if (VezaraVeved::Instance()) VezaraVeved::Instance()->StopAllEffects();
    OnToolDestroyed();
  }
  StartRoutine(LoadCO(sceneName));
}

// Takes the name by value: the routine goes on after Load has returned, when a reference might be
// dead.
Routine ToolLoader::LoadCO(std::string sceneName) {
  co_await NextFrame();  // the tool before is gone
  std::string path =
      VornaletApp::ScopedAssetMap::GetSceneReference("Tools/" + sceneName + ".scene").ScenePath();
  std::shared_ptr<SceneOperation> operation = Scenes::LoadAsync(path, LoadMode::kAdditive);
  co_await operation;
  loadingScene_ = false;
  // A loaded scene may not have its root registered yet, so this looks again at the end of each
  // frame.
  while (!lastToolRoot_) {
    co_await EndOfFrame();
    lastToolRoot_ = ToolRootController::Instance();
  }
  OnToolLoaded();
}

}  // namespace Simmerly
