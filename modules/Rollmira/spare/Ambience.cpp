/*
 * Spins an object about an axis and swings a material's number along a sine, both scaled by frame
 * time. A spin asked to finish runs on until its yaw passes the stored one, then snaps to it and
 * switches itself off.
 */
#include "modules/Rollmira/spare/Ambience.h"

#include <cmath>

#include "engine/core/Time.h"

using namespace engine;

namespace Rollmira {

void RotateObjects::Fields(FieldVisitor& f) {
  f("rotationAxis", rotationAxis), f("speed", speed);
  f.Operation("FinishRotation", this, &RotateObjects::FinishRotation);
}

float RotateObjects::YawFromStart() const {
  return DeltaAngle(originalRotation_.EulerAngles().y, Owner().Rotation().EulerAngles().y);
}

void RotateObjects::OnFrame() {
  float before = YawFromStart();
  Owner().Rotate(rotationAxis * (speed * Time::DeltaTime()));
  // Yaw also changes sign half a turn away, from 179 to -179, so only a change that begins within
  // 90 degrees counts, as from -1 to 0.8.
  if (!finishRotation_ || std::abs(before) >= 90 || (before < 0) == (YawFromStart() < 0)) return;
  Owner().SetRotation(originalRotation_);
  SetEnabled(false);
}

void SinUpdateMaterialFloat::Fields(FieldVisitor& f) {
  f("speed", speed), f("minMaxValues", minMaxValues), f("renderer", renderer), f("renderers", renderers);
  f("propertyName", propertyName);
}

void SinUpdateMaterialFloat::OnStart() {
  if (renderer) renderers.push_back(renderer);
  if (renderers.empty()) SetEnabled(false);
}

void SinUpdateMaterialFloat::OnFrame() {
  sinTime_ += Time::DeltaTime() * speed;
  // The sine's -1 to 1 becomes a share from 0 to 1: between 2 and 6, a sine of 0 gives 4.
  float value = Lerp(minMaxValues.x, minMaxValues.y, (std::sin(sinTime_) + 1) / 2);
  for (const Ref<Renderer>& one : renderers) one->OwnMaterial().SetFloat(propertyName, value);
}

}  // namespace Rollmira
