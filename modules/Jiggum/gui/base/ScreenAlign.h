#pragma once
// Where things lie on the screen: its edges and its free area in the world of a camera, and how large things
// are.
#include <optional>

#include "engine/animation/Curve.h"
#include "engine/render/Camera.h"
#include "modules/Jiggum/game/Master.h"
#include "modules/Jiggum/touch/Gestures.h"
#include "toolkit/screen/GuiNotchPositioner.h"

namespace Jiggum {

using Toolkit::GuiNotchPositioner;

enum class VerticalAlignment { Up, Down, Center };
enum class HorizontalAlignment { Left, Right, Center };

// All that is drawn of an object and below it, also where it is switched off.
engine::Bounds TotalBounds(const engine::SceneObject& object);
engine::Rect RectOf(const engine::Bounds& bounds);

class ScreenAlign {
 public:
  static engine::Vector2 FrustumBottomLeft(const engine::Camera& camera);
  static engine::Vector2 FrustumTopRight(const engine::Camera& camera);
  static engine::Rect Frustum(const engine::Camera& camera);
  // Inside at the left and the right, just outside at the top and the bottom: a negative offset brings it in.
  static float XPositionWithAlignmentOffset(const engine::Camera& camera, HorizontalAlignment alignment,
                                            float offset, const engine::Bounds& bounds);
  static float YPositionWithAlignmentOffset(const engine::Camera& camera, VerticalAlignment alignment,
                                            float offset, const engine::Bounds& bounds);
};

// A circle in the space of its object.
struct Sphere {
  float radius = 0;
  engine::Vector2 center;
  void Fields(engine::FieldVisitor& f) { f("radius", radius), f("center", center); }
  bool IsValid() const { return radius > 0; }
  bool Contains(const engine::SceneObject& object, engine::Vector2 point) const;
  static Sphere BoundingSphereForGameObject(const engine::SceneObject& object);
};

// A master that fits itself to the screen, whenever that changes.
class GuiBehaviour : public MasterBehaviour {
 public:
  virtual void OnAspectRatioChange() {}

 protected:
  void _Init() override;
};

// Puts its owner at the upper or the lower edge of the screen, and into the free area.
class GuiPositioner : public engine::Object {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Place(engine::SceneObject& owner);

 private:
  bool isUsed_ = false;  // else the owner stays where it is
  VerticalAlignment verticalAlignment_ = VerticalAlignment::Up;
  float offset_ = 0, moveScaleFactor_ = 1;
  bool moveWithSafeArea_ = true;
  engine::Curve verticalOffsetCurve_;
  std::optional<engine::Vector3> original_;
};

// Slides something to and from a hidden place.
class HideLerp : public SubComponent {
 public:
  void Tick() override;
  void SetHidden(bool hidden, bool animated);
  void SetPositions(const engine::Vector3& original, const engine::Vector3& hidden);
  bool IsHidden() const { return hidden_; }

 private:
  const engine::Vector3& Target() const { return hidden_ ? hiddenLocalPosition_ : originalLocalPosition_; }
  bool hidden_ = false, isSet_ = false;
  engine::Vector3 hiddenLocalPosition_, originalLocalPosition_;
};

}  // namespace Jiggum
