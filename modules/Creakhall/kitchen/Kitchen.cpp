#include "modules/Creakhall/kitchen/Kitchen.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "engine/ui/EventSystem.h"
#include "modules/Creakhall/house/LevelManager.h"

using namespace engine;

namespace Creakhall {

static constexpr float kFloor = -3.3f, kStep = 1 / 120.0f, kTapTime = 0.25f, kTapWay = 0.4f;

void KitchenPlay::Fields(FieldVisitor& f) {
  PaintedToy::Fields(f);
  f("m_Back", m_Back), f("m_Front", m_Front);
}

void KitchenPlay::OnStart() {
  floor_ = std::make_unique<KitchenFloor>(KitchenFloor::Sounds(
      [this](KitchenSound sound, float pitch) { PlaySound(static_cast<size_t>(sound), pitch); }));
  floor_->SetRoom(Seen());
  nodes_ = std::make_unique<KitchenNodeMonsterManager>(*floor_);
  using enum NodeShapeEnum;
  using enum NodePersonality;
  static constexpr struct {
    KitchenNodeMonster::Looks looks;
    Vector2 at;
  } blobs[] = {{{Sphere, SuperHappy, {1, 0.42f, 0.66f, 1}, 2, 2}, {-1.6f, -2.4f}},
               {{Sphere, Normal, {0.25f, 0.78f, 0.86f, 1}, 1, 0}, {0.4f, -2.4f}},
               {{Heavy, Sleepy, {0.55f, 0.45f, 0.85f, 1}, 2, 2}, {4.3f, -2.4f}},
               {{Sphere, Sad, {0.61f, 0.77f, 0.24f, 1}, 3, 1}, {2.2f, 0.5f}},
               {{Light, Thoughtful, {1, 0.78f, 0.27f, 1}, 2, 1}, {-3, 1.5f}},
               {{Sphere, Normal, {1, 0.49f, 0.42f, 1}, 2, 3}, {-4.4f, -2.4f}}};
  for (const auto& blob : blobs) nodes_->Add(blob.looks, blob.at);
  toyDispenser_ = std::make_unique<KitchenToyDispenser>(*floor_);
  for (float x : {-6.2f, -3.1f, 0.0f, 3.1f, 6.2f})
    drawers_.push_back(std::make_unique<KitchenDrawer>(*floor_, *toyDispenser_, Vector2(x, kFloor - 1.08f)));
  bigMonster_ = std::make_unique<KitchenBigMonster>(*floor_);
  for (VacuumStates direction : {VacuumStates::Suck, VacuumStates::Blow})
    vacuums_.push_back(std::make_unique<KitchenVacuum>(*floor_, *bigMonster_, direction));
}

// Above the worktop, whatever the screen's shape.
Rect KitchenPlay::Seen() const {
  const Camera& camera = ItsCamera();
  const float high = camera.orthographicSize, wide = high * camera.Aspect();
  return {-wide, kFloor, 2 * wide, high - kFloor};
}

void KitchenPlay::OnFrame() {
  const float seconds = std::min(Time::DeltaTime(), 0.1f);
  floor_->SetRoom(Seen());
  FollowFingers(seconds);
  Step(seconds);
  nodes_->Tick(seconds, toyDispenser_->Toys());
  toyDispenser_->Tick(seconds);
  for (const auto& drawer : drawers_) drawer->Tick(seconds, finger_);
  bigMonster_->Tick(seconds, finger_);
  for (const auto& vacuum : vacuums_) vacuum->Tick(seconds);
  floor_->Tick(seconds);
  const float shake = floor_->Shaking();
  SceneObject& camera = ItsCamera().Owner();
  camera.SetLocalPosition(
      {0.1f * shake * std::sin(shake * 41), 0.14f * shake * std::sin(shake * 53), camera.LocalPosition().z});
  Paint();
}

void KitchenPlay::Step(float seconds) {
  for (unspent_ += seconds; unspent_ >= kStep; unspent_ -= kStep) {
    B2D::Step(floor_->World(), kStep);
    for (KitchenThing* thing : floor_->Things()) thing->AfterStep(kStep);
  }
}

// --- Fingers

void KitchenPlay::FollowFingers(float seconds) {
  Ref<EventSystem> buttons = World::FindFirst<EventSystem>();
  for (const Touch& touch : std::vector<Touch>(Input::Touches())) {
    const Vector2 at = finger_ = WorldAt(touch.position);
    if (touch.phase == TouchPhase::kBegan && !(buttons && buttons->IsPointerOverObject(touch.finger)))
      Press(touch.finger, at);
    nodes_->Listen();
    for (const auto& node : nodes_->Nodes()) node->LookAt(at, Random::Range(0.8f, 2.0f));
    auto grip = grips_.find(touch.finger);
    if (grip == grips_.end()) continue;
    grip->second.time += seconds;
    grip->second.thing->OnMove(touch.finger, at);
    if (touch.phase != TouchPhase::kEnded && touch.phase != TouchPhase::kCancelled) continue;
    const bool tapped = grip->second.time < kTapTime && Distance(at, grip->second.from) < kTapWay;
    grip->second.thing->OnLift(touch.finger, tapped);
    grips_.erase(grip);
  }
}

// What lies about comes before what stands behind it.
Touchable* KitchenPlay::NearestTo(Vector2 point) const {
  Touchable* nearest = nullptr;
  float distance = 0.4f;
  auto ask = [&](Touchable& thing) {
    if (const float away = thing.DistanceTo(point); away < distance) {
      nearest = &thing;
      distance = away;
    }
  };
  for (const auto& vacuum : vacuums_) ask(*vacuum);
  for (KitchenThing* thing : floor_->Things()) ask(*thing);
  if (nearest) return nearest;
  distance = 0.1f;
  ask(*toyDispenser_);
  ask(*bigMonster_);
  for (const auto& drawer : drawers_) ask(*drawer);
  return nearest;
}

void KitchenPlay::Press(int finger, Vector2 at) {
  if (LevelManager::Instance()->IsTransitioning()) return;
  Touchable* thing = NearestTo(at);
  if (!thing) return;
  grips_[finger] = {thing, at};
  thing->OnPress(finger, at);
}

// --- What is seen

void KitchenPlay::PaintShadow(Pictures::FlatPainter& painter, const KitchenThing& thing) const {
  const float height = thing.At().y - kFloor, size = thing.Radius() * std::max(0.3f, 1.15f - height * 0.12f);
  painter.Disc({thing.At().x, kFloor - 0.04f}, {size, size * 0.13f}, {0.1f, 0.07f, 0.22f, 0.3f});
}

void KitchenPlay::Paint() {
  Mesh &back = EmptyMesh(*m_Back), &front = EmptyMesh(*m_Front);
  Pictures::FlatPainter behind(back), painter(front);
  toyDispenser_->Paint(behind);
  bigMonster_->Paint(behind);
  for (const auto& drawer : drawers_) drawer->Paint(behind);
  for (const KitchenThing* thing : floor_->Things())
    if (thing->IsThere()) PaintShadow(painter, *thing);
  for (const auto& toy : toyDispenser_->Toys()) toy->Paint(painter);
  nodes_->Paint(painter);
  bigMonster_->PaintGlass(painter);
  for (const auto& vacuum : vacuums_) vacuum->Paint(painter);
  floor_->Paint(painter);
  Show(back);
  Show(front);
}

}  // namespace Creakhall
