#pragma once
// A rectangle that is placed in the rectangle of the object above it. It writes its object's local place;
// code that moves the object moves the rectangle along.
//
// Anchors are two points in the parent's rectangle, as shares of it from the bottom left. The size is the
// distance of the anchors plus the size delta; the pivot (a share of the own rectangle) lies at the anchored
// position from the matching point between the anchors.
#include <array>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace engine {

class Camera;
class Canvas;
class CanvasGroup;
class Graphic;
class Mask;
class RectMask;

// The enabled components of one object that matter for drawing; null where it has none.
struct CanvasParts {
  Graphic* graphic = nullptr;
  Canvas* canvas = nullptr;
  CanvasGroup* group = nullptr;
  Mask* mask = nullptr;
  RectMask* rectMask = nullptr;
};

enum class Edge : uint8_t { kLeft, kRight, kTop, kBottom };
enum Axis : int { kHorizontal = 0, kVertical = 1 };

class RectTransform final : public Component {
 public:
  // The rectangle of an object; null when it has none, or when there is no object.
  static RectTransform* Of(const SceneObject* object);
  static RectTransform& OfOrAdd(SceneObject& object);
  // A new object with a rectangle.
  static Ref<RectTransform> Create(const std::string& name, SceneObject* parent);

  void Fields(FieldVisitor& f) override;
  void OnLoaded() override;
  void OnAnimated() override { Place(); }
  void OnEnable() override;
  void OnDisable() override;
  void OnParentChanged() override;
  void OnChildrenChanged() override;

  Vector2 AnchorMin() const { return m_AnchorMin; }
  Vector2 AnchorMax() const { return m_AnchorMax; }
  void SetAnchors(Vector2 min, Vector2 max);
  Vector2 Pivot() const { return m_Pivot; }
  void SetPivot(Vector2 pivot);
  Vector2 AnchoredPosition() const;
  void SetAnchoredPosition(Vector2 position);
  Vector2 SizeDelta() const { return m_SizeDelta; }
  void SetSizeDelta(Vector2 sizeDelta);
  // From the lower anchor to the lower left corner, and from the upper anchor to the upper right corner.
  Vector2 OffsetMin() const { return AnchoredPosition() - m_SizeDelta * m_Pivot; }
  void SetOffsetMin(Vector2 offset) { SetOffsets(offset, OffsetMax()); }
  Vector2 OffsetMax() const { return AnchoredPosition() + m_SizeDelta * (Vector2(1, 1) - m_Pivot); }
  void SetOffsetMax(Vector2 offset) { SetOffsets(OffsetMin(), offset); }
  void SetOffsets(Vector2 min, Vector2 max);

  // In the object's own space, where the pivot is the origin.
  const Rect& GetRect() const { return rect_; }
  float Width() const { return rect_.width; }
  float Height() const { return rect_.height; }

  // Keeps the anchors.
  void SetSize(Axis axis, float size);
  void SetSize(Vector2 size);
  // Fills the parent's rectangle up to this margin.
  void Fill(float margin = 0);
  // Anchored to one edge of the parent: so far from it, and so large.
  void SetInsetAndSize(Edge edge, float inset, float size);
  // As layout groups do it: anchored to the parent's upper left corner, `position` being measured from there
  // to the right and downwards. `scale` is the part of the object's own scale that the layout counts with.
  void PlaceFromTopLeft(Axis axis, float position, float scale = 1);
  void PlaceFromTopLeft(Axis axis, float position, float size, float scale);

  // Bottom left, top left, top right, bottom right.
  std::array<Vector3, 4> WorldCorners() const;
  // What the corners span in the space of another object.
  Rect RectIn(const SceneObject& other) const;

  // Screen points are pixels from the bottom left. Without a camera the world's x and y are pixels, as they
  // are on overlay canvases.
  static Vector2 ToScreen(const Camera* camera, const Vector3& world);
  // Where the screen point lies on this rectangle's plane, in the object's own space. False when it lies
  // nowhere.
  bool ScreenToLocal(Vector2 screen, const Camera* camera, Vector2& local) const;
  bool ScreenToWorld(Vector2 screen, const Camera* camera, Vector3& world) const;
  bool ContainsScreenPoint(Vector2 screen, const Camera* camera) const;

  // For canvases: looked up once after each change.
  const CanvasParts& Parts() const;
  void ForgetParts() { partsKnown_ = false; }

 private:
  const Rect& ParentRect() const;
  Vector2 AnchorPoint() const;  // in the parent's space
  void Follow() const;          // takes over what others did to the object's local position
  void Place();                 // writes it
  void TellRectChanged();

  Vector2 m_AnchorMin{0.5f, 0.5f}, m_AnchorMax{0.5f, 0.5f}, m_Pivot{0.5f, 0.5f}, m_SizeDelta{100, 100};
  mutable Vector2 m_AnchoredPosition;
  Rect rect_{-50, -50, 100, 100};
  mutable const SceneObject* placedUnder_ = nullptr;
  mutable Vector2 written_;  // the local position that Place wrote
  mutable bool placed_ = false;
  friend class UiLayout;
  bool layoutQueued_ = false;
  mutable bool partsKnown_ = false;
  mutable CanvasParts parts_;
};

}  // namespace engine
