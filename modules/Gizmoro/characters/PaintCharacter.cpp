/*
 * Steers an aim over the tops of the columns, turns the gun after it, and shoots there on a press.
 * Each active frame moves the aim, corrects it in PlaceAim, and only then sets yaw, pitch and the
 * follow object from the result. ButtonPressed takes the aim as the last frame left it.
 */
#include "modules/Gizmoro/characters/PaintCharacter.h"

#include <algorithm>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/particles/ParticleSystem.h"
#include "framework/play/navigation/SceneObjectUtil.h"
#include "modules/Gizmoro/effects/PaintManShot.h"
#include "modules/Gizmoro/map/World.h"
#include "modules/Gizmoro/sounds/Sounds.h"

using namespace engine;

namespace Gizmoro {

void PaintCharacter::Fields(FieldVisitor& f) {
  Character::Fields(f);
  f("rotationX", rotationX), f("rotationY", rotationY), f("aim", aim), f("muzzle", muzzle);
  f("shotParticleSystem", shotParticleSystem);
}

void PaintCharacter::OnStart() {
  Character::OnStart();
  followObject_ = MirelNavigation::SceneObjectUtil::CreateGameObject("PaintTarget");
  // It starts at the aim, so that the height that OnFrame eases does not come from somewhere else.
  followObject_->SetPosition(aim->Position());
  aim->SetActive(IsActiveCharacter());
}
void PaintCharacter::willBecomeActive() {
  Character::willBecomeActive();
  aim->SetActive(true);
}
void PaintCharacter::willDeactivateCharacter() {
  Character::willDeactivateCharacter();
  aim->SetActive(false);
}

void PaintCharacter::OnFrame() {
  float seconds = Time::DeltaTime();
  if (!IsActiveCharacter()) {
    rotationX->SetLocalRotation(Lerp(rotationX->LocalRotation(), Quaternion(), 10 * seconds));
    return;
  }
  EaseDrive();
  aim->SetPosition(aim->Position() + CameraRelative(ballRotationSpeed) * seconds);
  PlaceAim();
  Vector3 target = aim->Position(), eye = rotationY->Position();
  rotationY->SetRotation(Quaternion::LookRotation({target.x - eye.x, 0, target.z - eye.z}));
  Vector3 points[3];
  PaintManShot::Arc(muzzle->Position(), target, points);
  // The barrel points at an early spot on the shot's curve, not at the target. Only the pitch is
  // taken, as rotationY has already done the yaw.
  Vector3 start = PaintManShot::CatmullRomStep(points, 0.1f) - rotationX->Position();
  rotationX->SetLocalEulerAngles({Quaternion::LookRotation(start).EulerAngles().x, 0, 0});
  float height = Lerp(followObject_->Position().y, target.y, 2 * seconds);
  followObject_->SetPosition({target.x, height, target.z});
}

// On top of the column under it, and not on the machine itself.
void PaintCharacter::PlaceAim() {
  constexpr float kNearest = 1.3f;
  Vector3 at = aim->Position(), way = at - Place();
  way.y = 0;
  // An aim 0.5 away is pushed out to 1.3. Right on the machine there is no direction to keep, so
  // forward serves.
  if (way.Length() < kNearest)
    at = Place() + (way.Length() > 0.01f ? way.Normalized() : DirectionVector(forward)) * kNearest;
  at = {std::clamp(at.x, -29.f, 30.f), 0, std::clamp(at.z, -29.f, 30.f)};
  // Looked up last, for the column under the final x and z.
  at.y = static_cast<float>(Blocks().blockHeightForPosition(at));
  aim->SetPosition(at);
}

void PaintCharacter::ButtonPressed(bool pressed) {
  if (!pressed) return;
  const int color = World::Instance()->CurrentColor();
  shotParticleSystem->main.startColor = World::Instance()->colorForBlockType(color);
  shotParticleSystem->Play();
  PaintManShot::StartShot(color, muzzle->Position(), aim->Position());
  Play("Shoot");
  AudioManager::PlayAny("paintShot", 2);
}

}  // namespace Gizmoro
