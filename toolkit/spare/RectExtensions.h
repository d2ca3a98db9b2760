#pragma once
// Rectangles that grow, meet and move, and the part of the world that a camera shows.
#include <algorithm>
#include <string>

#include "engine/core/Text.h"
#include "engine/physics2d/Collider2D.h"
#include "engine/render/Camera.h"

namespace Toolkit {

struct RectExtensions {
  using Rect = engine::Rect;
  using Vector2 = engine::Vector2;

  // --- Others
  static Rect Expand(const Rect& rect, Vector2 by) {  // at each side
    return {rect.x - by.x, rect.y - by.y, rect.width + 2 * by.x, rect.height + 2 * by.y};
  }
  static Rect Expand(const Rect& rect, float by) { return Expand(rect, Vector2(by, by)); }
  // Each side moves by what the whole would grow: 2 makes it three times as large.
  static Rect Scale(const Rect& rect, float scale) { return Expand(rect, rect.Size() * (scale - 1)); }
  static Rect Encapsulate(const Rect& a, const Rect& b) {
    const float x = std::min(a.x, b.x), y = std::min(a.y, b.y);
    return {x, y, std::max(a.XMax(), b.XMax()) - x, std::max(a.YMax(), b.YMax()) - y};
  }
  static Rect Encapsulate(const Rect& rect, Vector2 point) {
    return Encapsulate(rect, Rect{point.x, point.y, 0, 0});
  }
  static Rect Translate(const Rect& rect, Vector2 way) {
    return {rect.x + way.x, rect.y + way.y, rect.width, rect.height};
  }
  static Rect Lerp(const Rect& a, const Rect& b, float t) {
    return {engine::Lerp(a.x, b.x, t), engine::Lerp(a.y, b.y, t), engine::Lerp(a.width, b.width, t),
            engine::Lerp(a.height, b.height, t)};
  }
  static Rect RectWithCenterAndSize(Vector2 center, Vector2 size) {
    return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
  }
  static Rect RectFromBounds(const engine::Bounds& bounds) {
    return RectWithCenterAndSize(bounds.center.XY(), bounds.Size().XY());
  }
  static Rect BoundsFromCollider(const engine::Collider2D& collider) {  // seen from its object
    return Translate(RectFromBounds(collider.GetBounds()), -collider.Owner().Position().XY());
  }

  // --- Whether they meet
  static bool HitTest(const Rect& rect, Vector2 point, float margin = 0) {  // not on the edge
    const Rect r = Expand(rect, margin);
    return r.x < point.x && point.x < r.XMax() && r.y < point.y && point.y < r.YMax();
  }
  // Also on the edge, with the first one moved to the lower left by so much.
  static bool HitTest(const Rect& rect, const Rect& bounds, float epsilon) {
    const Rect r = Translate(rect, {-epsilon, -epsilon});
    return r.x <= bounds.XMax() && bounds.x <= r.XMax() && r.y <= bounds.YMax() && bounds.y <= r.YMax();
  }
  static bool Contains(const Rect& rect, const Rect& bounds) {
    return rect.x <= bounds.x && rect.y <= bounds.y && rect.XMax() >= bounds.XMax() &&
           rect.YMax() >= bounds.YMax();
  }
  // In the circle that fits into a square; never in another rectangle.
  static bool HitTestCircular(const Rect& rect, Vector2 point) {
    return std::fabs(rect.width - rect.height) < 1e-4f &&
           engine::Distance(point, rect.Center()) <= rect.width / 2;
  }
  static bool HitTestCircular(const Rect& rect, const Rect& bounds) {  // one of its corners
    for (const float x : {bounds.x, bounds.XMax()})
      for (const float y : {bounds.y, bounds.YMax()})
        if (HitTestCircular(rect, Vector2(x, y))) return true;
    return false;
  }
  // How far it has to go in a direction to leave `bounds` behind.
  static float Displacement(const Rect& rect, const Rect& bounds, Vector2 direction) {
    const Vector2 way = direction.x + direction.y >= 0
                            ? Vector2(bounds.XMax() - rect.x, bounds.YMax() - rect.y)
                            : Vector2(bounds.x - rect.XMax(), bounds.y - rect.YMax());
    return std::max(Dot(direction, way), 0.0f);
  }

  static engine::Vector3 ClampedIntoRect(const engine::Vector3& v, const Rect& rect) {
    return {engine::Clamp(v.x, rect.x, rect.XMax()), engine::Clamp(v.y, rect.y, rect.YMax()), v.z};
  }
  static std::string DebugLimitsString(const Rect& rect) {
    return engine::Format("xMin: {0} xMax: {1} yMin: {2} yMax: {3}", rect.x, rect.XMax(), rect.y,
                          rect.YMax());
  }
};

struct CameraExtensions {
  // Around all that it sees, from the near plane to the far one.
  static engine::Bounds GetFrustrumBounds(const engine::Camera& camera) {
    engine::Bounds bounds{camera.ViewportToWorld({0, 0, camera.nearPlane}), {}};
    for (const float depth : {camera.nearPlane, camera.farPlane})
      for (const engine::Vector2 corner : {engine::Vector2(0, 0), {0, 1}, {1, 0}, {1, 1}})
        bounds.Encapsulate(camera.ViewportToWorld(engine::Vector3(corner, depth)));
    return bounds;
  }
  // At any depth.
  static bool IsPositionWithinFrustum(const engine::Camera& camera, const engine::Vector3& position) {
    return RectExtensions::HitTest({0, 0, 1, 1}, camera.WorldToViewport(position).XY());
  }
};

}  // namespace Toolkit
