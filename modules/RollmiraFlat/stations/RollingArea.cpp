/*
 * Stacks the layers on the mat and cuts their meshes to what is still flat. The rolling tool is
 * rolled back before food or a layer is added, so both land on open sheets. Each layer has its own
 * object and mesh, and its place in the list gives its height and drawing order.
 */
#include "modules/RollmiraFlat/stations/RollingArea.h"

#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/stations/RollingTool.h"
#include "modules/RollmiraFlat/tray/TrayManager.h"

using namespace engine;

namespace RollmiraFlat {

static constexpr size_t kMostLayers = 5;

void RollingArea::Fields(FieldVisitor& f) {
  Station::Fields(f);
  f("sheets", sheets), f("rollingTool", rollingTool);
}

bool RollingArea::GivesFood() const { return !rollingTool->IsRolling(); }

void RollingArea::ReceiveFood(Food& food, Vector2 at) {
  rollingTool->TriggerRollback();
  Station::ReceiveFood(food, at);
}

// A flick over food rolls it up.
bool RollingArea::OnQuickSwipe(Food& food, Vector2 from, Vector2 to) {
  // Needs a layer to roll and a swipe of at least 0.6. The food is laid down shifted back by the
  // swipe: at 1, after a swipe of 1 to the right, it goes to 0. It's then put there at once,
  // before the rolling starts.
  if (!HaveLayers() || Distance(from, to) < 0.6f) return false;
  ReceiveFood(food, food.Owner().Position().XY() - (to - from));
  food.Owner().SetPosition(FoodRoot().TransformPoint(food.Target()));
  rollingTool->RollBy(from, to);
  return true;
}

std::vector<Ref<RollLayerBlueprint>> RollingArea::GetRollLayers() const {
  std::vector<Ref<RollLayerBlueprint>> all;
  for (const Layer& layer : layers_) all.push_back(layer.blueprint);
  return all;
}

void RollingArea::GoingToAddLayer() {
  rollingTool->TriggerRollback();
  for (const Ref<Food>& food : GetFoods())
    if (food->Blueprint()->isRoll) Game::Instance()->trayManager->ThrowFood(*food);
}

void RollingArea::AddRollLayer(const Ref<RollLayerBlueprint>& blueprint) {
  GoingToAddLayer();
  // A sixth layer pushes out the lowest.
  if (layers_.size() >= kMostLayers) {
    Destroy(layers_.front().object);
    layers_.erase(layers_.begin());
  }
  Layer layer{blueprint, SceneObject::Create("Layer", &*sheets), MakeAsset<Mesh>()};
  Ref<MeshRenderer> renderer = layer.object->Add<MeshRenderer>();
  renderer->SetSharedMesh(layer.mesh);
  renderer->SetSharedMaterial(blueprint->foodBlueprint->GetMaterial());
  layers_.push_back(layer);
  // All are placed anew, as removing the lowest shifts every index: the third lies at 0.1 and is
  // drawn at kCounter + 6.
  for (size_t i = 0; i < layers_.size(); ++i) {
    layers_[i].object->SetLocalPosition({0, 0.05f * static_cast<float>(i)});
    layers_[i].object->Get<MeshRenderer>()->SetSortingOrder(Order::kCounter + 4 + static_cast<int>(i));
  }
  // Gives the new layer its shape; its mesh has not been filled until here.
  ShowAll();
  StartWave();
  Game::Play(Sound::Plop);
}

void RollingArea::ClearLayers() {
  for (const Layer& layer : layers_) Destroy(layer.object);
  layers_.clear();
}

void RollingArea::ShowBeside(Vector2 from, Vector2 to) {
  for (const Layer& layer : layers_) {
    const Sprite& picture = *layer.blueprint->foodBlueprint->picture;
    // Cuts from the whole outline each time, not from the last cut, so a line that moves back
    // uncovers the sheet again.
    FillMesh(*layer.mesh, picture, Cut(HullOf(picture), from, to).first, {});
  }
}

// The line runs to the right far below the sheets, so everything lies on its left.
void RollingArea::ShowAll() { ShowBeside({0, -9}, {1, -9}); }

// What lies there hops, one after the other.
void RollingArea::StartWave() {
  // The wave runs from right to left: no delay at the right edge, about half a second at the left.
  for (const Ref<Food>& food : GetFoods())
    CallAfter(0.12f * (kHalf - food->Target().x), [food] {
      // The food may be gone by the time the delayed call comes.
      if (food) food->Hop(0.35f);
    });
}

}  // namespace RollmiraFlat
