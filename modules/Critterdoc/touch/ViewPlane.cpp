/*
 * Translates between pixels and upright planes by following the main camera's rays. WorldPoint and
 * ScreenPoint are the two directions, and the other functions are built on them. Without a main
 * camera they give (0, 0, z) and (0, 0).
 */
#include "modules/Critterdoc/touch/ViewPlane.h"

#include <algorithm>
#include <cmath>

#include "engine/device/Screen.h"
#include "engine/render/Camera.h"

using namespace engine;

namespace Critterdoc {

static Vector3 Meet(const Ray& ray, float z) {
  // A ray almost parallel to the plane would make the division below explode, so its origin is
  // returned.
  if (std::abs(ray.direction.z) < 1e-5f) return ray.origin;
  // From z = -10 with a direction of 0.5 in z, the plane at 0 is met 10 / 0.5 = 20 along the ray.
  return ray.At((z - ray.origin.z) / ray.direction.z);
}

Vector3 WorldPoint(Vector2 screen, float z) {
  Ref<Camera> camera = Camera::Main();
  return camera ? Meet(camera->ScreenRay(screen), z) : Vector3(0, 0, z);
}

Vector2 ScreenPoint(const Vector3& point) {
  Ref<Camera> camera = Camera::Main();
  return camera ? camera->WorldToScreen(point).XY() : Vector2();
}

Vector3 SeenAt(const Vector3& point, float z) { return WorldPoint(ScreenPoint(point), z); }

float PixelsOf(float units, float z) {
  // Measured at the middle of the screen, since perspective can change the result elsewhere.
  Vector3 middle =
      WorldPoint({static_cast<float>(Screen::Width()) / 2, static_cast<float>(Screen::Height()) / 2}, z);
  return Distance(ScreenPoint(middle), ScreenPoint(middle + Vector3(units, 0, 0)));
}

float LeftEdge(float z) { return WorldPoint({0, static_cast<float>(Screen::Height()) / 2}, z).x; }
float RightEdge(float z) {
  return WorldPoint({static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()) / 2}, z).x;
}

Vector2 InReach(Vector2 screen) {
  constexpr float kSide = 0.12f, kLowest = 0.06f, kHighest = 0.66f;
  const Vector3 onTray(0, -3.56f, -2.9f);  // long phones show its front below, which would hide the tool
  const float width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
  // On a screen of 1000 by 2000, x stays within 120 and 880 and y below 1320. The lower limit is
  // 120 or the tray, whichever is higher.
  return {Clamp(screen.x, kSide * width, (1 - kSide) * width),
          Clamp(screen.y, std::max(ScreenPoint(onTray).y, kLowest * height), kHighest * height)};
}

}  // namespace Critterdoc
