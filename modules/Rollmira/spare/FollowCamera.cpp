/*
 * Works in pixels to tie an object in one camera's view to a target in another's. OnCreate stores
 * the offset and the ratio of sizes between them; OnFrame applies both to what the target measures
 * now.
 */
#include "modules/Rollmira/spare/FollowCamera.h"

#include <cmath>

#include "modules/Rollmira/game/Utils.h"

using namespace engine;

namespace Rollmira {

// In pixels.
static Vector3 SizeOnScreen(const Renderer& renderer, const Camera& camera) {
  Bounds box = renderer.WorldBounds();
  Vector3 size = camera.WorldToScreen(box.Max()) - camera.WorldToScreen(box.Min());
  return {std::abs(size.x), std::abs(size.y), 0};
}

// A side without size gives 0 instead of a division by zero.
static Vector3 Ratio(const Vector3& a, const Vector3& b) {
  return {b.x > 0 ? a.x / b.x : 0, b.y > 0 ? a.y / b.y : 0, 0};
}

void FollowCamera::Fields(FieldVisitor& f) {
  f("baseCamera", baseCamera), f("targetCamera", targetCamera);
  f("baseRenderer", baseRenderer), f("targetRenderer", targetRenderer);
}

FollowCamera::Vector3 FollowCamera::TargetOnScreen() const {
  return targetCamera->WorldToScreen(targetRenderer->Owner().Position());
}

void FollowCamera::OnCreate() {
  originalPosition_ = Owner().Position();
  originalScale_ = Owner().LocalScale();
  offset_ = baseCamera->WorldToScreen(originalPosition_) - TargetOnScreen();
  scaleRatio_ = Ratio(SizeOnScreen(*baseRenderer, *baseCamera), SizeOnScreen(*targetRenderer, *targetCamera));
}

void FollowCamera::OnFrame() {
  // The object is measured at its first scale; otherwise last frame's result would feed into this
  // one.
  Owner().SetLocalScale(originalScale_);
  Vector3 now = Ratio(SizeOnScreen(*targetRenderer, *targetCamera), SizeOnScreen(*baseRenderer, *baseCamera));
  if (!targetRenderer->Owner().IsActive()) now = {};
  Ray ray = baseCamera->ScreenRay((TargetOnScreen() + offset_).XY());
  Owner().SetPosition(Vector3(Utils::OnPlane(ray, {0, 0, 1}, originalPosition_).XY(), originalPosition_.z));
  // If it began at 200 pixels beside a target of 100, the stored ratio is 2. A target grown to 150
  // gives 150 / 200 * 2, so 1.5 times the first scale.
  Owner().SetLocalScale(Scale(Scale(now, scaleRatio_), originalScale_));
}

}  // namespace Rollmira
