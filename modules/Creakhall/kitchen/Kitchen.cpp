#include "modules/Creakhall/kitchen/Kitchen.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/house/Game.h"
#include "modules/Creakhall/house/LevelManager.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

static constexpr float kFloor = -3.3f, kCeiling = 4.7f, kStep = 1 / 120.0f, kTapTime = 0.25f, kTapWay = 0.4f;
static constexpr float kWide = 4.95f;  // half of what a square screen shows

void KitchenPlay::Fields(FieldVisitor& f) {
  PaintedToy::Fields(f);
  f("m_Front", m_Front), f("m_BigMonster", m_BigMonster);
  f("m_ToyBox", m_ToyBox), f("m_ToyBoxLid", m_ToyBoxLid);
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
  for (VacuumStates direction : {VacuumStates::Suck, VacuumStates::Blow})
    vacuums_.push_back(std::make_unique<KitchenVacuum>(*floor_, m_BigMonster->belly, direction));
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &KitchenPlay::OnTouch}, STTouchPriority::MONSTER);
}

// Above the worktop, whatever the screen's shape.
Rect KitchenPlay::Seen() const {
  const float wide = kWide * ItsCamera().Aspect();
  return {-wide, kFloor, 2 * wide, kCeiling - kFloor};
}

void KitchenPlay::OnFrame() {
  const float seconds = std::min(Time::DeltaTime(), 0.1f);
  floor_->SetRoom(Seen());
  for (auto& [finger, grip] : grips_) grip.time += seconds;
  Step(seconds);
  nodes_->Tick(seconds, toyDispenser_->Toys());
  toyDispenser_->Tick(seconds);
  for (const auto& vacuum : vacuums_) vacuum->Tick(seconds);
  m_BigMonster->physics.suctionVacuumIsOn = vacuums_[0]->IsOn();
  m_BigMonster->physics.blowVacuumIsOn = vacuums_[1]->IsOn();
  floor_->Tick(seconds);
  Shake();
  ShowToyBox();
  Paint();
}

void KitchenPlay::Shake() {
  const float shaking = floor_->Shaking();
  if (shaking > shook_)
    Game::Instance()->currentRoom->cameraController->ScreenShake(0.4f * shaking, 100, 0.12f * shaking);
  shook_ = shaking;
}

void KitchenPlay::ShowToyBox() {
  const Vector2 at = toyDispenser_->At();
  m_ToyBox->SetPosition({at.x, at.y, m_ToyBox->Position().z});
  m_ToyBoxLid->SetLocalEulerAngles({0, 0, toyDispenser_->LidAngle()});
}

void KitchenPlay::Step(float seconds) {
  for (unspent_ += seconds; unspent_ >= kStep; unspent_ -= kStep) {
    B2D::Step(floor_->World(), kStep);
    for (KitchenThing* thing : floor_->Things()) thing->AfterStep(kStep);
  }
}

// --- Fingers

void KitchenPlay::OnTouch(const Toolkit::TouchList& touches) {
  for (STTouch* touch : touches) {
    const Ray ray = touch->ToRay();
    const Vector2 at = ray.At(-ray.origin.z / ray.direction.z).XY();
    if (touch->State == STTouchState::Press && !touch->Used && !m_BigMonster->IsVisible())
      touch->Used = Press(touch->Index, at);
    if (grips_.contains(touch->Index)) Hold(*touch, at);
  }
}

void KitchenPlay::Hold(const STTouch& touch, Vector2 at) {
  nodes_->Listen();
  for (const auto& node : nodes_->Nodes()) node->LookAt(at, Random::Range(0.8f, 2.0f));
  const Grip grip = grips_[touch.Index];
  grip.thing->OnMove(touch.Index, at);
  if (!touch.Ended()) return;
  grip.thing->OnLift(touch.Index, grip.time < kTapTime && Distance(at, grip.from) < kTapWay);
  grips_.erase(touch.Index);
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
  return nearest;
}

bool KitchenPlay::Press(int finger, Vector2 at) {
  if (LevelManager::Instance()->IsTransitioning()) return false;
  Touchable* thing = NearestTo(at);
  if (!thing) return false;
  grips_[finger] = {thing, at};
  thing->OnPress(finger, at);
  return true;
}

// --- What is seen

void KitchenPlay::PaintShadow(Pictures::FlatPainter& painter, const KitchenThing& thing) const {
  const float height = thing.At().y - kFloor, size = thing.Radius() * std::max(0.3f, 1.15f - height * 0.12f);
  painter.Disc({thing.At().x, kFloor - 0.04f}, {size, size * 0.13f}, {0.1f, 0.07f, 0.22f, 0.3f});
}

void KitchenPlay::Paint() {
  Mesh& front = EmptyMesh(*m_Front);
  Pictures::FlatPainter painter(front);
  for (const KitchenThing* thing : floor_->Things())
    if (thing->IsThere()) PaintShadow(painter, *thing);
  for (const auto& toy : toyDispenser_->Toys()) toy->Paint(painter);
  nodes_->Paint(painter);
  for (const auto& vacuum : vacuums_) vacuum->Paint(painter);
  floor_->Paint(painter);
  Show(front);
}

}  // namespace Creakhall
