#pragma once
// The base of what lives on a canvas: a component of an object that has a rectangle.
#include "engine/scene/Component.h"

namespace engine {

class Canvas;
class RectTransform;

class UiComponent : public Component {
 public:
  // The object's rectangle; one is added when it has none.
  RectTransform& GetRectTransform() const;
  // The canvas that this object is drawn on: the nearest enabled one on it or above it; null without one.
  Canvas* GetCanvas() const;

  // Clips change stored fields as content does.
  void OnAnimated() override { OnLoaded(); }
  // The rectangle's size or pivot changed. Only told to active components.
  virtual void OnRectChanged() {}
  // A canvas group above it allows or forbids touches now.
  virtual void OnGroupChanged() {}
};

}  // namespace engine
