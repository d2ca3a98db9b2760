/*
 * Makes, finds, limits, draws and destroys food. A `FoodInstance` holds the state of one piece,
 * while a scene, tray or plating body shows it; instance and body point at each other, and
 * `transform` names the body that counts at the moment. Instances enter `foodInstances_` when made
 * and leave it in `DestroyFoodInstance`, which takes their bodies and attached pieces along,
 * whereas the methods that destroy one body leave the instance alive. `Tick` runs the throwing and
 * shrinking animations and then sends lost food to the tray. Materials and bits are cached for
 * each look and shared by the pieces that have it.
 */
#include "modules/Rollmira/food/FoodManager.h"

#include <algorithm>
#include <unordered_map>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/effects/ParticleEffectsManager.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodBits.h"
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/fridge/FoodBox.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Layer.h"
#include "modules/Rollmira/game/Tracking.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "modules/Rollmira/tray/TrayManager.h"

using namespace engine;

namespace Rollmira {

void FoodManager::Fields(FieldVisitor& f) {
  f("foodPrefab", foodPrefab), f("trayFoodPrefab", trayFoodPrefab), f("platingFoodPrefab", platingFoodPrefab);
  f("defaultFoodBehaviour", defaultFoodBehaviour);
}

float FoodManager::GameTime() { return Game::time; }

void FoodManager::Setup() {
  TheGame().stationManager->onStationTransition.Add(this, &FoodManager::OnStationTransition);
  TheGame().stationManager->onStationSelect.Add(this, &FoodManager::OnStationSelect);
  FetchSceneFood();
}

// Pieces that the scene names a kind for become food, there and as they lie. Those in the fridge have none.
void FoodManager::FetchSceneFood() {
  for (const Ref<FoodLoader>& piece : World::FindAll<FoodLoader>()) {
    if (!piece->foodBlueprint || !piece->Enabled()) continue;
    const SceneObject& place = piece->Owner();
    // `place` refers to the placeholder's own object, so position, turn and scale are copied
    // before that object is destroyed.
    SceneObject& food = CreateFood(CreateFoodInstance(piece->foodBlueprint, true))->Owner();
    food.SetPosition(place.Position());
    food.SetRotation(place.Rotation());
    food.SetLocalScale(place.LocalScale());
    Destroy(&piece->Owner());
  }
}

void FoodManager::Tick() {
  // `Update` answers true once the flight is over, which drops the entry.
  std::erase_if(thrownFoods_, [](ThrownFood& food) { return food.Update(); });
  // The list is taken out before the loop, so an `Update` that queues more shrinking food can't
  // disturb the iteration. The unfinished ones are put back behind whatever was added meanwhile.
  std::vector<Rollmira::ScaleDownTrayFood> shrinking = std::move(scaleDownFoods_);
  scaleDownFoods_.clear();
  for (Rollmira::ScaleDownTrayFood& food : shrinking)
    if (!food.Update()) scaleDownFoods_.push_back(std::move(food));
  ReturnLostFood();
}

static bool IsOnScreen(const Food& food) {
  // Just the middle of the bounds is tested: food that sticks out of the picture still counts as
  // seen while its centre is inside 0 to 1.
  Vector3 at = TheGame().cameraManager->mainCamera->WorldToViewport(food.RendererBounds().center);
  // The machine's bowl is at the upper edge: a pile in it isn't lost.
  float top = TheGame().stationManager->IsAt(StationType::FoodShaping) ? 1.5f : 1;
  return at.x >= 0 && at.x <= 1 && at.y >= 0 && at.y <= top;
}

// What was flung out of sight is on the tray a moment later. What lies at another station stays there.
void FoodManager::ReturnLostFood() {
  constexpr float kPatience = 1;
  const StationManager& stations = *TheGame().stationManager;
  // During a move between stations the camera's view says nothing about what is lost, so no time
  // is counted then.
  if (!stations.station || stations.stationDragging.IsMovingTowardsTargetStation()) return;
  // A copy, because `PassFoodToTray` takes the food out of `sceneFoods`.
  std::vector<Ref<Food>> all = sceneFoods;
  for (const Ref<Food>& food : all) {
    bool isFree = !food->dragger && food->IsDraggable() && !food->IsLerpingGraphics();
    // `seenFrom` keeps the last station at which the food was visible. Food that has not yet been
    // visible at the present station therefore can't count as lost here.
    if (IsOnScreen(*food)) food->seenFrom = stations.Type();
    bool isLost = isFree && food->seenFrom == stations.Type() && !IsOnScreen(*food);
    // The time has to pass without a break: after 0.6 out of sight, one frame back on the screen
    // starts the count at 0 again.
    food->outOfBoundsTime = isLost ? food->outOfBoundsTime + Time::DeltaTime() : 0;
    if (food->outOfBoundsTime > kPatience) PassFoodToTray(*food, TrayPlateType::Temporal);
  }
}

// Food lies beside the restaurant's own objects, and goes with them.
template <class T>
static void EndWithoutEvents(const std::vector<Ref<T>>& foods) {
  for (const Ref<T>& food : foods) {
    if (!food) continue;
    // Cleared before `Destroy`, so that the body going away doesn't raise its destroy event during
    // the teardown.
    food->callDestroyEvent = false;
    Destroy(&food->Owner());
  }
}

void FoodManager::Unsetup() {
  EndWithoutEvents(sceneFoods);
  EndWithoutEvents(platingFoods);
  foodInstances_.clear();
}

// --- Making it

FoodManager::Instance FoodManager::CreateFoodInstance(const Ref<FoodBlueprint>& blueprint,
                                                      bool createTrashObjects) {
  Instance food = MakeAsset<FoodInstance>(blueprint);
  // Both numbers start out equal, so a new food is a cut group of its own until its group number
  // is changed.
  food->instanceID = food->cutPiecesGroupID = foodIDs_++;
  foodInstances_.push_back(food);
  if (!createTrashObjects) return food;
  food->CopyBlueprintsBody();
  // The trash pieces are made without trash of their own, so this goes one level deep. Each takes
  // its body at the size and turn of the food it belongs to, and gets a copy of the mesh, apart
  // from the one its kind keeps.
  for (const Ref<FoodBlueprint>& kind : blueprint->TrashBlueprints) {
    Instance piece = CreateFoodInstance(kind);
    const FoodBlueprint::Body& body = kind->GetBody(blueprint->displaySize, blueprint->displayTurn);
    piece->displayMesh = body.mesh->Copy();
    piece->whole = body.whole;
    piece->hullPaths = body.hull;
    piece->cutsBeforeDisappear = kind->InnerTrash ? 1 : 0;
    food->AttachFood(*piece);
    // Comes after `AttachFood`, so that the place given by the blueprint is the one that stays.
    piece->objectToRootLocalMatrix = blueprint->PlaceOf(*kind);
  }
  return food;
}

FoodManager::Instance FoodManager::CreateFoodInstance(const FoodInstance& base) {
  Instance food = CreateFoodInstance(base.blueprint);
  food->CopyStateFrom(base);
  // Set after the copying, so that a piece of fresh food doesn't count as fresh itself.
  food->isFreshFromBox = false;
  return food;
}

Ref<Food> FoodManager::CreateFood(const Instance& instance) {
  Ref<Food> food = Instantiate(foodPrefab)->Get<Food>();
  // The links are in place before `SetFoodInstance`, and the body is in `sceneFoods` before the
  // limits are checked, so it counts towards them. Being last in the list, it is not the one that
  // `ReturnOneToTray` picks.
  instance->foodGameObject = food;
  instance->transform = &food->Owner();
  food->SetFoodInstance(instance);
  sceneFoods.push_back(food);
  if (const Ref<Station>& station = TheGame().stationManager->station) {
    SetPhysicsOf(*food);
    station->OnFoodCreate(*food);
  }
  LimitSceneFood();
  return food;
}

void FoodManager::CountArea() {
  // Summed anew instead of adjusted, so it fits the list whatever was added or removed before.
  foodAreaCoverage = 0;
  for (const Ref<Food>& food : sceneFoods) foodAreaCoverage += food->polygonArea;
}

// The surplus goes to a plate of its own on the tray; never what is being made right now.
void FoodManager::LimitSceneFood() {
  CountArea();
  const Ref<Station>& station = TheGame().stationManager->station;
  if (!station) return;
  // The station's limit is a share of the full screen's coverage: with 20 for the screen and a
  // limit of 0.5, anything above 10 is too much. A limit of 0 or less switches that check off.
  // Each check sends off one piece at most, and the count is read after the area check has done
  // its work.
  float most = TheGame().limitsHub->fullScreenAreaCoverage * station->sceneFoodAreaLimit;
  if (station->sceneFoodAreaLimit > 0 && foodAreaCoverage > most) ReturnOneToTray();
  if (station->sceneFoodCountLimit > 0 && static_cast<int>(sceneFoods.size()) > station->sceneFoodCountLimit)
    ReturnOneToTray();
}

void FoodManager::ReturnOneToTray() {
  // Takes the first in the list that wasn't touched in this frame, isn't held and isn't the
  // newest. If there is none, the station stays over its limit for now.
  for (const Ref<Food>& food : sceneFoods) {
    if (food->foodInstance->lastInteractionTime == Game::time || food->dragger || food == sceneFoods.back())
      continue;
    PassFoodToTray(*food, TrayPlateType::Temporal);
    // The loop must end here, since passing the food on has changed the list it runs over.
    return;
  }
}

Ref<TrayFood> FoodManager::CreateTrayFood(const Instance& instance) {
  // An instance has one tray body at a time. The old one goes first, because destroying it clears
  // `trayFood`, which would wipe out the new link if done later.
  if (instance->trayFood) DestroyTrayFood(instance->trayFood);
  Tracking::RegisterFoodTypeUsage(instance->blueprint->type);
  Ref<TrayFood> food = Instantiate(trayFoodPrefab, &*TheGame().trayManager->trayPlatesGroup)->Get<TrayFood>();
  instance->transform = &food->Owner();
  instance->trayFood = food;
  food->SetFoodInstance(instance);
  trayFoods.push_back(food);
  return food;
}

Ref<PlatingFood> FoodManager::CreatePlatingFood(const Instance& instance, bool wasTapInTray) {
  if (instance->platingFood) DestroyPlatingFood(instance->platingFood);
  Ref<PlatingFood> food = Instantiate(platingFoodPrefab)->Get<PlatingFood>();
  instance->transform = &food->Owner();
  instance->platingFood = food;
  // Set before `SetFoodInstance`, so it is already known while the body takes on its food.
  food->createdOnTrayTap = wasTapInTray;
  food->SetFoodInstance(instance);
  platingFoods.push_back(food);
  return food;
}

// --- Destroying it

void FoodManager::DestroyFoodInstance(Instance food) {
  // An instance that is no longer listed is ignored, so a second call for the same food does
  // nothing. `food` is held by value, which keeps it alive until the end of this method.
  if (!food || std::find(foodInstances_.begin(), foodInstances_.end(), food) == foodInstances_.end()) return;
  DestroyFood(food->foodGameObject);
  DestroyTrayFood(food->trayFood);
  DestroyPlatingFood(food->platingFood);
  // A copy, because each piece detaches itself from its root while it is destroyed.
  FoodInstance::List pieces = food->GetAttachedFoodInstances();
  for (const Instance& piece : pieces) DestroyFoodInstance(piece);
  if (!food->IsRoot()) food->Root().DettachFood(*food);
  std::erase(foodInstances_, food);
}

static void ForgetTransform(FoodInstance& food, const SceneObject& place) {
  // Another body may have taken over already: on the way to the tray the tray body is made before
  // the scene body goes, and its transform must survive that.
  if (food.transform == &place) food.transform = nullptr;
}

void FoodManager::DestroyFood(Ref<Food> body) {
  if (!body) return;
  // `body` is a reference of its own, since callers pass the instance's `foodGameObject`, which is
  // cleared below. The instance lives on without this body.
  body->callDestroyEvent = false;
  if (body->dragger) body->dragger->ReleaseFood(false);
  Instance food = body->foodInstance;
  std::erase(sceneFoods, body);
  CountArea();
  body->OnRemoveFoodInstance();
  ForgetTransform(*food, body->Owner());
  food->foodGameObject = nullptr;
  Destroy(&body->Owner());
}

void FoodManager::DestroyTrayFood(Ref<TrayFood> trayFood) {
  if (!trayFood) return;
  if (trayFood->dragger) trayFood->dragger->ReleaseFood(false);
  Instance food = trayFood->foodInstance;
  ForgetTransform(*food, trayFood->Owner());
  if (trayFood->trayPlate) trayFood->trayPlate->RemoveFood(*food);
  food->trayFood = nullptr;
  std::erase(trayFoods, trayFood);
  Destroy(&trayFood->Owner());
}

void FoodManager::DestroyPlatingFood(Ref<PlatingFood> platedFood) {
  if (!platedFood) return;
  platedFood->callDestroyEvent = false;
  if (platedFood->dragger) platedFood->dragger->ReleaseFood(false);
  Instance food = platedFood->foodInstance;
  platedFood->OnRemoveFoodInstance();
  std::erase(platingFoods, platedFood);
  ForgetTransform(*food, platedFood->Owner());
  food->platingFood = nullptr;
  // What lies on it goes on by itself.
  std::vector<SceneObject*> children = platedFood->Owner().Children();
  // Done before `Destroy`, so that these no longer hang on the object that goes. Children without
  // a `PlatingFood` stay on it.
  for (SceneObject* child : children)
    if (child->Get<PlatingFood>()) child->SetParent(platedFood->Owner().Parent());
  Destroy(&platedFood->Owner());
}

void FoodManager::ThrowAwayFood(const Instance& food, const Vector3& direction, bool animate) {
  // Food that is shown on the tray alone shrinks there instead of flying.
  if (food->trayFood && !food->foodGameObject) return ScaleDownTrayFood(*food->trayFood, animate);
  FoodInstance::List pieces = food->GetAttachedFoodInstances();
  pieces.push_back(food);
  for (const Instance& piece : pieces) {
    // Brings the piece's matrices up to date while its body still exists; the flight starts from
    // them.
    piece->FetchTRS();
    if (animate && piece->displayMesh) thrownFoods_.emplace_back(*piece, direction);
  }
  // Both are read before the destruction, which detaches the piece: after that `Root()` would be
  // the piece itself. What remains needs its physics updated without the lost part.
  bool wasAttached = !food->IsRoot();
  Ref<Food> rest = food->Root().foodGameObject;
  DestroyFoodInstance(food);
  if (wasAttached && rest) rest->UpdatePhysics();
}

void FoodManager::ScaleDownTrayFood(TrayFood& trayFood, bool animate) {
  if (animate && trayFood.meshRenderer->Enabled())
    scaleDownFoods_.emplace_back(trayFood, *TheGame().trayManager->fakeTransform);
  else
    DestroyFoodInstance(trayFood.foodInstance);
}

void FoodManager::LimitFoodCuts(int cutGroupID) {
  std::vector<Instance> group;
  // Attached pieces don't count, just those that are food by themselves.
  for (const Instance& food : foodInstances_)
    if (food->IsRoot() && food->cutPiecesGroupID == cutGroupID) group.push_back(food);
  if (static_cast<int>(group.size()) <= TheGame().limitsHub->maxCutsPerFood) return;
  Instance smallest;
  for (const Instance& food : group) {
    // A piece on the tray goes first, whatever its size; otherwise the smallest at the station
    // that wasn't touched in this frame. One goes per call: with nine pieces and a limit of eight,
    // eight remain.
    if (food->trayFood) return ScaleDownTrayFood(*food->trayFood, TheGame().trayManager->IsOpen());
    if (!food->foodGameObject || food->lastInteractionTime == Game::time) continue;
    if (!smallest || food->foodGameObject->polygonArea < smallest->foodGameObject->polygonArea)
      smallest = food;
  }
  if (smallest) ThrowAwayFood(smallest, {Utils::RandomSign() * Random::Range(0.2f, 0.3f), 1, 0});
}

// --- Where it is

FoodManager::Instance FoodManager::TouchToFoodInstance(STTouch& touch) {
  // The tray is asked first and may use up the touch; the station can then intercept it before
  // food is looked for. At the presentation the plating tool does the search, elsewhere the
  // physics proxy.
  if (Instance food = TheGame().trayManager->TouchToFoodInstance(touch)) return food;
  const Ref<Station>& station = TheGame().stationManager->station;
  if (touch.Used || !station || station->InterceptTouch(touch)) return nullptr;
  if (station->type == StationType::PlatePresentation)
    return TheGame().toolManager->Get<PlatingTool>(ToolType::Plating)->TouchToFood(touch);
  Ref<Food> food = TouchToFood(touch);
  return food ? food->foodInstance : Instance();
}

Ref<Food> FoodManager::TouchToFood(const STTouch& touch) const {
  return physics_.TouchToFood(touch, grabbingRadius);
}

Ref<Food> FoodManager::GetFood(const Collider2D* collider) const {
  for (const Ref<Food>& food : sceneFoods)
    if (food->polygonCollider.Get() == collider) return food;
  return nullptr;
}

Ref<Food> FoodManager::Raycast(Vector2 from, Vector2 way, float distance) const {
  RaycastHit2D hit = Physics2D::Raycast(from, way, distance, {.layers = Layer::Mask(Layer::kFood)});
  // Just the first hit counts: a piece that can't be dragged hides a draggable one behind it.
  Ref<Food> food = hit ? GetFood(hit.collider.Get()) : Ref<Food>();
  return food && food->IsDraggable() ? food : Ref<Food>();
}

std::vector<Ref<Food>> FoodManager::OverlapBoxToFood(Vector2 point, Vector2 size) const {
  return physics_.OverlapBoxToFood(point, size);
}

Ref<Food> FoodManager::GetLastInteractedFood() const {
  // Among equal times the one earlier in the list wins, and an empty list gives none.
  auto last = std::max_element(sceneFoods.begin(), sceneFoods.end(), [](const auto& a, const auto& b) {
    return a->GetLastInteractionTime() < b->GetLastInteractionTime();
  });
  return last == sceneFoods.end() ? Ref<Food>() : *last;
}

Ref<Food> FoodManager::GetOldestInteractedFood() const {
  // Goes by the longest active time, not by the time of the last touch.
  auto oldest = std::max_element(sceneFoods.begin(), sceneFoods.end(), [](const auto& a, const auto& b) {
    return a->GetActiveTime() < b->GetActiveTime();
  });
  return oldest == sceneFoods.end() ? Ref<Food>() : *oldest;
}

void FoodManager::SetPhysicsConfiguration(const Station& station) {
  physics_.SetPhysicsPlane(station.physicsPlaneTransform->Forward(),
                           station.physicsPlaneTransform->Position(), station.depthFakePhysicsEnabled);
  physics_.SetGravity(station.gravity);
  physics_.SetPhysicsParameters(station.linearDrag, station.angularDrag);
}

void FoodManager::SetPhysicsOf(Food& food) const { physics_.SetFoodParamaters(food); }

const FoodBehaviourSettings& FoodManager::BehaviourOf(const FoodInstance& food) {
  const FoodBehaviourSettings& own = food.blueprint->foodBehaviourSettings;
  // Settings are taken whole, not mixed: a kind without a `collisionEffect` gets all of the
  // defaults, even if it sets other values.
  return own.collisionEffect ? own : TheGame().foodManager->defaultFoodBehaviour;
}

// --- How it is drawn

Ref<Material> FoodManager::GetMaterial(const FoodInstance& food, MaterialType type) {
  const Ref<Toolkit::FoodMesh>& look = food.Look();
  if (!look) return nullptr;
  // The type picks one of the caches. Pieces of one look share the material, so what differs from
  // piece to piece belongs in the property block.
  return TheGame().foodManager->materials_[static_cast<size_t>(type)].Get(look).material;
}

FoodManager::Materials::Entry& FoodManager::Materials::Get(const Ref<Toolkit::FoodMesh>& look) {
  auto known = all.find(look.Get());
  // The key is a bare address, which a new look may get after an old one is gone. The watch tells
  // whether the entry still belongs to this very look.
  if (known != all.end() && known->second.look.Target() == look.Get()) return known->second;
  // Rolls and shapes bring looks of their own, which go with them.
  std::erase_if(all, [](const auto& one) { return !one.second.look.Target(); });
  Entry& entry = all[look.Get()];
  entry.look = Watch(look->GetLife());
  entry.material = look->MakeMaterial();
  entry.material->SetShader(Shader::Find("Restaurant Food"));
  return entry;
}

void FoodManager::ReleaseMemory() {
  // Compares addresses without following them, so entries of looks that are already gone can be
  // tested too.
  auto isUsed = [this](const Toolkit::FoodMesh* look) {
    return std::ranges::any_of(foodInstances_, [=](const Instance& food) { return food->Look() == look; });
  };
  for (Materials& materials : materials_)
    std::erase_if(materials.all, [&](const auto& one) { return !isUsed(one.first); });
}

// --- What flies off

std::vector<Ref<Mesh>> FoodManager::GetParticleBitMeshes(const FoodInstance& food) {
  if (!food.blueprint->particleBits.empty()) return food.blueprint->particleBits;
  if (!food.Look()) return {};
  // Bits are kept in the first cache whatever material is in use, so each look is cut once for as
  // long as its entry lasts.
  Ref<Mesh>& bit = materials_[0].Get(food.Look()).bit;
  if (!bit) bit = CutBit(*food.Look());
  return {bit};
}

void FoodManager::SpawnFoodParticlesAt(const FoodInstance& food, EffectType type, const Vector3& position,
                                       const Quaternion& rotation, int count) {
  std::vector<Ref<Mesh>> bits = GetParticleBitMeshes(food);
  const Ref<ParticleSystem>& system =
      TheGame().particleEffectsManager->GetParticleFx(type).GetParticleSystem();
  if (bits.empty() || !system) return;
  // The particle system is shared by all food with this effect, so meshes, material and block are
  // set again before each burst.
  system->look.meshes = std::move(bits);
  system->SetSharedMaterial(GetMaterial(food));
  system->SetPropertyBlock(food.GetPropertyBlock());
  system->Owner().SetPosition(position);
  system->Owner().SetRotation(rotation);
  system->Emit(count);
}

}  // namespace Rollmira
