/*
 * Places the object at a viewport point, shifted by the notch inset and by Anchor. ScreenFitted
 * calls Fit() at the start and on screen changes, and that runs CorrectPosition().
 */
#include "toolkit/screen/ViewportAnchor.h"

#include <cmath>

using namespace engine;

namespace Toolkit {

void ViewportAnchor::Fields(FieldVisitor& f) {
  f("XAnchor", XAnchor), f("YAnchor", YAnchor), f("Anchor", Anchor), f("ViewportCamera", ViewportCamera);
  f("dist", dist), f("followsCamera", followsCamera), f("PixelCorrect", PixelCorrect);
  f("notchMoveFactor", notchMoveFactor);
}

// A share of the screen's width; below 0 at the right side.
float ViewportAnchor::Inset() const {
  Rect safe = Screen::SafeArea();
  auto width = static_cast<float>(Screen::Width());
  if (XAnchor == Column::Left) return safe.x / width;
  // Negative, so adding it moves inwards: with XMax 2280 of 2400 it is -0.05, and the right anchor
  // goes from 1 to 0.95.
  if (XAnchor == Column::Right) return safe.XMax() / width - 1;
  return 0;
}

void ViewportAnchor::CorrectPosition() {
  // Stored in the field, so later fits keep this camera.
  if (!ViewportCamera) ViewportCamera = Camera::Main();
  const Camera& camera = *ViewportCamera;
  Vector3 now = Owner().Position();
  float depth = dist != 0 ? dist : now.z - camera.Owner().Position().z;
  Vector3 place = camera.ViewportToWorld({static_cast<float>(XAnchor) * 0.5f + Inset() * notchMoveFactor,
                                          static_cast<float>(YAnchor) * 0.5f, depth});
  if (followsCamera)
    place += Owner().Right() * Anchor.x + camera.Owner().Up() * Anchor.y;
  else
    place = {place.x + Anchor.x, place.y + Anchor.y, now.z};
  if (PixelCorrect) {
    // The depth from WorldToScreen goes back in, so rounding doesn't change the distance.
    Vector3 pixel = camera.WorldToScreen(place);
    place = camera.ScreenToWorld({std::floor(pixel.x), std::floor(pixel.y), pixel.z});
  }
  Owner().SetPosition(place);
}

}  // namespace Toolkit
