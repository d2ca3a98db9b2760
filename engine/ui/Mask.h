#pragma once
// What cuts the graphics below an object.
#include "engine/ui/UiComponent.h"

namespace engine {

// To the shape of the graphic on the same object, wherever that one isn't fully transparent.
class Mask final : public UiComponent {
 public:
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnLoaded() override;
  bool ShowMaskGraphic() const { return m_ShowMaskGraphic; }
  void SetShowMaskGraphic(bool show);

 private:
  bool m_ShowMaskGraphic = true;
};

// To the object's rectangle. Costs no draws of its own.
class RectMask final : public UiComponent {
 public:
  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace engine
