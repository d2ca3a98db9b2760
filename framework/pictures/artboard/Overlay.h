#pragma once
// Previews over an artboard: what a screen's notch covers, and what it leaves free. Each picture is an object
// below the overlay, which shows one kind of them:
//   Preview:
//     Overlay: {activeOverlay: iPhoneX_Notch_Left}
//     children:
//       Notch: {OverlayElement: {overlayType: iPhoneX_Notch_Left}, SpriteRenderer: {sprite: Notch.svg}}
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace MirelLayout {

enum class OverlayType {
  None,
  iPhoneX_Notch_Left,
  iPhoneX_Notch_Left_SafeArea,
  iPhoneX_Notch_Right,
  iPhoneX_Notch_Right_SafeArea
};

class IOverlayElement {
 public:
  virtual ~IOverlayElement() = default;
  virtual MirelLayout::OverlayType OverlayType() const = 0;
  virtual void Activate() = 0;
  virtual void Deactivate() = 0;
};

class OverlayElement : public engine::Component, public IOverlayElement {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_OverlayType", m_OverlayType); }
  MirelLayout::OverlayType OverlayType() const override { return m_OverlayType; }
  void Activate() override { Owner().SetActive(true); }
  void Deactivate() override { Owner().SetActive(false); }

 private:
  MirelLayout::OverlayType m_OverlayType = MirelLayout::OverlayType::None;
};

class Overlay : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_ActiveOverlay", ActiveOverlay); }
  void OnCreate() override { OnOverlayTypeChanged(); }
  void OnOverlayTypeChanged() {
    for (const engine::Ref<IOverlayElement>& element :
         GetAllBelow<IOverlayElement>(engine::Inactive::kInclude))
      element->OverlayType() == ActiveOverlay ? element->Activate() : element->Deactivate();
  }
  OverlayType ActiveOverlay = OverlayType::None;
};

}  // namespace MirelLayout
