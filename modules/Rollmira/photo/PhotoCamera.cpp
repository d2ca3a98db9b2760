#include "modules/Rollmira/photo/PhotoCamera.h"

#include <algorithm>
#include <cmath>

#include "modules/Rollmira/game/Utils.h"

using namespace engine;

namespace Rollmira {

void DynamicPhotoCamera::Fields(FieldVisitor& f) {
  PhotoCamera::Fields(f);
  f("lookAtBoundsCenter", lookAtBoundsCenter), f("moveBackOnOutsideFraming", moveBackOnOutsideFraming);
  f("moveBackAmount", moveBackAmount), f("maxMoveBackAmount", maxMoveBackAmount);
}

void DynamicPhotoCamera::SetCameraFraming(const Bounds& renderBounds) {
  constexpr float kWide = 0.5f, kHigh = 0.8f;  // shares of the picture that are still small
  SceneObject& stand = Owner();
  if (moveBackOnOutsideFraming) stand.SetLocalPosition(initPosition_);
  if (lookAtBoundsCenter) stand.SetRotation(Quaternion::LookRotation(renderBounds.center - stand.Position()));
  if (!moveBackOnOutsideFraming) return;
  Vector3 one = GetCamera()->WorldToViewport(renderBounds.Max()),
          other = GetCamera()->WorldToViewport(renderBounds.Min());
  float wide = std::abs(one.x - other.x), high = std::abs(one.y - other.y);
  if (wide <= kWide) wide = 0;
  float back = std::min(high > kHigh ? high + wide : wide, maxMoveBackAmount);
  stand.SetPosition(stand.Position() - stand.Forward() * (moveBackAmount * back));
}

void BackdropImage::Fields(FieldVisitor& f) {
  f("backdropTextures", backdropTextures), f("picture", picture), f("followTransform", followTransform);
  f("followDepthOffset", followDepthOffset);
}

void BackdropImage::OnCreate() {
  Utils::ShuffleArray(backdropTextures);
  picture->SetSprite(backdropTextures.front());
  Enable(false);
}

void BackdropImage::NextBackdrop() {
  currentBackdropIndex_ = (currentBackdropIndex_ + 1) % backdropTextures.size();
  picture->SetSprite(backdropTextures[currentBackdropIndex_]);
}

void BackdropImage::UpdateTransform() {
  Owner().SetPosition(followTransform->Position() + followTransform->Forward() * followDepthOffset);
  Owner().SetRotation(followTransform->Rotation());
}

}  // namespace Rollmira
