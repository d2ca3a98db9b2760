/*
 * Fits objects to the screen's aspect: two classes blend a pose between two extremes, and the
 * third switches its object on or off. Each does its work in Fit, from the current aspect.
 */
#include "toolkit/screen/AspectRatioMover.h"

using namespace engine;

namespace Toolkit {

void AspectRatioMover::Fields(FieldVisitor& f) {
  f("fix", fix), f("range", range), f("referencePosition", referencePosition);
  f("maxOffsetPosition", maxOffsetPosition), f("referenceScale", referenceScale),
      f("maxOffsetScale", maxOffsetScale);
}

void AspectRatioMover::Fit() {
  float t = range.Share();
  if (fix == Fix::POSITION || fix == Fix::BOTH)
    Owner().SetLocalPosition(Lerp(referencePosition, maxOffsetPosition, t));
  if (fix == Fix::SCALE || fix == Fix::BOTH) Owner().SetLocalScale(Lerp(referenceScale, maxOffsetScale, t));
}

void AspectRatioPositioner::Fields(FieldVisitor& f) {
  f("maxTransform", maxTransform), f("useAspectPosition", useAspectPosition);
  f("useAspectScale", useAspectScale), f("useAspectRotation", useAspectRotation);
}

void AspectRatioPositioner::OnStart() {
  // Fit blends from this first pose, not from the current one, so repeated calls don't add up. It
  // is taken before the base class starts.
  minPosition_ = Owner().Position();
  minScale_ = Owner().LocalScale();
  minRotation_ = Owner().Rotation();
  ScreenFitted::OnStart();
}

// maxTransform must be set as soon as one of the flags is.
void AspectRatioPositioner::Fit() {
  float t = AspectManager::GetAspectRangeValue();
  if (useAspectPosition) Owner().SetPosition(Lerp(minPosition_, maxTransform->Position(), t));
  if (useAspectScale) Owner().SetLocalScale(Lerp(minScale_, maxTransform->LocalScale(), t));
  if (useAspectRotation) Owner().SetRotation(Lerp(minRotation_, maxTransform->Rotation(), t));
}

void AspectRatioFilter::Fit() {
  constexpr float kLongest = 22.0f / 15;  // of the squarish ones
  // The limit is about 1.47: 4:3 counts as iPad, 3:2 as iPhone. None equals neither, so that
  // object is off on every screen.
  Owner().SetActive(aspect == (ScreenAspect() < kLongest ? AspectType::iPad : AspectType::iPhone));
}

}  // namespace Toolkit
