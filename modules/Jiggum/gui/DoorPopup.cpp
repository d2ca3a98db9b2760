#include "modules/Jiggum/gui/DoorPopup.h"

#include "engine/core/Time.h"
#include "modules/Jiggum/shell/Jellies.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

static constexpr float kDelay = 0.12f, kAbove = 2.6f, kDepth = -2;

void DoorPopup::Setup() {
  sphere_ = Sphere::BoundingSphereForGameObject(Owner());
  touchReceiver_ =
      std::make_shared<TouchReceiver>(GUI, TouchReceiver::TouchCondition(this, &DoorPopup::IsTouchedBy));
  button_ = std::make_unique<ButtonGesture>(touchReceiver_);
  Owner().SetLocalScale(0);
}

bool DoorPopup::IsTouchedBy(const TiTouch& touch) {
  return stands_ > kDelay && sphere_.Contains(Owner(), GUICamera::PointOf(touch));
}

const JellyObject* DoorPopup::DoorWithSomebody() {
  const JellyObject* door = nullptr;
  Jellies::Here().objects.VisitObjects([&](const JellyObject& object) {
    if (object.Is(JObjectType::Door) && Jellies::Here().IsCharacterIn(object.ColliderBounds()))
      door = &object;
  });
  return door;
}

void DoorPopup::LateTick() {
  const float seconds = Time::DeltaTime(), before = stands_;
  const JellyObject* door = DoorWithSomebody();
  if (door) door_ = door->GridPosition;
  stands_ = door && Jellies::Gui()->ShowsDoors() ? std::max(stands_, 0.0f) + seconds : -1;
  const bool isShown = stands_ > kDelay;
  if (isShown != before > kDelay) Hub::Play(isShown ? &Hub::DoorIconAppears : &Hub::DoorIconDisappears);
  const bool isPressed = button_->PullIsPressed();
  m_Active->SetActive(isPressed);
  m_Outline->SetActive(!isPressed);
  const float scale =
      Owner().LocalScale().x + ((isShown ? 1 : 0) - Owner().LocalScale().x) * Clamp01(seconds * 12);
  Owner().SetLocalScale(scale);
  const Vector2 at = GameCamera::Instance()->PositionToGuiCamera(CornerOf(door_) + Vector2(0.5f, kAbove));
  Owner().SetPosition({at.x, at.y, kDepth});
  if (isShown && button_->PullReleased()) Jellies::Instance()->GoThrough(*door);
}

}  // namespace Jiggum
