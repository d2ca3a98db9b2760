/*
 * Keeps a shadow picture under a piece of food and lets it slide away when the food goes to the
 * tray. OnLateFrame decides whether the shadow shows, and UnderPlated or UnderLoose finds its
 * place and strength; LieBelow then draws the food's outline, LieFlat a soft patch. Both set the
 * picture's full scale, which is afterwards multiplied by how far the shadow has grown. GoToTray
 * hands the picture to a LeavingShadow, which moves, fades and destroys it.
 */
#include "modules/Rollmira/effects/FoodShadow.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/physics2d/Physics2D.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/effects/SoftOutline.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Layer.h"
#include "modules/Rollmira/plating/FoodGrid.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/shaping/Extruder.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tray/TrayManager.h"

using namespace engine;

namespace Rollmira {

void FoodShadow::LieFlat(const Vector3& place, float width, float depth, float strength) {
  if (outlined_) picture->SetSprite(patch_);
  outlined_ = nullptr;
  SceneObject& object = picture->Owner();
  object.SetPosition(place);
  object.SetEulerAngles({90, 0, 0});
  Vector3 parent = object.Parent()->LossyScale();
  // Dividing by the parent's scale gives world sizes: a width of 0.12 below a parent scaled by 2
  // becomes 0.06. Lying flat, the picture's y runs along the world's z, hence depth and parent.z.
  object.SetLocalScale({width / parent.x, depth / parent.z, 1});
  picture->SetColor(Color::White().WithAlpha(strength));
}

// On a plane that is turned so.
void FoodShadow::LieBelow(const SceneFood& food, const Vector3& place, const Quaternion& rotation,
                          float strength) {
  constexpr float kSeen = 6;  // degrees
  const Ref<Mesh>& mesh = food.foodInstance->displayMesh;
  Quaternion turn = rotation.Inverse() * food.Graphics().Rotation();
  // The picture still shows the patch here, so this is the moment to keep it for LieFlat.
  if (!outlined_) patch_ = picture->GetSprite();
  // Compares with the turn of the last outline, not of the last frame, so small turns add up: at 2
  // degrees a frame, the fourth frame (8 degrees) brings a new outline.
  if (outlined_ != mesh || Angle(turn, turn_) > kSeen) {
    picture->SetSprite(SoftOutline(*mesh, turn));
    outlined_ = mesh;
    turn_ = turn;
  }
  SceneObject& object = picture->Owner();
  object.SetPosition(place);
  object.SetRotation(rotation);
  float size = food.Graphics().LossyScale().x / object.Parent()->LossyScale().x;
  object.SetLocalScale({size, size, 1});
  picture->SetColor(Color::White().WithAlpha(strength));
}

// The tray shows it as long as it flies.
static bool ComesFromTray(const SceneFood& food) { return static_cast<bool>(food.foodInstance->trayFood); }

void FoodShadow::UnderPlated(const PlatingFood& food) {
  Bounds box = food.RendererBounds();
  Vector3 place = food.Graphics().Position();
  // The box of a piece that leans reaches below the plate.
  const FoodGridCell* cell = food.GetGridCell();
  place.y = (cell ? std::max(box.Min().y, cell->Position().y) : box.Min().y) + 0.008f;
  if (cell && ComesFromTray(food)) {  // it waits where that will lie
    place = food.RestPose().Point({});
    place.y = cell->Position().y + 0.008f;
  }
  // What is as wide as the food that carries it would throw its shadow into the air.
  const Ref<PlatingFood>& below = food.stackedOntoFood;
  // Over food 0.5 wide, only a piece narrower than 0.3 gets a visible shadow.
  bool hasRoom = !below || box.Size().x < 0.6f * below->RendererBounds().Size().x;
  // Follows the food about the upright axis, so merely turning it on the plate leaves the turn in
  // LieBelow unchanged and needs no new outline.
  Quaternion flat = Quaternion::Euler(0, food.Owner().EulerAngles().y, 0) * Quaternion::Euler(90, 0, 0);
  LieBelow(food, place, flat, hasRoom ? 0.7f : 0);
}

void FoodShadow::UnderLoose(const SceneFood& food) {
  const Station& station = *TheGame().stationManager->station;
  Bounds box = food.RendererBounds();
  float plane = station.physicsPlaneTransform->Position().z;
  if (station.IsFlipped()) {
    // Seen from above. A lifted piece throws it farther away.
    float lift = food.dragger ? 0.06f : 0.015f, deep = 0.08f;
    if (station.type == StationType::HotPlate) deep = 0.02f;
    if (station.type == StationType::RollMat) deep = -0.03f;  // on the sheets
    Vector3 place = food.Graphics().Position();
    return LieBelow(food, {place.x + lift, place.y - lift, plane + deep}, food.Owner().Rotation(), 0.7f);
  }
  RaycastHit2D hit = Physics2D::Raycast(box.center.XY(), {0, -1}, 3, {.layers = Layer::Mask(Layer::kFloor)});
  // The machine's bowl is made of glass.
  bool isOnGlass = hit && hit.collider->Get<ShapeMachineCollisionDetector>();
  // No floor within 3 units, or glass, counts as a gap of 3, which makes the strength 0. Otherwise
  // a gap of 0.2 gives 0.5, and from 0.7 on nothing is seen.
  float above = hit && !isOnGlass ? box.Min().y - hit.point.y : 3;
  LieFlat({box.center.x, hit ? hit.point.y + 0.006f : 0, plane}, box.Size().x * 1.2f,
          box.Size().z * 1.6f + 0.08f, Clamp01(0.7f - above));
}

void FoodShadow::OnLateFrame() {
  constexpr float kGrows = 0.2f;
  if (!Game::Instance()) return;
  Ref<SceneFood> food = Get<SceneFood>();
  const Ref<Station>& station = TheGame().stationManager->station;
  bool shows = food->foodInstance && station && (food->meshRenderer->Enabled() || ComesFromTray(*food));
  if (Ref<Food> loose = food.As<Food>()) shows = shows && loose->IsDraggable();  // not inside a machine
  Ref<PlatingFood> plated = food.As<PlatingFood>();
  if (plated) shows = shows && plated->HasParent();
  if (shows && plated)
    UnderPlated(*plated);
  else if (shows)
    UnderLoose(*food);
  // Must be read after the full scale has been set and before it is multiplied below. While the
  // shadow doesn't show, the last value stays, so it shrinks from there.
  if (shows) size_ = picture->Owner().LocalScale();
  grown_ = MoveTowards(grown_, shows ? 1 : 0, Time::DeltaTime() / kGrows);
  picture->SetEnabled(grown_ > 0);
  picture->Owner().SetLocalScale(size_ * grown_);
}

// --- To the tray

void FoodShadow::GoToTray() {
  const Ref<TrayFood>& trayFood = Get<SceneFood>()->foodInstance->trayFood;
  if (!trayFood || !picture->Enabled() || !TheGame().stationManager->station) return;
  Vector3 place =
      trayFood->trayPlate ? trayFood->trayPlate->Owner().Position() : trayFood->Owner().Position();
  SceneObject& object = picture->Owner();
  // Cut loose from the food, so that it can move by itself.
  object.SetParent(nullptr);
  object.Add<LeavingShadow>()->Start(
      TheGame().trayManager->TrayPosToScenePos(place, trayFood->Owner().Layer()));
}

void LeavingShadow::Start(const Vector3& target) {
  start_ = Owner().Position();
  target_ = target;
  strength_ = Get<SpriteRenderer>()->GetColor().a;
}

void LeavingShadow::OnFrame() {
  constexpr float kSeconds = 0.3f;
  time_ += Time::DeltaTime() / kSeconds;
  Owner().SetPosition(Lerp(start_, Vector3(target_.XY(), start_.z), time_));
  // Fades from the strength it had at the start: 0.7 is down to 0.35 after 0.15 seconds.
  Get<SpriteRenderer>()->SetColor(Color::White().WithAlpha(strength_ * (1 - Clamp01(time_))));
  if (time_ >= 1) Destroy(&Owner());
}

}  // namespace Rollmira
