// The app, but all food of the restaurant is counted after every frame: each piece is shown by exactly one
// thing, which can be seen. What is wrong for longer than food flies goes into the log as an error.
#include <cmath>
#include <map>

#include "app/types/TheApp.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Screen.h"
#include "engine/scene/Frame.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/plating/PlatingStation.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "modules/Rollmira/tray/TrayFood.h"

using namespace engine;
using namespace Rollmira;

namespace {

// Three seconds at 60 frames a second. Food in flight may look wrong for a moment without being
// reported.
constexpr int kPatience = 180;  // frames

// Exactly once: what is in a list twice fails here as well.
bool Contains(const auto& list, const auto& one) { return std::count(list.begin(), list.end(), one) == 1; }

bool IsSound(const SceneObject& place) {
  // Adding the three is enough to find a bad number, as one that is infinite or not a number
  // spoils the sum. The width stands for the whole scale; food shrunk to nothing can't be seen.
  const Vector3 at = place.Position(), size = place.LossyScale();
  return std::isfinite(at.x + at.y + at.z) && at.Length() < 200 && std::abs(size.x) > 0.001f &&
         place.ActiveSelf();
}

// A pile in the machine's bowl may reach beyond the upper edge.
bool IsOffScreen(const SceneFood& food) {
  const float top = TheGame().stationManager->IsAt(StationType::FoodShaping) ? 1.5f : 1;
  const Vector3 at = TheGame().cameraManager->mainCamera->WorldToScreen(food.RendererBounds().center);
  return at.x < 0 || at.y < 0 || at.x > static_cast<float>(Screen::Width()) ||
         at.y > top * static_cast<float>(Screen::Height());
}

// On the plate, but no finger finds it there.
bool IsForgotten(const Ref<PlatingFood>& food) {
  if (food->isDeliveredToServing) return false;
  // Goes down the pile to the plate. As long as this piece or one below it is held or still
  // gliding, it needn't be in the list yet.
  for (Ref<PlatingFood> one = food; one; one = one->stackedOntoFood)
    if (one->dragger || one->IsLerpingGraphics()) return false;
  return !Contains(TheGame().toolManager->Get<PlatingTool>(ToolType::Plating)->platingFoodsOnPlate, food);
}

bool IsBesidePlate(const PlatingFood& food) {
  constexpr float kRadius = 1.2f;
  // Food without a parent hangs on nothing of the plate yet, and delivered food has left it, so
  // its distance says nothing.
  if (food.isDeliveredToServing || !food.HasParent()) return false;
  const Ref<PlatingStation> station =
      TheGame().stationManager->GetStation<PlatingStation>(StationType::PlatePresentation);
  // Height is left out, as a pile may grow upwards: only the way along the table counts.
  const Vector3 way = food.Owner().Position() - station->mainFoodGrid->gridTransform->Position();
  return std::hypot(way.x, way.z) > kRadius;
}

// Empty when all is well.
std::string Fault(const FoodManager& manager, const FoodInstance& food) {
  if (!food.displayMesh || food.displayMesh->positions.empty()) return "has no body";
  // An attached piece is part of its root's body. It must not be shown by itself, and its root
  // must still be known to the manager, or nobody would show it.
  if (!food.IsRoot()) {
    const FoodInstance& root = const_cast<FoodInstance&>(food).Root();
    if (food.foodGameObject || food.trayFood || food.platingFood) return "is attached, and shown by itself";
    // Ref takes no const object, hence the cast; it is only used for the search.
    if (!Contains(manager.FoodInstances(), Ref<FoodInstance>(const_cast<FoodInstance*>(&root))))
      return "is attached to what is gone";
    return "";
  }
  // The three links exclude each other: a root is in the scene, on the tray or on the plate. None
  // means lost, two mean doubled.
  const int shown = (food.foodGameObject ? 1 : 0) + (food.trayFood ? 1 : 0) + (food.platingFood ? 1 : 0);
  if (shown == 0) return "is lost";
  if (shown > 1) return "is there twice";
  if (food.trayFood) {
    if (!Contains(manager.trayFoods, food.trayFood)) return "isn't among the tray's food";
    if (!IsSound(food.trayFood->Owner())) return "is nowhere on the tray";
    // Food at a finger has left its plate and is excused.
    if (!food.trayFood->trayPlate && !food.trayFood->dragger) return "lies on no plate of the tray";
    return food.trayFood->meshRenderer->Enabled() ? "" : "is invisible on the tray";
  }
  // The tray is dealt with and exactly one link is set, so body can't be null from here on.
  const Ref<SceneFood> body = food.foodGameObject ? Ref<SceneFood>(food.foodGameObject) : food.platingFood;
  if (food.foodGameObject && !Contains(manager.sceneFoods, food.foodGameObject)) return "isn't in the scene";
  if (food.platingFood && !Contains(manager.platingFoods, food.platingFood)) return "isn't on the plate";
  if (food.platingFood && IsForgotten(food.platingFood)) return "is forgotten on the plate";
  if (food.platingFood && IsBesidePlate(*food.platingFood)) return "hangs beside the plate";
  if (!IsSound(body->Owner())) return "is nowhere";
  if (!body->meshRenderer->Enabled()) return "is invisible";
  // Food waits at other stations outside the view. The edge of the screen counts only at the
  // station that this piece is seen from, and not for food on the plate.
  const bool isHere =
      food.foodGameObject && food.foodGameObject->seenFrom == TheGame().stationManager->Type();
  return isHere && IsOffScreen(*body) ? "is off the screen" : "";
}

std::map<int, int> wrong;  // food: for how many frames

void CountFood() {
  // Outside the restaurant there is nothing to count, and old counts must not go on in the next
  // visit.
  if (!Game::Instance() || !TheGame().foodManager) return wrong.clear();
  const FoodManager& manager = *TheGame().foodManager;
  std::map<int, int> now;
  for (const Ref<FoodInstance>& food : manager.FoodInstances()) {
    const std::string fault = Fault(manager, *food);
    if (fault.empty()) continue;
    // Only faulty food gets into now, which replaces wrong below. A piece that is well for a
    // single frame is dropped and begins with 1 again; one that is new to wrong starts from 0.
    const int frames = now[food->instanceID] = wrong[food->instanceID] + 1;
    // Equal, not greater: a lasting fault is logged once, in its 180th frame, and not in every
    // frame after it.
    if (frames == kPatience)
      Log::Error(Format("the food {0} ({1}) {2} at {3}", food->instanceID, NameOf(food->blueprint->type),
                        fault, NameOf(TheGame().stationManager->Type())));
  }
  wrong = std::move(now);
  // Hidden ones are included, as food that was switched off and forgotten is just what is looked
  // for.
  const size_t shown = World::FindAll<Food>(Inactive::kInclude).size() +
                       World::FindAll<TrayFood>(Inactive::kInclude).size() +
                       World::FindAll<PlatingFood>(Inactive::kInclude).size();
  const size_t known = manager.sceneFoods.size() + manager.trayFoods.size() + manager.platingFoods.size();
  static int strange = 0;
  // Bodies may outlive their entry in a list for some frames, so this difference needs the same
  // patience.
  strange = shown == known ? 0 : strange + 1;
  if (strange == kPatience) Log::Error(Format("{0} foods are shown, {1} are known", shown, known));
}

// The app's own start comes first, then the count is hooked to the present phase, when the frame's
// movements are done.
void Start() {
  TheApp().start();
  Frame::Add(Phase::kPresent, &CountFood);
}

}  // namespace

int main(int argc, char** argv) {
  // Only this copy gets the new start. Start asks TheApp() again and finds the app's own one
  // there, so it doesn't call itself.
  App app = TheApp();
  app.start = &Start;
  return Play(argc, argv, app);
}
